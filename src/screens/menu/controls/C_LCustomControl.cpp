/*
 * Lets the player move, scale and fade the battle controls, and keeps the result. Opening the
 * screen puts the controls at their defaults, lays the kept places over them and then connects the
 * widgets. From then on a press chooses a handle, and the sliders write to that handle through
 * selected_. Edits show at once but are stored only by HandleSaveClick. The save and reset buttons
 * follow from Changed and from whether the handles are at their defaults.
 */
#include "screens/menu/controls/C_LCustomControl.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "state/Config.h"
#include "text/Format.h"
#include "widgets/ControlPlaces.h"

namespace game {

REGISTER_COMPONENT(C_LCustomControl);

struct C_LCustomControl::Control {
    Ref<Rectangle> rectangle;
    // Loading and saving share this key, so renaming one would lose the place a player has kept
    // under it.
    const char* name;  // under which its place is kept
};

std::array<C_LCustomControl::Control, 10> C_LCustomControl::controls() const {
    return {{{zooms, "zoom"},
             {zoomXs, "zoomX"},
             {fireControls, "fireControl"},
             {fire2Controls, "fire2Control"},
             {fire3Controls, "fire3Control"},
             {fireRocketControls, "fireRocketControl"},
             {changeWeapon, "changeWeapon"},
             {reloadWeapon, "reloadWeapon"},
             {joystick1, "joystick1"},
             {joystick2, "joystick2"}}};
}

void C_LCustomControl::OnComponentAwake() {
    androidVersionCode->setText(Format("v{0} {1}", Config::VCode, Config::LocalCollectionVersion));
}

void C_LCustomControl::OnComponentCreate() {
    // Must come before loading, which resets each of these handles.
    handles_ = object()->getAllBelow<ControlHandle>(true);
    // Widgets tell of every change: what is kept is shown before anybody listens.
    LoadPlayUIFromSaved();
    Connect();
}

void C_LCustomControl::LoadPlayUIFromSaved() {
    bool left = Config::GetLeftControl();
    // The reset comes before the kept places, so a control with nothing kept under its name stands
    // at its default.
    for (auto& handle : handles_) handle->Reset(left);
    for (auto& control : controls()) restorePlace(*control.rectangle, control.name);
    ShowArrangement(left);
    normalControlTgl->setOn(!Config::ToggleMoveableJoystick);
    joystickControlTgl->setOn(Config::ToggleMoveableJoystick);
    // Called directly, as the toggles set above have no listeners yet.
    HandleJoystickChange(Config::ToggleMoveableJoystick);
    resetButton->setInteractable(!IsDefault(left));
    // What is shown now equals what is kept, so there is nothing to save.
    saveButton->setInteractable(false);
}

void C_LCustomControl::Connect() {
    CloseBtn->onClick.add({SocketO->HideThis, &TED_VoidMessage<>::Publish});
    for (bool joystick : {false, true})
        (joystick ? joystickControlTgl : normalControlTgl)->onChange.add([this, joystick](bool on) {
            // Switching from one toggle to the other reports twice; the one going off is ignored.
            if (!on) return;
            Changed();
            HandleJoystickChange(joystick);
        });
    defaultLeftButton->onClick.add([this] { HandleDefaultClick(true); });
    defaultRightButton->onClick.add([this] { HandleDefaultClick(false); });
    // The side is read at the click, not when connecting, so it follows a change of arrangement
    // made since.
    resetButton->onClick.add([this] { HandleDefaultClick(isLeft()); });
    saveButton->onClick.add({this, &C_LCustomControl::HandleSaveClick});
    alphaSlider->onChange.add({this, &C_LCustomControl::HandleAlphaChange});
    scaleSlider->onChange.add({this, &C_LCustomControl::HandleScaleChange});
    for (auto& handle : handles_) handle->BeginDrag.add({this, &C_LCustomControl::Changed});
}

void C_LCustomControl::Changed() {
    saveButton->setInteractable(true);
    resetButton->setInteractable(true);
}

// In both lists the first object belongs to the left arrangement and the second to the right one.
void C_LCustomControl::ShowArrangement(bool left) {
    for (auto& sides : {ControllGroups, LeftRightMask}) {
        sides[0]->setActive(left);
        sides[1]->setActive(!left);
    }
}

void C_LCustomControl::HandleJoystickChange(bool joystick) {
    for (auto& stick : {joystick1, joystick2}) stick->object()->setActive(joystick);
    for (auto& button : {fireControls, fire2Controls, fire3Controls}) button->object()->setActive(!joystick);
    // The chosen control may just have been hidden, and the sliders must not go on changing it
    // unseen.
    if (selected_ && !selected_->isRunning()) Select(nullptr);
}

// ---- the chosen control

void C_LCustomControl::OnPointerDown(const PointerEvent& event) {
    auto handle = event.pressed->getAbove<ControlHandle>();
    bool isBackground = event.pressed->name() == "Background";
    // Pressing something that is neither a handle nor the background, such as a slider, keeps the
    // choice; otherwise the sliders could not be used on it.
    if (handle != selected_ && (handle || isBackground)) Select(handle);
}

static bool keepsColor(const Graphic& graphic) {
    return dynamic_cast<const Image*>(&graphic) &&
           graphic.object()->name().view().find("_Skip") != std::string::npos;
}

static void tint(const ControlHandle& handle, Color color) {
    // The graphic on the handle's own object keeps its color, as do images with _Skip in their
    // names.
    for (auto& graphic : handle.object()->getAllBelow<Graphic>(true))
        if (graphic->object() != handle.object() && !keepsColor(*graphic)) graphic->setColor(color);
}

void C_LCustomControl::Select(Ref<ControlHandle> handle) {
    if (selected_) tint(*selected_, {1, 1, 1, 1});
    // Set before the sliders move below: their listeners write to selected_, and the former
    // control would take over the new one's opacity and scale.
    selected_ = handle;
    auto group = handle ? handle->object()->get<OpacityGroup>() : nullptr;
    hint->setActive(!handle);
    scaleSliderObj->setActive(bool(handle));
    alphaSliderObj->setActive(bool(group));
    if (!handle) return;
    tint(*handle, selectColor);
    if (group) alphaSlider->setValue(group->opacity());
    // One axis is enough, since HandleScaleChange sets all three alike.
    scaleSlider->setValue(handle->object()->localScale().x);
}

void C_LCustomControl::HandleAlphaChange(float opacity) {
    Changed();
    if (!selected_) return;
    if (auto group = selected_->object()->get<OpacityGroup>()) group->setOpacity(opacity);
}

void C_LCustomControl::HandleScaleChange(float scale) {
    Changed();
    if (selected_) selected_->object()->setLocalScale(Vec3(scale));
}

// ---- defaults and saving

bool C_LCustomControl::IsDefault(bool left) const {
    // The handles must all agree; a single one that was moved or changed makes reset available.
    for (auto& handle : handles_)
        if (!handle->IsDefault(left)) return false;
    return true;
}

void C_LCustomControl::HandleDefaultClick(bool left) {
    // Asked before the reset, after which the answer would say nothing about what the player had.
    bool wasDefault = IsDefault(left);
    for (auto& handle : handles_) handle->Reset(left);
    scaleSlider->setValue(1);
    alphaSlider->setValue(1);
    ShowArrangement(left);
    // Set after the sliders, whose listeners call Changed and switch both buttons on. If a control
    // had been moved, save stays available to keep the defaults; if nothing differed, it goes off.
    saveButton->setInteractable(!wasDefault);
    resetButton->setInteractable(false);
}

void C_LCustomControl::HandleSaveClick() {
    for (auto& control : controls()) keepPlace(*control.rectangle, control.name);
    Config::SetToggleFixedJoystick(joystickControlTgl->isOn());
    Config::SetLeftControl(isLeft());
    saveButton->setInteractable(false);
    startRoutine(ShowSaving());
    // Runs after everything has been written, so listeners that read the settings find the new
    // ones.
    Config::OnCustomControlChange.run();
}

// Shows the loading sign for half a second; the places and settings are already written when it
// starts.
Routine C_LCustomControl::ShowSaving() {
    SocketO->ShowLoading->Publish();
    co_await realSeconds(0.5f);
    tell(SocketO->HideLoading);
}

}
