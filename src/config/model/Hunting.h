#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

// An older hunting mode: missions, animals and hits.
namespace game {

// Reward rates of the hunting game.
struct ZGame : Record {
    MESSAGE(ZGame);
    MEMBER(1, viewAdsRewardRate, float);
    MEMBER(2, useGoldRewardRate, float);
    MEMBER(3, useGoldRewardRequired, int32_t);
};

// Empty holder of Item.
struct ZAnimal : Record {
    // One hunting item.
    struct Item {
        VALUE(Item);
        MEMBER(1, itemId, int32_t);
        MEMBER(2, itemName, Text);
        MEMBER(3, itemDescription, Text);
        MEMBER(4, quantity, int32_t);
    };

    RECORD(ZAnimal);
};

// Empty holder of Shoot.
struct ZPlayer : Record {
    // Kind and quality of a shot.
    struct Shoot {
        VALUE(Shoot);
        MEMBER(1, shootType, ShootType);
        MEMBER(2, shootQuality, ShootQuality);
    };

    MESSAGE(ZPlayer);
};

// Empty holder of Mission.
struct ZMission : Record {
    // One hunting mission.
    struct Mission {
        VALUE(Mission);
        MEMBER(1, missionName, Text);
        MEMBER(2, conditionQuantity, int32_t);
        MEMBER(3, conditionType, MissionType);
        MEMBER(4, shootCondition, ZPlayer::Shoot);
        MEMBER(5, targetName, Text);
        MEMBER(6, reward, float);
        MEMBER(7, missionStatus, MissionStatus);
    };

    MESSAGE(ZMission);
};

// Root of the hunting data file.
struct ZHuntingConfig : Record {
    MESSAGE(ZHuntingConfig);
    MEMBER(1, MissionData, List<ZMission::Mission>);
    MEMBER(2, ItemData, List<ZAnimal::Item>);
    MEMBER(3, GameData, Ref<ZGame>);
};

}
