/*
 * Keeps one rewarded and one full-screen advert and turns their callbacks into the manager's
 * events. Seven of these events go on through tell to the registered listeners, which queue their
 * acts for the main thread. For a rewarded advert, show remembers who asked in asker_, and when
 * the reward event arrives, a listener's then act runs only if TakeReward finds the asker at or
 * below its component. Closing a rewarded advert queues the request for the next.
 */
#include "services/AdmobManager.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "framework/dispatch/TimeManager.h"
#include "net/SignalRManager.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(AdmobManager);

static Ref<AdmobManager> instance;
Ref<AdmobManager> AdmobManager::Instance() {
    if (!instance) instance = world().find<AdmobManager>();
    return instance;
}

void AdmobManager::onCreated() {
    instance = Ref<AdmobManager>(this);
    // The request, loading and failure events of full-screen adverts are not in this list, so an
    // AdvertListener registered for one of them hears nothing.
    for (auto event :
         {&AdmobManager::OnVideoRequest, &AdmobManager::OnVideoLoaded, &AdmobManager::OnVideoFailedToLoad,
          &AdmobManager::OnVideoRewarded, &AdmobManager::OnRewardedAdOpening,
          &AdmobManager::OnInterstitialOpened, &AdmobManager::OnInterstitialClosed})
        (this->*event).add([this, event] { tell(event); });
}

void AdmobManager::onFirstFrame() {
    // The networks that fill what the advertiser itself cannot.
    for (auto* partner : {"partner-1", "partner-2"}) adverts().setConsent(partner, true);
    adverts().start({this, &AdmobManager::startedWith});
}
void AdmobManager::startedWith(Map<Text, bool> partners) {
    for (auto& [name, ready] : partners)
        Log::info("Adapter: " + name.str() + (ready ? " is initialized." : " not ready."));
}

// From now on nobody hears of it.
static void leave(const Ref<Advert>& advert) {
    if (!advert) return;
    for (auto event :
         {&Advert::loaded, &Advert::failedToLoad, &Advert::opened, &Advert::earned, &Advert::closed})
        advert.get()->*event = nullptr;
}
void AdmobManager::onDestroyed() {
    leave(rewardedAd);
    leave(interstitial);
}

Action<void()> AdmobManager::raise(ListenerList<> AdmobManager::* event) {
    // The event is kept as a member pointer and looked up on self when the advert calls, on
    // whichever thread that happens.
    return [self = Ref<AdmobManager>(this), event] {
        if (self) (self.get()->*event).run();
    };
}
Action<void()> AdmobManager::raiseLater(ListenerList<> AdmobManager::* event) {
    return [event = raise(event)] { TimeManager::ExecuteOnMainThread(event); };
}

// ---- who hears of them

Ref<AdvertListener> hearAdverts(Component* component) {
    auto listener = make<AdvertListener>(component);
    if (auto adverts = AdmobManager::Instance()) {
        // Drops listeners whose component is gone as well as the earlier one of this component, so
        // that one component never has two sets of acts in the list. Without a manager the new
        // listener is still returned for chaining, but hears nothing.
        std::erase_if(adverts->listeners_, [&](auto& other) {
            return !other->component_ || other->component_ == listener->component_;
        });
        adverts->listeners_.push_back(listener);
    }
    return listener;
}

void AdmobManager::tell(ListenerList<> AdmobManager::* event) {
    for (auto& listener : listeners_) listener->hear(event);
}

Ref<AdvertListener> AdvertListener::on(Event event, Action<void()> act) {
    acts_.emplace_back(event, std::move(act));
    return Ref(this);
}
Ref<AdvertListener> AdvertListener::then(Action<void()> act) {
    // Every listener with a then act gets the reward event; TakeReward picks the one that may act.
    return rewarded([component = component_, act] {
        if (AdmobManager::Instance()->TakeReward(component.get())) act();
    });
}
Ref<AdvertListener> AdvertListener::whileActive() {
    onlyActive_ = true;
    return Ref(this);
}
void AdvertListener::hear(Event event) {
    for (auto& [heard, act] : acts_)
        if (heard == event)
            TimeManager::ExecuteOnMainThread([self = Ref(this), act] {
                // Checked when the queued act runs, not when the event came: a component that
                // closes or is switched off in between is judged by its later state.
                auto component = self->component_.get();
                if (component && (!self->onlyActive_ || component->isRunning())) act();
            });
}

// ---- rewarded adverts

void AdmobManager::RequestRewardedAd(Text adUnit) {
    OnVideoRequest.run();
    // Also the path of loadNext, which passes no unit: after an advert with a unit of its own
    // closes, the next one is for the free crate.
    if (adUnit.isEmpty()) adUnit = ConfigDataHelper::GetAdUnitFreeCrate();
    rewardedAd = adverts().create(Advert::Rewarded, adUnit);
    // An advert that was replaced meanwhile tells of itself too: that does not make this one ready.
    rewardedAd->loaded = [self = Ref<AdmobManager>(this)] {
        // Asks the advert now held in rewardedAd, not the one that called.
        if (self && self->RewardedAdIsLoaded()) self->OnVideoLoaded.run();
    };
    rewardedAd->failedToLoad = raise(&AdmobManager::OnVideoFailedToLoad);
    rewardedAd->opened = raise(&AdmobManager::OnRewardedAdOpening);
    rewardedAd->earned = raiseLater(&AdmobManager::OnVideoRewarded);
    rewardedAd->closed = {this, &AdmobManager::loadNext};
    rewardedAd->load();
}
void AdmobManager::loadNext() {
    // Queued, so that rewardedAd is not replaced from within the closing advert's own callback.
    TimeManager::ExecuteOnMainThread([self = Ref<AdmobManager>(this)] {
        if (self) self->RequestRewardedAd();
    });
}

void AdmobManager::ShowRewardVideo(RewardedVideoType purpose) {
    rewardedVideoType = purpose;
    ShowRewardedAd();
}
void AdmobManager::ShowRewardedAd() { show(nullptr); }

void AdmobManager::ShowFor(Component* asker, RewardedVideoType purpose) {
    // Only tells the player; show below makes the same check and starts the loading.
    if (!RewardedAdIsLoaded()) ShowPopupOk->Publish(PopupContent::NoAds());
    rewardedVideoType = purpose;
    show(asker);
}
void AdmobManager::GrantFor(Component* asker) {
    rewardedVideoType = RewardedVideoType::Other;
    asker_ = Ref(asker);
    // No advert is involved, but the reward takes the usual way through the listeners, so asker_
    // must be set before this.
    HandleRewardBasedVideoRewarded();
}
bool AdmobManager::TakeReward(const Component* screen) {
    // A refusal leaves asker_ in place for the listeners that ask later. The one that succeeds
    // clears it, so a second call for the same reward gets false.
    if (!asker_ || !screen || !asker_->object()->isBelow(screen->object())) return false;
    asker_ = nullptr;
    return true;
}

void AdmobManager::show(Component* asker) {
    asker_ = Ref(asker);
    if (!RewardedAdIsLoaded()) {
        // This only loads: the advert is not shown once it is ready, and the player has to ask
        // again.
        RequestRewardedAd();
    } else if (IsMemberAndReady()) {
        ShowPopupOk->Publish(PopupContent::WatchAdsInLobby());
    } else {
        rewardedAd->show();
    }
}

bool AdmobManager::IsMemberAndReady() const {
    auto* hub = SignalRManager::Instance();
    return hub && hub->IsMember(player().AccountID) && hub->LocalInRoomAndReady();
}

// ---- full-screen adverts

void AdmobManager::RequestInterstitial() {
    Text adUnit = ConfigDataHelper::GetAdUnitEndGame();
    if (adUnit.isEmpty()) return OnInterstitialClosed.run();  // whoever waits for its end goes on
    // Silences the advert about to be replaced, so that its late events are not taken for those of
    // the new one.
    leave(interstitial);
    interstitial = adverts().create(Advert::FullScreen, adUnit);
    interstitial->loaded = raise(&AdmobManager::OnInterstitialLoaded);
    interstitial->failedToLoad = raise(&AdmobManager::OnInterstitialFailedToLoad);
    interstitial->opened = raiseLater(&AdmobManager::OnInterstitialOpened);
    interstitial->closed = raiseLater(&AdmobManager::OnInterstitialClosed);
    interstitial->load();
    OnInterstitialRequest.run();
}
void AdmobManager::ShowInterstitial(InterstitialType purpose) {
    interstitialType = purpose;
    // Asks the advert itself, not InterstitialIsLoaded(). When none is ready nothing happens and
    // no event is raised.
    if (interstitial && interstitial->isLoaded()) interstitial->show();
}

}
