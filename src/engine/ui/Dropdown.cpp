/*
 * Keeps a chosen place within a list of texts and shows it on a label. Opening builds one button
 * for each option from the first child of the list, and a click on one closes the list and sets
 * the value.
 */
#include "engine/ui/Dropdown.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(Dropdown);

void Dropdown::setValue(int value) {
    // Compared after clamping: with three options and 2 chosen, setValue(7) stays at 2 and tells
    // nobody.
    int before = value_;
    setValueSilently(value);
    if (value_ != before) onChange.run(value_);
}

void Dropdown::setValueSilently(int value) {
    int count = options_ ? options_.size() : 0;
    value_ = std::clamp(value, 0, std::max(count - 1, 0));
    showChosen();
}

void Dropdown::setOptions(List<Text> options) {
    options_ = std::move(options);
    // A shorter list may move the choice, without telling the listeners.
    setValueSilently(value_);
}

void Dropdown::showChosen() {
    if (label_) label_->setText(options_ && value_ < options_.size() ? options_[value_] : Text(""));
}

void Dropdown::open() {
    if (!canBeUsed() || !list_ || list_->childCount() == 0 || !options_) return;
    // The pattern stays first and inactive; everything after it is left from the last opening.
    auto item = list_->child(0);
    item->setActive(false);
    // Backwards, so that removing one does not shift those still to come.
    for (int i = list_->childCount(); i-- > 1;) world().destroyNow(list_->child(i));
    for (int i = 0; i < options_.size(); ++i) {
        auto copy = instantiate(item, list_.get());
        copy->setActive(true);
        if (auto label = copy->getBelow<Label>(true)) label->setText(options_[i]);
        if (auto button = copy->getBelow<Button>(true))
            button->onClick.add([self = Ref(this), i] {
                // The button may outlive the dropdown, hence the check.
                if (!self) return;
                // Closed first, so that listeners of onChange find the list shut.
                self->close();
                self->setValue(i);
            });
    }
    list_->setActive(true);
}

void Dropdown::close() {
    if (list_) list_->setActive(false);
}

void Dropdown::onPointerClick(const PointerEvent&) {
    takeRepeats();  // a double click opens it, and does not close it again
    isOpen() ? close() : open();
}

// A press elsewhere closes the list.
void Dropdown::onFrame() {
    if (!isOpen()) return;
    for (auto& event : Input::get().events()) {
        if (event.kind != Input::Event::Down) continue;
        auto under = Ui::current()->under(event.at);
        if (!under || !under->isBelow(object())) close();
    }
}

}
