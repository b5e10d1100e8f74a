#pragma once
#include "engine/ui/Image.h"
#include "framework/messaging/Messages.h"

namespace game {

class UICrosshairItem;

// How full the magazine is, beside the crosshair. It fills again during a reload, while the crosshair is
// hidden.
class UIReloaderLine : public Component {
    COMPONENT(UIReloaderLine, Component);
    FIELD(reloadLineImg, Ref<Image>);
    FIELD(circalfillcolor, Ref<Image>);
    FIELD(circleContainer, Ref<SceneObject>);        // turns with the fill
    OPTIONAL_FIELD(reloadingObj, Ref<SceneObject>);  // in the crosshair's place meanwhile
    FIELD_WITH(green, Color(0.62f, 0.88f, 0.35f, 1), Color);
    FIELD_WITH(red, Color(1, 0.32f, 0.2f, 1), Color);  // when it runs low
    MESSAGE_FIELD(SocketO_UpdateAmmo, TED_CallMessage<int, int, int, bool>);
    MESSAGE_FIELD(SocketO_MachineGunReload, TED_CallMessage<float>);

public:
    void UpdateAmmo(int weaponId, int currentAmmo, int amountAmmo, bool reload);
    void OnMachineGunReload(float time);

    void onActivated() override;
    void onDeactivated() override;

private:
    Routine CoolingDown(float time);
    void EndRefill();
    void Show(float fill);
    void ShowCrosshair(bool shown);

    float maxAmmo_ = -1;  // until the first report
    bool reloading_ = false;
    Ref<UICrosshairItem> crosshair_;
};

}
