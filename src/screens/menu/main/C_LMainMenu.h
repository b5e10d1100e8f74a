#pragma once
#include "core/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/entity/Entity.h"
#include "widgets/offers/Offers.h"
#include "wiring/holders/MainMenuHolders.h"

namespace engine {
class Animator;
}

namespace game {

// The screen between start-up and battles. It fetches the player's data in a fixed order, marks the buttons
// behind which something waits, turns the pages of the offers, and steps back while other screens cover it.
// Beside this, the sources are .Calls for the server, .Badges, .Offers for offers, crate and the popups that
// open by themselves, and .Buttons.
class C_LMainMenu : public TMK_UIComponent {
    COMPONENT(C_LMainMenu, TMK_UIComponent);
    INPUTS(SocketI_LMainMenu);
    OUTPUTS(SocketO_LMainMenu);
    FIELD(QuestBtn, Ref<Button>);
    FIELD(MailBtn, Ref<Button>);
    FIELD(FriendBtn, Ref<Button>);
    FIELD(LeaderboardBtn, Ref<Button>);
    FIELD(dailyGiftBtn, Ref<Button>);
    FIELD(GearBtn, Ref<Button>);
    FIELD(BackpackBtn, Ref<Button>);
    OPTIONAL_FIELD(SettingBtn, Ref<Button>);
    OPTIONAL_FIELD(dailyQuestBtn, Ref<Button>);
    OPTIONAL_FIELD(BattleBtn, Ref<Button>);
    OPTIONAL_FIELD(promotionBtn, Ref<Button>);  // there while a promotion runs
    // ---- badges
    FIELD(QuestNtfImg, Ref<SceneObject>);
    FIELD(MailNtfImg, Ref<SceneObject>);
    FIELD(FriendNtfImg, Ref<SceneObject>);
    FIELD(ArsenalNtfImg, Ref<SceneObject>);
    FIELD(BackpackNtfImg, Ref<SceneObject>);
    FIELD(DailyGiftNtfImg, Ref<SceneObject>);
    OPTIONAL_FIELD(InviteNtfImg, Ref<SceneObject>);
    // ---- the column of quests, gift, mail and friends can be folded: then only its first button shows,
    // which is the one that was marked last
    FIELD(bt_up, Ref<Button>);         // folds it
    FIELD(bt_down, Ref<Button>);       // visible while it is folded
    FIELD(NotiAll, Ref<SceneObject>);  // a badge there: something waits behind a hidden button
    // ---- panels
    FIELD(UI_Control, Ref<Rectangle>);    // makes room when the camera moves to the profile
    FIELD(ContentObj, Ref<SceneObject>);  // hidden below screens that cover it
    FIELD(CharacterImage, Ref<Image>);    // the soldier before the outpost
    OPTIONAL_FIELD(LeftPanelObj, Ref<SceneObject>);
    OPTIONAL_FIELD(UIChatObj, Ref<SceneObject>);
    OPTIONAL_FIELD(NewFeedPanelObj, Ref<SceneObject>);
    OPTIONAL_FIELD(PanelBGTUT, Ref<SceneObject>);  // dims all but the button that the tutorial points at
    OPTIONAL_FIELD(Campaign_ani, Ref<Animator>);
    FIELD(crateScrollView, Ref<OfferScrollViewCell>);
    FIELD(offerScrollViewCell, Ref<OfferScrollViewCell>);
    FIELD(eventPanelNoti, Ref<EventPanelNoti>);

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;
    void OnCovered(bool isCovered) override;

    void MoveUI_Control(bool moveOut);  // the camera goes to the soldier, and the controls make room

    void PromotionPackageClicked();
    Ref<IAPProduct> temp;  // what that button offers; null while no promotion runs

private:
    // ---- other screens above this one
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    bool IsOpen(const char* layerClass) const;
    bool HaveTutorialLayer() const { return IsOpen("E_LTutorial"); }
    Routine AwaitTutorial();
    void OnHideFeature(int featureNumber);
    void OnTutEvent(int step);
    void OnGraphicChanged();
    void LinkOffers();

    // ---- the server, one call after the other. Who does not answer in time is not waited for; a late answer
    // still counts.
    enum Call : uint8_t {
        Account,
        Purchases,
        Chest,
        Ticket,
        News,
        Rewards,
        Friends,
        Dunecrest,
        Profile,
        Offers,
        DailyGift,
        DailyQuests,
        MainQuests,
        Jackpot,
        Calls
    };
    Routine CallApiAsync();
    Routine Wait(Call call);
    void Start(Call call);
    void Finish(Call call);
    template <class M, class T> void Ask(Call call, const Ref<M>& request, void (C_LMainMenu::*take)(T));
    void TakeAccount(Response<GetAccountResponseData> answer);
    void TakeChests(Response<GetChestResponseData> answer);
    void TakeTickets(Response<GetTicketResponseData> answer);
    void TakeFriends(Response<GetFriendResponseData> answer);
    void TakeDunecrest(Response<GetDunecrestProcessResponseData>) {}
    void TakeProfile(Response<GetProfileResponseData> answer);
    void TakeJackpot(Response<SpinLeadearboardResponseData> answer);
    void OnGetPlayerOfferSuccess(Response<GetEventsResponseData> answer);
    void OnGetDailyGiftSuccess(Response<GetDailyGiftResponseData> answer);

    // ---- newer data, from whichever thread brings it
    void OnMailNewsResponseDataChange(Response<GetMailNewsResponseData> answer);
    void OnMailRewardsResponseDataChange(Response<GetMailRewardResponseData> answer);
    void OnMailPurchaseResponseDataChange(Response<GetMailPurchaseResponseData> answer);
    void OnMainQuestsResponseDataChange(Response<GetQuestsResponseData> answer);
    void OnDailyQuestsResponseDataChange(Response<GetQuestsResponseData> answer);
    void OnBigQuestResponseDataChange();
    void OnFriendResponseDataChange(List<Ref<PlayerInfoLeaderboard>> friends, Ref<PlayerInfoLeaderboard>,
                                    bool friendNtf);
    void OnGetProfileAndEvent() { Start(Profile); }
    void OnTicketChange(List<Ref<TicketInfo>> tickets);
    void OnDailyGiftChanged(Ref<GetDailyGiftResponseData> gift);
    void OnInviteClaimedChange();
    void OnGoldEventDataChange(List<Ref<EventData>> offers);
    void OnWeaponEventDataChange(List<Ref<EventData>> offers);
    void OnSpecialEventDataChange(List<Ref<EventData>> offers);
    void Later(void (C_LMainMenu::*step)());  // on the main thread

    // ---- badges. Count reads what is known; Show also works with what was known before a battle.
    void CountQuests();
    void ShowQuestNtf();
    void CountMails();
    void ShowMailNtf();
    void ShowFriendNtf();
    void ShowTicketNtf(const List<Ref<TicketInfo>>& tickets);
    void ShowGiftNtf(bool isClaimed);
    void ShowArsenalNtf();
    void Mark(const Ref<SceneObject>& badge, const Ref<Button>& button, bool waits);
    void Fold();
    void Unfold();
    void ShowColumn();
    bool HasSale() const;
    bool IsSaleOff(const Weapon& weapon) const;

    // ---- offers and crate
    void ShowDailyEventNtf();
    void ShowEvent();
    void TurnPage(bool left);
    bool HasFreeGold() const;  // for adverts
    void SwipeLeft(bool isLeft) { TurnPage(isLeft); }
    void ShowCrate();
    void ShowPromotion();
    Ref<EventData> NextCrate();
    void OpenOffersPopup();
    void LinkSocial();

    // ---- buttons
    void QuestClicked();
    void MailClicked();
    void LeaderboarClicked();
    void FriendClicked();
    void SettingClicked();
    void GearClicked();
    void DailyGiftBtnClicked();
    void DailyQuestBtnClicked();
    void BattleClicked();
    void BackpackClicked();
    void FreeCrateRewardClicked();
    void FreeGoldRewardClicked();
    void OnVideoRewarded();

    // Badges that stay while the player is in battle.
    static inline bool mailNtf = false, questNtf = false, friendNtf = false, friendAllNtf = false;
    static inline bool wasLesson = false;  // the tutorial was not over when a menu last asked the server

    Ref<OfferScrollViewContext> offerContext = make<OfferScrollViewContext>();
    Ref<GetChestResponseData> ChestInfo;
    Ref<GetProfileResponseData> ProfileInfo;
    Ref<GetAccountResponseData> AccountInfo;
    Ref<GetMailNewsResponseData> MailNews;
    Ref<GetMailRewardResponseData> MailRewards;
    Ref<GetMailPurchaseResponseData> MailPurchases;
    Ref<GetQuestsResponseData> MainQuest, DailyQuest;
    List<Ref<PlayerInfoLeaderboard>> friends_;
    List<Ref<EventData>> SpecialEvents, GoldEvents, WeaponEvents;
    int eventIndex = -1;  // page of the offers; -1 before the first

    bool isDone_[Calls] = {}, isUnderWay_[Calls] = {};

public:
    // ---- not used by the game
    void ProfileClicked();
    void ChatClicked();
    void InviteFriendBtnClicked();
};

}
