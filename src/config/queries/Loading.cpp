/*
 * Turns stored data files into the configuration and the manifest that the getters below hand out.
 * Bytes come from a buffer filled beforehand or from the file, and the shared state is replaced
 * only when they could be read. The shared data has to be loaded before the battle data, which is
 * merged into it.
 */
#include "config/queries/Loading.h"
#include "codec/ConfigDataProtobufSerializer.h"
#include "config/Config.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "engine/Log.h"
#include "startup/Steps.h"
#include "startup/TMK_FileHelper.h"

namespace game::ConfigDataHelper {

Ref<MetaFileCollection> metaData;
Bytes metaCollectionData, sharedData, battleData;

// Bytes read ahead serve only calls where dataPath is false; with true, the file itself is read.
static Bytes bytesOf(const Text& file, bool dataPath, const Bytes& readAhead) {
    if (!dataPath && readAhead) return readAhead;
    return TMK_FileHelper::LoadBinaryFromFile(file, dataPath);
}

// Null when there are no bytes, or bad ones.
template <class T> static Ref<T> load(const Text& file, bool dataPath, const Bytes& readAhead) {
    Ref<T> loaded;
    guarded(file.view(), [&] {
        if (auto bytes = bytesOf(file, dataPath, readAhead))
            loaded = ConfigDataProtobufSerializer::Deserialize<T>(bytes);
    });
    return loaded;
}

// A failed load keeps the earlier configuration, so the recorded step tells whether one is
// present, not whether this load worked.
void DeserializeSharedData(bool dataPath) {
    if (auto loaded = load<GameConfig>(Config::NameFileSharedData, dataPath, sharedData)) data = loaded;
    recordStep("ConfigDataHelper_DeserializeSharedData", bool(data));
}

// Only BattleConfig is taken over. Without shared data there is nothing to put it in, and the step
// is recorded as false.
void DeserializeBattleData(bool dataPath) {
    auto loaded = load<GameConfig>(Config::NameFileBattleData, dataPath, battleData);
    bool fits = loaded && data;
    if (fits) data->BattleConfig = loaded->BattleConfig;
    recordStep("ConfigDataHelper_DeserializeBattleData", fits);
}

// An earlier manifest survives a failed load, yet the step tells how this load went.
void DeserializeMetaData(bool dataPath) {
    auto loaded = load<MetaFileCollection>(Config::NameFileMetaData, dataPath, metaCollectionData);
    if (loaded)
        metaData = loaded;
    else
        Log::error("ConfigDataHelper_DeserializeMetaData: metaData is null!");
    recordStep("ConfigDataHelper_DeserializeMetaData", bool(loaded));
}

void SetSharedData(Ref<GameConfig> config) { data = config; }

Ref<VersionData> GetVersionData() { return data ? data->VersionData : nullptr; }

List<Ref<MetaFile>> GetMetaFiles() { return metaData ? metaData->MetaFiles : nullptr; }

Ref<MetaFile> GetMetaFile(const Text& name) { return GetMetaFile(name, metaData); }
Ref<MetaFile> GetMetaFile(const Text& name, const Ref<MetaFileCollection>& manifest) {
    if (manifest && manifest->MetaFiles)
        for (auto& file : manifest->MetaFiles)
            if (file && file->Name == name) return file;
    return nullptr;
}

}
