/*
 * Writes a text that is stored twice, spoils or removes one of the two files at a time, and leaves
 * the repair to the read that follows, since no write comes between the damage and the comparison.
 */
#include "engine/files/KeptText.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include <gtest/gtest.h>

using namespace engine;

// Whatever happens to one of the two files, the text is there, and both are whole again afterwards.
TEST(KeptText, OutlivesDamageToEitherFile) {
    auto folder = std::filesystem::path(testing::TempDir()) / "kept";
    const std::filesystem::path file = folder / "id", copy = folder / "id.copy";
    const std::string text = "first line\nsecond line\n";
    // The stored form is the text with a closing line after it, so a cut at text.size() keeps the
    // whole text and loses just that line, while a cut at 12 leaves "first line" and one letter of
    // the second.
    const std::pair<const char*, std::function<std::string(std::string)>> damages[]{
        {"empty", [](auto) { return ""; }},
        {"cut", [](auto whole) { return whole.substr(0, 12); }},
        {"cut between the lines", [&](auto whole) { return whole.substr(0, text.size()); }},
        {"flipped", [](auto whole) { return whole[3] ^= 4, whole; }},
        {"flipped in the last line", [&](auto whole) { return whole[text.size() + 5] ^= 1, whole; }},
        {"flipped checksum", [](auto whole) { return whole[whole.size() - 3] ^= 1, whole; }}};
    for (auto& victim : {file, copy}) {
        for (auto& [name, damage] : damages) {
            writeKept(file, text);
            auto whole = *readFile(file);
            writeFile(victim, damage({whole.begin(), whole.end()}));
            EXPECT_EQ(readKept(file), text) << name;
            EXPECT_TRUE(readFile(file) == whole && readFile(copy) == whole) << name;
        }
        std::filesystem::remove(victim);
        EXPECT_EQ(readKept(file), text) << "missing";
        EXPECT_TRUE(std::filesystem::exists(victim));
    }
    // Text without the closing line is taken as it stands, although the copy still holds the older
    // text whole.
    writeFile(file, "changed by hand\n");
    EXPECT_EQ(readKept(file), "changed by hand\n");
    EXPECT_FALSE(readKept(folder / "other"));
    std::filesystem::remove_all(folder);
}
