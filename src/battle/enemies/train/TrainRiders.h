#pragma once
#include "battle/enemies/shared/UnitPart.h"

namespace engine {
class Animator;
}

// Soldiers who fire from the roof of a troop wagon while the train stands.
namespace game {

// He walks three metres towards his end of the wagon, turns to the player, and attacks until he dies or the
// wagon takes him in again. His animator has the flags Idle and Death.
class BotOnTrainBase : public UnitPart {
    COMPONENT(BotOnTrainBase, UnitPart);
    FIELD(FirePos, Ref<SceneObject>);
    OPTIONAL_FIELD(anim, Ref<Animator>);  // else the first below him
    FIELD(fireAttackDelay, float);        // seconds between two attacks

public:
    // The points are children of his wagon: front right, front left, back left, back right.
    void SetBotPos(const List<Ref<SceneObject>>& ListPos, bool IsOnRight, bool IsFront);
    void HidenBot();

    void onActivated() override;
    void onDeactivated() override;

protected:
    virtual Routine OnMoveDone();  // he turns to where he fires from
    virtual Routine Attack() = 0;
    virtual const char* DeathFlag() const { return "Death"; }

    bool isOnRight = false;

private:
    Routine InitBot(bool isFront);
    void OnDead(bool isDead);
};

class BotMerenaryOnTrainTr : public BotOnTrainBase {
    COMPONENT(BotMerenaryOnTrainTr, BotOnTrainBase);
    FIELD(rocket, Ref<SceneObject>);  // pooled

protected:
    Routine Attack() override;
};

class BotTalibanOnTrain : public BotOnTrainBase {
    COMPONENT(BotTalibanOnTrain, BotOnTrainBase);
    FIELD(fireEffect, Ref<SceneObject>);

protected:
    Routine Attack() override;
};

// ---- not used by the game

// A gunner who faces the side of the wagon, wherever the player is. His flag for death is IsDead.
class BotOnTrainTr : public BotTalibanOnTrain {
    COMPONENT(BotOnTrainTr, BotTalibanOnTrain);

protected:
    Routine OnMoveDone() override;
    const char* DeathFlag() const override { return "IsDead"; }
};

}
