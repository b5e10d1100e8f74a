/*
 * Works the buttons that call for support: their covers, their counts and what a call brings. A
 * click goes through Call, which checks the button, takes one from its count, starts the cool-down
 * and hands back the supporter's attribute; the handler then spawns units or fires the napalm rig
 * and notes the use in PlayerStats. The repair kit has its own path, without a count lowered here.
 * A cover is in one of three states, open, cooling down or locked, told apart by whether it is
 * enabled and whether seconds_ is above 0.
 */
#include "battle/hud/UIDunecrest.h"
#include "battle/effects/BattleSounds.h"
#include "battle/map/SpawnManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/support/NapalmStrike.h"
#include "config/model/Maps.h"
#include "config/model/Supporters.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"
#include "services/EventName.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(CoolingCover);
REGISTER_COMPONENT(SupporterButton);

// ---- the buttons

bool CoolingCover::IsClear() const { return cover->fill() == 0; }

// A cover that blocks without a time to run down stays until someone calls Set or CoolDown.
bool CoolingCover::IsLocked() const { return cover->isEnabled() && seconds_ == 0; }

// Fill and blocking are separate: a cover can look empty and still catch clicks. Setting seconds_
// to 0 also ends a cool-down that is running.
void CoolingCover::Set(bool filled, bool blocking) {
    seconds_ = 0;
    cover->setFill(filled);
    cover->setEnabled(blocking);
    cover->setCatchesPointer(blocking);
}

void CoolingCover::CoolDown(float seconds) {
    Set(seconds > 0, seconds > 0);
    // Must follow Set, which puts seconds_ back to 0. A cool-down of 0 seconds simply opens the
    // button.
    seconds_ = seconds;
}

// Halves the time left, because the fill drains at a steady rate: of 20 seconds at fill 0.8, 16
// are left, and at 0.4 only 8.
void CoolingCover::Halve() { cover->setFill(cover->fill() / 2); }

void CoolingCover::onFrame() {
    if (seconds_ > 0) {
        // Drains the whole fill in seconds_: with 10 seconds, a frame of 0.02 takes 0.002. IsClear
        // compares with exactly 0, so the end depends on the fill stopping there and not going
        // below.
        cover->setFill(cover->fill() - World::get().frameTime() / seconds_);
        if (IsClear()) Set(false, false);
    }
    // Rounded up, so 4.1 seconds read as 5 and the label shows 1 until the very end.
    int left = IsWorthWaiting() ? int(std::ceil(cover->fill() * seconds_)) : 0;
    // The label and icon are touched only when the whole number changes, not at each frame.
    if (!wait || std::exchange(shownSeconds_, left) == left) return;
    wait->setText(left > 0 ? std::to_string(left) : "");
    if (icon) icon->setActive(left == 0);
}

void SupporterButton::SetAmount(int amount) {
    amount_ = amount;
    auto supporter = ConfigDataHelper::GetSupporterById(supporterId);
    // A supporter without a config counts as unlocked. With LevelUnlock at 5, level 4 is locked
    // and level 5 is not.
    bool locked = supporter && player().AccountLevel < supporter->LevelUnlock;
    countText->setText(std::to_string(amount));
    countText->object()->parent()->setActive(!locked);
    nameText->object()->setActive(!locked);
    unlockLvText->object()->parent()->setActive(locked);
    if (locked) unlockLvText->setText(Format("Lv: {0}", supporter->LevelUnlock));
    // IsReady and IsAvailable read this back, so the count and the level reach them only through
    // here.
    button->setInteractable(!locked && amount > 0);
}

// Both tests on the cover are needed: during the tutorial it can be empty and still block.
bool SupporterButton::IsReady() const { return IsClear() && !cover->isEnabled() && button->isInteractable(); }

// Unlike IsReady, this accepts a button that is cooling down, since it will open by itself.
bool SupporterButton::IsAvailable() const { return button->isInteractable() && !IsLocked(); }

Ref<SupporterAttribute> SupporterButton::Attribute() const {
    return player().GetSupporterAttributeById(supporterId);
}

// ---- the calls

bool UIDunecrest::TutorialLockSupporter(int minStep) { return player().TutStep >= minStep; }

void UIDunecrest::InitSupporter(SupporterButton& supporter, int extraCalls, int blockedUntilStep) {
    // TutorialLockSupporter answers true once the step is reached, hence the negations. Army
    // support passes 7: at step 5 its cover is full and blocks, at step 6 it is empty but still
    // blocks, and at step 7 it is open.
    supporter.Set(!TutorialLockSupporter(6), !TutorialLockSupporter(blockedUntilStep));
    // The tutorial gives exactly one call, whatever the player owns.
    supporter.SetAmount(
        player().IsTutorialMode() ? 1 : player().GetMaxSupporterById(supporter.supporterId) + extraCalls);
}

void UIDunecrest::SetNapalmStrike(Ref<NapalmStrike> rig) {
    // A null rig is ignored, so the one already known is kept.
    if (rig) rig_ = std::move(rig);
}

bool UIDunecrest::GetNapalmStrike() { return bool(rig_ = World::get().find<NapalmStrike>(true)); }

void UIDunecrest::OnMoreSuppoter(int amount, BoosterType kind) {
    auto supporter = kind == BoosterType::RepairKit           ? repairKit
                     : kind == BoosterType::Airdrop           ? airDrop
                     : kind == BoosterType::ArmySupport       ? armySupport
                     : kind == BoosterType::HelicopterSupport ? helicopterSupport
                     : kind == BoosterType::NapalmStrike      ? napalmStrike
                                                              : nullptr;
    // Boosters of other kinds have no button here.
    if (!supporter) return;
    // SetAmount also makes a button usable again that had run down to 0.
    if (supporter != repairKit)
        supporter->SetAmount(supporter->Amount() + amount);  // the inventory counts those
    supporter->Halve();
}

void UIDunecrest::RepairKitClicked() {
    if (!SocketO_ConditionUseRepairKit->IsCan() || !repairKit->IsReady()) return;
    StonepikeAnalytics::LogEvent(EventName::UseRepairKit);
    SocketO_UseRepairKit->Publish();
    if (auto attribute = repairKit->Attribute())
        repairKit->CoolDown(player().IsTutorialMode() ? 5 : float(attribute->Cooldown));
}

// Uses up a call if there is one; answers what it brings.
Ref<SupporterAttribute> UIDunecrest::Call(SupporterButton& supporter, const Text& event) {
    // Null tells the handlers to do nothing more.
    if (!supporter.IsReady()) return nullptr;
    supporter.SetAmount(supporter.Amount() - 1);
    // The airdrop passes a null Text and so logs no event from here.
    if (!event.isNull()) StonepikeAnalytics::LogEvent(event);
    auto attribute = supporter.Attribute();
    if (attribute) supporter.CoolDown(float(attribute->Cooldown));
    return attribute;
}

static BotManager::Units bringIn(const SupporterAttribute& attribute, Vec3 place) {
    auto units = BotManager::Instance()->SpawnBot(attribute.BotStatConfig, place, 0, SpawnType::None, nullptr,
                                                  nullptr);
    // Turns a null answer into an empty list, so callers can loop over it without asking.
    return units ? units : BotManager::Units::empty();
}

void UIDunecrest::AirDropClicked() {
    auto attribute = Call(*airDrop, Text());
    if (!attribute) return;
    if (BoosterSound) BoosterSound->PlayAirdropAudio(3, 0);
    if (auto house = SpawnManager::Instance()->GetAirdropPostionForAircraft())
        bringIn(*attribute, ToVector3(house->SpawnPoints.first()));
    else
        Log::error("Airdrop error, không tìm thấy nhà. GetAirdropPostionForAircraft = null");  // no house
    // Reached without a house too, since Call has already used up the airdrop.
    Config::PlayerStats->AddSupporter(UsingSupporterType::Airdrop);
}

void UIDunecrest::ArmySupportClicked() {
    auto attribute = Call(*armySupport, EventName::UseArmyKit);
    if (!attribute) return;
    if (BoosterSound) BoosterSound->PlayAudio(0, 0);
    Vec3 hidePoint = SpawnManager::Instance()->GetRandomHidePointForFriend(), place;
    // Looks for a spot within 5 of a random point; if there is none, NoPlace is passed on instead.
    if (!TMK_Helper::RandomPoint(SocketI_GetRandomPoint->Call(false), 5, place)) place = BotManager::NoPlace;
    auto soldiers = bringIn(*attribute, place);
    if (!soldiers.isEmpty() && attribute->Time > 0) {
        SocketO_UseInfantrySupporter->Publish();
        // The waiting runs on the BotManager, so it does not depend on this HUD staying active.
        // With a Time of 0 no such routine is started.
        auto bots = BotManager::Instance();
        for (auto& soldier : soldiers)
            if (soldier)
                bots->startRoutine(bots->WaitMoveAndHide(soldier, hidePoint, true, true, attribute->Time));
    }
    Config::PlayerStats->AddSupporter(UsingSupporterType::ArmySupport);
}

void UIDunecrest::HelicopterSupporClicked() {
    auto attribute = Call(*helicopterSupport, EventName::UseHelicopterKit);
    if (!attribute) return;
    if (BoosterSound) BoosterSound->PlayAudio(1, 1);
    auto bots = BotManager::Instance();
    for (auto& helicopter : bringIn(*attribute, SocketI_GetRandomPoint->Call(true)))
        if (helicopter && attribute->Time > 0)
            bots->startRoutine(bots->WaitAndHide(helicopter, true, false, attribute->Time));
    Config::PlayerStats->AddSupporter(UsingSupporterType::HelicopterSupport);
}

void UIDunecrest::NapalmStrikeClicked() {
    if (!Call(*napalmStrike, EventName::UseNapalmKit)) return;
    if (rig_) {
        SocketO_UseNalpalm->Publish();
        if (BoosterSound) BoosterSound->PlayAudio(2, 2);
        rig_->Fire();
    } else {
        Log::error("Chưa setup NapalmStrike");  // the map has none
    }
    // Counted with or without a rig, as the call is spent either way.
    Config::PlayerStats->AddSupporter(UsingSupporterType::NapalmStrike);
}

}
