/*
 * Cuts the text into lines, the lines into cells, and turns each cell into the narrowest type that
 * fits. Lines are cut before quotes are looked at, so a quoted cell can't hold a line break. The
 * pieces are views into the caller's text until Read copies them into rows.
 */
#include "framework/util/CSVReader.h"
#include <charconv>

namespace game::CSVReader {

// Lines end in CR LF, LF CR, LF or CR.
static std::vector<std::string_view> linesOf(std::string_view text) {
    std::vector<std::string_view> lines;
    for (;;) {
        size_t end = text.find_first_of("\r\n");
        lines.push_back(text.substr(0, end));
        if (end == text.npos) return lines;
        // Two different characters make one line end; two equal ones are two, with an empty line
        // between.
        bool two = end + 1 < text.size() && (text[end + 1] == '\r' || text[end + 1] == '\n') &&
                   text[end + 1] != text[end];
        text.remove_prefix(end + (two ? 2 : 1));
    }
}

// At commas outside of quotes.
static std::vector<std::string_view> cellsOf(std::string_view line) {
    std::vector<std::string_view> cells;
    bool quoted = false;
    size_t start = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') quoted = !quoted;
        if (line[i] != ',' || quoted) continue;
        cells.push_back(line.substr(start, i - start));
        start = i + 1;
    }
    cells.push_back(line.substr(start));
    return cells;
}

template <class T> static bool isNumber(const std::string& text, T& value) {
    // The number must fill the whole cell, so "12abc" and an empty cell stay text.
    auto end = std::from_chars(text.data(), text.data() + text.size(), value);
    return end.ec == std::errc() && end.ptr == text.data() + text.size();
}

static Cell read(std::string_view cell) {
    while (cell.starts_with('"')) cell.remove_prefix(1);
    while (cell.ends_with('"')) cell.remove_suffix(1);
    std::string text(cell);
    std::erase(text, '\\');
    int whole;
    float number;
    // Whole numbers come first: "7" is an int, "7.0" a float, and "3000000000", too large for an
    // int, a float too.
    if (isNumber(text, whole)) return whole;
    if (isNumber(text, number)) return number;
    return Text(text);
}

std::vector<Row> Read(const Text& text) {
    auto lines = linesOf(text.view());
    auto names = cellsOf(lines[0]);
    std::vector<Row> rows;
    for (size_t i = 1; i < lines.size(); ++i) {
        auto cells = cellsOf(lines[i]);
        // Also drops the empty line after a final line break.
        if (cells[0].empty()) continue;
        Row& row = rows.emplace_back();
        for (size_t c = 0; c < std::min(names.size(), cells.size()); ++c) {
            // A repeated column name overwrites the earlier cell in its place. Cells beyond the
            // named columns are dropped, and a short line gives a short row.
            auto named = std::ranges::find(row, names[c], &Row::value_type::first);
            if (named == row.end()) named = row.insert(named, {std::string(names[c]), {}});
            named->second = read(cells[c]);
        }
    }
    return rows;
}

}
