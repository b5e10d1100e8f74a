// What a death brings, and how units leave the battle and come back.
#include "battle/session/BotManager.h"
#include "assets/AssetsManager.h"
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/StateController.h"
#include "battle/enemies/roster/KnownEnemies.h"
#include "battle/map/SpawnManager.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/GameClient.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "framework/packages/TMK_FileHelper.h"
#include "framework/util/Extensions.h"
#include "framework/util/TMK_Helper.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Bots.h"
#include "state/queries/Weapons.h"
#include "text/ScreenTexts.h"

namespace game {

// Counts only for units that WaitAndHide puts away. Those that will respawn are taken off the
// field by WaitAndSwap after 2 seconds.
constexpr float RemainsSeconds = 7;  // for which the dead lie at least

// ---- deaths

bool BotManager::BotDieLocal(const Ref<BotNetwork>& bot, int shooterID, bool shooterIsPlayer,
                             int waitHidenTime) {
    using enum EnemyType;
    auto& stats = *bot->Stats();
    // The unit's type decides from which pool the weapon of his next life comes. Types outside the
    // three groups have no pool, and only the present weapon is passed on for them.
    auto pool = stats.IsOneOf({Rifleman, Specialist, GunHelicopter}) ? weapons1
                : stats.Is(Grenadier)                                ? weapons2
                : stats.IsOneOf({Rocketeer, RocketHelicopter})       ? weapons3
                                                                     : nullptr;
    BotDieNetwork(bot->Id(), 0, shooterID, shooterIsPlayer, AnyWeaponOf(pool, bot->Profile->Weapon),
                  bot->Profile->Name, stats.TimeReSpawn, waitHidenTime);
    return true;
}

void BotManager::BotDieNetwork(int botID, int, int shooterID, bool shooterIsPlayer, int nextWeapon,
                               const Text& nextName, int time, int waitHidenTime) {
    auto bot = GetBotNetwork(botID);
    if (!bot) return;
    // Taken before the death is carried out, and used for everything that follows.
    auto stats = bot->Stats();
    bot->DieNetwork(shooterID, shooterIsPlayer, nextWeapon, nextName);
    guarded("a unit's death", [&] {
        // There are three fates: a unit that respawns goes through WaitAndSwap, one that does not
        // is hidden after a wait, and one with both NotRespawn and NotHide stays where it lies.
        if (!stats->NotRespawn)
            startRoutine(WaitAndSwap(bot, 0, nextName, nextWeapon, time, true, 0));
        else if (!stats->NotHide)
            HideBot(bot, true, float(waitHidenTime));
        // This return leaves only the lambda, so units that are no bosses still reach the credit
        // below.
        if (!stats->IsABoss()) return;
        ShowActiveBot(bot);
        SocketO_BossDie->Publish(stats);
    });
    // A dead friend brings neither score nor kill messages.
    if (stats->IsFriend) return;
    guarded("a kill's credit", [&] {
        KillBot(stats->Type, stats->Id, stats->Point, shooterIsPlayer, stats->Slowmotion > 0, true,
                bot->DeadByExplosion != 0);
    });
}

static bool belongsToThePlace(const EnemyStats& stats) {
    return stats.IsStaticObject() || stats.IsStaticDropObject() || stats.IsAirDrop();
}

void BotManager::KillAll() {
    constexpr int Deadly = 10'000;
    for (auto& bot : Bots) {
        auto stats = bot ? bot->Stats() : nullptr;
        // Empty entries and the dead are passed over; friends, two units known by their id and the
        // objects of the place are spared.
        if (!stats || bot->Dead || stats->Id == KnownEnemies::RocketHelicopter ||
            stats->Id == KnownEnemies::LandingCraft || stats->IsFriend || belongsToThePlace(*stats))
            continue;
        bot->BotTakeDamage(true, 1, Deadly, false);
    }
}

// ---- credits

void BotManager::KillBot(int botType, int botId, int point, bool shooterIsPlayer, bool slowmotion,
                         bool checkSlowmotion, bool deadByExplosion) {
    // Rockets and parachute bombs are units too, but destroying one counts for nothing: no score,
    // no message, no quest.
    if (EnemyType type{botType}; type == EnemyType::Rocket || type == EnemyType::ParachuteBomb) return;
    // The score stops growing once the statistics are marked as sent. The messages below go out
    // all the same.
    if (auto book = UIBattleMedalManager::Instance();
        book && Config::PlayerStats && !Config::PlayerStats->haveSend) {
        book->UpdateBattleScore(1);
        if (player().IsDunecrestRankMode()) book->UpdateRankBattleScore(point);
    }
    SocketO_BotDie->Publish(botType, botId, shooterIsPlayer);
    SocketO_CheckAchievement2->Publish(botType, botId, deadByExplosion);
    if (checkSlowmotion) SocketO_CheckSlowmotion->Publish(botType, botId, shooterIsPlayer);
    if (slowmotion) SocketO_ShowSlowmotion->Publish();
    HandleScore(true, TMK_Helper::GetBotTypeForQuest(botId));
}

void BotManager::HandleScore(bool killed, int botType) {
    constexpr int MachineGun = 1, OtherWeapon = 2;
    if (!Config::PlayerStats) return;
    auto kill = make<KillInfo>();
    kill->Kill = 1;
    kill->WeaponID = player().GetCurrentWeaponId();
    kill->KillBotTypeWithWeapon = Map<int, int>::empty();
    kill->KillBotType = Map<int, int>::empty();
    if (killed) {
        bool byGun = ConfigDataHelper::IsDunecrestPrimaryWeapon(kill->WeaponID);
        // The value here is the kind of weapon, not a number of kills. A unit of type 5 killed
        // with a primary weapon is stored as 5 to 1, and with another weapon as 5 to 2, while
        // KillBotType holds 5 to 1 in both cases.
        kill->KillBotTypeWithWeapon.set(botType, byGun ? MachineGun : OtherWeapon);
        kill->KillBotType.set(botType, 1);
    }
    Config::PlayerStats->AddKill(kill);
    if (killed) Config::OnKillInfoAdd.run(kill);
}

void BotManager::KillAboard(const Ref<EnemyStats>& stats) {
    // Whoever goes down with a carrier is credited to the player as killed by an explosion,
    // without slow motion.
    if (stats) KillBot(stats->Type, stats->Id, stats->Point, true, false, false, true);
}

// Visits each troop entry of a cargo, with the record of its units, which may be null.
template <class Visit> static void eachTroop(const BotManager::Cargo& cargo, Visit visit) {
    for (auto& wave : orEmpty(cargo))
        for (auto& troop : orEmpty(wave ? wave->BotStatConfig : nullptr))
            if (troop) visit(*troop, troop->GetEnemyStats(troop->StatId, ConfigDataHelper::GetBotStats()));
}

static BotManager::Cargo ownCargo(const BotSpawnConfig& troop) {
    return troop.BotExtend ? troop.BotExtend->CarryAttributes : nullptr;
}
static BotManager::Cargo cargoOf(const BotSpawnConfig& troop, const Ref<EnemyStats>& stats) {
    // A cargo named by the spawn entry takes the place of the one in the unit's record. With
    // neither the answer is null, which eachTroop treats as an empty cargo.
    return ownCargo(troop) ? ownCargo(troop) : stats ? stats->CarryAttributes : nullptr;
}

void BotManager::KillBotOnOnCarryAttributes(const Cargo& cargo) {
    eachTroop(cargo, [&](auto& troop, auto stats) {
        for (int i = 0; i < troop.WeightCount; ++i) KillAboard(stats);
    });
}

// Credits each unit of a cargo and then what that unit carries itself. An entry of 2 carriers with
// 4 soldiers each makes 2 + 8 = 10 kills.
void BotManager::KillBot(const Cargo& cargo) {
    eachTroop(cargo, [&](auto& troop, auto stats) {
        for (int i = 0; i < troop.WeightCount; ++i) {
            KillAboard(stats);
            KillBotOnOnCarryAttributes(cargoOf(troop, stats));
            // A cargo that the entry itself names is followed one level further.
            eachTroop(ownCargo(troop), [&](auto& inner, auto innerStats) {
                KillBotOnOnCarryAttributes(cargoOf(inner, innerStats));
            });
        }
    });
}

// A unit that cannot be made counts as killed, so that its round can end.
void BotManager::KillBotError(const Ref<EnemyStats>& stats) {
    constexpr int TooMany = 10;
    if (++killBotErrorAmount > TooMany + 1) return;
    // The tenth failure is not credited; it starts the offer to clear the stored data instead.
    if (killBotErrorAmount == TooMany) {
        startRoutine(ShowPopupCleanBot());
        return;
    }
    KillAboard(stats);
    // Those aboard will not appear either when their carrier cannot be made, so they are credited
    // with it.
    KillBot(stats->CarryAttributes);
}

Routine BotManager::ShowPopupCleanBot() {
    co_await seconds(7);
    // CleanBot is handed over as the popup's action and is not called here.
    GameClient::Instance()->ShowPopupConfirmWithAction->Publish(UITextContent::UpdateDataLastest(), CleanBot);
}

// Removes the stored bot file and both caches first, and leaves the battle by loading another
// scene last.
void BotManager::CleanBot() {
    TMK_FileHelper::DeleteFile("bot");
    if (auto assets = AssetsManager::Instance()) assets->CleanBotCache();
    if (auto packages = TMK_AssetBundleManager::Instance()) packages->Clean();
    Config::IsPlayed = false;
    Assets::get().loadScene("scene_Feature");
}

// ---- coming

Routine BotManager::WaitAndSwap(Ref<BotNetwork> bot, int, Text nextName, int nextWeapon, int time,
                                bool updatePosition, int houseIndex) {
    // An empty name or a weapon of -1 means that the unit keeps what it has. Release and the retry
    // below rely on this.
    if (bot && bot->Profile && !nextName.isEmpty()) bot->Profile->Name = nextName;
    if (bot && bot->Profile && nextWeapon != -1) bot->Profile->Weapon = nextWeapon;
    co_await seconds(2);
    if (bot) bot->object()->setActive(false);
    // Comes on top of the 2 seconds above: a time of 5 brings the unit back after 7 seconds. Zero
    // stands for 10, not for at once.
    co_await seconds(time != 0 ? float(time) : 10);
    // The unit may be destroyed during a wait, so the reference is tested again after it.
    if (!bot) co_return;

    bot->object()->setParent(nullptr);
    bot->UpdateHouse(updatePosition, houseIndex);
    bot->object()->setActive(true);
    bot->UpdateProfile(updatePosition);
    // Without a house the unit cannot come back yet, so it is put away and the whole wait starts
    // again. A time of 0 becomes 1 here, as 0 would mean 10 seconds; such a unit tries again about
    // every 3 seconds.
    if (!bot->House) {
        bot->object()->setActive(false);
        startRoutine(WaitAndSwap(bot, -1, "", -1, time != 0 ? time : 1, true, 0));
        co_return;
    }
    co_await nextFrame();
    if (!bot) co_return;
    Respawn(bot);
    Announce(bot);
}

bool BotManager::Release(int statId, int time) {
    // The loop holds its own reference, so the unit outlives its removal from the list. It returns
    // right after the removal and never walks on through the changed list; each call frees one
    // unit at most.
    for (auto bot : BotActiveAfterDies)
        if (bot && bot->Stats()->Id == statId) {
            BotActiveAfterDies.remove(bot);
            startRoutine(WaitAndSwap(bot, 0, "", -1, time, true, 0));
            return true;
        }
    return false;
}

bool BotManager::ShowActiveBot(const Ref<BotNetwork>& dead) {
    if (!dead->Stats()->IsSoldier()) return false;
    bool released = false;
    for (auto& entry : orEmpty(spawnConfig))
        if (entry->ActiveAfterDie == dead->Stats()->Id)
            released |= Release(entry->StatId, entry->RespawnAfterDie);
    return released;
}

void BotManager::ShowBotNeedPoint(const Ref<BotNetwork>& dead) {
    totalPoint += dead->Stats()->Point;
    for (auto& entry : orEmpty(spawnConfig)) {
        // Zero means that the entry waits for no points.
        if (entry->NeedPoint == 0) continue;
        SocketO_PointChanged->Publish(totalPoint, entry->NeedPoint);
        // The threshold is cleared only when a unit was really released, so an entry comes once,
        // and one that found no unit is tried again at the next death. With a NeedPoint of 100,
        // deaths worth 60 and 50 points release it at the second, with 110.
        if (totalPoint >= entry->NeedPoint && Release(entry->StatId, 1)) entry->NeedPoint = 0;
    }
}

// ---- going. A unit has a new id in each life; what was meant for an earlier one is dropped.

void BotManager::HideBot(const Ref<BotNetwork>& bot, bool isWaiting, float waitTime) {
    startRoutine(WaitAndHide(bot, isWaiting, true, waitTime));
}

Routine BotManager::WaitAndHide(Ref<BotNetwork> bot, bool isWaiting, bool addHide, float waitTime) {
    int life = bot ? bot->Id() : 0;
    if (isWaiting) co_await seconds(RemainsSeconds);
    // Only what exceeds the 7 seconds is added. When isWaiting is set, a waitTime of 3 gives 7
    // seconds in all, and 10 gives 10.
    if (waitTime > RemainsSeconds) co_await seconds(waitTime - RemainsSeconds);
    if (!bot || bot->Id() != life) co_return;
    // The routine may be the unit's own, and end with its deactivation.
    startRoutine(Hide(bot, addHide));
}

Routine BotManager::Hide(Ref<BotNetwork> bot, bool addHide) {
    int life = bot->Id();
    bot->House = nullptr;
    bot->object()->setActive(false);
    bot->object()->setParent(nullptr);
    // A unit that is already listed skips the extra frame. The list is checked again after it,
    // because another routine may have added the unit meanwhile.
    if (addHide && !BotHides.contains(bot)) {
        co_await nextFrame();
        if (!bot || bot->Id() != life) co_return;
        if (!BotHides.contains(bot)) BotHides.add(bot);
    }
    // A soldier who leaves changes how the houses are shared, so the others are placed anew.
    if (bot->Stats() && bot->Stats()->IsSoldier()) SetNewHouse();
}

Routine BotManager::WaitMoveAndHide(Ref<BotNetwork> bot, Vec3 movePoint, bool isWaiting, bool addHide,
                                    float waitTime) {
    int life = bot->Id();
    // Death counts as gone, because BotDieNetwork then decides what becomes of the unit.
    auto isGone = [&] { return !bot || bot->Dead || bot->Id() != life; };
    // Waits in whole seconds, so that a death or a new life is noticed soon. A waitTime of 2.5
    // takes 3 seconds.
    for (float waited = 0; waited < waitTime; ++waited) {
        co_await seconds(1);
        if (isGone()) co_return;
    }
    auto navigation = bot->Navigation();
    if (navigation && !bot->Dead && bot->object()->isSelfActive()) {
        // Switched off before the order to move, so that he heads for cover without attacking. The
        // first hiding place of his house is preferred, and movePoint serves when there is none.
        bot->state->isAttacking = bot->state->aiActive = false;
        auto cover = bot->House ? at(bot->House->HouseHidePositions, 0) : nullptr;
        navigation->SetMoveDestination(cover && cover->Hide ? ToVector3(cover->Hide) : movePoint, true,
                                       false);
    }
    // A unit without navigation does not wait here and is hidden where it stands.
    co_await until([&] { return isGone() || !navigation || navigation->CanStopByDistance(); });
    // The wait is over already, so 0 is passed; isWaiting can still add its 7 seconds.
    if (!isGone()) co_await WaitAndHide(bot, isWaiting, addHide, 0);
}

// Soldiers who share a house, or stand nearly alone in their three houses, look for the nearest free one.
void BotManager::SetNewHouse() {
    constexpr int HousesInGroup = 3, Few = 2, Crowd = 40;
    auto soldiers = GetSoldier();
    auto houses = SpawnManager::Instance();
    // With as many soldiers as houses, no house is left to move to.
    if (soldiers.isEmpty() || !houses || soldiers.size() >= houses->GetHouseAmount()) return;
    auto rehouse = [&](BotNetwork& soldier) {
        soldier.House = houses->GetClosestHouseSpawn(soldier.object()->position(), soldier.IsDuplicateHouse);
        soldier.UpdateWayPoint();
    };
    for (auto& soldier : soldiers) {
        if (!soldier->IsDuplicateHouse) continue;
        rehouse(*soldier);
        // The flag is read again after the search: his state starts over only if he no longer
        // shares a house.
        if (!soldier->IsDuplicateHouse) soldier->state->ResetState();
    }
    // From 40 soldiers on, only shared houses are sorted out, and nobody is moved for standing
    // alone.
    if (soldiers.size() >= Crowd) return;

    auto groups = Map<int, Units>::empty();
    for (auto& soldier : soldiers) {
        if (!soldier->House) continue;
        // The whole-number division joins neighbours by index: houses 6, 7 and 8 all give group 2.
        int group = soldier->House->HouseIndex / HousesInGroup;
        if (!groups.has(group)) groups.set(group, Units::empty());
        groups[group].add(soldier);
    }
    auto lonely = Units::empty();
    for (auto& group : groups)
        if (group.value.size() <= Few) lonely.addAll(group.value);
    // All of them give up their houses before the first one searches. In a single loop, the early
    // ones would still find the houses of the later ones taken.
    for (auto& soldier : lonely) soldier->House = nullptr;
    for (auto& soldier : lonely) rehouse(*soldier);
}

}
