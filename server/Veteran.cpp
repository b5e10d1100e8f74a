/*
 * Turns an account into one that stands just before a given battle, by replaying in short what
 * winning the earlier missions would have brought. bringTo equips the starting gear, walks the
 * missions to set progress, level and recommended gear, then does the same for the battle itself.
 * Upgrades come last, because they apply to whatever is owned by then. The account is changed in
 * place.
 */
#include "server/Veteran.h"
#include "config/model/Battle.h"
#include "config/model/Common.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "config/model/Missions.h"
#include "config/model/Modes.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/rules/Items.h"
#include "config/rules/NamedBattle.h"
#include "config/rules/Prices.h"
#include "config/rules/Tutorial.h"

namespace server {

// Adds the weapon if it isn't owned, then takes the others of its class out of use; the other
// class keeps what it has equipped. An id that isn't among the primaries counts as a secondary. Of
// several ids of one class, the last one passed in stays equipped.
static void equipWeapon(int id, GetAccountResponseData& account, const GameConfig& config, DateTime now) {
    auto& classes = *config.WeaponTypeConfig;
    auto& itsClass =
        classes.DunecrestPrimaries.contains(id) ? classes.DunecrestPrimaries : classes.DunecrestSecondaries;
    if (!find(account.WeaponInfos, &WeaponInfo::WeaponID, id))
        account.WeaponInfos.add(newWeapon(id, find(config.Weapons, &Weapon::Id, id).get(), now));
    for (auto& owned : account.WeaponInfos)
        if (itsClass.contains(owned->WeaponID))
            owned->WeaponState = owned->WeaponID == id ? WeaponState::Equipped : WeaponState::None;
}

// Turrets have no classes, so equipping one puts away all others.
static void equipTurret(int id, GetAccountResponseData& account, DateTime now) {
    if (!find(account.TurretInfos, &TurretInfo::TurretID, id)) account.TurretInfos.add(newTurret(id, now));
    for (auto& owned : account.TurretInfos)
        owned->TurretState = owned->TurretID == id ? TurretState::Equipped : TurretState::None;
}

// With 0 percent everything stays as it is, even the weapons' slots.
static void upgrade(GetAccountResponseData& account, int percent, const GameConfig& config, DateTime now) {
    if (!percent) return;
    for (auto& owned : account.WeaponInfos) {
        auto weapon = find(config.Weapons, &Weapon::Id, owned->WeaponID);
        // The weapon is replaced by a fresh one below, so its state has to be carried over by
        // hand.
        const auto state = owned->WeaponState;
        owned = newWeapon(owned->WeaponID, weapon.get(), now);  // those of the first days lack slots
        owned->WeaponState = state;
        // Slots count from 1, the list from 0. Division rounds down: a last level of 5 at 50
        // percent gives 2. A negative last level counts as 0, and a weapon missing from the config
        // gets no levels here.
        for (int i = 0; weapon && i < owned->AccessoryLevel.size(); ++i)
            owned->AccessoryLevel[i] = std::max(0, slotOf(*weapon, i + 1).lastLevel()) * percent / 100;
        // The scope's level is held twice, so both must agree.
        owned->ScopeLevel = owned->AccessoryLevel[int(AccessoryType::Scope) - 1];
    }
    for (auto& owned : account.TurretInfos)
        if (auto turret = find(config.Turrets, &Turret::Id, owned->TurretID))
            owned->Level = (count(turret->UpgradeInfos) - 1) * percent / 100;
}

void bringTo(const NamedBattle& battle, Gear gear, Player& player, const GameConfig& config, DateTime now) {
    auto& info = player.info();
    // Raises the level to the minimum the battle asks for but never lowers it, so calls may come
    // in any order as far as the level goes. Gear depends on the order: later calls replace what
    // earlier ones equipped.
    auto meet = [&](const NamedBattle& asking) {
        auto& level = *asking.mission->FightConfig->FightLevels[asking.place];
        if (level.Range) info.Level = std::max(info.Level, level.Range->Min);
        if (!gear.recommended) return;
        for (int id : asking.weaponsRecommended()) equipWeapon(id, *player.Account, config, now);
        for (int id : asking.turretsRecommended()) equipTurret(id, *player.Account, now);
    };

    // What the tutorial has a new player equip, he has equipped.
    for (auto& weapon : orEmpty(config.PlayerDefaultConfig->WeaponInfos))
        if (auto owned = find(player.Account->WeaponInfos, &WeaponInfo::WeaponID, weapon->WeaponID))
            owned->WeaponState = weapon->WeaponState;

    // Guardian and ranked mission come after all missions of their region, its trial before them.
    const bool isLesson = battle.mode == ModeType::Tutorial,
               comesFirst =
                   isLesson || battle.mode == ModeType::Dunecrest || battle.mode == ModeType::WeaponDunecrest;
    for (auto& mission : config.BattleConfig->PVEConfig->DunecrestConfigs) {
        const int region = mission->FightConfig->Score, levels = mission->FightConfig->FightLevels.size();
        if (region > battle.region()) continue;
        // Missions before the battle's place are won if it comes first in its region: place 3
        // means 0 to 2 are won, and the last one met is 2. Otherwise the whole region is won,
        // which also moves DunecrestScore on to the next.
        const int won = region == battle.region() && comesFirst ? battle.place : levels;
        info.Progress.set(region, won);
        if (won == levels) info.DunecrestScore = region + 1;
        if (won > 0 && !isLesson) meet({.mission = mission, .place = won - 1});
    }
    // Comes after the loop so that this battle's recommended gear is what ends up equipped.
    meet(battle);
    upgrade(*player.Account, gear.upgrades, config, now);

    // Uses the level only now that all battles have raised it: 12 gives "Gunner12".
    info.NickName = "Gunner" + std::to_string(info.Level);
    info.Region = "GB";
    info.Exp = 1;  // without any, the start would lead into the first lesson
    info.TutStep = isLesson ? StepOfLesson[battle.place] : config.PlayerDefaultConfig->TutStep;
}

}
