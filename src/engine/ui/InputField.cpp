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
    if (!editing_) isUntouched_ = true;
    change(text, isUntouched_ ? text.size() : at_);
}

// Takes as much of what is typed or pasted as there is room for.
void InputField::replace(size_t from, size_t to, std::string_view typed) {
    if (std::exchange(isUntouched_, false)) from = 0;  // all is selected, and the mark stands behind it
    std::string whole = text_.str().erase(from, to - from);
    if (limit_ > 0) {
        int room = limit_ - lettersIn(whole);
        typed = room > 0 ? cut(typed, room) : "";
    }
    change(whole.insert(from, typed), from + typed.size());
}

void InputField::change(Text text, size_t at) {
    text = cut(text.view(), limit_);
    at_ = std::min(at, text.size());
    bool isNew = text != text_;
    text_ = text;
    showText();
    if (isNew) onChange.run(text_);
}

void InputField::showText() {
    if (label_) {
        label_->setUnderstandsTags(false);
        label_->setText(text_);
    }
    if (hint_) hint_->object()->setActive(text_.isEmpty() && !editing_);
    if (selection_) selection_->object()->setActive(editing_ && isUntouched_);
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
    if (editing_) {
        isUntouched_ = false;
        endEditing();  // who then sets the text again has it selected
    }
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

// By a message that has come up meanwhile: nobody confirms what he does not see.
bool InputField::isCovered() const {
    auto* rectangle = Rectangle::of(*object());
    auto top = Ui::current()->under(rectangle->toScreen(rectangle->area().middle()));
    return !top || !top->isBelow(object());
}

void InputField::take(const Input::Event& event) {
    if (event.kind == Input::Event::Down) {
        auto pressed = Ui::current()->under(event.at);  // maybe a button that lies in the field
        if (!pressed || pressed->getAbove<Control>().get() != this) endEditing();
    }
    if (event.kind == Input::Event::Type && !event.text.empty()) replace(at_, at_, event.text);
    if (event.kind != Input::Event::Press) return;
    auto text = text_.view();
    switch (event.key) {
    case Key::Enter:
        if (isCovered()) return;
        endEditing();
        return onSubmit.run();
    case Key::Backspace:
        return replace(letterBefore(text, at_), at_, "");
    case Key::Delete:
        return replace(at_, letterAfter(text, at_), "");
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
    isUntouched_ = false;
    showText();
}

}
