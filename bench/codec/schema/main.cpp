/*
 * Prints a proto2 schema to the standard output, made from the type descriptions that the program
 * has of its own records. `main` writes a message for each record that has one, `field` turns a
 * member's type into a line, and `nameOf` supplies the type's name. Fields are called by their
 * numbers, which are what the encoded bytes carry; their names don't matter for reading them.
 */
#include "config/model/AllRecords.h"
#include <iostream>

// Writes the protocol-buffer schema of all records, so that another library can be measured on the same data.

using namespace core;

// Kinds without a case of their own become int32. Lists and maps would end there too, so `field`
// takes them apart before it asks for a name.
static std::string nameOf(const Type& type) {
    switch (type.kind) {
    case Kind::Float:
        return "float";
    case Kind::Bool:
        return "bool";
    case Kind::Int64:
        return "int64";
    case Kind::Text:
        return "string";
    case Kind::DateTime:
    case Kind::TimeSpan:
        return "Time";
    case Kind::Record:
    case Kind::Value:
        return std::string("M") + type.record->name;
    default:
        return "int32";
    }
}

// This relies on the order of Kind: whatever stands from List onwards holds elements, so a new
// kind of single value belongs before it.
static bool isMany(const Type& type) { return type.kind >= Kind::List; }

// One field, and before it the message of an entry where a map holds lists or maps.
static std::string field(const Type& type, int number) {
    std::string name = " f" + std::to_string(number) + " = " + std::to_string(number) + ";\n";
    if (!isMany(type)) return "  optional " + nameOf(type) + name;
    if (type.kind != Kind::Map) return "  repeated " + nameOf(*type.element) + name;
    // Protocol buffers allow no lists or maps as values of a map. Such a map is written as a
    // repeated message with key 1 and value 2, which has the same bytes. Member 5, from int32 to
    // lists of float, gives a message E5 with "optional int32 f1 = 1" and "repeated float f2 = 2",
    // then "repeated E5 f5 = 5".
    if ((type.key->kind == Kind::Int32 || type.key->kind == Kind::Text) && !isMany(*type.element))
        return "  map<" + nameOf(*type.key) + ", " + nameOf(*type.element) + ">" + name;
    std::string entry = "E" + std::to_string(number);
    return "  message " + entry + " {\n" + field(*type.key, 1) + field(*type.element, 2) +
           "  }\n  repeated " + entry + name;
}

int main() {
    std::cout << "syntax = \"proto2\";\npackage yardstick;\n"
                 "message Time { optional sint64 f1 = 1; optional int32 f2 = 2; optional int32 f3 = 3; }\n";
    for (auto* record : game::allRecords()) {
        if (!record->message) continue;
        std::cout << "message M" << record->name << " {\n";
        for (auto& member : record->members)
            if (member.number) std::cout << field(*member.type, member.number);
        // A subtype is a further optional field of its parent's message, under the subtype's
        // number.
        for (auto& subtype : record->subtypes)
            std::cout << "  optional M" << subtype.record->name << " f" << subtype.number << " = "
                      << subtype.number << ";\n";
        std::cout << "}\n";
    }
}
