#pragma once
#include "engine/ui/Carousel.h"
#include "game.h"

namespace game {

// What all cells of one carousel share. Through it, they tell its screen what the player does.
struct ArsenalScrollViewContext : Object {
    Action<void(int id, bool byCash)> OnPurchase;
    Action<void(int id)> OnEquipment, OnLock, OnScrollTo;
    Action<void(int level)> OnOpenLevelShop;
    Action<void(int position)> OnView, OnSelectedIndexChanged;

    int SelectedIndex() const { return selectedIndex_; }
    void SetSelectedIndex(int index);  // telling it only when it is another one

private:
    int selectedIndex_ = -1;
};

// A row of weapons, turrets, supporters or tickets, whichever its cell shows; the selected one stands in the
// middle.
class ArsenalScrollView : public Carousel {
    COMPONENT(ArsenalScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds

public:
    void UpdateData(const List<Ref<Object>>& rows, Ref<ArsenalScrollViewContext> context);
    // Scrolls there. With `view`, an item that is selected already is opened.
    void UpdateSelection(int index, bool view);
    void UpdateCurrentPosition(int index) { setPosition(float(index)); }
    void ForceUpdateSelection(int index);  // is there at once
    Ref<ArsenalScrollViewContext> Context() const { return context().as<ArsenalScrollViewContext>(); }

    void onCreated() override;

private:
    void HandleItemSelected(int index);
};

}
