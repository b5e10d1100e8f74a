#pragma once
#include "battle/enemies/infantry/Parachute.h"

namespace game {

struct RopeSection {
    Vec3 pos{0}, oldPos{0};
};

// A rope that hangs and swings from its object, drawn by the LineRenderer there.
class RopeController : public Component {
    COMPONENT(RopeController, Component);
    FIELD_WITH(numberPart, 15, int);

public:
    std::vector<RopeSection> allRopeSections;

    void DropRope(float endLength, float time);  // metres of each part
    void ShrinkRope(float time);                 // and hides it
    float Parts() const { return float(numberPart - 1); }

    void onActivated() override;
    void onLateFrame() override;

private:
    void Swing();
    void Tighten();

    float lengthPerPart_ = 0;
};

// Slides soldiers down a straight line, each on an anchor of his own.
class RopeFastSlide : public Component {
    COMPONENT(RopeFastSlide, Component);
    FIELD(startPos, Ref<SceneObject>);  // both are its children
    FIELD(endPos, Ref<SceneObject>);

public:
    Vec3 GetStartRopePos() const { return startPos->position(); }
    // He turns to the player on the way. Take him off within a second of its end.
    void SetMovePosStart(Action<void()> SlideDoneCallBack, const Ref<SceneObject>& BotTrans,
                         float timeSlideDown);
    static void TurnToPlayer(SceneObject& anchor);

private:
    SceneObject& FreeAnchor();

    std::vector<Ref<SceneObject>> listRopePos_;
};

// A grip that runs along the points of a rope with its soldier, and falls when he or his aircraft dies.
class BellUHRope : public Parachute {
    COMPONENT(BellUHRope, Parachute);
    FIELD_WITH(groundMask, 1, int);
    FIELD_WITH(slideDownSpeed, 10, float);  // metres a second
    FIELD_WITH(dropSpeed, 20, float);

public:
    Action<void()> dropDoneAc;

    // Either unit may be null.
    void SetBotNet(Ref<BotNetwork> botNetwork, std::vector<RopeSection> ropeSections, Ref<BotNetwork> airNet);

    void onActivated() override { FindLandPos(); }
    void onFrame() override;

private:
    void FindLandPos();

    Ref<BotNetwork> botNet_, airPlaneNet_;
    std::vector<RopeSection> allRopeSections_;
    size_t currentPosIndex_ = 0;
    float landPosY_ = 0;
    bool falls_ = false, landDone_ = false;
};

// ---- not used by the game

// Added to a soldier, it lowers him on such a grip. It serves for one descent.
class BellUHEnemyRope : public EnemyParachute {
    COMPONENT(BellUHEnemyRope, EnemyParachute);

public:
    void SetJump(const std::vector<RopeSection>& ropeSections, const Ref<BotNetwork>& airPlaneNet);

    void onActivated() override {}
    void onDeactivated() override;

protected:
    Ref<SceneObject> GetDuPrefab() override;

private:
    void ProgressDropDone() { startRoutine(OnDropDone()); }
    Routine OnDropDone();
};

}
