#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "ui/wiring/holders/ProfileHolders.h"

namespace game {

struct Phrase;
enum class ReturnCode : int16_t;

// Where a new player chooses a nickname and a region, before the first battle or the main menu.
class C_CreateNameRegion : public TMK_UIComponent {
    COMPONENT(C_CreateNameRegion, TMK_UIComponent);
    INPUTS(SocketI_CreateNameRegion);
    OUTPUTS(SocketO_CreateNameRegion);
    FIELD(Nickname, Ref<InputField>);
    FIELD(Hint, Ref<Label>);                     // what is wrong with the name
    OPTIONAL_FIELD(rulesTxt, Ref<SceneObject>);  // what a name may be: it gives way to the hint
    FIELD(CreateButton, Ref<Button>);
    FIELD(RandomNameButton, Ref<Button>);
    FIELD(SelectedRegionImage, Ref<Image>);
    OPTIONAL_FIELD(plateTxt, Ref<Label>);  // the name as others will see it
    OPTIONAL_FIELD(countTxt, Ref<Label>);  // letters so far

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void OnComponentDestroy() override;

private:
    void ReadRegions();
    void DisplayRegion(Text region, Ref<Sprite> flag);
    void DisplayAvatar(int id, Ref<Sprite>) { SelectAvatarId = id; }
    void RandomName();
    void NameChanged(Text);
    void CreateNameRegion();
    ReturnCode Register(const Text& name, const Text& region, int avatar);  // on a worker
    void Registered(ReturnCode code);
    void NotRegistered() { SocketO->HideLoading->Publish(); }
    void LoadTutorial();
    void Refuse(const Phrase& reason);
    void ShowHint(bool visible);

    Text GetCurrentName() { return SelectedRegionName; }
    List<Text> GetRegionNames() { return nameList; }
    List<Ref<Sprite>> GetRegionSprites() { return spriteList; }
    int GetRegionAmount() { return nameList.size(); }

    List<Text> nameList = List<Text>::empty();
    List<Ref<Sprite>> spriteList = List<Ref<Sprite>>::empty();
    Text SelectedRegionName;
    int SelectAvatarId = 0;
};

}
