/*
 * Turns a list of rewards into cards that appear one after the other. Received sorts out what the
 * player gets, ShowPrizes sets the pace, and ShowPrize copies the template, fills the copy and
 * plays its sound. On the card, Prize chooses the style, counts the amount up and lets the card
 * bounce in.
 */
#include "widgets/rewards/Prizes.h"
#include "config/model/GameConfig.h"
#include "config/model/Rewards.h"
#include "config/rules/Grants.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollPanel.h"
#include "services/SoundManager.h"
#include "state/queries/Rewards.h"
#include "state/queries/Weapons.h"
#include "text/Culture.h"
#include "widgets/rewards/C_ItemReward.h"
#include "wiring/entities/RewardEntities.h"

namespace game {

REGISTER_COMPONENT(Prize);

// ---- what is shown

List<Ref<RewardItem>> Received(const List<Ref<RewardItem>>& rewards) {
    // Null gives an empty list, so that ShowPrizes can ask for the size without a check.
    auto received = List<Ref<RewardItem>>::empty();
    for (int i = 0; rewards && i < rewards.size(); ++i) {
        auto reward = rewards[i];
        // The replacement may be null, and then the reward is dropped. A level passes even with a
        // quantity of 0.
        if (reward->Quantity < 1 && reward->RewardType != RewardType::Level)
            reward = inPlaceOf(*ConfigDataHelper::data, *reward);
        if (reward) received.add(reward);
    }
    return received;
}

void ShowPrize(const Ref<RewardItem>& reward, const Ref<SceneObject>& card, SceneObject& parent) {
    auto cell = instantiate(card, &parent);
    cell->setActive(true);
    auto entity = cell->get<E_ItemReward>();
    // The reward goes to the cell before Prize gets its value, because CountUp starts from the
    // text that the label has by then.
    entity->C_ItemReward->SocketO->Item->Set(reward);
    if (auto prize = cell->get<Prize>()) prize->SetValue(*reward);
    if (auto sound = cell->get<C_ItemRewardSound>()) {
        sound->SetItem(reward);
        SoundManager::PlaySound(sound->mySource->clip, 1);
    }
}

// The parameters are taken by value: the routine lives on after the call returns, and references
// might no longer be valid after a wait.
Routine ShowPrizes(List<Ref<RewardItem>> rewards, Ref<SceneObject> card, Ref<SceneObject> parent,
                   float wait) {
    constexpr float Between = 0.5f;
    auto panel = parent->getAbove<ScrollPanel>();
    co_await seconds(wait);
    for (int i = 0; i < rewards.size(); ++i) {
        ShowPrize(rewards[i], card, *parent);
        if (panel) {  // where there are more than fit
            // The layout is brought up to date at once, so that the scroll reckons with the card
            // just added.
            Rectangle::of(*parent)->layOut();
            panel->scrollTo({1, 0}, 0.3f);
        }
        // With a wait of 1 second the cards come at 1, 1.5 and 2 seconds. The routine ends half a
        // second after the last one.
        co_await seconds(Between);
    }
}

// ---- a card

static const char* cardFor(const RewardItem& reward) {
    switch (reward.RewardType) {
    case RewardType::Currency:
        return reward.ItemId == int(CurrencyId::Gold) ? "prize-best" : "prize";
    case RewardType::Weapon:
    case RewardType::Turret:
    case RewardType::Avatar:
        return "prize-best";
    default:
        return "prize-rare";
    }
}

void Prize::SetValue(const RewardItem& reward) {
    object()->get<Image>()->setStyle(cardFor(reward));
    CountUp(reward.Quantity);
}

// Counts only the number and keeps what stands around it: "+1500 x" is split into "+" and " x",
// and the number between them runs up from 0. At the end the original text is put back exactly as
// it was. Quantities below 10 and texts without a digit stay untouched.
void Prize::CountUp(int quantity) {
    constexpr int WorthCounting = 10;
    constexpr float Time = 0.7f;  // seconds
    constexpr const char* Digits = "0123456789";
    std::string all = amount->text().isEmpty() ? "" : amount->text().str();
    size_t first = all.find_first_of(Digits);
    if (quantity < WorthCounting || first == all.npos) return;
    std::string before = all.substr(0, first), behind = all.substr(all.find_last_of(Digits) + 1);
    Tween::number(*object(), 0, float(quantity), Time,
                  [=, this](float now) { amount->setText(before + Grouped(int(now)).str() + behind); })
        .ease(Ease::OutQuadratic)
        .whenDone([this, all] { amount->setText(all); });
}

// The bounce starts anew each time the card is activated.
void Prize::onActivated() { shownAt_ = world().realTime(); }

// Draws the card changed for its first 0.34 seconds and leaves it alone afterwards. It is fully
// opaque after a third of that time, while the size goes from 0.55 to 1 and overshoots a little on
// the way.
void Prize::onCanvasPass(CanvasPass& pass) {
    constexpr float Time = 0.34f, From = 0.55f;
    float part = float(world().realTime() - shownAt_) / Time;
    if (part >= 1) return;
    pass.state.opacity *= std::min(part * 3, 1.f);
    float size = From + (1 - From) * eased(Ease::OutBack, part);
    Vec2 middle = Rectangle::of(*object())->area().middle();
    // Moves the middle to the origin, scales, and moves it back; otherwise the card would drift
    // while it grows.
    pass.state.place = pass.state.place * Placement::moved(middle) * Placement::scaled(Vec2(size)) *
                       Placement::moved(-middle);
}

}
