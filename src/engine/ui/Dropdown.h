#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace engine {

// One of several texts, chosen from a list that opens on a press. Tells of changes as a toggle does.
class Dropdown : public Control {
    COMPONENT(Dropdown, Control);
    FIELD(onChange, ListenerList<int>);

public:
    int value() const { return value_; }  // the place of the chosen one in the list
    void setValue(int value);             // clamped to the list
    void setValueSilently(int value);
    const List<Text>& options() const { return options_; }
    void setOptions(List<Text> options);
    bool isOpen() const { return list_ && list_->isSelfActive(); }
    void open();
    void close();

    void onPointerClick(const PointerEvent& event) override;
    void onFirstFrame() override { showChosen(); }
    void onFrame() override;

private:
    void showChosen();

    PRIVATE_FIELD(value_, int);
    PRIVATE_FIELD(options_, List<Text>);
    PRIVATE_FIELD(label_, Ref<Label>);  // shows the chosen one
    // Hidden until it opens. Its first child, a button with a label, is copied for each option.
    PRIVATE_FIELD(list_, Ref<SceneObject>);
};

}
