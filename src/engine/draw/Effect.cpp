/*
 * Reads an effect's bursts and lights once, then works out from a moment's age and seed which
 * particles and lights there are. The constructor fills the lists along with length_ and endless_;
 * show() gives each burst a seed of its own and showBurst() adds its living particles to the
 * caller's vectors, which are not cleared first. After loading nothing is changed, so moments can
 * be asked for in any order. Each particle draws its chances in a fixed order, so a draw put in or
 * taken out changes every later one for that particle.
 */
#include "engine/draw/Effect.h"
#include "engine/draw/FieldReader.h"
#include <glm/common.hpp>

namespace engine {

using glm::vec2, glm::vec3;

namespace {

constexpr float Turn = 6.2831853f;
constexpr float LightPower = 8, StreakTime = .05f;  // a streak is as long as its way in this time
constexpr float Tumbling = 24;                      // radians a second between what turns left and right

// Chance for one particle: always the same for its number and what is asked.
struct Chance {
    uint32_t state;
    float next() {
        state = state * 747796405u + 2891336453u;
        uint32_t word = ((state >> ((state >> 28) + 4)) ^ state) * 277803737u;
        // The 24 bits left after the shift fit a float exactly, so the answer is at least 0 and
        // stays below 1.
        return float((word >> 22 ^ word) >> 8) / 16777216.f;
    }
    float between(vec2 range) { return range.x + (range.y - range.x) * next(); }
};

}

Effect::Effect(const core::Outline& node, std::string_view file, core::Problems& problems) {
    for (auto& line : node.nodes) {
        FieldReader in(line, file, problems);
        if (line.name == "Light") {
            Light light;
            in.color("color", light.color);
            in.number("reach", light.reach);
            in.number("life", light.life);
            lights_.push_back(light);
            length_ = std::max(length_, light.life);
        } else if (line.name == "Burst") {
            Burst b;
            using Kind = Particle::Kind;
            in.choice("look", b.look,
                      {{"smoke", Kind::Smoke},
                       {"fire", Kind::Fire},
                       {"glow", Kind::Glow},
                       {"streak", Kind::Streak},
                       {"clod", Kind::Clod},
                       {"foam", Kind::Foam},
                       {"drop", Kind::Drop}});
            in.whole("count", b.count);
            b.endless = in.has("endless");
            for (auto [key, value] :
                 {std::pair{"born", &b.born}, {"life", &b.life}, {"speed", &b.speed}, {"size", &b.size}})
                in.pair(key, *value);
            for (auto [key, value] : {std::pair{"up", &b.up},
                                      {"ahead", &b.ahead},
                                      {"drag", &b.drag},
                                      {"fall", &b.fall},
                                      {"spread", &b.spread},
                                      {"alpha", &b.alpha},
                                      {"heat", &b.heat}})
                in.number(key, *value);
            in.triple("wind", b.wind);
            // Without a `to` the colour stays the same for life. This has to come before `to` is
            // read, or it would overwrite it.
            if (in.color("color", b.color)) b.to = b.color;
            in.color("to", b.to);
            // showBurst() divides by the drag, so zero must not get through.
            b.drag = std::max(b.drag, .01f);
            bursts_.push_back(b);
            length_ = std::max(length_, b.born.y + b.life.y);
            endless_ |= b.endless;
        } else
            in.problem("an effect has no " + line.name);
        in.finish();
    }
}

bool Effect::alive(float age, float stopped, float life) const {
    // A life factor below 1 does not shorten the wait, as lights ignore that factor. With length_
    // 2 and life 2, an endless effect stopped at 10 is alive until 14.
    float length = length_ * std::max(life, 1.f);
    return age < length || (endless_ && age < stopped + length);
}

Effect::Main Effect::main() const {
    if (bursts_.empty()) return {};
    auto& b = bursts_[0];
    // An endless burst renews all its particles about once a lifetime: 30 with life 9 to 11 make 3
    // a second. Others count over their time of birth, taken as one second at least.
    float life = (b.life.x + b.life.y) / 2, time = b.endless ? life : std::max(b.born.y - b.born.x, 1.f);
    return {float(b.count) / time, (b.speed.x + b.speed.y) / 2, life};
}

void Effect::show(const Moment& moment, std::vector<Particle>& particles,
                  std::vector<ParticleLight>& lights) const {
    uint32_t seed = moment.seed * 2654435761u;
    for (auto& burst : bursts_) showBurst(burst, seed += 7919, moment, particles);
    for (auto& light : lights_) {
        // An endless effect's light flickers between .6 and 1 and goes out at once when stopped;
        // others fade evenly over their life. The square below makes the end softer: half the life
        // leaves a quarter of the light.
        float left = endless_ ? (moment.age < moment.stopped
                                     ? .8f + .2f * std::sin(moment.age * 17 + std::sin(moment.age * 9))
                                     : 0)
                              : 1 - moment.age / light.life;
        if (left <= 0) continue;
        vec3 color(light.color.r, light.color.g, light.color.b);
        lights.push_back({moment.at + vec3(0, moment.scale, 0), color * left * left * LightPower,
                          light.reach * moment.scale});
    }
}

void Effect::showBurst(const Burst& b, uint32_t seed, const Moment& moment,
                       std::vector<Particle>& out) const {
    for (int i = 0, count = int(std::lround(float(b.count) * moment.amount)); i < count; ++i) {
        Chance chance{seed + uint32_t(i) * 9781u};
        float life = chance.between(b.life) * moment.life, age = moment.age - chance.between(b.born);
        if (b.endless) {  // when a particle has gone, its number is born again
            // The draw shifts each particle's cycle so that they are not all born together. With
            // life 2, age 5 and a draw of .25 the clock is 5.5, the round 2 and the particle 1.5
            // old, born at 3.5.
            float clock = moment.age + life * chance.next(), round = std::floor(clock / life);
            age = clock - round * life;
            float born = moment.age - age;
            if (born < 0 || born > moment.stopped) continue;
            // Each round gets new chances from here on. Life and shift were drawn before, so the
            // length of the cycle stays the same from round to round.
            chance.state += uint32_t(round) * 15731u;
        }
        if (age < 0 || age > life) continue;

        // The arcsine of an even draw spreads directions evenly over the half sphere; an even
        // angle would crowd them at the top.
        float done = age / life, around = chance.next() * Turn, rise = std::asin(chance.next());
        vec3 direction(std::cos(around) * std::cos(rise), std::sin(rise) + b.up,
                       std::sin(around) * std::cos(rise));
        if (b.ahead != 0) {
            // Odd numbers are mirrored below the level, while what `up` added stays.
            if (i % 2) direction.y -= 2 * std::sin(rise);
            direction += moment.ahead * b.ahead;
        }
        vec3 speed = direction * chance.between(b.speed) * moment.speed;
        // Seconds' worth of starting speed covered while drag slows it. It nears 1 / drag, so at
        // drag 1.5 and speed 3 a particle gets no farther than 2.
        float way = (1 - std::exp(-b.drag * age)) / b.drag;
        float off = b.spread * std::sqrt(chance.next());
        vec3 start(std::cos(around * 3) * off, chance.next() * off * .4f, std::sin(around * 3) * off);

        Particle p;
        // The source is at moment.at now; taking off its motion times the age puts the birth back
        // where the source was then, if its motion was steady.
        p.at = moment.at +
               (start + speed * way + b.wind * age - vec3(0, b.fall * age * age * .5f, 0)) * moment.scale -
               moment.motion * age;
        float grown = 1 - (1 - done) * (1 - done);
        p.size = (b.size.x + (b.size.y - b.size.x) * grown) * (.75f + .5f * chance.next()) * moment.scale;
        const float spin = b.look == Particle::Kind::Clod ? Tumbling : 1;
        p.turn = chance.next() * Turn + (chance.next() - .5f) * spin * age;
        p.age = done;
        p.seed = chance.next();
        p.look = b.look;
        p.color = mix(b.color, b.to, done).faded(b.alpha) * moment.tint;
        p.heat = b.heat * std::exp(-age * 3.2f);
        p.along = vec3(0);
        if (b.look == Particle::Kind::Streak) {
            // The speed at this age, from the same drag, wind and fall as the place above, so a
            // streak lies along its path. Change both together.
            vec3 now = speed * std::exp(-b.drag * age) + b.wind - vec3(0, b.fall * age, 0);
            p.along = now * StreakTime * moment.scale;
            p.size = b.size.x * moment.scale;
        }
        out.push_back(p);
    }
}

void EffectShelf::add(const std::vector<core::Outline>& nodes, std::string_view file,
                      core::Problems& problems) {
    // The first effect of a name stays. A second one is not even built, so its fields are not
    // checked.
    for (auto& node : nodes)
        if (node.object && !effects_.try_emplace(node.name, node, file, problems).second)
            problems.add(file, node.line, "there is an effect " + node.name + " already");
}

const Effect* EffectShelf::find(std::string_view name) const {
    auto found = effects_.find(std::string(name));
    return found == effects_.end() ? nullptr : &found->second;
}

}
