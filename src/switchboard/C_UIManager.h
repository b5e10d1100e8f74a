#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/SwitchboardHolders.h"
#include <functional>

namespace game {

class E_Topbar;
class E_TMK_UI_Layer;
class Screen;

// What the screens themselves reach, beside the messages for everyone.
struct SocketO_UIScreens : Holder {
    HOLDER(SocketO_UIScreens);
    SOCKET(HideLobbyConfirm, TED_CallMessage<>);
};

// The switchboard: every screen and popup is opened and closed here. Screens know neither each other nor the
// managers. While one is open, its messages are connected with the switchboard's own, which lead on to the
// managers and to the other screens. What belongs to each screen stands in the sources beside this one, by
// theme: its table of connections, then what opening and closing it takes besides.
class C_UIManager : public TMK_UIComponent {
    COMPONENT(C_UIManager, TMK_UIComponent);
    INPUTS(SocketI_UIManager);
    OUTPUTS(SocketO_UIManager);
    FIELD_WITH(ForScreens, make<SocketO_UIScreens>(), Ref<SocketO_UIScreens>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;  // opens the first screen
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    // Made and connected when first asked for; null while the layer stack has none.
    Ref<game::E_Topbar> E_Topbar();
    void ShowTopBar();
    void HideTopBar();  // disconnects it and hides all top bars; only ShowTopBar brings it back
    // What the top bar's close control does next. A name has one action; the newest runs first.
    void TopbarHideLayerName(Text layerName, Action<void()> action);

    void OnAndroidBack();  // leads out of what lies on top

    void ShowLoading();  // the busy overlay; one HideLoading ends it, however often it was asked for
    void HideLoading();

#define OPERATION_OF_SCREEN(name) void name();
    CORE_EACH(OPERATION_OF_SCREEN, SCREEN_COMMANDS)

    // ---- start
    void ShowBgCenter();
    void ShowDownloadData(bool isNewUser);
    // One package, or several: the popup takes each from the list when it is there.
    void ShowDownloadAssetBundleStatus(Text assetName, bool status, Action<void()> downloadFinishAction);
    void ShowDownloadAssetBundle(Text assetName, Action<void()> downloadFinishAction);
    void ShowDownloadAssetBundlesStatus(List<Text> assetNames, bool status,
                                        Action<void()> downloadFinishAction);
    void ShowDownloadAssetBundles(List<Text> assetNames, Action<void()> downloadFinishAction);

    // ---- menu and profile
    void HideMainMenu();
    void ShowOtherProfile(Text accountId);  // empty: the player's own

    // ---- messages and questions
    void ShowPopupOk(Text message);  // waits its turn while another one is shown
    void ShowPopupOkAction(Text message, Action<void()> okAction, Action<void()> cancelAction);
    void ShowPopupConfirm(PopupConfirmEnum kind);
    void ShowPopupConfirmWithAction(PopupConfirmEnum kind, Action<void()> action);
    void ShowPopupConfirmWithContentAction(Text content, Action<void()> okAction,
                                           Action<void()> cancelAction);
    void ShowPopupConfirmWithContentIsAction(Text content, Action<void(bool)> isOkAction,
                                             Action<void(bool)> isCancelAction);
    void ShowPopupOkWithContentAction(Text content, Action<void()> okAction);
    void ShowPopupConfirm(Text content, PopupConfirmEnum kind, Action<void()> okAction,
                          Action<void()> cancelAction, Action<void(bool)> isOkAction,
                          Action<void(bool)> isCancelAction);

    // ---- rewards
    void ShowPopupReward(List<Ref<RewardItem>> Rewards);
    void ShowPopupRewardWithContent(List<Ref<RewardItem>> Rewards, Text content);
    void ShowPopupLevelUp(List<Ref<RewardItem>> Rewards, int level);
    void ShowPopupFeature(int status);
    void ShowPopupWatchAds(Action<void()> okAction);
    void ShowPopupChest(List<Ref<RewardItem>> Rewards, Text content, ChestType chestType);

    // ---- to battle
    void HideSelectMode();
    void ShowPopupTrialMap(Ref<MapConfig> mapConfig, ModeType modeType);

    // ---- arsenal. A screen for one item: by id, by item, or with the record of the player who owns it.
    void ShowArsenal(int itemID);
    void ShowArsenalWithTab(int itemID, ArsenalTab tabType);
    void ShowArsenalAccessory(int weaponID);
    void ShowArsenalAccessory(Ref<Weapon> weapon);
    void ShowArsenalAccessory(Ref<Weapon> weapon, bool isBuy);
    void ShowArsenalAccessory(Ref<Weapon> weapon, Ref<WeaponInfo> weaponInfo);
    void ShowArsenalAccessory(Ref<Weapon> weapon, Ref<WeaponInfo> weaponInfo, bool isBuy);
    void ShowArsenalShield(int itemID);
    void ShowArsenalShield(Ref<Armor> item);
    void ShowArsenalShield(Ref<Armor> item, Ref<ArmorInfo> itemInfo);
    void ShowArsenalTurret(int itemID);
    void ShowArsenalTurret(Ref<Turret> item);
    void ShowArsenalTurret(Ref<Turret> item, Ref<TurretInfo> itemInfo);
    void ShowArsenalSupporter(int itemID);
    void ShowArsenalSupporter(Ref<Supporter> item);
    void ShowArsenalSupporter(Ref<Supporter> item, Ref<SupporterInfo> itemInfo);
    void ShowPopupUpgrade(int itemId, AccessoryType accessoryType, CollectItemType collectItemType);
    void ShowPopupRecommended(Ref<CampaignConfig> campaignConfig, bool forcePlay);

    // ---- shop
    void ShowShopCash(ShopTab::Tabs tab, int itemId);
    void ShowPromotionPackage(Ref<game::IAPProduct> IAPProduct);
    void ShowPopupBuyAmmo(Ref<Weapon> weapon);
    void ShowPopupBuyBooster(Ref<Booster> booster);
    void ShowPopupBuyTicket(Ref<Ticket> ticket);
    void ShowPopupBuyBoosterAndTicket(Ref<Booster> booster, Ref<Ticket> ticket);

    // ---- other players
    void ShowChat(Text accountId, int chatType);
    void HideAndLeaveLobby(bool leave);  // false: only the screen closes
    void HideLobbyConfirm();             // asks first when others are in it
    bool InLobby();                      // with others
    void LeaveLobby();
    void ShowPopupListButton(Ref<PlayerInfoLeaderboard> playerInfo, Vec3 position);
    void ShowMailBox(int tabType);
    void ShowLeaderboard();

    using Fill = std::function<void(const E_TMK_UI_Layer&)>;

    // Null when the layer stack refuses. `fill` hands the screen what it is to show.
    Ref<E_TMK_UI_Layer> open(const Screen& screen, const Fill& fill = nullptr);
    void close(const Screen& screen);

private:
    // Brings it to the front if it is open; null if it is not.
    Ref<E_TMK_UI_Layer> raise(const Screen& screen, const Fill& fill = nullptr);
    Ref<E_TMK_UI_Layer> raiseOrOpen(const Screen& screen, const Fill& fill = nullptr);
    // The lowest, when there are several; but the one that asks to be closed, while it does.
    Ref<E_TMK_UI_Layer> find(const Screen& screen);
    // By the top bar's arrow, if it has one.
    void offerWayOut(const Screen& screen, const Ref<E_TMK_UI_Layer>& layer);
    // While one of its kind is open, it waits until that is closed.
    void openInTurn(const Screen& screen, Fill fill);
    void openNext(const Screen& closed);

    template <class M> void link(const Ref<M>& message, Action<typename M::Signature> operation);

    PRIVATE_FIELD(topbar_, Ref<game::E_Topbar>);
    bool topbarIsConnected_ = false;
    std::vector<std::pair<Ref<Message>, AnyAction>> linked_;
    Ref<E_TMK_UI_Layer> leaving_;                      // asks to be closed right now
    List<Text> PopupOkContent_ = List<Text>::empty();  // waiting, oldest first
    std::vector<std::pair<const Screen*, Fill>> waiting_;

public:
    // ---- not used by the game
    void TopbarHideLayer(Action<void()> action, Text layerName);
    void ValidateLobby();
};

}
