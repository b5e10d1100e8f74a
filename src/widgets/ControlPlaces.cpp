/*
 * Works out where touch controls lie by default, and keeps the player's own layout on the device.
 * keepPlace writes position, scale and opacity under keys made from the control's name;
 * restorePlace reads the same keys and applies what it finds. ControlPlace deals with the default
 * alone, and MirroredWithTools follows the chosen side through an event of Config.
 */
#include "widgets/ControlPlaces.h"
#include "engine/device/Phone.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "state/Config.h"
#include "text/Format.h"
#include <charconv>
#include <cmath>

namespace game {

REGISTER_COMPONENT(ControlPlace);
REGISTER_COMPONENT(MirroredWithTools);
REGISTER_COMPONENT(ForThumbs);

Vec2 ControlPlace::DefaultPlace(bool left) const {
    Vec2 place = left ? m_leftOriginalCoods : m_rightOriginalCoods;
    float wider = Rectangle::of(*object())->parent()->size().x - Canvas::Reference.x;
    // On a parent 2340 wide, wider is 420: an x of 1700 becomes 2120, still 220 from the right
    // edge, while an x of 300 stays.
    if (place.x > Canvas::Reference.x / 2) place.x += wider;
    return place;
}

bool ControlPlace::IsAtDefault(bool left) const {
    // Positions pass through float sums and stored text, so an exact comparison could fail on
    // rounding.
    constexpr float Same = 0.1f;
    return glm::distance(Rectangle::of(*object())->anchoredPosition(), DefaultPlace(left)) < Same;
}

// Changes only the object; the kept preferences stay as they are until keepPlace is called.
void ControlPlace::Reset(bool left) {
    object()->setLocalScale(Vec3(1));
    Rectangle::of(*object())->setAnchoredPosition(DefaultPlace(left));
    if (auto group = object()->get<OpacityGroup>()) group->setOpacity(1);
}

void MirroredWithTools::onCreated() {
    Config::OnCustomControlChange.add({this, &MirroredWithTools::TakeSide});
    // The event tells only of later changes, so the present side is taken here.
    TakeSide();
}

void MirroredWithTools::onDestroyed() {
    // The event belongs to Config and not to this object, so it would go on calling a destroyed
    // component.
    Config::OnCustomControlChange.remove({this, &MirroredWithTools::TakeSide});
}

void MirroredWithTools::TakeSide() {
    bool left = Config::GetLeftControl();
    // What follows mirrors from wherever the widget is now, so doing it twice for the same side
    // would undo it. left_ begins as true because the template is laid out for the left.
    if (std::exchange(left_, left) == left) return;
    auto& own = *Rectangle::of(*object());
    Vec2 low = own.anchorMin(), high = own.anchorMax(), at = own.anchoredPosition();
    // Each new edge comes from the opposite old one, which keeps the minimum below the maximum:
    // 0.1 to 0.3 becomes 0.7 to 0.9.
    own.setAnchors({1 - high.x, low.y}, {1 - low.x, high.y});
    own.setPivot({1 - own.pivot().x, own.pivot().y});
    own.setAnchoredPosition({-at.x, at.y});
}

void ForThumbs::onActivated() {
    if (!phone().hasTouchScreen) object()->setActive(false);
}

namespace {

struct Keys {
    Text position, scale, opacity;
    explicit Keys(std::string_view name)
        // This one was once misspelt, and devices hold it so.
        :
        position(name == "fire3Control" ? Text("fire3ontrolPosition") : name + Text("Position")),
        scale(name + Text("Scale")), opacity(name + Text("Alpha")) {}
};

// Two numbers, written the same in every language: a layout outlives a change of it.
Text written(Vec2 pair) { return Format("{0} {1}", pair.x, pair.y); }

// 1 1 if they cannot be read.
Vec2 readPair(const Text& key) {
    std::string text = preferences().text(key).str();
    // from_chars knows only the point, so "0,5 1,25" is made readable as 0.5 and 1.25.
    std::ranges::replace(text, ',', '.');
    const char *begin = text.data(), *end = begin + text.size();
    Vec2 pair;
    auto first = std::from_chars(begin, end, pair.x);
    // Exactly one space must part the numbers, since from_chars doesn't skip blanks.
    if (first.ec != std::errc() || first.ptr == end || *first.ptr != ' ') return Vec2(1);
    if (std::from_chars(first.ptr + 1, end, pair.y).ec != std::errc()) return Vec2(1);
    // from_chars also accepts "inf" and "nan", which would be no use as a place or a size.
    return std::isfinite(pair.x) && std::isfinite(pair.y) ? pair : Vec2(1);
}

}

void keepPlace(const Rectangle& control, std::string_view name) {
    Keys keys(name);
    preferences().setText(keys.position, written(control.anchoredPosition()));
    preferences().setText(keys.scale, written(Vec2(control.object()->localScale())));
    if (auto group = control.object()->get<OpacityGroup>())
        preferences().setReal(keys.opacity, group->opacity());
}

void restorePlace(Rectangle& control, std::string_view name) {
    Keys keys(name);
    auto& kept = preferences();
    // 1 1 is no place that anybody chose.
    if (Vec2 place = readPair(keys.position); kept.has(keys.position) && place != Vec2(1))
        control.setAnchoredPosition(place);
    // An unreadable scale thus becomes normal size, whereas an unreadable position leaves the
    // control where it is.
    if (kept.has(keys.scale)) control.object()->setLocalScale({readPair(keys.scale), 1});
    auto group = control.object()->get<OpacityGroup>();
    if (group && kept.has(keys.opacity)) group->setOpacity(kept.real(keys.opacity, 1));
}

}
