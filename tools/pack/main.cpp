// Packs content/ for the game and for its downloads. The build runs it.
// Usage: pack content build/shipped build/downloads
#include "config/content/DataFiles.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/rules/Find.h"
#include "engine/assets/ContentPacker.h"
#include "engine/files/Files.h"
#include "survey/Survey.h"
#include <cstdio>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

// Where the game finds its server, as service.txt says; without a slash at the end.
static std::string serverAddress(const fs::path& content, core::Problems& problems) {
    auto bytes = engine::readFile(content / "service.txt");
    std::string_view text(bytes ? reinterpret_cast<const char*>(bytes->data()) : "",
                          bytes ? bytes->size() : 0);
    for (auto& node : core::parseOutline(text, "content/service.txt", problems))
        if (auto* address = node.find("address"))
            return address->value.substr(0, address->value.find_last_not_of('/') + 1);
    return {};
}

// Packages that are named in packages/first.txt are fetched at the first start, all others when needed.
static std::set<std::string> firstPackages(const fs::path& content) {
    std::ifstream in(content / "packages" / "first.txt");
    return {std::istream_iterator<std::string>(in), {}};
}

// A screen may be half done, but a misspelt price would take players' gold for nothing.
static game::Ref<game::GameConfig> soundConfig(const fs::path& content) {
    core::Problems mistakes;
    auto config = game::readConfigFolder(content / "config", mistakes);
    std::string lines;
    for (auto& line : mistakes.lines()) lines += line + '\n';
    if (!mistakes.empty()) throw std::runtime_error(lines + "Nothing is packed before this is right");
    return config;
}

static void packConfig(const game::Ref<game::GameConfig>& config, const fs::path& content,
                       const fs::path& shipped, const fs::path& downloads, core::Problems& problems) {
    survey::surveyMaps(content, *config, problems);
    auto first = firstPackages(content);
    std::map<std::string, std::vector<uint8_t>> packages;
    if (fs::is_directory(downloads))
        for (auto& entry : fs::directory_iterator(downloads))
            if (!entry.path().has_extension())
                packages[entry.path().filename()] =
                    engine::readFile(entry.path()).value_or(std::vector<uint8_t>());
    std::vector<game::Download> list;
    for (auto& [name, bytes] : packages)
        list.push_back(
            {name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()}, !first.contains(name)});

    std::string address = serverAddress(content, problems);
    for (auto& news : game::orEmpty(config->NewFeedConfig)) news->Url = address + "/android/" + news->Url;
    auto files = game::makeDataFiles(config, list, address);
    // The game ships with a copy, and asks its server for newer ones.
    for (auto& folder : {shipped, downloads}) {
        engine::writeFile(folder / "shared_data.bytes", files.shared);
        engine::writeFile(folder / "battle_data.bytes", files.battle);
        engine::writeFile(folder / "meta_collection.bytes", files.manifest);
    }
}

int main(int count, char** arguments) {
    if (count != 4) {
        std::fputs("usage: pack CONTENT SHIPPED DOWNLOADS\n", stderr);
        return 2;
    }
    core::Problems problems;
    try {
        auto config = soundConfig(arguments[1]);
        engine::ContentPacker(arguments[1], problems).pack(arguments[2], arguments[3]);
        packConfig(config, arguments[1], arguments[2], arguments[3], problems);
        // Where the game finds its server; the server itself reads the file in content/.
        std::filesystem::copy_file(std::filesystem::path(arguments[1]) / "service.txt",
                                   std::filesystem::path(arguments[2]) / "service.txt",
                                   std::filesystem::copy_options::overwrite_existing);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "%s\n", failure.what());
        return 1;
    }
    for (auto& line : problems.lines()) std::fprintf(stderr, "%s\n", line.c_str());
    return 0;
}
