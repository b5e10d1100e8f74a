/*
 * Fills one carousel card from an ArsenalItem, and scales and styles it by its distance from the
 * middle of the row. onRecord keeps the item for OnPressed, which calls its view when the card is
 * in the middle and otherwise scrolls the carousel to it, so a record must come before a press.
 */
#include "screens/arsenal/list/ArsenalCard.h"
#include "engine/ui/Carousel.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Scroller.h"
#include "engine/ui/Slider.h"
#include "text/Casing.h"

namespace game {

REGISTER_COMPONENT(ArsenalCard, OPERATION(OnPressed));

void ArsenalCard::onRecord(const Ref<Object>& record) {
    auto& item = *(item_ = record.as<ArsenalItem>());
    picture->setPicture(item.picture);
    picture->setColor(item.isLocked ? Color{0.45f, 0.45f, 0.45f, 1} : Color{});
    nameTxt->setText(toUpper(item.name));
    aboutTxt->setText(item.about ? item.about : "");
    stateTxt->setText(item.state ? item.state : "");
    sale->setActive(item.isOnSale);
    // Rows beyond the item's stats are hidden, since they may still hold those of an earlier
    // record; stats beyond the rows are dropped.
    for (int i = 0; i < stats.size(); ++i) {
        stats[i]->setActive(size_t(i) < item.stats.size());
        if (size_t(i) >= item.stats.size()) continue;
        auto& stat = item.stats[size_t(i)];
        stats[i]->find("Name")->get<Label>()->setText(stat.name);
        stats[i]->find("Value")->get<Label>()->setText(stat.value);
        stats[i]->find("Bar")->get<Slider>()->setValue(stat.share);
    }
    viewBtn->object()->setActive(bool(item.view));
    item.step.ShowOn(*stepBtn);
    item.stepForGold.ShowOn(*goldBtn);
}

bool ArsenalCard::IsInMiddle() const { return std::abs(float(index()) - carousel()->position()) < 0.5f; }

void ArsenalCard::onPlace(float place) {
    constexpr float AtTheSide = 0.76f;
    CarouselCell::onPlace(place);
    // Capped at 1: half a cell away gives a scale of 0.88, and from one cell on it stays 0.76.
    float away = std::min(std::abs(float(index()) - carousel()->position()), 1.f);
    body->object()->setLocalScale(Vec3(std::lerp(1.f, AtTheSide, away)));
    body->object()->get<Image>()->setStyle(IsInMiddle() ? "card-best" : "card");
    steps->setActive(IsInMiddle());
}

void ArsenalCard::OnPressed() {
    if (IsInMiddle()) return item_->view();
    carousel()->scroller()->scrollTo(index(), 0.25f);
}

}
