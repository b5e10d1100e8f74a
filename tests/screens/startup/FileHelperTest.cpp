/*
 * Checks that the file helper gives back the bytes it wrote, and that names leading out of the
 * download folder reach nothing.
 */
#include "framework/packages/TMK_FileHelper.h"
#include "tests/screens/startup/StartupTest.h"

using namespace game;

using FileHelperTest = StartupTest;

TEST_F(FileHelperTest, WhatIsWrittenIsReadAgain) {
    EXPECT_FALSE(TMK_FileHelper::LoadBinaryFromFile("map", true));
    TMK_FileHelper::WriteBinaryToFile("map", toBytes("old"));
    // The length is given because a plain literal would end at the zero byte, after "new".
    TMK_FileHelper::WriteBinaryToFile("map", toBytes(std::string("new\0er", 6)));
    EXPECT_EQ(viewOf(TMK_FileHelper::LoadBinaryFromFile("map", true)), std::string_view("new\0er", 6));
    EXPECT_FALSE(TMK_FileHelper::Exists("map", false));  // that is the other folder

    TMK_FileHelper::WriteBinaryToFile("map", toBytes(""));
    ASSERT_TRUE(TMK_FileHelper::LoadBinaryFromFile("map", true));  // empty is not missing
    TMK_FileHelper::DeleteFile("map");
    TMK_FileHelper::DeleteFile("map");
    EXPECT_FALSE(TMK_FileHelper::Exists("map", true));
}

TEST_F(FileHelperTest, NamesFromDownloadsStayInTheFolder) {
    writeFile(folder / "secret", "mine");
    // The secret lies one level above the downloads, so the first two climb to it. An absolute
    // name would replace the folder when joined to it.
    for (Text name :
         {Text("../secret"), Text("a/../../secret"), Text((folder / "secret").string()), Text("")}) {
        EXPECT_FALSE(TMK_FileHelper::Exists(name, true)) << name.view();
        EXPECT_FALSE(TMK_FileHelper::LoadBinaryFromFile(name, true)) << name.view();
        EXPECT_THROW(TMK_FileHelper::WriteBinaryToFile(name, toBytes("theirs")), FileFault) << name.view();
        // Deleting ignores such a name, while writing throws.
        TMK_FileHelper::DeleteFile(name);
    }
    EXPECT_TRUE(std::filesystem::exists(folder / "secret"));
}
