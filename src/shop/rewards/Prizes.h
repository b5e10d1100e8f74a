#pragma once
#include "engine/scene/Routine.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game.h"

// What the popups that hand out rewards have in common.
namespace game {

struct RewardItem;

// Those that the player really gets. A weapon that is owned already comes with a quantity below 1 and turns
// into its price in cash; other things with a quantity below 1 are left out, but for levels.
List<Ref<RewardItem>> Received(const List<Ref<RewardItem>>& rewards);

// One card after the other, copies of the template. The component is the popup that shows them.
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

// Snips of coloured paper that rain through its rectangle.
class Confetti : public Graphic {
    COMPONENT(Confetti, Graphic);
    FIELD_WITH(count, 64, int);

public:
    Confetti() { setCatchesPointer(false); }
    void onActivated() override;
    void draw(Painter& painter, const Look& look) override;

private:
    double shownAt_ = 0;
};

// Its picture flies from the middle of the screen to where it stands, many times over: what was won goes into
// the wallet.
class FlyingCoins : public Image {
    COMPONENT(FlyingCoins, Image);
    FIELD_WITH(count, 9, int);
    FIELD_WITH(seconds, 0.55f, float);  // each flies

public:
    FlyingCoins() { setCatchesPointer(false); }
    void onActivated() override;
    void draw(Painter& painter, const Look& look) override;

private:
    double shownAt_ = 0;
};

// The folded ends of a ribbon, which stick out behind the board that lies on it.
class RibbonEnds : public Graphic {
    COMPONENT(RibbonEnds, Graphic);
    FIELD_WITH(length, 62, float);  // beyond the board, units
    FIELD_WITH(drop, 20, float);    // how much lower than the board they hang

public:
    RibbonEnds() { setCatchesPointer(false); }
    void draw(Painter& painter, const Look& look) override;
};

}
