#pragma once
#include "app/gallery/GalleryScreen.h"

namespace game {

class C_LayerManager;

// Opens the gallery's screens on the layer stack, as their messages ask, and closes them again.
class C_Gallery : public TMK_UIComponent {
    COMPONENT(C_Gallery, TMK_UIComponent);
    INPUTS(SocketI_Layer);

public:
    void OnComponentCreate() override;
    void OnComponentUpdate() override;

private:
    void Open(Text name);
    void Close();
    void ShowLoading();
    void HideLoading();
    void Listen(const Ref<SocketO_GalleryScreen>& screen);
    Ref<C_GalleryTopBar> TopBar();
    void ShowTitle();

    int open_ = 0;
};

class E_Gallery : public TMK_UIExtendEntity {
    COMPONENT(E_Gallery, TMK_UIExtendEntity);
    PART(C_Gallery);
    PART(C_LayerManager);

protected:
    const Connections* inside() const override;
};

}
