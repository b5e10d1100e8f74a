#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

// What the gallery's screens say to C_Gallery, which opens and closes them.
struct SocketO_GalleryScreen : SocketO_Layer {
    HOLDER(SocketO_GalleryScreen, SocketO_Layer);
    SOCKET(Open, TED_VoidMessage<Text>);  // the screen of this name
    SOCKET(Earn, TED_VoidMessage<int>);   // so much gold
};

class C_GalleryScreen : public TMK_UIComponent {
    COMPONENT(C_GalleryScreen, TMK_UIComponent);
    OUTPUTS(SocketO_GalleryScreen);
};

// A screen or popup of the gallery.
class E_GalleryScreen : public E_TMK_UI_Layer {
    COMPONENT(E_GalleryScreen, E_TMK_UI_Layer);
    PART(C_GalleryScreen);
};

// The bar above the screens: where one is, and the way back.
class C_GalleryTopBar : public C_GalleryScreen {
    COMPONENT(C_GalleryTopBar, C_GalleryScreen);
    FIELD(Title, Ref<Label>);
    FIELD(BackBtn, Ref<Button>);
    FIELD(Gold, Ref<Label>);

public:
    void OnComponentCreate() override;
    void Show(Text title, bool hasWayBack);
    void Earn(int gold);

private:
    int gold_ = 12480;
};

class E_GalleryTopBar : public E_TMK_UI_TopBar {
    COMPONENT(E_GalleryTopBar, E_TMK_UI_TopBar);
    PART(C_GalleryTopBar);
};

}
