#pragma once
#include "engine/device/Adverts.h"
#include "engine/device/StandIn.h"

namespace engine {

class AdvertPanel;

// Adverts without an advertiser. They last a few seconds, in a panel that the player can close early; where
// no widgets are drawn, they run by themselves.
class StandInAdverts : public Adverts, public StandIn {
public:
    // The panel's template; null for none.
    Ref<SceneObject> panel;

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
    void openPanel();
    void show(const Ref<Spot>& spot);
    void frame(double seconds);
    void close();

    Ref<AdvertPanel> open_;
    Ref<Spot> shown_;
    double left_ = 0;
};

}
