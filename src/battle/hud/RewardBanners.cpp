/*
 * Fills a strip of boss rewards and lets collected cash fly to its counter. InitReward builds the
 * reward rows over time and keeps them in rows_, which ReShow later fills with new items, so it
 * has to run first. The cash effect starts from a pickup message and refreshes both counters once
 * the flight is over.
 */
#include "battle/hud/RewardBanners.h"
#include "assets/AssetsManager.h"
#include "battle/hud/Panel.h"
#include "battle/score/UIBattleMedalManager.h"
#include "config/model/Boosters.h"
#include "config/model/Rewards.h"
#include "engine/motion/Tween.h"
#include "framework/messaging/Connections.h"
#include "wiring/entities/RewardEntities.h"
#include "wiring/holders/RewardHolders.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(UIBossReward);
REGISTER_COMPONENT(UICashEffect);

void UIBossReward::SetIcon(Ref<Sprite> icon) {
    object()->setActive(true);
    for (auto& image : iconBossImg) image->setPicture(icon);
}

void UIBossReward::SetAmount(int amount) {
    for (auto& label : amountTxt) label->setText(Format("x{0}", amount));
}

void UIBossReward::SetRewardTicket(Ref<Ticket> ticket, int index) {
    if (!ticket || index < 0 || index >= ticketTransforms.size()) return;
    AssetsManager::Instance()->GetGameObjectTicketBy(ticket, ticketTransforms[index].get());
    ticketTransforms[index]->setActive(true);
}

// The list and the row are taken by value, so they stay alive while the routine is suspended.
Routine UIBossReward::InitReward(List<Ref<RewardItem>> rewards, Ref<SceneObject> row, float wait) {
    // Surplus rewards are dropped: five rewards for three slots make three rows, the first after
    // one wait. A null list makes none.
    for (int i = 0; rewards && i < std::min(rewards.size(), slots.size()); ++i) {
        co_await seconds(wait);
        auto copy = instantiate(row, slots[i].get());
        copy->setLocalPosition(Vec3(0));
        copy->setActive(true);
        outputs<SocketO_ItemReward>(*rows_.emplace_back(copy->get<E_ItemReward>()))->Item->Set(rewards[i]);
    }
}

void UIBossReward::ReShow(List<Ref<RewardItem>> rewards) {
    // Bounded by the rows already made, not by the slots, so it is harmless while InitReward is
    // still adding some.
    for (int i = 0; rewards && i < std::min(rewards.size(), int(rows_.size())); ++i) {
        auto& row = rows_[size_t(i)];
        SetActive(row, false);  // it appears anew
        SetActive(row, true);
        outputs<SocketO_ItemReward>(*row)->Item->Set(rewards[i]);
    }
}

void UICashEffect::onCreated() {
    SocketO_PickupCash->Register([this](Vec3, int) {
        if (isRunning() && myAnimator) startRoutine(Fly());
    });
}

Routine UICashEffect::Fly() {
    myAnimator->setActive(true);
    // A local position is copied, which matches the starting point only if both objects share a
    // parent. The target is a world position.
    myAnimator->setLocalPosition(currentPoint->localPosition());
    Tween::position(*myAnimator, movePoint->position(), 1);
    // The total is read after the wait, so it includes cash collected during the flight.
    co_await seconds(1.35f);
    if (auto medals = UIBattleMedalManager::Instance())
        for (auto& label : {myCash, myCash2}) label->setText(ToText(medals->GetFarmCash()));
    myAnimator->setActive(false);
}

}
