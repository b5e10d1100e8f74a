/*
 * Runs a named effect on a clock of its own and gives it to the stage, or paints it flat where the
 * object belongs to a canvas. No particles are kept between frames: moment() derives an age from
 * the noted start and stop, and the effect works out its particles from that and the seed. A start
 * or stop below 0 means that there was none.
 */
#include "engine/view/ParticleSystem.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Stage.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(ParticleSystem);
REGISTER_COMPONENT(ParticleWidget);

void ParticleSystem::setEffect(Text name) {
    effect_ = std::move(name);
    // Forgets the start, so the new effect waits for play() instead of appearing in the middle.
    clear();
}

const Effect* ParticleSystem::found() const {
    auto* effects = Scenery::get().effects;
    return effects && effect_ ? effects->find(effect_.view()) : nullptr;
}
Effect::Main ParticleSystem::own() const {
    auto* effect = found();
    return effect ? effect->main() : Effect::Main{};
}
double ParticleSystem::now() const {
    return (realTime ? world().realTime() : world().exactTime()) * pace_ + paceShift_;
}

// The shift takes up the jump: at time 10 and pace 1 now() is 10; pace 2 would make it 20, so the
// shift becomes -10 and the clock goes on from 10, twice as fast.
void ParticleSystem::setPace(float pace) {
    double before = now();
    pace_ = pace;
    paceShift_ += before - now();
}

template <class F> void ParticleSystem::withThoseBelow(F&& act) {
    for (auto& system : object()->getAllBelow<ParticleSystem>(true)) act(*system);
}

void ParticleSystem::play() {
    withThoseBelow([](ParticleSystem& p) {
        // One that still plays goes on undisturbed; the others start from the beginning with a new
        // seed.
        if (p.isPlaying()) return;
        p.startedAt_ = p.now();
        p.stoppedAt_ = p.lastShown_ = -1;
        p.seed_ = uint32_t(lookRandom().next());
    });
}
void ParticleSystem::stop() {
    withThoseBelow([](ParticleSystem& p) {
        // A second stop() changes nothing, as a stopped system no longer plays.
        if (p.isPlaying()) p.stoppedAt_ = p.now();
    });
}
void ParticleSystem::clear() {
    withThoseBelow([](ParticleSystem& p) { p.startedAt_ = -1; });
}

Effect::Moment ParticleSystem::moment() const {
    Effect::Moment m;
    m.age = float(now() - startedAt_);
    if (stoppedAt_ >= 0) m.stopped = float(stoppedAt_ - startedAt_);
    // The earlier end counts: started at 5 and stopped at 8 with a duration of 2, it ends at age
    // 2, not 3.
    if (duration > 0) m.stopped = std::min(m.stopped, duration);
    m.seed = seed_;
    m.tint = tint();
    m.amount = amount_;
    m.speed = speed_;
    m.life = life_;
    return m;
}

bool ParticleSystem::isPlaying() const {
    auto* effect = found();
    if (startedAt_ < 0 || !effect) return false;
    auto m = moment();
    return m.age < m.stopped && (effect->endless() || m.age < effect->length());
}

// Unlike isPlaying(), this stays true after the stop while particles are left, and it asks the
// systems below, too.
bool ParticleSystem::isAlive() const {
    for (auto& system : object()->getAllBelow<ParticleSystem>()) {
        auto* effect = system->found();
        if (system->startedAt_ < 0 || !effect) continue;
        auto m = system->moment();
        if (effect->alive(m.age, m.stopped, m.life)) return true;
    }
    return false;
}

void ParticleSystem::onActivated() {
    Renderer::onActivated();
    // The widget is what the canvas draws; it passes the call on to draw() here.
    if (object()->placer()) object()->getOrAdd<ParticleWidget>();
    if (playsOnStart) play();
}
void ParticleSystem::onDeactivated() {
    Renderer::onDeactivated();
    startedAt_ = -1;
}

void ParticleSystem::show(Stage& stage) {
    auto* effect = found();
    if (startedAt_ < 0 || !effect || object()->placer()) return;  // widgets are drawn by their canvas
    auto m = moment();
    // Begun while time stands still, it waits unseen: an explosion would hang there as its first flash.
    if (m.age == 0 && !realTime && world().timeScale() == 0) return;
    Vec3 scale = object()->scale();
    m.at = object()->position();
    // The effect takes one number, so the axes are averaged: 1, 1, 4 gives 2.
    m.scale = (std::abs(scale.x) + std::abs(scale.y) + std::abs(scale.z)) / 3;
    m.ahead = object()->forward();
    // Pooled effects begin before they are placed: only what moves while it is seen leaves a trail.
    if (lastShown_ < 0)
        motion_ = Vec3(0);
    else if (now() > lastShown_)
        motion_ = (m.at - lastPlace_) / float(now() - lastShown_);
    // Shown again at the same now(), neither branch above applies: motion_ is kept and nothing is
    // divided by 0.
    lastShown_ = now();
    lastPlace_ = m.at;
    m.motion = motion_;
    stage.add(*effect, m);
}

void ParticleWidget::draw(Painter& painter, const Showing&) {
    if (auto system = object()->get<ParticleSystem>(); system && system->isRunning()) system->draw(painter);
}

// Flat and soft: each particle is a spot of light or smoke of its colour.
void ParticleSystem::draw(Painter& painter) {
    auto* effect = found();
    if (startedAt_ < 0 || !effect) return;
    auto m = moment();
    // Turns metres into units of the canvas. The place is left unset, so particles lie around the
    // widget's own origin.
    m.scale = UnitsPerMetre;
    std::vector<Particle> particles;
    std::vector<ParticleLight> lights;
    // The lights are collected because the call wants them, and are then dropped.
    effect->show(m, particles, lights);
    static const Style spot = [] {
        Style s;
        s.form = Style::Form::Light;
        s.top = s.bottom = Color{};
        return s;
    }();
    for (auto& p : particles) {
        Vec2 at(p.at);
        float fade = 1 - p.age;
        // Fire goes from yellow to red: at age .5 its colour is multiplied by .95, .525, .2, and
        // it is half faded.
        if (p.look == Particle::Kind::Fire) p.color = p.color * mix({1, .8f, .35f}, {.9f, .25f, .05f}, p.age);
        if (p.look == Particle::Kind::Streak)
            painter.line(std::array{at, at + Vec2(p.along)}, p.size * 2, p.color.faded(fade));
        else
            painter.shape(spot, {at.x - p.size, at.y - p.size, p.size * 2, p.size * 2}, p.color.faded(fade));
    }
}

}
