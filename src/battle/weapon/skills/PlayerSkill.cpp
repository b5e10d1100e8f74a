/*
 * Turns medals into skill effects for a player who holds a sniper's rifle. Everything runs on
 * messages: a weapon change settles which skills count, a medal is then counted towards the tiers
 * that ask for it, and a tier whose counts are complete publishes its effects and what it granted.
 * The counts live in the tiers of the configuration itself, so they last until BuildSet or a
 * completed tier clears them. Before a set has been built, medals are ignored.
 */
#include "battle/weapon/skills/PlayerSkill.h"
#include "config/model/Loadout.h"
#include "config/model/Weapons.h"
#include "framework/messaging/Join.h"
#include "state/queries/Weapons.h"

namespace game {

// ---- not used by the game

REGISTER_COMPONENT(PlayerSkill);

void PlayerSkill::onActivated() {
    // Both medal messages end in the same count, so a medal sent through both would count twice.
    SocketO_WeaponChanged->Register({this, &Self::OnWeaponChanged});
    SocketO_MedalType->Register({this, &Self::OnMedalType});
    SocketO_MedalTypeReturn->Register({this, &Self::OnMedalTypeReturn});
}

void PlayerSkill::onDeactivated() {
    // The set and the current weapon stay, so a component that is activated again goes on with the
    // skills it had.
    UnRegisterAll(SocketO_WeaponChanged, SocketO_MedalType, SocketO_MedalTypeReturn);
}

// ---- the skills of this battle

bool PlayerSkill::HoldsRifle() const {
    return currentWeaponData_ && ConfigDataHelper::IsSniperPrimaryWeapon(currentWeaponData_->WeaponId);
}

void PlayerSkill::OnWeaponChanged(Ref<WeaponData> weaponData) {
    currentWeaponData_ = weaponData;
    // The weapon is stored first because HoldsRifle looks at it; that check also turns away a null
    // weapon before it is read below. Once a set exists, later rifles change nothing.
    if (WeaponSkillConfig || !HoldsRifle()) return;
    auto weapon = ConfigDataHelper::GetWeaponById(weaponData->WeaponId);
    // A rifle without skills leaves the set null, and null is published; the next rifle then gets
    // its chance.
    if (weapon && weapon->SkillTypes && !weapon->SkillTypes.isEmpty()) BuildSet(weapon->SkillTypes);
    SocketO_WeaponSkillConfig->Publish(WeaponSkillConfig);
}

void PlayerSkill::BuildSet(const List<SkillType>& kinds) {
    using Set = game::WeaponSkillConfig;
    auto all = ConfigDataHelper::GetWeaponSkillConfig();
    bool hasSkills = all && all->SkillConfigs && !all->SkillConfigs.isEmpty();
    // Made even when the configuration has no skills: an empty set still counts as built, so no
    // later rifle tries again.
    WeaponSkillConfig = make<Set>();
    WeaponSkillConfig->SkillConfigs = decltype(Set::SkillConfigs)::empty();
    // These four lists are taken over whole; only SkillConfigs is narrowed to the kinds of the
    // rifle.
    for (auto list : {&Set::ThermalSkills, &Set::SlowSkills, &Set::PoisonSkills, &Set::ExplosionSkills})
        (*WeaponSkillConfig).*list = hasSkills ? (*all).*list : List<SkillType>::empty();
    if (!hasSkills) return;
    for (auto& [kind, tiers] : all->SkillConfigs) {
        if (!kinds.contains(kind) || !tiers) continue;
        for (auto& tier : tiers)
            if (tier) tier->InGames = nullptr;  // what an earlier battle has counted
        WeaponSkillConfig->SkillConfigs.set(kind, tiers);
    }
}

// ---- medals

bool PlayerSkill::OnMedalTypeReturn(MedalType medal) {
    if (!WeaponSkillConfig || !HoldsRifle()) return false;
    bool isWanted = false;
    for (auto& [kind, tiers] : WeaponSkillConfig->SkillConfigs)
        for (int i = 0; i < tiers.size(); ++i) {
            if (!tiers[i] || !tiers[i]->Requires) continue;
            // The loop goes on after a match, since one medal may count towards several tiers at
            // once.
            isWanted |= Count(kind, *tiers[i], medal);
            if (DictionaryEquals(tiers[i]->Requires, tiers[i]->InGames)) Complete(kind, *tiers[i], i);
        }
    return isWanted;
}

bool PlayerSkill::Count(SkillType kind, WeaponSkillRequire& tier, MedalType medal) {
    if (!tier.Requires.has(medal)) return false;
    if (!tier.InGames) tier.InGames = Map<MedalType, int>::empty();
    tier.InGames.set(medal, tier.InGames.get(medal) + 1);
    // The count is not capped: where 2 are needed and another medal is still open, a third one is
    // told as 3 of 2.
    SocketO_MedalAdd->Publish(kind, tier.InGames[medal], tier.Requires[medal]);
    return true;
}

// Each medal that it names must have been earned, even one of which it asks for none.
bool PlayerSkill::DictionaryEquals(const Map<MedalType, int>& Requires, const Map<MedalType, int>& InGames) {
    // Count lets in only medals that Requires names, so equal sizes mean equal keys. With 2 of A
    // and 1 of B needed, A and A still fail on size, 1 against 2; a B then completes the tier.
    if (!Requires || !InGames || Requires.size() != InGames.size()) return false;
    for (auto& [medal, needed] : Requires)
        if (InGames.get(medal, -1) < needed) return false;
    return true;
}

void PlayerSkill::Complete(SkillType kind, WeaponSkillRequire& tier, int position) {
    bool usePrepare = false;
    int amount = tier.Amount;
    SkillEffect(tier.SkillEffects, usePrepare, amount);
    // Both calls share the amount, so one set by the first call lasts unless the second sets
    // another. The flag that comes back here is not looked at again.
    if (usePrepare) SkillEffect(tier.PreEffects, usePrepare, amount);
    SocketO_SkillAdd->Publish(kind, amount, position);
    // Counting starts anew, so the same tier can be completed more than once in a battle.
    tier.InGames = nullptr;
}

void PlayerSkill::SkillEffect(const List<Ref<game::SkillEffect>>& effects, bool& usePrepare, int& amount) {
    usePrepare = false;
    if (!effects) return;
    // Zero is a real value for these factors, so only a negative one, or one above 1, means that
    // there is no effect.
    auto isShare = [](float factor) { return factor >= 0 && factor <= 1; };
    for (auto& effect : effects) {
        int time = effect->Time;
        if (effect->WallPiercing > 0) SocketO_PickupWallPiercingWithTime->Publish(effect->WallPiercing, time);
        if (effect->ArmorPiercing > 0)
            SocketO_PickupArmorPiercingWithTime->Publish(effect->ArmorPiercing, time);
        if (effect->ArmorHead > 0) SocketO_PickupHeadArmorWithTime->Publish(effect->ArmorHead, time);
        if (effect->ArmorBody > 0) SocketO_PickupBodyArmorWithTime->Publish(effect->ArmorBody, time);
        if (effect->HealthBonus > 0) SocketO_PickupHealthWithTime->Publish(effect->HealthBonus, time);
        if (effect->ThermalTime > 0) {
            // A time of 7.5 is reported as an amount of 7, while the message carries the full 7.5.
            // The last effect that sets an amount wins.
            amount = int(effect->ThermalTime);
            SocketO_PickupThermal->Publish(effect->ThermalTime);
        }
        if (isShare(effect->ReloadTime)) SocketO_PickupReloadTimeWithTime->Publish(effect->ReloadTime, time);
        if (effect->FiringRate >= 0) SocketO_PickupFiringRateWithTime->Publish(effect->FiringRate, time);
        if (isShare(effect->Inaccuracy)) SocketO_PickupInaccuracyWithTime->Publish(effect->Inaccuracy, time);
        if (effect->AmmoBonus > 0) SocketO_PickupAmmo->Publish(effect->AmmoBonus);
        if (effect->ZoomX > 0) SocketO_PickupZoomXWithTime->Publish(effect->ZoomX, time);
        if (!effect->SkillExplosion) continue;
        // Explosive shots need a second weapon; who has none gets the other effects instead.
        if (SocketI_GetWeapon->Call() == 1)
            usePrepare = true;
        else
            amount = effect->SkillExplosion->Ammo;
    }
}

}
