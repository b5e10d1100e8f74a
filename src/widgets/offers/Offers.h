#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Portrait.h"
#include "framework/messaging/Holder.h"
#include "wiring/Carried.h"

namespace game {

// What the offers of the main menu tell the screen that holds them.
struct OfferScrollViewContext : Holder {
    HOLDER(OfferScrollViewContext);
    SOCKET(ShowDailyEventNtf, TED_VoidMessage<>);  // an offer has run out: the pages change
    SOCKET(ShowFreeGoldReward, TED_VoidMessage<>);
    SOCKET(ShowFreeCrateReward, TED_VoidMessage<>);
    SOCKET(ShowSlotMachine, TED_VoidMessage<>);
    SOCKET(GetProductByProductID, TED_ReturnMessage<Text, Ref<Product>>);
    SOCKET(ShowCashShop, TED_VoidMessage<ShopTab::Tabs, int>);
    SOCKET(BuyProduct, TED_VoidMessage<int>);
    SOCKET(ShowArsenal, TED_VoidMessage<int>);
    SOCKET(SwipeLeft, TED_VoidMessage<bool>);
};

// One page of the offers. Without an offer it invites to the slot machine.
struct OfferCellDto {
    int index = 0;
    Ref<EventData> eventData;
};

// The preference that remembers that the player does not want to see this offer again.
Text OfferKey(const EventData& offer);

// The one about this weapon or product, or null.
Ref<EventData> OfferAbout(int subject, const List<Ref<EventData>>& offers);

// It runs, and the player has not declined it for ever.
bool IsWorthShowing(const Ref<EventData>& offer);
void DropExpired(const List<Ref<EventData>>& offers);  // from the list; it may be null

// How a page looks while it shows an offer of this kind.
struct OfferLook : Record {
    RECORD(OfferLook);
    MEMBER(0, kind, int);    // EventType, or ChestType on the crate panel; 0: no offer
    MEMBER(0, title, Text);  // terms of the translations; null: the offer brings its own
    MEMBER(0, text, Text);
    MEMBER(0, model, Text);
};

// A panel of the main menu that shows one offer at a time. The crate panel shows the chest that opens next.
class OfferScrollViewCell : public Component {
    COMPONENT(OfferScrollViewCell, Component);
    FIELD(picture, Ref<Portrait>);
    FIELD(title, Ref<Label>);
    FIELD(text, Ref<Label>);
    FIELD(time, Ref<Label>);
    FIELD(panel, Ref<Button>);
    FIELD(looks, List<Ref<OfferLook>>);
    FIELD(isCrate, bool);
    OPTIONAL_FIELD(animator, Ref<Animator>);  // its flag IsFree: what it shows can be had now

public:
    void SetContext(Ref<OfferScrollViewContext> context) { context_ = std::move(context); }
    void UpdateContent(const OfferCellDto& page);

    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override { isDragged_ = false; }
    void onPointerDragStart(const PointerEvent&) override { isDragged_ = true; }
    void onPointerDrag(const PointerEvent&) override {}  // drags here are meant for it
    void onPointerDragEnd(const PointerEvent& event) override;

private:
    int kind() const;
    void show(const OfferLook& look);
    void showTime();
    void open();

    Ref<OfferScrollViewContext> context_;
    OfferCellDto page_;
    Text shownTime_;
    bool isDragged_ = false;  // which is no press, however short
};

// The dots below the offers: which page is shown, and how many there are.
class EventPanelNoti : public Component {
    COMPONENT(EventPanelNoti, Component);
    FIELD(cellItem, Ref<SceneObject>);  // one dot, with the mark of the shown page as an image below it

public:
    void SetEventPanelNoti(int currentIndex, int count);

private:
    std::vector<Ref<SceneObject>> ListCellItem;
};

}
