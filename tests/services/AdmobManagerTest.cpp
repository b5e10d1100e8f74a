#include "services/AdmobManager.h"
#include "config/model/Adverts.h"
#include "engine/ui/Rectangle.h"
#include "net/SignalRManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "tests/services/ServicesTest.h"
#include "text/PopupTexts.h"

using namespace game;

namespace {

class AdmobManagerTest : public ServicesTest {
protected:
    Ref<AdmobManager> manager = object->add<AdmobManager>();
    std::string heard;

    AdmobManagerTest() {
        // The configuration with its one rewarded unit must be in place before the first frame
        // runs below.
        auto config = ConfigDataHelper::data->AdMobConfig = make<AdMobConfig>();
        config->RewardFreeCrate = make<FreeCrateReward>();
        config->RewardFreeCrate->AdUnitPlatform = {{PlatformType::Android, "crate"}};
        // Five frames of 0.02 s, so twenty frames are enough for an advert to play and for the
        // next one to load.
        phone.adverts.length = 0.1;
        auto hear = [&](ListenerList<>& event, const char* name) {
            event.add(Action<void()>([this, name] { heard += std::string(name) + " "; }));
        };
        hear(manager->OnVideoRequest, "request");
        hear(manager->OnVideoLoaded, "loaded");
        hear(manager->OnVideoFailedToLoad, "none");
        hear(manager->OnRewardedAdOpening, "opening");
        hear(manager->OnVideoRewarded, "rewarded");
        hear(manager->OnInterstitialClosed, "closed");
        frames(1);
    }
    // Hands over the words and empties the string, so the next call tells only what came later.
    std::string hears(int count = 3) {
        frames(count);
        return std::exchange(heard, "");
    }
};

}

TEST_F(AdmobManagerTest, AScreenAsksForAnAdvertShowsItAndTheNextOneLoadsByItself) {
    std::string told;
    manager->ShowPopupOk->AddListener(Action<void(Text)>([&](Text text) { told += text.str(); }));
    // With nothing loaded this only asks for an advert. The type is remembered at once, but the
    // player has to ask again to see it.
    manager->ShowRewardVideo(RewardedVideoType::Respawn);
    EXPECT_EQ(manager->rewardedVideoType, RewardedVideoType::Respawn);
    EXPECT_EQ(hears(), "request loaded ") << "the first time there is none to show";
    manager->ShowRewardVideo(RewardedVideoType::MoreEnegry);
    EXPECT_EQ(hears(20), "opening rewarded request loaded ");
    EXPECT_EQ(told, "");
    EXPECT_TRUE(manager->RewardVideoIsLoaded());
    EXPECT_EQ(manager->rewardedVideoType, RewardedVideoType::MoreEnegry);
    phone.adverts.loads = false;
    // A new request gives up the advert that was ready, so after the failure there is none left.
    manager->RequestRewardedVideo("unit");
    EXPECT_EQ(hears(), "request none ");
    EXPECT_FALSE(manager->RewardVideoIsLoaded());
}

// Both requests are announced, but only the later advert may report that it has loaded.
TEST_F(AdmobManagerTest, AnAdvertThatWasReplacedWhileItLoadedDoesNotCountAsReady) {
    manager->RequestRewardedVideo();
    manager->RequestRewardedVideo();
    EXPECT_EQ(hears(), "request request loaded ");
}

TEST_F(AdmobManagerTest, AComponentTakesOnlyItsOwnRewardAndHearsNothingOnceItIsHiddenOrGone) {
    auto screen = w.create("screen")->add<Rectangle>(), other = w.create("other")->add<Rectangle>();
    int own = 0, any = 0, whileShown = 0;
    // Without an asker the reward is for nobody in particular: rewarded() hears it, then() does
    // not.
    auto reward = [&](const Ref<Rectangle>& asker) {
        asker ? manager->GrantFor(asker.get()) : manager->HandleRewardBasedVideoRewarded();
        frames(2);
    };
    hearAdverts(screen.get())->then([&] { ++own; })->rewarded([&] { ++any; });
    // Three rewards go to another component, to this one and to nobody: then() hears one of them,
    // rewarded() all three.
    for (auto& asker : {other, screen, Ref<Rectangle>()}) reward(asker);
    EXPECT_EQ(own, 1);
    EXPECT_EQ(any, 3);

    hearAdverts(screen.get())->whileActive()->rewarded([&] { ++whileShown; });
    for (bool shown : {false, true}) {
        screen->object()->setActive(shown);
        reward(nullptr);
        // The count is compared with the flag: still 0 after the hidden round, 1 after the shown
        // one.
        EXPECT_EQ(whileShown, shown);
    }
    w.destroyNow(Ref<Component>(screen));
    reward(nullptr);
    EXPECT_EQ(whileShown, 1);
    EXPECT_EQ(any, 3) << "the later listener took the place of the first";
}

TEST_F(AdmobManagerTest, NoAdvertCoversTheStartOfABattleWithFriends) {
    std::string told;
    Action<void(Text)> popup = [&](Text text) { told += text.str(); };
    manager->ShowPopupOk->AddListener(popup);
    SignalRManager hub;
    Config::PlayerData->AccountID = "guest";
    for (auto* member : {"host", "guest"}) hub.AddPlayer(member);
    // With both members in and the room ready, a battle may begin at any moment.
    hub.roomReady = true;
    manager->RequestRewardedVideo();
    hears();
    manager->ShowRewardVideo();
    // Ten frames would be long enough for the whole advert, so the silence means that it never
    // opened.
    EXPECT_EQ(hears(10), "");
    EXPECT_EQ(told, "ui_watch_ads_in_lobby");
    EXPECT_TRUE(manager->RewardVideoIsLoaded());
    // The advert that was held back is still loaded and plays now without a new request.
    hub.roomReady = false;
    manager->ShowRewardVideo();
    EXPECT_EQ(hears(20), "opening rewarded request loaded ");
}

TEST_F(AdmobManagerTest, WithoutAFullScreenUnitWhoeverWaitsGoesOn) {
    manager->RequestInterstitial();
    // Heard before any frame has run: with no unit to load, the manager reports the advert as
    // closed at once, and whoever waits for that can go on.
    EXPECT_EQ(heard, "closed ");
    EXPECT_FALSE(manager->interstitial);
    manager->ShowInterstitial(InterstitialType::EndRound);

    auto& endGame = ConfigDataHelper::data->AdMobConfig->EndGame = make<AdReward>();
    endGame->AdUnitPlatform = {{PlatformType::Android, "end"}};
    // Drops what was heard so far, so the words below belong to the configured unit alone.
    hears();
    manager->RequestInterstitial();
    frames();
    manager->ShowInterstitial(InterstitialType::EndGame);
    EXPECT_EQ(hears(20), "closed ");
    // Unlike the rewarded video, a full-screen advert does not load its successor by itself.
    EXPECT_FALSE(manager->InterstitialIsLoaded());
}

TEST_F(AdmobManagerTest, AnAdvertThatOutlivesTheManagerTellsNobody) {
    // The answer now comes from another thread and may arrive when the manager is already gone.
    // The test holds the advert itself to see when it has loaded.
    phone.adverts.onMainThread = false;
    manager->RequestRewardedVideo();
    auto advert = manager->rewardedAd;
    w.destroyNow(Ref<Component>(manager));
    heard = "";
    EXPECT_TRUE(framesUntil([&] { return advert->isLoaded(); }));
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(AdmobManager::Instance());
}
