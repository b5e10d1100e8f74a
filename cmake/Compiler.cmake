# Compiler, flags and the precompiled headers.

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
  message(FATAL_ERROR "Stonepike builds with clang 19: run tools/build, or set CXX=clang++-19 (g++ 12 miscompiles coroutines)")
endif()
if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release CACHE STRING "" FORCE)
endif()

find_package(Threads REQUIRED)
find_package(ZLIB REQUIRED)
find_package(GTest REQUIRED)
# The precompiled header has settled this already.
set_target_properties(GTest::gtest PROPERTIES INTERFACE_COMPILE_DEFINITIONS "" INTERFACE_COMPILE_OPTIONS "")

# Floats must come out the same everywhere: no fused operations, no fast-math.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(STONEPIKE_FLAGS -ffp-contract=off -Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -Wno-invalid-offsetof
    -fno-strict-aliasing -DGLM_FORCE_LEFT_HANDED)
if(STONEPIKE_SANITIZER STREQUAL "address")
  list(APPEND STONEPIKE_FLAGS -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
elseif(STONEPIKE_SANITIZER STREQUAL "thread")
  list(APPEND STONEPIKE_FLAGS -fsanitize=thread)
elseif(STONEPIKE_SANITIZER STREQUAL "fuzzer")
  list(APPEND STONEPIKE_FLAGS -fsanitize=address,undefined,fuzzer-no-link -fno-sanitize-recover=undefined)
elseif(STONEPIKE_SANITIZER)
  message(FATAL_ERROR "STONEPIKE_SANITIZER is address, thread or fuzzer, not ${STONEPIKE_SANITIZER}")
endif()
add_compile_options(${STONEPIKE_FLAGS})
add_link_options(-fuse-ld=lld ${STONEPIKE_FLAGS})

# The precompiled headers. (CMake's own would keep ccache from finding what other checkouts compiled.) They name their
# checkout, too, but ccache reads the .sum beside them instead. Its depend mode spares it a look at all their text.
set(pch_flags -std=c++20 ${CMAKE_CXX_FLAGS_RELEASE} ${STONEPIKE_FLAGS} -Xclang -fno-pch-timestamp -fpch-instantiate-templates)
separate_arguments(pch_flags)
file(GLOB packages /var/lib/dpkg/status)  # an upgraded compiler refuses the old ones, yet may bear an older date
foreach(header src/std.h tests/tests.h)
  get_filename_component(name ${header} NAME_WE)
  file(WRITE ${CMAKE_BINARY_DIR}/${name}.pch.sum "${pch_flags}")
  add_custom_command(
    OUTPUT ${name}.pch
    COMMAND ${CMAKE_CXX_COMPILER} ${pch_flags} -I${CMAKE_SOURCE_DIR}/src -MD -MF ${name}.pch.d
            -x c++-header ${CMAKE_SOURCE_DIR}/${header} -o ${name}.pch
    DEPENDS ${header} ${packages}
    DEPFILE ${name}.pch.d
    COMMENT "Precompiling ${name}.h" VERBATIM)
  add_custom_target(${name}_pch DEPENDS ${name}.pch)
endforeach()

find_program(CCACHE ccache)
if(CCACHE)
  get_filename_component(above ${CMAKE_SOURCE_DIR} DIRECTORY)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_BASEDIR=${above} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1  # "cmake -E env" starts much more slowly
      CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()
