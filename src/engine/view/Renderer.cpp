/*
 * Keeps the named material values of a thing in the scene in a small list, searched from the
 * front, and lists the renderer with the Scenery while it is active. Reading a name that was never
 * set gives a default and adds nothing; writing one adds an entry first.
 */
#include "engine/view/Renderer.h"
#include "engine/ui/Sprite.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Renderer);

void Renderer::onActivated() { Scenery::get().renderers.add(*this); }
void Renderer::onDeactivated() {
    Scenery::get().renderers.remove(*this);
    // So that it counts as coming into view again after its next activation.
    inView_ = false;
}

Renderer::Value* Renderer::find(Name name) {
    for (auto& v : values_)
        if (v.name == name.id) return &v;
    return nullptr;
}
const Renderer::Value* Renderer::find(Name name) const { return const_cast<Renderer*>(this)->find(name); }

Renderer::Value& Renderer::have(Name name) {
    if (auto* v = find(name)) return *v;
    // The new entry is all zero, so a name given just a picture no longer reads as the default
    // colour. The returned reference holds until the next new name, since the list may move as it
    // grows.
    values_.push_back({name.id, Vec4(0), nullptr});
    return values_.back();
}

float Renderer::number(Name name, float otherwise) const {
    auto* v = find(name);
    return v ? v->value.x : otherwise;
}
Color Renderer::color(Name name) const {
    auto* v = find(name);
    return v ? Color{v->value.x, v->value.y, v->value.z, v->value.w} : Color{};
}
Vec2 Renderer::offset(Name name) const {
    auto* v = find(name);
    return v ? Vec2(v->value) : Vec2(0);
}
Ref<Sprite> Renderer::picture(Name name) const {
    auto* v = find(name);
    return v ? v->picture : nullptr;
}
void Renderer::setPicture(Name name, Ref<Sprite> picture) { have(name).picture = std::move(picture); }

void Renderer::setOpacity(float opacity) {
    Color c = color();
    c.a = opacity;
    setColor(c);
}

Renderer::Ball Renderer::bounds() const { return {object()->position(), 0.5f}; }

}
