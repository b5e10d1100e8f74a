/*
 * Runs the gallery's first screen, its question popup and two small self-contained widgets. The
 * screens open nothing themselves: they publish messages on their socket, and whoever listens
 * opens, closes or pays. An advert goes round from loading to offer, showing and reward, and then
 * to the next offer.
 */
#include "app/gallery/C_GalleryWidgets.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "services/AdmobManager.h"

namespace game {

REGISTER_COMPONENT(C_GalleryWidgets);
REGISTER_COMPONENT(C_GalleryQuestion);
REGISTER_COMPONENT(GallerySlide);
REGISTER_COMPONENT(GalleryCountdown);

void C_GalleryWidgets::OnComponentCreate() {
    Claim->onClick.add({this, &C_GalleryWidgets::TakeReward});
    PopupBtn->onClick.add([this] { SocketO->Open->Publish("E_GalleryQuestion"); });
    ListsBtn->onClick.add([this] { SocketO->Open->Publish("E_GalleryLists"); });
    EffectsBtn->onClick.add([this] { SocketO->Open->Publish("E_GalleryEffects"); });
    RewardsBtn->onClick.add([this] { SocketO->Open->Publish("E_GalleryRewards"); });
    BusyBtn->onClick.add([this] { startRoutine(BeBusy()); });
    AdvertBtn->onClick.add({this, &C_GalleryWidgets::ShowAdvert});
    hearAdverts(this)
        ->loaded({this, &C_GalleryWidgets::OfferAdvert})
        ->then({this, &C_GalleryWidgets::TakeReward});
    if (auto adverts = AdmobManager::Instance()) adverts->RequestRewardedVideo();
}

// The next one loads as soon as this one is closed.
void C_GalleryWidgets::ShowAdvert() {
    // The button stays off until OfferAdvert turns it on again, when another advert has loaded.
    AdvertBtn->setInteractable(false);
    AdmobManager::Instance()->ShowFor(this);
}

// Serves both the claim button and an advert, so both earn the same 500.
void C_GalleryWidgets::TakeReward() {
    Sparks->play();
    SocketO->Earn->Publish(500);
}

// The screen looks as it does while the server is asked.
Routine C_GalleryWidgets::BeBusy() {
    SocketO->ShowLoading->Publish();
    // Waits without blocking the frames, so the loading display can move meanwhile.
    co_await seconds(3);
    SocketO->HideLoading->Publish();
}

void C_GalleryQuestion::OnComponentCreate() {
    for (auto& button : {NoBtn, YesBtn}) button->onClick.add([this] { SocketO->HideThis->Publish(); });
}

void GallerySlide::onFirstFrame() {
    Bar->onChange.add({this, &GallerySlide::Move});
    Mute->onChange.add([this](bool) { Show(); });
    Show();
}

void GallerySlide::Move(float) {
    // Moving the slider ends the muting. Show follows in any case, because the number must change
    // even if nothing was muted.
    Mute->setOn(false);
    Show();
}

void GallerySlide::Show() {
    bool muted = Mute->isOn();
    Mute->object()->find("Icon")->get<Label>()->setText(muted ? "<icon=volume-off>" : "<icon=volume-high>");
    // The slider's value is shown in hundredths, rounded: 0.456 becomes 46.
    Value->setText(std::to_string(int(std::lround(Bar->value() * 100))));
    Value->setOpacity(muted ? .4f : 1);
}

void GalleryCountdown::onFrame() {
    // What is left runs from 10 down to just above 0. At 13.2 seconds it is 6.8, so the picture is
    // filled to 0.68 and the label, rounded up, says 7.
    float left = 10 - std::fmod(world().time(), 10.f);
    object()->get<Image>()->setFill(left / 10);
    Seconds->setText(std::to_string(int(std::ceil(left))));
}

}
