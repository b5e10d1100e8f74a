/*
 * Turns a folder of content into package files and plain copies. For each package, packFolder lets
 * a fresh Gatherer take the files in sorted order: addFile settles kind and name, addObjects cuts
 * a text into its objects, and add turns away duplicates. The entries only point into texts and
 * bytes that the Gatherer holds, so it must live until PackageFile::write has returned. What goes
 * wrong with a single file or object is added to the problems, and the packing goes on.
 */
#include "engine/assets/ContentPacker.h"
#include "engine/assets/PackageFile.h"
#include "engine/files/Files.h"
#include <algorithm>
#include <deque>
#include <map>

namespace engine {

namespace fs = std::filesystem;

namespace {

const std::vector<std::string> goAlong = {"fonts", "styles", "models", "effects", "texts", "scripts"};

struct FolderKind {
    std::string_view folder, kind;
};
constexpr FolderKind folderKinds[] = {
    {"scenes", "scene"},     {"sounds", "sound"},     {"clips", "clip"}, {"clipsets", "clipset"},
    {"machines", "machine"}, {"pictures", "picture"}, {"texts", "texts"}};
// Here `folder` holds an ending, compared as written: .PNG is not .png.
constexpr FolderKind endingKinds[] = {
    {".png", "picture"}, {".jpg", "picture"}, {".wav", "sound"}, {".ogg", "sound"}, {".flac", "sound"}};

// Sorted, so that the same content always gives the same package.
std::vector<fs::path> filesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    if (fs::is_directory(folder))
        for (auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), folder));
    std::sort(files.begin(), files.end());
    return files;
}

// A file that cannot be read gives no value, which differs even from empty bytes, so it is
// written. One with the same bytes is not touched.
void writeIfChanged(const fs::path& file, const std::vector<uint8_t>& bytes) {
    if (readFile(file) != bytes) writeFile(file, bytes);
}

// Gathers the entries of one package.
struct Gatherer {
    core::Problems& problems;
    // Deques, since growing at the end leaves their elements in place; in a vector, short strings
    // would move and the views into them would dangle.
    std::deque<std::string> texts;  // what the entries point into
    std::deque<std::vector<uint8_t>> files;
    std::vector<PackageEntry> entries;
    std::map<std::pair<std::string_view, std::string_view>, std::string_view> names;  // and their files

    std::string_view keep(std::string text) { return texts.emplace_back(std::move(text)); }
    void add(PackageEntry entry) {
        // The first of a kind and name stays; a later one is reported at its own line and left
        // out.
        auto [known, isNew] = names.try_emplace({entry.kind, entry.name}, entry.file);
        if (isNew)
            entries.push_back(entry);
        else
            problems.add(entry.file, int(entry.line),
                         "there is a " + std::string(entry.kind) + " " + std::string(entry.name) +
                             " already, in " + std::string(known->second));
    }

    void addFile(const fs::path& relative, std::string_view shownAs, std::vector<uint8_t> content) {
        auto& bytes = files.emplace_back(std::move(content));
        std::string_view kind;
        fs::path name = relative;
        // A folder that tells the kind is no part of the name.
        for (auto part = relative.begin(); part != std::prev(relative.end()); ++part)
            for (auto& f : folderKinds)
                if (*part == f.folder) {
                    kind = f.kind;
                    // There is no break, so the innermost such folder wins, and all before it
                    // drops out of the name too: ui/pictures/items/Gold.png becomes the picture
                    // items/Gold.
                    name.clear();
                    for (auto rest = std::next(part); rest != relative.end(); ++rest) name /= *rest;
                }
        auto whole = keep(name.replace_extension().string());
        // Any other ending overrules the kind from the folder, which then has only shortened the
        // name: sounds/Notes.csv is a text called Notes.
        if (relative.extension() != ".txt") {
            kind = "text";
            for (auto& e : endingKinds)
                if (relative.extension() == e.folder) kind = e.kind;
        }
        if (relative.extension() != ".txt" || kind == "scene" || kind == "texts")
            add({kind, whole, shownAs, 1, bytes});
        else
            addObjects(kind.empty() ? "template" : kind, shownAs, bytes);
    }

    void addObjects(std::string_view kind, std::string_view file, std::span<const uint8_t> bytes) {
        std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        auto nodes = core::parseOutline(text, file, problems);
        std::vector<size_t> starts;  // of lines
        // Nodes know only their line, so this collects the offset at which each line begins:
        // "a\nb" gives 0 and 2.
        for (size_t at = 0; at < text.size(); at = text.find('\n', at) + 1) {
            starts.push_back(at);
            if (text.find('\n', at) == text.npos) break;
        }
        for (size_t i = 0; i < nodes.size(); ++i) {
            auto& node = nodes[i];
            if (!node.object) {
                problems.add(file, node.line, "\"" + node.name + "\" belongs to no object");
                continue;
            }
            size_t from = starts[size_t(node.line - 1)];
            size_t to = i + 1 < nodes.size() ? starts[size_t(nodes[i + 1].line - 1)] : text.size();
            add({kind, keep(node.name), file, uint32_t(node.line), bytes.subspan(from, to - from)});
        }
    }
};

}

std::vector<uint8_t> ContentPacker::packFolder(const fs::path& folder, std::string_view name,
                                               const std::vector<std::string>& without) {
    Gatherer all{problems_};
    for (auto& file : filesIn(folder)) {
        // Only the first part of the path counts: texts is left out at the top of the folder,
        // ui/texts is not.
        if (std::count(without.begin(), without.end(), file.begin()->string())) continue;
        auto shownAs = all.keep((content_.filename() / fs::relative(folder / file, content_)).string());
        auto bytes = readFile(folder / file);
        if (bytes)
            all.addFile(file, shownAs, std::move(*bytes));
        else
            problems_.add(shownAs, 0, "cannot be read");
    }
    return PackageFile::write(name, all.entries);
}

void ContentPacker::pack(const fs::path& shipped, const fs::path& downloads) {
    auto without = goAlong;
    without.insert(without.end(), {"packages", "config", "service.txt"});
    writeIfChanged(shipped / "built-in.package", packFolder(content_, "built-in", without));
    for (auto& folder : goAlong)
        for (auto& file : filesIn(content_ / folder))
            if (auto bytes = readFile(content_ / folder / file))
                writeIfChanged(shipped / folder / file, *bytes);
    if (!fs::is_directory(content_ / "packages")) return;
    for (auto& entry : fs::directory_iterator(content_ / "packages")) {
        auto name = entry.path().filename().string();
        // Nothing is left out here, so a package holds its own texts and scripts.
        if (entry.is_directory()) writeIfChanged(downloads / name, packFolder(entry.path(), name, {}));
    }
}

}
