# What follows leaves out the sources that an earlier target has taken.
function(stonepike_take variable)
  set(free ${${variable}})
  get_property(taken GLOBAL PROPERTY stonepike_sources)
  list(REMOVE_ITEM free ${taken})
  set_property(GLOBAL APPEND PROPERTY stonepike_sources ${free})
  set(${variable} ${free} PARENT_SCOPE)
endfunction()

# A library of all sources below the given folders. A main.cpp is left to its program, so that tests can use the
# rest.
function(stonepike_library name)
  set(sources)
  foreach(folder ${ARGN})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(APPEND sources ${found})
  endforeach()
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  stonepike_take(sources)
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  stonepike_precompiled(${name} std)
endfunction()

# A program of one source or of all sources below a folder, linked with the libraries that follow.
function(stonepike_program name from)
  if(from MATCHES "\\.cpp$")
    set(sources ${CMAKE_SOURCE_DIR}/${from})
  else()
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${from}/*.cpp)
    stonepike_take(sources)
  endif()
  add_executable(${name} ${sources})
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${ARGN})
  # Component classes register themselves, so programs take these libraries whole.
  set_target_properties(${name} PROPERTIES
                        LINK_LIBRARY_OVERRIDE_engine WHOLE_ARCHIVE LINK_LIBRARY_OVERRIDE_stonepike WHOLE_ARCHIVE
                        LINK_LIBRARY_OVERRIDE_app WHOLE_ARCHIVE LINK_LIBRARY_OVERRIDE_messaging WHOLE_ARCHIVE)
  if(from MATCHES "^tests/")
    stonepike_precompiled(${name} tests)
  else()
    stonepike_precompiled(${name} std)
  endif()
endfunction()

# A test program of all sources below a folder; CTest runs it as one test.
function(stonepike_tests name folder)
  stonepike_program(${name} ${folder} ${ARGN} test_main)
  add_test(NAME ${name} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endfunction()

# A test program for each folder in `folder`, called `name`_<its name>_tests; the target `name`_tests makes all.
function(stonepike_tests_each name folder)
  add_custom_target(${name}_tests)
  file(GLOB themes CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/${folder} ${CMAKE_SOURCE_DIR}/${folder}/*)
  foreach(theme ${themes})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/${theme}/*.cpp)
    if(sources)
      stonepike_tests(${name}_${theme}_tests ${folder}/${theme} ${ARGN})
      add_dependencies(${name}_tests ${name}_${theme}_tests)
    endif()
  endforeach()
endfunction()

# Deals the tests of a slow program out to several runs, which go side by side.
function(stonepike_shards name count)
  set_tests_properties(${name} PROPERTIES ENVIRONMENT "GTEST_TOTAL_SHARDS=${count};GTEST_SHARD_INDEX=0" COST 100)
  math(EXPR last "${count} - 1")
  foreach(shard RANGE 1 ${last})
    add_test(NAME ${name}_${shard} COMMAND ${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${name}_${shard} PROPERTIES COST 100
                         ENVIRONMENT "GTEST_TOTAL_SHARDS=${count};GTEST_SHARD_INDEX=${shard}")
  endforeach()
endfunction()

# A fuzz target tests/fuzz/<name>.cpp with the library that it tests and more sources (tools/fuzz runs it).
function(stonepike_fuzz name library)
  if(STONEPIKE_SANITIZER STREQUAL "fuzzer")
    stonepike_program(fuzz_${name} tests/fuzz/${name}.cpp ${library})
    target_sources(fuzz_${name} PRIVATE ${ARGN})
    target_link_options(fuzz_${name} PRIVATE -fsanitize=fuzzer)
  endif()
endfunction()

# Each play script in a folder is a test: the game plays it off screen, with settings of its own.
function(stonepike_plays folder)
  file(GLOB scripts CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.play)
  get_filename_component(kind ${folder} NAME)
  foreach(script ${scripts})
    get_filename_component(name ${script} NAME_WE)
    string(PREPEND name ${kind}_)
    set(out ${CMAKE_BINARY_DIR}/plays/${name})
    add_test(NAME ${name} COMMAND ${CMAKE_SOURCE_DIR}/tools/play-test ${script} ${out} $<TARGET_FILE:game>)
  endforeach()
endfunction()

# A drill that must end with this result, paid and without an error. Options for it follow.
function(stonepike_drill name result)
  add_test(NAME drill_${name}
           COMMAND ${CMAKE_SOURCE_DIR}/tests/drill/battle $<TARGET_FILE:drill> ${result} ${ARGN})
endfunction()

# These test programs also run under the sanitizers (tools/sanitize).
function(stonepike_sanitized)
  add_custom_target(sanitized_tests DEPENDS ${ARGN})
  set_tests_properties(${ARGN} PROPERTIES LABELS sanitized)
endfunction()

# `header` is std for all, tests for test programs.
function(stonepike_precompiled target header)
  target_compile_options(${target} PRIVATE "$<$<COMPILE_LANGUAGE:CXX>:SHELL:-include-pch ${header}.pch>")
  add_dependencies(${target} ${header}_pch)
endfunction()
