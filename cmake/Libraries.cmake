# The libraries, all of them Debian packages: tools/setup installs them.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(Boost 1.81 REQUIRED CONFIG COMPONENTS json)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

pkg_check_modules(ENGINE REQUIRED
  sdl2 epoxy libpng zlib freetype2 openal sndfile bullet lua5.4-c++ libcurl libcrypto fmt)
pkg_check_modules(FONTS REQUIRED fontconfig)
pkg_check_modules(SERVER REQUIRED cpp-httplib openssl)

# These two come without a file for pkg-config.
find_library(RECAST Recast REQUIRED)
find_library(DETOUR Detour REQUIRED)

add_library(engine_libraries INTERFACE)
target_link_libraries(engine_libraries INTERFACE ${ENGINE_LIBRARIES} ${FONTS_LIBRARIES} ${RECAST} ${DETOUR}
                      Boost::json Threads::Threads)
add_library(server_libraries INTERFACE)
target_link_libraries(server_libraries INTERFACE ${SERVER_LIBRARIES})

# lua.hpp declares Lua's functions as C. Where they have C++ names, the sources leave it out.
include(CheckSourceCompiles)
set(CMAKE_REQUIRED_INCLUDES ${ENGINE_INCLUDE_DIRS})
set(CMAKE_REQUIRED_LIBRARIES ${ENGINE_LINK_LIBRARIES})
check_source_compiles(CXX "#include <lua.hpp>
  int main() { lua_close(luaL_newstate()); }" LUA_NAMES_ARE_C)
if(NOT LUA_NAMES_ARE_C)
  add_compile_definitions(LUA_NAMES_ARE_CPP)
endif()

# Every source is compiled with the same flags, so that all share the precompiled headers.
include_directories(${CMAKE_SOURCE_DIR})
include_directories(SYSTEM ${ENGINE_INCLUDE_DIRS})
add_compile_options(${SERVER_CFLAGS_OTHER} -pthread)
add_compile_definitions(BOOST_JSON_NO_LIB BOOST_JSON_DYN_LINK BOOST_CONTAINER_NO_LIB BOOST_CONTAINER_DYN_LINK)
