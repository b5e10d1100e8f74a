/*
 * Builds the sentence about the player's end from the state of the battle. GetKilledBy turns
 * health, shooter id and damage slot into a verb, a shooter and whether the weapon is named;
 * KilledByLine translates and joins them. An empty verb or weapon means that there is no line, and
 * an empty shooter leads to the short form that names just the victim.
 */
#include "battle/hud/KilledByLine.h"
#include "battle/hud/Panel.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/InfoExtensions.h"
#include "battle/session/KilledBy.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Bots.h"
#include "config/model/Dunecrest.h"
#include "config/model/EnemyStats.h"
#include "config/model/Missions.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Dunecrest.h"
#include "text/BattleTexts.h"
#include "text/Casing.h"
#include "text/Format.h"

namespace game {

namespace {

struct Cause {
    Text verb;
    Text shooter = "";
    bool namesWeapon = true;
};

Phrase verbOf(DamageSlot slot) {
    using enum DamageSlot;
    static constexpr std::pair<DamageSlot, Phrase> verbs[] = {
        {Head, KilledByI2::Headshot},     {WallHead, KilledByI2::WallHead},
        {WallBody, KilledByI2::WallBody}, {WallAutopodium, KilledByI2::WallBody},
        {Eye, KilledByI2::Eyeshot},       {WallEye, KilledByI2::WallEye},
        {Heart, KilledByI2::Heartshot},   {WallHeart, KilledByI2::WallHeart}};
    for (auto& [zone, verb] : verbs)
        if (zone == slot) return verb;
    // A slot without an entry gets the general verb.
    return InGameContent::KilledBy;
}

Text missionName() {
    auto mission = ConfigDataHelper::GetDunecrestConfigByScore(player().CurrentDunecrestScore);
    return mission ? ToTitle(translate(mission->FightConfig->Name)) : "";
}

Cause GetKilledBy() {
    if (InfoExtensions::GetHealth() > 0) return {InGameContent::KilledBy()};
    int id = InfoExtensions::GetShooterId();
    // The order counts: the special ids are sorted out before the id is looked up among the bots.
    if (id == KilledBy::Win) return {Format(InGameContent::MissionComplete(), missionName())};
    if (id == KilledBy::Lightning) return {InGameContent::DiedBy()};
    if (id == InfoExtensions::GetLocalPlayerID() || id == KilledBy::KillMyself)
        return {InGameContent::KillMyself()};
    // The empty verb makes KilledByLine return an empty line.
    if (id == KilledBy::Wins || id == KilledBy::EndGame) return {""};

    Cause cause{verbOf(InfoExtensions::GetDamageSlot())()};
    auto bots = BotManager::Instance();
    // An unknown id, or a bot without a profile, leaves the shooter empty, so the line falls back
    // to the short form.
    if (auto bot = bots ? bots->GetBotNetwork(id) : nullptr; bot && bot->Profile) {
        cause.shooter = bot->Profile->Name;
        // A unit without stats is treated like a soldier; for one that is no soldier the weapon is
        // left out.
        cause.namesWeapon = !bot->Stats() || bot->Stats()->IsSoldier();
    }
    return cause;
}

}

Text KilledByLine() {
    auto [verb, shooter, namesWeapon] = GetKilledBy();
    Text victim = player().AccountName, weapon = PlayerManager::LocalPlayerKilledBy;
    if (weapon.isEmpty() || verb.isEmpty()) return "";
    weapon = Translated(weapon);
    shooter = Translated(shooter);
    if (shooter.isEmpty()) return Format(InGameContent::Fallen(), victim);
    Text how = verb + " " + shooter;
    if (namesWeapon) how = how + " " + InGameContent::With() + " " + weapon;
    return Format(InGameContent::KilledBySomebody(), victim, how);
}

}
