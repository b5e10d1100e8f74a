/*
 * Turns the folder of text files into one GameConfig and that into the bytes of the data files.
 * Reading comes first: all texts go through one ConfigReader, and the passes after it reorder,
 * check and complete the same object, reporting to the shared list of problems. Packing then works
 * on copies, so the caller's configuration keeps its battle rules and its version. Versions are
 * hashes of encoded bytes, which fixes the order: battle first, then shared data, then the
 * manifest that lists both.
 */
#include "config/content/DataFiles.h"
#include "codec/Checksum.h"
#include "codec/Protobuf.h"
#include "config/content/BestPrices.h"
#include "config/content/ConfigReader.h"
#include "config/content/Rounds.h"
#include "config/model/Battle.h"
#include "config/model/Bots.h"
#include "config/model/Chests.h"
#include "config/model/Common.h"
#include "config/model/EnemyStats.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "config/rules/Find.h"
#include "config/rules/Rewards.h"
#include <fstream>

namespace game {

namespace fs = std::filesystem;

// Each kind of enemy is written with a row of every table of levels. The game finds that row by the id less
// one, in whatever order the files name the kinds, and with gaps between the ids.
static void orderEnemies(GameConfig& config, core::Problems& problems) {
    auto kinds = config.BotStats;
    if (!kinds || !config.BotArrayConfig) return;
    // Row i belongs to the kind at position i, as both were read in the same order. With the ids 3
    // and 1, the first row pads the list to three and lands at index 2, the second lands at index
    // 0, and index 1 keeps an empty row for the unused id 2. A table of the wrong length is
    // reported and left as it was.
    auto spread = [&]<class Row>(List<Ref<Row>>& rows) {
        if (!rows || rows.size() != kinds.size())
            return problems.add("content/config/battle", 0,
                                "not every kind of enemy has one row of each table of levels");
        auto byId = List<Ref<Row>>::empty();
        for (int i = 0; i < kinds.size(); ++i) {
            while (byId.size() < kinds[i]->Id) byId.add(make<Row>());
            byId[kinds[i]->Id - 1] = rows[i];
        }
        rows = byId;
    };
    auto& levels = *config.BotArrayConfig;
    spread(levels.DataName);
    for (auto* rows : {&levels.BotLevel, &levels.BotLevelRank, &levels.BotLevelTut, &levels.BotLevelWeapon,
                       &levels.BotLevelBoss})
        spread(*rows);
    // Must wait until the rows are spread, because they are matched to the kinds by the old order.
    // Sorting also makes equal ids neighbours, so the loop below finds each clash by comparing
    // pairs.
    std::ranges::sort(kinds.span(), {}, [](auto& kind) { return kind->Id; });
    for (int i = 1; i < kinds.size(); ++i)
        if (kinds[i]->Id == kinds[i - 1]->Id)
            problems.add("content/config/battle", 0,
                         kinds[i - 1]->Model.str() + " and " + kinds[i]->Model.str() + " both have the id " +
                             std::to_string(kinds[i]->Id));
}

// Who opens a crate names it by its kind, so no two places may ever hold the same.
static void keepCratesApart(const GameConfig& config, core::Problems& problems) {
    auto& crates = config.ChestConfig;
    if (!crates) return;
    std::map<int, int> placeOf;  // by kind
    // emplace keeps an entry that is already there, so the comparison sees the first place that
    // held this kind. The same kind twice at one place is no problem.
    auto hold = [&](int kind, int place) {
        if (placeOf.emplace(kind, place).first->second != place)
            problems.add("content/config/economy/rewards.txt", 0,
                         "two places come to hold the crate " + std::to_string(kind));
    };
    for (int place = 0; place < std::min(count(crates->ChestItems), PlacesForCrates); ++place) {
        int kind = crates->ChestItems[place]->Id;
        hold(kind, place);
        // A kind listed in DefaultChest also brings in the one that NextChest gives for this
        // place, so that one must not turn up elsewhere either.
        if (orEmpty(crates->DefaultChest).contains(kind)) hold(at(crates->NextChest, place, kind), place);
    }
}

Ref<GameConfig> readConfigFolder(const fs::path& folder, core::Problems& problems) {
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    // The directory iterator promises no order; sorting lets the same folder give the same
    // configuration on each machine.
    std::sort(files.begin(), files.end());
    ConfigReader reader(problems);
    for (auto& file : files) {
        std::ifstream in(file, std::ios::binary);
        std::string text(std::istreambuf_iterator<char>(in), {});
        // Names the file from two levels above the folder: for /a/content/config the reader gets
        // "content/config/...", the form that the problems above use too.
        reader.add(file.lexically_relative(folder.parent_path().parent_path()).string(), text);
    }
    auto config = make<GameConfig>();
    reader.read(*config);
    orderEnemies(*config, problems);
    keepCratesApart(*config, problems);
    fillQuotas(*config);
    markBestPrices(*config);
    return config;
}

// Never 0, which means that no version is known.
static int versionOf(std::string_view bytes) {
    // FNV-1a over the bytes. The shift drops one bit so that the result fits a positive int, and
    // the lowest bit is then set, which rules out 0: no bytes at all give 2166136261, halved to
    // 1083068130 and made 1083068131.
    uint32_t hash = 2166136261u;
    for (unsigned char byte : bytes) hash = (hash ^ byte) * 16777619u;
    return int(hash >> 1 | 1);
}

std::string encodeDataFile(const Ref<GameConfig>& config) {
    codec::Output output;
    codec::encode(core::typeOf<Ref<GameConfig>>, &config, output, codec::Zeros::KeptWhereTheyCount);
    return codec::withChecksum(output.bytes());
}

std::string encodeManifest(const Ref<MetaFileCollection>& manifest) {
    return codec::withChecksum(codec::encode(manifest));
}

DataFiles makeDataFiles(const Ref<GameConfig>& config, const std::vector<Download>& downloads,
                        const std::string& address) {
    DataFiles files;
    auto manifest = make<MetaFileCollection>();
    manifest->MetaFiles = List<Ref<MetaFile>>::empty();
    auto list = [&](const std::string& name, int version, bool onDemand) {
        auto file = make<MetaFile>();
        file->Name = name;
        file->Version = version;
        file->Url = address;
        file->UrlBackups = {Text(address)};
        file->UnlockDownload = onDemand;
        manifest->MetaFiles.add(file);
    };

    auto battle = make<GameConfig>();
    battle->BattleConfig = config->BattleConfig;
    files.battle = encodeDataFile(battle);

    // A copy, since dropping the battle rules must not touch the caller's object. The Version
    // record is copied as well, because its fields are overwritten below.
    auto shared = make<GameConfig>(*config);
    shared->BattleConfig = nullptr;
    auto version = shared->Version = shared->Version ? make<Version>(*shared->Version) : make<Version>();
    version->Meta = nullptr;
    version->Data = 0;
    version->Battle = versionOf(files.battle);
    // The shared file holds its own version, so the hash is taken while Data is 0 and Meta is
    // null. The battle version is already in, so a new battle file changes this version too.
    int dataVersion = versionOf(encodeDataFile(shared));

    list("shared_data.bytes", dataVersion, false);
    list("battle_data.bytes", version->Battle, false);
    list("i2", 1, false);  // the translations that the game ships with
    for (auto& file : downloads) list(file.name, versionOf(file.bytes), file.onDemand);
    // Hashed before the manifest has a version of its own. It covers the name, version and address
    // of each listed file.
    manifest->Version = std::to_string(versionOf(codec::encode(manifest)));

    // Only now may these be filled in: set any earlier, they would enter the hash that they are
    // made from.
    version->Data = dataVersion;
    version->Meta = manifest->Version;
    files.shared = encodeDataFile(shared);
    files.manifest = encodeManifest(manifest);
    return files;
}

}
