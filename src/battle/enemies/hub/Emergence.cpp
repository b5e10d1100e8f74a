#include "battle/enemies/hub/Emergence.h"
#include "battle/enemies/shared/TUtilities.h"
#include "engine/scene/World.h"
#include "engine/view/ModelRenderer.h"
#include "framework/scene/Layers.h"

namespace game {

REGISTER_COMPONENT(Emergence);

void Emergence::Begin() {
    age_ = 0;
    Show(0);
}

// Late, because boats and aircraft go from their house to their real start by themselves.
void Emergence::onLateFrame() {
    if (!age_) return;
    if (*age_ == 0) RaiseDust();
    *age_ += world().realFrameTime();  // a lesson stops time to show those who have just come
    Show(std::min(*age_ / duration, 1.f));
    if (*age_ >= duration) age_.reset();
}

void Emergence::onDeactivated() {
    if (std::exchange(age_, std::nullopt)) Show(1);
}

void Emergence::RaiseDust() const {
    constexpr float Reach = 1.5f;
    auto ground = TUtilities::GroundBelow(object()->position() + Up * Reach, 2 * Reach, 1 << Layers::Default);
    if (ground && ground->y > 0) TUtilities::ShowEffect(dust, *ground);
}

// Riders get on and off meanwhile.
void Emergence::Show(float opacity) {
    auto tint = [this](float alpha) {
        for (auto& model : faded_)
            if (model) model->setColor("_TintColor", Color{1, 1, 1, alpha});
    };
    tint(1);
    faded_ = opacity < 1 ? object()->getAllBelow<ModelRenderer>(true) : List<Ref<ModelRenderer>>::empty();
    tint(opacity);
}

}
