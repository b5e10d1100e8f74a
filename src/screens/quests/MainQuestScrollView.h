#pragma once
#include "engine/ui/Carousel.h"
#include "game.h"
#include "wiring/Carried.h"

namespace game {

struct QuestPlayer;

// Through it, the rows of a list tell what the player does; screens set what they care for.
struct MainQuestScrollViewContext : Object {
    Action<void(Ref<QuestPlayer>)> OnClaim, OnChange;
    Action<void(PopupConfirmEnum, Action<void()>)> OnShowPopupConfirm;
    Action<bool()> IsCovered;  // by the popup that shows a reward
};

// A list of quests. When one of them goes, those below it move up as soon as the player can see it.
class MainQuestScrollView : public Carousel {
    COMPONENT(MainQuestScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds

public:
    void UpdateData(const List<Ref<QuestPlayer>>& quests, Ref<MainQuestScrollViewContext> context);
    void UpdateSelection(int index);

    void onLateFrame() override;

private:
    void MoveRows();

    int gapRow_ = 0;  // the first of those that move up
    float gap_ = 0;   // how far they still have to go, in units
    float wait_ = 0;  // seconds
};

}
