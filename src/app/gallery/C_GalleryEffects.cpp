/*
 * Wires up the effects screen once, when its component is created. After that each button, map
 * drag, target or chest answers through its own small handler, and the one state kept here is
 * whether the trophy is faded.
 */
#include "app/gallery/C_GalleryEffects.h"
#include "framework/widgets/UiHelper.h"

namespace game {

REGISTER_COMPONENT(C_GalleryEffects);

void C_GalleryEffects::OnComponentCreate() {
    FadeBtn->onClick.add({this, &C_GalleryEffects::Fade});
    // The place number is captured by value, since the loop's variable is gone by the time a
    // button is pressed.
    for (int i = 0; i < Places.size(); ++i) Places[i]->onClick.add([this, i] { Mark(i); });
    Mark(0);
    for (int i = 0; i < Abilities.size(); ++i)
        Abilities[i]->SetAbility(Tip, titles[i], details[i], strengths[i], Tip);
    Abilities.first()->SetNewAbility();
    Abilities.last()->SetNewProperties();
    Map->BeginDrag->AddListener([this] { MapWords->setText("You hold the map."); });
    Map->EnDrag->AddListener([this] { MapWords->setText("You let the map go."); });
    Target->object()->get<Button>()->onClick.add([this] { Target->TakeDamage(1); });
    Chest->object()->get<Button>()->onClick.add([this] { Chest->setTrigger("unlock"); });
}

void C_GalleryEffects::Fade() {
    faded_ = !faded_;
    (faded_ ? TMK_Helper::FadeOut : TMK_Helper::FadeIn)(Trophy, 0.6f);
}

void C_GalleryEffects::Mark(int place) {
    Marker->SetCircleColor(markerColors->htmlColor[place], Places[place]->object());
}

}
