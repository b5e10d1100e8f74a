/*
 * Checks what C_UserInfo keeps on disk between starts of the program. Each test gets its own
 * temporary folder, and start() builds a fresh component that has to read its state from there.
 * Changes made through one component are therefore checked by calling start() again, while reading
 * the same component shows only what it holds in memory.
 */
#include "assets/C_UserInfo.h"
#include "config/model/Versions.h"
#include "engine/Log.h"
#include "engine/device/Phone.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"
#include "state/Config.h"
#include <gtest/gtest.h>

using namespace game;

class UserInfoFile : public testing::Test {
protected:
    UserInfoFile() {
        std::string name = std::filesystem::temp_directory_path() / "stonepike-XXXXXX";
        // mkdtemp replaces the X's inside name itself, which is why it needs a writable string.
        folder = mkdtemp(name.data());
        Folders::set(folder, folder);
        phone.version = "0.0.2";
    }
    ~UserInfoFile() {
        std::filesystem::remove_all(folder);
        // This is static and would carry the 7 from NotesDownloads into later tests.
        Config::DataVersion = 0;
    }
    // As at the next start of the program.
    Ref<C_UserInfo> start() {
        auto component = world.create("info")->add<C_UserInfo>();
        component->OnComponentAwake();
        component->SocketLink();
        return component;
    }
    static void download(C_UserInfo& info, const Text& name, int version, bool recorded = true) {
        auto file = make<MetaFile>();
        file->Name = name;
        file->Version = version;
        file->UnlockDownload = recorded;
        info.DownloadCompleted(file);
    }
    std::filesystem::path folder;
    Phone phone;
    World world;
};

TEST_F(UserInfoFile, OutlivesTheProgram) {
    auto& first = *start()->SocketO;
    first.SaveCurrentServer->Call("Asia");
    first.SaveRate->Call(true);
    phone.version = "0.0.3";
    auto& next = *start()->SocketO;
    EXPECT_EQ(next.GetGameVersion->Call(), "0.0.2") << "the one that wrote it first";
    EXPECT_EQ(next.GetDataVersion->Call(), "0");
    EXPECT_EQ(next.GetPreviousServer->Call(), "Asia");
    EXPECT_TRUE(next.GetRate->Call());
    EXPECT_TRUE(next.GetFileInfos->Call().isEmpty());
}

TEST_F(UserInfoFile, NotesDownloads) {
    auto info = start();
    download(*info, "scene_dunecrest1", 3);
    download(*info, "scene_dunecrest1", 4);
    download(*info, "i2", 9, false);
    Config::DataVersion = 7;
    download(*info, Config::NameFileSharedData, 5);
    // The repeat matters: with the file already listed, its entry takes 7 from
    // Config::DataVersion, not the 5 passed here.
    download(*info, Config::NameFileSharedData, 5);
    auto files = start()->GetFileInfos();
    ASSERT_EQ(files.size(), 2);
    EXPECT_EQ(files[0]->Version, 4);
    EXPECT_EQ(files[1]->Version, 7) << "the version check knows better, once the file is listed";
}

// Whoever has just fetched a file goes on, instead of waiting for ever.
TEST_F(UserInfoFile, AFullDiskCostsOnlyTheRecord) {
    auto info = start();
    pretendDiskIsFull(true);
    EXPECT_NO_THROW(download(*info, "a", 1));
    EXPECT_EQ(info->GetFileInfos().size(), 1);
    pretendDiskIsFull(false);
    // Saving "b" writes the whole list, so "a", held only in memory since the failed write,
    // reaches the disk too.
    download(*info, "b", 1);
    EXPECT_EQ(start()->GetFileInfos().size(), 2);
}

TEST_F(UserInfoFile, StartsEmptyFromADamagedFile) {
    // Cut-off JSON, an array where an object belongs, and a valid object with the wrong content.
    for (auto* text : {"{\"GameVersion\":", "[1]", "{\"Name\":\"other\"}"}) {
        // Both files are overwritten in each round, because the copy could otherwise stand in for
        // the damaged one and the download of the round before has saved good data.
        for (auto* file : {"UserInfo.dat", "UserInfo.dat.copy"})
            writeFile(folder / file, std::string_view(text));
        LogCapture log;
        auto info = start();
        EXPECT_EQ(log.errors(), 1) << text;
        EXPECT_TRUE(info->GetFileInfos().isEmpty());
        download(*info, "a", 1);
        EXPECT_EQ(start()->GetFileInfos().size(), 1) << text;
    }
}
