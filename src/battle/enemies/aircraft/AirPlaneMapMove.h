#pragma once
#include "core/Members.h"
#include "engine/Engine.h"
#include "engine/math/Vector.h"
#include "game.h"

// Where aircraft fly. Positions are told from the player's turret, so one table serves on every map.
namespace game {

ENUM(AirPlanePosType, int32_t, LeftRightPos, BehindPos, BehindAfterAttackPos, GunAttackPos, BombAttackPos,
     BeginPos, ForwardTargetPos, StopAttackPos, StartLoopPos, ForwardLoopPos, AttackPos, StartAttackPos,
     ChangeDirPos, SupportOutPos);
ENUM(MapName, int32_t, Default, scene_Dunecrest1, scene_Dunecrest2, scene_Dunecrest3, scene_Dunecrest4,
     scene_Dunecrest5, scene_Dunecrest6);
ENUM(TurretIndex, int32_t, Default, TurretPos0, TurretPos1, TurretPos2, TurretPos3, TurretPos4, TurretPos5,
     TurretPos6, TurretPos7);

// One kind of position: three ranges, whose ends may stand in either order.
struct AirPlaneMovePos {
    VALUE(AirPlaneMovePos);
    MEMBER(0, PosType, AirPlanePosType);
    MEMBER(0, Angle, Vec2);     // degrees from the player's heading
    MEMBER(0, Distance, Vec2);  // along the ground
    MEMBER(0, Hight, Vec2);     // above the player

    // Each draws anew.
    float PosAngle() const { return random().range(Angle.x, Angle.y); }
    float PosDistance() const { return random().range(Distance.x, Distance.y); }
    float PosHight() const { return random().range(Hight.x, Hight.y); }
    // A point in these ranges around `target`, to its right or mirrored to its left.
    Vec3 Around(const Ref<SceneObject>& target, bool right = true) const;
};

// The positions for one map and turret place; the first table of a list serves wherever no other does.
struct AirPlaneMapMove {
    VALUE(AirPlaneMapMove);
    MEMBER(0, mapName, MapName);
    MEMBER(0, turretIndex, TurretIndex);
    MEMBER(0, listPosMove, List<AirPlaneMovePos>);

    MapName GetMapName() const { return mapName; }
    TurretIndex GetTurretIndex() const { return turretIndex; }
    AirPlaneMovePos GetAirPlaneMovePos(AirPlanePosType type) const;  // a built-in one if it has none
};

namespace TUtilities {

bool IsCurrentMap(MapName map, TurretIndex turret);
// Finds the first record for this battle by GetMapName and GetTurretIndex, and answers its place; 0 without
// one.
template <class IMapValue> int GetCurrentMap(const List<IMapValue>& values) {
    for (int i = 0; values.size() > 1 && i < values.size(); ++i)
        if (IsCurrentMap(values[i].GetMapName(), values[i].GetTurretIndex())) return i;
    return 0;
}
// Here the last one for this battle counts. An empty list changes nothing.
void GetCurrentMapPos(AirPlaneMapMove& currentMap, const List<AirPlaneMapMove>& tables);
AirPlaneMovePos GetDefaultAirPlaneMovePos(AirPlanePosType type);

}

}
