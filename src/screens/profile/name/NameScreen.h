#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

struct Phrase;
enum class ReturnCode : int16_t;

// What the two screens for names share: the field with its rules, the regions for the picker, and why a name
// was refused.
class NameScreen : public TMK_UIComponent {
    COMPONENT(NameScreen, TMK_UIComponent);
    INPUTS(SocketI_CreateNameRegion);
    OUTPUTS(SocketO_CreateNameRegion);
    FIELD(Nickname, Ref<InputField>);
    FIELD(Hint, Ref<Label>);                     // what is wrong with the name
    OPTIONAL_FIELD(rulesTxt, Ref<SceneObject>);  // what a name may be: it gives way to the hint
    OPTIONAL_FIELD(countTxt, Ref<Label>);        // letters so far
    FIELD(SelectedRegionImage, Ref<Image>);

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void OnComponentDestroy() override;

protected:
    virtual void DisplayRegion(Text region, Ref<Sprite> flag);
    virtual void DisplayAvatar(int id, Ref<Sprite> picture) = 0;
    virtual void NameChanged(Text name);
    void Refuse(const Phrase& reason);
    bool RefusesName(const Text& name);  // saying why
    Ref<Sprite> FlagOf(const Text& region) const;

    List<Text> nameList = List<Text>::empty();
    List<Ref<Sprite>> spriteList = List<Ref<Sprite>>::empty();
    Text SelectedRegionName;

private:
    void ReadRegions();
    void ShowHint(bool visible);
    void PointAtRules();
    void CalmRules();

    Text GetCurrentName() { return SelectedRegionName; }
    List<Text> GetRegionNames() { return nameList; }
    List<Ref<Sprite>> GetRegionSprites() { return spriteList; }
    int GetRegionAmount() { return nameList.size(); }

    Color rulesColor_;
};

}
