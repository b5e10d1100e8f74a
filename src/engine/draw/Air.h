#pragma once
#include <glm/vec3.hpp>
#include <string_view>

namespace core {
struct Outline;
class Problems;
}

namespace engine {

// Light, mist and sky of a scene. Colours are amounts of light; 1 is a sheet of paper in the shade.
struct Air {
    glm::vec3 sun{-.62f, .55f, -.5f};  // towards it
    glm::vec3 sunLight{2.6f, 2.0f, 1.4f};
    glm::vec3 back{.6f, .35f, .7f};  // a light from behind, which parts things from what lies behind them
    glm::vec3 backLight{0};
    glm::vec3 shade{.16f, .13f, .11f},
        skyLight{.30f, .36f, .46f};  // what reaches surfaces from below and above

    glm::vec3 glimmer{0};  // falls only on what lives and drives: nobody is black before black ground

    float fog = .0125f;                                           // 0: clear air
    glm::vec3 mist{.30f, .25f, .24f}, sunMist{1.0f, .58f, .28f};  // away from the sun and towards it

    bool sky = true;  // without, the ground of the picture stays clear
    glm::vec3 horizon{.62f, .36f, .20f}, zenith{.10f, .15f, .22f}, halo{1.0f, .5f, .18f};
    glm::vec3 sunAt{0};  // where the sky shows the sun, if not where its light comes from
    glm::vec3 shallows{.12f, .125f, .085f}, water{.010f, .062f, .066f};  // the sea, near its shore and deep
    float clouds = .7f;
    float sunDisc = 1;  // how bright the sun itself stands in the sky

    float shadowReach = 30;   // metres from the middle of the shadows to their end
    float shadowAhead = .7f;  // of that, how far the middle lies before the eye; 0: it lies at `shadowMiddle`
    glm::vec3 shadowMiddle{0};
    float brightness = 1;

    glm::vec3 sunInSky() const;
    glm::vec3 outline() const;  // of what flies far away: dark by day, pale at night
    // Reads the fields of a line `Air sun=... fog=...`.
    static Air read(const core::Outline& node, std::string_view file, core::Problems& problems);
};

}
