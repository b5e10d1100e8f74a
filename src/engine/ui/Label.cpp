/*
 * Measures, places and draws a text with the fonts of the current Ui. The label's fields are
 * gathered into one text style, which measuring and layout share, so that the size asked for and
 * the text drawn agree. Text from content counts as English until the label is created and is
 * translated then; text set by code is left alone.
 */
#include "engine/ui/Label.h"
#include "engine/assets/Localisation.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Painter.h"
#include "engine/ui/Ui.h"

namespace engine {

REGISTER_COMPONENT(Label);

void Label::setColor(std::string_view name) {
    if (auto color = readColor(name)) Graphic::setColor(*color);
}

TextStyle Label::textStyle() const {
    return {.family = Ui::current()->fonts().family(font_.view()),
            .size = size_,
            .smallest = fit_,
            .spacing = spacing_,
            .wrap = wrap_,
            .tags = tags_};
}

static Vec2 measure(const Text& text, const TextStyle& style, float width) {
    return Ui::current()->fonts().measure(text.view(), style, width);
}

// A width of 0 stands for no limit here.
float Label::preferredWidth() const { return Ui::current() ? measure(text_, textStyle(), 0).x : 0; }
int Label::lineCount(float width) const {
    if (!Ui::current()) return 0;
    auto style = textStyle();
    // Counts as if the label wrapped, even if it does not; only this copy of the style is changed.
    style.wrap = true;
    return Ui::current()->fonts().countLines(text_.view(), style, width);
}

Vec2 Label::preferredSize(float width) {
    return Ui::current() ? measure(text_, textStyle(), wrap_ ? width : 0) : Vec2(0);
}

// Where a text stands in its rectangle: 0, 0 is left and bottom.
static Vec2 shareOf(Align align) {
    // In the order of Align, which both tables must follow: TopRight is number 5 and gives 1, 1.
    static constexpr float x[] = {.5f, 0, 1, .5f, 0, 1, .5f, 0, 1}, y[] = {.5f, .5f, .5f, 1, 1, 1, 0, 0, 0};
    return {x[int(align)], y[int(align)]};
}

// Made for the rectangle's present size, so marks and drawn size are right only once that is laid
// out.
std::shared_ptr<const TextLayout> Label::layout() const {
    return Ui::current()->fonts().layout(text_.view(), textStyle(), rectangle().size());
}

Vec2 Label::drawnSize() const {
    if (text_.isEmpty() || !Ui::current()) return Vec2(0);
    auto text = layout();
    return {text->width, text->height};
}

Vec2 Label::markBefore(size_t byte) const {
    Area area = rectangle().area();
    Vec2 share = shareOf(align_);
    if (text_.isEmpty() || !Ui::current()) return {area.x + area.w * share.x, area.middle().y};
    auto text = layout();
    // Only the first line counts, as for a field of one line. A line of 100 in an area of 200
    // begins 50 from the left when centred, and the mark's own distance is added to that.
    float width = text->lines.empty() ? 0 : text->lines[0].width;
    return {area.x + (area.w - width) * share.x + text->markBefore(byte).x, area.middle().y};
}

void Label::draw(Painter& painter, const Showing&) {
    if (text_.isEmpty()) return;
    painter.text(*layout(), rectangle().area(),
                 {.color = color(), .low = low_, .shadow = shadow_, .align = shareOf(align_)});
}

bool Label::setFromContent(std::string_view word, std::string_view value) {
    if (word == "text") {
        // Not by setText(), which would clear the sign that onCreated() has to translate it.
        text_ = value;
        isEnglish_ = true;
        return true;
    }
    if (word != "icon") return false;
    // Without a Ui there are no fonts to ask, and the name is taken unchecked.
    if (auto* ui = Ui::current(); ui && ui->fonts().icon(value).empty()) {
        const auto others = ui->fonts().iconsLike(value);
        throw Fault("is no icon" + (others.empty() ? "" : "; there are " + others));
    }
    setText("<icon=" + std::string(value) + ">");
    return true;
}

void Label::onCreated() {
    if (!isEnglish_ || !Localisation::exists()) return;
    // Where there is no translation the English text stays. setText() also clears the sign, so a
    // translated text is not translated once more.
    if (Text translated = Localisation::get().translateFromEnglish(text_)) setText(translated);
}

}
