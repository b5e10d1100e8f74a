/*
 * Turns what happens to a unit into stages, status effects and an end. Activation subscribes to
 * the unit's death, damage, health and effect events, and these drive the rest. The last damage
 * reported stays in currentDamage, and on death it decides between the gun and the rocket ending,
 * both supplied by the derived class. Low health shows the Damaged stage and can start a countdown
 * that wears the unit down.
 */
#include "battle/enemies/shared/AirPlaneEffectBase.h"
#include "battle/effects/RocketEffect.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/ui/Image.h"

namespace game {

REGISTER_COMPONENT(AirPlaneEffectBase);

void AirPlaneEffectBase::onActivated() {
    Base::onActivated();
    CheckInput();
    Hide(iconEffect);
    // A hit left over from an earlier activation would otherwise choose the ending of this one.
    currentDamage = 0;
    if (botNet) {
        Listen(botNet->IsDead, {this, &AirPlaneEffectBase::OnDead});
        Listen(botNet->DamageGet, {this, &AirPlaneEffectBase::GetCurrentDamageGet});
        Listen(botNet->SocketO_HealthChanged, {this, &AirPlaneEffectBase::GetOnHeadChange});
        Listen(botNet->SocketO_OnGetEffect, {this, &AirPlaneEffectBase::OnGetEffect});
    }
    SetOnOneDeadStep(Intact);
    SetUpLate({this, &AirPlaneEffectBase::InitiBot});
}

void AirPlaneEffectBase::CheckInput() {
    TUtilities::CheckInput(botNet, object(), "BotNetwork");
    TUtilities::CheckInput(explosionObject, object(), "explosionObject");
}

// ---- stages

Ref<SceneObject> AirPlaneEffectBase::StageObject(int index) const {
    return index < deadSteps.size() ? deadSteps[index] : nullptr;
}

void AirPlaneEffectBase::SetOnOneDeadStep(int index) {
    // An index past the end hides the whole list: with two stages in it, Intact (2) shows neither.
    for (int i = 0; i < deadSteps.size(); ++i) Show(deadSteps[i], i == index);
}

void AirPlaneEffectBase::StartDeadStep(bool dead) {
    for (int stage = Damaged; stage <= Burning; ++stage) Show(StageObject(stage), dead != (stage == Intact));
}

void AirPlaneEffectBase::CheckHp() {
    auto damaged = StageObject(Damaged);
    // The visible Damaged stage doubles as the mark that this has run; without that check, later
    // health changes would start a second countdown.
    if (IsDead() || !damaged || damaged->isSelfActive()) return;
    auto stats = Stats();
    if (float(botNet->Health) > stats->lowHealthPercent * float(stats->health)) return;
    Show(damaged);
    if (autoExplosion) startRoutine(TimeAutoExplosion());
}

Routine AirPlaneEffectBase::TimeAutoExplosion() {
    auto stats = Stats();
    for (int i = 0; float(i) < stats->timeToExplosion; ++i) {
        co_await seconds(1);
        // The low health is spread over the seconds and rounded up, so that the ticks add up to at
        // least all of it: 0.3 of 1000 over 7 seconds gives 43 a tick, 301 in all.
        float tick = stats->lowHealthPercent * float(stats->health) / stats->timeToExplosion;
        if (!IsDead()) Hurt(int(std::ceil(tick)), true);
    }
    if (!IsDead()) BotAutoExplosion();
}

void AirPlaneEffectBase::BotAutoExplosion() {
    int hit = std::max(WeaponIdWithDamage - 10, 1);  // so that it ends as a gun kill
    // The number of hits is fixed before the first one lowers Health. With the default 250 and
    // 1000 health, that is 1000 / 240 + 3 = 7 hits of 240. The lower bound of 1 above keeps the
    // division from meeting zero.
    for (int hits = botNet->Health / hit + 3; hits > 0; --hits) Hurt(hit, true);
}

// ---- death

void AirPlaneEffectBase::OnDead(bool dead) {
    if (!dead) {
        SetOnOneDeadStep(Intact);
    } else if (currentDamage < WeaponIdWithDamage) {
        Show(StageObject(Damaged));
        botDieByGun();
    } else {
        botDieByRocket();
        SetOnOneDeadStep(Destroyed);
    }
}

void AirPlaneEffectBase::HeliExplosionNoDamage() {
    Hide(muzzle);
    SetOnOneDeadStep(Destroyed);
}

void AirPlaneEffectBase::HeliExplosion(Vec3 position) {
    HeliExplosionNoDamage();
    Detonation{.effect = explosionObject, .place = position, .unitsOwn = true}.ExplodeAs(botNet);
    Hide(iconEffect);
}

// ---- status effects

void AirPlaneEffectBase::OnGetEffect(EffectType type, Ref<Object>) {
    if (!rocketEffectData) return;
    if (type == EffectType::Electricity) {
        // Above half health electricity does nothing, not even show its stage; at 500 of 1000 it
        // already strikes.
        if (float(botNet->Health) > 0.5f * float(Stats()->health)) return;
        if (!IsDead()) {
            botNet->Health = 10;
            Hurt(100, true);
        }
    }
    StartSustainDamage(type);
}

void AirPlaneEffectBase::StartSustainDamage(EffectType type) {
    if (type == EffectType::None) return;
    int stage = type == EffectType::Flame ? Burning : type == EffectType::Frozen ? Frozen : Electric;
    if (stage < deadSteps.size())
        startRoutine(SetSustainDamage(rocketEffectData->FindEffectData(type), deadSteps[stage]));
}

void AirPlaneEffectBase::SetEffectIcon(bool show, const Ref<Sprite>& icon, Color color) {
    Show(iconEffect, show);
    if (!imageEffect) return;
    imageEffect->setPicture(icon);
    imageEffect->setColor(color);
}

Routine AirPlaneEffectBase::SetSustainDamage(RocketEffectData effect, Ref<SceneObject> stage) {
    Show(stage);
    SetEffectIcon(true, effect.spriteImage, effect.spriteColor);
    SetSpeedShare(effect.bonusSpeed);
    for (int i = 0; float(i) < effect.effectiveTime; ++i) {
        co_await seconds(1);
        // Leaves the loop rather than the routine, so that speed, stage and icon are put back for
        // a dead unit too.
        if (IsDead()) break;
        if (effect.sustainDamage > 0) Hurt(effect.sustainDamage, true);
    }
    SetSpeedShare(1);
    Hide(stage);
    Hide(iconEffect);
}

}
