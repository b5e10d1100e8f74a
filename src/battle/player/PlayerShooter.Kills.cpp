#include "battle/player/PlayerShooter.h"
#include "battle/player/LastKill.h"
#include "battle/player/LocalBulletTrail.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/BotNetwork.h"
#include "battle/session/CameraManager.h"
#include "battle/session/PlayerManager.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Weapons.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "services/EventName.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"
#include "state/queries/Weapons.h"

// Chains of hits and kills, their score, and the bullet camera.
namespace game {

struct PlayerShooter::Kill {
    Ref<Collider> collider;  // none after poison
    DamageSlot slot;
    int rank;  // of the victim on the scoreboard, from 0; -1 without one
    bool isPiercingDamage = false, isFriend = false, isRevenger = false;
};

namespace {

// Zones whose kills form a chain. Those with a medal score it.
struct ChainZone {
    DamageSlot slot, throughWall;
    int PlayerShooter::* chain;
    std::optional<MedalType> medal;
    bool has(DamageSlot hit) const { return hit == slot || hit == throughWall; }
};
constexpr ChainZone chainZones[] = {
    {DamageSlot::Head, DamageSlot::WallHead, &PlayerShooter::HeadshotChain, MedalType::Headshot},
    {DamageSlot::Eye, DamageSlot::WallEye, &PlayerShooter::EyeshotChain, MedalType::Eyeshot},
    {DamageSlot::Heart, DamageSlot::WallHeart, &PlayerShooter::HeartshotChain, MedalType::Heartshot},
    {DamageSlot::Bird, DamageSlot::WallBird, &PlayerShooter::BirdshotChain, std::nullopt},
};

int flyTypeOf(const Weapon& weapon) {
    auto kinds = ConfigDataHelper::GetBulletTrailConfig()->WeaponBulletFlys;
    return kinds ? kinds.get(weapon.Id) : 0;
}

}

void PlayerShooter::BreakChains() { HitChain = HeadshotChain = EyeshotChain = HeartshotChain = 0; }

void PlayerShooter::AfterOwnHit(ShotHit& hit, BotNetwork& bot, int rank, bool isRevenger) {
    SocketO_BulletDropHit->Publish(hit.bulletEnd);
    if (hit.isKillMySelf) return BreakChains();
    ++HitChain;
    if (!hit.killed) {
        HeadshotChain = EyeshotChain = HeartshotChain = 0;
        return;
    }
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
    startRoutine(ShowMedal({.slot = DamageSlot::Poison,
                            .rank = UILeaderboard::GetPlayerRank(id, false),
                            .isRevenger = PlayerManager::KillerId == id}));
}

Routine PlayerShooter::ShowMedal(Kill kill) {
    co_await until([] { return !CameraManager::IsShowing(); });
    if (kill.isFriend) {
        if (auto medals = UIBattleMedalManager::Instance()) medals->ShowMedal(MedalType::KillFriend);
        LastKill::CanShowKillScore = true;
        co_return;
    }
    constexpr int Longest = int(MedalType::Bloodthirsty);
    killChain = world().time() <= lastKillTime + killChainTimeout ? std::min(killChain + 1, Longest) : 1;
    lastKillTime = world().time();

    bool plain = killChain == 1 && !(kill.rank >= 0 && kill.rank < 3) && !kill.isPiercingDamage &&
                 !kill.isRevenger && kill.slot != DamageSlot::Poison;
    if (kill.slot != DamageSlot::Poison)
        for (auto& zone : chainZones) {
            this->*zone.chain = zone.has(kill.slot) ? this->*zone.chain + 1 : 0;
            if (zone.has(kill.slot)) plain = false;
        }
    if (killChain == Longest) killChain = 0;
    LastKill::KillScore = ScoreKill(kill);
    LastKill::CanShowKillScore = plain;
}

// Beyond 75 metres every bonus grows with the distance.
int PlayerShooter::ScoreKill(const Kill& kill) {
    const int metres =
        kill.collider ? int(distance(cameraTransform->position(), kill.collider->object()->position())) : 100;
    const float far = std::max(0.f, float(metres) / 75 - 1) + 1;
    auto bonus = [far](MedalType medal) {
        return far * float(UIBattleMedalManager::GetMedal_BonusBattleScore(medal));
    };

    int score = int(bonus(MedalType::KillOne));
    if (killChain > 1) score += int(bonus(MedalType(killChain)));
    if (kill.isPiercingDamage) score += int(bonus(MedalType::Wallbuster));
    for (auto& zone : chainZones) {
        if (!zone.medal || !zone.has(kill.slot)) continue;
        const bool third = this->*zone.chain >= 3;
        score += int((third ? 1.2f : 1.f) * bonus(*zone.medal));
        if (third) this->*zone.chain = 0;
    }
    if (kill.rank == 0) score += int(bonus(MedalType::Kingslayer));
    return score;
}

void PlayerShooter::HandleScore(bool isPlayer, bool canDealDamage, bool killed, int dam, int weaponId) {
    if (!Config::PlayerStats || killed) return;
    Config::PlayerStats->AddShotTarget(canDealDamage);
    auto shot = make<KillInfo>();
    shot->WeaponID = weaponId;
    shot->Shot = isPlayer;
    shot->ShotOnTarget = isPlayer && canDealDamage;
    shot->TotalDamage = shot->Damage = isPlayer ? dam : 0;
    shot->KillBotTypeWithWeapon = Map<int, int>::empty();
    shot->KillBotType = Map<int, int>::empty();
    Config::PlayerStats->AddKill(shot);
}

// ---- the bullet camera

bool PlayerShooter::MayShowBulletCam(Vec3 endPoint, const Ref<Weapon>& weapon) const {
    using namespace ConfigDataHelper;
    auto config = GetBulletTrailConfig();
    if (!weapon || endPoint == Vec3(0) || IsUsingThermal) return false;
    if (!config || !config->Enable || !Config::ToggleBulletTrailSetting) return false;
    if (IsSniperSecondaryWeapon(weapon->Id) || IsSniperTertiaryWeapon(weapon->Id)) return false;
    return distance(cameraTransform->position(), endPoint) >= float(config->BaseShow);
}

bool PlayerShooter::ShowBulletCam(DamageSlot slot, Vec3 endPoint, bool isBot, bool isSilence,
                                  bool isMoreDamage, const Ref<Weapon>& weapon) {
    if (!MayShowBulletCam(endPoint, weapon)) return false;
    auto& config = *ConfigDataHelper::GetBulletTrailConfig();
    if (TimeShow != 0 && world().time() - TimeShow <= float(config.ShowTime)) return false;
    const float away = distance(cameraTransform->position(), endPoint);
    if (config.DistanceShow == 0 || away < float(config.DistanceShow)) {
        const int* least = config.BulletFollowPreset ? config.BulletFollowPreset.find(slot) : nullptr;
        if (!isBot || !least || (config.DistanceShow == 0 && away < float(*least))) return false;
    }
    TimeShow = world().time();
    return DrawBulletTrail(endPoint, isSilence, isMoreDamage, -1, flyTypeOf(*weapon));
}

bool PlayerShooter::ShowBulletCam(Vec3 endPoint, int botId, bool isSilence, bool isMoreDamage,
                                  const Ref<Weapon>& weapon) {
    return MayShowBulletCam(endPoint, weapon) &&
           DrawBulletTrail(endPoint, isSilence, isMoreDamage, botId, flyTypeOf(*weapon));
}

void PlayerShooter::OnShowBulletCam(DamageSlot slot, Ref<Collider> collider) {
    if (!collider) return;
    TimeShow = 0;
    ShowBulletCam(slot, collider->object()->position(), true, false, false, nullptr);
}

Ref<SceneObject> PlayerShooter::GetPrefabByType(int bonus, int flyType, bool isMoreDamage) const {
    if (bonus != 0) return bonus == 10 ? line10prefab : bonus == 5 ? line5prefab : nullptr;
    switch (flyType) {
    case 1:
        return isMoreDamage ? lineprefab2 : lineprefab;
    case 2:
        return isMoreDamage ? line2prefab2 : line2prefab;
    case 3:
        return isMoreDamage ? line3prefab2 : line3prefab;
    default:
        return nullptr;
    }
}

// The trail does not hang on the muzzle: the weapon may be hidden while it flies. One bullet is followed at a
// time.
bool PlayerShooter::DrawBulletTrail(Vec3 target, bool silence, bool isMoreDamage, int botId, int flyType) {
    auto prefab = GetPrefabByType(moreDamage, flyType, isMoreDamage);
    auto manager = CameraManager::Instance();
    if (!prefab || !manager || manager->isEnabled()) return false;
    const Vec3 from = currentmuzzle ? currentmuzzle->toWorld(silence ? silenceOffset : Vec3(0))
                                    : MainCamera->object()->position();
    auto trail = ObjectPool::Instance()->PopFromPool(prefab);
    manager->Enable(true);
    trail->setPosition(from);
    trail->lookAt(target);
    trail->get<LocalBulletTrail>()->Init(target, silence, botId);
    return true;
}

}
