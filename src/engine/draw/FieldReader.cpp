/*
 * Finds fields of one node by key, turns their text into values and marks what was found, so that
 * finish() can report the rest. Lookups go through take(), and whatever consists of numbers goes
 * through numbers(). The readers answer false when a field is absent or faulty, and a fault is
 * reported on the spot. finish() belongs after the last read, since a field not yet taken counts
 * as unknown.
 */
#include "engine/draw/FieldReader.h"
#include <charconv>

namespace engine {

FieldReader::FieldReader(const core::Outline& node, std::string_view file, core::Problems& problems) :
    node_(node), file_(file), problems_(problems) {}

const std::string* FieldReader::take(std::string_view key) {
    // The first field with the key wins; a second one stays unmarked, and finish() reports it.
    for (size_t i = 0; i < node_.fields.size(); ++i)
        if (node_.fields[i].key == key) {
            taken_ |= 1ull << (i & 63);
            return &node_.fields[i].value;
        }
    return nullptr;
}

void FieldReader::problem(std::string_view message) { problems_.add(file_, node_.line, message); }

void FieldReader::wrong(std::string_view key, std::string_view value) {
    problem(node_.name + ": " + std::string(key) + "=" + std::string(value) + " is not understood");
}

void FieldReader::finish() {
    for (size_t i = 0; i < node_.fields.size(); ++i)
        if (!(taken_ >> (i & 63) & 1)) {
            auto& f = node_.fields[i];
            problem(node_.name + " has no field " + (f.key.empty() ? "\"" + f.value + "\"" : f.key));
        }
}

// Numbers with commas between them; answers how many, 0 if there is anything else.
int FieldReader::numbers(std::string_view key, std::string_view value, float* out, int most) {
    // Numbers are gathered here first, so a fault in a later one leaves `out` untouched. `most`
    // may not be above 4.
    float found[4];
    int count = 0;
    for (auto rest = value; count < most;) {
        auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), found[count]);
        if (error != std::errc()) break;
        ++count;
        rest.remove_prefix(end - rest.data());
        // Success needs the text to end right after a number: "1,2" with most 3 gives 2, while
        // "1," and, with most 2, "1,2,3" are faults.
        if (rest.empty()) {
            std::copy(found, found + count, out);
            return count;
        }
        if (rest[0] != ',') break;
        rest.remove_prefix(1);
    }
    wrong(key, value);
    return 0;
}

bool FieldReader::flag(std::string_view key, bool& out) {
    return choice(key, out, {{"true", true}, {"yes", true}, {"false", false}, {"no", false}});
}

bool FieldReader::text(std::string_view key, std::string& out) {
    auto* value = take(key);
    if (value) out = *value;
    return value;
}

bool FieldReader::number(std::string_view key, float& out) {
    auto* value = take(key);
    return value && numbers(key, *value, &out, 1);
}

bool FieldReader::whole(std::string_view key, int& out) {
    float n = 0;
    if (!number(key, n)) return false;
    // Cuts off the fraction: 2.9 becomes 2.
    out = int(n);
    return true;
}

bool FieldReader::color(std::string_view key, Color& out) {
    auto* value = take(key);
    if (!value) return false;
    auto color = readColor(*value);
    if (color)
        out = *color;
    else
        wrong(key, *value);
    return color.has_value();
}

bool FieldReader::pair(std::string_view key, glm::vec2& out) {
    auto* value = take(key);
    if (!value) return false;
    int n = numbers(key, *value, &out.x, 2);
    if (n == 1) out.y = out.x;
    return n;
}

bool FieldReader::triple(std::string_view key, glm::vec3& out) {
    auto* value = take(key);
    return value && numbers(key, *value, &out.x, 3);
}

bool FieldReader::points(std::string_view key, std::vector<glm::vec2>& out) {
    auto* value = take(key);
    if (!value) return false;
    for (std::string_view rest = *value; !rest.empty();) {
        // Without another space the rest is the last point. Several spaces in a row give empty
        // pieces, which are skipped.
        size_t end = std::min(rest.find(' '), rest.size());
        glm::vec2 p;
        if (end > 0) {
            // Points read before a faulty one stay in `out`.
            if (numbers(key, rest.substr(0, end), &p.x, 2) != 2) return false;
            out.push_back(p);
        }
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return true;
}

}
