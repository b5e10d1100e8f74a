#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace core {

// The text format of everything in content/: one line a node, depth by blanks, `#` for comments.
//
//     style button  cut2=12 top=#3a4340f2        a node with fields
//     - MenuButton: Button                       an object, here based on another
//       Rect size=250,66                         a node inside it
//       Text text="Play \"now\"" wrap            quotes where a value holds blanks; a bare word is true
//
// What the words mean is up to the reader of the file.
struct Outline {
    struct Field {
        std::string key, value;
        bool quoted = false;
        bool bare = false;  // a word of its own, which means true
    };
    std::string name;
    std::string base;     // of an object, behind the colon
    bool object = false;  // the line began with a dash
    int line = 0;
    std::vector<Field> fields;
    std::vector<Outline> nodes;

    const Field* find(std::string_view key) const;
};

// What is wrong in content, a line each: "file:line: message". The rest still loads.
class Problems {
public:
    void add(std::string_view file, int line, std::string_view message);
    const std::vector<std::string>& lines() const { return lines_; }
    bool empty() const { return lines_.empty(); }

private:
    std::vector<std::string> lines_;
};

// `firstLine` counts from 1; a text may be a part of its file.
std::vector<Outline> parseOutline(std::string_view text, std::string_view file, Problems& problems,
                                  int firstLine = 1);

}
