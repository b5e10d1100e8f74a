/*
 * Gives machines their wrecks, signs of motion and throbbing lamps. A wreck copies the pose of the
 * intact model when it is activated, then moves its flying pieces each frame until they land or
 * sink. Motion is measured from how far the object really got since the last frame, so whatever
 * moves it needs to report nothing. That one measure drives the trail, wheels, tracks and engine
 * pitch.
 */
#include "battle/enemies/shared/MachineLooks.h"
#include "battle/enemies/shared/TUtilities.h"
#include "engine/math/Chance.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/ParticleSystem.h"
#include "framework/scene/Layers.h"

namespace game {

REGISTER_COMPONENT(Wreck);
REGISTER_COMPONENT(MotionSigns);
REGISTER_COMPONENT(Throb);

static float any(float from, float to) { return lookRandom().range(from, to); }

static Vec3 anyWay(float most) { return {any(-most, most), any(-most, most), any(-most, most)}; }

void Wreck::onActivated() {
    // The parts are made anew only for another model. They must exist before Break, which walks
    // through them.
    if (remains->model() != intact->model()) {
        remains->setModel(intact->model());
        remains->makeParts();
    }
    remains->setColor(Color{0.36f, 0.31f, 0.28f, 1});
    flying_.clear();
    SceneObject& hull = *remains->object();
    hull.setActive(true);
    hull.setLocalScale(intact->object()->localScale());
    hull.setPosition(intact->object()->position());
    hull.setRotation(intact->object()->rotation() * euler(anyWay(4)));
    Break(hull, *intact->object());
    // A falling wreck flies as one piece, carried on forwards at 16 metres a second; Break then
    // throws off no parts.
    if (falls)
        flying_.push_back(
            {Ref(object()), object()->forward() * 16.f, Vec3(any(-12, 12), any(-70, 70), any(-12, 12))});
}

// Parts are matched by name, and one without a match is skipped with all below it. The pose is
// taken afresh from the original, so an earlier flight leaves no trace. Each level adds up to 14
// degrees an axis to that of its parent.
void Wreck::Break(SceneObject& whole, const SceneObject& original) {
    for (auto& part : whole.children()) {
        auto was = original.find(part->name().view());
        if (!was) continue;
        part->setLocalPosition(was->localPosition());
        part->setLocalRotation(was->localRotation() * euler(anyWay(14)));
        Break(*part, *was);
        // Thrown up at 8 metres a second, a part rises for half a second and 2 metres under the
        // gravity in Fall.
        if (!falls && looseParts && looseParts.contains(part->name()))
            flying_.push_back({part, Vec3(any(-4, 4), any(7, 12), any(-4, 4)), anyWay(260)});
    }
}

void Wreck::onFrame() {
    std::erase_if(flying_, [this](Flying& flying) { return !Fall(flying); });
}

bool Wreck::Fall(Flying& flying) const {
    constexpr float Gravity = 16, SeaFloor = -6;
    SceneObject& piece = *flying.piece;
    flying.velocity.y -= Gravity * FrameTime();
    Vec3 from = piece.position(), to = from + flying.velocity * FrameTime();
    // The search starts 2 metres above the old height and ends 0.3 below the new one, so a fast
    // piece can't skip the ground. Falling from 10 to 9.5, it looks from 12 down to 9.2.
    auto ground =
        TUtilities::GroundBelow(Vec3(to.x, from.y + 2, to.z), from.y - to.y + 2.3f, 1 << Layers::Default);
    // A piece that still rises can't land, or it would stick to the ground it is thrown from.
    bool lands = ground && flying.velocity.y < 0;
    piece.setPosition(lands ? *ground + Up * 0.3f : to);
    piece.rotate(flying.spin * FrameTime());
    // The sea lies at height 0. The splash needs the crossing itself, so it comes once.
    if (from.y > 0 && to.y <= 0 && !lands && falls) TUtilities::ShowEffect(splash, to);
    if (to.y < SeaFloor && falls) piece.setActive(false);
    return !lands && to.y >= SeaFloor;
}

void MotionSigns::onCreated() {
    if (wheelRadius <= 0) return;
    FindWheels(*object());
    tracked_ = object()->getBelow<ModelRenderer>(true);
}

void MotionSigns::FindWheels(const SceneObject& parent) {
    for (auto& part : parent.children()) {
        auto name = part->name().view();
        // The digit after the W keeps out other parts whose names begin with that letter.
        if (name.size() > 1 && name[0] == 'W' && std::isdigit(name[1])) wheels_.push_back(part);
        FindWheels(*part);
    }
}

void MotionSigns::onFrame() {
    // In the first frame of a life there is no last place, so the way is 0; the zero lastForward
    // likewise gives no turn.
    Vec3 place = object()->position(), last = life_->lastPlace.value_or(place);
    life_->lastPlace = place;
    const Vec3 forward = object()->forward(), lastForward = std::exchange(life_->lastForward, forward);
    float way = distance(place, last);
    // Anything above 150 metres a second counts as a jump, such as 3.1 metres in a frame of 0.02
    // seconds. The last place and direction are already stored, so the next frame measures from
    // the new spot. Leaving at a frame time of 0 also protects the divisions below.
    if (FrameTime() == 0 || way > 150 * FrameTime()) return;  // it was put there

    life_->speed = lerp(life_->speed, way / FrameTime(), 4 * FrameTime());
    if (trail) life_->speed > 2 && !IsDead() ? trail->play() : trail->stop();
    // The way is negative in reverse. The turn is the sine of the angle since the last frame,
    // close to radians when small.
    Roll(dot(place - last, forward), dot(cross(lastForward, forward), Up));
    if (engineSound) Sound(last, place);
}

// What is left of the middle goes further in a turn to the right, and on the spot against the other side.
void MotionSigns::Roll(float way, float turn) {
    if (way == 0 && turn == 0) return;
    for (auto& wheel : wheels_) {
        // With a radius of 0.5, a way of 0.25 metres is half a radian, about 29 degrees.
        float degrees = (way - turn * wheel->localPosition().x) / wheelRadius * RadiansToDegrees;
        // Normalizing stops rounding errors from piling up over many frames.
        wheel->setLocalRotation(glm::normalize(angleAxis(degrees, Right) * wheel->localRotation()));
    }
    constexpr float Link = 0.2f, FromTheMiddle = 1.8f;  // metres
    if (!tracked_) return;
    // The shader numbers count links: one metre adds 5 to _Run.
    tracked_->setNumber("_Run", tracked_->number("_Run") + way / Link);
    tracked_->setNumber("_Turn", tracked_->number("_Turn") + turn * FromTheMiddle / Link);
}

void MotionSigns::Sound(Vec3 last, Vec3 place) {
    engineSound->mute = IsDead();
    constexpr float SpeedOfSound = 340;
    auto player = TUtilities::Player();
    // Both distances use the player's present position, so only the machine's own movement changes
    // the pitch.
    float nearer = player ? distance(last, player->position()) - distance(place, player->position()) : 0;
    life_->approach = lerp(life_->approach, nearer / FrameTime(), 8 * FrameTime());
    // At 10 metres a second the default pitch is 0.8 + 0.4 = 1.2. Coming nearer at 34 with a full
    // share raises it by a tenth, to 1.32.
    engineSound->pitch =
        (idlePitch + life_->speed * pitchBySpeed) * (1 + dopplerShare * life_->approach / SpeedOfSound);
}

void Throb::onCreated() { lamp_ = object()->get<ModelRenderer>(); }

void Throb::onFrame() {
    // The glow swings between 0 and 0.4, once in each period.
    lamp_->setNumber("_Glow", 0.2f + 0.2f * std::sin(World::get().time() / period * 360 * DegreesToRadians));
}

}
