#include "survey/Field.h"
#include "config/model/Common.h"
#include "config/model/Maps.h"

namespace survey {

using namespace game;

namespace {

enum class Comes {
    OnFoot,        // appears at `away`, takes cover and fights near `goal`
    Driving,       // the same on open ground, with stops far apart
    Standing,      // appears at its goal
    Landing,       // appears where it meets the shore; its attack point is its start at sea
    Wading,        // appears in the surf, drives up to its first cover, and on as those that drive
    Delivering,    // drives, and has its only cover back where it appeared: it leaves there
    Anchoring,     // sails almost straight towards the turret, and stays in deep water
    Flying,        // appears in the air; its goal is on the ground
    Hovering,      // its goals are in the air, too
    TouchingDown,  // appears where it lands; its attack point is where it comes from
};

struct Kind {
    List<Ref<MapHouse>> MapConfig::* houses;
    Comes comes;
    int count;
    float away, goal, height = 0;  // metres from the turret, and above it
};

using M = MapConfig;
using enum Comes;
constexpr Kind kinds[]{
    {&M::PVEMapHouses, OnFoot, 14, 68, 32},
    {&M::PVEMapHouses2, OnFoot, 6, 80, 42},
    {&M::PVEMapHouses3, OnFoot, 6, 90, 50},
    {&M::FriendPositions, OnFoot, 5, 12, 17},
    {&M::HeavyPositions, OnFoot, 5, 62, 30},
    {&M::SuicidePositions, Driving, 6, 85, 14},
    {&M::FlamerPosition, OnFoot, 5, 60, 18},
    {&M::FlameFlowPosition, OnFoot, 5, 60, 18},
    {&M::FlameThrowerPosition, OnFoot, 5, 60, 20},
    {&M::FlameBallPosition, OnFoot, 5, 62, 30},
    {&M::FlameSpecialPosition, OnFoot, 5, 60, 20},
    {&M::MovePositions, Driving, 6, 105, 42},
    {&M::TankPositions, Driving, 5, 100, 50},
    {&M::DesantPositions, Delivering, 4, 105, 45},
    {&M::JeepCarPositions, Driving, 5, 105, 38},
    {&M::BTRPositions, Driving, 5, 105, 42},
    {&M::StuGIVPPositions, Driving, 4, 100, 52},
    {&M::FlameTankPositions, Driving, 4, 95, 30},
    {&M::ArmorRocketPositions, Driving, 4, 115, 65},
    {&M::VehicleBossPosititions, Driving, 4, 105, 46},
    {&M::SwimmingCarPosition, Wading, 4, 95, 40},
    {&M::SwimPositions, Landing, 5, 70, 45},
    {&M::BattleShipPositions, Anchoring, 3, 110, 110},
    {&M::FlyPositions, Hovering, 6, 150, 55, 22},
    {&M::DronePositions, Hovering, 6, 110, 30, 10},
    {&M::HeliPositions, Flying, 4, 230, 42, 28},
    {&M::HeliTransportPositions, Flying, 4, 230, 42, 28},
    {&M::AirlinePositions, Flying, 6, 240, 40, 45},
    {&M::AirplaneStaticPosition, Flying, 3, 240, 45, 70},
    {&M::FlyParachuteBombPositions, Flying, 3, 240, 30, 65},
    {&M::BoeingPositions, TouchingDown, 3, 200, 62, 50},
    {&M::StaticPositions, Standing, 6, 45, 45},
    {&M::StaticParachutePosition, Standing, 6, 45, 45},
    {&M::AirdropPositions, Standing, 4, 36, 36},
};

using Places = std::vector<Vec2>;

Vec2 direction(float heading) { return {std::sin(glm::radians(heading)), std::cos(glm::radians(heading))}; }
float headingOf(Vec2 way) { return glm::degrees(std::atan2(way.x, way.y)); }
Vec3 lifted(Vec2 at, float height) { return {at.x, height, at.y}; }

Ref<Vector3D> recordOf(Vec3 point) {
    auto record = make<Vector3D>();
    record->x = point.x;
    record->y = point.y;
    record->z = point.z;
    return record;
}

class Field {
public:
    Field(const Terrain& terrain, TurretPlace place) :
        terrain_(terrain), turret_(place.at.x, place.at.z), eye_(place.at + Vec3(0, 2, 0)),
        heading_(place.heading) {
        auto reachable = terrain.reachable(turret_);
        for (float z = -160; z <= 160; z += 2)
            for (float x = -160; x <= 160; x += 2) {
                Vec2 at = glm::round(turret_) + Vec2(x, z);
                if (std::abs(bearing(at)) < 100 && glm::length(Vec2(x, z)) > 9)
                    sort(at, reachable[Terrain::cell(at)]);
            }
    }

    List<Ref<MapHouse>> houses(const Kind& kind) const {
        auto houses = List<Ref<MapHouse>>::empty();
        Places starts, goals;
        for (int i = 0; i < kind.count; ++i) {
            // Houses are counted from the middle outwards: the first free one is taken first.
            float aside = float((i + 1) / 2) * (i % 2 ? 1 : -1) * 76 / float(kind.count);
            auto house = make<MapHouse>();
            house->HouseIndex = i;
            house->SpawnPoints = List<Ref<Vector3D>>::empty();
            house->LookPositions = List<Ref<Vector3D>>::empty();
            house->BotDestinations = List<Ref<Vector3D>>::empty();
            house->HouseHidePositions = List<Ref<HouseHidePosition>>::empty();
            fill(*house, kind, aside, starts, goals);
            houses.add(house);
        }
        return houses;
    }

    List<Ref<Vector3D>> dropPlaces() const {
        auto places = List<Ref<Vector3D>>::empty();
        Places taken;
        for (int i = 0; i < 6; ++i)
            places.add(
                recordOf(terrain_.on(take(seen_, ahead(18 + 3 * float(i), -30 + 12 * float(i)), taken, 5))));
        return places;
    }

private:
    Vec2 ahead(float away, float aside) const { return turret_ + away * direction(heading_ + aside); }
    float bearing(Vec2 at) const { return std::remainder(headingOf(at - turret_) - heading_, 360.f); }
    bool isSeen(Vec2 at, float height) const {
        return terrain_.sees(eye_, lifted(at, std::max(terrain_.ground(at), 0.f) + height));
    }

    void sort(Vec2 at, bool isReachable) {
        float ground = terrain_.ground(at);
        if (isReachable) {
            bool isOpen = terrain_.isOpen(at, 3);
            if (isOpen) entries_.push_back(at);
            if (std::abs(bearing(at)) > 70 || !isSeen(at, .9f)) return;
            seen_.push_back(at);
            if (isOpen) open_.push_back(at);
            for (float before : {2, 3})
                if (terrain_.obstacle(at + before * glm::normalize(turret_ - at)) > .5f)
                    return covered_.push_back(at);
        } else if (ground < -.05f && ground > -.4f && terrain_.obstacle(at) < .1f) {
            if (isSeen(at, 1) && wayToSea(at)) shore_.push_back(at);
        } else if (ground < -2.5f && ground > -90 && terrain_.obstacle(at) < .1f && isSeen(at, 1)) {
            deep_.push_back(at);
        }
    }

    // The straight way over free water that leads away from the shore most directly.
    std::optional<Vec2> wayToSea(Vec2 at) const {
        std::optional<Vec2> best;
        float deepest = 0;
        for (float heading = 0; heading < 360; heading += 10) {
            Vec2 way = direction(heading), side(way.y * 3, -way.x * 3);
            bool isFree =
                terrain_.isOpen(at - way * 9.f, 1) && terrain_.ground(at - way * 4.f) < .6f;  // no quay
            for (float far = 4; far <= 72 && isFree; far += 2)
                for (Vec2 p : {at + way * far - side, at + way * far + side})
                    isFree &= terrain_.ground(p) + terrain_.obstacle(p) < -.1f;
            if (float depth = terrain_.ground(at + way * 12.f); isFree && depth < deepest)
                deepest = depth, best = way;
        }
        return best;
    }

    // As far out as the water is deep and in sight, within reason.
    Vec2 farthestWater(Vec2 at, Vec2 outward) const {
        for (int metres = 0; metres < 70; metres += 2) {
            Vec2 next = at + outward * 2.f;
            if (terrain_.ground(next) > -2.5f || terrain_.obstacle(next) > .1f || !isSeen(next, 1)) break;
            at = next;
        }
        return at;
    }

    // A ship's guns bear within 25 degrees of her bow; the more she shows her side, the better.
    Vec2 longestApproach(Vec2 anchorage) const {
        Vec2 best{};
        float longest = -2;  // even where she has no way to come, she needs a heading
        for (float off : {18, -18, 9, -9, 0}) {
            Vec2 outward = direction(headingOf(anchorage - turret_) + off);
            float run = std::min(glm::distance(anchorage, farthestWater(anchorage, outward)), 30.f);
            if (run > longest + 1) longest = run, best = outward;
        }
        return best;
    }

    // Takes the place that is most like the wanted one, above all in its distance from the turret, and keeps
    // apart from those taken before.
    Vec2 take(const Places& places, Vec2 wanted, Places& taken, float apart) const {
        if (places.empty()) throw Fault("it lacks open ground in sight, a shore for boats, or deep water");
        float away = glm::distance(wanted, turret_), least = 1e9f;
        Vec2 best{};
        for (Vec2 at : places) {
            float cost = glm::distance(at, wanted) + 2 * std::abs(glm::distance(at, turret_) - away);
            if (cost >= least) continue;
            for (Vec2 other : taken) cost += glm::distance(at, other) < apart ? 1000 : 0;
            if (cost < least) least = cost, best = at;
        }
        taken.push_back(best);
        return best;
    }

    void appear(MapHouse& house, Vec3 at, Vec2 facing) const {
        house.SpawnPoints.add(recordOf(at));
        house.LookPositions.add(recordOf({0, headingOf(facing - Vec2(at.x, at.z)), 0}));
    }

    // Cover near the goal where there is some, each with a place beside it from which to fire.
    void addCover(MapHouse& house, Vec2 goal) const {
        Places taken;
        for (int i = 0; i < 3; ++i) {
            Places tried = taken;
            Vec2 hide = covered_.empty() ? Vec2(1e9f) : take(covered_, goal, tried, 4);
            if (glm::distance(hide, goal) > 9)
                hide = take(seen_, goal, taken, 4);
            else
                taken = tried;
            Places beside{hide};
            auto cover = make<HouseHidePosition>();
            cover->Hide = recordOf(terrain_.on(hide));
            // A coordinate of exactly 0 would mean that there is no such place.
            cover->LookPositions = {recordOf(terrain_.on(take(seen_, hide, beside, 1)) + Vec3(.01f))};
            house.HouseHidePositions.add(cover);
        }
    }

    void addStops(MapHouse& house, const Kind& kind, Vec2 goal) const {
        constexpr std::pair<float, float> stops[]{
            {1.25f, 20}, {1, -24}, {1.3f, -6}, {.85f, 22}};  // farther, aside
        bool drives = kind.comes != OnFoot && kind.comes != Standing;
        Places taken{goal};
        house.BotDestinations.add(recordOf(terrain_.on(goal)));
        for (auto [farther, aside] : stops) {
            Vec2 wanted = ahead(kind.goal * farther, bearing(goal) + aside);
            house.BotDestinations.add(
                recordOf(terrain_.on(take(drives ? open_ : seen_, wanted, taken, drives ? 13 : 11))));
        }
    }

    void fillOnGround(MapHouse& house, const Kind& kind, float aside, Places& starts, Places& goals) const {
        bool walks = kind.comes == OnFoot;
        Vec2 goal =
            take(walks ? seen_ : open_, ahead(kind.goal * (house.HouseIndex % 3 == 2 ? 1.2f : 1), aside),
                 goals, walks ? 4 : 9);
        Vec2 start =
            kind.comes == Standing ? goal : take(entries_, ahead(kind.away, aside), starts, walks ? 4 : 8);
        appear(house, terrain_.on(start), kind.comes == Standing ? turret_ : goal);
        house.AttackPoint = recordOf(terrain_.on(goal));
        addStops(house, kind, goal);
        addCover(house, goal);
    }

    void fill(MapHouse& house, const Kind& kind, float aside, Places& starts, Places& goals) const {
        Vec2 far = ahead(kind.away, aside), near = ahead(kind.goal, aside);
        auto aloft = [&](Vec2 at) {
            return lifted(at,
                          std::max(eye_.y + kind.height, terrain_.ground(at) + terrain_.obstacle(at) + 15));
        };
        switch (kind.comes) {
        case OnFoot:
        case Driving:
        case Standing:
            return fillOnGround(house, kind, aside, starts, goals);
        case Landing: {
            Vec2 landing = take(shore_, near, goals, 9), way = *wayToSea(landing);
            appear(house, lifted(landing, 0), landing - way);
            house.AttackPoint = recordOf(lifted(landing + way * kind.away, 0));
            return addCover(house, take(seen_, landing - way * 12.f, starts, 0));
        }
        case Delivering:
            fillOnGround(house, kind, aside, starts, goals);
            house.HouseHidePositions = {house.HouseHidePositions.first()};
            house.HouseHidePositions.first()->Hide = house.SpawnPoints.first();
            return;
        case Wading: {
            Vec2 surf = take(shore_, far, starts, 9), inland = surf - *wayToSea(surf) * 16.f;
            Places taken;
            Vec2 ashore = take(open_, inland, taken, 0), goal = take(open_, near, taken, 12);
            appear(house, terrain_.on(surf), ashore);
            house.AttackPoint = recordOf(terrain_.on(goal));
            addStops(house, kind, goal);
            addCover(house, goal);
            house.HouseHidePositions.first()->Hide = recordOf(terrain_.on(ashore));
            return;
        }
        case Anchoring: {
            Vec2 at = take(deep_, far, goals, 30);
            Vec2 outward = longestApproach(at), start = farthestWater(at, outward);
            appear(house, lifted(start, 0), start - outward);
            house.AttackPoint = recordOf(lifted(at, 0));
            return;
        }
        case Hovering:
            appear(house, aloft(far), turret_);
            house.AttackPoint = recordOf(aloft(near));
            for (float turn : {0, 22, -20, 10, -34})
                house.BotDestinations.add(
                    recordOf(aloft(ahead(kind.goal * (1 + turn / 90), aside / 2 + turn))));
            return;
        case Flying: {
            Vec2 goal = take(open_, near, goals, 9);
            appear(house, aloft(far), turret_);
            house.AttackPoint = recordOf(terrain_.on(goal) + Vec3(0, 1, 0));  // a look down finds the ground
            return addCover(house, goal);
        }
        case TouchingDown: {
            Vec2 goal = take(open_, near, goals, 25), from = ahead(kind.away, bearing(goal) * 1.5f);
            appear(house, terrain_.on(goal), 2.f * goal - from);
            house.AttackPoint = recordOf(aloft(from));
            return addCover(house, goal);
        }
        }
    }

    const Terrain& terrain_;
    Vec2 turret_;
    Vec3 eye_;
    float heading_;
    Places entries_;                // open ground, seen or not
    Places seen_, open_, covered_;  // ground in sight; of it, with room for a vehicle, and behind cover
    Places shore_, deep_;
};

}

void layOutField(const Terrain& terrain, TurretPlace place, MapConfig& map) {
    Field field(terrain, place);
    for (auto& kind : kinds) map.*kind.houses = field.houses(kind);
    map.DropPositions = field.dropPlaces();
}

}
