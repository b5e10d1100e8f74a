#pragma once
#include "engine/Engine.h"
#include "engine/device/Service.h"

namespace engine {

// What the phone shows at a given time, also when the game does not run.
struct Notification {
    int id = 0;
    TimeSpan delay;
    Text title, message, ticker;
    bool sound = true, vibration = true, light = true;
    enum Icon : uint8_t { Bell, Clock, Event, Heart, Message, Star } smallIcon = Bell;
    uint32_t smallIconColor = 0xffffffff;  // red, green, blue, opacity
    Text largeIcon;                        // name of a picture that came with the game
};

class Notifications : public Service<Notifications> {
public:
    virtual ~Notifications() = default;
    virtual void schedule(const Notification& notification) = 0;  // replaces one that waits under the same id
    virtual void cancel(int id) = 0;
};

inline Notifications& notifications() { return Notifications::get(); }

}
