/*
 * A command line tool around the descriptions that records carry of themselves: their members,
 * types, bases and numbers. main picks one command by its name and the exact count of words. list
 * and show print descriptions; decode and encode fill an AnyRecord of the named type from standard
 * input and write it out in the other form; read does the same for a whole configuration folder.
 * Results go to standard output and complaints to standard error, so output can be piped on.
 */
#include "codec/Json.h"
#include "codec/Protobuf.h"
#include "config/content/DataFiles.h"
#include "config/model/AllRecords.h"
#include "config/model/AnyRecord.h"
#include "config/model/GameConfig.h"
#include <iostream>
#include <iterator>

// Shows records and turns their data from bytes into JSON and back, for people who work with data files.

using namespace core;

namespace {

constexpr char Usage[] = R"(usage: record list            names all records
       record show TYPE       its members: number, name, type and start value
       record decode TYPE     bytes on standard input, JSON on standard output
       record encode TYPE     the reverse; a derived record inside another begins with "$type"
       record read FOLDER     the configuration that is written there, as JSON
)";

// Builds the name from the outside in, calling itself for keys and elements: a map from text to a
// list of int32 becomes "map<text, list<int32>>". The table is indexed by the number of the Kind,
// so its order must follow that enumeration. A kind with a null slot has to be caught by the tests
// before the last line, as a string cannot be made from null.
std::string nameOf(const Type& type) {
    constexpr const char* Simple[] = {"int32", "int64", "uint8", "bool",     "float",    "double", nullptr,
                                      nullptr, nullptr, "text",  "datetime", "timespan", "bytes"};
    if (type.names) return type.names->name;
    if (type.record) return type.record->name;
    if (type.kind == Kind::List) return "list<" + nameOf(*type.element) + ">";
    if (type.kind == Kind::Array) return "array<" + nameOf(*type.element) + ">";
    if (type.kind == Kind::Map) return "map<" + nameOf(*type.key) + ", " + nameOf(*type.element) + ">";
    return Simple[int(type.kind)];
}

// The enumerations that records use, by name.
void collect(const Type& type, std::map<std::string_view, const EnumType*>& found) {
    // An enumeration met again just writes the same entry. Nested records are not entered, because
    // allEnumerations goes through the list of records itself.
    if (type.names) found[type.names->name] = type.names;
    if (type.key) collect(*type.key, found);
    if (type.element) collect(*type.element, found);
}
std::map<std::string_view, const EnumType*> allEnumerations() {
    std::map<std::string_view, const EnumType*> found;
    for (auto* record : game::allRecords())
        for (auto& member : record->members) collect(*member.type, found);
    return found;
}

// Records come in the order of allRecords, enumerations sorted by name because they come from a
// map.
void list() {
    for (auto* type : game::allRecords()) std::puts(type->name);
    for (auto& [name, type] : allEnumerations()) std::puts(type->name);
}

void showEnumeration(const EnumType& type) {
    std::printf("%s: numbers of %d byte%s\n", type.name, type.width, type.width > 1 ? "s" : "");
    for (auto& [name, value] : type.members()) std::printf("  %4d  %s\n", value, std::string(name).c_str());
}

void showRecord(std::string_view name) {
    // A newly made record, so the values found in it are the start values to print.
    game::AnyRecord fresh(name);
    const RecordType& record = *fresh.type().record;
    std::printf("%s%s%s\n", record.name, record.base ? (std::string(", a ") + record.base->name).c_str() : "",
                record.message ? "" : ": JSON only");
    // Prints the record's own members first, then those of its base, and so on up. Offsets of base
    // members are applied to the same fresh.members().
    for (auto* type = &record; type; type = type->base) {
        for (auto& member : type->members) {
            const char* at = fresh.members() + member.offset;
            // A start value is printed only if some byte of the member is not zero.
            bool zero = std::all_of(at, at + member.type->width, [](char byte) { return !byte; });
            // A member whose number is 0 is shown with "-" instead.
            std::string number = member.number ? std::to_string(member.number) : "-";
            std::printf("  %4s  %-28s %s%s\n", number.c_str(), member.name, nameOf(*member.type).c_str(),
                        zero ? "" : (" = " + codec::toJson(*member.type, at)).c_str());
        }
        for (auto& subtype : type->subtypes)
            std::printf("  %4d  the rest of a %s\n", subtype.number, subtype.record->name);
    }
}

// Enumerations are looked up first, so one would hide a record of the same name.
void show(std::string_view name) {
    auto enumerations = allEnumerations();
    if (auto found = enumerations.find(name); found != enumerations.end())
        showEnumeration(*found->second);
    else
        showRecord(name);
}

// Reads through the stream buffer, which keeps blanks and line ends; a formatted read would skip
// them and spoil binary data.
std::string standardInput() { return std::string(std::istreambuf_iterator<char>(std::cin), {}); }

// Protobuf bytes do not say which record they hold, so the caller must name the type. The JSON is
// written with Derived::Named, the same setting that encode reads with.
void decode(std::string_view type) {
    game::AnyRecord record(type);
    codec::decode(record.type(), record.value(), standardInput());
    std::puts(codec::toJson(record.type(), record.value(), codec::Derived::Named).c_str());
}

void encode(std::string_view type) {
    game::AnyRecord record(type);
    codec::fromJson(record.type(), record.value(), standardInput(), codec::Derived::Named);
    codec::Output output;
    codec::encode(record.type(), record.value(), output, codec::Zeros::KeptWhereTheyCount);
    // Written by length and without a line end, since the bytes may contain zeros and anything
    // added would become part of the data.
    std::fwrite(output.bytes().data(), 1, output.bytes().size(), stdout);
}

// Prints the configuration even when there are problems. The result is true when there are none,
// and main turns it round, so that success becomes exit code 0.
bool read(const char* folder) {
    Problems problems;
    auto config = game::readConfigFolder(folder, problems);
    std::puts(codec::toJson(config, codec::Derived::Named).c_str());
    for (auto& line : problems.lines()) std::fprintf(stderr, "%s\n", line.c_str());
    return problems.empty();
}

}

int main(int count, char** words) try {
    std::string_view command = count > 1 ? words[1] : "";
    if (count == 2 && command == "list")
        list();
    else if (count == 3 && command == "show")
        show(words[2]);
    else if (count == 3 && command == "decode")
        decode(words[2]);
    else if (count == 3 && command == "encode")
        encode(words[2]);
    else if (count == 3 && command == "read")
        return !read(words[2]);
    else {
        std::fputs(Usage, stderr);
        return 2;
    }
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "record: %s\n", error.what());
    return 1;
}
