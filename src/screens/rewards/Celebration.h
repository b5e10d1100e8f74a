#pragma once
#include "engine/ui/Image.h"
#include "game.h"

// What makes it a joy to receive something. Where things fly follows from the time alone, and all of it is
// drawn in one go with the rest of the screen.
namespace game {

// Snips of coloured paper that rain through its rectangle.
class Confetti : public Graphic {
    COMPONENT(Confetti, Graphic);
    FIELD_WITH(count, 64, int);

public:
    Confetti() { setCatchesPointer(false); }
    void onActivated() override;
    void draw(Painter& painter, const Showing& look) override;

private:
    double shownAt_ = 0;
};

// Its picture flies from the middle of the screen to where it stands, many times over: what was won goes into
// the wallet.
class FlyingCoins : public Image {
    COMPONENT(FlyingCoins, Image);
    FIELD_WITH(count, 9, int);
    FIELD_WITH(seconds, 0.55f, float);  // each flies

public:
    FlyingCoins() { setCatchesPointer(false); }
    void onActivated() override;
    void draw(Painter& painter, const Showing& look) override;

private:
    double shownAt_ = 0;
};

// The folded ends of a ribbon, which stick out behind the board that lies on it.
class RibbonEnds : public Graphic {
    COMPONENT(RibbonEnds, Graphic);
    FIELD_WITH(length, 62, float);  // beyond the board, units
    FIELD_WITH(drop, 20, float);    // how much lower than the board they hang

public:
    RibbonEnds() { setCatchesPointer(false); }
    void draw(Painter& painter, const Showing& look) override;
};

}
