/*
 * Turns the weapon's Fired message into recoil, moving barrels and belts, flashes, cases, heat and
 * a gauge. OnFired sets these going and resets the shot clock; onLateFrame then carries them
 * forward and writes the poses. Springs, slides and cases keep their own state between frames,
 * while ammunition and firing rate are read from the LocalWeapon on the same object, which must
 * exist. The telescopic sight works apart from this and swaps the gun's body for a tube.
 */
#include "battle/weapon/WeaponRig.h"
#include "battle/weapon/LocalWeapon.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"

namespace game {

REGISTER_COMPONENT(WeaponRig, OPERATION(PlayHandling));
REGISTER_COMPONENT(TelescopicSight);

namespace {

constexpr float Damping = 0.6f;  // of what would keep a spring from swinging through

}

// Half of it at once, so that even a single slow frame shows the blow.
void WeaponRig::Spring::Push(Vec3 peak, float stiffness) {
    // From rest at a stiffness of 34, the swing tops out at about 0.85 of the peak some 0.023
    // seconds later.
    at += peak * 0.5f;
    speed += peak * stiffness;
}

void WeaponRig::Spring::Advance(float seconds, float stiffness) {
    // The exact solution of a damped spring, not a sum of small steps: two advances of 10 ms end
    // where one of 20 ms does. Stiffness must be above 0, since swing divides below.
    float decay = Damping * stiffness, swing = stiffness * std::sqrt(1 - Damping * Damping);
    float fade = std::exp(-decay * seconds), c = std::cos(swing * seconds), s = std::sin(swing * seconds);
    Vec3 across = (speed + at * decay) / swing, next = (at * c + across * s) * fade;
    // Needs the old position as well as the new one, so at is replaced last.
    speed = (across * c - at * s) * (fade * swing) - next * decay;
    at = next;
}

float WeaponRig::Chance(float from, float to) { return std::uniform_real_distribution(from, to)(chance_); }

void WeaponRig::onCreated() {
    weapon_ = object()->get<LocalWeapon>();
    weapon_->Fired->AddListener({this, &WeaponRig::OnFired});
    // The places found now are the rest that later movement is measured from.
    for (auto [named, kept] : {std::pair{slides, &slides_}, {belts, &belts_}})
        for (int i = 0; named && i < named.size(); ++i)
            kept->push_back({named[i], named[i]->localPosition()});
    HideFlashes();
}

void WeaponRig::onDeactivated() { HideFlashes(); }

void WeaponRig::PlayHandling(Text sound) {
    weapon_->myAudioSource->playOnce(resources().load<SoundClip>(sound.str()));
}

// ---- a shot

bool WeaponRig::IsItsTurn(int barrel, int count) const {
    int together = weapon_->projectileCount;
    // With 4 barrels and 2 bullets a shot, shot 0 takes barrels 0 and 1, shot 1 takes 2 and 3, and
    // shot 2 starts over.
    return !inTurn || count <= together || barrel / together == shots_ % (count / together);
}

void WeaponRig::OnFired() {
    float firmness = weapon_->aimClick ? 0.45f : 1;  // at the eye it is held tighter
    place_.Push(Vec3(Chance(-0.08f, 0.08f), 0, -Chance(0.8f, 1.1f)) * (kickBack * firmness), stiffness);
    turn_.Push(Vec3(-kickUp * Chance(0.6f, 1.2f), shake * Chance(-0.5f, 0.5f), shake * Chance(-1, 1)) *
                   firmness,
               stiffness);
    for (int i = 0; i < int(slides_.size()); ++i)
        if (IsItsTurn(i, int(slides_.size()))) slides_[size_t(i)].out = 1;
    for (auto& belt : belts_) belt.out = 1;
    // Clears the flashes of the last shot, which may have come from other barrels.
    HideFlashes();
    for (int i = 0; flashes && i < flashes.size(); ++i)
        if (IsItsTurn(i, flashes.size())) Flash(*flashes[i]);
    // While the body is hidden no cases fly, as they would come out of nothing.
    for (int i = 0; ports && casing && body->isActive() && i < ports.size(); ++i)
        if (IsItsTurn(i, ports.size())) Eject(*ports[i]);
    if (weapon_->currentAmmo < 1 && lastRoundSound) SoundLastRound();

    // A shot adds its share of secondsToHeat: at 10 shots a second and 3 seconds it is 1/30, so 3
    // seconds of steady fire reach the full 1.
    heat_ = std::min(heat_ + 1 / (weapon_->firingRate * secondsToHeat), 1.f);
    // Counted after slides, flashes and ports have asked IsItsTurn, so that they agree on the
    // barrel.
    ++shots_;
    sinceShot_ = 0;
    isFresh_ = true;
}

// A machine gun sounds its last round by the end of its burst; one without such a sound would be silent.
void WeaponRig::SoundLastRound() {
    auto& shots = *weapon_->fireAudioSource;
    if (shots.clip == weapon_->fireSound) shots.play();
    shots.playOnce(lastRoundSound);
}

void WeaponRig::Flash(SceneObject& flash) {
    float size = Chance(0.75f, 1.2f) * (weapon_->aimClick ? 0.55f : 1);  // the target must stay in sight
    flash.setLocalScale({size, size, Chance(0.8f, 1.4f)});
    flash.setLocalEulerAngles({0, 0, Chance(-flashRoll, flashRoll)});
    flash.setActive(true);
}

void WeaponRig::HideFlashes() {
    for (int i = 0; flashes && i < flashes.size(); ++i)
        if (flashes[i]) flashes[i]->setActive(false);
}

// They fly in the weapon's own space: over so short a way nobody sees that they turn with the view.
void WeaponRig::Eject(const SceneObject& port) {
    // A ring of 12 made as needed. With a life of 0.6 seconds, more than 20 cases a second take
    // back the oldest while it still flies.
    Case& thrown = cases_[size_t(casesThrown_++) % cases_.size()];
    if (!thrown.object) {
        thrown.object = instantiate(casing, object());
        thrown.object->setLayer(object()->layer());
    }
    thrown.object->setPosition(port.position());
    thrown.object->setLocalRotation(NoRotation);
    thrown.object->setActive(true);
    thrown.speed = object()->directionToLocal(port.right()) * Chance(1.3f, 1.9f) +
                   Vec3(0, Chance(0.7f, 1.3f), Chance(-0.7f, -0.1f));
    thrown.spin = {Chance(-500, 500), Chance(500, 1200), 0};
    thrown.age = 0;
}

// ---- a frame

void WeaponRig::onLateFrame() {
    float seconds = world().frameTime();
    // The first frame after a shot counts as no time, so flash and slides are drawn once at their
    // full extent.
    float passed = std::exchange(isFresh_, false) ? 0 : seconds;  // for what the shot has set going
    sinceShot_ += passed;
    // Also goes dark a frame before the next shot is due, or quick fire would look like one steady
    // light. At 25 shots a second and 60 frames, that is after 0.033 seconds instead of 0.045.
    if (sinceShot_ > flashTime || (passed > 0 && sinceShot_ + seconds > 1 / weapon_->firingRate))
        HideFlashes();
    // The factors multiply to the same size at any frame rate: about 37% after flashTime.
    for (int i = 0; flashes && passed > 0 && i < flashes.size(); ++i)
        if (flashes[i]->isSelfActive())
            flashes[i]->setLocalScale(flashes[i]->localScale() * std::exp(-passed / flashTime));
    place_.Advance(seconds, stiffness);
    turn_.Advance(seconds, stiffness);
    body->setLocalPosition(place_.at);
    body->setLocalEulerAngles(turn_.at);
    MoveSlides(slides_, -Forward * slideWay, passed);
    MoveSlides(belts_, -Right * link, passed);
    MoveCases(seconds);
    ShowHeat(seconds);
    ShowGauge();
}

// The parts are back at rest before their next turn.
void WeaponRig::MoveSlides(std::vector<Slide>& parts, Vec3 way, float seconds) {
    // At 10 shots a second the rate is 12, so a part is home after 0.083 seconds of the 0.1 it
    // has. Slow guns still take no more than a sixth of a second.
    float rate = std::max(weapon_->firingRate * 1.2f, 6.f);
    for (auto& slide : parts) {
        if (slide.out == 0) continue;
        slide.out = moveToward(slide.out, 0, rate * seconds);
        // The way is given in the part's own axes, and its rotation brings it into those of its
        // parent.
        slide.part->setLocalPosition(slide.rest + slide.part->localRotation() * way * slide.out);
    }
}

void WeaponRig::MoveCases(float seconds) {
    constexpr float Life = 0.6f, Fall = 8;
    for (auto& thrown : cases_) {
        if (!thrown.object || !thrown.object->isSelfActive()) continue;
        thrown.speed.y -= Fall * seconds;
        thrown.object->setLocalPosition(thrown.object->localPosition() + thrown.speed * seconds);
        thrown.object->rotate(thrown.spin * seconds);
        if ((thrown.age += seconds) > Life) thrown.object->setActive(false);
    }
}

void WeaponRig::ShowHeat(float seconds) {
    constexpr float Rest = 0.35f, Cooling = 0.25f, Smoking = 0.25f;
    bool rests = sinceShot_ > Rest;
    // From full heat this takes 3 seconds to fall to the smoking limit, and 1 more to reach 0.
    if (rests) heat_ = moveToward(heat_, 0, Cooling * seconds);
    if (!smoke) return;
    if (rests && heat_ > Smoking)
        smoke->play();
    else
        smoke->stop();
}

void WeaponRig::ShowGauge() {
    if (!gauge) return;
    // Rounds up, so that a last round still shows: 1 of 30 on a gauge of 5 gives 34 / 30 = 1, and
    // none gives 29 / 30 = 0.
    int lit = (weapon_->currentAmmo * gauge.size() + weapon_->clipSize - 1) / std::max(weapon_->clipSize, 1);
    for (int i = 0; i < gauge.size(); ++i) gauge[i]->setActive(i < lit);
}

// ---- the sight

void TelescopicSight::onLateFrame() { LookThrough(LocalWeapon::newField < below); }

// Tube and body swap places; deactivation calls this with false, so the gun is not left hidden.
void TelescopicSight::LookThrough(bool on) {
    if (tube) tube->setActive(on);
    if (body) body->setActive(!on);
}

}
