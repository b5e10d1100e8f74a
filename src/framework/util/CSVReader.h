#pragma once
#include "game.h"
#include <variant>

namespace game {

// Tables of comma-separated text. The first line names the columns; a cell is a whole number, a number or a
// text.
namespace CSVReader {

using Cell = std::variant<int, float, Text>;
using Row = std::vector<std::pair<std::string, Cell>>;  // with the name of each column, in their order

std::vector<Row> Read(const Text& text);

}

}
