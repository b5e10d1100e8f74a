#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "screens/shop/store/ShopScrollView.h"
#include "widgets/WeaponAbility.h"
#include "wiring/holders/ShopHolders.h"

namespace game {

class AssetBundleLoading;
class Backstage;

// The offers that run now, a page for each: more gold, weapons for less, starter packs. A page goes when the
// player declines or buys, or when its time is up; after the last one the popup closes. A player who was
// shown an advert after a battle and has never bought anything is offered a game without adverts instead.
//
// The sources: this name for the opening and the paging, and one for each kind of page.
class C_LPopupOffer : public TMK_UIComponent {
    COMPONENT(C_LPopupOffer, TMK_UIComponent);
    INPUTS(SocketI_LPopupOffer);
    OUTPUTS(SocketO_LPopupOffer);
    // One of these shows at a time.
    FIELD(contentAdObj, Ref<SceneObject>);
    FIELD(contentGoldObj, Ref<SceneObject>);
    FIELD(contentWeaponObj, Ref<SceneObject>);
    FIELD(contentStartPackObj, Ref<SceneObject>);

    // ---- a game without adverts
    FIELD(priceTxt, Ref<Label>);
    FIELD(byAdBtn, Ref<Button>);
    FIELD(noByAdBtn, Ref<Button>);

    // ---- gold
    FIELD(rawImage, Ref<Image>);
    FIELD(titleTxt, Ref<Label>);
    FIELD(buyerTitleTxt, Ref<Label>);  // its place in an offer to who has bought before
    FIELD(timeTxt, Ref<Label>);
    FIELD(SomeText, Ref<Label>);         // what the offer is
    FIELD(rewardTxt, Ref<Label>);        // the bonus, as 20%
    FIELD(oldRewardTxt, Ref<Label>);     // its caption
    FIELD(iconExtra, Ref<SceneObject>);  // the badge on the picture
    FIELD(extraText, Ref<Label>);
    // Of a single product: its amount without and with the bonus, and the badge.
    FIELD(rewardDaily, Ref<SceneObject>);
    FIELD(ValueGold, Ref<Label>);
    FIELD(oldrewardDaily, Ref<SceneObject>);
    FIELD(ValueOld, Ref<Label>);
    FIELD(iconExtraDaily, Ref<SceneObject>);
    FIELD(extraTextDaily, Ref<Label>);
    FIELD(ImageGold, Ref<Rectangle>);         // the ground of the lower part
    FIELD(ImageGoldDaily, Ref<SceneObject>);  // and that of a single product
    FIELD(byBtn, Ref<Button>);
    FIELD(noBtn, Ref<Button>);
    FIELD(goldOfferDontShowAgain, Ref<Toggle>);

    // ---- a weapon
    FIELD(weaponNameTxt, Ref<Label>);
    FIELD(countDownTxt, Ref<Label>);
    FIELD(currentPriceTxt, Ref<Label>);
    FIELD(goldSign, Ref<SceneObject>);  // beside the price, when it is in gold
    FIELD(oldPriceTxt, Ref<Label>);
    FIELD(discoutTxt, Ref<Label>);
    FIELD(iconSaleOff, Ref<Rectangle>);
    FIELD(bgOption, Ref<Rectangle>);  // behind the statistics
    FIELD(damageInfo, Ref<WeaponAbility>);
    FIELD(fireRateInfo, Ref<WeaponAbility>);
    FIELD(magazineInfo, Ref<WeaponAbility>);
    FIELD(reloadInfo, Ref<WeaponAbility>);
    FIELD(radiusEffectInfo, Ref<WeaponAbility>);
    FIELD(iconRender, Ref<Backstage>);           // has objects "weaponRoot" and "cameraRender"
    FIELD(weaponOffer, List<Ref<SceneObject>>);  // where it hangs: by the weapon's id, else in the first
    FIELD(assetBundleLoading, Ref<AssetBundleLoading>);
    FIELD(byWeaponBtn, Ref<Button>);
    FIELD(notByBtn, Ref<Button>);
    FIELD(weaponOfferDontShowAgain, Ref<Toggle>);

    // ---- starter packs
    FIELD(scrollViewEvent, Ref<ShopScrollView>);
    FIELD(starterPackTimeTxt, Ref<Label>);
    FIELD(noByStarterPackBtn, Ref<Button>);
    FIELD(starterPackDontShowAgain, Ref<Toggle>);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentAwake() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void OnComponentDestroy() override;

private:
    using Offers = List<Ref<EventData>>;
    enum Mode { Gold, Weapons, Packs, Over };

    // ---- opening and paging
    bool ValidateLayer();
    void ValidateIAP();
    void Init();
    void ShowFirstPage(Response<GetProfileResponseData> profile);
    void GetOtherEvent();
    void GroupSpecialEvents(const Offers& special);
    void CancelButtonClicked();  // on to the next page
    int PagesOf(Mode mode) const;
    void HandleSelectionPageChangedEvent();
    void ShowOnly(const Ref<SceneObject>& content);
    void Close();
    void Hide() { SocketO->HideThis->Publish(); }
    // What all pages share: declining, perhaps for ever, and the time that is left. That comes last, since it
    // turns the page at once for an offer without an end.
    void StartCountDown(const EventData& offer, const Ref<Label>& text);
    void OnDecline(const Ref<Button>& button, const Ref<EventData>& offer, const Ref<Toggle>& dontShowAgain);

    void OnInitIAPComplete();
    void OnMailPurchasesResponseDataChange(Response<GetMailPurchaseResponseData> response);
    void MoveOnAfterPurchase(bool wasWeapon);
    void OnLayerCreate(Ref<E_TMK_UI_Layer> layer);
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);

    // ---- a game without adverts
    void ShowNoAdverts();
    void byAdBtnClicked();
    void NoByAdBtnClicked();

    // ---- gold
    void UpdateGoldContent(const Ref<EventData>& offer);
    void ShowGoldPicture(const EventData& offer);
    void ShowProductBonus(const EventData& offer);
    void ShowGeneralBonus(const EventData& offer);
    void BuyGold(const EventData& offer);

    // ---- a weapon
    void UpdateWeaponContent(const Ref<EventData>& offer);
    bool WasBoughtForMoney();
    void ArrangeWeaponPage();
    void ShowItemStats();
    void ShowWeaponPrice(const Ref<EventData>& offer);
    void ShowPrice(int price, int oldPrice, float discount);
    void HandlePurchaseWeapon(const Ref<EventData>& offer);
    bool CanPay(const Ref<EventData>& offer) const;
    void OnPurchaseWeaponSuccess();
    void DeclineTrial();
    void InitArmorFromPool();
    void DonwloadProgress(float value);
    void StopAwaitingModel();
    void InitWeaponModel();
    void LoadWeaponDone(Ref<SceneObject> weapon);
    void CreateWeaponRender();

    // ---- starter packs
    void UpdateSpecialContent(const Offers& group);
    Ref<ShopCellDto> CellOf(const Ref<IAPProduct>& product, const Offers& group);
    void HandlePurchaseEvent(int id);
    void HandleViewEvent(Ref<ShopCellDto> cell);

    Ref<GetAccountResponseData> PlayerData;
    Offers GoldEvents, WeaponEvents;
    std::vector<Offers> groups_;  // of starter packs
    bool isTrial_ = false;        // the one weapon is offered once, after its trial
    Ref<GetMailPurchaseResponseData> MailPurchases;
    Mode mode_ = Gold;
    int showIndex = 0;            // of the next page in this mode
    bool cashShopCreate = false;  // the cash shop is open: nothing moves
    bool initDone = false;
    double TimeToShow = 0;  // when the popup was made, in real time
    Ref<Weapon> currentWeaponInSD;
    Ref<SceneObject> shownWeapon_;
    Ref<ShopScrollViewContext> contextEvent = make<ShopScrollViewContext>();
};

}
