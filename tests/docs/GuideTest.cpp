/*
 * Holds the guides against the working tree, in two tests. One gathers the sources and content
 * into one long text and looks up each marked example in it; the other collects the paths and
 * links that the guides name and looks for them on disk. Both read README.md and the guides
 * directly in docs. All paths are relative, so the tests must run from the root of the project.
 */
#include "engine/files/Files.h"
#include <gtest/gtest.h>
#include <regex>

// The guides show what is there: code that is compiled, content that is packed, and paths that exist.

namespace {

// value() throws if the file cannot be read, so a missing file ends the test instead of passing as
// empty.
std::string text(const std::filesystem::path& file) {
    auto bytes = engine::readFile(file).value();
    return {bytes.begin(), bytes.end()};
}

// Without the depth of lines and without empty ones.
std::string plain(std::string_view code) {
    std::string out;
    std::stringstream lines{std::string(code)};
    for (std::string line; std::getline(lines, line);) {
        // A line of blanks only has no such place and is dropped. Only blanks in front go; those
        // within or behind a line still count.
        size_t from = line.find_first_not_of(' ');
        if (from != line.npos) out += line.substr(from) + "\n";
    }
    return out;
}

std::vector<std::filesystem::path> guides() {
    std::vector<std::filesystem::path> all{"README.md"};
    for (auto& guide : std::filesystem::directory_iterator("docs"))
        if (guide.path().extension() == ".md") all.push_back(guide.path());
    return all;
}

// What lies below the folders that guides speak of.
std::vector<std::string> allPaths() {
    std::vector<std::string> all;
    // A folder that is missing here makes the iterator throw.
    for (auto* root : {"bench", "content", "docs", "server", "src", "tests", "tools"})
        for (auto& entry : std::filesystem::recursive_directory_iterator(root)) all.push_back(entry.path());
    return all;
}

// `models/{guns,turrets}.txt` are two.
std::vector<std::string> alternatives(const std::string& path) {
    const size_t from = path.find('{'), to = path.find('}');
    // Without both braces the path stands for itself. Only the first pair is resolved.
    if (from == path.npos || to == path.npos) return {path};
    std::vector<std::string> all;
    std::stringstream names(path.substr(from + 1, to - from - 1));
    for (std::string name; std::getline(names, name, ',');)
        all.push_back(path.substr(0, from) + name + path.substr(to + 1));
    return all;
}

// Whole, or the end of it. Capitals stand for what differs: `models/map-NAME.txt`.
bool isIn(const std::vector<std::string>& paths, const std::string& named) {
    // The slash keeps the match to whole names: Files.h fits engine/files/Files.h but not
    // MyFiles.h.
    auto ends = [&](auto& path) { return path == named || path.ends_with("/" + named); };
    if (std::ranges::any_of(paths, ends)) return true;
    // A dot would otherwise fit any character.
    std::string pattern = std::regex_replace(named, std::regex("[.]"), "[.]");
    // A run of capitals counts only if no small letter follows, so the T in ValuesTest.cpp stays
    // while map-NAME.txt becomes map-[^/]+[.]txt. A star is treated the same way.
    pattern = std::regex_replace(pattern, std::regex("[A-Z]+(?![a-z])|[*]"), "[^/]+");
    const std::regex all("(.*/)?" + pattern);
    return std::ranges::any_of(paths, [&](auto& path) { return std::regex_match(path, all); });
}

}

TEST(Guides, ShowCodeThatWorks) {
    std::string examples;
    for (auto* folder : {"tests/docs", "tests/play", "src", "content"})
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (auto kind = entry.path().extension();
                kind == ".cpp" || kind == ".h" || kind == ".txt" || kind == ".play")
                examples += plain(text(entry.path()));
    int blocks = 0;
    for (auto& guide : guides()) {
        // Only this guide must mark all its examples. In the others an unmarked block is let
        // through, but a marked one is compared all the same.
        const bool isMarked = guide == "docs/how-to.md";
        std::stringstream lines(text(guide));
        std::string block;
        // None is zero, so the variable can be asked directly whether a block is open.
        enum { None, Shell, Code } in = None;
        for (std::string line; std::getline(lines, line);) {
            // An empty line has no first character. Its depth becomes its length, as substr would
            // throw on npos.
            const size_t depth = std::min(line.find_first_not_of(' '), line.size());
            if (!line.substr(depth).starts_with("```")) {
                // Four blanks make code, too, which nothing would compile.
                EXPECT_TRUE(!isMarked || in || depth < 4) << "an example without a mark: " << line;
                if (in) block += line + "\n";
                continue;
            }
            if (in == Code) {
                // Both sides have lost their indentation, so an example may sit deeper in the
                // source than in the guide. Its lines must still follow each other without a gap.
                EXPECT_NE(examples.find(plain(block)), std::string::npos)
                    << guide << ": no example has this:\n"
                    << block;
                ++blocks;
            }
            const bool isCode =
                line.ends_with("```cpp") || line.ends_with("```content") || line.ends_with("```play");
            // A closing fence carries no mark and passes because a block is open.
            EXPECT_TRUE(!isMarked || in || isCode) << line;
            in = in ? None : isCode ? Code : Shell;
            block.clear();
        }
    }
    // Guards against a test that finds no examples and so has nothing to fail on.
    EXPECT_GT(blocks, 20);
}

TEST(Guides, NameFilesThatExist) {
    const auto paths = allPaths();
    // Taken for a path: what lies below a known folder, ends in a slash or a source extension, or
    // is a .txt within some folder.
    const std::regex path("(src|tests|tools|docs|content|server|bench)/.+|.+(/|[.](h|cpp|md)|/.+[.]txt)");
    int named = 0;
    for (auto& guide : guides()) {
        const auto all = text(guide);
        // The first group is code up to its first blank, the second the target of a link up to its
        // #. A colon keeps a link from matching, so web addresses are passed over.
        const std::regex word("`([^` \n]+)[^`\n]*`|\\]\\(([^)#:]+)[^):]*\\)");
        for (std::sregex_iterator match(all.begin(), all.end(), word), end; match != end; ++match) {
            if ((*match)[2].matched) {  // a link
                // Links count from the folder of the guide, unlike names in code, which count from
                // the root.
                EXPECT_TRUE(std::filesystem::exists(guide.parent_path() / match->str(2)))
                    << guide << " leads to " << match->str(2);
                continue;
            }
            auto name = match->str(1);
            // These characters belong to code or commands, not to a path that could exist.
            if (!std::regex_match(name, path) || name.find_first_of("~=(:'<") != name.npos) continue;
            if (name.starts_with("build/") || name.starts_with("out/")) continue;  // these are made
            if (name == "C_LBriefing.h") continue;  // who adds the screen writes it
            // The collected paths have no slash at their end, so one here would never match.
            if (name.ends_with("/")) name.pop_back();
            ++named;
            for (auto& one : alternatives(name))
                EXPECT_TRUE(std::filesystem::exists(one) || isIn(paths, one)) << guide << " names " << one;
        }
    }
    // If the patterns stopped matching, the loop would pass without checking anything.
    EXPECT_GT(named, 150);
}
