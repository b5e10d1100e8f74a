/*
 * Gives three rocket cars what sets each apart from the common turret car. The base class runs a
 * stop in order, first Aim(), then StartAttack(), then driving on, and the overrides here fill in
 * those steps as routines spread over many frames. One car unloads soldiers at a stop before it
 * ever fights. Another also watches its own health, and a burst tube drops out of its later
 * salvos.
 */
#include "battle/enemies/vehicles/RocketCars.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/CargoRockets.h"
#include "battle/enemies/vehicles/TroopSpawners.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Maps.h"
#include "config/rules/Find.h"
#include "engine/motion/Tween.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(GazTigerMove);
REGISTER_COMPONENT(GazTigerEffect);
REGISTER_COMPONENT(PanzerwerferMove);
REGISTER_COMPONENT(PanzerwerferEffect);
REGISTER_COMPONENT(MissileSystemMove);
REGISTER_COMPONENT(MissileSystemEffect);

// ---- the troop car

void GazTigerMove::SetBotMove(std::optional<Vec3> to) {
    // A given place counts only by being there: a random hiding place of the house replaces it.
    // Without such places, or without `to`, the base gets none.
    auto places = to && botNet->House ? botNet->House->HouseHidePositions : nullptr;
    Base::SetBotMove(count(places) ? std::optional(ToVector3(places[random().range(0, places.size())]->Hide))
                                   : std::nullopt);
}

void GazTigerMove::OnBotStoped() {
    // The empty list needs its own test, since a run over no entries never sets botSpawmed.
    if (!spawmBotScript || spawmBotScript->botSpawmed || spawmBotScript->listBotID.isEmpty())
        return Base::OnBotStoped();
    StartRotaOnStop();
    Park();
    SetDoor(true);
    // CloseUp() hangs on the end of the run, which is not reported if the car dies first; its
    // doors then stay open.
    spawmBotScript->SpawmBot([this] { startRoutine(CloseUp()); });
}

void GazTigerMove::SetDoor(bool open) {
    Tween::localRotation(*DoorLeft, Vec3(0, open ? 90 : 0, 0), 0.5f);
    Tween::localRotation(*DoorRight, Vec3(0, open ? -90 : 0, 0), 0.5f);
}

Routine GazTigerMove::CloseUp() {
    SetDoor(false);
    co_await Unpark(0.4f);
    SetBotMove();
}

Routine GazTigerMove::StartAttack() {
    const auto tubes = Shuffled(rocketLanchsPos);
    return Salvo{.rocket = rocketSource,
                 .points = tubes,
                 .count = 3,
                 .lead = attackTime,
                 .gap = attackDelay,
                 .speed = rocketSpeed,
                 .homing = false,
                 .facesTarget = true,
                 .launched = [this, tubes](int shot, auto&) { FlashAt(*tubes[shot % tubes.size()]); }}
        .Fire(botNet);
}

// ---- the rocket thrower

Routine PanzerwerferMove::StartAttack() {
    co_await seconds(attackTime);
    const auto rocket = CargoRockets::Of(*botNet);
    const auto tubes = Shuffled(rocketLanchsPos);
    // Counting down picks the tube: with 7 rockets and five tubes the order is 2, 1, 0, 4, 3, 2,
    // 1. A failed Lob() uses up its turn without flash or delay.
    for (int left = rocket ? rocket->WeightCount : 0; left > 0 && !IsDead(); --left) {
        SceneObject& tube = *tubes[left % 5 % tubes.size()];
        if (!CargoRockets::Lob(rocket, *botNet, tube, left)) continue;
        FlashAt(tube);
        co_await seconds(attackDelay);
    }
}

// ---- the four tubes

float MissileSystemMove::TubeHealth(int tube) const {
    // Each tube holds 1.2 times the one before. With a health of 100 they hold 100, 120, 144 and
    // 172.8, so the unit starts at 536 and the tubes burst below 436, 316 and 172.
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
    // After one huge hit the health may already lie below the next threshold; the next hit,
    // however small, then bursts the next tube.
    if (float(botNet->Health) >= life_->explosionTubeHp || life_->countExplosionTube >= 3) return;
    const int tube = life_->countExplosionTube++;
    life_->explosionTubeHp -= TubeHealth(tube + 1);
    Hide(RocketTubeBody[tube]);
    Show(RockerTubeBreak[tube]);
    // StartAttack() skips a launch point that is not active.
    Hide(rocketLanchsPos[tube]);
    SpawnHarmlessExplosion(ExplosionObj, rocketLanchsPos[tube]->position());
    StopVehical();
    attackCoroutine = startRoutine(OnRecoverTime());
}

Routine MissileSystemMove::OnRecoverTime() {
    co_await seconds(2);
    if (!IsDead()) SetBotAffterAttack();
}

Routine MissileSystemMove::Aim() {
    startRoutine(ShowAlert(3, 5));
    // The mark is taken once, so the turret turns to where the player stood when aiming began.
    for (const Vec3 mark = target->position(); !IsDead() && !YawTurret(mark);) co_await nextFrame();
}

Routine MissileSystemMove::ShowAlert(float after, float length) {
    co_await seconds(after);
    Show(alertIcon, !IsDead());
    co_await seconds(length);
    Hide(alertIcon);
}

Routine MissileSystemMove::StartAttack() {
    co_await seconds(attackTime);
    const auto rocket = CargoRockets::Of(*botNet);
    if (!rocket) co_return;
    // Four whole tubes fire eight rockets in 1.6 seconds. The wait after them delays the end of
    // the attack, and with it the drive onwards.
    for (auto point : rocketLanchsPos)
        for (int shot = 0; shot < 2 && point->isSelfActive() && !IsDead(); ++shot) {
            CargoRockets::Swerve(rocket, *botNet, *point, rocketLandRadious, 0.3f);
            FlashAt(*point);
            co_await seconds(0.2f);
        }
    co_await seconds(2);
}

}
