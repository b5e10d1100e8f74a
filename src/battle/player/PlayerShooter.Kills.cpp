/*
 * Rewards the player's hits and kills. AfterOwnHit completes the hit and, for a kill, starts
 * ShowMedal; a death by poison reaches the same routine through BotDeadCallBack. ShowMedal waits
 * for the bullet camera, then turns the kill into a chain score for LastKill. HandleScore
 * separately records shots that did not kill.
 */
#include "battle/player/PlayerShooter.h"
#include "battle/player/LastKill.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Weapons.h"
#include "engine/physics/Collider.h"
#include "services/EventName.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"

// What follows when the player hurts or kills an enemy.
namespace game {

void PlayerShooter::AfterOwnHit(ShotHit& hit, BotNetwork& bot, int rank, bool isRevenger) {
    SocketO_BulletDropHit->Publish(hit.bulletEnd);
    // A hit that does not kill, or one on the player, goes no further than the chains: no event,
    // no medal.
    if (hit.isKillMySelf || !hit.killed) return chains_.BreakZones();
    StonepikeAnalytics::LogEvent(EventName::KillBot,
                                 {{ParameterName::BodyPart, Text(DamageSlotNames.nameOf(int(hit.slot)))}});
    hit.notCarry = bot.IsNotCarry();
    hit.botType = bot.Stats()->Type;
    if (rank == 0) hit.killTop1 = true;
    startRoutine(
        ShowMedal({hit.m_TargetCollider, hit.slot, rank, hit.isPiercingDamage, hit.isFriend, isRevenger}));
}

void PlayerShooter::BotDeadCallBack(Ref<BotNetwork> botNetwork) {
    if (!botNetwork) return;
    const int id = botNetwork->Id();
    // No collider is passed, so ShowMedal counts this kill as made at 100 metres.
    startRoutine(ShowMedal({.slot = DamageSlot::Poison,
                            .rank = UILeaderboard::GetPlayerRank(id, false),
                            .isRevenger = PlayerManager::KillerId == id}));
}

Routine PlayerShooter::ShowMedal(Kill kill) {
    // Holds the medal back while the camera follows a bullet. What comes below runs after the
    // wait, so the distance is measured from where the camera is by then.
    co_await until([] { return !CameraManager::IsShowing(); });
    // A killed friend gets its own medal and leaves before chains_.Add, so it neither scores nor
    // extends a chain.
    if (kill.isFriend) {
        if (auto medals = UIBattleMedalManager::Instance()) medals->ShowMedal(MedalType::KillFriend);
        LastKill::CanShowKillScore = true;
        co_return;
    }
    const int metres =
        kill.collider ? int(distance(cameraTransform->position(), kill.collider->object()->position())) : 100;
    const auto [score, isPlain] = chains_.Add(kill, metres, killChainTimeout);
    LastKill::KillScore = score;
    LastKill::CanShowKillScore = isPlain;
}

void PlayerShooter::HandleScore(bool isPlayer, bool canDealDamage, bool killed, int dam, int weaponId) {
    if (!Config::PlayerStats || killed) return;
    Config::PlayerStats->AddShotTarget(canDealDamage);
    auto shot = make<KillInfo>();
    shot->WeaponID = weaponId;
    shot->Shot = isPlayer;
    shot->ShotOnTarget = isPlayer && canDealDamage;
    // A shot that is not the player's is recorded with damage 0, whatever dam holds.
    shot->TotalDamage = shot->Damage = isPlayer ? dam : 0;
    shot->KillBotTypeWithWeapon = Map<int, int>::empty();
    shot->KillBotType = Map<int, int>::empty();
    Config::PlayerStats->AddKill(shot);
}

}
