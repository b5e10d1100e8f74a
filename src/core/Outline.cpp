/*
 * Reads indented text into a tree of nodes, one for each row that is neither blank, comment nor
 * rejected. parseOutline finds a row's parent by its indentation, and a LineReader eats the row
 * from the front of `rest` to fill the node. Problems are noted with file and line while reading
 * goes on.
 */
#include "core/Outline.h"
#include <algorithm>

namespace core {

const Outline::Field* Outline::find(std::string_view key) const {
    for (auto& f : fields)
        if (f.key == key) return &f;
    return nullptr;
}

void Problems::add(std::string_view file, int line, std::string_view message) {
    lines_.push_back(std::string(file) + ":" + std::to_string(line) + ": " + std::string(message));
}

namespace {

struct LineReader {
    std::string_view rest;
    std::string_view file;
    int line;
    Problems& problems;

    void skipBlanks() {
        size_t n = rest.find_first_not_of(" \t\r");
        rest.remove_prefix(n == rest.npos ? rest.size() : n);
    }
    // The stopping character stays in `rest`; with none found, the word is all that remains.
    std::string_view upTo(std::string_view stops) {
        size_t n = std::min(rest.find_first_of(stops), rest.size());
        auto word = rest.substr(0, n);
        rest.remove_prefix(n);
        return word;
    }
    // Expects `rest` to start at the opening quote. A backslash before n gives a line break,
    // before another character that character itself, so a text can hold quotes. An unclosed text
    // keeps what was read.
    std::string quoted() {
        std::string value;
        rest.remove_prefix(1);
        while (!rest.empty() && rest[0] != '"') {
            if (rest[0] == '\\' && rest.size() > 1) {
                value += rest[1] == 'n' ? '\n' : rest[1];
                rest.remove_prefix(2);
            } else {
                value += rest[0];
                rest.remove_prefix(1);
            }
        }
        if (rest.empty())
            problems.add(file, line, "a text has no closing quote");
        else
            rest.remove_prefix(1);
        return value;
    }
    void fields(std::vector<Outline::Field>& out) {
        // A '#' opens a comment only where a field would start, so color=#fff keeps its value.
        for (skipBlanks(); !rest.empty() && rest[0] != '#'; skipBlanks()) {
            Outline::Field f;
            if (rest[0] == '"') {  // a value without a name
                f.value = quoted();
                f.quoted = true;
            } else {
                // For example, speed=3 loop gives speed the value "3", and loop, being bare, the
                // value "true".
                f.key = upTo("= \t\r");
                f.bare = rest.empty() || rest[0] != '=';
                if (f.bare)
                    f.value = "true";
                else {
                    rest.remove_prefix(1);
                    f.quoted = !rest.empty() && rest[0] == '"';
                    f.value = f.quoted ? quoted() : std::string(upTo(" \t\r"));
                }
            }
            out.push_back(std::move(f));
        }
    }
    void object(Outline& node) {
        rest.remove_prefix(1);
        node.object = true;
        auto trimmed = [](std::string_view s) {
            size_t from = s.find_first_not_of(" \t\r"), to = s.find_last_not_of(" \t\r");
            return from == s.npos ? std::string() : std::string(s.substr(from, to - from + 1));
        };
        // The blank before '#' is required, so a name may contain that sign. "- Big Door : Door #
        // old" gives the name "Big Door" and the base "Door".
        auto text = rest.substr(0, rest.find(" #"));
        size_t colon = text.find(':');
        node.name = trimmed(text.substr(0, colon));
        if (colon != text.npos) node.base = trimmed(text.substr(colon + 1));
        if (node.name.empty()) problems.add(file, line, "an object has no name");
    }
};

}

std::vector<Outline> parseOutline(std::string_view text, std::string_view file, Problems& problems,
                                  int firstLine) {
    Outline top;
    // Depth and place among its siblings of each open node, outermost first. Not pointers: nodes move.
    std::vector<std::pair<size_t, size_t>> open;
    // Walks down from `top` by index; zero levels give `top` itself, the parent of outermost rows.
    auto nodeAt = [&](size_t levels) {
        Outline* node = &top;
        for (size_t i = 0; i < levels; ++i) node = &node->nodes[open[i].second];
        return node;
    };
    int line = firstLine - 1;
    while (!text.empty()) {
        size_t end = text.find('\n');
        auto row = text.substr(0, end);
        text.remove_prefix(end == text.npos ? text.size() : end + 1);
        ++line;
        size_t depth = row.find_first_not_of(' ');
        // A row with only '\r' is an empty one from a file with Windows line ends.
        if (depth == row.npos || row[depth] == '#' || row[depth] == '\r') continue;
        if (row[depth] == '\t') {
            problems.add(file, line, "a tab; indent with blanks");
            continue;
        }
        while (!open.empty() && open.back().first >= depth) open.pop_back();
        Outline node;
        node.line = line;
        LineReader reader{row.substr(depth), file, line, problems};
        if (row[depth] == '-')
            reader.object(node);
        else {
            node.name = reader.upTo(" \t\r");
            reader.fields(node.fields);
        }
        // Only ancestors are still open here, so the innermost is the parent. With depths 0, 2, 4,
        // 2 the last row closes the 4 and the first 2, and becomes the second child of row one.
        auto& siblings = nodeAt(open.size())->nodes;
        // Must come before the push below, while the size is still the new node's index.
        open.push_back({depth, siblings.size()});
        siblings.push_back(std::move(node));
    }
    return std::move(top.nodes);
}

}
