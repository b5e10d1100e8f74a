#pragma once
#include "engine/Engine.h"
#include "engine/device/Service.h"
#include <vector>

namespace engine {

enum class Network : uint8_t { None, Mobile, Wifi };
enum class Orientation : uint8_t { Portrait, LandscapeLeft, LandscapeRight };

// What the game can know of the phone that it runs on, and ask of it. All values are plain: tests write what
// they need. DesktopPhone fills them in for a computer.
class Phone : public Service<Phone> {
public:
    // ---- who and what it is
    Text id;       // stays the same for as long as the game is installed
    Text buildId;  // differs with every build of the program
    Text programName = "game", version = "0";
    Text model, system, graphicsName;
    int memoryMegabytes = 0;
    bool hasGyroscope = false;  // feels how it is held
    bool hasTouchScreen = false;
    bool hasAppStore = false;  // where players rate their games
    Text language = "en";      // the first two letters of its code
    Text timeZone = "UTC";     // as "Europe/Paris"

    // ---- how things stand
    Network network = Network::Wifi;
    struct Area {
        int x, y, width, height;  // in pixels, from the lower left corner
    };
    Area screen{0, 0, 1920, 1080};
    Orientation orientation = Orientation::LandscapeLeft;
    std::vector<Area> cutouts;  // parts of the screen that a camera takes
    void setScreen(int width, int height) {
        screen = {0, 0, width, height};
        orientation = width < height ? Orientation::Portrait : Orientation::LandscapeLeft;
    }

    struct Memory {
        int64_t reserved = 0, used = 0;  // bytes, by this program
    };
    virtual Memory memory() const { return {}; }

    // ---- what the game asks for; the main loop obeys
    bool keepsAwake = false;  // the screen never dims
    bool runsInBackground = false;
    bool quits = false;

    // False while the next start would find another id, as with a full disk. Asking tries to keep it again.
    virtual bool keepsId() { return true; }

    // Opens a web page, a store page or a mail in the program that is made for it.
    void open(const Text& address);
    Text opened;  // the last one

    virtual ~Phone() = default;

protected:
    virtual void show(const std::string& address) {}
};

inline Phone& phone() { return Phone::get(); }
inline void quitProgram() { phone().quits = true; }

}
