#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

// Two choices that the start can put before the player, though it passes them by today.
namespace game {

class C_SelectServer : public TMK_UIComponent {
    COMPONENT(C_SelectServer, TMK_UIComponent);
    INPUTS(SocketI_SelectServer);
    OUTPUTS(SocketO_SelectServer);
    FIELD(SelectButton, Ref<Button>);
    FIELD(listServerDrp, Ref<Dropdown>);

public:
    void OnComponentCreate() override { ShowServer("US"); }
    void OnComponentDestroy() override;

private:
    void ShowServer(const Text& best);
    void SelectAServer(int index);
    void SelectServer();

    Map<Text, Text> serverList = Map<Text, Text>::empty();  // addresses by name
    Text selectedServerUrl = "";                            // empty keeps the present one
};

// A tap on a soldier brings him to the centre. It moves on to the name by itself.
class C_SelectCharacter : public TMK_UIComponent {
    COMPONENT(C_SelectCharacter, TMK_UIComponent);
    INPUTS(SocketI_SelectCharacter);
    OUTPUTS(SocketO_SelectCharacter);
    FIELD(Version, Ref<Label>);
    FIELD(SelectCharacterButton, Ref<Button>);
    OPTIONAL_FIELD(centerCharacter, Ref<SceneObject>);
    OPTIONAL_FIELD(ModelCamera, Ref<Camera>);
    FIELD_WITH(TranslateDelay, .1f, float);  // seconds between the steps of a swap

public:
    void OnComponentCreate() override;
    void onPointerPress(const PointerEvent& event) override;

private:
    void ChangeLayer();
    void SelectCharacter();
    Routine TranslateCharacter(Ref<SceneObject> current, Ref<SceneObject> selected);

    bool isTranslating = false;
};

}
