/*
 * Connects the main menu to its buttons, to data pushed from elsewhere, to the offer cells, and to
 * the tutorial and the layers above it. Awake hides features while the tutorial is unfinished,
 * SocketLink registers the handlers, and OnComponentCreate hooks up the buttons and starts the
 * calls to the server. After that the menu mostly reacts: a closing layer refreshes what may have
 * changed inside it, and tutorial messages hide, show or shade parts of the menu.
 * OnComponentDestroy takes back the handler on the global configuration and disposes the context
 * and both sockets.
 */
#include "screens/menu/main/C_LMainMenu.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "engine/motion/Animator.h"
#include "engine/scene/World.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Rectangle.h"
#include "screens/menu/topbar/C_Topbar.h"
#include "services/AdmobManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Modes.h"
#include "widgets/offers/Backstage.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LMainMenu, OPERATION(ProfileClicked), OPERATION(ChatClicked),
                   OPERATION(InviteFriendBtnClicked), OPERATION(PromotionPackageClicked));

void C_LMainMenu::OnComponentAwake() {
    constexpr int ArsenalIsOpen = 6;  // step of the tutorial
    if (ConfigDataHelper::IsMaxTutorialStep()) return;
    // At step 6 the gear button stays usable and just the panels go; at any other unfinished step
    // the backpack and gear buttons are hidden as well.
    OnHideFeature(player().TutStep == ArsenalIsOpen ? MenuHides::SidePanels : MenuHides::AlsoArsenal);
    startRoutine(AwaitTutorial());
}

void C_LMainMenu::SocketLink() {
    auto& o = *SocketO;
    using C = C_LMainMenu;
    o.OnMailNewsResponseDataChange->Register({this, &C::OnMailNewsResponseDataChange});
    o.OnMailRewardsResponseDataChange->Register({this, &C::OnMailRewardsResponseDataChange});
    o.OnMailPurchasesResponseDataChange->Register({this, &C::OnMailPurchaseResponseDataChange});
    o.OnMainQuestChange->Register({this, &C::OnMainQuestsResponseDataChange});
    o.OnDailyQuestChange->Register({this, &C::OnDailyQuestsResponseDataChange});
    o.OnBigQuestChange->Register({this, &C::OnBigQuestResponseDataChange});
    o.OnGoldEventDataChange->Register({this, &C::OnGoldEventDataChange});
    o.OnWeaponEventDataChange->Register({this, &C::OnWeaponEventDataChange});
    o.OnSpecialEventDataChange->Register({this, &C::OnSpecialEventDataChange});
    o.OnFriendChange->Register({this, &C::OnFriendResponseDataChange});
    // Tells the menu which screen has closed, so that OnLayerDestroy can fetch again just what
    // that screen may have changed.
    o.LayerDestroy->Register({this, &C::OnLayerDestroy});
    o.OnInviteClaimedChange->Register({this, &C::OnInviteClaimedChange});
    o.GetProfileAndEvent->Register({this, &C::OnGetProfileAndEvent});
    o.OnTicketChange->Register({this, &C::OnTicketChange});
    o.OnDailyGiftChanged->Register({this, &C::OnDailyGiftChanged});
    // Lets a message set the same hiding that OnComponentAwake sets directly, including its end
    // with Nothing.
    o.HideFeature->Register({this, &C::OnHideFeature});
    o.TutEvent->Register({this, &C::OnTutEvent});
}

void C_LMainMenu::OnComponentCreate() {
    using C = C_LMainMenu;
    // Called once by hand, since the event registered below reports later changes and not the
    // present setting.
    OnGraphicChanged();
    QuestBtn->onClick.add({this, &C::QuestClicked});
    MailBtn->onClick.add({this, &C::MailClicked});
    LeaderboardBtn->onClick.add({this, &C::LeaderboarClicked});
    FriendBtn->onClick.add({this, &C::FriendClicked});
    // SettingBtn, dailyQuestBtn and BattleBtn are optional fields and may be null; the other
    // buttons are required and used unchecked.
    if (SettingBtn) SettingBtn->onClick.add({this, &C::SettingClicked});
    GearBtn->onClick.add({this, &C::GearClicked});
    dailyGiftBtn->onClick.add({this, &C::DailyGiftBtnClicked});
    if (dailyQuestBtn) dailyQuestBtn->onClick.add({this, &C::DailyQuestBtnClicked});
    if (BattleBtn) BattleBtn->onClick.add({this, &C::BattleClicked});
    BackpackBtn->onClick.add({this, &C::BackpackClicked});
    bt_up->onClick.add({this, &C::Fold});
    bt_down->onClick.add({this, &C::Unfold});
    hearAdverts(this)->then({this, &C::OnVideoRewarded});
    if (auto adverts = AdmobManager::Instance(); adverts && !adverts->RewardedAdIsLoaded())
        adverts->RequestRewardedAd("");  // ready when the player wants it
    Config::OnGraphicChange.add({this, &C::OnGraphicChanged});
    // Precedes the calls, so that the cells have their context before an answer makes them show a
    // page.
    LinkOffers();
    startRoutine(CallApiAsync());
}

void C_LMainMenu::OnComponentDestroy() {
    // The event belongs to Config and outlives this menu; left registered, the handler would be
    // called on a menu that is gone.
    Config::OnGraphicChange.remove({this, &C_LMainMenu::OnGraphicChanged});
    // The context forwards into both sockets, so it is let go before them.
    offerContext->Dispose();
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LMainMenu::LinkOffers() {
    auto& c = *offerContext;
    // Connected by name: each must exist under the same spelling in the context and in SocketO,
    // and the compiler does not check this.
    for (const char* message : {"ShowCashShop", "BuyProduct", "ShowArsenal", "ShowSlotMachine"})
        c.find(message)->connect(SocketO->find(message)->operation());
    c.GetProductByProductID->connect(SocketI->GetProductByProductID->operation());
    c.ShowFreeGoldReward->AddListener({this, &C_LMainMenu::FreeGoldRewardClicked});
    c.ShowFreeCrateReward->AddListener({this, &C_LMainMenu::FreeCrateRewardClicked});
    c.ShowDailyEventNtf->AddListener({this, &C_LMainMenu::ShowDailyEventNtf});
    c.SwipeLeft->AddListener({this, &C_LMainMenu::SwipeLeft});
    // Both cells share one context, so a message from the crate cell reaches the same handlers as
    // one from the offers.
    offerScrollViewCell->SetContext(offerContext);
    crateScrollView->SetContext(offerContext);
}

void C_LMainMenu::OnGraphicChanged() {
    if (auto assets = AssetsManager::Instance()) CharacterImage->setPicture(assets->ResizeTexture());
}

void C_LMainMenu::MoveUI_Control(bool moveOut) {
    UI_Control->setAnchoredPosition({moveOut ? 500 : 0, UI_Control->anchoredPosition().y});
    // The bool becomes a distance, 1 or 0, where C_TurretRender passes its own stepCloser of 0.4
    // by default.
    if (auto stage = CharacterImage->object()->get<Backstage>()) stage->StepCloser(moveOut);
}

// ---- the tutorial

// It opens when the bar of experience has filled. Until then neither the menu nor the top bar takes presses,
// or the player could pass it by, and spend what it will have him buy with.
Routine C_LMainMenu::AwaitTutorial() {
    constexpr float Longest = 5;  // seconds; without an account it stays away
    const float start = world().time();
    // The top bar is looked up on each call, as it may be absent at one and present at the other.
    auto takePresses = [&](bool on) {
        ContentObj->getOrAdd<OpacityGroup>()->setCatchesPointer(on);
        if (auto bar = world().find<C_Topbar>()) bar->canvasGroup->setCatchesPointer(on);
    };
    takePresses(false);
    // Ends at whichever comes first. Started at time 12, it gives presses back at the first check
    // after 17 if no tutorial layer has appeared, so a missing tutorial can't lock the menu.
    co_await until([&] { return HaveTutorialLayer() || world().time() - start > Longest; });
    takePresses(true);
}

void C_LMainMenu::OnHideFeature(int featureNumber) {
    using namespace MenuHides;
    // Any value but Nothing hides all of these; the optional panels among them may be null.
    for (auto* panel : {crateScrollView->object(), offerScrollViewCell->object(), LeftPanelObj.get(),
                        UIChatObj.get(), NewFeedPanelObj.get()})
        if (panel) panel->setActive(featureNumber == Nothing);
    // SidePanels leaves both buttons as they are. Below, Nothing shows both and AlsoArsenal hides
    // both.
    if (featureNumber == SidePanels) return;
    BackpackBtn->object()->setActive(featureNumber == Nothing);
    GearBtn->object()->setActive(featureNumber != AlsoArsenal);
}

void C_LMainMenu::OnTutEvent(int step) {
    using namespace GuideRaises;
    if (!PanelBGTUT) return;
    if (step == NoLesson || step == NoShade) PanelBGTUT->setActive(false);
    // Other steps leave the shade as it is. BattleBtn is needed for either lesson, since it is
    // either the lit button or the one put behind the shade.
    if ((step != BattleButton && step != ArsenalButton) || !BattleBtn) return;
    auto* shown = (step == BattleButton ? BattleBtn : GearBtn)->object();
    auto* other = (step == BattleButton ? GearBtn : BattleBtn)->object();
    PanelBGTUT->setActive(true);
    // Puts the shade just below the lit button and the other button below the shade. With the lit
    // one at index 6, the shade is sent to 5 and the other, reading the shade's new index, to 4.
    PanelBGTUT->setSiblingIndex(shown->siblingIndex() - 1);
    other->setSiblingIndex(PanelBGTUT->siblingIndex() - 1);
}

// ---- other screens

void C_LMainMenu::OnCovered(bool isCovered) {
    ContentObj->setActive(!isCovered);
    if (isCovered) return;
    if (auto assets = AssetsManager::Instance()) assets->GetTexture();  // the soldier's camera draws again
    ShowArsenalNtf();
    SocketO->ShowAllChat->Publish(true);
}

void C_LMainMenu::OnLayerDestroy(Ref<E_TMK_UI_Layer> layer) {
    auto was = [&](const char* name) { return detail::isA(layer.get(), name); };
    // This also turns the page of the offers and restarts their timer, besides showing the next
    // crate.
    if (was("E_LPopupChest")) ShowEvent();
    if (was("E_LMailBox"))  // after a battle, the menu knows only of letters that have changed
        for (Call call : {News, Rewards, Purchases}) Start(call);
    if (was("E_LBackpack")) Start(Ticket);
    // Runs the whole sequence of calls again, because some answers are handled differently once
    // the tutorial is over, such as the daily gift.
    if (was("E_LTutorial")) startRoutine(CallApiAsync());
    if (was("E_LCampaign") && Campaign_ani) Campaign_ani->setFlag("E_Lcamp", true);
    if (!was("E_LQuest")) return;
    // With IsPlayed set, the badge is redrawn from what is known; otherwise both quest lists are
    // fetched again.
    if (Config::IsPlayed) return ShowQuestNtf();
    Start(MainQuests);
    Start(DailyQuests);
}

bool C_LMainMenu::IsOpen(const char* layerClass) const {
    return bool(ask(SocketI->GetLayer, ComponentClass::find(layerClass)));
}

}
