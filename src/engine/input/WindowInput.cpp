/*
 * Translates SDL's events into the feeding calls of Input. feed() picks the call by the event's
 * type, turns positions into screen pixels counted from the lower left corner and maps keys and
 * mouse buttons to Key. What a mouse button becomes depends on whether the mouse is captured at
 * that moment: a key if it is, a pointer otherwise. Except for isPressed_, everything goes through
 * the queue and takes effect in nextFrame().
 */
#include "engine/input/Input.h"
#include <SDL.h>
#include <memory>

namespace engine {

// Escape is the back key of a desktop.
static constexpr std::pair<SDL_Keycode, Key> keys[] = {
    {SDLK_ESCAPE, Key::Back},
    {SDLK_AC_BACK, Key::Back},
    {SDLK_RETURN, Key::Enter},
    {SDLK_KP_ENTER, Key::Enter},
    {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete},
    {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},
    {SDLK_SPACE, Key::Space},
    {SDLK_TAB, Key::Tab},
    {SDLK_LSHIFT, Key::Shift},
    {SDLK_RSHIFT, Key::Shift},
    {SDLK_LALT, Key::Alt},
    {SDLK_RALT, Key::Alt},
};

static std::optional<Key> keyOf(const SDL_Keysym& pressed) {
    for (auto& [code, key] : keys)
        if (code == pressed.sym) return key;
    auto after = [](Key first, int places) { return Key(int(first) + places); };
    // A Latin letter counts by its sign, wherever it sits. The place below decides for keys with
    // other signs, such as Cyrillic ones.
    if (pressed.sym >= SDLK_a && pressed.sym <= SDLK_z) return after(Key::A, pressed.sym - SDLK_a);
    // Keys are known by their place, since some keyboards have other signs there.
    int place = pressed.scancode;
    if (place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) return after(Key::A, place - SDL_SCANCODE_A);
    // SDL orders these places 1 to 9 and then 0: the first gives (0 + 1) % 10 = 1, the last (9 +
    // 1) % 10 = 0.
    if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_0)
        return after(Key::Digit0, (place - SDL_SCANCODE_1 + 1) % 10);
    return {};
}

// Needs the three mouse keys in Key to stand in the same order as PointerButton.
static Key keyOf(PointerButton button) { return Key(int(Key::MouseLeft) + int(button)); }

static PointerButton buttonOf(uint8_t number) {
    return number == SDL_BUTTON_RIGHT    ? PointerButton::Right
           : number == SDL_BUTTON_MIDDLE ? PointerButton::Middle
                                         : PointerButton::Left;
}

static Vec2 windowSize(uint32_t id) {
    // At least 1 each way, also for an unknown window, because mouse positions are divided by it.
    int w = 1, h = 1;
    if (auto* window = SDL_GetWindowFromID(id)) SDL_GetWindowSize(window, &w, &h);
    return {std::max(w, 1), std::max(h, 1)};
}

// The clipboard's text comes as one line: fields have no more.
static std::string clipboardLine() {
    std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), SDL_free);
    std::string line = copied ? copied.get() : "";
    // Unsigned, so that the bytes of UTF-8 above 127 are not taken for negative and dropped. Line
    // breaks vanish without a space: two lines "a" and "b" become "ab".
    std::erase_if(line, [](unsigned char c) { return c < ' ' || c == 127; });
    return line;
}

bool Input::feed(const SDL_Event& e, Vec2 screen) {
    auto mouse = [&](uint32_t window, int x, int y) {
        // In a window of 800 by 600 with a screen of 1600 by 1200, the point (200, 150) is the
        // part (0.25, 0.25) and becomes (400, 900).
        Vec2 part = Vec2(float(x), float(y)) / windowSize(window);
        return Vec2(part.x, 1 - part.y) * screen;
    };
    auto finger = [&] { return Vec2(e.tfinger.x, 1 - e.tfinger.y) * screen; };
    switch (e.type) {
    case SDL_MOUSEMOTION:
        // SDL can make mouse events out of touches; the finger events below already cover those.
        if (e.motion.which == SDL_TOUCH_MOUSEID) return true;
        moveMouse(Vec2(e.motion.xrel, -e.motion.yrel));
        if (!isMouseCaptured()) pointerMove(mouse(e.motion.windowID, e.motion.x, e.motion.y));
        return true;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP: {
        if (e.button.which == SDL_TOUCH_MOUSEID) return true;
        Vec2 at = mouse(e.button.windowID, e.button.x, e.button.y);
        auto button = buttonOf(e.button.button);
        // Noted in either mode, so that nextFrame() can turn a press made just before the capture
        // into a held key.
        if (button == PointerButton::Left) isPressed_ = e.type == SDL_MOUSEBUTTONDOWN;
        if (e.type == SDL_MOUSEBUTTONDOWN) {
            isMouseCaptured() ? keyDown(keyOf(button)) : pointerDown(at, 0, button);
        } else {  // it may have been captured or freed since it went down
            // So both ends are sent: the release of a key that is not held changes no key, and an
            // up without a touch changes no touch.
            keyUp(keyOf(button));
            pointerUp(at, 0, button);
        }
        return true;
    }
    case SDL_FINGERDOWN:
        pointerDown(finger(), int(e.tfinger.fingerId));
        return true;
    case SDL_FINGERMOTION:
        pointerMove(finger(), int(e.tfinger.fingerId));
        return true;
    case SDL_FINGERUP:
        pointerUp(finger(), int(e.tfinger.fingerId));
        return true;
    case SDL_MOUSEWHEEL:
        wheel(e.wheel.preciseY);
        return true;
    case SDL_KEYDOWN:
        if (e.key.keysym.sym == SDLK_v && e.key.keysym.mod & KMOD_CTRL) type(clipboardLine());
        // Repeats pass as further presses, except for Back, which counts once however long it is
        // held.
        if (auto key = keyOf(e.key.keysym); key && (key != Key::Back || !e.key.repeat)) keyDown(*key);
        return true;
    case SDL_KEYUP:
        if (auto key = keyOf(e.key.keysym)) keyUp(*key);
        return true;
    case SDL_TEXTINPUT:
        type(e.text.text);
        return true;
    default:
        return false;
    }
}

}
