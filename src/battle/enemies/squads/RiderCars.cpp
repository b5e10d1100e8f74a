/*
 * Runs two armoured cars from their first stop to their wrecks. A stop turns the turret on the
 * target; OnRotaDone then adds up frame times, lands the hits and, once its time is up, sends the
 * car on through SetBotMove. The effect classes follow the health and call into the move scripts
 * when it falls to half. On death a rider is spawned at once but kept out of sight, and a routine
 * sets him on the ground seconds later. Cargo list 0 holds the riders and gunners, list 1 the
 * shields or the soldiers on the back.
 */
#include "battle/enemies/squads/RiderCars.h"
#include "battle/enemies/hub/EnemyHealth.h"
#include "battle/enemies/shared/Detonation.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/squads/DoorRocketeer.h"
#include "battle/enemies/squads/FragmentShield.h"
#include "battle/enemies/squads/RocketHeavies.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/motion/MotionClip.h"
#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"

namespace game {

using namespace TUtilities;

REGISTER_COMPONENT(Xe_SDHFZ222Move);
REGISTER_COMPONENT(Xe_SDHFZ222Effect);
REGISTER_COMPONENT(OnBotSitOnATVDead);
REGISTER_COMPONENT(OshkoshMATVSpawmBot);
REGISTER_COMPONENT(OshkoshMATVMove);
REGISTER_COMPONENT(OshkoshMATVEffect);

// The man in a wreck. He lives from the car's death on, out of sight, so that the round cannot end without
// him.
static std::optional<Rider> SpawmRambo(const Ref<BotSpawnConfig>& entry) {
    constexpr Vec3 OutOfSight{0, -1000, 0};
    auto rider = Cargo::Spawn(entry, OutOfSight, BotManager::Instance()->object());
    // With no rider spawned the result is empty, and both cars carry on without him.
    if (!rider) return {};
    rider->object()->setPosition(OutOfSight);
    return Rider(rider);
}

// Sets him on the ground, so many metres behind something as the player sees it.
static void SetDownBehind(const Rider& rider, Vec3 cover, float metres) {
    // Seconds pass between his spawn and this call, so he may have died by now.
    if (!rider.IsSameLife()) return;
    // A negative distance lies beyond the cover, away from the player: with 4, he stands four
    // metres on its far side. If no walkable place is found near there, the cover's own position
    // serves.
    Vec3 place = GetPosBetween2Point(cover, Player()->position(), -metres, 0, 0);
    if (!FindPosOnNav(place, 5, place)) place = cover;
    rider.Detach();
    rider.botNet->object()->setPosition(place);
    rider.botNet->object()->setRotation(NoRotation);
}

// ---- the scout

void Xe_SDHFZ222Move::onActivated() {
    Base::onActivated();
    // Xe_SDHFZ222Effect::CheckHp turns drifting on at half health, so a new life has to begin with
    // it off.
    SetDrift(false);
    rotaTurretSc->SetRotaSpeed(45, 45);
    Listen(rotaTurretSc->OnRotaDone, {this, &Self::OnRotaDone});
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointOff});
}

void Xe_SDHFZ222Move::OnBotStoped() {
    Base::OnBotStoped();
    // Health is read once per stop and OnRotaDone works from this copy, so damage taken during a
    // stop does not change the guns until the next one. At exactly 0.5 the car already spins.
    life_->hpOfCurrentTurn = HealthShare();
    if (life_->hpOfCurrentTurn <= 0.5f)
        startRoutine(SpinAndGoOn());
    else
        rotaTurretSc->RotaAllPartToTarGet(target);
}

Routine Xe_SDHFZ222Move::SpinAndGoOn() {
    // OnRotaDone shows the right muzzle again once the turret has come round.
    Hide(gunMuzzle);
    Hide(muzzleBigGun);
    // The skid aims at a point five metres off, 110 to 160 degrees away from where the car faces,
    // to one side or the other.
    float angle = float(random().range(110, 160) * (random().range(0, 2) ? 1 : -1));
    co_await Skid(object()->position() + euler(0, angle, 0) * object()->forward() * 5.f, 0.8f);
    // The car can be killed during the 0.8 seconds of the skid, and a wreck must not drive off.
    if (IsDead()) co_return;
    SetBotMove();
    // From here on the turret has to follow its target from a moving car, so it turns at 100
    // instead of 45.
    rotaTurretSc->SetRotaSpeed(100, 100);
    rotaTurretSc->RotaAllPartToTarGet(target);
}

void Xe_SDHFZ222Move::OnRotaDone() {
    if (IsDead()) return;
    float health = life_->hpOfCurrentTurn;
    // With the default attackTime of 5 and attackRate of 0.5, a burst lasts 2.5 real seconds and a
    // hit lands about every quarter of a second.
    life_->countTimeAttack += 2 * FrameTime();
    // Below half health the guns take turns by the count of hits so far: the first is light, the
    // second heavy. From 0.5 up to 0.8 it is the heavy gun alone, above that the light one.
    bool isHeavy = health < 0.5f ? life_->countAttack % 2 == 1 : health < 0.8f;
    int ticks = int(life_->countTimeAttack / attackRate);
    // A hit lands only in a frame where the whole number of ticks changes. The factors multiply: a
    // heavy hit at 0.2 health is 1.2 * 1.5 = 1.8.
    if (std::exchange(life_->countAttack, ticks) != ticks)
        Gun((isHeavy ? 1.2f : 1) * (health < 0.3f ? 1.5f : 1)).Hit(botNet);
    // At half health or less this stays false, so the firing goes on while the car drives.
    bool isOver = health > 0.5f && life_->countTimeAttack > attackTime;
    Show(gunMuzzle, !isHeavy && !isOver);
    Show(muzzleBigGun, isHeavy && !isOver);
    if (!isOver) return;
    // Clock and count go back together. An old count beside a fresh clock would pass for a new
    // tick and land a hit as soon as the next burst began.
    life_->countTimeAttack = 0;
    life_->countAttack = 0;
    rotaTurretSc->ReturnTurretYToBase();
    SetBotMove();
}

void Xe_SDHFZ222Move::OnWeakPointOff(Ref<SceneObject> broken) {
    auto weakPoints = botNet->health->GetWeaknesses();
    // The index found among the weak points also picks the flying piece, so both lists must keep
    // the same order and length.
    for (int i = 0; i < weakPoints.size(); ++i)
        if (weakPoints[i]->object() == broken.get()) listWeakPointBreak[i]->Throw();
    // The blast is worth a tenth of the health in the car's stats, and the car itself is named as
    // the shooter.
    Detonation{.effect = explosionWeakPoint, .place = broken->position(), .shooter = botNet->Id()}.Explode(
        Stats()->health / 10, 5);
}

void Xe_SDHFZ222Move::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Hide(muzzleBigGun);
    float toPlayer = GetAngleOfTwoPoinY(object()->position(), Player()->position());
    // The wreck swings round within a second to lie broadside to the player: with him at 30
    // degrees it ends at 120.
    Tween::rotation(*object(), {Axis::Y, toPlayer + 90}, 1).ease(Ease::InOutSine);

    const auto riders = Cargo::Of(botNet, 0);
    // The rider fights from behind shields, so he is spawned only if there are two places for them
    // and shields in the cargo.
    const bool hasCover = FragmentShields.size() >= 2 && !Cargo::Of(botNet, 1).isEmpty();
    const auto rider = hasCover && !riders.isEmpty() ? SpawmRambo(riders.first()) : std::nullopt;
    Cargo::Credit(riders, rider ? 1 : 0);
    startRoutine(SpawmFragmentShields(rider));
}

Routine Xe_SDHFZ222Move::SpawmFragmentShields(std::optional<Rider> rider) {
    co_await seconds(3);
    Hide(BrakeStep2);
    const auto plates = Cargo::Of(botNet, 1);
    auto shields = std::vector<Rider>();
    for (int i = 0; i < FragmentShields.size() && !plates.isEmpty(); ++i) {
        // The place is moved to walkable ground near the marker, while the rotation comes from the
        // marker itself.
        Vec3 place = FragmentShields[i]->position();
        FindPosOnNav(place, 5, place);
        auto shield = Cargo::Spawn(plates.first(), place);
        // A shield that fails to spawn is left out, so positions in shields need not match those
        // in FragmentShields.
        if (!shield) continue;
        shield->object()->setPosition(place);
        shield->object()->setRotation(FragmentShields[i]->rotation());
        shield->object()->get<FragmentShieldScript>()->ShowFragmentShield(i);
        shields.emplace_back(shield);
    }
    if (!rider || !rider->IsSameLife()) co_return;
    // His onActivated empties his list of shields, so they are handed over after his spawn, and
    // before he is set down to use them.
    if (auto move = rider->botNet->object()->get<RamboSDHFZMove>()) move->SetMovePos(shields);
    // He comes out behind the second shield, or behind the wreck if fewer than two stand.
    SetDownBehind(*rider, (shields.size() < 2 ? botNet : shields[1].botNet)->object()->position(), 4);
}

void Xe_SDHFZ222Effect::CheckHp() {
    // The same limit of one half makes OnBotStoped choose the spin.
    if (HealthShare() <= 0.5f) moveScript->SetDrift();
    Base::CheckHp();
}

// ---- the seats

void OnBotSitOnATVDead::Setup(const Ref<BotNetwork>& soldier) {
    botNet = soldier;
    Listen(botNet->IsDead, {this, &Self::OnBotDead});
}

// Disabling leads to onDeactivated, which destroys the component, so death, the delayed removal
// and being put away all end in the same place.
void OnBotSitOnATVDead::RemoveComponent() { setEnabled(false); }

// It goes also when he is put away in his seat: his next life knows nothing of the truck.
void OnBotSitOnATVDead::onDeactivated() {
    Base::onDeactivated();
    World::get().destroy(Ref(this));
}

void OnBotSitOnATVDead::OnBotDead(bool isDead) {
    constexpr Vec3 OffTheSeat{-0.317f, 1.885f, 2.05f};
    if (!isDead) return;
    // He is cut loose first so that the truck does not carry his body along. The offset is then
    // added to his world position, whichever way the truck faces.
    object()->setParent(nullptr);
    object()->setPosition(object()->position() + OffTheSeat);
    RemoveComponent();
}

void OshkoshMATVSpawmBot::SpawmBot() {
    const auto entries = Cargo::Of(botNet, 1);
    for (int i = 0; i < entries.size(); ++i) {
        // Seats are used again when there are more soldiers than places: with four seats, the
        // fifth soldier gets the first one.
        const auto seat = BotStartPos[i % BotStartPos.size()];
        const auto soldier = Cargo::Spawn(entries[i], seat->position(), seat.get());
        if (!soldier) continue;
        soldier->object()->add<OnBotSitOnATVDead>()->Setup(soldier);
        const Rider& rider = riders.list.emplace_back(soldier);
        rider.SitOnBoat(i >= 2 && overrideController1 ? overrideController1 : overrideController);
        if (!rider.humanMove) soldier->object()->setLocalRotation(NoRotation);
    }
}

Routine OshkoshMATVSpawmBot::JumpOut(Action<void()> done) {
    // A copy, because the routine waits between jumps and the list may change meanwhile.
    const auto seated = riders.list;
    for (size_t i = 0; i < seated.size(); ++i) {
        Riders{{seated[i]}}.JumpOut(*this);
        // The first two go together and the rest 0.7 seconds later.
        if (i == 1) co_await seconds(0.7f);
        // Looked up after the wait, when the man may already be dead. The part stays 0.4 seconds
        // longer, so one killed just as he jumps is still thrown clear.
        if (auto seat = seated[i].IsAlive() ? seated[i].botNet->object()->get<OnBotSitOnATVDead>() : nullptr)
            seat->RemoveComponentDelay(0.4f);
    }
    co_await seconds(1.7f);
    done();
    co_await seconds(2);
    CleanListBot();
}

// ---- the armoured truck

void OshkoshMATVMove::onActivated() {
    Base::onActivated();
    Listen(rotaTurretSc->OnRotaDone, {this, &Self::OnRotaDone});
    Listen(botNet->health->OffWeakPoint, {this, &Self::OnWeakPointBreak});
}

void OshkoshMATVMove::InitVehical() {
    Base::InitVehical();
    Stats()->BodyScaleDamage = 0.1f;
}

void OshkoshMATVMove::OnWeakPointBreak(Ref<SceneObject>) {
    Stats()->BodyScaleDamage = 1;
    Show(weakPointBreak);
}

void OshkoshMATVMove::OnBotStoped() {
    // Rockets from the doors belong to the drive; WatchDoors puts this step back after the truck
    // sets off.
    vehicleAction.remove({this, &Self::CheckAngleAndFireRocket});
    SpawmBlue();
    // Only the first stop of a life skids and unloads the soldiers.
    if (std::exchange(life_->SpawmBotOnTrunk, true))
        ActionOnStop();
    else
        startRoutine(SkidAndUnload());
}

Routine OshkoshMATVMove::SkidAndUnload() {
    co_await Skid(target->position(), 1);
    if (IsDead()) co_return;
    SetDrift(false);
    spawmBotIdleOnVehicle->BotJumpOut();
    Halt();  // a stun that ended meanwhile has set it going
    Park();
    // Tells SetBotMove that the truck must unpark before it can drive.
    life_->isParked = true;
    ActionOnStop();
}

void OshkoshMATVMove::ActionOnStop() {
    rotaTurretSc->RotaAllPartToTarGet(target);
    StartRotaOnStop();
    // Done at each stop, since SpawmBlue may have just filled a door with a new gunner.
    for (int side : {0, 1})
        if (auto gunner = Gunner(side); gunner && HealthShare() <= 0.5f) gunner->SetPhase2(true);
}

void OshkoshMATVMove::SetBotMove(std::optional<Vec3> to) {
    // Clearing the flag here lets the second call, from LeaveStop, go through to the base instead
    // of unparking again.
    if (std::exchange(life_->isParked, false))
        startRoutine(LeaveStop(to));
    else
        Base::SetBotMove(to);
}

Routine OshkoshMATVMove::LeaveStop(std::optional<Vec3> to) {
    co_await Unpark();
    SetBotMove(to);
}

void OshkoshMATVMove::OnRotaDone() {
    if (IsDead()) return;
    // Unlike the scout, the truck reads its health each frame, so it can change guns in the middle
    // of a stop.
    life_->isPhase2 = HealthShare() < 0.5f;
    life_->CountTakeDame += FrameTime();
    // One point every half second becomes three every second: fewer hits, but half as much damage
    // again.
    if (life_->CountTakeDame > (life_->isPhase2 ? 1 : 0.5f)) {
        life_->CountTakeDame = 0;
        Gun(life_->isPhase2 ? 3 : 1).Hit(botNet);
    }
    life_->countTimeAttackGun += FrameTime();
    bool isOver = life_->countTimeAttackGun > timeAttackGun;
    Show(gunMuzzle, !life_->isPhase2 && !isOver);
    Show(gunMuzzleLowHP, life_->isPhase2 && !isOver);
    if (!isOver) return;
    life_->countTimeAttackGun = 0;
    rotaTurretSc->ReturnAllPartToBase();
    SetBotMove();
}

// However many of them fall, they count as one kill, with the truck.
void OshkoshMATVMove::SpawmBlue() {
    auto entries = Cargo::Of(botNet, 0);
    for (auto& seat : BotsInCarPos) {
        // A gunner who still lives in his place keeps it; only empty places are filled.
        if (entries.isEmpty() || seat->getBelow<BlueOnATVMove>()) continue;
        auto gunner = Cargo::Spawn(entries.first(), seat->position(), seat.get());
        if (!gunner) continue;
        gunner->Stats()->Type = int(EnemyType::Uncounted);
        gunner->object()->setLocalPosition(Vec3(0));
        gunner->object()->setLocalRotation(NoRotation);
    }
}

Ref<BlueOnATVMove> OshkoshMATVMove::Gunner(int side) const {
    return BotsInCarPos[side]->getBelow<BlueOnATVMove>();
}

void OshkoshMATVMove::StartRotaOnMove() {
    Base::StartRotaOnMove();
    callLater({this, &Self::WatchDoors}, 1);
    const auto& corners = m_Path.corners;
    // The first drive with a corner ahead only sets ReadyHeadUp; the truck rears from the next one
    // on, if that corner lies less than 90 degrees off its nose.
    if (corners.size() > 1 && std::exchange(life_->ReadyHeadUp, true) &&
        angleBetween(object()->forward(), corners[1] - corners[0]) < 90)
        HeadUp();
}

void OshkoshMATVMove::HeadUp() {
    const float lasts = HeadUpOnMove.length();
    life_->isHeadUp = true;
    Tween::cancelAll(*headUpBody);
    // The number runs from 0 to the curve's length in as many seconds, so it can be read as the
    // time on the curve.
    Tween::number(*headUpBody, 0, lasts, lasts, [this](float time) {
        headUpBody->setLocalEulerAngles({HeadUpOnMove.at(time), 0, 0});
    }).whenDone([this] { life_->isHeadUp = false; });
}

// It cannot steer with its front wheels in the air.
void OshkoshMATVMove::Steer() {
    if (life_->isHeadUp)
        RotaWheelY(object()->rotation());
    else
        Base::Steer();
}

void OshkoshMATVMove::WatchDoors() {
    Action<void()> step{this, &Self::CheckAngleAndFireRocket};
    // Added twice, the step would run its clock at double pace.
    if (!IsDead() && (Gunner(0) || Gunner(1)) && !vehicleAction.has(step)) vehicleAction.add(step);
}

void OshkoshMATVMove::CheckAngleAndFireRocket() {
    life_->countTimeBlueFire += FrameTime();
    float toLeft = GetAngleYOfDirAndPoin(*object(), target->position());
    // The target must be abreast, 60 to 120 degrees to either side: at -90 door 0 opens, at 30
    // neither does. In the second phase more than a second must also pass between shots.
    if (std::abs(toLeft) <= 60 || std::abs(toLeft) >= 120 ||
        (life_->isPhase2 && life_->countTimeBlueFire <= 1))
        return;
    life_->countTimeBlueFire = 0;
    startRoutine(SetBotDoorFire(toLeft < 0 ? 0 : 1));
    // In the first phase one shot per drive is enough, so the step takes itself off.
    if (!life_->isPhase2) vehicleAction.remove({this, &Self::CheckAngleAndFireRocket});
}

Routine OshkoshMATVMove::SetBotDoorFire(int side) {
    Tween::localRotation(*DoorTrans[side], {0, side == 0 ? -120.f : 120.f, 0}, 0.3f);
    // The door needs 0.3 seconds to swing open. The gunner is looked up only after the wait, as he
    // may have fallen by then.
    co_await seconds(0.4f);
    if (auto gunner = Gunner(side)) gunner->SpawmBazoka();
    co_await seconds(1);
    for (auto& door : DoorTrans) Tween::localRotation(*door, Vec3(0), 0.5f);
}

void OshkoshMATVMove::BreakDoorOnLowHeal() {
    for (int side = 0; side < DoorTrans.size(); ++side) {
        // CheckHp calls this again and again below half health; a door already hidden must not
        // blow off twice.
        if (!DoorTrans[side]->isSelfActive()) continue;
        Hide(DoorTrans[side]);
        SpawnHarmlessExplosion(explosionSource, DoorTrans[side]->position());
        DoorAnim[side]->Throw();
    }
}

void OshkoshMATVMove::OnDead(bool byGun) {
    Base::OnDead(byGun);
    Hide(gunMuzzleLowHP);
    for (int side : {0, 1})
        if (auto gunner = Gunner(side)) ForceKill(gunner->botNet, true);

    const auto entries = Cargo::Of(botNet, 0);
    // The second entry is the rider. Once spawned he leaves the list, so Credit gets the others
    // without him.
    const auto rider = entries.size() > 1 ? SpawmRambo(entries[1]) : std::nullopt;
    if (rider) entries.removeAt(1);
    Cargo::Credit(entries);
    startRoutine(MoveRamboOnMap(rider));
}

Routine OshkoshMATVMove::MoveRamboOnMap(std::optional<Rider> rider) {
    co_await seconds(2);
    if (rider) SetDownBehind(*rider, object()->position(), 5);
}

void OshkoshMATVEffect::CheckHp() {
    Base::CheckHp();
    // Checked after the base has run, so a car that is dead by then does not shed its doors here.
    if (!IsDead() && HealthShare() <= 0.5f) moveScript->BreakDoorOnLowHeal();
}

void OshkoshMATVEffect::MoveScriptDead(bool byGun) {
    Base::MoveScriptDead(byGun);
    startRoutine(BurnOut());
}

Routine OshkoshMATVEffect::BurnOut() {
    co_await seconds(1);
    Show(flareUp);
    co_await seconds(6);
    Detonation{.effect = explosionObject, .place = object()->position(), .unitsOwn = true}.ExplodeAs(botNet);
    // The last blast comes seven seconds after death, and the burnt-out wreck is shown before the
    // old one is hidden.
    Show(burntOut);
    Hide(StageObject(Destroyed));
}

}
