# The second compiler: clang 14, as everybody uses it daily, unless it is missing or too old for the system's own headers.
# Then whatever clang the system has.
function(understands_the_headers result compiler)
  execute_process(COMMAND ${compiler} -std=c++20 -fsyntax-only -include chrono -x c++ /dev/null
                  RESULT_VARIABLE refused OUTPUT_QUIET ERROR_QUIET)
  if(refused)
    set(${result} FALSE PARENT_SCOPE)
  endif()
endfunction()

find_program(CMAKE_CXX_COMPILER NAMES clang++-14 clang++ VALIDATOR understands_the_headers REQUIRED)
