/*
 * Opens the listed screens one after another on top of the main menu and the settings, presses the
 * Android back key and compares the stack of layers with what it was before. The fixture puts an
 * empty configuration into ConfigDataHelper before it enters the main menu, and reads the stack as
 * one string, from the bottom up. After a screen the loop closes what is left and shows the main
 * menu again, so that the next one starts from the same two layers.
 */
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "engine/ui/Canvas.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "switchboard/Screen.h"
#include "tests/switchboard/MenuTest.h"
#include "wiring/entities/TopBarEntities.h"
#include "wiring/holders/DialogHolders.h"

using namespace game;

namespace {

// Out of each screen that the menus can open, found by themselves.
class WaysOutTest : public MenuTest {
protected:
    void SetUp() override {
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
        enterMainMenu();
    }
    // The stack, in brackets what cannot be seen.
    std::string seen() {
        std::string names;
        for (auto& layer : layers->Layers) {
            // An object called E_LMainMenu is listed as MainMenu; substr would throw on a name of
            // fewer than three characters.
            auto name = layer->object()->name().str().substr(3);
            names += (names.empty() ? "" : " ") + (layer->Canvas->isEnabled() ? name : "(" + name + ")");
        }
        return names;
    }
    bool hasArrow() { return menus->E_Topbar()->object()->findAnywhereBelow("CloseBtn")->isSelfActive(); }
};

TEST_F(WaysOutTest, TheBackKeyClosesWhatLiesOnTopAndTheOneBelowIsSeenAgain) {
    const std::string below = "(MainMenu) Setting";
    int closed = 0;
    for (auto* screen : Screen::all()) {
        menus->ShowSetting();
        ASSERT_EQ(seen(), below) << "before " << screen->entity;
        if (layers->GetLayer(ComponentClass::find(screen->entity))) continue;  // one of these two
        if (screen->entity == std::string_view("E_LLoading")) continue;  // it goes with the screen that waits
        auto layer = menus->open(*screen);
        if (!layer) continue;  // it has no template
        bool isQuestion = bool(outputs<SocketO_LPopupConfirm>(*layer));
        // Worked out before the back key, while the layer is still open. The & binds more tightly
        // than ||, so only the OwnWayOut bit of the ways counts here.
        bool canBeLeft = layer->ShowTopBar || layer->isPopup || screen->ways & Screen::OwnWayOut;
        bool blocks = screen->entity == std::string_view("E_LTutorial");
        if (layer->ShowTopBar) EXPECT_TRUE(hasArrow()) << screen->entity;
        EXPECT_EQ(layer->GetLayerName().view().find('_'), std::string_view::npos)
            << screen->entity << " has an unknown title";
        // Others before their first frame, in which they may ask the server or close by themselves.
        if (isQuestion) frame();
        menus->OnAndroidBack();
        if (canBeLeft && !blocks) {
            ++closed;
            EXPECT_FALSE(layers->Layers.contains(layer)) << screen->entity;
            EXPECT_TRUE(seen().starts_with(below)) << screen->entity << " leaves " << seen();  // and a reward
        } else {
            EXPECT_EQ(layers->GetCurrentLayer(), layer) << screen->entity;
        }
        // The screen may still be open or have brought others with it, so the whole list is
        // closed, but for the main menu at the bottom.
        for (auto* other : Screen::all())
            if (other->entity != std::string_view("E_LMainMenu")) menus->close(*other);
        menus->ShowMainMenu();
    }
    // Some screens are skipped above; without a least number the test would also pass if none had
    // opened.
    EXPECT_GT(closed, 35);
}

TEST_F(WaysOutTest, NoQuestionAboutQuittingLiesBelowTheTutorialThatIsAboutToOpen) {
    ConfigDataHelper::data->PlayerDefaultConfig = make<PlayerDefaultConfig>();
    ConfigDataHelper::data->PlayerDefaultConfig->TutStep = 9;
    // Step 2 lies below the default step 9, so the back key adds nothing; at 9 the question comes
    // up. That case has to be the last, as its question stays on the stack.
    for (auto [step, expected] : {std::pair{2, "MainMenu"}, {9, "MainMenu PopupConfirm"}}) {
        Config::PlayerData->TutStep = step;
        menus->OnAndroidBack();
        EXPECT_EQ(seen(), expected) << step;
    }
}

}
