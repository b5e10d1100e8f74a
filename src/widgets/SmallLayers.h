#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

// What lies behind the screens of the start. It goes when the main menu comes.
class C_LBgCenter : public TMK_UIComponent {
    COMPONENT(C_LBgCenter, TMK_UIComponent);
    OUTPUTS(SocketO_LBgCenter);

public:
    void SocketLink() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }

private:
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
};

// The popup that tells of a new campaign.
class C_LFeature : public TMK_UIComponent {
    COMPONENT(C_LFeature, TMK_UIComponent);
    OUTPUTS(SocketO_LFeature);
    FIELD(closeBtn, Ref<Button>);
    FIELD(contentTxt, Ref<Label>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }

private:
    void OnMessageStatus(int status);
    void HandleCloseBtnClicked();
};

// ---- not used by the game

// Tells who asks where the middle of the shown model is.
class C_ModelCamera : public TMK_Component {
    COMPONENT(C_ModelCamera, TMK_Component);
    OUTPUTS(SocketO_ModelCamera);
    FIELD(CenterCharacter, Ref<SceneObject>);

public:
    void SocketLink() override;

private:
    Ref<SceneObject> GetCenterCharacter() { return CenterCharacter; }
};

}
