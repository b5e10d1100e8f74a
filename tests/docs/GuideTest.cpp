#include "engine/files/Files.h"
#include <gtest/gtest.h>

// docs/how-to.md shows code that is compiled: its blocks marked `cpp` or `content` stand in tests/docs, or
// among the records, line by line.

namespace {

std::string text(const std::filesystem::path& file) {
    auto bytes = engine::readFile(file).value();
    return {bytes.begin(), bytes.end()};
}

// Without the depth of lines and without empty ones.
std::string plain(std::string_view code) {
    std::string out;
    std::stringstream lines{std::string(code)};
    for (std::string line; std::getline(lines, line);) {
        size_t from = line.find_first_not_of(' ');
        if (from != line.npos) out += line.substr(from) + "\n";
    }
    return out;
}

}

TEST(Guides, ShowCodeThatWorks) {
    std::string examples;
    for (auto* folder : {"tests/docs", "src/config/model"})
        for (auto& entry : std::filesystem::directory_iterator(folder))
            if (entry.is_regular_file()) examples += plain(text(entry.path()));
    std::stringstream guide(text("docs/how-to.md"));
    std::string block;
    int blocks = 0;
    bool isCode = false;
    for (std::string line; std::getline(guide, line);) {
        const size_t depth = std::min(line.find_first_not_of(' '), line.size());
        if (!line.substr(depth).starts_with("```")) {
            // Four blanks make code, too, which nothing would compile.
            EXPECT_TRUE(isCode || depth < 4) << "an example without a mark: " << line;
            if (isCode) block += line + "\n";
            continue;
        }
        if (isCode) {
            EXPECT_NE(examples.find(plain(block)), std::string::npos) << "no example has this:\n" << block;
            ++blocks;
        } else {
            EXPECT_TRUE(line.ends_with("```cpp") || line.ends_with("```content")) << line;
        }
        isCode = !isCode;
        block.clear();
    }
    EXPECT_GT(blocks, 5);
}

// A path that a guide names must be there: "`src/core/List.h`", "`tests/play/`".
TEST(Guides, NameFilesThatExist) {
    std::vector<std::filesystem::path> guides{"README.md"};
    for (auto& guide : std::filesystem::directory_iterator("docs"))
        if (guide.path().extension() == ".md") guides.push_back(guide.path());
    for (auto& guide : guides) {
        std::stringstream words(text(guide));
        for (std::string word; std::getline(words, word, '`');)
            for (auto* root : {"src/", "tests/", "tools/", "docs/"})
                if (word.starts_with(root) &&
                    word.find_first_of(" \n*{<ABCDEFGHIJKLMNOPQRSTUVWXYZ", 0) == word.npos)
                    EXPECT_TRUE(std::filesystem::exists(word)) << guide << " names " << word;
    }
}
