#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"

namespace engine {
class Animator;
}

namespace game {

class BotNetwork;
struct WeakPointAttribute;

// Keeps the colliders of a unit's weak points in step with their health, which the hub counts.
class EnemyHealth : public Component {
    COMPONENT(EnemyHealth, Component);
    OPTIONAL_FIELD(Weaknesses, List<Ref<Collider>>);  // each on an object named like its weak point
    OPTIONAL_FIELD(BloodImpact, Ref<SceneObject>);    // pooled effect, where one breaks

public:
    using WeakPoints = List<Ref<WeakPointAttribute>>;

    Ref<BotNetwork> bot;
    MESSAGE_FIELD(SocketO_Aim, TED_CallMessage<bool>);
    MESSAGE_FIELD(OffWeakPoint, TED_VoidMessage<Ref<SceneObject>>);  // has broken
    // For carriers whose riders are weak points.
    MESSAGE_FIELD(SocketO_TurnOffWeakPoint, TED_VoidMessage<int>);
    MESSAGE_FIELD(SocketO_BotSpawn, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketI_GetBotAnimator, TED_ReturnMessage<List<Ref<Animator>>>);

    void onCreated() override;
    void onFirstFrame() override;
    void onDestroyed() override;

    virtual void SetDefaultHealth(const WeakPoints& weaknesses);
    virtual void Init(const WeakPoints& weaknesses);
    virtual void TurnOffWeakPoint(const Ref<WeakPointAttribute>& weakPoint, Vec3 bulletEnd);
    virtual void TurnOnWeakPoint(const Ref<WeakPointAttribute>& weakPoint);
    virtual Routine TurnOffWeakPointAsync(Ref<WeakPointAttribute> weakPoint, Vec3 bulletEnd);
    virtual void HitWeakPoint(const Ref<WeakPointAttribute>& weakPoint) {}

    List<Ref<Collider>> GetWeaknesses() const { return Weaknesses; }  // never null once created
    void SetIsDead(bool isDead);
    void DrawImpactBlood(Vec3 position);

protected:
    Ref<SceneObject> ObjectOf(const Ref<WeakPointAttribute>& weakPoint) const;  // null when none is named so

private:
    Routine DelayHideWeakPoint();

public:
    // ---- not used by the game
    virtual void RestoreWeakPointEvent();
};

}
