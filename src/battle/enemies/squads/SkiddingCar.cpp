/*
 * Gives a car its skid and a unit its slow self-repair. The car takes its braking curve on
 * activation; Skid then runs smoke, spin and slide as one routine, whose slide breaks off on
 * death. The repair is a loop that runs from activation to deactivation and writes straight to the
 * hub's Health.
 */
#include "battle/enemies/squads/SkiddingCar.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/navigation/NavAgent.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(SkiddingCar);
REGISTER_COMPONENT(RecoverHP);

void SkiddingCar::onActivated() {
    SetDrift();
    Base::onActivated();
}

void SkiddingCar::OnDead(bool byGun) {
    Base::OnDead(byGun);
    rotaTurretSc->StopRota();
    Hide(gunMuzzle);
    Hide(SmokeDrift);
    Hide(NavObs);
}

Routine SkiddingCar::Skid(Vec3 toward, float slideShare) {
    Show(SmokeDrift);
    float lasts =
        RotaDrift(*object(), SetPosY(toward, object()->position().y), rotaSpeedOnDrift) * slideShare;
    for (float left = lasts; left > 0 && !IsDead(); left -= FrameTime()) {
        // The speed falls with the square of the time left: halfway through the slide a quarter of
        // it remains.
        if (botAgent->isEnabled()) botAgent->move(movement * (left * left / (lasts * lasts)));
        co_await nextFrame();
    }
    Hide(SmokeDrift);
}

Burst SkiddingCar::Gun(float multiplier) const {
    return {.multiplier = multiplier, .muzzle = gunMuzzle, .impact = bulletHitEffect};
}

void RecoverHP::onActivated() {
    Base::onActivated();
    startRoutine(AutoRecover());
}

void RecoverHP::onDeactivated() {
    Base::onDeactivated();
    stopRoutines();
}

Routine RecoverHP::AutoRecover() {
    co_await seconds(SetUpDelay);
    for (;;) {
        co_await seconds(recoverRateTime);
        // A dead or fully healed unit only misses its turn; the loop itself goes on.
        if (IsDead() || botNet->Health >= Stats()->health) continue;
        if (spawmRecoverHpEffectPos) ShowEffect(recoverHpEffectSource, spawmRecoverHpEffectPos->position());
        // Cut down to a whole number: 0.01 of 250 adds 2.
        botNet->Health += int(pecentHpRecoverPerTime * float(Stats()->health));
    }
}

}
