#pragma once
#include "engine/ui/Carousel.h"
#include "game.h"

namespace game {

struct ModeDunecrestConfig;

// ---- not used by the game

// A region in a list: its missions, its ranked mission, and how far the player has come.
struct CampaignCellDto : Object {
    bool IsLocked = false;
    Ref<game::ModeDunecrestConfig> ModeDunecrestConfig, ModeRankConfig;
    int Progress = 0;
    int Start = 0;  // stars
};

struct CampaignScrollViewContext : Object {
    int SelectedIndex = -1;
    Action<void(int row)> OnPressedCell, OnSelectedIndexChanged;
};

// A list of regions. The selected one stands second in view, so that the one before it is still seen.
class CampaignScrollView : public Carousel {
    COMPONENT(CampaignScrollView, Carousel);
    FIELD_WITH(scrollToDuration, 0.4f, float);  // seconds

public:
    void UpdateData(const List<Ref<CampaignCellDto>>& rows, Ref<CampaignScrollViewContext> context);
    void UpdateSelection(int row);
    void onActivated() override { refresh(); }
    void onDestroyed() override { setContext(nullptr); }  // list and context hold each other
};

}
