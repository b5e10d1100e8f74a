#pragma once
#include "engine/Engine.h"
#include "engine/device/Service.h"

namespace engine {

// One advert, from loading to closing. Its events come on a thread of the advertiser, with the game lock.
class Advert : public Object {
public:
    enum Kind : uint8_t { Rewarded, FullScreen };
    Action<void()> loaded, failedToLoad, opened, failedToShow, closed;
    Action<void()> earned;  // the player has watched enough of a rewarded one

    virtual void load() = 0;
    virtual bool isLoaded() const = 0;
    // Covers the game until the player closes it: no game time passes. Each advert shows once.
    virtual void show() = 0;
};

class Adverts : public Service<Adverts> {
public:
    virtual ~Adverts() = default;
    virtual void setConsent(Text network, bool given) = 0;  // of the player, for an advertiser's partner
    // `ready` hears the partners by name, and which of them can be used.
    virtual void start(Action<void(Map<Text, bool>)> ready) = 0;
    virtual Ref<Advert> create(Advert::Kind kind, Text unit) = 0;
};

inline Adverts& adverts() { return Adverts::get(); }

}
