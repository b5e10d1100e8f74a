#pragma once
#include "core/Members.h"
#include "core/Outline.h"
#include <functional>

namespace engine {
using namespace core;

// Reads values of any type that a member table describes from the text of content:
//
//     count=3  name="Red fox"  kind=Tank  place=1,2.5,3  curve="0,0 1,5"      one text each
//     ids=1,2,3                                              a list of numbers, names or references
//     prices gold=3 cash=5                                   a record, on a line of its own below
//     pages title=First                                      a list of records: a line for each
//     points 1,2,3 4,5,6                                     a list of anything: its elements
//
// New kinds of values need only say how their text is read (PlainNames in core/Members.h).
class ValueReader {
public:
    // Reads what is not a plain value: references and events. False when the type is none of these; throws a
    // Fault that says what is wrong.
    using Special = std::function<bool(const Type& type, void* to, std::string_view text)>;
    // Hears what is wrong, with the member that it is wrong in.
    using Complain = std::function<void(std::string_view member, std::string_view message)>;

    ValueReader(Special special, Complain complain) :
        special_(std::move(special)), complain_(std::move(complain)) {}

    // `to` holds a valid value; a text that cannot be read leaves it as it was.
    void read(const Member& member, void* object, std::string_view text);
    void read(const Member& member, void* object, std::span<const Outline> lines);

private:
    void readText(const Type& type, void* to, std::string_view text);
    void readLines(const Type& type, void* to, std::span<const Outline> lines);
    void readRecord(const Type& type, void* to, const Outline& line);

    Special special_;
    Complain complain_;
};

}
