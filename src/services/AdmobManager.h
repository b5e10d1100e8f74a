#pragma once
#include "engine/device/Adverts.h"
#include "engine/scene/Component.h"
#include "engine/ui/ListenerList.h"
#include "framework/messaging/Messages.h"

namespace game {

// What the player watches a rewarded advert for.
ENUM(RewardedVideoType, uint8_t, Respawn = 0, EndGame = 1, Monetization = 2, UnlockDailyQuest = 3,
     MoreBzk = 4, MoreRepairkit = 5, MoreEnegry = 6, Other = 7);
// Which moment a full-screen advert fills.
ENUM(InterstitialType, uint8_t, EndRound = 0, EndGame = 1, MoreBzk = 2, MoreRepairkit = 3);
ENUM(AdmobRequestType, uint8_t, None = 0, FreeCash = 1, FreeGold = 2, ChangeQuest = 3, UnlockUpgrade = 4,
     DoubleReward = 5);

// Loads and shows adverts. Every screen hears every advert's events, and takes only the rewards of its own:
//
//     adverts->ShowFor(this);   // while none is ready it says so, and loads one
//     ...
//     void OnRewarded() { if (adverts->TakeReward(this)) ... }
//
// Battles tell theirs apart by the purpose.
class AdmobManager : public Component {
    COMPONENT(AdmobManager, Component);

public:
    static Ref<AdmobManager> Instance();  // null when no scene has one

    // ---- rewarded adverts. Without a unit, that of the free crate. After one closes, the next one loads.
    void RequestRewardedVideo(Text adUnit = nullptr) { RequestRewardedAd(std::move(adUnit)); }
    void RequestRewardedAd(Text adUnit = nullptr);
    bool RewardVideoIsLoaded() const { return RewardedAdIsLoaded(); }
    bool RewardedAdIsLoaded() const { return rewardedAd && rewardedAd->isLoaded(); }
    void ShowRewardVideo(RewardedVideoType purpose = RewardedVideoType::Other);
    void ShowFor(Component* asker, RewardedVideoType purpose = RewardedVideoType::Other);
    void GrantFor(Component* asker);  // the reward without an advert
    // Whether the last advert was its own, or one of its widgets'; true only once.
    bool TakeReward(const Component* screen);
    void ShowRewardedAd();
    bool IsMemberAndReady() const;  // in a lobby, where the host may start at any moment: no adverts then
    // Grants the reward without an advert.
    void HandleRewardBasedVideoRewarded() { OnVideoRewarded.run(); }

    // ---- full-screen adverts
    void RequestInterstitial();
    // Callers ask this before they show one. It always says no, which keeps these adverts switched off.
    bool InterstitialIsLoaded() const { return false; }
    void ShowInterstitial(InterstitialType purpose);

    Ref<Advert> rewardedAd, interstitial;
    RewardedVideoType rewardedVideoType{};  // of the last one asked for
    InterstitialType interstitialType{};
    AdmobRequestType requestType = AdmobRequestType::FreeCash;  // for the shop

    // ---- events. Those of loading and of a rewarded advert's opening may come on another thread than the
    // main one.
    ListenerList<> OnVideoRequest, OnVideoLoaded, OnVideoFailedToLoad, OnVideoRewarded, OnRewardedAdOpening;
    ListenerList<> OnInterstitialRequest, OnInterstitialLoaded, OnInterstitialFailedToLoad,
        OnInterstitialOpened, OnInterstitialClosed;
    const Ref<TED_VoidMessage<Text>> ShowPopupOk = make<TED_VoidMessage<Text>>();

    void onCreated() override;
    void onFirstFrame() override;
    void onDestroyed() override;

private:
    // Raises an event at once, or in the next frame on the main thread.
    Action<void()> raise(ListenerList<> AdmobManager::* event);
    Action<void()> raiseLater(ListenerList<> AdmobManager::* event);
    void startedWith(Map<Text, bool> partners);
    void loadNext();
    void show(Component* asker);

    Ref<Component> asker_;
};

}
