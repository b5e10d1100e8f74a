#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Axes and buttons by name: what the player wants, whichever finger, key or mouse said it. Widgets feed them
// before the hooks of a frame run (ui/PlayControls.h); scripts and tests may do so between frames. A name
// that nobody has fed reads exactly 0, or not held.
class Axes {
public:
    float axis(std::string_view name) const;
    bool isHeld(std::string_view button) const { return find(button).holders > 0; }
    bool wentDown(std::string_view button) const { return find(button).wentDown; }  // in this frame
    bool wentUp(std::string_view button) const { return find(button).wentUp; }

    void setAxis(std::string_view name, float value) { entry(name).standing = value; }      // until set again
    void addToAxis(std::string_view name, float amount) { entry(name).passing += amount; }  // for one frame
    // A button is held until all who hold it have let go.
    void hold(std::string_view button);
    void release(std::string_view button);

    void endFrame();

private:
    struct Entry {
        std::string name;
        float standing = 0, passing = 0;
        int holders = 0;
        bool wentDown = false, wentUp = false;
    };
    const Entry& find(std::string_view name) const;
    Entry& entry(std::string_view name);

    std::vector<Entry> entries_;
};

Axes& axes();  // those of the program's input

}
