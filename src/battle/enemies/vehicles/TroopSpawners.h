#pragma once
#include "battle/enemies/infantry/Riders.h"
#include "battle/enemies/shared/UnitPart.h"

namespace game {

// Lets the soldiers inside a vehicle out, one after the other, when its behaviour says so.
class SpawmBotBase : public UnitPart {
    COMPONENT(SpawmBotBase, UnitPart);
    OPTIONAL_FIELD(spawmPos, Ref<SceneObject>);  // the exit; they leave along its forward
    OPTIONAL_FIELD(OverrideAnim, Ref<ClipSet>);
    FIELD_WITH(killBotNotSpawm, true, bool);  // those still inside count as killed with it
    FIELD(changeType, bool);                  // its soldiers count for no quota
    FIELD_WITH(cargoItem, -1, int);           // -1: the whole cargo

public:
    Cargo::Entries listBotID = Cargo::Entries::empty();
    Ref<BotNetwork> currentBot;  // one who dies with the vehicle
    bool botSpawmed = false;     // a run has gone through the whole list
    int countBotSpawm = 0;       // entries begun

    // `done` hears the end of the run, unless the vehicle is dead by then.
    void SpawmBot(Action<void()> done) { startRoutine(SpawmBotCoroutine(std::move(done))); }
    void KillBotNotSpawm();

    void onActivated() override;

protected:
    virtual void Init();
    virtual Routine SpawmBotCoroutine(Action<void()> done);
    virtual void OnDead(bool dead);
    Ref<BotNetwork> SpawnNext(const Ref<BotSpawnConfig>& entry);
    Routine LetOut(Ref<BotSpawnConfig> entry, int carType = 0);  // one soldier; a second and a half

private:
    void SetUp();

public:
    // ---- not used by the game
    bool GetSpawmState() const { return botSpawmed; }
};

// Seats the second item of a vehicle's cargo on it, in the open, until its behaviour makes them jump off.
class SpawmBotIdleOnVehicle : public UnitPart {
    COMPONENT(SpawmBotIdleOnVehicle, UnitPart);
    FIELD_WITH(BotStartPos, Riders::Seats::empty(), Riders::Seats);  // riders face backwards on them
    OPTIONAL_FIELD(overrideController, Ref<ClipSet>);

public:
    virtual void BotJumpOut(Action<void()> done = nullptr);
    void KillBotOnEnemyPos() { Riders::KillOn(BotStartPos); }

    void onActivated() override;

protected:
    virtual void Init();
    virtual void SpawmBot();
    virtual void OnDead(bool dead);
    virtual void CleanListBot() { riders.list.clear(); }

    Riders riders;
};

}
