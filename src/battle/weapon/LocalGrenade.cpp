/*
 * Works out the arc of a throw, shows it as a band with a marker at its end, and launches a
 * projectile. LocalGrenade simulates from the camera in its frame step, keeps the points, and
 * takes both the picture and the launch velocity from them. LocalPathPreview draws an arc to a
 * target and computes each launch anew from its own fields. Both hand their points to a
 * ThrowPreview, which owns the two shown objects.
 */
#include "battle/weapon/LocalGrenade.h"
#include "battle/weapon/Grenade.h"
#include "config/model/Ammunition.h"
#include "config/model/Skills.h"
#include "engine/scene/World.h"
#include "engine/view/LineRenderer.h"
#include "framework/pool/ObjectPool.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(PathPreview);
REGISTER_COMPONENT(LocalGrenade);
REGISTER_COMPONENT(LocalPathPreview, OPERATION(Fire_Bomb));

// ---- what is shown

void PathPreview::onLateFrame() {
    auto band = object()->getOrAdd<LineRenderer>();
    band->startWidth = band->endWidth = Width;
    band->fadeIn = Fade;
    // A shorter path would otherwise keep the last points of a longer one before it.
    if (band->points) band->points.clear();
    for (int i = 0; i < int(Points.size()); ++i) band->setPoint(i, Points[size_t(i)]);
}

void ThrowPreview::Show(std::span<const Vec3> path, const Ref<SceneObject>& markerTemplate,
                        const Ref<SceneObject>& lineTemplate) {
    constexpr float FullSizeAt = 30;  // metres; further away it grows, to stay visible
    // Activation happens at creation alone, so a call in each frame does not undo SetShown(false).
    // Without a template that half stays null and is left out.
    for (auto [shown, original] : {std::pair{&marker, markerTemplate}, {&line, lineTemplate}})
        if (!*shown && original) (*shown = instantiate(original))->setActive(true);
    if (marker) {
        marker->setPosition(path.back());
        // A throw of 15 metres gives 0.5, one of 60 gives 2. Both ends are read, so the path must
        // hold a point.
        marker->setLocalScale(Vec3(distance(path.front(), path.back()) / FullSizeAt));
    }
    if (!line) return;
    line->setPosition(path.front());
    if (auto band = line->get<PathPreview>()) band->Points.assign(path.begin(), path.end());
}

void ThrowPreview::SetShown(bool shown) {
    if (marker) marker->setActive(shown);
    if (line) line->setActive(shown);
}

void ThrowPreview::Destroy() {
    if (marker) destroy(std::exchange(marker, nullptr));
    if (line) destroy(std::exchange(line, nullptr));
}

// ---- the weapon

void LocalGrenade::onFrame() {
    Base::onFrame();
    if (!ammoAttribute || !mainCamera) return;
    Simulate();
    preview.Show({_grenadePath.data(), size_t(pathLength_)}, ExplosionPreview, PathPreview);
}

void LocalGrenade::onDeactivated() {
    Base::onDeactivated();
    preview.Destroy();
    // Zero stands for no path yet: a throw that comes before the next frame then simulates its
    // own.
    pathLength_ = 0;
}

// Needs ammoAttribute and mainCamera, which onFrame checks first. An angle of 0 in the ammunition
// leaves the field as it was. With the defaults, a view 20 degrees up throws at 50, while one at
// 70 would reach 100 and is cut to 90.
void LocalGrenade::Simulate() {
    if (ammoAttribute->ThrowAngleOffset != 0) ThrowAngleOffset = ammoAttribute->ThrowAngleOffset;
    if (ammoAttribute->MaxThrowAngle != 0) MaxThrowAngle = ammoAttribute->MaxThrowAngle;
    Vec3 view = mainCamera->object()->forward();
    float elevation = std::min(Util::Elevation(view) + ThrowAngleOffset, MaxThrowAngle);
    pathLength_ = SimulateThrow(Util::HorizontalAngle(view), elevation, false);
}

// Along the path that the player saw, if there was one yet.
void LocalGrenade::ThrowGrenade(const Ref<Grenade>& grenade) {
    if (pathLength_ == 0) Simulate();
    // A single point has no direction, so the grenade then starts without speed.
    Vec3 velocity =
        pathLength_ < 2 ? Vec3(0) : GrenadePath::LaunchVelocity(_grenadePath, ammoAttribute->Step);
    grenade->Activate(0);
    grenade->Fly(_grenadePath[0], velocity, ammoAttribute->Gravity, StopFireSound());
}

Routine LocalGrenade::SetReload() {
    SetLens(false);
    preview.SetShown(false);
    co_await Base::SetReload();
    // The base reload has just cleared this flag; it is raised again for one frame while the aim
    // is restored.
    CR_running = true;
    preview.SetShown(true);
    PlayClip(aimClick ? aimAnim : notAimAnim);
    SetLens(aimClick);
    if (uiAimClick) AimClick(true);
    co_await nextFrame();
    CR_running = false;
}

// ---- towards a target

float LocalPathPreview::ElevationOf(Vec3 direction) const {
    return std::min(Util::Elevation(direction) + ThrowAngleOffset, MaxThrowAngle);
}

void LocalPathPreview::onFrame() {
    if (!target) return;
    // An inaccuracy of 2 with (0.5, -1) turns the aim by 1 and -2 degrees. Its elevation alone is
    // used below, so the error changes the steepness of the arc, while the target is passed on as
    // it is.
    Vec3 aim =
        euler(Vec3(insideUnitCircle * inaccuracy, 0)) * normalized(target->position() - object()->position());
    GrenadePath::Points path;
    int length =
        GrenadePath::Calculate(projectilePos->position(), target->position(), ElevationOf(aim), path, Step);
    preview.Show({path.data(), size_t(length)}, ExplosionPreview, PathPreview);
}

void LocalPathPreview::Fire_Bomb() {
    auto pool = ObjectPool::Instance();
    auto bomb = pool && target && projectileSecondary ? pool->PopFromPool(projectileSecondary) : nullptr;
    if (!bomb) return;
    bomb->setPosition(projectilePos->position());
    bomb->setRotation(projectilePos->rotation());
    HandleProjectile(bomb, target->position(), Flight::Bomb, *projectilePos);
}

void LocalPathPreview::HandleProjectile(const Ref<SceneObject>& temp, Vec3 TargetPos, Flight flight,
                                        SceneObject& muzzle) {
    auto grenade = temp->get<Grenade>();
    if (!grenade) return;
    // No weapon supplies ammunition here, so the fields stand in for it. It is handed over before
    // the throw because a straight flight reads its speed from the grenade.
    auto ammunition = make<AmmoAttribute>();
    ammunition->Cooldown = 5;
    ammunition->MaxVelocity = MaxVelocity;
    ammunition->Gravity = Gravity;
    ammunition->Step = Step;
    ammunition->ThrowAngleOffset = ThrowAngleOffset;
    ammunition->MaxThrowAngle = MaxThrowAngle;
    ammunition->Range = Range;
    grenade->SetShooter(false, 1);
    grenade->SetData(ammunition, nullptr);
    grenade->damage = 10;
    ThrowGrenade(*grenade, TargetPos, flight, muzzle);
}

void LocalPathPreview::ThrowGrenade(Grenade& grenade, Vec3 TargetPos, Flight flight, SceneObject& muzzle) {
    constexpr float LobAngle = 15;
    grenade.Activate(0);
    muzzle.lookAt(TargetPos);
    Vec3 start = muzzle.position(), aim = muzzle.forward();
    std::array<Vec3, 2> path{start, start};  // its first step tells the velocity
    switch (flight) {
    case Flight::None:
        return;
    case Flight::Straight:
        return grenade.Fly(start, aim * Grenade::SpeedOf(grenade.ammoAttribute), 0, nullptr);
    case Flight::Grenade:
        GrenadePath::Calculate(start, TargetPos, LobAngle, path, Step);
        break;
    // Unlike the lob, this one gets a direction and a speed instead of the target. By default 200
    // / 165 allows about 1.2 seconds of flight.
    case Flight::Bomb:
        GrenadePath::Calculate(start, Util::HorizontalAngle(aim), ElevationOf(aim), MaxVelocity,
                               {Gravity, Range / MaxVelocity, 0}, path, false, Step);
    }
    grenade.Fly(start, GrenadePath::LaunchVelocity(path, Step), Gravity, nullptr);
}

}
