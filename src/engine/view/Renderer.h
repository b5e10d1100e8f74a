#pragma once
#include "engine/draw/Color.h"
#include "engine/motion/Look.h"
#include "engine/motion/Name.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Sprite;
class Stage;

// The base of all that is seen in the scene. Its material has values that game code sets by name. These
// change what is drawn:
//     _Color, _TintColor   colours that multiply with its own; their opacity too
//     _ShadowColor         without opacity it throws no shadow
//     _Glow                how much it shines by itself
//     _Run                 how far the tracks of a model have run, in links
//     _Turn                how much further the left one has
class Renderer : public Component, public HasColor, public HasOpacity {
    COMPONENT(Renderer, Component);

public:
    void setNumber(Name name, float value) { set(name, Vec4(value)); }
    void setColor(Name name, Color c) { set(name, {c.r, c.g, c.b, c.a}); }
    void setOffset(Name name, Vec2 offset) { set(name, {offset, 0, 0}); }
    void setPicture(Name name, Ref<Sprite> picture);
    float number(Name name, float otherwise = 0) const;
    Color color(Name name) const;  // white if it was never set
    Vec2 offset(Name name) const;
    Ref<Sprite> picture(Name name) const;

    Color color() const override { return color("_Color"); }
    void setColor(Color color) override { setColor("_Color", color); }
    float opacity() const override { return color().a; }
    void setOpacity(float opacity) override;

    // Called each time it comes into some camera's view.
    std::vector<Action<void()>> cameIntoView;

    virtual void show(Stage& stage) {}
    struct Ball {
        Vec3 middle;
        float radius;
    };
    virtual Ball bounds() const;  // in the world

    void onActivated() override;
    void onDeactivated() override;

protected:
    Color tint() const { return color("_Color") * color("_TintColor"); }

private:
    friend class Scenery;
    struct Value {
        int name;
        Vec4 value;
        Ref<Sprite> picture;
    };
    Value* find(Name name);
    const Value* find(Name name) const;
    Value& have(Name name);
    void set(Name name, Vec4 value) { have(name).value = value; }

    std::vector<Value> values_;
    bool inView_ = false;
};

}
