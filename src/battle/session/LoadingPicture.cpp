/*
 * Chooses the picture that covers the start of a battle. It begins with the picture of the region
 * to come and tries to set the portrait of the level's foe into it, at the place that placeOf
 * names. If a part of that is missing, the plain picture of the region remains.
 */
#include "battle/session/LoadingPicture.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/EnemyStats.h"
#include "config/model/Missions.h"
#include "config/rules/Find.h"
#include "engine/ui/DrawnSprite.h"
#include "state/queries/Bots.h"

namespace game {

// The words by which the pictures (content/pictures/loading.txt) know the places of their guests.
static std::string_view placeOf(const EnemyStats& kind) {
    using enum EnemyType;
    if (kind.IsOneOf({Boat, RocketBoat, Gunboat})) return "sea";
    if (kind.IsOneOf({GunHelicopter, RocketHelicopter, ClipHelicopter, Drone, Plane, StrikePlane, Bomber,
                      AirLifter, Airliner, RopeHelicopter, TransportHelicopter, TroopHelicopter}))
        return "air";
    if (kind.IsSoldier() || kind.IsOneOf({Flamer, FlowFlamer, ThrowerFlamer, BallFlamer, SpecialFlamer, Heavy,
                                          Runner, HeavyRunner}))
        return "foot";
    // Whatever none of the tests above has caught stands on land, so a new kind that swims or
    // flies has to be added to its list.
    return "land";
}

Ref<Sprite> loadingPicture() {
    auto assets = AssetsManager::Instance();
    auto picture = assets ? at(assets->LoadingSources, GameClient::RegionToCome()) : nullptr;
    auto level = GameClient::LevelToCome();
    auto foe = level ? ConfigDataHelper::GetBotStatById(level->IconId) : nullptr;
    auto scene = picture.as<DrawnSprite>();
    auto portrait = foe ? assets->GetSpriteIconBotById(foe->Id).as<DrawnSprite>() : nullptr;
    // Needs both as DrawnSprite, since only that kind can take in another picture here.
    auto withFoe = scene && portrait ? scene->with(*portrait, placeOf(*foe)) : nullptr;
    return withFoe ? withFoe : picture;
}

}
