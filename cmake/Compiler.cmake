# Compiler, flags and the one precompiled header.

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
  message(FATAL_ERROR "Stonepike builds with clang 19: run tools/build, or set CXX=clang++-19 (g++ 12 miscompiles coroutines)")
endif()
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release CACHE STRING "" FORCE)
endif()

find_package(Threads REQUIRED)
find_package(ZLIB REQUIRED)
find_package(GTest REQUIRED)

# Floats must come out the same everywhere: no fused operations, no fast-math.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(STONEPIKE_FLAGS -ffp-contract=off -Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -Wno-invalid-offsetof
    -fno-strict-aliasing -DGLM_FORCE_LEFT_HANDED)
if(STONEPIKE_SANITIZER STREQUAL "address")
  list(APPEND STONEPIKE_FLAGS -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
elseif(STONEPIKE_SANITIZER STREQUAL "thread")
  list(APPEND STONEPIKE_FLAGS -fsanitize=thread)
elseif(STONEPIKE_SANITIZER)
  message(FATAL_ERROR "STONEPIKE_SANITIZER is address or thread, not ${STONEPIKE_SANITIZER}")
endif()
add_compile_options(${STONEPIKE_FLAGS})
add_link_options(-fuse-ld=lld ${STONEPIKE_FLAGS})

# The precompiled header lies outside the checkout, named by what it is made from: all checkouts share it,
# and with it the objects in ccache. (CMake's own precompiled headers store paths and times, which ccache
# never finds again.)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/std.h)
string(REPLACE " " ";" release_flags "${CMAKE_CXX_FLAGS_RELEASE}")
set(pch_flags -std=c++20 ${release_flags} ${STONEPIKE_FLAGS} -Xclang -fno-pch-timestamp)
file(READ ${CMAKE_SOURCE_DIR}/src/std.h pch_text)
string(SHA1 pch_name "${CMAKE_CXX_COMPILER_VERSION} ${pch_flags} ${pch_text}")
set(caches $ENV{XDG_CACHE_HOME})
if(NOT caches)
  set(caches $ENV{HOME}/.cache)
endif()
set(pch_folder ${caches}/stonepike/${pch_name})
set(pch ${pch_folder}/std.pch)
file(MAKE_DIRECTORY ${pch_folder})
if(NOT EXISTS ${pch_folder}/std.h)
  file(COPY ${CMAKE_SOURCE_DIR}/src/std.h DESTINATION ${pch_folder})
endif()
add_custom_command(
  OUTPUT ${pch}
  COMMAND ${CMAKE_CXX_COMPILER} ${pch_flags} -x c++-header std.h -o std.pch.$$$$
  COMMAND mv std.pch.$$$$ std.pch
  WORKING_DIRECTORY ${pch_folder}
  COMMENT "Precompiling the standard headers")
add_custom_target(std_pch DEPENDS ${pch})

find_program(CCACHE ccache)
if(CCACHE)
  get_filename_component(above ${CMAKE_SOURCE_DIR} DIRECTORY)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${above} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
