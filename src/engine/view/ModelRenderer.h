#pragma once
#include "engine/view/Renderer.h"
#include <glm/mat4x4.hpp>
#include <memory>

namespace engine {

class Model;

// Shows a model of content. Where objects below it bear the names of the model's parts, the parts follow
// them: clips, aiming and doors move objects, and what hangs on a part's object moves along. Content writes
//     ModelRenderer model=Tank parts
// to have an object for each part from the start. With parts=anew, those that the template had already go
// where this model has them.
class ModelRenderer : public Renderer {
    COMPONENT(ModelRenderer, Renderer);
    FIELD_WITH(castsShadow, true, bool);
    FIELD(flies, bool);  // mist does not hide it

public:
    const Text& model() const { return model_; }
    void setModel(Text name);
    const Model* shape() const;  // null if content has none of this name

    // Makes the objects for all parts that have none yet; `anew` also puts the others in their places.
    void makeParts(bool anew = false);
    // Where a named point of the model (a muzzle, a seat) is now in the world; else the object's place.
    Vec3 point(std::string_view name) const;

    void show(Stage& stage) override;
    Ball bounds() const override;
    bool setFromContent(std::string_view word, std::string_view value) override;

private:
    PRIVATE_FIELD(model_, Text);

    void findParts() const;

    mutable std::shared_ptr<const Model> shape_;
    mutable bool sought_ = false;                    // the shape and its parts
    mutable std::vector<Ref<SceneObject>> objects_;  // of the parts; empty if they all stay at rest
    std::vector<glm::mat4> pose_;
};

}
