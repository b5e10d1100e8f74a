/*
 * Keeps a text in two files, each ending in a CRC-32 line, so that one can mend the other.
 * `readKept` decides which to believe, then rewrites both if either differs from what it should
 * hold.
 */
#include "engine/files/KeptText.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include <zlib.h>

namespace engine {

static constexpr std::string_view Mark = "# checksum; who changes this file deletes the line: ";

std::string withChecksumLine(std::string_view text) {
    // Eight hex digits, the line break and the closing zero.
    char sum[10];
    std::snprintf(sum, sizeof sum, "%08x\n",
                  unsigned(crc32_z(0, reinterpret_cast<const uint8_t*>(text.data()), text.size())));
    return std::string(text) + std::string(Mark) + sum;
}

static std::filesystem::path copyOf(std::filesystem::path file) { return file += ".copy"; }

static std::string contentOf(const std::filesystem::path& file) {
    auto bytes = readFile(file);
    return bytes ? std::string(bytes->begin(), bytes->end()) : std::string();
}

static std::string_view withoutMark(std::string_view content) {
    // The last mark counts, so a text may contain the mark itself. Without one, rfind gives npos
    // and the content stays entire.
    return content.substr(0, content.rfind(Mark));
}
static bool isWhole(std::string_view content) {
    return !content.empty() && withChecksumLine(withoutMark(content)) == content;
}

void writeKept(const std::filesystem::path& file, std::string_view text) {
    std::string content = withChecksumLine(text);
    // The file is on disk before the copy is touched, so a power cut spares at least one of them.
    writeFile(file, content);
    writeFile(copyOf(file), content, Sync::Later);
}

void removeKept(const std::filesystem::path& file) {
    // The copy goes first: if the program ended in between, a lone copy would bring the text back.
    std::filesystem::remove(copyOf(file));
    std::filesystem::remove(file);
}

std::optional<std::string> readKept(const std::filesystem::path& file) {
    std::string first = contentOf(file), second = contentOf(copyOf(file));
    if (first.empty() && second.empty()) return {};
    // A file without the line was changed by hand, unless it is the copy with its end or a byte of the line
    // lost.
    bool hasLine = first.find(Mark) != first.npos;
    // A missing file counts as damaged too, since every text starts with the empty one.
    bool isDamaged = hasLine ? !isWhole(first) : second.starts_with(first) || second.size() == first.size();
    bool takesCopy = isDamaged && isWhole(second);
    if (takesCopy) Log::warning(file.string() + " was damaged, and is taken from its copy");
    std::string text(withoutMark(takesCopy ? second : first));
    // A file changed by hand gets its checksum and a new copy here; when both files are in order,
    // nothing is written.
    if (std::string content = withChecksumLine(text); first != content || second != content)
        guarded(file.string(), [&] { writeKept(file, text); });
    return text;
}

}
