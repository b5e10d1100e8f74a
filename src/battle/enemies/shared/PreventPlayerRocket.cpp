/*
 * Answers a missile that locks onto the unit with a salvo of small rockets. The lock is checked
 * against the pause and the number of uses, and then queues a check that runs each frame until the
 * missile is near. The salvo's end starts the next pause.
 */
#include "battle/enemies/shared/PreventPlayerRocket.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/session/BotNetwork.h"
#include "framework/util/Extensions.h"

namespace game {

REGISTER_COMPONENT(PreventPlayerRocket);

void PreventPlayerRocket::onActivated() {
    Base::onActivated();
    preventAction.clear();
    SetUpLate([this] { Listen(botNet->SocketO_OnIsTargetOfRocket, {this, &Self::OnIsTargetOfRocket}); });
}

void PreventPlayerRocket::onFrame() {
    if (IsDead()) return;
    preventAction.run();
    life_->countTimeDelay += FrameTime();
}

void PreventPlayerRocket::RemoveBotNetEvent() {
    life_->isOff = true;
    // Drops a check that is already waiting, so a missile on its way is let through too.
    preventAction.clear();
}

void PreventPlayerRocket::OnIsTargetOfRocket(Ref<SceneObject> rocket) {
    // The count starts at infinity, so the first missile of a life meets no pause.
    const bool isReady = life_->countTimeDelay >= float(life_->delayTime.value_or(delayTime));
    if (life_->isOff || !isReady || object()->parent() || life_->used >= TimesPrevent) return;
    // The use is counted at the lock, even if the missile never comes near enough for a salvo.
    ++life_->used;
    life_->rocketTarget = std::move(rocket);
    preventAction.add({this, &Self::CheckInterceptRocket});
}

bool PreventPlayerRocket::IsMissileNear() const {
    auto& missile = life_->rocketTarget;
    return missile && missile->isActive() &&
           distance(missile->position(), object()->position()) <= distanceStartPrevent;
}

void PreventPlayerRocket::CheckInterceptRocket() {
    if (!IsMissileNear()) return;
    // The check goes before the salvo starts, or each further frame in range would start another.
    preventAction.remove({this, &Self::CheckInterceptRocket});
    startRoutine(SpawmRocket());
}

Routine PreventPlayerRocket::SpawmRocket() {
    co_await Salvo{.rocket = miniRocketSource,
                   .points = Shuffled(listRocketPos),
                   .count = numberRockets,
                   .gap = 0.05f,
                   .kind = RocketKind::MiniRocket,
                   .speed = interceptorSpeed,
                   .target = life_->rocketTarget,
                   .blast = Salvo::Blast{}}
        .Fire(botNet);
    life_->countTimeDelay = 0;
}

}
