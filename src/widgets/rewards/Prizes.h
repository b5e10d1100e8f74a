#pragma once
#include "engine/scene/Routine.h"
#include "engine/ui/Label.h"
#include "game.h"

// What the popups that hand out rewards have in common.
namespace game {

struct RewardItem;

// Those that the player really gets. Gear that he has already comes with a quantity below 1 and turns into
// its price; other things with a quantity below 1 are left out, but for levels.
List<Ref<RewardItem>> Received(const List<Ref<RewardItem>>& rewards);

// One card after the other, copies of the template.
Routine ShowPrizes(List<Ref<RewardItem>> rewards, Ref<SceneObject> card, Ref<SceneObject> parent, float wait);
void ShowPrize(const Ref<RewardItem>& reward, const Ref<SceneObject>& card, SceneObject& parent);

// The card of a reward comes in with a bounce, and its amount counts up.
class Prize : public Component {
    COMPONENT(Prize, Component);
    FIELD(amount, Ref<Label>);

public:
    void SetValue(const RewardItem& reward);  // precious things have another card

    void onActivated() override;
    void onCanvasPass(CanvasPass& pass) override;

private:
    void CountUp(int quantity);

    double shownAt_ = 0;
};

}
