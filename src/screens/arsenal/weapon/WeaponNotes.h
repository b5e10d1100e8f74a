#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/OpacityGroup.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/ArsenalHolders.h"

// What the weapon's screen explains about the weapons of a soldier on foot.
namespace game {

// Names the special upgrade of the weapon's class.
class C_LArsenalAccessoryHelper : public TMK_UIComponent {
    COMPONENT(C_LArsenalAccessoryHelper, TMK_UIComponent);
    OUTPUTS(SocketO_LArsenalAccessoryHelper);
    OPTIONAL_FIELD(rocketOrGrenadeText, Ref<Label>);
    OPTIONAL_FIELD(rocketOrGrenadeDescriptionText, Ref<Label>);

public:
    void SocketLink() override;
    void SocketUnlink() override { SocketO->SetWeapon->UnRegister(); }
    void OnComponentDestroy() override { SocketO->Dispose(); }

private:
    void SetWeapon(Ref<Weapon> weapon);
};

// All skills with what earns them and what they do; those that the weapon lacks are faded.
class C_SkillInfo : public Component {
    COMPONENT(C_SkillInfo, Component);
    // By SkillType, from the first.
    FIELD(skillNameTxt, List<Ref<Label>>);
    FIELD(skillDesTxt, List<Ref<Label>>);
    FIELD(skillTypes, List<Ref<OpacityGroup>>);

public:
    void Init();
    void ShowItem(const Ref<Weapon>& weapon);

    void onCreated() override { Init(); }
};

}
