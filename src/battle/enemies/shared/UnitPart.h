#pragma once
#include "engine/scene/World.h"
#include "framework/messaging/Messages.h"
#include "game.h"

namespace game {

class BotNetwork;
struct EnemyStats;

// A component that stands beside a unit's hub, or below it. Units are used again: each activation begins a
// new life, and nothing of the last one may show in it. So keep the running state in a PerLife, and hear
// messages through Listen: both are renewed by themselves. Whoever overrides a hook calls the base first.
class UnitPart : public Component {
    COMPONENT(UnitPart, Component);
    OPTIONAL_FIELD(botNet, Ref<BotNetwork>);  // else the nearest one on or above the object

public:
    static constexpr float SetUpDelay = 0.1f;  // seconds

    // The state of one life, as it is written in T: `PerLife<Life> life_{this};`, then `life_->shots`.
    template <class T> class PerLife {
    public:
        explicit PerLife(UnitPart* owner) {
            owner->states_.push_back({&state_, [](void* state) { *static_cast<T*>(state) = T(); }});
        }
        PerLife(const PerLife&) = delete;
        T* operator->() { return &state_; }
        const T* operator->() const { return &state_; }

    private:
        T state_{};
    };

    void onActivated() override;
    void onDeactivated() override;

    Ref<EnemyStats> Stats() const;
    bool IsDead() const;
    float HealthShare() const;  // 1 when it is unhurt
    // Damage that counts as the player's.
    void Hurt(int damage, bool showNumber);

protected:
    // Hears the message until the life ends.
    template <class... A>
    void Listen(const Ref<TED_VoidMessage<A...>>& message,
                std::type_identity_t<Action<void(A...)>> listener) {
        message->AddListener(listener);
        heard_.push_back({message, std::move(listener)});
    }
    // A unit is activated before its spawner or carrier has finished with it: what needs its place, its
    // parent or its group comes a moment later.
    void SetUpLate(Action<void()> setUp) { callLater(std::move(setUp), SetUpDelay); }
    // Takes it out of the battle at once, without a death, and keeps it for another life.
    void PutAway();

private:
    struct State {
        void* state;
        void (*renew)(void*);
    };
    struct Heard {
        Ref<Message> message;
        AnyAction listener;
    };
    std::vector<State> states_;
    std::vector<Heard> heard_;
};

// Puts all objects below a unit back as its template has them when a life ends: parent, place, turn, size,
// shown or hidden, and no tween. So no unit has to undo what it opened, threw off, fired or left behind.
class RestPose : public Component {
    COMPONENT(RestPose, Component);

public:
    void onCreated() override;
    void onDeactivated() override;

private:
    struct Rest {
        Ref<SceneObject> part, parent;
        Vec3 position, scale;
        Quat rotation;
        bool shown;
    };
    void Remember(SceneObject& parent);

    std::vector<Rest> parts_;
};

inline float FrameTime() { return World::get().frameTime(); }

// For the optional parts of a template.
inline void Show(const Ref<SceneObject>& part, bool shown = true) {
    if (part) part->setActive(shown);
}
inline void Hide(const Ref<SceneObject>& part) { Show(part, false); }

}
