/*
 * Makes a turret, a supporter and an armour screen out of the shared GearScreen, each binding its
 * hooks to messages and account records of its own. SocketLink stores the common messages and
 * registers the setters; setting an item leads to Refresh, which calls ShowPanel, where Settle
 * finds the owner's record before the panel is filled. The panel's buttons arrive in Upgrade and
 * its fellows, which send a request and have the screen drawn again when it succeeds.
 */
#include "config/model/Account.h"
#include "config/model/Armor.h"
#include "config/model/Supporters.h"
#include "config/model/Turrets.h"
#include "config/model/api/Account.h"
#include "config/model/api/Arsenal.h"
#include "config/model/api/Supplies.h"
#include "config/rules/Find.h"
#include "framework/messaging/Join.h"
#include "framework/packages/AssetBundleName.h"
#include "screens/arsenal/gear/GearScreen.h"
#include "state/queries/Armory.h"
#include "text/ArsenalTexts.h"
#include "text/PopupTexts.h"
#include "widgets/items/GearPanels.h"
#include "widgets/offers/GearTerms.h"
#include "widgets/offers/Ordering.h"
#include "wiring/holders/ArsenalHolders.h"
#include "wiring/holders/GearHolders.h"

namespace game {

// The id goes to ItemID where the request has one, and otherwise to ArmorID, which is decided
// while compiling; a request with neither does not compile.
template <class Request> static Ref<Request> requestFor(int id, bool byCash = false, bool byAdvert = false) {
    auto request = make<Request>();
    if constexpr (requires { request->ItemID; })
        request->ItemID = id;
    else
        request->ArmorID = id;
    // A flag the request has no field for is dropped without notice, so a new request type must
    // use these very names to carry it.
    if constexpr (requires { request->CashBy; }) request->CashBy = byCash;
    if constexpr (requires { request->AdmobBy; }) request->AdmobBy = byAdvert;
    return request;
}

// The screen of one kind of item of the configuration, and of its owner's record.
template <class Item, class Info> class GearScreenOf : public GearScreen {
protected:
    // An item can be set directly or by its id, and both ways end in SetItem. Another player's
    // record switches the screen to that player's view and is not undone in this class. It draws
    // nothing by itself, so it shows with the next refresh; a null record is ignored.
    template <class ItemMessage, class InfoMessage, class IdMessage>
    void Serve(ItemMessage& setItem, InfoMessage& setInfo, IdMessage& setId, Ref<Item> (*lookUp)(int)) {
        setItem->Register(nullptr, [this](Ref<Item> item) { SetItem(item); });
        setId->Register(nullptr, [this, lookUp](int id) { SetItem(lookUp(id)); });
        setInfo->Register(nullptr, [this](Ref<Info> ofAnother) {
            if (!ofAnother) return;
            itemInDB = ofAnother;
            isOtherProfileView = true;
        });
    }
    // Says whether an item is set. `all`: the player's own records, if they are known.
    bool Settle(const List<Ref<Info>>& all, int Info::* id) {
        // In another player's view the record given by setInfo must stay, so the player's own list
        // is not searched. If the list is unknown, the record found before is kept. The result
        // speaks of the item alone: true does not mean that it is owned.
        if (itemInSD && all && !isOtherProfileView) itemInDB = find(all, id, itemInSD->Id);
        return bool(itemInSD);
    }
    // Added to the base chance in IsMaxRate: a base of 87 with a Rate of 12.5 makes 99.5, which is
    // not yet sure.
    float RaisedChance() const override { return itemInDB ? itemInDB->Rate : 0; }

    Ref<Item> itemInSD;
    Ref<Info> itemInDB;  // null when it is not owned

private:
    // A null item is allowed: Settle then says no, ShowPanel answers 0 and Refresh stops there.
    void SetItem(Ref<Item> item) {
        itemInSD = item;
        Refresh();
    }
};

class C_LArsenalTurret : public GearScreenOf<Turret, TurretInfo> {
    COMPONENT(C_LArsenalTurret, GearScreen);
    INPUTS(SocketI_LArsenalTurret);
    OUTPUTS(SocketO_LArsenalTurret);

public:
    // Link comes first, because an item set through Serve refreshes the screen at once, and
    // Refresh calls the account message that Link stores.
    void SocketLink() override {
        Link(*SocketI, *SocketO);
        Serve(SocketO->SetTurret, SocketO->SetTurretInfo, SocketO->SetTurretId,
              ConfigDataHelper::GetTurretById);
        // The list that comes with the message is not used. It only marks the screen, and the next
        // update reads the account again.
        SocketO->OnTurretChanged->Register([this](List<Ref<TurretInfo>>) { isStale = true; });
    }
    void SocketUnlink() override {
        auto& o = *SocketO;
        // OnBack was registered in Link and not here, but it has to be released along with the
        // others.
        UnRegisterAll(o.SetTurretInfo, o.SetTurret, o.SetTurretId, o.OnTurretChanged, o.OnBack);
    }

private:
    // A tap beside the pointers goes back to the present level. An upgrade for cash skips the
    // popup once its chance reaches 100.
    Ways ways() const override {
        return {.kind = CollectItemType::Turret,
                .title = TurretConstant::TURRETUPGRADE(),
                .atRest = View::Current,
                .hasStepPointer = true,
                .hasViewMode = true,
                .skipsSureAttempt = true,
                .hidesEffect = true};
    }
    int ShowPanel(const Ref<GetAccountResponseData>& account) override {
        if (!Settle(account ? account->TurretInfos : nullptr, &TurretInfo::TurretID)) return 0;
        // Worked out anew from the account before Show, which is handed the item. Both marks get
        // the same value, and they are written into the item itself.
        itemInSD->Lock = itemInSD->LockByOtherTurret = IsLocked(*itemInSD, account);
        object()->get<ArsenalTurretInfo>()->Show(TurretCellDto::Of(itemInSD->Id, itemInDB), itemInSD,
                                                 isOtherProfileView, true);
        return itemInSD->Id;
    }
    // The callback runs when the server has agreed, so it keeps its own copy of the id. The
    // package is fetched with false here and with true in Equip, the only difference between those
    // two calls.
    void Buy(int id, bool byCash) override {
        askServer(this, SocketI->BuyTurret, id, byCash)->then(Action<void()>([=, this] {
            SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
            Refresh();
            fetchPackage(AssetBundleName::FPTurret, id, false, *SocketI, *SocketO);
        }));
    }
    void Equip(int id) override {
        askServer(this, SocketI->EquipTurret, id)->then(Action<void()>([=, this] {
            Refresh();
            fetchPackage(AssetBundleName::FPTurret, id, true, *SocketI, *SocketO);
        }));
    }
    void Upgrade(int id, bool byCash) override {
        AskUpgrade(SocketI->UpgradeTurret, requestFor<UpgradeTurretRequestData>(id, byCash));
    }
    // Sends no choice of payment, so if the request has a CashBy, it is set to false.
    void UpgradeAll(int id) override {
        AskUpgrade(SocketI->UpgradeAllTurret, requestFor<UpgradeAllTurretRequestData>(id));
    }
    // Serves both ways to end a wait. An advert comes here from OnVideoRewarded with both flags
    // true, a button with byAdvert false.
    void UnlockUpgrade(int id, bool byCash, bool byAdvert) override {
        AskUnlock(SocketI->UnlockUpgradeTurret,
                  requestFor<UnlockUpgradeTurretRequestData>(id, byCash, byAdvert));
    }
};
REGISTER_COMPONENT(C_LArsenalTurret);

// The buttons of another player's supporter upgrade one's own.
class C_LArsenalSupporter : public GearScreenOf<Supporter, SupporterInfo> {
    // Buy, Equip and UnlockUpgrade are not overridden, so on this screen they do nothing.
    COMPONENT(C_LArsenalSupporter, GearScreen);
    INPUTS(SocketI_LArsenalSupporter);
    OUTPUTS(SocketO_LArsenalSupporter);

public:
    void SocketLink() override {
        Link(*SocketI, *SocketO);
        Serve(SocketO->SetSupporter, SocketO->SetSupporterInfo, SocketO->SetSupporterId,
              ConfigDataHelper::GetSupporterById);
        SocketO->OnSupporterChanged->Register([this](List<Ref<SupporterInfo>>) { isStale = true; });
    }
    void SocketUnlink() override {
        auto& o = *SocketO;
        UnRegisterAll(o.SetSupporterInfo, o.SetSupporter, o.SetSupporterId, o.OnSupporterChanged, o.OnBack);
    }

private:
    Ways ways() const override {
        // At rest the next level is chosen, so the step pointer is lit from the start. Without a
        // record of the supporter, an upgrade for cash takes the popup even if its chance is full.
        return {.kind = CollectItemType::Supporter,
                .title = SupporterConstant::SUPPORTERUPGRADE(),
                .atRest = View::Next,
                .hasStepPointer = true,
                .hasViewMode = true,
                .skipsSureAttempt = bool(itemInDB),
                .hidesEffect = false};
    }
    ArsenalSupporterInfo& info() const { return *object()->get<ArsenalSupporterInfo>(); }
    // Unlike the turret's, this panel is not told whether the record is another player's, and no
    // lock is worked out.
    int ShowPanel(const Ref<GetAccountResponseData>& account) override {
        if (!Settle(account ? account->SupporterInfos : nullptr, &SupporterInfo::Id)) return 0;
        info().Show(SupporterCellDto::Of(itemInSD->Id, itemInDB), itemInSD, true);
        return itemInSD->Id;
    }
    // The levels are set up on the model itself, so this has to wait until the stage has one and
    // is repeated for each new model.
    void OnModel(const Ref<SceneObject>& model) override { info().SetUpSupporterLevel(model); }
    void Upgrade(int id, bool byCash) override {
        AskUpgrade(SocketI->UpgradeSupporter, requestFor<UpgradeSupporterRequestData>(id, byCash));
    }
    void UpgradeAll(int id) override {
        AskUpgrade(SocketI->UpgradeAllSupporter, requestFor<UpgradeAllSupporterRequestData>(id));
    }
};
REGISTER_COMPONENT(C_LArsenalSupporter);

// Armour protects nobody in the defence mode, so no button leads here.
class C_LArsenalShield : public GearScreenOf<Armor, ArmorInfo> {
    // Changes to the armour list only mark the screen as stale, as with turrets.
    COMPONENT(C_LArsenalShield, GearScreen);
    INPUTS(SocketI_LArsenalShield);
    OUTPUTS(SocketO_LArsenalShield);

public:
    void SocketLink() override {
        Link(*SocketI, *SocketO);
        Serve(SocketO->SetArmor, SocketO->SetArmorInfo, SocketO->SetArmorId, ConfigDataHelper::GetArmorById);
        SocketO->OnArmorChange->Register([this](List<Ref<ArmorInfo>>) { isStale = true; });
    }
    void SocketUnlink() override {
        auto& o = *SocketO;
        UnRegisterAll(o.SetArmorInfo, o.SetArmor, o.SetArmorId, o.OnArmorChange);
    }

private:
    Ways ways() const override {
        // The fields left out are false: there is no view button and no step pointer, the rows
        // stay as they are whatever is chosen, an upgrade for cash takes the popup even at full
        // chance, and the effect is not hidden after a celebration.
        return {.kind = CollectItemType::Armor, .title = ArmorTexts::ARMORUPGRADE(), .atRest = View::Current};
    }
    // The record is searched by ArmorID but the answer is the item's own Id; Settle has made sure
    // that there is an item before it is read.
    int ShowPanel(const Ref<GetAccountResponseData>& account) override {
        if (!Settle(account ? account->ArmorInfos : nullptr, &ArmorInfo::ArmorID)) return 0;
        object()->get<ArsenalArmorInfo>()->Show(ArmorCellDto::Of(itemInSD->Id, itemInDB), itemInSD,
                                                isOtherProfileView);
        return itemInSD->Id;
    }
    // No package is fetched after buying or equipping armour, so a refresh is all that follows.
    void Buy(int id, bool byCash) override {
        askServer(this, SocketI->BuyArmor, id, byCash)->then(Action<void()>([this] {
            SocketO->ShowPopupOk->Publish(PopupContent::PurchaseItemSuccess());
            Refresh();
        }));
    }
    void Equip(int id) override {
        askServer(this, SocketI->EquipArmor, id)->then(Action<void()>([this] { Refresh(); }));
    }
    void Upgrade(int id, bool byCash) override {
        AskUpgrade(SocketI->UpgradeArmor, requestFor<UpgradeArmorRequestData>(id, byCash));
    }
    void UpgradeAll(int id) override {
        AskUpgrade(SocketI->UpgradeAllArmor, requestFor<UpgradeAllArmorRequestData>(id));
    }
    // Success comes back in Unlocked, which cheers only if the wait is really over; an advert may
    // merely have shortened it.
    void UnlockUpgrade(int id, bool byCash, bool byAdvert) override {
        AskUnlock(SocketI->UnlockUpgradeArmor,
                  requestFor<UnlockUpgradeArmorRequestData>(id, byCash, byAdvert));
    }
};
REGISTER_COMPONENT(C_LArsenalShield);

}
