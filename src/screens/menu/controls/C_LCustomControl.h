#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/menu/controls/ControlHandle.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

// The player arranges the battle's touch controls: drags them, makes them larger or clearer, and chooses
// between fire buttons and joysticks. What is saved is kept on the device, and battles follow it.
class C_LCustomControl : public TMK_UIComponent {
    COMPONENT(C_LCustomControl, TMK_UIComponent);
    OUTPUTS(SocketO_LCustomControll);
    FIELD(CloseBtn, Ref<Button>);
    FIELD(defaultLeftButton, Ref<Button>);
    FIELD(defaultRightButton, Ref<Button>);
    FIELD(saveButton, Ref<Button>);
    FIELD(resetButton, Ref<Button>);
    // ---- the controls
    FIELD(zooms, Ref<Rectangle>);
    FIELD(zoomXs, Ref<Rectangle>);
    FIELD(fireControls, Ref<Rectangle>);
    FIELD(fire2Controls, Ref<Rectangle>);
    FIELD(fire3Controls, Ref<Rectangle>);
    FIELD(joystick1, Ref<Rectangle>);
    FIELD(joystick2, Ref<Rectangle>);
    FIELD(fireRocketControls, Ref<Rectangle>);
    FIELD(reloadWeapon, Ref<Rectangle>);
    FIELD(changeWeapon, Ref<Rectangle>);
    // ---- fire buttons or joysticks
    FIELD(normalControlTgl, Ref<Toggle>);
    FIELD(joystickControlTgl, Ref<Toggle>);
    // ---- of the chosen control
    FIELD(alphaSlider, Ref<Slider>);
    FIELD(scaleSlider, Ref<Slider>);
    FIELD(alphaSliderObj, Ref<SceneObject>);
    FIELD(scaleSliderObj, Ref<SceneObject>);
    FIELD(hint, Ref<SceneObject>);  // while none is chosen
    FIELD(selectColor, Color);
    // ---- the tools on the left, and on the right
    FIELD(ControllGroups, List<Ref<SceneObject>>);
    FIELD(LeftRightMask, List<Ref<SceneObject>>);
    FIELD(androidVersionCode, Ref<Label>);

public:
    void OnComponentAwake() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override { SocketO->Dispose(); }
    void onPointerPress(const PointerEvent& event) override { OnPointerDown(event); }

private:
    struct Control;
    std::array<Control, 10> controls() const;
    void LoadPlayUIFromSaved();
    void Connect();
    bool isLeft() const { return ControllGroups[0]->isSelfActive(); }
    bool IsDefault(bool left) const;
    void ShowArrangement(bool left);
    void HandleJoystickChange(bool joystick);
    void OnPointerDown(const PointerEvent& event);
    void Select(Ref<ControlHandle> handle);
    void HandleAlphaChange(float opacity);
    void HandleScaleChange(float scale);
    void HandleDefaultClick(bool left);
    void HandleSaveClick();
    Routine ShowSaving();
    void Changed();

    List<Ref<ControlHandle>> handles_;
    Ref<ControlHandle> selected_;
};

}
