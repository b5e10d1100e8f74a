#pragma once
#include "config/model/Skills.h"
#include "engine/scene/Component.h"
#include "framework/messaging/Messages.h"

namespace game {

struct WeaponData;

// ---- not used by the game

// Counts the medals that are earned with a sniper's rifle towards the tiers of its skills, and tells what a
// completed tier grants. The turret's arsenal has no such rifle, and no battle connects this or its panel,
// UISkill.
class PlayerSkill : public Component {
    COMPONENT(PlayerSkill, Component);
    MESSAGE_FIELD(SocketO_WeaponChanged, TED_CallMessage<Ref<WeaponData>>);
    MESSAGE_FIELD(SocketO_MedalType, TED_CallMessage<MedalType>);
    MESSAGE_FIELD(SocketO_MedalTypeReturn, TED_ReturnMessage<MedalType, bool>);
    MESSAGE_FIELD(SocketI_GetWeapon, TED_ReturnMessage<int>);  // how many the player has

    MESSAGE_FIELD(SocketO_WeaponSkillConfig, TED_VoidMessage<Ref<game::WeaponSkillConfig>>);
    MESSAGE_FIELD(SocketO_MedalAdd, TED_VoidMessage<SkillType, int, int>);  // earned, needed
    MESSAGE_FIELD(SocketO_SkillAdd, TED_VoidMessage<SkillType, int, int>);  // charges, tier

    // ---- what acts at once: a value, and for how many seconds
    MESSAGE_FIELD(SocketO_PickupWallPiercingWithTime, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupArmorPiercingWithTime, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupHeadArmorWithTime, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupBodyArmorWithTime, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupHealthWithTime, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupZoomXWithTime, TED_VoidMessage<int, int>);
    MESSAGE_FIELD(SocketO_PickupFiringRateWithTime, TED_VoidMessage<float, int>);
    MESSAGE_FIELD(SocketO_PickupReloadTimeWithTime, TED_VoidMessage<float, int>);
    MESSAGE_FIELD(SocketO_PickupInaccuracyWithTime, TED_VoidMessage<float, int>);
    MESSAGE_FIELD(SocketO_PickupThermal, TED_VoidMessage<float>);
    MESSAGE_FIELD(SocketO_PickupAmmo, TED_VoidMessage<int>);

public:
    // The skills of the first rifle that had any; its tiers are the configuration's own.
    Ref<game::WeaponSkillConfig> WeaponSkillConfig;

    void OnWeaponChanged(Ref<WeaponData> weaponData);
    void OnMedalType(MedalType medal) { OnMedalTypeReturn(medal); }
    bool OnMedalTypeReturn(MedalType medal);  // whether any tier wants it
    void SkillEffect(const List<Ref<game::SkillEffect>>& effects, bool& usePrepare, int& amount);
    static bool DictionaryEquals(const Map<MedalType, int>& Requires, const Map<MedalType, int>& InGames);

    void onActivated() override;
    void onDeactivated() override;

private:
    bool HoldsRifle() const;
    void BuildSet(const List<SkillType>& kinds);
    bool Count(SkillType kind, WeaponSkillRequire& tier, MedalType medal);
    void Complete(SkillType kind, WeaponSkillRequire& tier, int position);

    Ref<WeaponData> currentWeaponData_;
};

}
