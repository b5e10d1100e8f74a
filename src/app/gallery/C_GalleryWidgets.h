#pragma once
#include "app/gallery/GalleryScreen.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/view/ParticleSystem.h"

namespace game {

// The gallery's first screen. What is pressed there does something.
class C_GalleryWidgets : public C_GalleryScreen {
    COMPONENT(C_GalleryWidgets, C_GalleryScreen);
    FIELD(Claim, Ref<Button>);
    FIELD(Sparks, Ref<ParticleSystem>);
    FIELD(PopupBtn, Ref<Button>);
    FIELD(BusyBtn, Ref<Button>);
    FIELD(AdvertBtn, Ref<Button>);
    FIELD(EffectsBtn, Ref<Button>);
    FIELD(RewardsBtn, Ref<Button>);
    FIELD(ListsBtn, Ref<Button>);

public:
    void OnComponentCreate() override;

private:
    void TakeReward();
    void OfferAdvert() { AdvertBtn->setInteractable(true); }
    void ShowAdvert();
    Routine BeBusy();
};

// A popup with a question; every answer closes it.
class C_GalleryQuestion : public C_GalleryScreen {
    COMPONENT(C_GalleryQuestion, C_GalleryScreen);
    FIELD(NoBtn, Ref<Button>);
    FIELD(YesBtn, Ref<Button>);

public:
    void OnComponentCreate() override;
};

// A row with a slider. Its number follows, and pales while it is muted; who moves the slider wants to hear.
class GallerySlide : public Component {
    COMPONENT(GallerySlide, Component);
    FIELD(Bar, Ref<Slider>);
    FIELD(Value, Ref<Label>);
    FIELD(Mute, Ref<Toggle>);

public:
    void onFirstFrame() override;

private:
    void Move(float value);
    void Show();
};

// Counts ten seconds down, again and again.
class GalleryCountdown : public Component {
    COMPONENT(GalleryCountdown, Component);
    FIELD(Seconds, Ref<Label>);

public:
    void onFrame() override;
};

}
