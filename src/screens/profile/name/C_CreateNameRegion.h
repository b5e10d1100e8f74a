#pragma once
#include "screens/profile/name/NameScreen.h"

namespace game {

// Where a new player chooses a nickname and a region, before the first battle or the main menu.
class C_CreateNameRegion : public NameScreen {
    COMPONENT(C_CreateNameRegion, NameScreen);
    FIELD(CreateButton, Ref<Button>);
    FIELD(RandomNameButton, Ref<Button>);
    OPTIONAL_FIELD(plateTxt, Ref<Label>);  // the name as others will see it

public:
    void OnComponentAwake() override;
    void OnComponentCreate() override;

private:
    void DisplayAvatar(int id, Ref<Sprite>) override { SelectAvatarId = id; }
    void NameChanged(Text name) override;
    void RandomName();
    void CreateNameRegion();
    static Response<Record> Register(SocketI_CreateNameRegion& messages, const Text& name, const Text& region,
                                     int avatar);  // on a worker
    void LoadTutorial();

    int SelectAvatarId = 0;
};

}
