/*
 * Takes a snapshot of the user interface by running a canvas pass that records graphics. The
 * canvases go through it in rising order, so the list of graphics runs from the lowest to the
 * topmost, and a second list gathers each graphic's object and all its ancestors with the area
 * they cover together. The searches for one name or text walk these lists from the back, so what
 * lies on top wins. A snapshot holds plain pointers into the scene and must not be used after
 * those objects are gone.
 */
#include "app/script/Seen.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPass.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/Ui.h"

namespace app {

using namespace engine;

// Areas that do not overlap give a negative width or height: 0 to 10 and 20 to 30 give x 20 and
// width -10. Callers therefore test for <= 0.
static Area common(Area a, Area b) {
    float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.w, b.x + b.w) - x, std::min(a.y + a.h, b.y + b.h) - y};
}
static Area around(Area a, Area b) {
    float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.w, b.x + b.w) - x, std::max(a.y + a.h, b.y + b.h) - y};
}

// <b>, <color=red> and their like are no part of what is read.
static std::string withoutMarks(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // A '<' that no '>' follows is ordinary text: "a < b" stays whole, while "<b>Buy</b>"
        // becomes "Buy".
        size_t end = text[i] == '<' ? text.find('>', i) : text.npos;
        if (end == text.npos)
            plain += text[i];
        else
            i = end;
    }
    return plain;
}

namespace {

// The clips form a stack with the whole screen at its bottom. Each new clip is cut by the one
// above which it is pushed, so the last one alone is enough to cut a graphic.
struct SeePass : CanvasPass {
    std::vector<Seen::Thing>& things;
    std::vector<Area> clips;

    explicit SeePass(std::vector<Seen::Thing>& out) : things(out) {
        Vec2 screen = Ui::current()->screen();
        clips.push_back({0, 0, screen.x, screen.y});
    }
    Area onScreen(Area inner) const {
        // Placing can swap the two corners, for instance when an axis is mirrored; min and abs put
        // them in order again.
        Vec2 a = state.place(Vec2(inner.x, inner.y)),
             b = state.place(Vec2(inner.x + inner.w, inner.y + inner.h));
        return common({std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)},
                      clips.back());
    }
    void graphic(Graphic& g) override {
        Area area = onScreen(g.rectangle().area());
        // The opacities multiply: 0.1 * 0.5 * 0.3 is 0.015 and counts as invisible.
        if (state.opacity * g.opacity() * g.color().a < 0.02f || area.w <= 0 || area.h <= 0) return;
        auto* label = dynamic_cast<Label*>(&g);
        things.push_back({g.object(), area, label ? withoutMarks(label->text().view()) : ""});
    }
    bool beginClip(Area area) override {
        Area left = onScreen(area);
        // Nothing is pushed here, so endClip may only follow a beginClip that gave true.
        if (left.w <= 0 || left.h <= 0) return false;
        clips.push_back(left);
        return true;
    }
    void endClip() override { clips.pop_back(); }
};

// The last part of the path must be the object's own name, but the parts before it may be any
// ancestors in that order. "Card2/Buy" also finds a Buy that lies several levels below Card2.
bool endsWithPath(const SceneObject& object, std::string_view path) {
    size_t slash = path.rfind('/');
    if (object.name().view() != path.substr(slash == path.npos ? 0 : slash + 1)) return false;
    if (slash == path.npos) return true;
    for (auto* o = object.parent(); o; o = o->parent())
        if (endsWithPath(*o, path.substr(0, slash))) return true;
    return false;
}

}

Seen::Seen() {
    if (!Ui::current()) return;
    // A multimap keeps canvases of equal order in the sequence in which they were found.
    std::multimap<int, Ref<Canvas>> canvases;
    for (auto& canvas : World::get().findAll<Canvas>()) canvases.emplace(canvas->sortingOrder(), canvas);
    for (auto& [order, canvas] : canvases)
        if (canvas->isRunning() && canvas->hasOwnOrder()) SeePass(things_).run(*canvas);
    // Maps an object to its index in objects_. try_emplace gets the size before the push, which is
    // just the index that the new entry will have.
    std::unordered_map<SceneObject*, size_t> places;
    for (auto& thing : things_)
        for (auto* o = thing.object; o; o = o->parent()) {
            auto [place, isNew] = places.try_emplace(o, objects_.size());
            if (isNew)
                objects_.push_back({o, thing.area, ""});
            else
                objects_[place->second].area = around(objects_[place->second].area, thing.area);
        }
}

const Seen::Thing* Seen::find(std::string_view name) const {
    for (size_t i = objects_.size(); i-- > 0;)
        if (endsWithPath(*objects_[i].object, name)) return &objects_[i];
    return nullptr;
}

// A number is not found within a longer one: neither 90 nor 1,9 in 1,900, nor 12 in 12:30.
static bool holds(std::string_view text, std::string_view part) {
    auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    // Skips at most one separator and then looks for a digit. So "12" is found in "12." at the end
    // of a sentence, but not in "12.5".
    auto goesOn = [&](auto first, auto last) {
        if (first != last && std::string_view(",.:").find(*first) != std::string_view::npos) ++first;
        return first != last && isDigit(*first);
    };
    for (size_t at = text.find(part); at != text.npos; at = text.find(part, at + 1)) {
        auto before = text.substr(0, at), after = text.substr(at + part.size());
        // A side is checked only if the part itself has a digit there, so "Level" is found in
        // "Level5". An empty part is found in any text.
        if (part.empty() || !((isDigit(part.front()) && goesOn(before.rbegin(), before.rend())) ||
                              (isDigit(part.back()) && goesOn(after.begin(), after.end()))))
            return true;
    }
    return false;
}

const Seen::Thing* Seen::findText(std::string_view part) const {
    for (size_t i = things_.size(); i-- > 0;)
        if (holds(things_[i].text, part)) return &things_[i];
    return nullptr;
}

std::vector<std::string> Seen::textsOf(std::string_view name) const {
    // Sorts by falling y, as y grows upwards here. Graphics of equal height keep their drawing
    // order, and those without text add an empty one.
    std::multimap<float, std::string, std::greater<>> byHeight;
    for (auto& thing : things_)
        if (endsWithPath(*thing.object, name)) byHeight.emplace(thing.area.y, thing.text);
    std::vector<std::string> texts;
    for (auto& [height, text] : byHeight) texts.push_back(text);
    return texts;
}

// A Control decides alone: while it cannot be used, another component that takes clicks does not
// make the object pressable.
static bool answersPress(const SceneObject& object) {
    if (auto control = object.get<Control>()) return control->canBeUsed();
    return std::ranges::any_of(object.components(), [](auto& component) {
        return component && component->isRunning() && component->type().has(Hook::PointerClick);
    });
}

std::vector<Seen::Thing> Seen::whatCanBePressed() const {
    std::vector<Thing> usable;
    for (auto& thing : objects_)
        if (answersPress(*thing.object))
            if (auto under = Ui::current()->under(thing.area.middle()); under && under->isBelow(thing.object))
                usable.push_back(thing);
    return usable;
}

std::string Seen::describe() const {
    auto line = [](std::string_view title, std::vector<std::string> words) {
        std::string text = std::string(title) + ":";
        // Keeps messages short: 45 words give the first 40 and "and 5 more".
        constexpr size_t most = 40;
        for (size_t i = 0; i < std::min(words.size(), most); ++i) text += (i ? ", " : " ") + words[i];
        if (words.size() > most) text += " and " + std::to_string(words.size() - most) + " more";
        return text + (words.empty() ? " none\n" : "\n");
    };
    std::vector<std::string> screens, controls, texts;
    auto add = [](std::vector<std::string>& to, std::string word) {
        if (!word.empty() && std::find(to.begin(), to.end(), word) == to.end()) to.push_back(std::move(word));
    };
    for (auto& thing : objects_) {
        auto* above = thing.object->parent();
        // An object directly below a canvas counts as a screen.
        if (above && above->get<Canvas>()) add(screens, thing.object->name().str());
        if (auto control = thing.object->get<Control>())
            add(controls, thing.object->name().str() + (control->canBeUsed() ? "" : " (off)"));
    }
    for (auto& thing : things_) add(texts, thing.text.empty() ? "" : "\"" + thing.text + "\"");
    return line("on the screen", screens) + line("to press", controls) + line("texts", texts);
}

}
