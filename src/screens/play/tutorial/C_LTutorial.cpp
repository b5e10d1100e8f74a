/*
 * Leads a new player through the first battles, the arsenal and the backpack by pointing at one
 * control at a time. Opened and closed screens and finished purchases arrive as messages, and the
 * handlers choose the next control from the player's TutStep, which is read here but never
 * written. StartLesson finds the way back in from any step, and GetTicket takes over for the last
 * one. While a popup about a reward or a level is open the lesson waits, and its closing resumes
 * it.
 */
#include "screens/play/tutorial/C_LTutorial.h"
#include "account/C_DataManager.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Rewards.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"
#include "text/TutorialTexts.h"
#include "widgets/ServerRequest.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LTutorial, OPERATION(HandleOkButtonClicked), OPERATION(CloseButtonClicked),
                   OPERATION(SkipButtonClicked), OPERATION(GetTicket), OPERATION(GetPlayerOffer));

namespace {

// The values are those of TutStep and are compared by order, so a new step in the middle would
// shift the later ones.
enum Step { FirstBattle, Arsenal, Rockets, Repair, Upgrade, LastBattle, Backpack };

// The numbers are part of the text keys: TakeReward is 8 and reads "guide_8". The gaps must stay,
// or the hints after them would show other texts.
enum Hint {
    LevelUp = 0,
    ToArsenal,
    ChooseLauncher,
    EquipLauncher,
    BuyRockets,
    RocketsBought,
    Pleased = 7,
    TakeReward,
    PayRockets,
    Bought,
    ToFirstBattle,
    PlayFirst,
    ToRepairLesson,
    UpgradeAll,
    PayUpgrade,
    ToBackpack = 18,
    ChooseTicket = 20,
    TakeTicket,
    ToBattle,
    PlayNext,
    ToLastBattle,
    PlayLast,
    ToUpgrade,
    ChooseGun,
    Upgraded,
    Packed
};

// RocketsToBuy is both what the purchase popup is filled with and what StartLesson demands, so one
// purchase satisfies the lesson.
constexpr int MachineGun = 26, Launcher = 38, RocketsToBuy = 20;

int step() { return player().TutStep; }

}

// ---- life

void C_LTutorial::SocketLink() {
    using C = C_LTutorial;
    auto& o = *SocketO;
    o.LayerCreate->Register({this, &C::OnLayerCreate});
    o.LayerDestroy->Register({this, &C::OnLayerDestroy});
    o.EquipWeaponSuccess->Register({this, &C::OnEquipWeaponSuccess});
    o.BuyAmmoSuccess->Register({this, &C::OnBuyAmmoSuccess});
    o.ChooseUpgradeAll->Register({this, &C::OnChooseUpgradeAll});
    o.UnlockUpgradeWeaponSuccess->Register({this, &C::OnUnlockUpgradeWeaponSuccess});
    o.ChooseTabTicket->Register([this] { Point(ticket, ChooseTicket); });
    o.ChooseTicket->Register({this, &C::OnChooseTicket});
    o.EquipTicket->Register([this] { startRoutine(EndTutorial(Packed)); });
}

void C_LTutorial::SocketUnlink() {
    auto& o = *SocketO;
    UnRegisterAll(o.LayerCreate, o.LayerDestroy, o.EquipWeaponSuccess, o.BuyAmmoSuccess, o.ChooseUpgradeAll,
                  o.UnlockUpgradeWeaponSuccess, o.ChooseTabTicket, o.ChooseTicket, o.EquipTicket);
}

void C_LTutorial::OnComponentCreate() {
    player().ChooseMode(ModeType::Tutorial, 0);
    // The first two steps hide the arsenal as well. StartLesson publishes the milder setting from
    // the Arsenal step on, so there the arsenal appears only once the lesson begins.
    if (step() < Backpack)
        SocketO->HideFeature->Publish(step() <= Arsenal ? MenuHides::AlsoArsenal : MenuHides::AlsoBackpack);
    if (!WaitsForPopup()) StartLesson();
}

void C_LTutorial::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- pointing

void C_LTutorial::Point(const Text& control, int hint) {
    // The first three lessons cannot be skipped; the button comes with Repair.
    skipButton->setActive(step() > Rockets);
    GuideMask->Play(control, control != ok || hint == Bought);  // a message has a cross beside its button
    hintTxt->setText(translate(Format("guide_{0}", hint)));
    GuideMask->hint->object()->setActive(false);  // so that it comes in anew
    GuideMask->hint->object()->setActive(true);
    // Each new target takes the button away, so Pause has to switch it on after its call to Point.
    okButton->setActive(false);
}

// Nothing answers until it is known what comes next.
void C_LTutorial::Block() {
    GuideMask->Play("");
    GuideMask->hint->object()->setActive(false);
    okButton->setActive(false);
}

// Points at no control and keeps the next move until the player presses the button.
void C_LTutorial::Pause(int hint, Action<void()> onward) {
    Point("", hint);
    onward_ = std::move(onward);
    okButton->setActive(true);
}

// The guide stays below messages, or nobody could press their buttons. The one about the purchase is
// different: the guide points at that.
void C_LTutorial::BringToTop() {
    // The guide goes up first and the messages after it, since whatever is raised last lies on
    // top.
    SocketO->SetAsLastSibling->Publish(object()->get<E_TMK_UI_Layer>());
    if (hasBought_) return;
    for (auto* screen : {"E_LPopupOk", "E_LPopupConfirm"})
        if (auto message = SocketI->GetLayer->Call(ComponentClass::find(screen)))
            SocketO->SetAsLastSibling->Publish(message);
}

bool C_LTutorial::IsOpen(const char* screen) const {
    return bool(SocketI->GetLayer->Call(ComponentClass::find(screen)));
}

// What the last battle has brought comes first; its closing leads on.
bool C_LTutorial::WaitsForPopup() {
    if (IsOpen("E_LPopupLevel")) startRoutine(CheckLevelUpAsync());
    if (IsOpen("E_LPopupReward")) Point(ok, TakeReward);
    // True tells the caller to stop. GoOnAfterPopup takes the lesson up again when the popup
    // closes.
    return IsOpen("E_LPopupLevel") || IsOpen("E_LPopupReward");
}

bool C_LTutorial::IsLauncherReady(int rockets) const {
    constexpr int Rocket = 9;
    auto answer = SocketI->GetAccount->Call();
    // Without account data the launcher counts as ready, so nobody is sent to the arsenal for
    // something that cannot be checked.
    if (!answer || !answer->Data || !answer->Data->WeaponInfos) return true;
    auto launcher = find(answer->Data->WeaponInfos, &WeaponInfo::WeaponID, Launcher);
    // The launcher must be owned, equipped and loaded. Asked with 0 rockets, this only tells
    // whether it is equipped.
    return launcher && launcher->WeaponState == WeaponState::Equipped &&
           (launcher->AmmoAmount ? launcher->AmmoAmount.get(Rocket) : 0) >= rockets;
}

// ---- the steps

// Wherever the game was closed, it goes on with what the account still lacks.
void C_LTutorial::StartLesson() {
    // Leaves before the menu is set below, because GetTicket publishes its own setting.
    if (step() >= Backpack) return GetTicket();
    if (step() > FirstBattle) SocketO->HideFeature->Publish(MenuHides::AlsoBackpack);
    // At the Rockets step 12 rockets lead back to the arsenal, while 20 in an equipped launcher
    // lead on to the battle.
    bool lacksRockets = step() == Rockets && !IsLauncherReady(RocketsToBuy);
    if (step() == Arsenal || step() == Upgrade || lacksRockets) return StartArsenal();
    // With the campaign already open, the button that leads there is left out.
    if (IsOpen("E_LCampaign")) return StartBattleClick();
    if (step() == Repair) return Pause(ToRepairLesson, {this, &C_LTutorial::StartCampaignClick});
    StartCampaignClick();
}

void C_LTutorial::StartCampaignClick() {
    SocketO->TutEvent->Publish(GuideRaises::BattleButton);
    Point(battle, step() == FirstBattle ? ToFirstBattle : step() == LastBattle ? ToLastBattle : ToBattle);
}

void C_LTutorial::StartBattleClick() {
    // Rockets and Repair share the general text; only the first and the last battle have their
    // own.
    Point(play, step() == FirstBattle ? PlayFirst : step() == LastBattle ? PlayLast : PlayNext);
    // The three conditions overlap. The first battle raises Note2 and Note3, Rockets only Note2,
    // Repair only Note3, and the last battle Note4 and then Note2.
    if (step() == LastBattle) SocketO->TutEvent->Publish(GuideRaises::Note4);
    if (step() != Repair) SocketO->TutEvent->Publish(GuideRaises::Note2);
    if (step() != Rockets && step() != LastBattle) SocketO->TutEvent->Publish(GuideRaises::Note3);
}

void C_LTutorial::StartArsenal() {
    SocketO->TutEvent->Publish(GuideRaises::ArsenalButton);
    Point(arsenal, step() == Upgrade ? ToUpgrade : ToArsenal);
}

void C_LTutorial::ChooseWeapon() { Point(weaponCard, step() == Upgrade ? ChooseGun : ChooseLauncher); }

// The popup has its moment first.
Routine C_LTutorial::CheckLevelUpAsync() {
    GuideMask->Close();
    co_await seconds(2);
    // The player may have closed the popup within the two seconds, and then GoOnAfterPopup has
    // already moved on.
    if (!IsOpen("E_LPopupLevel")) co_return;
    BringToTop();
    Point(ok, LevelUp);
}

// Ends a lesson and not the whole guide: it points at the way back, and leaving the arsenal or the
// backpack brings the next move through OnLayerDestroy.
Routine C_LTutorial::EndTutorial(int hint) {
    co_await nextFrame();
    Point(back, hint);
}

// One popup may follow another.
Routine C_LTutorial::GoOnAfterPopup() {
    co_await nextFrame();
    // The popup that is open now will come back here when it closes, so going on twice is avoided.
    if (IsOpen("E_LPopupReward") || IsOpen("E_LPopupLevel")) co_return;
    BringToTop();
    // A reward can also be closed over the arsenal, where the lesson goes on with the weapon
    // instead of starting over.
    if (IsOpen("E_LArsenal")) co_return ChooseWeapon();
    StartLesson();
}

// ---- what the player does

void C_LTutorial::OnLayerCreate(Ref<E_TMK_UI_Layer> layer) {
    std::string_view screen = layer->type().name;
    if (screen == "E_LTutorial") return BringToTop();
    if (screen == "E_LLoadingMap") return SocketO->HideThis->Publish();
    if (screen == "E_LPopupLevel") return void(startRoutine(CheckLevelUpAsync()));
    if (screen == "E_LArsenal") {
        ChooseWeapon();
    } else if (screen == "E_LArsenalAccessory") {
        if (step() == Upgrade) Point(upgradeAll, UpgradeAll);
        // The launcher is equipped first and supplied afterwards. At Repair neither line applies,
        // and the pointer stays where it was.
        if (step() <= Rockets) IsLauncherReady(0) ? Point(buyAmmo, BuyRockets) : Point(equip, EquipLauncher);
    } else if (screen == "E_LPopupBuyAmmo") {
        // Filled in before the pointer moves, so that the player only has to pay.
        SocketO->AddAmmoToBuy->Publish(RocketsToBuy);
        Point(buyAmmoWithCash, PayRockets);
    } else if (screen == "E_LPopupReward") {
        Point(ok, TakeReward);
        SocketO->TutEvent->Publish(GuideRaises::NoShade);
    } else if (screen == "E_LCampaign") {
        StartBattleClick();
    } else if (screen == "E_LBackpack") {
        Point(ticketTab, ChooseTicket);
    } else {
        // A screen that the guide does not know is left on top of it.
        return;
    }
    BringToTop();
}

void C_LTutorial::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    std::string_view screen = layer->type().name;
    if (screen == "E_LArsenal") return StartCampaignClick();
    // GetTicket looks again after the praise: it ends the guide if a ticket is packed, and
    // otherwise points at the backpack once more.
    if (screen == "E_LBackpack") return Pause(Pleased, {this, &C_LTutorial::GetTicket});
    // Any other message tells of a failure: the control that was pointed at is to be tried again.
    if (screen == "E_LPopupOk" && std::exchange(hasBought_, false)) startRoutine(EndTutorial(RocketsBought));
    // Both popups can close one after the other, and GoOnAfterPopup lets only the last one lead
    // on.
    if (screen == "E_LPopupReward" || screen == "E_LPopupLevel") startRoutine(GoOnAfterPopup());
}

void C_LTutorial::OnEquipWeaponSuccess(int weaponId) {
    // Equipping another weapon leaves the pointer where it is.
    if (weaponId == Launcher) Point(buyAmmo, BuyRockets);
}

void C_LTutorial::OnBuyAmmoSuccess() {
    // Set before BringToTop, which then keeps the guide above the message. It lasts until
    // E_LPopupOk closes, which is how that popup is told from one about a failure.
    hasBought_ = true;
    SocketO->HidePopupBuyAmmo->Publish();
    BringToTop();
    Point(ok, Bought);
}

void C_LTutorial::OnChooseUpgradeAll(int weaponId) {
    if (weaponId == MachineGun) Point(goldUpgrade, PayUpgrade);
}

void C_LTutorial::OnUnlockUpgradeWeaponSuccess(Ref<UnlockUpgradeWeaponRequestData> request) {
    // An upgrade of a single part does not finish the lesson; it takes the full one for this gun.
    if (request->WeaponID == MachineGun && int(request->AccessoryType) == int(AccessoryType::Full))
        startRoutine(EndTutorial(Upgraded));
}

void C_LTutorial::OnChooseTicket() {
    // Only the first choice counts, so looking at more tickets does not restart the pointer.
    SocketO->ChooseTicket->UnRegister();
    Point(equipTicket, TakeTicket);
}

// ---- the last lesson, and the end

// Leads to the backpack, or ends the guide when a ticket is packed or there is none to pack.
void C_LTutorial::GetTicket() {
    // Holds the player back while the tickets load. If that fails, the button of the pause tries
    // again.
    Block();
    loadFromServer(this, SocketI->GetTicket)
        ->then(Action<void(Ref<GetTicketResponseData>)>([this](Ref<GetTicketResponseData> owned) {
            if (!count(owned->TicketInfos) ||
                find(owned->TicketInfos, &TicketInfo::State, TicketState::Equipped))
                return CloseButtonClicked();
            // A popup may have opened during the request. Its closing comes back here by way of
            // StartLesson.
            if (WaitsForPopup()) return;
            SocketO->HideFeature->Publish(MenuHides::SidePanels);
            SocketO->TutEvent->Publish(GuideRaises::BackpackButton);
            Point(backpack, ToBackpack);
        }))
        ->otherwise([this] { Pause(Pleased, {this, &C_LTutorial::GetTicket}); });
}

void C_LTutorial::GetPlayerOffer() {
    // The popup opens only when the offer has arrived; a failure shows nothing.
    loadFromServer(this, SocketI->GetPlayerOffer)->then(Action<void()>([this] {
        SocketO->ShowPopupOffer->Publish();
    }));
}

void C_LTutorial::CloseButtonClicked() {
    player().LastStep = false;
    // Takes back the tutorial mode that OnComponentCreate has set, or the next battle would still
    // be chosen as one.
    player().ChooseMode(ModeType::Dunecrest, 0);
    SocketO->HideFeature->Publish(MenuHides::Nothing);
    // Offered only to a player who has neither an account name nor a link yet.
    if (Config::AccountID.isEmpty() && !Config::GetLinkedGG()) SocketO->LinkGoogle->Publish(true);
    SocketO->TutEvent->Publish(GuideRaises::NoLesson);
    // Comes last, after the menu is whole again and the notes are cleared.
    SocketO->HideThis->Publish();
}

void C_LTutorial::SkipButtonClicked() {
    constexpr int AllSteps = 1000;
    // Used for success and failure alike, so the guide closes even when the server could not store
    // the skip.
    const Action<void()> close(this, &C_LTutorial::CloseButtonClicked);
    SocketO->ShowPopupConfirmWithContentAction->Publish(
        Tutorial::Skip(),
        [self = Ref(this), close] {
            // The answer can come when the guide is already gone, and there is nothing left to
            // close then.
            if (self)
                askServer(self.get(), [] { return C_DataManager::SkipTutorial(AllSteps); })
                    ->then(close)
                    ->otherwise(close);
        },
        nullptr);
}

}
