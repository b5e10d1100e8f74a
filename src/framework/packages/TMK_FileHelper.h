#pragma once
#include "engine/scene/Routine.h"
#include "game.h"

namespace game {

// The game's files by their plain names: downloads lie flat in the player's data folder, what came with the
// game in a folder of its own. Names arrive with downloads, so one that leads out of the folder ("../x")
// names no file, and writing it fails.
class TMK_FileHelper {
public:
    static Text GetDataPath(const Text& fileName);    // in the player's data folder
    static Text GetAssetsPath(const Text& fileName);  // among the files that came with the game

    static bool Exists(const Text& fileName, bool dataPath);
    static void DeleteFile(const Text& fileName);

    // Reading gives null when the file is missing or cannot be read.
    static Bytes LoadBinaryFromFile(const Text& fileName, bool dataPath);
    // Writing throws DiskFull or FileFault; then the old file is still there, complete.
    static void WriteBinaryToFile(const Text& fileName, const Bytes& newData);  // also makes its folder
    static void WriteTextToFile(const Text& fileName, const Text& newData);

    // Hands over a file that came with the game, before the first wait; nothing when there is none.
    static Routine LoadFromStreamingAsset(Action<void(Bytes)> loaded, Text fileName);

    // ---- not used by the game
    static bool PathExists(const Text& pathName);
    static Text LoadTextFromFile(const Text& fileName);
    static Text LoadTextFromPath(const Text& path);
};

}
