#pragma once
#include "config/model/Enumerations.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Animator;
}

namespace game {

struct BotSpawnConfig;
struct CarryAttribute;

// The models that may sit on one seat of a carrier.
struct ListBotModelWrapper {
    VALUE(ListBotModelWrapper);
    MEMBER(0, models, List<Ref<SceneObject>>);

    void ActiveModel(const Text& modelName) const;  // shows the one of this name only
    Ref<Animator> GetAnimator() const;              // of the one that is shown
};

// Shows the soldiers of a carrier on their seats before they are units.
class EnemyCarryModel : public Component {
    COMPONENT(EnemyCarryModel, Component);
    FIELD(botModels, List<ListBotModelWrapper>);  // by seat

public:
    void ActiveModel(const List<Text>& names);
    List<Ref<Animator>> GetBotAnimator() const;  // by weak point: null first, then the seats
};

// The soldiers that a carrier brings. Its own code says when to unload; they then come in timed waves.
class EnemyCarry : public Component {
    COMPONENT(EnemyCarry, Component);
    OPTIONAL_FIELD(spawnPoint, Ref<SceneObject>);  // its children count as still aboard
    FIELD_WITH(waitTime, 1, float);                // seconds from announcing a wave to its coming
    FIELD_WITH(hideTime, 8, float);                // from the last wave to SocketO_OutOfSpawn
    FIELD_WITH(timeSpawnBot, 3.1f, float);         // after each wave
    FIELD(spawnRadius, int);
    FIELD(spawnOffset, Vec3);  // from the carrier, when it has no seats
    FIELD(spawnType, SpawnType);
    FIELD(positions, List<Ref<SceneObject>>);  // the seats
    OPTIONAL_FIELD(enemyCarryModel, Ref<EnemyCarryModel>);
    OPTIONAL_FIELD(actionAnimator, Ref<Animator>);  // ramp or door; begins anew with each wave
    OPTIONAL_FIELD(thuyen2B, Ref<Component>);       // a landing craft, with the operation DoorInAction

public:
    MESSAGE_FIELD(SocketO_TurnOffWeakPoint, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_BotSpawn, TED_VoidMessage<int>);  // soldiers of the coming wave
    MESSAGE_FIELD(SocketO_OutOfSpawn, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_GetBotAnimator, TED_ReturnMessage<List<Ref<Animator>>>);
    List<Ref<SceneObject>> tempPositions;       // seats whose soldiers live
    List<Ref<CarryAttribute>> carryAttributes;  // a copy, counted down

    void Init(List<Ref<CarryAttribute>> cargo);
    void SpawnBot();
    void SetIsDead(bool isDead);
    void OnTurnOffWeakPoint(int index);  // the soldier of seat index - 1 was shot
    List<Ref<Animator>> OnGetBotAnimator();
    bool IsNotCarry() const { return isNotCarry_; }  // no wave was announced yet
    bool HaveCarryConfig() const { return carryAttributes && !carryAttributes.isEmpty(); }
    float TimeSpawnBot() const { return timeSpawnBot; }
    void KillBotOnEnemyPos();

    void onActivated() override;
    void onDeactivated() override;

private:
    Routine SpawnBotAsync();
    Routine SpawnLoop(Ref<CarryAttribute> entry);
    bool HasSeats() const { return positions && !positions.isEmpty(); }
    List<Ref<CarryAttribute>> WavesLeft() const;
    void ShowSeatedSoldiers();
    Ref<BotSpawnConfig> KindOnSeat(int seat) const;
    void SpawnWave(const CarryAttribute& entry);

    bool isOutOfSpawn_ = false, isNotCarry_ = true;
    List<Ref<BotSpawnConfig>> seated_;  // the kind on each seat, if it is shown

public:
    // ---- not used by the game
    void DeBugCarryAttributes();
};

}
