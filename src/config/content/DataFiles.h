#pragma once
#include "core/Object.h"
#include "core/Outline.h"
#include "game.h"
#include <filesystem>
#include <vector>

namespace game {

struct GameConfig;
struct MetaFileCollection;

// The whole configuration from the text files in a folder.
Ref<GameConfig> readConfigFolder(const std::filesystem::path& folder, core::Problems& problems);

// The data files that the game loads and the server hands out.
struct DataFiles {
    std::string shared, battle, manifest;
};

// The bytes of the first two and of the manifest, with a checksum: nobody plays by a damaged file.
std::string encodeDataFile(const Ref<GameConfig>& config);
std::string encodeManifest(const Ref<MetaFileCollection>& manifest);

// A file that can be downloaded, with what it holds.
struct Download {
    std::string name;
    std::string_view bytes;
    bool onDemand = true;  // else the game fetches it at its first start
};

// The battle rules go into a file of their own. Each file's version is made from its bytes, so it changes
// exactly when they do; the configuration tells the versions too, for the server to answer.
DataFiles makeDataFiles(const Ref<GameConfig>& config, const std::vector<Download>& downloads,
                        const std::string& address);

}
