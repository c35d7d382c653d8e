# The language, the warnings and the tools that make builds quick.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# Only with the two compilers that everybody works with: others see other things, and that must keep nobody out.
option(WARNINGS_ARE_ERRORS "Stop at a warning" ON)
if(WARNINGS_ARE_ERRORS AND "${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}" MATCHES "^(GNU 12|Clang 14)\\.")
  set(strict -Werror)
endif()

# No fused multiply-add: simulations must agree bit for bit. Field lists take offsets in classes with virtual methods.
add_compile_options(-Wall -Wextra ${strict} -Wno-invalid-offsetof -Wno-missing-field-initializers -ffp-contract=off)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # g++ 12 warns falsely about sums of strings, and takes sources that are compiled together for headers.
  add_compile_options(-fpch-preprocess -Wno-restrict -Wno-subobject-linkage)
else()
  # Without a time stamp, the compiler cache can keep a precompiled header and what was built on it.
  add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
endif()

# The presets say so. A build folder from before that goes on without it, rather than compile everything anew.
option(SHARE_COMPILED "Take from the compiler cache what other checkouts have compiled" OFF)

find_program(CCACHE_PROGRAM ccache)
if(CCACHE_PROGRAM)
  # No sloppiness about file times: the cache would keep what was compiled while a source was being edited.
  # By dependencies is quickest. g++ does not list the precompiled header among them, but the cache itself adds it.
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_DEPEND=1)
  if(SHARE_COMPILED)
    # Nothing that is compiled may name the folder of its checkout, but for the precompiled headers, which each makes for
    # itself. So tests and traces name files as they are seen from there.
    foreach(folder benchmarks engine game launcher services tests tools)
      add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/${folder}=${folder})
    endforeach()
    add_compile_options(-ffile-prefix-map=${CMAKE_BINARY_DIR}=.)
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include <PCH_HEADER>) # CMake's way with clang tells the cache the folder
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER CCACHE_PCH_EXTSUM=1)
  endif()
  list(APPEND CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE_PROGRAM})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()
add_link_options(-Wl,--as-needed)
