#pragma once
#include "engine/draw/Effect.h"
#include "engine/ui/Graphic.h"
#include "engine/view/Renderer.h"

namespace engine {

// Plays an effect of content: smoke, fire, sparks. Below a canvas it is drawn among the widgets, where a
// metre of the effect is a hundred units; elsewhere it stands in the scene. It runs its time whether anybody
// looks or not. What is asked of it goes for the particle systems below its object too.
class ParticleSystem : public Renderer {
    COMPONENT(ParticleSystem, Renderer);
    FIELD(duration, float);  // seconds after which it stops by itself; 0: as the effect does
    FIELD(realTime, bool);   // goes on while game time is slowed or stands
    FIELD_WITH(playsOnStart, true, bool);

public:
    const Text& effect() const { return effect_; }

    void play();   // from the start, unless it plays
    void stop();   // makes no new particles; those that are there live on
    void clear();  // takes those away too
    bool isPlaying() const;
    bool isAlive() const;  // whether anything of it, or below it, is still to come or to be seen

    // Figures of its main burst, as the effect says until they are set: particles a second, metres a second,
    // seconds.
    float rate() const { return own().rate * amount_; }
    float startSpeed() const { return own().speed * speed_; }
    float lifetime() const { return own().life * life_; }
    void setRate(float rate) { amount_ = ratio(rate, own().rate); }
    void setStartSpeed(float speed) { speed_ = ratio(speed, own().speed); }
    void setLifetime(float seconds) { life_ = ratio(seconds, own().life); }

    // Its own time runs at this share of the clock from now on.
    void setPace(float pace);

    void show(Stage& stage) override;
    void draw(Painter& painter);  // among widgets

    void onActivated() override;
    void onDeactivated() override;

private:
    PRIVATE_FIELD(effect_, Text);
    PRIVATE_FIELD_WITH(amount_, 1, float);  // against what the effect says, as the next two
    PRIVATE_FIELD_WITH(speed_, 1, float);
    PRIVATE_FIELD_WITH(life_, 1, float);

    static constexpr float UnitsPerMetre = 100;

    static float ratio(float wanted, float own) { return own > 0 ? wanted / own : 1; }
    template <class F> void withThoseBelow(F&& act);
    const Effect* found() const;
    Effect::Main own() const;
    double now() const;
    Effect::Moment moment() const;

    double startedAt_ = -1, stoppedAt_ = -1;  // below 0: not
    uint32_t seed_ = 0;
    Vec3 lastPlace_{0}, motion_{0};
    double lastShown_ = -1;  // below 0: not since it began
    float pace_ = 1;
    double paceShift_ = 0;  // keeps its time from jumping when the pace changes

public:
    // ---- not used by the game
    void setEffect(Text name);
};

// What stands for it on a canvas; it comes by itself.
class ParticleWidget : public Graphic {
    COMPONENT(ParticleWidget, Graphic);

public:
    ParticleWidget() { setCatchesPointer(false); }
    void draw(Painter& painter, const Showing& look) override;
};

}
