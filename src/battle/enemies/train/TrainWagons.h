#pragma once
#include "battle/enemies/vehicles/TroopSpawners.h"

// The wagons of the armoured train. Each is a unit, and fights while the train stands.
namespace game {

class RotaBotTurretOrGun;

class TrainWagonsBase : public UnitPart {
    COMPONENT(TrainWagonsBase, UnitPart);
    FIELD(LiveBody, Ref<SceneObject>);
    FIELD(DeadBody, Ref<SceneObject>);

public:
    virtual void OnTrainStop() {}
    virtual void OnTrainStart() {}
    void SetBotDead();  // at the end of the track
    void HidenBot();

    void onActivated() override;

protected:
    virtual void InitValue() {}  // a moment after each activation
    virtual void OnBotDead();

private:
    void OnIsDead(bool isDead);
};

// One with a turret: it attacks as soon as that is on its mark, and again after each pause spent there.
class TurretWagon : public TrainWagonsBase {
    COMPONENT(TurretWagon, TrainWagonsBase);
    FIELD(rotaTurret, Ref<RotaBotTurretOrGun>);
    FIELD_WITH(timeDelayAttack, 5, float);  // seconds
    FIELD_WITH(timeAttack, 2, float);

public:
    void OnTrainStop() override;
    void OnTrainStart() override;

    void onActivated() override;

protected:
    static constexpr int Shots = 10;  // of an attack

    virtual Routine Fire() = 0;
    void OnBotDead() override;

private:
    void OnRotaDone();
    Routine Attack();

    float countTimeAttack_ = 0;
    bool isAttacking_ = false;
};

class Train_WagonsMachineGun : public TurretWagon {
    COMPONENT(Train_WagonsMachineGun, TurretWagon);
    FIELD(Muzzle, Ref<SceneObject>);
    OPTIONAL_FIELD(bulletHitEffect, Ref<SceneObject>);  // pooled

protected:
    Routine Fire() override;
};

class Train_WagonsRocket : public TurretWagon {
    COMPONENT(Train_WagonsRocket, TurretWagon);
    FIELD(rocketSource, Ref<SceneObject>);  // pooled
    FIELD(rocketStartPos, List<Ref<SceneObject>>);

protected:
    Routine Fire() override;
};

// The soldiers of a troop wagon: its first cargo item fires from the roof, the second jumps out.
class WagonsSpawmBot : public SpawmBotBase {
    COMPONENT(WagonsSpawmBot, SpawmBotBase);
    FIELD(SpawmPosList, List<Ref<SceneObject>>);        // the exits: right, left
    FIELD(ListPosBotOnWagons, List<Ref<SceneObject>>);  // children of the wagon; see BotOnTrainBase

public:
    void SpawmBotOnWagons() { startRoutine(PutOnRoof()); }
    void HidenBotOnWagons();

protected:
    void Init() override;
    Routine SpawmBotCoroutine(Action<void()> done) override;
    void OnDead(bool dead) override;

private:
    Routine PutOnRoof();
    float DelayOf(int cargoItem) const;

    struct Life {
        std::vector<Rider> listBotOnTrain;
    };
    PerLife<Life> life_{this};
};

// Slides its doors open on the player's side, and lets its soldiers out.
class Train_WagonsSpawmBot : public TrainWagonsBase {
    COMPONENT(Train_WagonsSpawmBot, TrainWagonsBase);
    FIELD(DoorLeft, List<Ref<SceneObject>>);  // the front leaf and the rear one
    FIELD(DoorRight, List<Ref<SceneObject>>);
    FIELD(wagonsSpawmBot, Ref<WagonsSpawmBot>);
    FIELD(ListWagons, List<Ref<SceneObject>>);  // bodies, with their windows; the record's bravery chooses
    FIELD(listCollider, List<Ref<Collider>>);   // the first body has none
    FIELD(explosionSource, Ref<SceneObject>);   // pooled
    FIELD(explosionPos, Ref<SceneObject>);

public:
    void OnTrainStop() override;
    void OnTrainStart() override;

protected:
    void InitValue() override;
    void OnBotDead() override;

private:
    void SetDoor(bool isOpen);
};

}
