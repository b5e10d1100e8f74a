#pragma once
#include "engine/ui/PointerRouter.h"

namespace engine {

class Canvas;
class Fonts;
class Painter;
class Picture;
class PictureFinisher;
class Portraits;
class StyleSheet;

// All canvases of the world: keeps them as large as the screen, lays out what is on them, and brings them the
// pointer, each frame. The program asks for the drawing.
class Ui {
public:
    Ui(Fonts& fonts, const StyleSheet& styles, Vec2 screen = {1920, 1080});
    ~Ui();
    Ui(const Ui&) = delete;
    static Ui* current();  // null in a world without widgets

    Fonts& fonts() const { return fonts_; }
    const StyleSheet& styles() const { return styles_; }

    // What some widgets draw their pictures with, set by the program; null: they show none.
    Portraits* portraits = nullptr;
    PictureFinisher* finisher = nullptr;

    Vec2 screen() const { return screen_; }  // in pixels
    void setScreen(Vec2 pixels);
    float scale() const;  // pixels for a unit of the design

    void layOut();
    void draw(Painter& painter);  // over what the window shows
    // Draws into a picture that nobody else draws into, and only where something has changed since the last
    // time. False if nothing has.
    bool drawChanges(Painter& painter, const Picture& picture);

    // The topmost widget at this pixel that catches the pointer; null if there is none.
    Ref<SceneObject> under(Vec2 pixel) const;
    bool takesInput = true;  // else none does; what is held can still be let go

    PointerRouter& pointers() { return pointers_; }

private:
    friend class Canvas;
    std::vector<Canvas*> inOrder() const;  // lowest first

    Fonts& fonts_;
    const StyleSheet& styles_;
    Vec2 screen_;
    std::vector<Canvas*> canvases_;  // those that run
    PointerRouter pointers_;
    void show(Painter& painter, float seconds);
    float secondsSinceDrawn();

    double drawnAt_ = 0;
    Action<void()> inputStep_, drawStep_;
};

// Seconds until somebody has seen what comes up. What costs something takes no press before.
inline constexpr float TimeToSee = 0.4f;

// Where the pointer comes back when a battle frees the mouse by itself, in parts of the screen from its lower
// left corner. Whatever comes up then has nothing to press there, for who still fires.
inline constexpr Vec2 FreePlace{0.5f, 0.8f};

// For whoever does what a click asks and must not do it twice: see PointerRouter.
void takeRepeats();

}
