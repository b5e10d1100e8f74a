/*
 * Turns battle messages into the labels, covers and hints of the turret's HUD. onCreated sets the
 * tutorial locks and the number of calls, then each message updates its own part of the screen.
 * Ranked battles show a best time and a score where others show the mission and the enemies left.
 * Two things are remembered between messages: outOfAmmo_, which keeps the rocket cover shut, and
 * hinted_, which keeps a hint from being repeated while health stays low.
 */
#include "battle/hud/UIDunecrest.h"
#include "battle/effects/BattleSounds.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/BotManager.h"
#include "battle/session/GameClient.h"
#include "battle/weapon/BaseTurret.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "framework/messaging/Join.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Weapons.h"
#include "text/BattleTexts.h"

namespace game {

REGISTER_COMPONENT(UIDunecrest, OPERATION(RepairKitClicked), OPERATION(AirDropClicked),
                   OPERATION(ArmySupportClicked), OPERATION(HelicopterSupporClicked),
                   OPERATION(NapalmStrikeClicked), OPERATION(ReloadClicked));
REGISTER_COMPONENT(UIDunecrestHealth);

static bool isRanked() { return player().IsDunecrestRankMode(); }

// For labels that a layout may lack.
static void write(const Ref<Label>& label, Text text) {
    if (label) label->setText(std::move(text));
}

void UIDunecrest::onCreated() {
    if (notForGunners)
        for (auto& group : notForGunners) group->setActive(false);
    if (Dunecrest_Fire) Dunecrest_Fire->setActive(player().HaveSecondDunecrestWeapon());
    for (auto& label : {bestTimeText, enemyKillTxt})
        if (label) label->object()->parent()->setActive(isRanked());

    // TutorialLockSupporter is true from step 3 on, so the kit is covered and blocked at steps 0
    // to 2.
    const bool isRepairLocked = !TutorialLockSupporter(3);
    repairKit->Set(isRepairLocked, isRepairLocked);
    InitSupporter(*airDrop, player().AirDropAmount(), 6);
    InitSupporter(*armySupport, player().InfantryCallAmount(), 7);
    InitSupporter(*helicopterSupport, player().HelicopterCalllAmount(), 6);
    InitSupporter(*napalmStrike, player().NapalmCallAmount(), 6);

    // onDeactivated leaves these three registered, unlike those of onActivated, so calls added
    // while the HUD is hidden still count.
    SocketO_MoreSuppoter->Register({this, &UIDunecrest::OnMoreSuppoter});
    SocketO_HealthKitCoolDown->Register({this, &UIDunecrest::GetHealthKitCoolDown});
    SocketO_HealthVal->Register({this, &UIDunecrest::OnHealthVal});
}

void UIDunecrest::onActivated() {
    // Whatever is registered here must also be named in onDeactivated, or the HUD goes on hearing
    // it while inactive.
    SocketO_TimeChange->Register({this, &UIDunecrest::OnTimeChange});
    SocketO_RoundChange->Register({this, &UIDunecrest::OnRoundChange});
    SocketO_Mission->Register({this, &UIDunecrest::OnMission});
    SocketO_UpdateRepairKit->Register({this, &UIDunecrest::OnUpdateRepairKit});
    SocketO_MachineGunReload->Register({this, &UIDunecrest::OnMachineGunReload});
    SocketO_RocketLauncherFire->Register({this, &UIDunecrest::OnRocketLauncherFire});
    SocketO_UpdateAmmo->Register({this, &UIDunecrest::OnUpdateAmmo});
    SocketO_UnlockRepairKit->Register({this, &UIDunecrest::OnUnlockRepairKit});
    SocketO_UnlockHelicopterSupport->Register({this, &UIDunecrest::OnUnlockHelicopterSupport});
    SocketO_UnlockInfantrySupport->Register({this, &UIDunecrest::OnUnlockInfantrySupport});
    SocketO_UnlockNalpalm->Register({this, &UIDunecrest::OnUnlockNalpalm});
    // The score is followed only in ranked battles; enemyKillTxt is hidden in the others.
    if (auto medals = UIBattleMedalManager::Instance(); medals && isRanked())
        medals->SocketO_UpdateLeaderboard->AddListener({this, &UIDunecrest::OnUpdateLeaderboard});
}

void UIDunecrest::onDeactivated() {
    UnRegisterAll(SocketO_TimeChange, SocketO_RoundChange, SocketO_Mission, SocketO_UpdateRepairKit,
                  SocketO_MachineGunReload, SocketO_RocketLauncherFire, SocketO_UpdateAmmo,
                  SocketO_UnlockRepairKit, SocketO_UnlockHelicopterSupport, SocketO_UnlockInfantrySupport,
                  SocketO_UnlockNalpalm);
    if (auto medals = UIBattleMedalManager::Instance())
        medals->SocketO_UpdateLeaderboard->RemoveListener({this, &UIDunecrest::OnUpdateLeaderboard});
}

// ---- how the battle stands

void UIDunecrest::OnTimeChange(int seconds) { timeText->setText(TMK_Helper::UpdateLevelTimer(seconds)); }

void UIDunecrest::OnRoundChange(Text caption) {
    roundInfoText->setText(caption);
    auto medals = UIBattleMedalManager::Instance();
    // The best time is read afresh only here, so a new one appears with the next round change.
    if (medals && isRanked()) write(bestTimeText, TMK_Helper::UpdateLevelTimer(medals->GetBestTime()));
}

void UIDunecrest::OnMission(Map<int, int> quota, bool first) {
    auto client = GameClient::Instance();
    if (isRanked()) {
        // The rank's name and the hidden counter are set once; later missions change nothing in a
        // ranked battle.
        if (!first) return;
        write(mapNameTxt2, ConfigDataHelper::GetRankDunecrestNameByScore(client->GetScore()));
        return enemyRemaining->object()->parent()->setActive(false);
    }
    int left = 0;
    // The quota holds a count for each enemy type: 5 of one and 3 of another show as 8. A null
    // quota shows 0.
    if (quota)
        for (auto& [type, count] : quota) left += count;
    enemyRemaining->setText(std::to_string(left));
    if (!first || !client) return;
    Text name = client->GetMissionName();
    // A boss battle shows the name alone, others add the level, as in "name 4".
    bool numbered = !player().IsDunecrestBossMode();
    write(mapNameTxt, numbered ? name + " " + std::to_string(client->GetMissionLevel()) : name);
}

void UIDunecrest::OnUpdateLeaderboard() {
    write(enemyKillTxt, std::to_string(UIBattleMedalManager::Instance()->BattleScore));
}

// ---- weapons

void UIDunecrest::ReloadClicked() {
    if (SocketO_ConditionAction->IsCan()) SocketO_Reload->Publish();
}

void UIDunecrest::OnMachineGunReload(float seconds) {
    // The widget's own Disable is the callback, so it puts itself away when the time is up.
    if (weaponReloading)
        startRoutine(weaponReloading->CoolingDown(seconds, {weaponReloading, &UIItemLoading::Disable}, ""));
}

void UIDunecrest::OnRocketLauncherFire(float seconds) {
    // With no rockets left the cover must stay shut: a cool-down would drain it and open the
    // button.
    if (rocketLauncherFireImage && !outOfAmmo_) rocketLauncherFireImage->CoolDown(seconds);
}

void UIDunecrest::OnUpdateAmmo(int weaponId, int current, int reserve, bool) {
    if (ConfigDataHelper::IsDunecrestPrimaryWeapon(weaponId)) write(loadedText, std::to_string(current));
    if (!ConfigDataHelper::IsDunecrestSecondaryWeapon(weaponId)) return;
    // Rockets are shown as one total, 1 loaded and 4 in reserve as 5, while the primary weapon
    // shows only what is loaded.
    write(rocketText, std::to_string(current + reserve));
    bool empty = current == 0 && reserve == 0;
    // Acts only when the state changes. Set ends a running cool-down, so calling it at each ammo
    // message would cut short the one begun by the last shot: going from 3 rockets to 2 leaves the
    // cover alone, from 1 to 0 shuts it.
    if (std::exchange(outOfAmmo_, empty) != empty && rocketLauncherFireImage)
        rocketLauncherFireImage->Set(empty, empty);
}

// ---- hints when the turret is in trouble

void UIDunecrest::OnHealthVal(float health) {
    if (health <= 0) return;  // the battle is over, won or lost
    struct Hint {
        Phrase text;
        float below;
        Ref<SupporterButton> names;
        // Both limits must be exceeded. The default of -1 lets any count through, even 0.
        int moreEnemiesThan = -1, moreVehiclesThan = -1;
    };
    // A hint's place here is also its place in hinted_. The second, for example, needs health
    // below 0.7 and at least 21 enemies, as 20 are not more than 20.
    const Hint hints[] = {{DunecrestTip::Tip1, 0.3f, repairKit},
                          {DunecrestTip::Tip2, 0.7f, armySupport, 20},
                          {DunecrestTip::Tip3, 0.5f, helicopterSupport, -1, 10},
                          {DunecrestTip::Tip4, 0.3f, napalmStrike, 30}};
    auto bots = BotManager::Instance();
    // Without a BotManager both counts are 0, which leaves only the repair kit's hint possible.
    const int enemies = bots ? bots->EnemyAmount() : 0, vehicles = bots ? bots->VehicleAmount() : 0;
    for (size_t i = 0; i < std::size(hints); ++i) {
        const Hint& hint = hints[i];
        const bool canFollow = hint.names->IsAvailable();
        // The last kit may have mended the turret: the next one is to be named again.
        if (health >= hint.below && (canFollow || hint.names == repairKit)) hinted_[i] = false;
        // One hint for each drop in health: with the kit usable, 0.25 shows the first, 0.2 stays
        // silent, 0.5 clears the mark and 0.28 shows it again.
        if (health >= hint.below || hinted_[i] || !canFollow) continue;
        if (enemies <= hint.moreEnemiesThan || vehicles <= hint.moreVehiclesThan) continue;
        // Marked only after the counts have passed, so a hint held back by too few enemies can
        // still come at a later health message.
        hinted_[i] = true;
        SocketO_ShowWarning->Publish(hint.text(), 0);
    }
}

void UIDunecrestHealth::onFirstFrame() {
    for (auto& fill : fills) {
        // Each bar keeps its local placement, now measured from the new parent, and then gets the
        // same fixed size as the others.
        fill->object()->setParent(parent.get(), SceneObject::Keep::Local);
        fill->setSizeDelta({752, 28});
    }
}

}
