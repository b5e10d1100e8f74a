/*
 * Puts lamps on the stage as lights without a model, and keeps the scene's air as words that are
 * read when somebody asks for it.
 */
#include "engine/view/Light.h"
#include "core/Outline.h"
#include "engine/draw/Stage.h"
#include "engine/view/Scenery.h"

namespace engine {

REGISTER_COMPONENT(Light);
REGISTER_COMPONENT(SceneAir);

void Light::show(Stage& stage) {
    Color c = tint();
    stage.add(ParticleLight{object()->position(), Vec3(c.r, c.g, c.b) * power * c.a, reach});
}

void SceneAir::onActivated() { Scenery::get().airs.add(*this); }
void SceneAir::onDeactivated() { Scenery::get().airs.remove(*this); }

static Air readAir(std::string_view words, Problems& problems) {
    auto nodes = parseOutline("Air " + std::string(words), "", problems);
    return Air::read(nodes.at(0), "", problems);
}

bool SceneAir::setFromContent(std::string_view word, std::string_view value) {
    std::string one = std::string(word) + "=" + std::string(value);
    Problems problems;
    // Tried alone first: a pair with problems is refused and words_ stays as it was.
    readAir(one, problems);
    if (!problems.empty()) return false;
    words_ = words_ + Text(" " + one);
    return true;
}

const Air& SceneAir::air() const {
    // Read again only after the words have changed; the reference returned stays the same object,
    // whose content then changes.
    if (!(readFrom_ == words_)) {
        Problems unheard;
        air_ = readAir(words_.view(), unheard);
        readFrom_ = words_;
    }
    return air_;
}

}
