/*
 * Drops a puff whenever its object has gone far enough and shows the effect at each, aged from the
 * moment it was dropped.
 */
#include "engine/view/EffectTrail.h"
#include "engine/draw/Stage.h"
#include "engine/scene/World.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(EffectTrail);

void EffectTrail::onLateFrame() {
    Vec3 now = object()->position();
    if (puffs_.empty()) puffs_.push_back({now, world().time(), 0});
    for (;;) {
        Puff last = puffs_.back();
        // With the defaults the gaps are 1, 1.03 and about 1.06 metres. A fast object may need
        // several puffs in one frame; a gap of 0 would keep the loop from ending.
        float gap = step + last.way * growth;
        if (gap <= 0 || distance(last.at, now) < gap) return;
        puffs_.push_back({moveToward(last.at, now, gap), world().time(), last.way + gap});
    }
}

void EffectTrail::onDeactivated() {
    Renderer::onDeactivated();
    puffs_.clear();
}

void EffectTrail::show(Stage& stage) {
    auto* effects = Scenery::get().effects;
    auto* shown = effects && effect ? effects->find(effect.view()) : nullptr;
    for (size_t i = 1; shown && i < puffs_.size(); ++i) {
        Effect::Moment moment;
        moment.at = puffs_[i].at;
        moment.age = world().time() - puffs_[i].time;
        moment.scale = size * (1 + puffs_[i].way * growth / step);
        // Made from the index, so a puff keeps its look from frame to frame.
        moment.seed = uint32_t(i) * 7919u;
        moment.tint = tint();
        if (shown->alive(moment.age)) stage.add(*shown, moment);
    }
}

}
