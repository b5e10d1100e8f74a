#include "state/queries/Loading.h"
#include "codec/ConfigDataProtobufSerializer.h"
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

// A load into a fresh record, which takes the place of the old one only when it is whole. Null without a
// file.
template <class T> static Ref<T> read(const Text& file, bool dataPath, const Bytes& readAhead) {
    if (!dataPath && !readAhead) Log::info(file.str() + " was not read ahead and is read now");
    Bytes bytes = !dataPath && readAhead ? readAhead : TMK_FileHelper::LoadBinaryFromFile(file, dataPath);
    if (!bytes) return nullptr;
    try {
        return ConfigDataProtobufSerializer::Deserialize<T>(bytes);
    } catch (const Fault& failure) {
        throw Fault(file.str() + ": " + failure.what());
    }
}

// Runs one load, which says whether it brought what it should; a failure is logged and told like any other.
static void step(const char* name, const std::function<bool()>& load) {
    bool passed = false;
    guarded(name, [&] { passed = load(); });
    recordStep(name, passed);
}

void DeserializeSharedData(bool dataPath) {
    step("ConfigDataHelper_DeserializeSharedData", [&] {
        if (auto loaded = read<GameConfig>(Config::NameFileSharedData, dataPath, sharedData)) data = loaded;
        return bool(data);
    });
}

void DeserializeBattleData(bool dataPath) {
    step("ConfigDataHelper_DeserializeBattleData", [&] {
        auto battle = follow(read<GameConfig>(Config::NameFileBattleData, dataPath, battleData),
                             &GameConfig::BattleConfig);
        if (!battle || !data) return false;
        data->BattleConfig = battle;
        return true;
    });
}

void DeserializeMetaData(bool dataPath) {
    step("ConfigDataHelper_DeserializeMetaData", [&] {
        auto loaded = read<MetaFileCollection>(Config::NameFileMetaData, dataPath, metaCollectionData);
        if (!loaded) throw Fault("there is no manifest");
        metaData = loaded;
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
