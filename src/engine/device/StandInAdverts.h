#pragma once
#include "engine/device/Adverts.h"
#include "engine/device/StandIn.h"

namespace engine {

// What the player sees of a stand-in advert.
class AdvertPanel {
public:
    virtual ~AdvertPanel() = default;
    virtual void open(Advert::Kind kind) = 0;
    // Draws one frame; true when the player closes it. `left`: seconds until it has been watched.
    virtual bool frame(double left) = 0;
};

// Adverts without an advertiser. They last a few seconds, in a panel that the player can close early, or by
// themselves where there is none.
class StandInAdverts : public Adverts, public StandIn {
public:
    explicit StandInAdverts(AdvertPanel* panel = nullptr) : panel_(panel) {}

    // ---- what tests choose
    bool loads = true, shows = true;
    double length = 5;  // real seconds
    // ---- what tests ask
    Map<Text, bool> consents = Map<Text, bool>::empty();

    void setConsent(Text network, bool given) override { consents.set(network, given); }
    void start(Action<void(Map<Text, bool>)> ready) override;
    Ref<Advert> create(Advert::Kind kind, Text unit) override;

private:
    class Spot;
    void show(const Ref<Spot>& spot);
    void frame(double seconds);
    void close();

    AdvertPanel* panel_;
    Ref<Spot> shown_;
    double left_ = 0;
};

}
