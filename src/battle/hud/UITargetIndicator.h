#pragma once
#include "battle/hud/HitFeedback.h"

namespace game {

class BotNetwork;
class UITakeSkillInfo;
struct EnemyStats;
struct SkillPoison;

// Follows an object of the world over the screen, and waits at the edge while that is out of view. It hides
// itself when the object is gone or dead.
class UITargetIndicator : public Component {
    COMPONENT(UITargetIndicator, Component);
    FIELD_WITH(positionCorrection, (Vec2{0, 10}), Vec2);  // metres, for objects that are no units
    FIELD(mySource, List<Ref<Sprite>>);                   // see Icon
    FIELD(myImage, Ref<Image>);
    FIELD(myText, Ref<Label>);  // a rank; only a template can switch it on
    FIELD_WITH(myColor, (Color{1, 0.5f, 0, 1}), Color);
    FIELD(childObj, Ref<SceneObject>);  // all that shows
    OPTIONAL_FIELD(UITakeSkillInfo, Ref<game::UITakeSkillInfo>);
    FIELD(HPDrop, TextForm);

public:
    Ref<SceneObject> objectToFollow;  // null while the marker is free

    // With a sprite it counts down in that, in place of its icon.
    void SetTargetIndicatorData(Ref<SceneObject> target, Ref<Sprite> sprite, float time);
    void SetTargetIndicatorData(Ref<SceneObject> target, Ref<Sprite> sprite, Ref<SkillPoison> poison);
    void SetIcon(Ref<Sprite> icon);
    void ValidateIndicator();
    void ChangeColor(int time);  // to that of the player's killer; -1: for good
    void ShowHPDrop(int HP);
    bool IsMyBot(int house) const;
    bool Follows(const Ref<SceneObject>& unit) const;
    void Release();

    void onLateFrame() override;

private:
    enum Icon { Enemy, Plain, Boss = 3, SubBoss, OccultBoss };
    Ref<EnemyStats> Follow(const Ref<SceneObject>& target, const Ref<Sprite>& sprite);
    void SetBotIcon(const Ref<EnemyStats>& stats);
    void CountDown(float time);
    Routine TakePoison(Ref<SkillPoison> poison);
    void RepositionTargetIndicator(const Camera& camera);

    Ref<BotNetwork> bot_;
    Vec2 correction_{0};
    int use_ = 0;  // counts the objects that it has followed
    bool isKiller_ = false;
};

}
