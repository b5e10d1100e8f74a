/*
 * Moves the train along its clip through the animators' speed alone. After a set-up delay the cars
 * are spread along the clip, the frame handler compares the leader's progress with the braking
 * point, and the tween to zero hands over to the routine that stands and starts again. The wagons
 * are told of the stop only once the speed has reached zero, and of the start before it rises. Two
 * flags of the life let the braking and the end of the track each happen once.
 */
#include "battle/enemies/train/VehicleTrain.h"
#include "battle/enemies/train/TrainWagons.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/navigation/NavSurface.h"
#include "engine/sound/SoundSource.h"

namespace game {

REGISTER_COMPONENT(VehicleTrainMove);
REGISTER_COMPONENT(VehicleTrainEffect);

namespace {

// Where the first car is to stand, as a part of the track, by the number of wagons from one on.
constexpr float TimeStop[] = {0.525f, 0.535f, 0.545f, 0.54855f, 0.5555f, 0.5555f, 0.56355f, 0.5655f, 0.5755f};
constexpr int MostWagons = std::size(TimeStop);
constexpr float BrakingWay = 0.075f, EarlierInReverse = 0.05f, EndOfTrack = 0.98f;
constexpr float EngineLead = 0.00285f;                // it is longer than a wagon
constexpr float FarTrack = 14.7f, NearTrack = 11.5f;  // z on every map with a railway

}

void VehicleTrainMove::onActivated() {
    Base::onActivated();
    Show(LiveBody);
    Hide(DieBody);
    Listen(botNet->IsDead, {this, &Self::OnBotDead});
    ResetWagonsParent();
    SetObstacles(false);
    startRoutine(InitBot());
}

void VehicleTrainMove::onDeactivated() {
    Base::onDeactivated();
    // A braking tween left running would go on to start the wait of a train that has been put
    // away.
    Tween::cancelAll(*object());
}

Routine VehicleTrainMove::InitBot() {
    object()->setPosition({0, 0, isMoveOnFirstLande ? FarTrack : NearTrack});
    object()->setEulerAngles({0, 180, 0});
    for (auto& car : WagonsAtor) car->play(TrackState());
    for (auto& body : {LiveBody, DieBody}) body->setLocalEulerAngles({0, isMoveFlowing ? -90.f : 90.f, 0});
    co_await seconds(SetUpDelay);

    auto wagons = Cargo::Of(botNet);
    life_->movespeed = Stats()->moveSpeed / 100;
    // Three wagons give 0.545: towards +x the brakes act at 0.545 - 0.075 = 0.47, in reverse at
    // 0.545 - 0.125 = 0.42. The clamp keeps an empty cargo, or one of more than nine, inside the
    // table.
    life_->brakesAt = TimeStop[std::clamp(wagons.size(), 1, MostWagons) - 1] -
                      ((isMoveFlowing ? 0 : EarlierInReverse) + BrakingWay);
    // Cleared only after the braking point is set, as its initial 0 would make the next frame
    // brake at once.
    life_->StopTrain = false;
    if (wagons.isEmpty()) co_return;
    SetAnimPlayAnim(life_->movespeed);
    SpawmBot(wagons);
}

void VehicleTrainMove::ResetWagonsParent() {
    SetAtorSpeed(0);
    for (auto& car : WagonsAtor) {
        car->object()->setParent(object());
        car->object()->setLocalPosition(Vec3(0));
        car->object()->setLocalRotation(NoRotation);
    }
}

void VehicleTrainMove::SetAnimPlayAnim(float speed) {
    SetPace(speed);
    for (int i = WagonsAtor.size() - 1; i >= 0; --i) {
        auto car = WagonsAtor[i];
        car->object()->setParent(nullptr);
        // With ten cars and the default distance the first starts at 0, and the last at 9 * 0.0103
        // + 0.00285 = 0.09555.
        car->play(TrackState(), 0, distanceValue * float(i) + (car == WagonsAtor.last() ? EngineLead : 0));
    }
}

void VehicleTrainMove::SetAtorSpeed(float speed) {
    for (auto& car : WagonsAtor) car->speed = speed;
}

void VehicleTrainMove::SetPace(float speed) {
    SetAtorSpeed(speed);
    // Half the cruising speed gives half the volume; a cruising speed of 0 must not become a
    // divisor.
    audioSource->volume = life_->movespeed > 0 ? speed / life_->movespeed : 0;
}

void VehicleTrainMove::SpawmBot(const Cargo::Entries& wagons) {
    for (int i = 0; i < WagonsParent.size(); ++i) {
        auto seat = WagonsParent[i];
        if (i >= std::min(wagons.size(), MostWagons)) {
            seat->getAbove<Animator>()->object()->setActive(false);
            continue;
        }
        auto wagon = Cargo::Spawn(wagons[i], seat->position(), seat.get());
        // Only cargo with a TrainWagonsBase is kept, because TellWagons uses that component
        // unchecked.
        if (wagon && wagon->object()->get<TrainWagonsBase>()) life_->wagons.emplace_back(wagon);
    }
}

void VehicleTrainMove::onFrame() {
    float progress = WagonsAtor.last()->state().part;
    if (!life_->StopTrain && progress >= life_->brakesAt) Brake();
    // The flag is touched only beyond the end of the track, so the first frame there passes and
    // later ones return.
    if (progress <= EndOfTrack || std::exchange(life_->isHiden, true)) return;
    TellWagons(&TrainWagonsBase::SetBotDead);
    ResetWagonsParent();
    PutAway();
}

void VehicleTrainMove::onLateFrame() { engineBody->setPosition(engineSeat->position()); }

void VehicleTrainMove::Brake() {
    life_->StopTrain = true;
    Show(whistle, !IsDead());
    // The time grows with the speed, 2 seconds for 0.2 and 3 for 0.3, so the train loses 0.1 a
    // second on average.
    Tween::number(*object(), life_->movespeed, 0, life_->movespeed / 0.2f * 2, {this, &Self::SetPace})
        .whenDone([this] { startRoutine(WaitToContinueMove()); });
}

Routine VehicleTrainMove::WaitToContinueMove() {
    Hide(whistle);
    SetObstacles(true);
    TellWagons(&TrainWagonsBase::OnTrainStop);
    co_await seconds(Stats()->AttackShowTime);
    Show(whistle, !IsDead());
    SetObstacles(false);
    TellWagons(&TrainWagonsBase::OnTrainStart);
    // StopTrain stays true, or the train, already past its braking point, would brake again.
    Tween::number(*object(), 0, life_->movespeed, 2, {this, &Self::SetPace});
}

void VehicleTrainMove::SetObstacles(bool on) {
    for (auto& obstacle : NavObsList) obstacle->setEnabled(on);
}

// A wagon that was destroyed is put away, and may be on another train by now.
void VehicleTrainMove::TellWagons(void (TrainWagonsBase::*operation)()) {
    for (auto wagon : std::vector(life_->wagons))
        if (wagon.IsAlive()) (*wagon.botNet->object()->get<TrainWagonsBase>().*operation)();
}

void VehicleTrainMove::OnBotDead(bool isDead) {
    Show(DieBody, isDead);
    Show(LiveBody, !isDead);
}

void VehicleTrainEffect::onFrame() {
    // Two objects at one spot give no direction, so the last rotation stays.
    if (Vec3 way = Target->position() - object()->position(); !same(way, Vec3(0)))
        object()->setRotation(lookRotation(way, object()->rotation() * Up));
}

}
