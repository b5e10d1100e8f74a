#include "widgets/items/GearPanels.h"
#include "config/model/Armor.h"
#include "config/model/Bots.h"
#include "config/model/EnemyStats.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/rules/Find.h"
#include "state/queries/Bots.h"
#include "state/queries/MaximumStats.h"
#include "text/ArsenalTexts.h"

namespace game {

REGISTER_COMPONENT(ArsenalTurretInfo);
REGISTER_COMPONENT(ArsenalArmorInfo);
REGISTER_COMPONENT(ArsenalSupporterInfo);
REGISTER_COMPONENT(SupporterFMLevel);

using namespace ConfigDataHelper;

// What the records of the three kinds call by the same names.
template <class Gear, class Item, class Entries>
static Gear describe(const Item& item, const Entries& entries) {
    Gear gear{.id = item.Id, .name = item.Name, .description = item.Description};
    for (auto& entry : orEmpty(entries)) gear.steps.push_back(entry ? entry->UpgradeInfo : nullptr);
    gear.upgradeCash = item.UpgradeCashPrice;
    gear.upgradeGold = item.UpgradeGoldPrice;
    if constexpr (requires { item.CashPrice; }) {
        gear.cash = item.CashPrice;
        gear.gold = item.GoldPrice;
        gear.oldGold = item.OldGoldPrice;
        gear.firstWait = item.UnlockInfo;
    }
    return gear;
}

// ---- turrets

void ArsenalTurretInfo::Show(const Ref<TurretCellDto>& itemData, Ref<Turret> turret, bool isView,
                             bool viewUpgrade) {
    itemInSD = turret;
    auto gear = describe<Gear>(*turret, turret->UpgradeInfos);
    gear.isLocked = turret->Lock;
    gear.isOwned = itemData->IsPurchase;
    gear.isEquipped = itemData->TurretState == TurretState::Equipped;
    gear.level = itemData->TurretLevel;
    gear.ads = itemData->Ad;
    gear.since = itemData->UpgradeTime;
    Base::Show(std::move(gear), isView, viewUpgrade);
}

void ArsenalTurretInfo::Show(const Ref<ItemCellDto>& itemData, Ref<Turret> turret, bool isView,
                             bool viewUpgrade) {
    Show(TurretCellDto::Of(*itemData), turret, isView, viewUpgrade);
}

void ArsenalTurretInfo::FillRows(const Levels& levels) {
    auto fill = [&](const Ref<WeaponAbility>& row, const StatLook& look, int TurretParam::* stat) {
        FillRow(
            row, look, levels,
            [&](int level) { return float(*itemInSD->UpgradeInfos[level]->TurretParam.*stat); },
            !GetPurchase());
    };
    fill(health, {TurretConstant::Health(), GetMaxHealth()}, &TurretParam::Health);
    fill(reduce, {TurretConstant::DamageReduce(), GetMaxReduce()}, &TurretParam::Reduce);
    if (reduce) reduce->EnableParent(true);
}

// ---- armour

void ArsenalArmorInfo::Show(const Ref<ArmorCellDto>& itemData, Ref<Armor> armor, bool isView) {
    itemInSD = armor;
    auto gear = describe<Gear>(*armor, armor->ArmorUpgradeInfos);
    gear.isOwned = itemData->IsPurchase;
    gear.isEquipped = itemData->ArmorState == ArmorState::Equipped;
    gear.level = itemData->ArmorLevel;
    gear.ads = itemData->Ad;
    gear.since = itemData->UpgradeTime;
    Base::Show(std::move(gear), isView, true);
    if (equippedButton && !isView) equippedButton->onClick.add([this] { OnEquipment(itemInSD->Id); });
}

void ArsenalArmorInfo::FillRows(const Levels& levels) {
    using A = ArmorAttribute;
    constexpr float Scale = 500;
    auto fill = [&](const Ref<WeaponAbility>& row, const Phrase& name, auto stat, bool isPVE = false) {
        FillRow(
            row, {name(), Scale}, levels,
            [&](int level) { return float(*itemInSD->ArmorUpgradeInfos[level]->ArmorAttribute.*stat); },
            isPVE);
    };
    fill(damageHead, ArmorTexts::HeadReduce, &A::HeadReduce);
    fill(damageBody, ArmorTexts::TorsoReduce, &A::BodyReduce);
    fill(damageAutopodium, ArmorTexts::LimbReduce, &A::AutopodiumReduce);
    fill(damageHeadPVE, ArmorTexts::HeadReducePVE, &A::PVEHeadReduce, true);
    fill(damageBodyPVE, ArmorTexts::TorsoReducePVE, &A::PVEBodyReduce, true);
    fill(damageAutopodiumPVE, ArmorTexts::LimbReducePVE, &A::PVEAutopodiumReduce, true);
    fill(reliability, ArmorTexts::Reliability, &A::Reliability);
}

// ---- supporters

void ArsenalSupporterInfo::Show(const Ref<SupporterCellDto>& itemData, Ref<Supporter> item,
                                bool viewUpgrade) {
    itemInSD = item;
    auto gear = describe<Gear>(*item, item->UpgradeInfos);
    gear.isOwned = true;
    gear.isWorn = false;
    gear.level = itemData->Level;
    Base::Show(std::move(gear), false, viewUpgrade);
}

static bool callsUnits(BoosterType kind) {
    return kind == BoosterType::ArmySupport || kind == BoosterType::HelicopterSupport;
}

void ArsenalSupporterInfo::FillRows(const Levels& levels) {
    namespace Name = SupporterConstant;
    using S = SupporterAttribute;
    BoosterType kind = itemInSD->BoosterType;
    bool isDrop = kind == BoosterType::Airdrop;
    auto fill = [&](const Ref<WeaponAbility>& row, const StatLook& look, auto stat, bool isListed = true) {
        FillRow(row, look, levels, [&](int level) {
            return isListed ? float(*itemInSD->UpgradeInfos[level]->SupporterAttribute.*stat) : 0;
        });
    };
    fill(healthRegen, {Name::HealthRegen(), GetMaxHealthRegen(kind)}, &S::HealthRegen, !callsUnits(kind));
    fill(health, {Name::Health(), GetMaxHP(kind)}, &S::HP, !callsUnits(kind));
    fill(damage, {Name::Damage(), GetMaxDamage(kind)}, &S::Damage);
    fill(range, {Name::Range(), GetMaxRange(kind)}, &S::Range);
    fill(quantity, {Name::Quantity(), GetMaxQuantity(kind)}, &S::Quantity, !isDrop);
    fill(rocketAmount, {WeaponAttribute::ROCKET(), GetMaxRocket(kind)}, &S::Quantity, isDrop);
    fill(boosterQuantity, {Name::Amount(), GetMaxAmount(kind)}, &S::Amount);
    fill(cooldown, {Name::Cooldown(), GetMaxCooldown(kind), true}, &S::Cooldown);
}

void ArsenalSupporterInfo::SetUpSupporterLevel(const Ref<SceneObject>& model) const {
    constexpr int Rocketeer = 3, Helicopter = 6, RocketHelicopter = 7;  // types of units
    auto looks = model ? model->get<SupporterFMLevel>() : nullptr;
    if (!looks || !callsUnits(itemInSD->BoosterType)) return;
    auto entry = at(itemInSD->UpgradeInfos, GetLevel());
    auto first =
        entry && entry->SupporterAttribute ? at(entry->SupporterAttribute->BotStatConfig, 0) : nullptr;
    auto unit = first ? GetBotStatById(first->StatId) : nullptr;
    int type = unit ? int(unit->Type) : 0;
    if (type == Helicopter || type == RocketHelicopter) looks->SetHelicopterLevel(type == RocketHelicopter);
    if (type == Rocketeer) looks->SetBzkPose();
}

void SupporterFMLevel::SetBzkPose() {
    for (auto& animator : orEmpty(animators)) animator->setTrigger("bzkPose");
    setBzkPose = true;
}

void SupporterFMLevel::SetHelicopterLevel(bool isRocket) {
    if (count(missles) < 2) return;
    missles[0]->setActive(!isRocket);
    missles[1]->setActive(isRocket);
}

// Animators begin anew whenever they are shown.
void SupporterFMLevel::onActivated() {
    if (setBzkPose) SetBzkPose();
}

}
