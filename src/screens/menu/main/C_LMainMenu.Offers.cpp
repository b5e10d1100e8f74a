/*
 * Runs what the main menu offers by itself: popups after the server's answers, a strip of offer
 * pages, the next crate and a running promotion. The answer about offers refills the three event
 * lists, may open one popup, and queues ShowDailyEventNtf, which drops expired offers and calls
 * ShowEvent. From there TurnPage schedules ShowEvent again, so crate and promotion are refreshed
 * on the same timer as the pages. The lists and eventIndex are shared between these steps, and a
 * list may shrink between two turns.
 */
#include "screens/menu/main/C_LMainMenu.h"
#include "config/model/Account.h"
#include "config/model/Chests.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Store.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/device/Phone.h"
#include "engine/ui/Label.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/dispatch/Steps.h"
#include "framework/dispatch/TimeManager.h"
#include "net/api/C_ApiManager.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Events.h"
#include "state/queries/Features.h"
#include "state/queries/Gifts.h"
#include "state/queries/Modes.h"
#include "state/queries/Store.h"
#include "text/Casing.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/GrantedRewards.h"

// The offers and the crate of the main menu, and the popups that open by themselves.
namespace game {

// ---- popups after the start-up calls

static bool isWorthShowing(const List<Ref<EventData>>& offers) {
    return offers && std::ranges::any_of(offers.span(), IsWorthShowing);
}

void C_LMainMenu::OnGetPlayerOfferSuccess(Response<GetEventsResponseData> answer) {
    if (answer && answer->ReturnCode == ReturnCode::OK) {
        // The answer serves as a signal here: the lists are read back through the queries, not
        // taken from its data.
        SpecialEvents = SocketI->GetSpecialEvents->Call();
        GoldEvents = SocketI->GetGoldEvents->Call();
        WeaponEvents = SocketI->GetWeaponEvents->Call();
        if (!IsOpen("E_LLoadingMap") && !IsOpen("E_LTutorial") && !IsOpen("E_LPopupReward"))
            OpenOffersPopup();
    } else if (answer && answer->ReturnCode == ReturnCode::OutOfSession) {
        SocketO->ShowPopupAction->Call(PopupContent::OutOfSession(), quitProgram, quitProgram);
    }
    // Queued whatever the answer was, even null, because this first refresh also starts the timer
    // that turns the pages.
    Later(&C_LMainMenu::ShowDailyEventNtf);
    Later(&C_LMainMenu::ShowArsenalNtf);
}

void C_LMainMenu::OpenOffersPopup() {
    // Comes before the tutorial check, so this case opens the offers at any step. Each branch
    // publishes at most one popup, and offers win over the news feed.
    if (player().AdEndGameShowed && !player().HavePurchase && ProfileInfo && !ProfileInfo->ShowAd)
        return SocketO->ShowPopupOffer->Publish();
    constexpr int FirstBattlesAreOver = 3;  // step of the tutorial
    if (!AccountInfo || !AccountInfo->AccountInfo || player().TutStep < FirstBattlesAreOver) return;
    if (isWorthShowing(GoldEvents) || isWorthShowing(WeaponEvents) || isWorthShowing(SpecialEvents))
        SocketO->ShowPopupOffer->Publish();
    else if (ConfigDataHelper::IsNewFeedDue())
        SocketO->ShowPopupNewFeed->Publish();
}

void C_LMainMenu::OnGetDailyGiftSuccess(Response<GetDailyGiftResponseData> answer) {
    // Before the tutorial is over the step counts as passed, but neither the badge nor LinkSocial
    // is touched.
    if (!ConfigDataHelper::IsMaxTutorialStep()) return recordStep("C_LMainMenu_GetDailyGift", true);
    bool passed = true;
    try {
        auto& gift = *answer->Data;
        ShowGiftNtf(gift.Claim);
        if (!gift.Claim) {
            // Taking the amounts out of the shared gift data leaves null behind, so handling the
            // same data again opens no second reward popup.
            if (!IsOpen("E_LPopupReward") && !IsOpen("E_LTutorial")) SocketO->ShowDailyGift->Publish();
        } else if (auto amounts = std::exchange(gift.QuantityReward, nullptr)) {  // shown once
            SocketO->ShowPopupReward->Publish(
                WithAmounts(ConfigDataHelper::GetListRewardNtf(gift.Index), amounts));
        }
    } catch (const Fault&) {
        // A Fault while reading the gift marks the step as failed but goes no further, so
        // LinkSocial still runs.
        passed = false;
    }
    recordStep("C_LMainMenu_GetDailyGift", passed);
    LinkSocial();
}

// Asks once to tie the account to the player's games-services id.
void C_LMainMenu::LinkSocial() {
    if (!Config::AccountID.isEmpty()) return;
    Text product = AppName::GetSymbolName(C_ApiManager::productName);
    if (AccountInfo && AccountInfo->AccountInfo) {
        auto& account = *AccountInfo->AccountInfo;
        std::string_view google = account.GoogleID.view();
        // A GoogleID counts as linked when it contains the product's symbol name; one that is
        // filled but lacks it still leads to the request, unless a FacebookID is there.
        if (!account.FacebookID.isEmpty() || (!google.empty() && google.find(product.view()) != google.npos))
            return;
    }
    SocketO->LinkGoogle->Publish(true);
}

// ---- the offers turn by themselves, or with the player's finger

static constexpr float PageTime = 15;  // seconds

void C_LMainMenu::ShowDailyEventNtf() {
    // WeaponEvents is not pruned here, as TurnPage makes no pages from it.
    DropExpired(GoldEvents);
    DropExpired(SpecialEvents);
    ShowEvent();
}

void C_LMainMenu::ShowEvent() {
    TurnPage(false);
    ShowCrate();
    ShowPromotion();
}

// Stands for what is always there: an offer that is over.
static Ref<EventData> standingOffer() {
    auto offer = make<EventData>();
    offer->Id = 5;
    // Started ten hours ago with a life of one hour, it ended nine hours ago.
    offer->TimeStart = RequestResponeHandler::UtcNow().addHours(-10);
    offer->LifeTimeHour = 1;
    return offer;
}

void C_LMainMenu::TurnPage(bool left) {
    // A swipe arrives here while a turn is still pending. Without the cancel, each swipe would add
    // another chain of timers; with it, the page just chosen gets its full 15 seconds.
    cancelCall({this, &C_LMainMenu::ShowEvent});
    // Two fixed pages come first, the second of them null, so count is at least 2 and there is a
    // page to show even when both lists are null.
    auto pages = List<Ref<EventData>>{standingOffer(), nullptr};
    for (auto& offers : {GoldEvents, SpecialEvents})
        for (auto& offer : offers ? offers : List<Ref<EventData>>::empty()) pages.add(offer);

    int count = pages.size();
    // With 5 pages, left goes from 0 to 4 and right from 4 to 0. If the lists have shrunk to 3
    // pages while eventIndex is 6, left gives min(6, 3) - 1 = 2, the last page, and right gives 0.
    // The initial -1 moves right to 0.
    if (left)
        eventIndex = eventIndex < 1 ? count - 1 : std::min(eventIndex, count) - 1;
    else
        eventIndex = eventIndex + 1 < count ? eventIndex + 1 : 0;
    eventPanelNoti->SetEventPanelNoti(eventIndex, count);
    // Repeated with each turn until the query reports that the store is initialised.
    if (!SocketI->GetInitIAP->Call()) SocketO->InitIAPProduct->Publish();
    offerScrollViewCell->UpdateContent({eventIndex, pages[eventIndex]});
    callLater({this, &C_LMainMenu::ShowEvent}, PageTime);
}

// ---- a pack that the store sells for a while

static Ref<PromotionPack> packOf(const IAPProduct& product) {
    return ConfigDataHelper::GetPromotionPackDetail(product.ItemID);
}
static bool runs(const Ref<IAPProduct>& product) {
    auto pack = packOf(*product);
    // A pack with a life of 0 hours does not run at all, rather than without end.
    return pack && pack->LifeTimeHour > 0 &&
           !ConfigDataHelper::IsExpired(pack->TimeStart, float(pack->LifeTimeHour));
}

void C_LMainMenu::ShowPromotion() {
    auto packs = orEmpty(ConfigDataHelper::GetPromotionPacks());
    auto running = std::ranges::find_if(packs.span(), runs);
    // Set before the button is looked at, so temp is right even where the scene has no button. The
    // first running pack in the list wins.
    temp = running != packs.span().end() && ConfigDataHelper::IsMaxTutorialStep() ? *running : nullptr;
    if (!promotionBtn) return;
    promotionBtn->object()->setActive(bool(temp));
    if (temp)
        promotionBtn->object()->find("Label")->get<Label>()->setText(
            toUpper(UITextContent::GetI2(packOf(*temp)->Name)));
}

// ---- the crate that opens next

void C_LMainMenu::ShowCrate() {
    Ref<EventData> crate;
    try {
        crate = NextCrate();
    } catch (const Fault&) {
        // A chest that the configuration does not know.
    }
    crateScrollView->UpdateContent({0, crate ? crate : standingOffer()});
}

Ref<EventData> C_LMainMenu::NextCrate() {
    // Without chest data this asks for it and returns null; a later refresh then finds the answer.
    if (!ChestInfo && !isUnderWay_[Chest]) Start(Chest);
    if (!ChestInfo || !ChestInfo->Chests) return nullptr;
    constexpr int EmptySlot = -1;
    Ref<EventData> next;
    double least = 0;
    for (auto& chest : ChestInfo->Chests) {
        if (chest->Id == EmptySlot) continue;
        auto item = ConfigDataHelper::GetChestItemById(chest->Id);
        // Seconds until the chest is finished, negative once it is. An id unknown to the
        // configuration ends in ShowCrate's catch, which shows the standing offer.
        double left =
            (chest->DateTime.addSeconds(item->LifeTimeHour) - RequestResponeHandler::UtcNow()).totalSeconds();
        // Keeps the chest with the least time left, but a finished one replaces whatever was found
        // before. With 300, 120, -50, -10 and 60 seconds left, the choice moves from 300 to 120,
        // -50 and -10, and 60 is skipped.
        if (next && left > least && left >= 0) continue;
        least = left;
        next = make<EventData>();
        next->Id = int(item->ChestType);
        next->TimeStart = chest->DateTime;
        next->LifeTimeHour = item->LifeTimeHour / 3600;  // given in seconds
    }
    return next;
}

}
