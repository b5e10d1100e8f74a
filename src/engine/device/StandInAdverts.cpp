#include "engine/device/StandInAdverts.h"
#include "engine/scene/World.h"

namespace engine {

class StandInAdverts::Spot : public Advert {
public:
    Spot(StandInAdverts& adverts, Kind kind) : adverts_(adverts), kind(kind) {}

    void load() override {
        adverts_.answer([self = Ref<Spot>(this)] {
            self->loaded_ = self->adverts_.loads;
            Action<void()> tell = self->loaded_ ? self->loaded : self->failedToLoad;
            tell();
        });
    }
    bool isLoaded() const override { return loaded_; }
    void show() override {
        if (std::exchange(loaded_, false) && adverts_.shows)
            adverts_.show(Ref<Spot>(this));
        else
            tell(&Advert::failedToShow);
    }
    void tell(Action<void()> Advert::* event) {
        adverts_.raise([self = Ref<Spot>(this), event] {
            Action<void()> tell = self.get()->*event;  // it may be replaced while it runs
            tell();
        });
    }

private:
    StandInAdverts& adverts_;
    bool loaded_ = false;

public:
    const Kind kind;
};

void StandInAdverts::start(Action<void(Map<Text, bool>)> ready) {
    answer([ready = std::move(ready)] { ready({{"stand-in", true}}); });
}

Ref<Advert> StandInAdverts::create(Advert::Kind kind, Text) { return make<Spot>(*this, kind); }

void StandInAdverts::show(const Ref<Spot>& spot) {
    if (shown_) return spot->tell(&Advert::failedToShow);
    shown_ = spot;
    left_ = length;
    if (panel_) panel_->open(spot->kind);
    World::get().suspend([this](double seconds) { frame(seconds); });
    spot->tell(&Advert::opened);
}

void StandInAdverts::frame(double seconds) {
    bool watching = left_ > 0;
    left_ = std::max(0., left_ - seconds);
    if (watching && left_ <= 0 && shown_->kind == Advert::Rewarded) shown_->tell(&Advert::earned);
    if (panel_ ? panel_->frame(left_) : left_ <= 0) close();
}

void StandInAdverts::close() {
    World::get().suspend(nullptr);
    std::exchange(shown_, nullptr)->tell(&Advert::closed);
}

}
