#include "battle/enemies/vehicles/RocketCars.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/shared/BackpackRocket.h"
#include "battle/enemies/shared/BotNetwork.h"
#include "battle/enemies/shared/RocketPanzerwerfer.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/TroopSpawners.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/rules/Find.h"
#include "core/Erased.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavAgent.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(GazTigerMove);
REGISTER_COMPONENT(GazTigerEffect);
REGISTER_COMPONENT(PanzerwerferMove);
REGISTER_COMPONENT(PanzerwerferEffect);
REGISTER_COMPONENT(MissileSystemMove);
REGISTER_COMPONENT(MissileSystemEffect);

// The first entry of the cargo, as a copy: spawning from it changes its count.
static Ref<BotSpawnConfig> rocketsOf(const EnemyStats& stats) {
    auto item = at(stats.CarryAttributes, 0);
    auto entry = item ? at(item->BotStatConfig, 0) : nullptr;
    return entry ? deepCopy(entry) : nullptr;
}

// ---- the troop car

void GazTigerMove::onActivated() {
    Base::onActivated();
    SetUnloading(false);
}

void GazTigerMove::SetBotMove(std::optional<Vec3> to) {
    auto places = to && botNet->House ? botNet->House->HouseHidePositions : nullptr;
    Base::SetBotMove(count(places) ? std::optional(ToVector3(places[random().range(0, places.size())]->Hide))
                                   : std::nullopt);
}

void GazTigerMove::OnBotStoped() {
    if (!spawmBotScript || spawmBotScript->botSpawmed || spawmBotScript->listBotID.isEmpty())
        return Base::OnBotStoped();
    StartRotaOnStop();
    botAgent->setEnabled(false);
    SetUnloading(true);
    SetDoor(true);
    spawmBotScript->SpawmBot({this, &Self::OnTroopsOut});
}

void GazTigerMove::SetUnloading(bool on) {
    if (checkMapSc) checkMapSc->enableCheckMap = !on;
    Show(NavObs, on);
}

void GazTigerMove::SetDoor(bool open) {
    Tween::localRotation(*DoorLeft, Vec3(0, open ? 90 : 0, 0), 0.5f);
    Tween::localRotation(*DoorRight, Vec3(0, open ? -90 : 0, 0), 0.5f);
}

void GazTigerMove::OnTroopsOut() {
    SetDoor(false);
    SetUnloading(false);
    callLater({this, &Self::DriveOn}, 0.4f);
}

void GazTigerMove::DriveOn() {
    botAgent->setEnabled(!IsDead());
    SetBotMove();
}

Routine GazTigerMove::StartAttack() {
    return Salvo{.rocket = rocketSource,
                 .points = Shuffled(rocketLanchsPos),
                 .count = 3,
                 .lead = attackTime,
                 .gap = attackDelay,
                 .speed = rocketSpeed,
                 .homing = false,
                 .facesTarget = true,
                 .launched = [this](int, auto&) { FlashCannon(); }}
        .Fire(botNet);
}

// ---- the rocket thrower

Routine PanzerwerferMove::StartAttack() {
    co_await seconds(attackTime);
    const auto stats = Stats();
    const auto rocket = rocketsOf(*stats);
    const auto points = Shuffled(rocketLanchsPos);
    for (int left = rocket ? rocket->WeightCount : 0; left > 0 && !IsDead(); --left) {
        const int band = left % 5;  // of distance from the player
        auto& point = points[band % points.size()];
        auto unit = Cargo::Spawn(rocket, point->position());
        if (!unit) continue;
        unit->object()->get<RocketPanzerwerfer>()->SetupRocket(
            float(band) * 2 + 1.5f, 3 + float(band) * 2.5f, target, stats->AmmoAttribute,
            random().range(stats->damageMinPercent, stats->damageMaxPercent), false, botNet->Id());
        unit->object()->setRotation(point->rotation());
        FlashCannon();
        co_await seconds(attackDelay);
    }
}

// ---- the four tubes

float MissileSystemMove::TubeHealth(int tube) const {
    float health = float(Stats()->health);
    while (tube-- > 0) health *= 1.2f;
    return health;
}

void MissileSystemMove::InitVehical() {
    Base::InitVehical();
    botNet->Health = int(TubeHealth(0) + TubeHealth(1) + TubeHealth(2) + TubeHealth(3));
    life_->explosionTubeHp = float(botNet->Health) - TubeHealth(0);
    Listen(botNet->SocketO_HealthChanged, {this, &Self::GetCurrentDamageGet});
}

// One hit bursts one tube at most. The last goes with the unit.
void MissileSystemMove::GetCurrentDamageGet(int) {
    if (float(botNet->Health) >= life_->explosionTubeHp || life_->countExplosionTube >= 3) return;
    const int tube = life_->countExplosionTube++;
    life_->explosionTubeHp -= TubeHealth(tube + 1);
    Hide(RocketTubeBody[tube]);
    Show(RockerTubeBreak[tube]);
    Hide(rocketLanchsPos[tube]);
    SpawmHarmlessExplosion(ExplosionObj, rocketLanchsPos[tube]->position());
    StopVehical();
    attackCoroutine = startRoutine(OnRecoverTime());
}

Routine MissileSystemMove::OnRecoverTime() {
    co_await seconds(2);
    if (!IsDead()) SetBotAffterAttack();
}

Routine MissileSystemMove::Aim() {
    startRoutine(ShowAlert(3, 5));
    return Base::Aim();
}

Routine MissileSystemMove::ShowAlert(float after, float length) {
    co_await seconds(after);
    Show(alertIcon, !IsDead());
    co_await seconds(length);
    Hide(alertIcon);
}

Routine MissileSystemMove::StartAttack() {
    co_await seconds(attackTime);
    const auto rocket = rocketsOf(*Stats());
    if (!rocket) co_return;
    for (auto point : rocketLanchsPos)
        for (int shot = 0; shot < 2 && point->isSelfActive() && !IsDead(); ++shot) {
            Launch(rocket, *point);
            co_await seconds(0.2f);
        }
    co_await seconds(2);
}

// In an S that rises by three tenths of the way.
void MissileSystemMove::Launch(const Ref<BotSpawnConfig>& rocket, SceneObject& point) {
    const Vec3 from = point.position();
    auto unit = Cargo::Spawn(rocket, from);
    if (!unit) return;
    const float angle = float(random().range(-50, 50));
    const Vec3 to = GetPosAroundTarget(*target, angle, GetRandom(rocketLandRadious), 0);
    unit->object()->setPosition(from);
    unit->object()->setRotation(point.rotation());
    auto flight = unit->object()->get<BackpackRocket>();
    if (!flight) return;
    const float way = distance(from, to), width = float(random().range(15, 20));
    const float bend = random().unit() < 0.5 ? width : -width;
    flight->Setup({from, GetPosBetween2Point(from, to, way * 0.3f, way * 0.3f, bend),
                   GetPosBetween2Point(from, to, way * 0.7f, way * 0.3f, -0.5f * bend), to},
                  Stats()->AmmoAttribute, 40, botNet->Id());
}

}
