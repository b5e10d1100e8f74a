#include "engine/draw/Air.h"
#include "engine/draw/FieldReader.h"
#include <glm/geometric.hpp>

namespace engine {

glm::vec3 Air::sunInSky() const { return glm::normalize(glm::dot(sunAt, sunAt) > 0 ? sunAt : sun); }

glm::vec3 Air::outline() const {
    constexpr float Night = .12f;
    const float bright = glm::dot(horizon + zenith, glm::vec3(.15f, .3f, .05f));
    return bright < Night ? glm::vec3(.62f, .72f, .86f) : horizon * .08f;
}

Air Air::read(const core::Outline& node, std::string_view file, core::Problems& problems) {
    Air air;
    FieldReader in(node, file, problems);
    for (auto [key, value] : {std::pair{"sun", &air.sun},
                              {"sunLight", &air.sunLight},
                              {"back", &air.back},
                              {"backLight", &air.backLight},
                              {"shade", &air.shade},
                              {"skyLight", &air.skyLight},
                              {"glimmer", &air.glimmer},
                              {"mist", &air.mist},
                              {"sunMist", &air.sunMist},
                              {"horizon", &air.horizon},
                              {"zenith", &air.zenith},
                              {"halo", &air.halo},
                              {"shallows", &air.shallows},
                              {"water", &air.water},
                              {"sunAt", &air.sunAt},
                              {"shadowMiddle", &air.shadowMiddle}})
        in.triple(key, *value);
    for (auto [key, value] : {std::pair{"fog", &air.fog},
                              {"clouds", &air.clouds},
                              {"sunDisc", &air.sunDisc},
                              {"shadowReach", &air.shadowReach},
                              {"shadowAhead", &air.shadowAhead},
                              {"brightness", &air.brightness}})
        in.number(key, *value);
    in.flag("sky", air.sky);
    in.finish();
    return air;
}

}
