# How folders become targets. Sources are found by pattern: a new file needs no line here.
include(GoogleTest)

set(everyday_headers
  <algorithm> <any> <array> <cmath> <coroutine> <filesystem> <functional> <map> <memory> <mutex> <optional> <span>
  <string> <unordered_map> <variant> <vector> <boost/json/value.hpp> <fmt/format.h>)

function(add_precompiled name)
  file(CONFIGURE OUTPUT ${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_BINARY_DIR}/${name}.cpp)
  target_precompile_headers(${name} PRIVATE ${ARGN})
  if(CCACHE_PROGRAM)
    set_property(TARGET ${name} PROPERTY CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/precompile
                                         ${CMAKE_CXX_COMPILER_LAUNCHER})
  endif()
endfunction()

# Neighbours include the same headers, and most of a file's time goes into those: a folder's sources compile four times
# as fast together. So a name that is private to a file must be unique in its folder.
option(COMPILE_TOGETHER "Compile the sources of a folder together" ON)
set(most_together 10)

# Compiled by itself, a file must name all that it uses; otherwise the game starts from the engine and the windows.
if(COMPILE_TOGETHER)
  set(game_headers [["game/Common.h"]] [["engine/scene/World.h"]] [["engine/ui/Widgets.h"]] [["game/framework/ui/UIPanel.h"]])
endif()
add_precompiled(precompiled ${everyday_headers})
add_precompiled(precompiled_for_tests ${everyday_headers} <gtest/gtest.h>)
add_precompiled(precompiled_for_game ${everyday_headers} ${game_headers})
add_precompiled(precompiled_for_game_tests ${everyday_headers} ${game_headers} <gmock/gmock.h>)

# The engine changes seldom and runs most, so a build that is otherwise not optimised may want it to be.
set(ENGINE_FLAGS "" CACHE STRING "Further compiler flags for the engine alone")
add_precompiled(precompiled_for_engine ${everyday_headers})
target_compile_options(precompiled_for_engine PRIVATE ${ENGINE_FLAGS})

# Replaces the files in the list `sources_name` by generated ones that include them.
function(join_neighbours sources_name)
  foreach(source IN LISTS ${sources_name})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    cmake_path(GET source PARENT_PATH folder)
    if(source MATCHES "Sweep.cpp$") # they go into another program than their neighbours
      string(APPEND folder /sweep)
    endif()
    list(APPEND in_${folder} ${source})
    list(LENGTH in_${folder} count)
    math(EXPR batch "(${count} - 1) / ${most_together} + 1")
    set(unit ${CMAKE_BINARY_DIR}/together/${folder}/${batch}.cpp)
    list(APPEND units ${unit})
    string(APPEND text_of_${unit} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES units)
  foreach(unit IN LISTS units)
    file(CONFIGURE OUTPUT ${unit} CONTENT "${text_of_${unit}}")
  endforeach()
  set(${sources_name} ${units} PARENT_SCOPE)
endfunction()

# Compiles sources into `name`. Object files, not an archive: the linker must keep what only scripts call.
function(add_objects name precompiled)
  cmake_parse_arguments(PARSE_ARGV 2 arg "" "" "SOURCES;LINK")
  add_library(${name} INTERFACE)
  target_link_libraries(${name} INTERFACE ${arg_LINK})
  list(LENGTH arg_SOURCES count)
  if(COMPILE_TOGETHER AND count GREATER 1)
    join_neighbours(arg_SOURCES)
  endif()
  add_library(${name}_objects OBJECT ${arg_SOURCES})
  target_precompile_headers(${name}_objects REUSE_FROM ${precompiled})
  target_sources(${name} INTERFACE $<TARGET_OBJECTS:${name}_objects>)
endfunction()

# A top folder with all its areas, but for the sources that have targets of their own.
function(add_areas folder precompiled)
  cmake_parse_arguments(PARSE_ARGV 2 arg "" "" "EXCEPT;LINK")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  list(REMOVE_ITEM sources ${arg_EXCEPT})
  add_objects(${folder} ${precompiled} SOURCES ${sources} LINK ${arg_LINK})
endfunction()

# Lets scripts leave out the arguments that have a default in the headers of these folders.
function(list_defaults target)
  list(TRANSFORM ARGN APPEND /*.h OUTPUT_VARIABLE patterns)
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS ${patterns})
  set(output ${CMAKE_BINARY_DIR}/Defaults.cpp)
  add_custom_command(OUTPUT ${output} COMMAND tools/list-defaults ${output} ${ARGN}
                     DEPENDS tools/list-defaults ${headers} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  add_library(${target}_defaults OBJECT ${output})
  target_sources(${target} INTERFACE $<TARGET_OBJECTS:${target}_defaults>)
endfunction()

function(add_program name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "SOURCES;LINK")
  file(GLOB sources CONFIGURE_DEPENDS ${arg_SOURCES})
  add_objects(${name}_own precompiled SOURCES ${sources} LINK ${arg_LINK})
  add_executable(${name})
  target_link_libraries(${name} PRIVATE ${name}_own)
endfunction()

function(add_test_support name precompiled)
  cmake_parse_arguments(PARSE_ARGV 2 arg "" "" "SOURCES;LINK")
  file(GLOB sources CONFIGURE_DEPENDS ${arg_SOURCES})
  add_objects(${name} ${precompiled} SOURCES ${sources} LINK ${arg_LINK} GTest::gmock GTest::gtest)
endfunction()

function(add_tests name precompiled)
  cmake_parse_arguments(PARSE_ARGV 2 arg "" "SOURCES;EXCEPT" "LINK")
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${arg_SOURCES})
  if(arg_EXCEPT)
    list(FILTER sources EXCLUDE REGEX ${arg_EXCEPT})
  endif()
  if(NOT sources)
    return()
  endif()
  add_objects(${name}_own ${precompiled} SOURCES ${sources} LINK ${arg_LINK})
  add_executable(${name})
  target_link_libraries(${name} PRIVATE ${name}_own GTest::gtest_main)
  gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 NO_PRETTY_VALUES
                       PROPERTIES LABELS ${name} TIMEOUT 600)
endfunction()

# Programs find the checkout's content beside them.
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/content ${CMAKE_BINARY_DIR}/content SYMBOLIC)
