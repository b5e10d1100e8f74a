# Compiler, flags and the one precompiled header.

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
  message(FATAL_ERROR "Stonepike builds with clang 19: run tools/build, or set CXX=clang++-19 (g++ 12 miscompiles coroutines)")
endif()
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release CACHE STRING "" FORCE)
endif()

find_package(Threads REQUIRED)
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

# The precompiled header is built from relative paths and without times, so that ccache finds its
# objects from any checkout. CMake's own precompiled headers do neither.
set(pch ${CMAKE_BINARY_DIR}/std.pch)
string(REPLACE " " ";" release_flags "${CMAKE_CXX_FLAGS_RELEASE}")
file(RELATIVE_PATH pch_source ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR}/src/std.h)
add_custom_command(
  OUTPUT ${pch}
  COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 ${release_flags} ${STONEPIKE_FLAGS} -Xclang -fno-pch-timestamp
          -x c++-header ${pch_source} -o std.pch
  DEPENDS ${CMAKE_SOURCE_DIR}/src/std.h
  WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
  COMMENT "Precompiling the standard headers")
add_custom_target(std_pch DEPENDS ${pch})

find_program(CCACHE ccache)
if(CCACHE)
  get_filename_component(above ${CMAKE_SOURCE_DIR} DIRECTORY)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${above} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
