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

# Precompiled headers lie outside the checkout, named by what they are made from: all checkouts share them,
# and with them the objects in ccache. (CMake's own precompiled headers store paths and times, which ccache
# never finds again.)
set(headers ${CMAKE_SOURCE_DIR}/src/std.h ${CMAKE_SOURCE_DIR}/tests/tests.h)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${headers})
string(REPLACE " " ";" release_flags "${CMAKE_CXX_FLAGS_RELEASE}")
set(pch_flags -std=c++20 ${release_flags} ${STONEPIKE_FLAGS} -Xclang -fno-pch-timestamp -fpch-instantiate-templates)
set(pch_text "")
foreach(header ${headers})
  file(READ ${header} text)
  string(APPEND pch_text "${text}")
endforeach()
string(SHA1 pch_name "${CMAKE_CXX_COMPILER_VERSION} ${pch_flags} ${pch_text}")
set(caches $ENV{XDG_CACHE_HOME})
if(NOT caches)
  set(caches $ENV{HOME}/.cache)
endif()
set(pch_folder ${caches}/stonepike/${pch_name})
file(MAKE_DIRECTORY ${pch_folder})
foreach(header ${headers})
  get_filename_component(name ${header} NAME_WE)
  if(NOT EXISTS ${pch_folder}/${name}.h)
    file(COPY ${header} DESTINATION ${pch_folder})
  endif()
  # What a build makes it deletes again when it is interrupted, and all checkouts would miss the header: so a mark
  # stands for it here.
  set(mark ${CMAKE_BINARY_DIR}/${name}.pch.made)
  if(NOT EXISTS ${pch_folder}/${name}.pch)
    file(REMOVE ${mark})
  endif()
  add_custom_command(
    OUTPUT ${mark}
    # Another checkout may have made it; a newer file would make all of them build everything again.
    COMMAND test -f ${name}.pch || ${CMAKE_CXX_COMPILER} ${pch_flags} -x c++-header ${name}.h -o ${name}.pch.$$$$
    COMMAND test -f ${name}.pch || mv ${name}.pch.$$$$ ${name}.pch
    COMMAND touch ${mark}
    WORKING_DIRECTORY ${pch_folder}
    COMMENT "Precompiling ${name}.h")
  add_custom_target(${name}_pch DEPENDS ${mark})
endforeach()

find_program(CCACHE ccache)
if(CCACHE)
  get_filename_component(above ${CMAKE_SOURCE_DIR} DIRECTORY)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      env CCACHE_BASEDIR=${above} CCACHE_NOHASHDIR=1  # "cmake -E env" starts much more slowly
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
