#pragma once
#include "app/gallery/GalleryScreen.h"
#include "battle/effects/BattleProps.h"
#include "engine/motion/Animator.h"
#include "framework/widgets/MyScrollRect.h"
#include "framework/widgets/SmallWidgets.h"

namespace game {

// The gallery's third screen: effects on texts and pictures, and what answers to a finger that holds it.
class C_GalleryEffects : public C_GalleryScreen {
    COMPONENT(C_GalleryEffects, C_GalleryScreen);
    FIELD(Trophy, Ref<Label>);
    FIELD(FadeBtn, Ref<Button>);
    FIELD(Places, List<Ref<Button>>);
    FIELD(Marker, Ref<NodeItem_Select>);
    FIELD(markerColors, Ref<BackgroundColors>);  // one for each place
    FIELD(Abilities, List<Ref<GetMouseDownEvent>>);
    FIELD(Tip, Ref<SceneObject>);
    FIELD(titles, List<Text>);  // of the abilities, as the next two
    FIELD(details, List<Text>);
    FIELD(strengths, List<float>);
    FIELD(Map, Ref<MyScrollRect>);
    FIELD(MapWords, Ref<Label>);
    FIELD(Target, Ref<SimpleTarget>);
    FIELD(Chest, Ref<Animator>);

public:
    void OnComponentCreate() override;
    void OnComponentUpdate() override { Map->CheckPinch(); }

private:
    void Fade();
    void Mark(int place);

    bool faded_ = false;
};

}
