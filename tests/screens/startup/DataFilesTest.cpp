/*
 * Checks how shared and battle data are brought into the one loaded configuration and what stays
 * when a load fails. The flag of the load functions chooses the downloaded copy (true) or the one
 * at hand (false). Sources and result live in globals of ConfigDataHelper, which the fixture
 * clears after each test.
 */
#include "codec/ConfigDataProtobufSerializer.h"
#include "config/model/Battle.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Versions.h"
#include "framework/dispatch/Steps.h"
#include "framework/packages/TMK_FileHelper.h"
#include "state/queries/Loading.h"
#include "tests/screens/startup/StartupTest.h"

using namespace game;
using namespace game::ConfigDataHelper;

namespace {

class DataFilesTest : public StartupTest {
protected:
    ~DataFilesTest() override {
        data = nullptr;
        metaData = nullptr;
        metaCollectionData = sharedData = battleData = nullptr;
    }
    static Bytes config(bool hasBattle, bool maintained) {
        auto config = make<GameConfig>();
        if (hasBattle) config->BattleConfig = make<BattleConfig>();
        config->FeatureConfig = make<FeatureConfig>();
        config->FeatureConfig->E_LPopupMaintain = maintained;
        return ConfigDataProtobufSerializer::Serialize(config);
    }
};

}

TEST_F(DataFilesTest, AFailedLoadKeepsWhatThereIs) {
    // With no battle data at hand nothing is made up: data stays null.
    DeserializeBattleData(false);
    EXPECT_FALSE(data);
    sharedData = config(false, true);
    DeserializeSharedData(false);
    ASSERT_TRUE(data);
    auto before = data;
    DeserializeSharedData(true);  // there is no download, and the other copy does not stand in for it
    // Both bytes say that more follow, so the number they begin never ends and decoding fails.
    TMK_FileHelper::WriteBinaryToFile("shared_data.bytes", toBytes("\xff\xff"));
    DeserializeSharedData(true);
    EXPECT_EQ(data, before);
}

TEST_F(DataFilesTest, StepsTellWhatLoaded) {
    std::vector<bool> passed;
    stepRecorder = [&](const Text&, FuncResult result, Keep) {
        passed.push_back(result == FuncResult::Passed);
    };
    {
        LogCapture log;
        DeserializeMetaData(false);
        EXPECT_TRUE(log.has("ConfigDataHelper_DeserializeMetaData: Exception. "));
    }
    sharedData = config(true, false);
    DeserializeSharedData(false);
    battleData = config(false, false);
    DeserializeBattleData(false);  // lacks its section: the loaded one stays
    EXPECT_TRUE(data->BattleConfig);
    sharedData = toBytes("\xff\xff");
    DeserializeSharedData(false);
    // In order: no meta data, good shared data, battle data without its section, unreadable shared
    // data.
    EXPECT_THAT(passed, testing::ElementsAre(false, true, false, false));
    // The recorder refers to the local passed and must not outlive it.
    stepRecorder = nullptr;
}

TEST_F(DataFilesTest, TheBattleFileBringsItsSectionOnly) {
    writeFile(folder / "shipped/shared_data.bytes", viewOf(config(false, true)));
    TMK_FileHelper::WriteBinaryToFile("battle_data.bytes", config(true, false));
    DeserializeSharedData(false);
    // The battle file says false for maintenance, yet the true from the shared file stays: only
    // BattleConfig is taken over.
    DeserializeBattleData(true);
    EXPECT_TRUE(data->BattleConfig);
    EXPECT_TRUE(data->FeatureConfig->E_LPopupMaintain);
}
