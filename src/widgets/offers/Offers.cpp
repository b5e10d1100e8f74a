/*
 * Decides which offers are worth showing and runs the panel that shows one of them. A page comes
 * in through UpdateContent, which picks the look for its kind and starts the time afresh; after
 * that onFrame keeps the time up to date. Presses and swipes change nothing here: they are
 * published to the context, and its listeners decide what opens and which page comes next. The
 * dots at the end are a component of their own and know just an index and a count.
 */
#include "widgets/offers/Offers.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/rules/Find.h"
#include "core/RecordTables.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "state/Config.h"
#include "state/queries/Events.h"
#include "state/queries/Times.h"
#include "text/Casing.h"
#include "text/Phrase.h"
#include "text/ScreenTexts.h"

namespace game {

HOLDERS(OfferScrollViewContext);
RECORDS(offerRecords, OfferLook);
REGISTER_COMPONENT(OfferScrollViewCell);
REGISTER_COMPONENT(EventPanelNoti);

// Joins type, id, parameters and the first item effect without separators: type 2, id 15 and the
// parameter 3 give "2153". IsWorthShowing looks the refusal up under this key, so a change to its
// parts or their order would lose the refusals stored before.
Text OfferKey(const EventData& offer) {
    std::string key = std::to_string(int(offer.EventType)) + std::to_string(offer.Id);
    for (int parameter : offer.Parameters ? offer.Parameters : List<int>::empty())
        key += std::to_string(parameter);
    if (offer.ItemEffects && !offer.ItemEffects.isEmpty()) {
        auto& effect = *offer.ItemEffects[0];
        key += std::to_string(int(effect.RewardType)) + std::to_string(effect.ItemId) +
               std::to_string(effect.QuantityMin);
    }
    return key;
}

Ref<EventData> OfferAbout(int subject, const List<Ref<EventData>>& offers) {
    // The subject is compared with the second parameter, and the first match in the list wins.
    // Null entries are passed over.
    for (auto& offer : orEmpty(offers))
        if (offer && at(offer->Parameters, 1) == subject) return offer;
    return nullptr;
}

bool IsWorthShowing(const Ref<EventData>& offer) {
    return offer && !ConfigDataHelper::IsExpired(offer->TimeStart, offer->LifeTimeHour) &&
           !Config::GetBool(OfferKey(*offer), false);
}

void DropExpired(const List<Ref<EventData>>& offers) {
    if (!offers) return;
    // Walks through a copy, because removing from the list that is being walked through would
    // upset the loop.
    for (auto& offer : offers.copy())
        if (offer && ConfigDataHelper::IsExpired(offer->TimeStart, offer->LifeTimeHour)) offers.remove(offer);
}

void OfferScrollViewCell::onFirstFrame() { panel->onClick.add({this, &OfferScrollViewCell::open}); }

// The first page of the offers is an offer in form only: gold for an advert.
static constexpr int FreeGold = -1;

// The order of the checks matters. A page without an offer is 0 even at index 0, and a crate goes
// by its own id even there; index 0 means free gold for the rest.
int OfferScrollViewCell::kind() const {
    if (!page_.eventData) return 0;
    if (isCrate) return page_.eventData->Id;
    return page_.index == 0 ? FreeGold : int(page_.eventData->EventType);
}

void OfferScrollViewCell::UpdateContent(const OfferCellDto& page) {
    page_ = page;
    for (auto& look : looks)
        if (look->kind == kind()) show(*look);
    shownTime_ = nullptr;  // the time of another page has not run out
    showTime();
}

void OfferScrollViewCell::show(const OfferLook& look) {
    auto& offer = page_.eventData;
    // A term of the look comes first, then the offer's own text; with neither, the label is
    // emptied.
    auto words = [&](const Text& term, Text EventData::* own) {
        return term ? translate(term) : offer ? UITextContent::GetI2((*offer).*own) : Text("");
    };
    title->setText(toUpper(words(look.title, &EventData::Title)));
    text->setText(words(look.text, &EventData::Content));
    picture->setModel(look.model);
}

void OfferScrollViewCell::onFrame() { showTime(); }

void OfferScrollViewCell::showTime() {
    Text left = "";
    // A lifetime of 0 means that there is no time to show, which the animator takes as free. An
    // offer that started at 10:00 and lives 24 hours has 2 hours left at 08:00 the next day.
    if (auto& offer = page_.eventData; offer && offer->LifeTimeHour > 0) {
        TimeSpan span = offer->TimeStart.addHours(offer->LifeTimeHour) - RequestResponeHandler::UtcNow();
        if (span.totalSeconds() > 0) left = ConfigDataHelper::GetDateTimeFormat(span);
    }
    if (animator) animator->setFlag("IsFree", left.isEmpty());
    if (left == shownTime_) return;
    // Just the step from some time to none counts, so an offer that never had a time does not
    // report that it has run out.
    bool hasRunOut = left.isEmpty() && !shownTime_.isEmpty();
    // Stored before the crate's words replace an empty time. If those words were stored, the next
    // frame would take them for a time that has just run out and publish again.
    shownTime_ = left;
    if (isCrate && left.isEmpty()) left = UITextContent::TapToOpen();
    time->setText(left);
    if (hasRunOut && context_) context_->ShowDailyEventNtf->Publish();
}

void OfferScrollViewCell::open() {
    if (!context_ || isDragged_) return;
    // The special pages are settled before the type of the offer is read: the first page carries
    // an offer too, and its type must not lead to the shop. What no case claims ends at the gold
    // tab.
    if (isCrate) return context_->ShowFreeCrateReward->Publish();
    auto& offer = page_.eventData;
    if (!offer) return context_->ShowSlotMachine->Publish();
    if (kind() == FreeGold) return context_->ShowFreeGoldReward->Publish();
    if (offer->EventType == EventType::NotByWeapons && offer->Parameters && offer->Parameters.size() > 1)
        return context_->ShowArsenal->Publish(offer->Parameters[1]);
    if (offer->EventType == EventType::ByStarterPack)
        return context_->ShowCashShop->Publish(ShopTab::Tabs::Event, at(offer->Parameters, 1));
    context_->ShowCashShop->Publish(ShopTab::Tabs::Gold, 0);
}

void OfferScrollViewCell::onPointerDragEnd(const PointerEvent& event) {
    // Reset ahead of the early return below, or a drag that is too short for a swipe would block
    // later presses.
    isDragged_ = false;
    float way = event.position.x - event.pressPosition.x;
    constexpr float Swipe = 0.03f;  // of the screen's width
    // On a screen 1000 wide, a way of 20 is ignored, while 50 to the right publishes true and 50
    // to the left false.
    if (isCrate || !context_ || std::abs(way) < Swipe * Ui::current()->screen().x) return;
    context_->SwipeLeft->Publish(way > 0);  // to the page on the left
}

// ---- the dots

void EventPanelNoti::SetEventPanelNoti(int currentIndex, int count) {
    // Dots are added but not destroyed: going from five pages to three leaves two of them inactive
    // for later use. A single page shows no dots.
    while (count > 1 && int(ListCellItem.size()) < count)
        ListCellItem.push_back(instantiate(cellItem, object()));
    for (int i = 0; i < int(ListCellItem.size()); ++i) {
        auto& dot = ListCellItem[size_t(i)];
        dot->setActive(count > 1 && i < count);
        auto images = dot->getAllBelow<Image>(true);
        // The second image found is the mark; the first is left as it is.
        if (images.size() > 1) images[1]->setEnabled(i == currentIndex);
    }
}

}
