/*
 * Plays adverts that are only a countdown. A Spot answers load() after the usual delay and hands
 * show() to StandInAdverts, which suspends the World and gets frame() called until the advert
 * ends. close() then undoes what show() did and raises the closing event.
 */
#include "engine/device/StandInAdverts.h"
#include "engine/device/AdvertPanel.h"
#include "engine/scene/World.h"
#include "engine/sound/Speaker.h"
#include "engine/ui/Ui.h"

namespace engine {

class StandInAdverts::Spot : public Advert {
public:
    Spot(StandInAdverts& adverts, Kind kind) : adverts_(adverts), kind(kind) {}

    void load() override {
        // The reference keeps the spot alive until the answer comes, even if the game lets go of
        // it.
        adverts_.answer([self = Ref<Spot>(this)] {
            self->loaded_ = self->adverts_.loads;
            Action<void()> tell = self->loaded_ ? self->loaded : self->failedToLoad;
            tell();
        });
    }
    bool isLoaded() const override { return loaded_; }
    void show() override {
        // Showing uses up the loading, even when it fails: a second show() needs another load().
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
    openPanel();
    if (Speaker::exists()) Speaker::get().pauseAll(true);
    // Comes after openPanel(), as it passes on whether there is a panel.
    World::get().suspend([this](double seconds) { frame(seconds); }, bool(open_));
    spot->tell(&Advert::opened);
}

void StandInAdverts::openPanel() {
    if (!panel || !Ui::current()) return;
    auto object = instantiate(panel);
    object->setSurvivesSceneChange(true);
    open_ = object->getBelow<AdvertPanel>();
}

void StandInAdverts::frame(double seconds) {
    bool watching = left_ > 0;
    left_ = std::max(0., left_ - seconds);
    // True only in the frame that reaches zero, as from 0.01 with a step of 0.016, so the reward
    // is raised once.
    if (watching && left_ <= 0 && shown_->kind == Advert::Rewarded) shown_->tell(&Advert::earned);
    if (open_) open_->show(float(left_), float(length));
    // With a panel, the advert stays until that is closed, even after its time is up; without one,
    // the time ends it.
    if (open_ ? open_->isClosed() : left_ <= 0) close();
}

void StandInAdverts::close() {
    if (open_) World::get().destroyNow(Ref<SceneObject>(open_->object()));
    if (Speaker::exists()) Speaker::get().pauseAll(false);
    World::get().suspend(nullptr);
    // Emptied before the event, so that a listener can show the next advert at once.
    std::exchange(shown_, nullptr)->tell(&Advert::closed);
}

}
