#pragma once
#include "framework/entity/Entity.h"

namespace engine {
class Button;
class Label;
}

namespace game {

// Tells the player of a newer version of the game, and opens its page in the store.
class C_VersionHelper : public TMK_UIComponent {
    COMPONENT(C_VersionHelper, TMK_UIComponent);
    FIELD(updatePnl, Ref<SceneObject>);
    FIELD(openStoreBtn, Ref<Button>);
    FIELD(versionTxt, Ref<Label>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    static bool CheckGameVersionCode();  // this version is new enough

private:
    void OpenStoreClicked();
};

}
