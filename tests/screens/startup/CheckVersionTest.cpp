/*
 * Checks what the version screen decides: to go on, to send the player to the store, or to offer
 * another try when offline. check starts the screen and returns the first word that the sockets
 * note; button keeps the action of the last popup, so that a test can press it. Config then shows
 * which data version was taken over.
 */
#include "config/model/Versions.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Versions.h"
#include "engine/device/StandIns.h"
#include "engine/thread/Workers.h"
#include "screens/startup/C_CheckVersion.h"
#include "state/Config.h"
#include "tests/screens/startup/StartupTest.h"

using namespace game;

namespace {

class CheckVersionTest : public StartupTest {
protected:
    CheckVersionTest() {
        // Cleared, so that a value found later must come from the check.
        Config::MetaVersion = "";
        Config::DataVersion = 0;
        answer->Data = make<GetVersionResponseData>();
        auto version = answer->Data->versionData = make<Version>();
        version->AndroidVersion = Config::Version;
        version->Meta = "newest";
        version->Data = 300;
        screen = world.create("E_LVersionCheck")->add<C_CheckVersion>();
        // Reads answer at the time of the request, so a test can change it or set it to null
        // between two checks.
        screen->SocketI->GetVersion->Register([this](auto) { return answer; });
        auto& out = *screen->SocketO;
        out.StartCheckVersion->AddListener([this](bool isNew) { told += isNew ? "new " : "on "; });
        out.ShowPopupOkAction->Register([this](Text, Action<void()> leave, Action<void()>) {
            told += "old ";
            button = leave;
        });
        out.ShowPopupOkWithContentAction->AddListener([this](Text, Action<void()> retry) {
            told += "offline ";
            button = retry;
        });
    }
    ~CheckVersionTest() override {
        GameLock::Release turn;
        Workers::finish();
    }
    // What the screen says until it has decided.
    std::string check() {
        screen->OnComponentCreate();
        waitUntil([&] { return !told.empty(); });
        return std::exchange(told, "");
    }

    StandIns phone{folder};
    Response<GetVersionResponseData> answer = make<HttpResponse<GetVersionResponseData>>();
    Ref<C_CheckVersion> screen;
    std::string told;
    Action<void()> button;
};

}

TEST_F(CheckVersionTest, TheCurrentGameGoesOnWithTheDataThatBelongsToIt) {
    EXPECT_EQ(check(), "on ");
    EXPECT_EQ(Config::MetaVersion, "newest");
    EXPECT_EQ(Config::DataVersion, 300);
    answer = nullptr;  // no server: with what the game knows itself
    EXPECT_EQ(check(), "on ");
    EXPECT_EQ(Config::MetaVersion, "0.0.2.01");
    EXPECT_EQ(Config::DataVersion, 201);
}

TEST_F(CheckVersionTest, AnyOtherVersionLeadsToTheStore) {
    // Not only a higher number counts: a lower one and a blank at the end lead to the store too.
    for (auto* other : {"0.0.3", "0.0.1", "0.0.2 "}) {
        phone.phone.opened = "";
        answer->Data->versionData->AndroidVersion = other;
        EXPECT_EQ(check(), "old ") << other;
        for (int i = 0; i < 90; ++i) frame();  // 1.8 s to read why
        EXPECT_TRUE(phone.phone.opened.isEmpty()) << other;
        // Brings the wait to 110 frames or 2.2 s, so the store must open by itself between 1.8 and
        // 2.2 s.
        for (int i = 0; i < 20; ++i) frame();
        EXPECT_EQ(phone.phone.opened, Config::AndroidUrl) << other;
    }
    EXPECT_EQ(told, "");
    // Still as the fixture cleared it: a refused game takes over no data version.
    EXPECT_TRUE(Config::MetaVersion.isEmpty());

    EXPECT_EQ(check(), "old ");
    phone.phone.opened = "";
    button();  // at once
    EXPECT_EQ(phone.phone.opened, Config::AndroidUrl);
    EXPECT_TRUE(phone.phone.quits);
}

TEST_F(CheckVersionTest, OfflineThePlayerTriesAgain) {
    phone.phone.network = Network::None;
    EXPECT_EQ(check(), "offline ");
    button();
    // There is no waiting here: without a network the popup comes within the call.
    EXPECT_EQ(std::exchange(told, ""), "offline ");
    phone.phone.network = Network::Wifi;
    button();
    EXPECT_TRUE(waitUntil([&] { return told == "on "; }));
}
