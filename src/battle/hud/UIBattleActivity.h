#pragma once
#include "battle/gauges/Widgets.h"
#include "battle/session/BattleActivity.h"

namespace game {

enum class DamageSlot : uint8_t;

// A row of the kill feed.
class UIBattleActivityItem : public Component {
    COMPONENT(UIBattleActivityItem, Component);
    FIELD(shooterText, Ref<Label>);
    FIELD(distanceText, Ref<Label>);
    FIELD(victimText, Ref<Label>);
    OPTIONAL_FIELD(weaponImage, Ref<Image>);
    FIELD(killImage, Ref<Image>);  // for a head shot
    FIELD(dbnoImage, Ref<Image>);
    FIELD(deadImage, Ref<Image>);
    FIELD(victimObj, Ref<SceneObject>);

public:
    // ---- not used by the game
    void SetInfo(Text shooter, int weaponId, Text victim, DamageSlot damageSlot);
    void SetInfo2(const BattleActivity& activity, Ref<Sprite> weaponSprite);

private:
    void SetWidth();
};

// The kill feed, and the panel that counts up the score of the player's own kill. What is reported to the
// feed does not show: it stays empty.
class UIBattleActivity : public Component {
    COMPONENT(UIBattleActivity, Component);
    FIELD(activityItem, Ref<SceneObject>);
    FIELD(feed, Ref<SceneObject>);  // holds the rows
    FIELD_WITH(rowCount, 3, int);
    FIELD(imageKill, Ref<Image>);
    FIELD(distanceKill, Ref<Label>);
    FIELD(enemyKilled, Ref<Label>);
    FIELD(killScore, Ref<Label>);
    FIELD_WITH(killScoreTime, 1, float);  // seconds of counting
    FIELD(bg1, Ref<Image>);
    FIELD(bg2, Ref<Image>);
    FIELD(myAudio, Ref<SoundSource>);

public:
    // Shooter, weapon, victim, where.
    MESSAGE_FIELD(SocketO_BattleActivity, TED_CallMessage<Text, int, Text, DamageSlot>);
    MESSAGE_FIELD(SocketO_BattleActivity2, TED_CallMessage<BattleActivity>);

    void ShowMyKill(bool showing);
    void OnKillMarkShow();
    void Init();  // makes the rows

    void onCreated() override;
    void onActivated() override;

private:
    Routine WaitAndHideMyKill(Text enemy, int distance);

    RoutineHandle showMyKill_;

public:
    // ---- not used by the game
    void ShowMyKill(const BattleActivity& activity);
};

}
