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

class AdvertListener;

// Loads and shows adverts. Everybody may hear of every advert; `hearAdverts` below is how components do. A
// screen shows one with `ShowFor(this)`: while none is ready that says so, and loads one.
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
    friend Ref<AdvertListener> hearAdverts(Component* component);
    void tell(ListenerList<> AdmobManager::* event);

    // Raises an event at once, or in the next frame on the main thread.
    Action<void()> raise(ListenerList<> AdmobManager::* event);
    Action<void()> raiseLater(ListenerList<> AdmobManager::* event);
    void startedWith(Map<Text, bool> partners);
    void loadNext();
    void show(Component* asker);

    Ref<Component> asker_;
    std::vector<Ref<AdvertListener>> listeners_;
};

// What a component does about adverts:
//
//     hearAdverts(this)
//         ->requested({this, &C_LPopupEnergy::OnVideoRequest})
//         ->loaded({this, &C_LPopupEnergy::OnVideoLoaded})
//         ->failed({this, &C_LPopupEnergy::OnVideoFailedToLoad})
//         ->then({this, &C_LPopupEnergy::OnVideoRewarded});
//
// `then` is called once for each advert that it showed itself, or one of its widgets, and that was watched to
// the end. `rewarded` is called for everybody's: battles tell theirs apart by the purpose. All of it comes on
// the main thread, in the frame after, and ends with the component. Asked again, it forgets what was before.
class AdvertListener : public Object {
public:
    using Event = ListenerList<> AdmobManager::*;

    explicit AdvertListener(Component* component) : component_(component) {}

    Ref<AdvertListener> requested(Action<void()> act) { return on(&AdmobManager::OnVideoRequest, act); }
    Ref<AdvertListener> loaded(Action<void()> act) { return on(&AdmobManager::OnVideoLoaded, act); }
    Ref<AdvertListener> failed(Action<void()> act) { return on(&AdmobManager::OnVideoFailedToLoad, act); }
    Ref<AdvertListener> rewarded(Action<void()> act) { return on(&AdmobManager::OnVideoRewarded, act); }
    Ref<AdvertListener> then(Action<void()> act);
    Ref<AdvertListener> on(Event event, Action<void()> act);
    Ref<AdvertListener> whileActive();  // hears nothing while it is switched off

private:
    friend AdmobManager;
    friend Ref<AdvertListener> hearAdverts(Component* component);
    void hear(Event event);

    Ref<Component> component_;
    std::vector<std::pair<Event, Action<void()>>> acts_;
    bool onlyActive_ = false;
};

Ref<AdvertListener> hearAdverts(Component* component);

}
