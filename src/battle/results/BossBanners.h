#pragma once
#include "engine/motion/Animator.h"
#include "framework/messaging/Messages.h"
#include "widgets/rewards/C_ItemReward.h"
#include <deque>

// What celebrates the fall of a boss. Lists of seven go by the kind of boss: main, sub, big, occult,
// assassin, special, uncanny.
namespace game {

struct EnemyStats;

// Names the boss that has fallen, and the weapon in hand. It is hidden in between.
class UIKillBoss : public Component {
    COMPONENT(UIKillBoss, Component);
    FIELD(iconBossSource, List<Ref<Sprite>>);
    FIELD(nameBossTxt, List<Ref<Label>>);
    FIELD(iconBossImg, List<Ref<Image>>);
    FIELD(iconWeaponImg, Ref<Image>);

public:
    void onCreated() override;
    void OnBossDie(Ref<EnemyStats> boss);

private:
    static Routine Show(Ref<UIKillBoss> banner, int kind);
};

// What a boss has given: one cell after the other, then a gift flies into the bag. Rewards wait their turn.
class UIKillBossReward : public Component {
    COMPONENT(UIKillBossReward, Component);
    FIELD_WITH(timeHideReward, 2, float);  // seconds after the last cell
    FIELD_WITH(timeShowFly, 2, float);     // until the gift shows
    FIELD_WITH(timeWaitFly, 1, float);     // until it flies
    FIELD_WITH(timeFly, 1, float);
    FIELD(itemRewards, List<Ref<C_ItemReward>>);  // hidden; rewards beyond them are left out
    FIELD(endGiftPoint, Ref<SceneObject>);
    FIELD(endBagPoint, Ref<SceneObject>);
    OPTIONAL_FIELD(bagAnimator, Ref<Animator>);
    FIELD(Effect_Item_Fly, Ref<SceneObject>);

public:
    MESSAGE_FIELD(SocketO_PickupCash, TED_CallMessage<Vec3, int>);
    MESSAGE_FIELD(SocketO_HideWarning, TED_VoidMessage<>);  // the rewards are about to show

    void onFirstFrame() override;
    void OnKillBossReward(Vec3 position, List<Ref<RewardItem>> rewards, float scale);
    void PickupCash(Vec3 position, int amount);

private:
    void Queue(List<Ref<RewardItem>> rewards);
    Routine ShowQueued();
    Routine FlyGift();

    std::deque<List<Ref<RewardItem>>> queue_;
    RoutineHandle playing_;
};

// ---- not used by the game

// Like UIKillBoss, with a banner of its own for each kind of boss. Its owner connects it.
class UIKillBossEffect : public Component {
    COMPONENT(UIKillBossEffect, Component);
    FIELD(bossObjs, List<Ref<SceneObject>>);
    FIELD(iconWeaponImgs, List<Ref<Image>>);

public:
    void OnBossDie(Ref<EnemyStats> boss);

private:
    static Routine Show(Ref<UIKillBossEffect> banners, int kind);

    bool isBusy_ = false;
};

}
