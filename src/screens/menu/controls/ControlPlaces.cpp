/*
 * Stores a control's position, scale and opacity in the device's preferences and applies them
 * again. Both directions build their keys with Keys, so they agree on them.
 */
#include "screens/menu/controls/ControlPlaces.h"
#include "engine/files/Preferences.h"
#include "engine/ui/OpacityGroup.h"
#include "text/Format.h"
#include <charconv>
#include <cmath>

namespace game {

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
    Text text = preferences().text(key);
    const char *begin = text.view().data(), *end = begin + text.size();
    Vec2 pair;
    auto first = std::from_chars(begin, end, pair.x);
    // For "12.5 -40" the first number ends exactly at the space, and the second is read from just
    // behind it.
    if (first.ec != std::errc() || first.ptr == end || *first.ptr != ' ') return Vec2(1);
    if (std::from_chars(first.ptr + 1, end, pair.y).ec != std::errc()) return Vec2(1);
    // from_chars also accepts "inf" and "nan", which must not reach the layout.
    return std::isfinite(pair.x) && std::isfinite(pair.y) ? pair : Vec2(1);
}

}

void keepPlace(const Rectangle& control, std::string_view name) {
    Keys keys(name);
    preferences().setText(keys.position, written(control.anchoredPosition()));
    preferences().setText(keys.scale, written(Vec2(control.object()->localScale())));
    // A control without an OpacityGroup writes no opacity, so an earlier entry under that key
    // stays.
    if (auto group = control.object()->get<OpacityGroup>())
        preferences().setReal(keys.opacity, group->opacity());
}

void restorePlace(Rectangle& control, std::string_view name) {
    Keys keys(name);
    auto& kept = preferences();
    // 1 1 is no place that anybody chose.
    if (Vec2 place = readPair(keys.position); kept.has(keys.position) && place != Vec2(1))
        control.setAnchoredPosition(place);
    // An unreadable scale therefore becomes the normal size, while an unreadable position leaves
    // the control where it is.
    if (kept.has(keys.scale)) control.object()->setLocalScale({readPair(keys.scale), 1});
    auto group = control.object()->get<OpacityGroup>();
    if (group && kept.has(keys.opacity)) group->setOpacity(kept.real(keys.opacity, 1));
}

}
