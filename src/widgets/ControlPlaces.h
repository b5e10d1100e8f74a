#pragma once
#include "engine/ui/Rectangle.h"
#include "game.h"

// Where the player wants the battle's touch controls, how large and how clear: kept among the device's
// settings under the control's name, such as "fireControl". The editor writes it, battles read it.
namespace game {

// Where a control lies until the player moves it. These are the places of a screen 1920 units wide; on a
// wider one, what belongs to the right half keeps its distance from the right edge.
class ControlPlace : public Component {
    COMPONENT(ControlPlace, Component);
    FIELD(m_leftOriginalCoods, Vec2);   // with the tools on the left
    FIELD(m_rightOriginalCoods, Vec2);  // and on the right

public:
    Vec2 DefaultPlace(bool left) const;
    bool IsAtDefault(bool left) const;
    void Reset(bool left);
};

// Something that cannot be moved, but changes sides with the tools. Its template has it for tools on the
// left.
class MirroredWithTools : public Component {
    COMPONENT(MirroredWithTools, Component);

public:
    void onCreated() override;
    void onDestroyed() override;

private:
    void TakeSide();
    bool left_ = true;
};

// For controls and settings that only thumbs have a use for: without a touch screen their object never shows.
class ForThumbs : public Component {
    COMPONENT(ForThumbs, Component);

public:
    void onActivated() override;
};

void keepPlace(const Rectangle& control, std::string_view name);
// What was never kept stays as it is.
void restorePlace(Rectangle& control, std::string_view name);

}
