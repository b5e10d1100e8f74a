/*
 * Shows a model and lets its parts follow scene objects. Whatever needs the model asks shape(),
 * which seeks it once for each name set and then has findParts() match objects to parts. show()
 * turns these objects into a pose in the model's own space, while parts without one stay at rest
 * on their parents.
 */
#include "engine/view/ModelRenderer.h"
#include "engine/draw/Model.h"
#include "engine/draw/Stage.h"
#include "engine/scene/World.h"
#include "engine/view/Scenery.h"
#include <glm/gtx/matrix_decompose.hpp>

namespace engine {

REGISTER_COMPONENT(ModelRenderer);

static glm::mat4 matrix(const SceneObject& o) {
    glm::mat4 m = glm::mat4_cast(o.rotation());
    Vec3 scale = o.scale();
    // Scaling the columns makes the scale act before the turn.
    for (int k = 0; k < 3; ++k) m[k] *= scale[k];
    m[3] = Vec4(o.position(), 1);
    return m;
}

void ModelRenderer::setModel(Text name) {
    model_ = std::move(name);
    // objects_ still holds the old parts after this. Its users call shape() first, which fills it
    // anew or returns null, and on null they stop.
    shape_ = nullptr;
    sought_ = false;
}

const Model* ModelRenderer::shape() const {
    auto* models = Scenery::get().models;
    // Without models or a name nothing is marked as sought, so a later call tries again; a name
    // that was not found is not sought twice.
    if (!sought_ && models && model_) {
        sought_ = true;
        shape_ = models->find(model_.view());
        if (shape_) findParts();
    }
    return shape_.get();
}

// A part whose parent has no object may still have one, below the nearest that does.
void ModelRenderer::findParts() const {
    objects_.assign(shape_->parts().size(), nullptr);
    bool any = false;
    // The object itself stands for part 0, whose entry stays null. Parents must come before their
    // children in parts(), since holders are looked up among the entries already filled; show()
    // needs the same order for its poses.
    for (size_t i = 1; i < objects_.size(); ++i) {
        auto& part = shape_->parts()[i];
        if (part.name.empty()) continue;
        int above = part.parent;
        while (above > 0 && !objects_[size_t(above)]) above = shape_->parts()[size_t(above)].parent;
        auto& holder = above > 0 ? *objects_[size_t(above)] : *object();
        objects_[i] = holder.find(part.name);
        any |= bool(objects_[i]);
    }
    if (!any) objects_.clear();
}

void ModelRenderer::makeParts(bool anew) {
    if (!shape()) return;
    // findParts() leaves the list empty when it found nothing; this brings back a null entry for
    // each part.
    objects_.resize(shape_->parts().size());
    for (size_t i = 1; i < objects_.size(); ++i) {
        auto& part = shape_->parts()[i];
        if (part.name.empty() || (objects_[i] && !anew)) continue;
        SceneObject* parent = part.parent > 0 ? objects_[size_t(part.parent)].get() : object();
        auto made = objects_[i]              ? objects_[i]
                    : object()->isTemplate() ? world().createTemplate(part.name, parent)
                                             : world().create(part.name, parent);
        Vec3 scale, at, skew;
        Vec4 perspective;
        Quat turn;
        // Place, turn and scale go on to the object; skew and perspective are dropped.
        glm::decompose(part.rest, scale, turn, at, skew, perspective);
        made->setLocalPosition(at);
        made->setLocalRotation(turn);
        made->setLocalScale(scale);
        objects_[i] = made;
    }
}

void ModelRenderer::show(Stage& stage) {
    auto* model = shape();
    if (!model) return;
    Stage::Thing thing{.model = model, .place = matrix(*object())};
    thing.surface.tint = tint();
    thing.surface.glow = number("_Glow");
    thing.surface.run = number("_Run");
    thing.surface.turn = number("_Turn");
    thing.surface.flies = flies;
    thing.layer = uint8_t(object()->layer());
    thing.shadow = castsShadow && color("_ShadowColor").a > 0;
    if (!objects_.empty()) {
        // Takes the renderer's own place out again: with the object at x 10 and a wheel's object
        // at x 12, both unturned and unscaled, the wheel's pose has x 2.
        glm::mat4 toModel = glm::inverse(thing.place);
        pose_.resize(objects_.size());
        pose_[0] = glm::mat4(1);
        for (size_t i = 1; i < pose_.size(); ++i) {
            auto& part = model->parts()[i];
            if (auto* o = objects_[i].get())
                pose_[i] =
                    o->isActive() ? toModel * matrix(*o) : glm::mat4(0);  // hidden ones shrink to nothing
            else
                pose_[i] = pose_[size_t(part.parent)] * part.rest;
        }
        model->bendSkins(pose_.data());
        thing.pose = pose_;
    }
    stage.add(thing);
}

Renderer::Ball ModelRenderer::bounds() const {
    auto* model = shape();
    if (!model) return Renderer::bounds();
    Vec3 middle = (model->low() + model->high()) * 0.5f, scale = object()->scale();
    // Half the diagonal times the largest scale holds the box however it is turned: a box of 2 by
    // 2 by 1 has the diagonal 3, so a scale of 1, 2, 1 gives a radius of 3. Mirrored axes count by
    // their size.
    float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return {object()->toWorld(middle), distance(model->low(), model->high()) * 0.5f * largest};
}

Vec3 ModelRenderer::point(std::string_view name) const {
    auto* model = shape();
    auto* point = model ? model->findPoint(name) : nullptr;
    if (!point) return object()->position();
    // It goes up through the places at rest to the first part that has an object.
    Vec4 at(point->at, 1);
    for (int part = point->part; part > 0; part = model->parts()[size_t(part)].parent) {
        if (!objects_.empty() && objects_[size_t(part)]) return objects_[size_t(part)]->toWorld(Vec3(at));
        // Now in the space of the parent, which is looked at next.
        at = model->parts()[size_t(part)].rest * at;
    }
    return object()->toWorld(Vec3(at));
}

// `parts` works on the model set so far, so `model` has to come before it.
bool ModelRenderer::setFromContent(std::string_view word, std::string_view value) {
    if (word == "model")
        setModel(value);
    else if (word == "parts")
        makeParts(value == "anew");
    else
        return false;
    return true;
}

}
