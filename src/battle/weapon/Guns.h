#pragma once
#include "battle/weapon/LocalWeapon.h"

// The kinds of guns. A weapon's template says which it is.
namespace game {

// Fed by a belt: flashes, draws tracers, and may sound as one long burst.
class LocalMachine : public LocalWeapon {
    COMPONENT(LocalMachine, LocalWeapon);
    OPTIONAL_FIELD(fireLoopSound, Ref<SoundClip>);  // without one, each shot sounds by itself
    OPTIONAL_FIELD(fireEndSound, Ref<SoundClip>);
    OPTIONAL_FIELD(lineprefab, Ref<SceneObject>);  // the tracer

public:
    void DrawBulletTrail(Vec3 end) override { DrawTracer(muzzle, end); }
    void onActivated() override;
    void onFrame() override;

protected:
    bool ConditionPlayAnim() override;
    void ExtendFire() override { ShowMuzzleFlash(); }
    void StartReload() override;
    void PlayFireAudio() override;
    void PlayEndFireAudio() override;

    void DrawTracer(const Ref<SceneObject>& from, Vec3 end);
    void DrawTracerInTurn(const List<Ref<SceneObject>>& muzzles, int& index, Vec3 end);

private:
    bool isStart_ = true;  // it has not had a frame since it was taken up
};

// Several barrels that fire in turn.
class LocalMachine2 : public LocalMachine {
    COMPONENT(LocalMachine2, LocalMachine);
    OPTIONAL_FIELD(fireAnims, List<Ref<MotionClip>>);  // one for each muzzle
    FIELD(muzzles2, List<Ref<SceneObject>>);

public:
    int muzzleIndex = 0;

    void DrawBulletTrail(Vec3 end) override { DrawTracerInTurn(muzzles2, muzzleIndex, end); }
    void onActivated() override;

protected:
    Ref<MotionClip> GetAnimFire(bool isZoom) override;
};

// Its barrels must spin up before it fires. Speeds are degrees a second, times `barrelrotatedirection`.
class LocalMiniGun : public LocalMachine {
    COMPONENT(LocalMiniGun, LocalMachine);
    FIELD(servoAudioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(firstServoAudioSource, Ref<SoundSource>);  // heard before it
    OPTIONAL_FIELD(barrels, Ref<SceneObject>);
    FIELD(barrelrotatedirection, Vec3);
    FIELD_WITH(firespeed, 200, float);         // from which it fires
    FIELD_WITH(minwantedspeed, 0.35f, float);  // below which the motor is silent
    FIELD_WITH(rotationSpeed, 600, float);     // while the trigger is held

public:
    void onActivated() override;
    void onFrame() override;

protected:
    bool CanFire() override { return IsUpToSpeed(minwantedspeed); }
    void GetWeaponData(float& currentFiringRate, float& newFiringRate, const Ref<WeaponData>& temp) override;
    void PlayEndFireAudio() override;

    bool IsUpToSpeed(float silentBelow);
    void Spin(const Ref<SceneObject>& part) const;

private:
    void StopServo();

    float barrelsRotateSpeed_ = 0, pitchSpeed_ = 0;  // what is asked for
    float wantedSpeed_ = 0, wantedPitch_ = 0;        // what it has reached
    bool hasSpunUp_ = false;                         // the first sound was started
};

// Several sets of barrels.
class LocalMiniGun2 : public LocalMiniGun {
    COMPONENT(LocalMiniGun2, LocalMiniGun);
    FIELD(barrels2, List<Ref<SceneObject>>);
    FIELD(muzzles2, List<Ref<SceneObject>>);

public:
    int muzzleIndex = 0;

    void DrawBulletTrail(Vec3 end) override { DrawTracerInTurn(muzzles2, muzzleIndex, end); }
    void onFrame() override;

protected:
    bool CanFire() override { return IsUpToSpeed(0.35f); }
};

// ---- not used by the game

// Fires as soon as its last clip has ended.
class LocalRifle : public LocalWeapon {
    COMPONENT(LocalRifle, LocalWeapon);

protected:
    void Fire() override;
    Routine SetReload() override;
};

// Is reloaded shell by shell; its reload time is that of one.
class LocalShotgun : public LocalWeapon {
    COMPONENT(LocalShotgun, LocalWeapon);
    OPTIONAL_FIELD(toReloadAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(reloadOnceAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(reloadLastAnim, Ref<MotionClip>);
    OPTIONAL_FIELD(reloadonceSound, Ref<SoundClip>);
    OPTIONAL_FIELD(reloadlastSound, Ref<SoundClip>);

protected:
    Routine SetReload() override;

private:
    Routine PlayThrough(Ref<MotionClip> clip);
};

}
