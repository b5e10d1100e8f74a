/*
 * Runs the item buttons and the swap to the partner. Health kit, bandage and radar share a
 * pattern: a click is dropped while the stock is empty or the button's cover image still has some
 * fill, and otherwise publishes messages and starts CoolDown on that image. The stock of kits and
 * bandages is read back from their labels, that of finders from finderAmount_. Whatever takes
 * time, such as the bandage cast, the support call and the swap, runs as a routine, so the click
 * itself returns at once.
 */
#include "battle/hud/UIControl.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/hud/Panel.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Battle.h"
#include "config/model/Boosters.h"
#include "config/model/Maps.h"
#include "config/model/Modes.h"
#include "engine/input/Axes.h"
#include "engine/motion/Tween.h"
#include "engine/view/Camera.h"
#include "services/EventName.h"
#include "services/SoundManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/queries/Armory.h"
#include "state/queries/Battle.h"
#include "state/queries/Modes.h"

namespace game {

static Ref<BoosterAttribute> timesOf(BoosterType kind) {
    auto booster = ConfigDataHelper::GetBoosterByType(kind);
    return booster ? booster->BoosterAttribute : nullptr;
}

// The tutorial's items never run out.
static bool hasOne(const Ref<Label>& count) {
    // The label's text is the stock here, so it has to stay a bare number: an empty text or
    // exactly "0" means none.
    return player().IsTutorialMode() || (!count->text().isEmpty() && count->text() != "0");
}

static bool playerActs() {
    return axes().axis("Horizontal") != 0 || axes().axis("Vertical") != 0 || axes().isHeld("Fire") ||
           axes().isHeld("fireAndMove");
}

void UIControl::ConnectItems() {
    if (auto battle = ConfigDataHelper::GetBattleConfig())
        swapText->setText(Format("{0}s", battle->SwapCoolingDown));
    healthKitButton->onClick.add({this, &UIControl::HealthKitClicked});
    bandageButton->onClick.add({this, &UIControl::BandageClicked});
    radarButton->onClick.add({this, &UIControl::RadarClicked});
    if (callSupportButton) callSupportButton->onClick.add({this, &UIControl::CallSupportClicked});

    SocketO_UpdateHealthKit->Register([this](int count) {
        if (!player().IsTutorialMode()) healthKitText->setText(ToText(count));
    });
    SocketO_UpdateBandageKit->Register([this](int count) { bandageKitText->setText(ToText(count)); });
    // Any fill left on the cover means that the cooldown is still running, the same test that
    // HealthKitClicked makes.
    SocketO_HealthKitCoolDown->Register([this] { return healthImage->fill() != 0; });
    SocketO_PickupFinders->Register([this](int amount, bool fromBoss) {
        SetFinderAmount(finderAmount_ + amount);
        player().AddFinder(amount, fromBoss);
    });
    // This pickup goes straight on to the radar message. It takes no finder from the stock and
    // starts no cooldown.
    SocketO_PickupFinder->Register({SocketO_Radar, &TED_VoidMessage<>::Publish});
    SocketO_ShowSupportItem->Register([this](Ref<PackageDropConfig> package) {
        currentPackageDropConfig_ = package;
        SetActive(callSupportButton, true);
    });
    SocketO_GoFriend->Register({this, &UIControl::OnGoFriend});
}

// ---- healing

void UIControl::HealthKitClicked() {
    if (!SocketO_ConditionAction->IsCan() || currentHealth_ == maxHealth_) return;
    if (!hasOne(healthKitText) || healthImage->fill() != 0) return;
    StonepikeAnalytics::LogEvent(EventName::UseHealthKit);
    SocketO_UseHealthKit->Publish();
    auto kit = timesOf(BoosterType::HealthKit);
    if (!kit) return;
    SocketO_HealthKitClick->Publish();
    startRoutine(CoolDown(healthImage, float(kit->Cooldown)));
}

// A click only starts the cast. The bandage is used when CastBandage publishes
// SocketO_UseBandageKit at its end, so a cast that is broken off uses none.
void UIControl::BandageClicked() {
    if (player().IsTutorialMode() && !SocketO_ConditionUseBandage->IsCan()) return;
    if (!SocketO_ConditionAction->IsCan() || InfoExtensions::GetHealth() == maxHealth_) return;
    if (!hasOne(bandageKitText) || bandageImage->fill() != 0) return;
    StonepikeAnalytics::LogEvent(EventName::UseBandage);
    auto bandage = timesOf(BoosterType::Bandage);
    if (!bandage) return;
    SocketO_BandageKitClick->Publish();
    // The condition holds only while the cast bar shows. Once the bar is gone, moving or firing no
    // longer makes it true.
    startRoutine(CoolDown(bandageImage, float(bandage->Cooldown),
                          [this] { return playerActs() && ItemLoading->isSelfActive(); }));
    startRoutine(CastBandage(float(bandage->CastTime)));
}

Routine UIControl::CastBandage(float seconds) {
    ItemLoading->setActive(true);
    sp_ItemLoading->setFill(1);
    txt_Countdown->setText(ToText(seconds));
    txt_Status->setText("");
    while (true) {
        co_await endOfFrame();
        // This comes before the draining, so acting in the very last frame still breaks the cast
        // off. Hiding the bar from elsewhere ends it in the same way, and neither publishes
        // anything.
        if (!ItemLoading->isSelfActive() || playerActs()) break;
        Drain(*sp_ItemLoading, seconds);
        // Rounding to whole tenths before splitting keeps the two digits consistent. Half of a 3
        // second cast gives 15 and shows "1.5", while 2.96 seconds give 30 and show "3.0".
        int tenths = int(std::lround(sp_ItemLoading->fill() * seconds * 10));
        txt_Countdown->setText(Format("{0}.{1}", tenths / 10, tenths % 10));
        if (sp_ItemLoading->fill() > 0) continue;
        SocketO_UseBandageKit->Publish();
        SocketO_BandageKitStart->Publish();
        break;
    }
    ItemLoading->setActive(false);
}

// ---- the radar

void UIControl::SetFinderAmount(int amount) { finderText->setText(ToText(finderAmount_ = amount)); }

void UIControl::RadarClicked() {
    if (radarImage->fill() != 0 || finderAmount_ < 1) return;
    SetFinderAmount(finderAmount_ - 1);
    // In the tutorial the first condition is already false, so UseFinder is not called: the shown
    // count falls but the player's own stock stays untouched.
    if (!player().IsTutorialMode() && !player().UseFinder(1)) return;
    StonepikeAnalytics::LogEvent(EventName::UsePointer);
    SocketO_Radar->Publish();
    if (auto finder = timesOf(BoosterType::Finder))
        startRoutine(CoolDown(radarImage, float(finder->Cooldown)));
}

// ---- a package of supplies

void UIControl::CallSupportClicked() { startRoutine(CallSupport()); }

Routine UIControl::CallSupport() {
    auto radio = [this](int clip) {
        if (supportAudioClips) SoundManager::PlaySound(supportAudioClips[clip], 1);
    };
    // The button goes first, so that a second click cannot start another call during the wait. The
    // clips play at about 0, 2.5 and 4.6 seconds, and the package is published at 3.6, between the
    // last two.
    SetActive(callSupportButton, false);
    radio(0);
    co_await seconds(2.5f);
    radio(1);
    co_await seconds(1.1f);
    SocketO_AddSupportItem->Publish(currentPackageDropConfig_);
    co_await seconds(1);
    radio(2);
}

// ---- to the partner's side

static Routine lockFor(Ref<Button> button, Ref<Image> cover, float seconds) {
    // The button and the cover are parameters by value, so the routine holds its own references
    // across the wait. The button comes back only after CoolDown has finished.
    button->setInteractable(false);
    co_await CoolDown(cover, seconds);
    button->setInteractable(true);
}

void UIControl::OnGoFriend(Ref<Button> button, Ref<Image> cover) {
    if (!SocketO_ConditionAction->IsCan()) return;
    StonepikeAnalytics::LogEvent(EventName::UseTeleport);
    // The swap and the lock of the button are separate routines running side by side, so the
    // length of the cooldown does not delay the swap.
    startRoutine(WaitAndSwap(true));
    startRoutine(lockFor(button, cover, float(ConfigDataHelper::GetDuoConfig()->SwapCoolingDown)));
}

Routine UIControl::WaitAndSwap(bool toFriend) {
    constexpr float RushSeconds = 5, Rush = 0.2f, FlashSeconds = 0.5f;
    auto camera = Camera::main();
    if (camera) {
        camera->rushFrom = {random().range(0.3f, 0.75f), random().range(0.3f, 0.75f)};
        // The arc runs from 0 to pi, so the rush swells to 0.2 and fades back to nothing. As a
        // float, pi lies slightly above the true value and its sine is slightly negative, which
        // the maximum with 0 cuts off.
        Tween::number(*camera->object(), 0, glm::pi<float>(), RushSeconds,
                      [camera](float arc) { camera->rush = std::max(Rush * std::sin(arc), 0.f); });
    }
    // The swap comes after 3 of the 5 seconds, while the rush is still going, and the white flash
    // starts with it. Without a main camera the swap still happens, just without the effects.
    co_await seconds(3);
    if (camera)
        Tween::number(*camera->object(), 1, 0, FlashSeconds,
                      [camera](float white) { camera->flash = white; });
    SocketO_Swap->Publish(toFriend);
}

}
