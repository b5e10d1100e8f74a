#pragma once
#include "engine/input/Input.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace engine {

// A line of text that the player writes. Editing begins with a press on it, and ends on confirming or
// leaving. What setText() has put there is selected then: typing replaces it, unless he presses once more or
// moves the mark. An amount that onEnd sets again is selected after every press: nobody is to pay for 160 who
// types 60.
class InputField : public Control {
    COMPONENT(InputField, Control);
    FIELD(onChange, ListenerList<Text>);
    FIELD(onEnd, ListenerList<Text>);  // of editing
    FIELD(onSubmit, ListenerList<>);   // the enter key has ended it

public:
    const Text& text() const { return text_; }  // never null
    void setText(Text text);                    // cut to the limit; tells of a change
    int limit() const { return limit_; }        // of letters; 0: none
    void setLimit(int letters) { limit_ = letters; }
    void startEditing();
    void endEditing();
    // The back key is for the field that the player writes in, unless a message covers it: it ends that, and
    // what he has written stays.
    static bool takesBackKey() { return edited_ && !edited_->text_.isEmpty() && !edited_->isCovered(); }

    WidgetState state() const override;
    void onPointerClick(const PointerEvent& event) override;
    void onFirstFrame() override { showText(); }
    void onFrame() override;
    void onLateFrame() override;
    void onDeactivated() override { endEditing(); }

private:
    void take(const Input::Event& event);
    void replace(size_t from, size_t to, std::string_view typed);
    void change(Text text, size_t at);
    void keepText();
    bool isCovered() const;
    void showText();
    void slideTo(float mark);

    static inline const InputField* edited_ = nullptr;
    PRIVATE_FIELD_WITH(text_, "", Text);
    PRIVATE_FIELD(limit_, int);
    PRIVATE_FIELD(label_, Ref<Label>);      // shows the text
    PRIVATE_FIELD(hint_, Ref<Label>);       // shows while there is none
    PRIVATE_FIELD(caret_, Ref<Rectangle>);  // the typing mark
    PRIVATE_FIELD(selection_, Ref<Rectangle>);
    bool editing_ = false;
    bool isUntouched_ = true;  // by the player, since it was set
    size_t at_ = 0;            // the byte before which the mark stands
    float slide_ = 0;          // by which the label has moved, since the text is longer than the field

public:
    // ---- not used by the game
    bool isEditing() const { return editing_; }
};

}
