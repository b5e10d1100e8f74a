#include "assets/AssetsManager.h"
#include "assets/PackageCheck.h"
#include "config/model/Account.h"
#include "config/model/Armor.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/Upgrades.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "framework/packages/AssetBundleName.h"
#include "screens/arsenal/gear/GearScreen.h"
#include "state/queries/Armory.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "wiring/holders/ArsenalHolders.h"
#include "wiring/holders/GearHolders.h"

namespace game {

template <class Levels> static std::vector<Ref<UpgradeInfo>> stepsOf(const Levels& levels) {
    std::vector<Ref<UpgradeInfo>> steps;
    for (int i = 0; i < count(levels); ++i) steps.push_back(levels[i]->UpgradeInfo);
    return steps;
}

template <class Request> static Ref<Request> requestFor(int id, bool byCash = false, bool byAdvert = false) {
    auto request = make<Request>();
    if constexpr (requires { request->ItemID; })
        request->ItemID = id;
    else
        request->ArmorID = id;
    if constexpr (requires { request->CashBy; }) request->CashBy = byCash;
    if constexpr (requires { request->AdmobBy; }) request->AdmobBy = byAdvert;
    return request;
}

// The screen of one kind of item of the configuration, and of its owner's record.
template <class Item, class Info> class GearScreenOf : public GearScreen {
protected:
    void SetInfo(Ref<Info> ofAnother) {
        if (!ofAnother) return;
        itemInDB = ofAnother;
        isOtherProfileView = true;
    }
    void SetItem(Ref<Item> item) {
        itemInSD = item;
        if (item) ShowItem();
    }
    // What all kinds have. `all`: the player's own records, if they are known.
    template <class Levels>
    Gear Common(CollectItemType kind, const Levels& levels, const List<Ref<Info>>& all, int Info::* id) {
        if (all && !isOtherProfileView) itemInDB = find(all, id, itemInSD->Id);
        Gear gear;
        gear.item = {kind, itemInSD->Id};
        gear.description = itemInSD->Description;
        gear.steps = stepsOf(levels);
        gear.wholePrice = itemInSD->UpgradeGoldPrice;
        gear.isOwned = bool(itemInDB);
        if (itemInDB) gear.level = itemInDB->Level, gear.raised = itemInDB->Rate;
        if constexpr (requires { itemInSD->CashPrice; }) {
            gear.canBeEquipped = true;
            gear.cash = itemInSD->CashPrice;
            gear.gold = itemInSD->GoldPrice;
            gear.oldGold = itemInSD->OldGoldPrice;
            gear.firstWait = itemInSD->UnlockInfo;
            if (!gear.steps.empty() && gear.steps[0]) gear.levelToBuy = gear.steps[0]->LevelUnlock;
            if (itemInDB) gear.since = itemInDB->UpgradeTime;
        }
        return gear;
    }

    Ref<Item> itemInSD;
    Ref<Info> itemInDB;  // null when it is not owned
};

class C_LArsenalTurret : public GearScreenOf<Turret, TurretInfo> {
    COMPONENT(C_LArsenalTurret, GearScreen);
    INPUTS(SocketI_LArsenalTurret);
    OUTPUTS(SocketO_LArsenalTurret);

public:
    void SocketLink() override {
        Link(*SocketI, *SocketO);
        SocketO->SetTurretInfo->Register(nullptr, [this](Ref<TurretInfo> info) { SetInfo(info); });
        SocketO->SetTurret->Register(nullptr, [this](Ref<Turret> item) { SetItem(item); });
        SocketO->SetTurretId->Register(nullptr,
                                       [this](int id) { SetItem(ConfigDataHelper::GetTurretById(id)); });
        SocketO->OnTurretChanged->Register([this](List<Ref<TurretInfo>>) { isStale = true; });
    }
    void SocketUnlink() override {
        auto& o = *SocketO;
        UnRegisterAll(o.SetTurretInfo, o.SetTurret, o.SetTurretId, o.OnTurretChanged, o.LayerCreate,
                      o.LayerDestroy, o.LayerReCreate, o.OnBack);
    }

private:
    std::optional<Gear> Read(const Ref<GetAccountResponseData>& account) override {
        if (!itemInSD) return {};
        auto gear = Common(CollectItemType::Turret, itemInSD->UpgradeInfos,
                           account ? account->TurretInfos : nullptr, &TurretInfo::TurretID);
        gear.isEquipped = itemInDB && itemInDB->TurretState == TurretState::Equipped;
        gear.isLocked = itemInSD->Lock;
        return gear;
    }

    void LoadModel() override {
        auto& assets = *AssetsManager::Instance();
        if (assets.HaveFmTurret(itemInSD->Id)) return DownloadProgress(1);
        assets.AddTurretListener(itemInSD->Id, {this, &C_LArsenalTurret::DownloadProgress});
        if (!assets.HaveFmTurretDownload(itemInSD->Id)) assets.DownloadAssetBundleFmTurretById(itemInSD->Id);
    }
    void DownloadProgress(float progress) {
        auto& assets = *AssetsManager::Instance();
        if (progress != 1 || !itemInSD || !assets.HaveFmTurret(itemInSD->Id)) return;
        auto builtIn = assets.GetPrefabFmTurretById(itemInSD->Id);
        ShowModel(builtIn ? builtIn : assets.GetBundlePrefabFmTurretById(itemInSD->Id));
    }

    void Buy(bool byCash) override {
        askServer(this, SocketI->BuyTurret, itemInSD->Id, byCash)->then(Action<void()>([this] {
            SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
            CheckAssetBundle(false);
        }));
    }
    void Equip() override {
        askServer(this, SocketI->EquipTurret, itemInSD->Id)->then(Action<void()>([this] {
            CheckAssetBundle(true);
        }));
    }
    // The turret as it stands in a battle.
    void CheckAssetBundle(bool status) {
        Refresh();
        Text package = AssetBundleName::FPTurret + ToText(itemInSD->Id);
        if (NeedsDownload(package, SocketI->GetFileInfos->Call()))
            SocketO->ShowDownloadAssetBundleStatus->Publish(package, status, nullptr);
    }
    void Upgrade(bool byCash) override {
        AskUpgrade(SocketI->UpgradeTurret, requestFor<UpgradeTurretRequestData>(itemInSD->Id, byCash));
    }
    void UpgradeAll() override {
        AskUpgrade(SocketI->UpgradeAllTurret, requestFor<UpgradeAllTurretRequestData>(itemInSD->Id));
    }
    void UnlockUpgrade(bool byAdvert) override {
        AskUpgrade(SocketI->UnlockUpgradeTurret,
                   requestFor<UnlockUpgradeTurretRequestData>(itemInSD->Id, byAdvert, byAdvert));
    }
};
REGISTER_COMPONENT(C_LArsenalTurret);

// Supporters are neither bought nor equipped, and never wait.
class C_LArsenalSupporter : public GearScreenOf<Supporter, SupporterInfo> {
    COMPONENT(C_LArsenalSupporter, GearScreen);
    INPUTS(SocketI_LArsenalSupporter);
    OUTPUTS(SocketO_LArsenalSupporter);

public:
    void SocketLink() override {
        Link(*SocketI, *SocketO);
        SocketO->SetSupporterInfo->Register(nullptr, [this](Ref<SupporterInfo> info) { SetInfo(info); });
        SocketO->SetSupporter->Register(nullptr, [this](Ref<Supporter> item) { SetItem(item); });
        SocketO->SetSupporterId->Register(
            nullptr, [this](int id) { SetItem(ConfigDataHelper::GetSupporterById(id)); });
        SocketO->OnSupporterChanged->Register([this](List<Ref<SupporterInfo>>) { isStale = true; });
    }
    void SocketUnlink() override {
        auto& o = *SocketO;
        UnRegisterAll(o.SetSupporterInfo, o.SetSupporter, o.SetSupporterId, o.OnSupporterChanged,
                      o.LayerCreate, o.LayerDestroy, o.LayerReCreate, o.OnBack);
    }

private:
    std::optional<Gear> Read(const Ref<GetAccountResponseData>& account) override {
        if (!itemInSD) return {};
        auto gear = Common(CollectItemType::Supporter, itemInSD->UpgradeInfos,
                           account ? account->SupporterInfos : nullptr, &SupporterInfo::Id);
        gear.isOwned = true;
        return gear;
    }
    void LoadModel() override {
        ShowModel(AssetsManager::Instance()->GetPrefabFmSupporterById(itemInSD->Id));
    }
    void Upgrade(bool byCash) override {
        AskUpgrade(SocketI->UpgradeSupporter, requestFor<UpgradeSupporterRequestData>(itemInSD->Id, byCash));
    }
    void UpgradeAll() override {
        AskUpgrade(SocketI->UpgradeAllSupporter, requestFor<UpgradeAllSupporterRequestData>(itemInSD->Id));
    }
};
REGISTER_COMPONENT(C_LArsenalSupporter);

// Armour protects nobody in the defence mode, so no button leads here.
class C_LArsenalShield : public GearScreenOf<Armor, ArmorInfo> {
    COMPONENT(C_LArsenalShield, GearScreen);
    INPUTS(SocketI_LArsenalShield);
    OUTPUTS(SocketO_LArsenalShield);

public:
    void SocketLink() override {
        Link(*SocketI, *SocketO);
        SocketO->SetArmorInfo->Register(nullptr, [this](Ref<ArmorInfo> info) { SetInfo(info); });
        SocketO->SetArmor->Register(nullptr, [this](Ref<Armor> item) { SetItem(item); });
        SocketO->SetArmorId->Register(nullptr,
                                      [this](int id) { SetItem(ConfigDataHelper::GetArmorById(id)); });
        SocketO->OnArmorChange->Register([this](List<Ref<ArmorInfo>>) { isStale = true; });
    }
    void SocketUnlink() override {
        auto& o = *SocketO;
        UnRegisterAll(o.SetArmorInfo, o.SetArmor, o.SetArmorId, o.OnArmorChange, o.LayerCreate,
                      o.LayerDestroy, o.LayerReCreate);
    }

private:
    std::optional<Gear> Read(const Ref<GetAccountResponseData>& account) override {
        if (!itemInSD) return {};
        auto gear = Common(CollectItemType::Armor, itemInSD->ArmorUpgradeInfos,
                           account ? account->ArmorInfos : nullptr, &ArmorInfo::ArmorID);
        gear.isEquipped = itemInDB && itemInDB->ArmorState == ArmorState::Equipped;
        return gear;
    }
    void LoadModel() override { ShowModel(AssetsManager::Instance()->GetPrefabFmArmorById(itemInSD->Id)); }
    void Buy(bool byCash) override {
        askServer(this, SocketI->BuyArmor, itemInSD->Id, byCash)->then(Action<void()>([this] {
            SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
            Refresh();
        }));
    }
    void Equip() override {
        askServer(this, SocketI->EquipArmor, itemInSD->Id)->then(Action<void()>([this] { Refresh(); }));
    }
    void Upgrade(bool byCash) override {
        AskUpgrade(SocketI->UpgradeArmor, requestFor<UpgradeArmorRequestData>(itemInSD->Id, byCash));
    }
    void UpgradeAll() override {
        AskUpgrade(SocketI->UpgradeAllArmor, requestFor<UpgradeAllArmorRequestData>(itemInSD->Id));
    }
    void UnlockUpgrade(bool byAdvert) override {
        AskUpgrade(SocketI->UnlockUpgradeArmor,
                   requestFor<UnlockUpgradeArmorRequestData>(itemInSD->Id, byAdvert, byAdvert));
    }
};
REGISTER_COMPONENT(C_LArsenalShield);

}
