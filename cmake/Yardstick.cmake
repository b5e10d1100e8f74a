# The codec measured against Google's protocol-buffer library on the same messages: tools/build codec_bench.
# Compiling the yardstick's messages takes a minute, so it is built on request only.

find_package(Protobuf REQUIRED)
stonepike_program(yardstick_schema bench/codec/schema data)
set(yardstick ${CMAKE_BINARY_DIR}/yardstick)
file(MAKE_DIRECTORY ${yardstick})
add_custom_command(
  OUTPUT ${yardstick}/yardstick.pb.cc ${yardstick}/yardstick.pb.h
  COMMAND yardstick_schema > yardstick.proto
  COMMAND protobuf::protoc --cpp_out=. yardstick.proto
  WORKING_DIRECTORY ${yardstick}
  COMMENT "Making the yardstick's messages")
stonepike_program(codec_bench bench/codec/CodecBench.cpp data protobuf::libprotobuf)
target_sources(codec_bench PRIVATE tests/codec/Samples.cpp ${yardstick}/yardstick.pb.cc)
target_include_directories(codec_bench PRIVATE ${yardstick})
set_target_properties(yardstick_schema codec_bench PROPERTIES EXCLUDE_FROM_ALL TRUE)
