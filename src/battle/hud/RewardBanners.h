#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

class E_ItemReward;
struct RewardItem;
struct Ticket;

// ---- not used by the game

// A strip with what a boss has left behind.
class UIBossReward : public Component {
    COMPONENT(UIBossReward, Component);
    FIELD(iconBossImg, List<Ref<Image>>);
    FIELD(amountTxt, List<Ref<Label>>);
    FIELD(slots, List<Ref<SceneObject>>);
    FIELD(ticketTransforms, List<Ref<SceneObject>>);

public:
    void SetIcon(Ref<Sprite> icon);
    void SetAmount(int amount);
    void SetRewardTicket(Ref<Ticket> ticket, int index);
    // One row after the other, `wait` seconds apart, as far as there are slots.
    Routine InitReward(List<Ref<RewardItem>> rewards, Ref<SceneObject> row, float wait);
    void ReShow(List<Ref<RewardItem>> rewards);

private:
    std::vector<Ref<E_ItemReward>> rows_;
};

// Collected cash flies to the counter.
class UICashEffect : public Component {
    COMPONENT(UICashEffect, Component);
    OPTIONAL_FIELD(myAnimator, Ref<SceneObject>);  // what flies
    FIELD(myCash, Ref<Label>);
    FIELD(myCash2, Ref<Label>);
    FIELD(movePoint, Ref<SceneObject>);     // where to
    FIELD(currentPoint, Ref<SceneObject>);  // from where

public:
    MESSAGE_FIELD(SocketO_PickupCash, TED_CallMessage<Vec3, int>);

    void onCreated() override;

private:
    Routine Fly();
};

}
