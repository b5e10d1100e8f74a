#include "engine/ui/InputField.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(InputField);

// ---- letters of UTF-8

static bool startsLetter(char byte) { return (byte & 0xC0) != 0x80; }
static size_t letterBefore(std::string_view text, size_t at) {
    while (at > 0 && !startsLetter(text[--at])) {
    }
    return at;
}
static size_t letterAfter(std::string_view text, size_t at) {
    while (at < text.size() && ++at < text.size() && !startsLetter(text[at])) {
    }
    return at;
}
static int lettersIn(std::string_view text) {
    return int(std::count_if(text.begin(), text.end(), startsLetter));
}
// The first `count` letters; all if that is 0.
static std::string_view cut(std::string_view text, int count) {
    size_t end = 0;
    for (int i = 0; i < count && end < text.size(); ++i) end = letterAfter(text, end);
    return count > 0 ? text.substr(0, end) : text;
}

// ---- the text

void InputField::setText(Text text) {
    isReady_ = !editing_;
    text = cut(text.view(), limit_);
    if (text == text_) return;
    text_ = text;
    at_ = std::min(at_, text_.size());
    showText();
    onChange.run(text_);
}

// Takes as much of what is pasted as there is room for.
void InputField::insert(std::string_view typed) {
    if (typed.empty()) return;  // as from an empty clipboard
    if (isReady_) erase(0, text_.size());
    if (limit_ > 0) {
        int room = limit_ - lettersIn(text_.view());
        typed = room > 0 ? cut(typed, room) : "";
    }
    std::string whole = text_.str().insert(at_, typed);
    at_ += typed.size();
    setText(whole);
}

void InputField::erase(size_t from, size_t to) {
    at_ = from;
    setText(text_.str().erase(from, to - from));
}

void InputField::showText() {
    if (label_) {
        label_->setUnderstandsTags(false);
        label_->setText(text_);
    }
    if (hint_) hint_->object()->setActive(text_.isEmpty() && !editing_);
    if (selection_) selection_->object()->setActive(editing_ && isReady_);
    if (!caret_) return;
    caret_->object()->setActive(editing_);
    if (!label_) return;
    Vec2 mark = label_->markBefore(editing_ ? at_ : 0);
    slideTo(mark.x);
    if (!editing_) return;
    caret_->object()->setPosition(label_->object()->toWorld({mark, 0}));
    if (!selection_) return;
    Vec2 start = label_->markBefore(0);
    selection_->setSize({std::abs(mark.x - start.x), selection_->size().y});
    selection_->object()->setPosition(label_->object()->toWorld({(start + mark) / 2.f, 0}));
}

// Just so far that the mark shows.
void InputField::slideTo(float mark) {
    Area room = label_->rectangle().area();
    auto [first, last] = std::minmax({label_->markBefore(0).x, label_->markBefore(text_.size()).x, mark});
    float slide = std::clamp(slide_, room.x - mark, room.x + room.w - mark);
    if (last - first <= room.w)
        slide = 0;
    else
        slide = std::clamp(slide, room.x + room.w - last, room.x - first);
    auto& place = label_->rectangle();
    place.setAnchoredPosition(place.anchoredPosition() + Vec2(slide - std::exchange(slide_, slide), 0));
}

// ---- editing

void InputField::startEditing() {
    if (editing_ || !canBeUsed()) return;
    editing_ = true;
    edited_ = this;
    at_ = text_.size();
    showText();
}

void InputField::endEditing() {
    if (!std::exchange(editing_, false)) return;
    if (edited_ == this) edited_ = nullptr;
    showText();
    onEnd.run(text_);
}

void InputField::onPointerClick(const PointerEvent&) {
    if (editing_) return keepText();
    startEditing();
    takeRepeats();  // a double click selects, too
}

WidgetState InputField::state() const {
    auto state = Control::state();
    state.on = editing_;
    return state;
}

void InputField::onFrame() {
    if (!editing_) return;
    for (auto& event : Input::get().events()) {
        if (editing_) take(event);
    }
}

// Editing ends only now, so that whoever else hears the back key in this frame knows whom it is for.
void InputField::onLateFrame() {
    if (editing_ && Input::get().backWentDown()) endEditing();
}

void InputField::take(const Input::Event& event) {
    if (event.kind == Input::Event::Type) return insert(event.text);
    if (event.kind == Input::Event::Down) {
        auto pressed = Ui::current()->under(event.at);
        if (!pressed || !pressed->isBelow(object())) endEditing();
    }
    if (event.kind != Input::Event::Press) return;
    auto text = text_.view();
    switch (event.key) {
    case Key::Enter:
        endEditing();
        return onSubmit.run();
    case Key::Backspace:
        return erase(isReady_ ? 0 : letterBefore(text, at_), at_);
    case Key::Delete:
        return erase(isReady_ ? 0 : at_, letterAfter(text, at_));
    case Key::Left:
        at_ = letterBefore(text, at_);
        break;
    case Key::Right:
        at_ = letterAfter(text, at_);
        break;
    case Key::Home:
        at_ = 0;
        break;
    case Key::End:
        at_ = text.size();
        break;
    default:
        return;
    }
    keepText();
}

void InputField::keepText() {
    isReady_ = false;
    showText();
}

}
