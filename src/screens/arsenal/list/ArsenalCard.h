#pragma once
#include "engine/ui/CarouselCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "widgets/offers/GearDealer.h"

namespace game {

// One thing that the arsenal lists, of whatever kind.
struct ArsenalItem : Object {
    struct Stat {
        Text name, value;
        float share;  // of its bar
    };

    int id = 0;
    Text name, about;
    Text state;  // equipped, its level, how many there are
    Ref<Sprite> picture;
    std::vector<Stat> stats;
    bool isOnSale = false, isLocked = false;
    Action<void()> view;  // opens its own screen, if it has one
    GearStep step, stepForGold;
};

// It is largest in the middle of the row, where alone its buttons work; pressed elsewhere, it comes there.
class ArsenalCard : public CarouselCell {
    COMPONENT(ArsenalCard, CarouselCell);
    FIELD(body, Ref<Button>);
    FIELD(picture, Ref<Image>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(aboutTxt, Ref<Label>);
    FIELD(stateTxt, Ref<Label>);
    FIELD(sale, Ref<SceneObject>);
    FIELD(stats, List<Ref<SceneObject>>);
    FIELD(steps, Ref<SceneObject>);
    FIELD(viewBtn, Ref<Button>);
    FIELD(stepBtn, Ref<Button>);
    FIELD(goldBtn, Ref<Button>);

public:
    void onRecord(const Ref<Object>& record) override;
    void onPlace(float place) override;
    void OnPressed();

private:
    bool IsInMiddle() const;

    Ref<ArsenalItem> item_;
};

}
