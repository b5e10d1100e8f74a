/*
 * Cuts a hole in a screen-wide mask around one control and puts a hint and a tapping hand next to
 * it. Play() stores the path and the shade of the bands, drops the old target and runs
 * onLateFrame() once at once. From then on onLateFrame() does the work: it looks for the control
 * while it has none, measures it anew, and lays the bands, the frame, the hint and the hand around
 * it.
 */
#include "screens/play/tutorial/GuideMask.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include <numbers>
#include <ranges>

namespace game {

REGISTER_COMPONENT(GuideMask);

static constexpr float Dimness = 0.53f;

void GuideMask::Play(const Text& target, bool dims) {
    path_ = target;
    for (auto& band : bands) {
        auto shade = band->object()->get<Image>();
        Color color = shade->color();
        color.a = dims ? Dimness : 0;
        shade->setColor(color);
    }
    // onLateFrame() searches only when the target is missing or inactive, so the old one must go
    // or the hole would stay on it.
    target_ = nullptr;
    object()->setActive(true);
    onLateFrame();
}

// Depth first. An inactive child is passed over with all that is below it, so a hit has no
// inactive parent between itself and `above`.
static Ref<SceneObject> activeBelow(const SceneObject& above, std::string_view name) {
    for (auto& child : above.children()) {
        if (!child || !child->isActive()) continue;
        if (child->name() == name) return child;
        if (auto found = activeBelow(*child, name)) return found;
    }
    return nullptr;
}

// Alternatives stand behind each other, parted by blanks.
Ref<SceneObject> GuideMask::FindTarget() const {
    for (auto alternative : std::views::split(path_.view(), ' ')) {
        std::string_view path(alternative.begin(), alternative.end());
        size_t slash = path.find('/');
        auto screen = world().findObject(path.substr(0, slash));
        auto control = screen ? activeBelow(*screen, path.substr(slash + 1)) : nullptr;
        if (!control) continue;
        Rectangle::of(*screen)->layOut();  // what has just come has no place yet
        return control;
    }
    return nullptr;
}

void GuideMask::onLateFrame() {
    constexpr float Margin = 8;
    if (!path_.isEmpty() && (!target_ || !target_->isActive())) target_ = FindTarget();
    const Area whole = Rectangle::of(*object())->area();
    const Area hole = target_ ? Rectangle::of(*target_)->areaIn(*object()).grown(Margin) : Area{};
    // Measured from the mask's lower left corner. With the mask at (-960, -540) and the hole at
    // (92, -58), sized 216 by 116, low is (1052, 482) and high is (1268, 598).
    const Vec2 low(hole.x - whole.x, hole.y - whole.y), high = low + Vec2(hole.w, hole.h);
    const std::pair<Vec2, Vec2> corners[] = {{{0, 0}, {whole.w, low.y}},
                                             {{0, high.y}, {whole.w, whole.h}},
                                             {{0, low.y}, {low.x, high.y}},
                                             {{high.x, low.y}, {whole.w, high.y}}};
    for (int i = 0; i < bands.size(); ++i) {
        bands[i]->object()->setActive(target_ || path_.isEmpty());
        bands[i]->setOffsets(corners[i].first, corners[i].second);
    }
    TargetArena->object()->setActive(bool(target_));
    TargetArena->setOffsets(low, high);
    PlaceHintAndHand(hole, whole);
}

// Compares the whole of path_ with single entries, so a path with alternatives matches none and
// its hint stands beside. An entry in both lists counts as above.
float GuideMask::WhereUpright() const {
    auto holds = [this](const Text& controls) {
        return std::ranges::any_of(std::views::split(controls.view(), ' '), [this](auto control) {
            return std::string_view(control.begin(), control.end()) == path_.view();
        });
    };
    return holds(hintsAbove) ? 1 : holds(hintsBelow) ? -1 : 0;
}

// Towards the middle of the screen: the hand taps beside the control, and the hint stands behind the hand.
// What the control is about mostly lies above it. Where there is no room, the hand taps from above or below.
void GuideMask::PlaceHintAndHand(const Area& hole, const Area& whole) {
    constexpr float Edge = 32, Tap = 10, TapsPerSecond = 1.2f;
    if (!target_) {
        if (path_.isEmpty()) hint->setAnchoredPosition({0, hint->size().y});
        return;
    }
    const Vec2 half = hint->size() / 2.f, limit = Vec2(whole.w, whole.h) / 2.f - half - Edge;
    const float inwards = hole.middle().x < 0 ? 1 : -1, room = hand->size().x + 2 * Tap;
    const float upright = WhereUpright();
    Vec2 place = hole.middle() + (upright ? Vec2(0, upright * (hole.h / 2 + room + half.y))
                                          : Vec2(inwards * (hole.w / 2 + room + half.x), 0));
    const bool fits = std::abs(place.x) <= limit.x;
    // The hand will tap from above or below, so its room beside the control is not needed and the
    // hint moves in to Edge. With a hand 100 wide, room is 120 and the hint comes 88 nearer.
    if (!upright && !fits) place.x += inwards * (Edge - room);
    hint->setAnchoredPosition(glm::clamp(place, -limit, limit));

    const Vec2 side = upright ? Vec2(0, upright)
                      : fits  ? Vec2(inwards, 0)
                              : Vec2(0, hole.middle().y < 0 ? 1 : -1);
    const auto tap = float(std::sin(world().exactTime() * TapsPerSecond * 2 * std::numbers::pi));
    const Vec2 reach = (Vec2(hole.w, hole.h) + hand->size()) / 2.f + Tap * tap;
    hand->setAnchoredPosition(side * reach);
    // The unturned hand belongs below the control: side (0, -1) gives 0 degrees, (1, 0) gives 90
    // and (0, 1) gives 180.
    hand->object()->setLocalEulerAngles({0, 0, std::atan2(side.x, -side.y) * RadiansToDegrees});
}

}
