/*
 * Turns the two data files and the manifest into the configuration that the other queries read.
 * Each load runs as a recorded step: bytes are fetched, checked and decoded, and only then put in
 * place, so a failure keeps what was there. The battle section is set into the shared
 * configuration, so loading the shared file again replaces that object and the battle file must
 * follow once more.
 */
#include "state/queries/Loading.h"
#include "codec/Checksum.h"
#include "codec/ConfigDataProtobufSerializer.h"
#include "config/model/Battle.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/Config.h"
#include "state/queries/Search.h"

namespace game::ConfigDataHelper {

Ref<MetaFileCollection> metaData;
Bytes metaCollectionData, sharedData, battleData;

// ---- what a file must hold. An empty one is a proper message, too.

template <class T> static Ref<T> decoded(const Bytes& bytes) {
    // The check precedes decoding, so damaged bytes are reported as such and never reach the
    // deserializer.
    if (!codec::isWhole(viewOf(bytes))) throw Fault("it is damaged");
    return ConfigDataProtobufSerializer::Deserialize<T>(bytes);
}

Ref<GameConfig> ReadSharedData(const Bytes& bytes) {
    auto config = decoded<GameConfig>(bytes);
    // Decoding alone would accept an empty file, so a section that must be there is the proof of
    // real content.
    if (!config->FeatureConfig) throw Fault("it lacks the switches of the game");
    return config;
}
Ref<GameConfig> ReadBattleData(const Bytes& bytes) {
    auto config = decoded<GameConfig>(bytes);
    if (!config->BattleConfig) throw Fault("it lacks the battles");
    return config;
}
// Unlike the two above it asks for no content, so a manifest without entries is accepted.
Ref<MetaFileCollection> ReadManifest(const Bytes& bytes) { return decoded<MetaFileCollection>(bytes); }

// ---- loading

// Null without a file.
template <class Read>
static auto load(Read read, const Text& file, bool dataPath, const Bytes& readAhead)
    -> decltype(read(nullptr)) {
    if (!dataPath && !readAhead && file != Config::NameFileMetaData)
        Log::info(file.str() + " was not read ahead and is read now");
    // Bytes read ahead belong to the file that came with the game. A download must be read from
    // the folder, or the old content would be taken for the new.
    Bytes bytes = !dataPath && readAhead ? readAhead : TMK_FileHelper::LoadBinaryFromFile(file, dataPath);
    if (!bytes) return nullptr;
    try {
        return read(bytes);
    } catch (const Fault& failure) {
        // Adds the file's name, since the readers see only bytes and cannot tell which file
        // failed.
        throw Fault(file.str() + ": " + failure.what());
    }
}

// Runs one load, which says whether it brought what it should; a failure is logged and told like any other.
static void step(const char* name, const std::function<bool()>& run) {
    // Stays false when the run raises, so the step is still recorded, as failed.
    bool passed = false;
    guarded(name, [&] { passed = run(); });
    recordStep(name, passed);
}

void DeserializeSharedData(bool dataPath) {
    step("ConfigDataHelper_DeserializeSharedData", [&] {
        if (auto loaded = load(ReadSharedData, Config::NameFileSharedData, dataPath, sharedData))
            data = loaded;
        // Judges what is loaded now, not this file: if the file is absent but an earlier
        // configuration remains, the step passes.
        return bool(data);
    });
}

void DeserializeBattleData(bool dataPath) {
    step("ConfigDataHelper_DeserializeBattleData", [&] {
        auto loaded = load(ReadBattleData, Config::NameFileBattleData, dataPath, battleData);
        if (!loaded || !data) return false;
        // Changes the shared object in place and takes only this section; anything else in the
        // battle file is dropped.
        data->BattleConfig = loaded->BattleConfig;
        return true;
    });
}

void DeserializeMetaData(bool dataPath) {
    step("ConfigDataHelper_DeserializeMetaData", [&] {
        try {
            auto loaded = load(ReadManifest, Config::NameFileMetaData, dataPath, metaCollectionData);
            // A missing file becomes a failure with a message here, while the two data files
            // merely report that the step did not pass.
            if (!loaded) throw Fault("there is no manifest");
            metaData = loaded;
        } catch (const std::exception& failure) {
            throw Fault(std::string("Exception. ") + failure.what());
        }
        return true;
    });
}

void SetSharedData(Ref<GameConfig> config) { data = config; }

Ref<VersionData> GetVersionData() { return follow(data, &GameConfig::VersionData); }

List<Ref<MetaFile>> GetMetaFiles() { return follow(metaData, &MetaFileCollection::MetaFiles); }
Ref<MetaFile> GetMetaFile(const Text& name) { return GetMetaFile(name, metaData); }
Ref<MetaFile> GetMetaFile(const Text& name, const Ref<MetaFileCollection>& manifest) {
    return find(follow(manifest, &MetaFileCollection::MetaFiles), &MetaFile::Name, name);
}

}
