/*
 * Runs two rocket vehicles, each aiming first and then launching in a coroutine. One raises its
 * gun, waits and fires a salvo sized by its health, while its effect component watches that health
 * and finally makes the tank a ram. The other picks a friendly helicopter when it aims, falls back
 * to the player without one, and works through its launch points one by one.
 */
#include "battle/enemies/tanks/RocketTanks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/CargoRockets.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Turrets.h"
#include "engine/motion/Tween.h"
#include "framework/util/Extensions.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(TankWanzeMove);
REGISTER_COMPONENT(TankWanzeEffect);
REGISTER_COMPONENT(Tank9K35Move);
REGISTER_COMPONENT(Tank9K35Effect);

// ---- the tank that rams

void TankWanzeMove::InitVehical() {
    Base::InitVehical();
    auto turret = Stats()->TurretAttribute;
    // A zero in the record leaves the field as it is, by default 0.5 seconds between rockets.
    if (turret && turret->DelayAttack != 0) delayLanchTime = turret->DelayAttack;
    if (turret && turret->DelayTime != 0) attackDelayTime = turret->DelayTime;
}

Routine TankWanzeMove::StartAttack() {
    Show(aimSignal);
    Tween::localRotation(*gunRota, {-20, 0, 0}, attackDelayTime);
    co_await seconds(attackDelayTime);
    if (IsDead()) co_return;
    Shuffle(rocketLanchsPos);
    // Read once, after the long wait, so that count and force agree even if it is hit during the
    // salvo: five rockets of force 1 make 5, three of force 2 make 6.
    bool isLow = HealthShare() <= 0.3f;
    const Salvo salvo{.rocket = rocketSource,
                      .points = rocketLanchsPos,
                      .kind = RocketKind::CurveRocket,
                      .speed = 40,
                      .multiplier = isLow ? 2.f : 1.f,
                      .facesTarget = true};
    // One that dies meanwhile fires no more, but goes on shaking.
    for (int rocket = 0; rocket < (isLow ? 3 : 5); ++rocket) {
        if (!IsDead()) salvo.Launch(botNet, rocket);
        StartRotaOnMove();
        co_await seconds(delayLanchTime);
    }
    Hide(aimSignal);
    if (!IsDead()) DriveOn();
}

void TankWanzeMove::SetBotSuicide() {
    // CheckHp comes here at each check from a tenth of its health down; without this guard the
    // armour would double again each time.
    if (IsRamming()) return;
    Hide(aimSignal);
    Stats()->armorBody *= 2;
    Ram ram{.explosion = explosionSource, .speed = 17};
    ram.TakeBlastOf(*botNet);
    StartRam(ram);
}

void TankWanzeEffect::CheckHp() {
    if (IsDead()) return;
    Base::CheckHp();
    // Tested first, so a hit from 40% down to 5% goes straight to ramming. In the other branch
    // badlyHurt, once shown, keeps the explosion from repeating.
    if (HealthShare() <= 0.1f) {
        Show(ramSignal);
        moveScript->SetBotSuicide();
    } else if (HealthShare() <= 0.3f && !badlyHurt->isSelfActive()) {
        SpawnHarmlessExplosion(explosionObject, object()->position());
        Show(badlyHurt);
    }
}

// ---- the launcher

static Ref<BotNetwork> FriendlyHelicopter() {
    if (auto manager = BotManager::Instance())
        for (auto& unit : manager->Bots)
            if (auto stats = unit ? unit->Stats() : nullptr;
                stats && stats->IsFriend && stats->IsHelicopter() && !unit->Dead)
                return unit;
    return nullptr;
}

void Tank9K35Move::InitVehical() {
    Base::InitVehical();
    if (auto turret = Stats()->TurretAttribute) {
        rotaRocketLanchTime = turret->PitchTimeToward;
        turretRotaSpeed = turret->YawTimeToward;
    }
    // Set outside the branch, so the default rise time is copied too when there is no record.
    launcherReturnTime = rotaRocketLanchTime;
}

bool Tank9K35Move::HasHelicopter() const {
    return heliSupport_ && !heliSupport_->Dead && heliSupport_->object()->isActive();
}

Routine Tank9K35Move::Aim() {
    heliSupport_ = FriendlyHelicopter();
    // The target is chosen anew each frame: if the helicopter falls during the turn, the turret
    // swings on to the player.
    while (!IsDead() && !YawTurret((HasHelicopter() ? *heliSupport_->object() : *target).position()))
        co_await nextFrame();
    Tween::localRotation(*rotaRocketLanch, {-70, 0, 0}, rotaRocketLanchTime);
    co_await seconds(rotaRocketLanchTime);
}

Routine Tank9K35Move::StartAttack() {
    std::optional<Salvo> atHelicopter;
    if (HasHelicopter())
        atHelicopter = Salvo{.rocket = rocketSource,
                             .points = rocketLanchsPos,
                             .speed = 40,
                             .turnSpeed = 140,
                             .lifetime = 5,
                             .tilt = 3,
                             .target = heliSupport_->legal};
    else
        co_await seconds(0.5f);
    Shuffle(rocketLanchsPos);
    const auto rocket = CargoRockets::Of(*botNet);
    for (int i = 0; i < rocketLanchsPos.size() && rocket && !IsDead(); ++i) {
        // An inactive point is passed over at once, without shaking or waiting; a failed lob also
        // skips the wait.
        if (!rocketLanchsPos[i]->isActive()) continue;
        Shake();
        if (atHelicopter)
            atHelicopter->Launch(botNet, i);
        else if (!CargoRockets::Lob(rocket, *botNet, *rocketLanchsPos[i], i))
            continue;
        co_await seconds(attackDelay);
    }
}

void Tank9K35Move::Shake() {
    float lasts = rotaRocketLanchOnFire.length();
    // The number runs from 0 to the curve's length in as many seconds, so it serves as the time at
    // which the curve is read.
    Tween::number(*ShakeRocketLanch, 0, lasts, lasts, [this](float time) {
        ShakeRocketLanch->setLocalEulerAngles({rotaRocketLanchOnFire.at(time), 0, 0});
    });
}

}
