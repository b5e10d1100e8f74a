#pragma once
#include "core/Outline.h"
#include "engine/draw/Color.h"
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <initializer_list>
#include <utility>

namespace engine {

// Reads the fields of one line of content by name. What is not a number, a colour..., and in the end what
// nobody asked for, is reported with file and line; the value then stays as it was.
class FieldReader {
public:
    FieldReader(const core::Outline& node, std::string_view file, core::Problems& problems);

    bool has(std::string_view key) { return take(key) != nullptr; }
    bool flag(std::string_view key, bool& out);
    bool text(std::string_view key, std::string& out);
    bool number(std::string_view key, float& out);
    bool whole(std::string_view key, int& out);
    bool color(std::string_view key, Color& out);
    bool pair(std::string_view key, glm::vec2& out);                 // "1,2"; one number counts for both
    bool triple(std::string_view key, glm::vec3& out);               // "1,2,3"; missing ones stay
    bool points(std::string_view key, std::vector<glm::vec2>& out);  // "0,1 2,3 4,5"
    template <class T>
    bool choice(std::string_view key, T& out, std::initializer_list<std::pair<std::string_view, T>> words) {
        const std::string* value = take(key);
        if (!value) return false;
        for (auto& [word, meaning] : words)
            if (word == *value) return out = meaning, true;
        wrong(key, *value);
        return false;
    }

    void problem(std::string_view message);
    // Reports the fields that were not asked for.
    void finish();

private:
    const std::string* take(std::string_view key);
    void wrong(std::string_view key, std::string_view value);
    int numbers(std::string_view key, std::string_view value, float* out, int most);

    const core::Outline& node_;
    std::string_view file_;
    core::Problems& problems_;
    uint64_t taken_ = 0;  // a bit a field
};

}
