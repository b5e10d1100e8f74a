#pragma once
#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"
#include <memory>

namespace engine {

ENUM(Align, uint8_t, Center, Left, Right, Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight);

// A text on the screen. It stays in reading order, in any script: the engine alone orders and shapes it.
// <b>, <color=#ffcc00>, <color=red>, <size=20> and <icon=coin> may stand in it.
//
// Content writes: Label text="SHOP" size=34 font=title align=Left color=#ffdf92, or icon=cart for a sign. The
// text is English; the label shows it in the player's language, once somebody has translated it.
class Label : public Graphic {
    COMPONENT(Label, Graphic);

public:
    const Text& text() const { return text_; }  // what was set; may be null
    void setText(Text text) {
        text_ = std::move(text);
        isEnglish_ = false;
    }

    using Graphic::setColor;
    void setColor(std::string_view nameOrCode);  // "red" or "#ff8800"; anything else changes nothing
    // Towards its foot, the text takes on this colour; a clear one leaves it as it is.
    void setFootColor(Color color) { low_ = color; }
    float fontSize() const { return size_; }
    void setFontSize(float size) { size_ = size; }
    const Text& font() const { return font_; }  // a family: normal, bold or title
    void setFont(Text family) { font_ = std::move(family); }
    Align align() const { return align_; }  // paragraphs written from the right turn left and right
    void setAlign(Align align) { align_ = align; }
    // Shrinks to fit its rectangle, at most to this size; 0: keeps its size.
    void setSmallestSize(float size) { fit_ = size; }

    // Whether <b> and its like are marks or plain letters, as in what players write.
    void setUnderstandsTags(bool understands) { tags_ = understands; }

    // What the text needs: on one line for each line in it, or wrapped to a width.
    float preferredWidth() const;
    int lineCount(float width) const;
    // Where a typing mark stands that lies before this byte, in the middle of the line.
    Vec2 markBefore(size_t byte) const;

    Vec2 preferredSize(float width = 0) override;
    void draw(Painter& painter, const Showing& look) override;
    bool setFromContent(std::string_view word, std::string_view value) override;
    void onCreated() override;

private:
    TextStyle textStyle() const;
    std::shared_ptr<const TextLayout> layout() const;

    PRIVATE_FIELD(text_, Text);
    PRIVATE_FIELD(isEnglish_, bool);
    PRIVATE_FIELD_WITH(size_, 28, float);
    PRIVATE_FIELD(font_, Text);
    PRIVATE_FIELD(align_, Align);
    PRIVATE_FIELD(wrap_, bool);
    PRIVATE_FIELD(fit_, float);
    PRIVATE_FIELD_WITH(tags_, true, bool);
    PRIVATE_FIELD_WITH(shadow_, 2, float);
    PRIVATE_FIELD(spacing_, float);                        // between letters
    PRIVATE_FIELD_WITH(low_, (Color{0, 0, 0, 0}), Color);  // the colour at the text's foot

public:
    // ---- not used by the game
    Vec2 drawnSize() const;  // of the text as it stands in its rectangle, which may be smaller
};

}
