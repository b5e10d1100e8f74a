#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

namespace engine {
class Image;
class Label;
}

namespace game {

// Between a menu and a battle: loads the map that the player model names, and shows tips meanwhile, or the
// tickets that will help. The bar keeps an even pace, and the battle begins no sooner than it is full.
class C_LLoadingMap : public TMK_UIComponent {
    COMPONENT(C_LLoadingMap, TMK_UIComponent);
    OUTPUTS(SocketO_LoadingMap);
    FIELD(tipObj, Ref<SceneObject>);
    FIELD(ticketObj, Ref<SceneObject>);
    FIELD(ticketTransforms, List<Ref<SceneObject>>);  // a place for each ticket
    FIELD(centerImage, Ref<Image>);
    FIELD(loading, Ref<Image>);  // the bar
    FIELD(iconImg, Ref<Image>);
    FIELD(titleTxt, Ref<Label>);
    FIELD(contentTxt, Ref<Label>);
    FIELD_WITH(fakeIncreament, 0.02f, float);  // of the bar, each
    FIELD_WITH(fakeTiming, 0.05f, float);      // seconds
    FIELD_WITH(showTime, 6, float);            // seconds of a tip

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }

    // How far the battle has come: 1 begun, 4 its package asked for, 5 its scene loading, 6 it may begin.
    int Step() const { return step; }
    void TutorialPlay();  // for a button of the screen: reports this

private:
    void Show();
    Routine LoadTip();
    Routine LoadBattle();

    int step = 0;
};

}
