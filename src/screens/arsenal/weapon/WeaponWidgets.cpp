#include "screens/arsenal/weapon/WeaponWidgets.h"
#include "state/queries/Times.h"
#include "text/Culture.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(SlotMarker);
REGISTER_COMPONENT(PriceButton);

void SlotMarker::PointAt(Vec3 place) {
    Vec2 goal = Vec2(object()->toLocal(place));
    Vec2 half = Rectangle::of(*object())->size() * 0.5f;
    Vec2 start = glm::clamp(goal * Vec2(0.2f, 1), -half, half), way = goal - start;
    line->setAnchoredPosition(start);
    line->setSize({glm::length(way), 2.5f});
    line->object()->setLocalEulerAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

void PriceButton::Offer(int64_t price, int64_t oldPrice, Action<void()> buy) {
    if (price == 0) return Hide();
    Offer(Grouped(price), std::move(buy));
    discountObj->setActive(oldPrice > price);
    if (oldPrice > price)
        discountText->setText(Format("{0}  -{1}%", ConfigDataHelper::StrikeThrough(Grouped(oldPrice)),
                                     int(float(oldPrice - price) / float(oldPrice) * 100)));
}

void PriceButton::Offer(Text price, Action<void()> buy) {
    object()->setActive(true);
    priceText->setText(std::move(price));
    discountObj->setActive(false);
    button->onClick.removeAll();
    button->onClick.add(std::move(buy));
}

}
