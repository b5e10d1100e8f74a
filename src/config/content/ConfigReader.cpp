/*
 * Turns parsed outlines into the members of a record tree, guided by the type descriptions. Adding
 * a file parses it and collects its top-level curves and shapes; reading then walks the nodes of
 * all files, so every file must be added before. Each node is a directive, the use of a shape or a
 * line for a slot, and the slot's type decides how its words are converted. A Fault ends only the
 * line or member it arises in: it is caught there, reported with the position kept in lines_, and
 * reading goes on.
 */
#include "config/content/ConfigReader.h"
#include "codec/TimeText.h"
#include "config/content/ShortForms.h"
#include "core/Erased.h"

namespace game {

using namespace core;

namespace {

template <class T> T& as(void* p) { return *static_cast<T*>(p); }

bool isRecord(const Type& type) { return type.kind == Kind::Record || type.kind == Kind::Value; }
bool isList(const Type& type) { return type.kind == Kind::List || type.kind == Kind::Array; }

// The parser took "a==b" for a name with its value.
std::string textOf(const Outline::Field& field) {
    // A quoted text may have no key, and a bare word is all key. The rest is joined again: "n==9"
    // came as key "n" with value "=9" and becomes "n==9".
    if (field.key.empty()) return field.value;
    return field.bare ? field.key : field.key + "=" + field.value;
}
bool isBare(const Outline::Field& field) { return field.key.empty() || field.bare; }
bool isWord(std::string_view text) {
    // Bytes from 0x80 on count as letters, so UTF-8 words pass, while "price(2)" and "a+b" do not.
    // The cast matters: a negative char is not a valid argument for isdigit.
    return !text.empty() && !std::isdigit(static_cast<unsigned char>(text[0])) &&
           std::all_of(text.begin(), text.end(),
                       [](unsigned char c) { return std::isalnum(c) || c == '_' || c >= 0x80; });
}

// Whether a line holds records in their short form, and not members.
bool isShort(const Type& type, std::span<const Outline::Field> fields) {
    // The first field decides alone. A bare word that is also the name of a member makes the line
    // an ordinary one.
    return hasShortForm(type) && !fields.empty() && isBare(fields[0]) && !type.record->find(fields[0].key);
}

void storeWhole(const Type& type, void* to, double number) {
    auto store = [&]<class T>(T) {
        // Written as a negated "within" so that NaN, which fails every comparison, is refused too.
        // The check comes before rounding: for a byte 254.5 becomes 255, but 255.4 is out of
        // range.
        if (!(number >= double(std::numeric_limits<T>::min()) &&
              number <= double(std::numeric_limits<T>::max())))
            throw Fault(shortest(number) + " is out of range");
        as<T>(to) = T(std::llround(number));
    };
    if (type.width == 8)
        store(int64_t());
    else if (type.width == 4)
        store(int32_t());
    else if (type.width == 2)
        store(int16_t());
    else
        store(uint8_t());
}

// Integers that have names come here as well. A name that holds a text stands for that text;
// otherwise the type's own words go before numbers of the same name, and what is left is worked
// out as a sum.
void readEnum(const Type& type, void* to, std::string_view text, const Names& names) {
    auto* value = names.value(text);
    bool isGivenWord = value && value->isText;
    std::string_view word = isGivenWord ? value->text : text;
    auto number = type.names ? type.names->valueOf(word) : std::nullopt;
    // A lone word that is neither a value nor a curve can only be a misspelt enum word, so it is
    // reported as such and not as a bad sum.
    if (!number && type.names && (isGivenWord || (isWord(text) && !value && !names.curve(text))))
        throw Fault("\"" + std::string(word) + "\" is no " + type.names->name);
    storeWhole(type, to, number ? *number : workOut(text, names));
}

// A value for a parameter: a number, or a text where the word names nothing.
void give(Names& names, const std::string& name, const std::string& text, bool quoted, const Names& outer) {
    // The order of the tests decides the kind: a quoted "20" stays a text, a name holding a text
    // passes that text on, an unknown word such as turret stands for itself, and only the rest is
    // worked out as a number.
    auto* value = outer.value(text);
    if (quoted || text.find('{') != text.npos)
        names.set(name, fillIn(text, outer));
    else if (value && value->isText)
        names.set(name, value->text);
    else if (isWord(text) && !value && !outer.curve(text))
        names.set(name, text);
    else
        names.set(name, workOut(text, outer));
}

}

void ConfigReader::add(std::string file, std::string_view text) {
    // The deque keeps each File where it is while more are added; shapes_ and lines_ hold pointers
    // to files and their nodes. From here on the name is in added.name, as the parameter has been
    // moved from.
    auto& added = files_.emplace_back(File{std::move(file), {}});
    added.nodes = parseOutline(text, added.name, problems_);
    learn(added);
}

// Looks at top-level nodes only, before anything is read, so a file may use curves and shapes from
// one added after it. A let further in is handled by readNode and holds only for its block.
void ConfigReader::learn(const File& file) {
    for (auto& node : file.nodes) {
        lines_ = {{&file, node.line}};
        try {
            if (node.name == "let")
                for (auto& field : node.fields) names_.define(field.key, field.value);
            if (node.name != "shape") continue;
            if (node.fields.empty()) throw Fault("a shape needs a name");
            // emplace leaves an existing entry alone, so the first shape of a name stays in force
            // and the second is reported.
            if (!shapes_.emplace(node.fields[0].key, Shape{&file, &node}).second)
                throw Fault("there is a shape \"" + node.fields[0].key + "\" already");
        } catch (const Fault& fault) {
            complain(fault.what());
        }
    }
}

// All files fill the same root in turn: a single value in a later file replaces an earlier one,
// while lines for a list add to it.
void ConfigReader::read(Record& root) {
    Target place{&root.recordType(), nullptr, &root};
    for (auto& file : files_) {
        Names names(&names_);
        for (auto& node : file.nodes) {
            if (node.name == "let" || node.name == "shape") continue;
            lines_ = {{&file, node.line}};
            readNode(place, node, names);
        }
    }
    // A member of the same name goes before a shape, which is easily overlooked.
    for (auto& [name, shape] : shapes_)
        if (!shape.used)
            problems_.add(shape.file->name, shape.node->line, "nothing uses the shape \"" + name + "\"");
}

// Reports at the innermost line and then names the uses from the inside out. With lines_ holding
// a:10 and b:3, the problem stands at b:3 and ends in ", for a:10". lines_ must not be empty here.
void ConfigReader::complain(std::string_view message) {
    auto& [file, line] = lines_.back();
    std::string text(message);
    // The key leaves out the uses, so a fault in a shape used ten times appears once, with the
    // first use.
    if (!told_.insert(file->name + ":" + std::to_string(line) + ": " + text).second) return;
    for (size_t i = lines_.size() - 1; i > 0; --i)
        text += ", for " + lines_[i - 1].first->name + ":" + std::to_string(lines_[i - 1].second);
    problems_.add(file->name, line, text);
}

// ---- lines

ConfigReader::Target ConfigReader::readNodes(Target to, const Nodes& nodes, const Names& outer) {
    Target first;
    // One scope for the whole block: a let is seen by the lines after it and is gone when the
    // block ends.
    Names names(&outer);
    int line = lines_.back().second;
    for (auto& node : nodes) {
        lines_.back().second = node.line;
        Target filled = readNode(to, node, names);
        if (!first) first = filled;
    }
    // Puts the line of the parent back, so that a later complaint about it does not name its last
    // child.
    lines_.back().second = line;
    return first;
}

// Tries directives first, then members, then shapes. Catching the Fault here means that a bad line
// costs itself and what stands below it, but not its neighbours.
ConfigReader::Target ConfigReader::readNode(Target to, const Outline& node, Names& names) {
    try {
        if (node.name == "let") {
            for (auto& field : node.fields) give(names, field.key, field.value, field.quoted, names);
            return {};
        }
        if (node.name == "for") return repeat(to, node, names);
        if (node.name == "when") {
            if (node.fields.size() != 1) throw Fault("when needs one condition, without blanks");
            return workOut(textOf(node.fields[0]), names) ? readNodes(to, node.nodes, names) : Target();
        }
        // A member hides a shape of the same name. In a map there is no record to ask, so a shape
        // goes before a key. The name is compared as written, before its braces are filled in.
        auto shape = to.record && to.record->find(node.name) ? shapes_.end() : shapes_.find(node.name);
        if (shape != shapes_.end()) return use(shape->second, to, node, names);
        std::string name = fillIn(node.name, names);
        // Below a map the name of the node is the key of an entry; below a record it is the path
        // of a member.
        return readLine(to.map ? entry(to, name, names) : member(to, name), node.fields, node.nodes, names);
    } catch (const Fault& fault) {
        complain((to.record ? std::string(to.record->name) + "." + node.name + ": " : "") + fault.what());
        return {};
    }
}

// Works out all values before reading a line. Both ends of a range count, in steps of 1: "1,4..6"
// gives 1, 4, 5 and 6. A range whose end lies below its start gives nothing, and the limit holds
// for each range by itself.
ConfigReader::Target ConfigReader::repeat(Target to, const Outline& node, const Names& names) {
    if (node.fields.size() != 1) throw Fault("for needs one name with its values");
    auto& name = node.fields[0].key;
    std::vector<double> values;
    for (auto part : partsOf(node.fields[0].value)) {
        size_t dots = part.find("..");
        double first = workOut(part.substr(0, dots), names);
        double last = dots == part.npos ? first : workOut(part.substr(dots + 2), names);
        if (last - first > 10'000) throw Fault("for has too many values");
        for (double value = first; value <= last; ++value) values.push_back(value);
    }
    Target filled;
    for (double value : values) {
        Names inner(&names);
        inner.set(name, value);
        Target record = readNodes(to, node.nodes, inner);
        if (!filled) filled = record;
    }
    return filled;
}

ConfigReader::Target ConfigReader::use(Shape& shape, Target to, const Outline& node, const Names& names) {
    // Each shape being read adds one entry to lines_, so its size tells the depth. Up to 50 nested
    // uses pass; without the limit a shape that uses itself would exhaust the stack.
    if (lines_.size() > 50) throw Fault("a shape that uses itself");
    shape.used = true;
    // The lines of a shape see the global names and its parameters, but not the names around the
    // use. Arguments, in contrast, are worked out with the names of the user.
    Names inner(&names_);
    std::vector<Outline::Field> more;
    auto parameters = std::span(shape.node->fields).subspan(1);
    std::vector<bool> given(parameters.size());
    // A bare word takes the first parameter still free, a named one its own; what finds no place
    // is kept for the record. For "shape Step level price=0", the use "Step 3 price=20 Suggest"
    // gives level 3 and price 20 and keeps Suggest.
    for (auto& field : node.fields) {
        size_t place = 0;
        if (isBare(field))
            while (place < given.size() && given[place]) ++place;
        else
            while (place < given.size() && parameters[place].key != field.key) ++place;
        if (place == given.size()) {
            more.push_back(field);
            continue;
        }
        given[place] = true;
        give(inner, parameters[place].key, isBare(field) ? textOf(field) : field.value, field.quoted, names);
    }
    // Runs after all arguments are in place, so a default may use any given parameter and the
    // defaults before it. A parameter without a default must be given.
    for (size_t i = 0; i < given.size(); ++i) {
        if (given[i]) continue;
        if (isBare(parameters[i])) throw Fault("it needs " + parameters[i].key);
        give(inner, parameters[i].key, parameters[i].value, parameters[i].quoted, inner);
    }

    lines_.emplace_back(shape.file, shape.node->line);
    Target record = readNodes(to, shape.node->nodes, inner);
    // Popped before the rest is read, since those words stand at the use: complaints then name
    // that line, and the user's names apply.
    lines_.pop_back();
    if (more.empty() && node.nodes.empty()) return record;
    if (!record.record) throw Fault("it fills no record that takes more");
    readFields(record, more, names);
    readNodes(record, node.nodes, names);
    return record;
}

// Chooses by the type of the slot. Only a record is returned, as only that can take more members
// from the use of a shape.
ConfigReader::Target ConfigReader::readLine(Slot to, Fields fields, const Nodes& nodes, const Names& names) {
    const Type& type = *to.type;
    if (isList(type)) return readListLine(to, fields, nodes, names);
    if (type.kind == Kind::Map) return readMapLine(to, fields, nodes, names);
    if (!isRecord(type)) {
        if (fields.size() != 1 || !nodes.empty()) throw Fault("needs one value");
        readText(to, textOf(fields[0]), names);
        return {};
    }
    if (isShort(type, fields)) {
        if (fields.size() > 1) throw Fault("needs one value");
        readText(to, textOf(fields[0]), names);
        return {};
    }
    // Members on the line itself are read first, so the lines below can replace them.
    Target record = recordIn(to);
    readFields(record, fields, names);
    readNodes(record, nodes, names);
    return record;
}

// A line adds one record, or as many values as it holds.
ConfigReader::Target ConfigReader::readListLine(Slot to, Fields fields, const Nodes& nodes,
                                                const Names& names) {
    const Type& element = *to.type->element;
    auto*& body = as<ListBody*>(to.value);
    if (!body) body = ListBody::create(0, element.width);
    auto add = [&] { return Slot{&element, body->add(element.width)}; };
    if (isRecord(element) && !isShort(element, fields)) {
        Target record = readLine(add(), fields, nodes, names);
        return element.kind == Kind::Value ? Target() : record;  // values move when the list grows
    }
    // A quoted field is one value, commas included; others are split, so "1,2 3" adds three
    // values.
    for (auto& field : fields) {
        if (field.quoted) {
            readText(add(), field.value, names);
            continue;
        }
        std::string words = textOf(field);
        for (auto word : partsOf(words)) readText(add(), word, names);
    }
    return {};
}

ConfigReader::Target ConfigReader::readMapLine(Slot to, Fields fields, const Nodes& nodes,
                                               const Names& names) {
    if (!as<MapBody*>(to.value)) as<MapBody*>(to.value) = MapBody::create();
    Target map{nullptr, to.type, as<MapBody*>(to.value)};
    // A bare first word is a key, and the rest of the line its value: "10 GoldPrice=4" fills the
    // record under 10. Otherwise each field is an entry, so "1=20 5=2" sets two.
    if (!fields.empty() && isBare(fields[0]))
        return readLine(entry(map, textOf(fields[0]), names), fields.subspan(1), nodes, names);
    for (auto& field : fields) readText(entry(map, field.key, names), field.value, names);
    readNodes(map, nodes, names);
    return {};
}

// ---- places

// A record that is missing is made.
ConfigReader::Target ConfigReader::recordIn(Slot slot) {
    if (slot.type->kind == Kind::Value) return {slot.type->record, nullptr, slot.value};
    auto*& object = as<Object*>(slot.value);
    if (!object) object = slot.type->record->create();
    // Asks the object for its type, not the slot: one that is already there may be of a derived
    // type with members of its own.
    return {&static_cast<Record*>(object)->recordType(), nullptr, object};
}

// A dot in the path leads into a record.
ConfigReader::Slot ConfigReader::member(Target record, std::string_view path) {
    // Each round resolves one name. For "EnergyConfig.Max" the first finds the record, making it
    // if it is missing, and the second returns the slot of Max.
    for (;;) {
        size_t dot = path.find('.');
        auto name = path.substr(0, dot);
        auto* found = record.record->find(name);
        if (!found) throw Fault("there is no member and no shape \"" + std::string(name) + "\"");
        Slot slot{found->type, static_cast<char*>(record.at) + found->offset};
        if (dot == path.npos) return slot;
        if (!isRecord(*slot.type)) throw Fault(std::string(name) + " is no record");
        record = recordIn(slot);
        path.remove_prefix(dot + 1);
    }
}

ConfigReader::Slot ConfigReader::entry(Target map, std::string_view key, const Names& names) {
    // The key is read into a local first, so that one that cannot be read adds no entry. Eight
    // aligned bytes are enough for a number or an enum; a text needs a real Text object.
    alignas(8) char number[8] = {};
    Text text;
    bool isText = map.map->key->kind == Kind::Text;
    void* at = isText ? static_cast<void*>(&text) : number;
    readText({map.map->key, at}, key, names);
    auto& body = *static_cast<MapBody*>(map.at);
    // A key that is already there leads to its entry, so later lines change that entry and add no
    // second one.
    char* found = findEntry(body, *map.map, at);
    if (!found) found = appendEntry(body, *map.map, at);
    return {map.map->element, found + map.map->valueAt};
}

// ---- words

void ConfigReader::readFields(Target record, Fields fields, const Names& names) {
    for (auto& field : fields) {
        // Caught for each member, so the others on the line are still read.
        try {
            readText(member(record, field.key), field.value, names);
        } catch (const Fault& fault) {
            complain(std::string(record.record->name) + "." + field.key + ": " + fault.what());
        }
    }
}

// Converts one text by the kind of the slot; lists call it again for each part. What has no form
// within a line ends in the Fault at the bottom.
void ConfigReader::readText(Slot to, std::string_view text, const Names& names) {
    const Type& type = *to.type;
    switch (type.kind) {
    case Kind::Int32:
    case Kind::Int64:
    case Kind::UInt8:
        if (!type.names) return storeWhole(type, to.value, workOut(text, names));
        [[fallthrough]];
    case Kind::Enum8:
    case Kind::Enum16:
    case Kind::Enum32:
        return readEnum(type, to.value, text, names);
    case Kind::Float:
        as<float>(to.value) = float(workOut(text, names));
        return;
    case Kind::Double:
        as<double>(to.value) = workOut(text, names);
        return;
    case Kind::Bool:
        // Besides the two words a condition will do, and anything but 0 is true: "n==9" is true
        // while n is 9.
        as<bool>(to.value) = text == "true" || (text != "false" && workOut(text, names));
        return;
    case Kind::Text:
        // A text that is exactly a known name is refused, or forgotten braces would store the name
        // in place of its value.
        if (names.value(text)) throw Fault("write {" + std::string(text) + "} for the value of that name");
        as<Text>(to.value) = fillIn(text, names);
        return;
    case Kind::DateTime:
        if (auto time = codec::dateFromText(fillIn(text, names)))
            as<DateTime>(to.value) = *time;
        else
            throw Fault("\"" + std::string(text) + "\" is no date such as 2024-02-29T23:59:59Z");
        return;
    case Kind::List:
    case Kind::Array: {
        // Clears the old list before its pointer is overwritten. A list in one text starts anew,
        // unlike lines of its own, which add.
        clearValue(type, to.value);
        auto*& body = as<ListBody*>(to.value) = ListBody::create(0, type.element->width);
        for (auto part : partsOf(text)) readText({type.element, body->add(type.element->width)}, part, names);
        return;
    }
    case Kind::Record:
        if (hasShortForm(type)) {
            if (!as<Object*>(to.value)) as<Object*>(to.value) = type.record->create();
            return readShortForm(*static_cast<Record*>(as<Object*>(to.value)), text, names);
        }
        [[fallthrough]];
    default:
        throw Fault("cannot stand in a line with others: give it a line of its own");
    }
}

}
