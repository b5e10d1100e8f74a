#pragma once
#include "state/ConfigDataHelper.h"

namespace game {
struct MetaFile;
struct MetaFileCollection;
struct VersionData;
}

// Where the configuration and the list of downloads come from: two data files and the manifest, each either
// as it came with the game or as a later download in the player's data folder.
namespace game::ConfigDataHelper {

extern Ref<MetaFileCollection> metaData;  // the manifest; null until it is loaded
extern Bytes metaCollectionData, sharedData,
    battleData;  // read ahead by the start-up; null when there are none

// What is in such a file, wherever it came from. They raise when it is damaged, or lacks what no game can do
// without.
Ref<GameConfig> ReadSharedData(const Bytes& bytes);
Ref<GameConfig> ReadBattleData(const Bytes& bytes);
Ref<MetaFileCollection> ReadManifest(const Bytes& bytes);

// `dataPath`: take the download. A failure leaves what is loaded. The battle file brings one section of the
// configuration, so it comes after the shared one.
void DeserializeSharedData(bool dataPath);
void DeserializeBattleData(bool dataPath);
void DeserializeMetaData(bool dataPath);

Ref<VersionData> GetVersionData();
// The entry of exactly this name; null when it cannot be downloaded.
Ref<MetaFile> GetMetaFile(const Text& name);
Ref<MetaFile> GetMetaFile(const Text& name, const Ref<MetaFileCollection>& manifest);

// ---- not used by the game
void SetSharedData(Ref<GameConfig> config);
List<Ref<MetaFile>> GetMetaFiles();

}
