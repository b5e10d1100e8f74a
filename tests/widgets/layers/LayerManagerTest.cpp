/*
 * Drives the layer manager through showing, hiding and reordering layers built from a small
 * package of templates, which is written to a temporary file for each test. Two helpers turn the
 * state into text, one for the stack with its drawing orders and one for the visible top bars, and
 * the tests compare those strings after each move. Canvas orders go up in steps of two, which
 * leaves the odd number above a layer free for its top bar. A test also fails at its end if the
 * fixture's log has caught an error.
 */
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/scene/World.h"
#include "widgets/layers/C_LLoading.h"
#include "widgets/layers/C_LayerManager.h"
#include "wiring/entities/DialogEntities.h"
#include "wiring/entities/LayerEntities.h"
#include "wiring/entities/ProfileEntities.h"
#include "wiring/entities/SocialEntities.h"
#include <fstream>
#include <gtest/gtest.h>

using namespace game;

namespace {

// The built-in templates of a few layers.
std::filesystem::path layers() {
    // The differences matter to the tests: E_LSetting is a background, E_LQuest and E_LLobby ask
    // for top bar 0 and 1, E_LPopupOk sets no flag, and Bare has a canvas but no entity, so it
    // must be refused.
    static const std::pair<std::string, std::string> texts[] = {
        {"E_LQuest", "- E_LQuest\n  Canvas\n  E_LQuest ShowTopBar IndexTopBar=0"},
        {"E_LSetting", "- E_LSetting\n  Canvas\n  E_LSetting IsBackground"},
        {"E_LLobby", "- E_LLobby\n  Canvas\n  E_LLobby ShowTopBar IndexTopBar=1"},
        {"E_LPopupOk", "- E_LPopupOk\n  Canvas\n  E_LPopupOk"},
        {"E_LLoading",
         "- E_LLoading\n  Canvas\n  E_LLoading Components=C_LLoading\n  C_LLoading LifeTimeMin=0.5"},
        {"Bare", "- Bare\n  Canvas"},
        {"Bar0", "- Bar0\n  Canvas\n  E_TMK_UI_TopBar"},
        {"Bar1", "- Bar1\n  Canvas\n  E_TMK_UI_TopBar"}};
    std::vector<std::string> names;
    for (auto& [name, text] : texts) names.push_back("UI/Layers/" + name);
    std::vector<PackageEntry> entries;
    for (size_t i = 0; i < names.size(); ++i)
        entries.push_back(
            {"template",
             names[i],
             "layers.txt",
             1,
             {reinterpret_cast<const uint8_t*>(texts[i].second.data()), texts[i].second.size()}});
    auto bytes = PackageFile::write("built-in", entries);
    auto file = std::filesystem::temp_directory_path() / "layers";
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before Assets opens it.
    std::ofstream(file, std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), long(bytes.size()));
    return file;
}

class LayerManagerTest : public testing::Test {
protected:
    LogCapture log;
    World w;
    // Members are set up in the order they are declared, and assets reads this file: keep it
    // first.
    std::filesystem::path file = layers();
    Assets assets{file};
    Ref<SceneObject> root = w.create("root");
    Ref<C_LayerManager> manager;

    void SetUp() override {
        // The root stays inactive while the manager gets its bars and its entity, and is switched
        // on last, when nothing is missing.
        root->setActive(false);
        manager = root->add<C_LayerManager>();
        manager->TopBars = {"Bar0", "Bar1"};
        root->add<TMK_UIExtendEntity>()->Components = {manager};
        root->setActive(true);
    }
    void TearDown() override {
        EXPECT_EQ(log.errors(), 0) << (log.lines().empty() ? "" : log.lines().front().text);
        std::filesystem::remove(file);
    }
    // What is on the stack, with the order of each canvas; in brackets what is hidden.
    std::string stack() {
        std::string text;
        for (auto& layer : manager->Layers) {
            // Drops the "E_" and adds the order: E_LQuest on a canvas of order 4 reads LQuest4, or
            // (LQuest4) when the canvas is disabled.
            auto entry =
                layer->object()->name().str().substr(2) + std::to_string(layer->Canvas->sortingOrder());
            text += (text.empty() ? "" : " ") + (layer->Canvas->isEnabled() ? entry : "(" + entry + ")");
        }
        return text;
    }
    std::string bars() {
        std::string shown;
        for (auto* name : {"Bar0", "Bar1"})
            if (auto bar = manager->GetTopBar(name); bar->object()->isActive())
                shown += name + std::string(":") + std::to_string(bar->Canvas->sortingOrder()) + " ";
        return shown;
    }
};

TEST_F(LayerManagerTest, AScreenCoversWhatIsBelowAndAPopupDoesNot) {
    EXPECT_TRUE(manager->ShowLayer("E_LSetting"));
    EXPECT_TRUE(manager->ShowLayer("E_LQuest"));
    // The layer shown last is refused a second time in a row.
    EXPECT_FALSE(manager->ShowLayer("E_LQuest"));
    EXPECT_TRUE(manager->ShowLayer("E_LPopupOk"));
    EXPECT_EQ(stack(), "LSetting2 LQuest4 LPopupOk6");
    EXPECT_TRUE(manager->ShowLayer("E_LLobby"));
    EXPECT_EQ(stack(), "LSetting2 (LQuest4) (LPopupOk6) LLobby8");  // a background stays
    manager->HideLayerT(manager->GetCurrentLayer(), false);
    EXPECT_EQ(stack(), "LSetting2 LQuest4 LPopupOk6");  // below a popup on top, the next one shows too
}

TEST_F(LayerManagerTest, LayersAreFoundByTheirExactClassLowestFirst) {
    auto first = manager->ShowLayer("E_LQuest");
    manager->ShowLayer("E_LPopupOk");
    auto second = manager->ShowLayer("E_LQuest");
    EXPECT_EQ(manager->GetLayer(&E_LQuest::componentClass()), first);
    EXPECT_FALSE(manager->GetLayer(&E_TMK_UI_Layer::componentClass()));
    EXPECT_EQ(manager->GetPreLayer()->object()->name(), "E_LPopupOk");
    // The layer passed in is not the one that goes. The lowest of the same class does, here first,
    // so second is still the current layer afterwards and the orders close up from 2.
    manager->HideLayerT(second, false);
    EXPECT_EQ(manager->GetCurrentLayer(), second);
    EXPECT_EQ(stack(), "(LPopupOk2) LQuest4");
    manager->SetAsLastSibling(manager->GetPreLayer());
    EXPECT_EQ(stack(), "LQuest2 LPopupOk4");
    // A hidden layer leaves the stack at once, but its reference is checked for being empty only
    // after a frame has run.
    w.runFrame(0.02);
    EXPECT_FALSE(first);
}

TEST_F(LayerManagerTest, HidingMoreLayersThanThereAreStopsAtTheEmptyStack) {
    manager->ShowLayer("E_LQuest");
    manager->ShowLayer("E_LLobby");
    manager->HideLayer(1, false);
    EXPECT_EQ(stack(), "LQuest2");
    manager->HideLayer(99, false);
    EXPECT_EQ(stack(), "");
    EXPECT_FALSE(manager->ShowLayer("E_LQuest"));  // the last one is refused until another has been shown
    EXPECT_TRUE(manager->ShowLayer("E_LLobby"));
    manager->HideAllLayer();
    // The refusal goes by the name shown last and not by what lies on the stack, which is empty
    // here.
    EXPECT_FALSE(manager->ShowLayer("E_LLobby"));
    EXPECT_TRUE(manager->ShowLayer("E_LQuest"));
}

TEST_F(LayerManagerTest, SixteenLayersFitAndOnlyRealOnes) {
    // Two names take turns because the same one twice in a row would be refused. The last is
    // E_LQuest, so the popup after the loop is turned away for lack of room and not as a repeat.
    for (int i = 0; i < 16; ++i) EXPECT_TRUE(manager->ShowLayer(i % 2 ? "E_LQuest" : "E_LLobby")) << i;
    EXPECT_FALSE(manager->ShowLayer("E_LPopupOk"));
    manager->HideAllLayer();
    // These failures are meant to be logged, and TearDown accepts no error in the fixture's own
    // log, so they get a capture of their own.
    LogCapture said;
    EXPECT_FALSE(manager->ShowLayer("Nothing"));
    EXPECT_FALSE(manager->ShowLayer("Bare"));
    EXPECT_TRUE(said.has("Nothing has no template"));
    EXPECT_TRUE(said.has("Bare has no entity"));
    EXPECT_EQ(stack(), "");
}

TEST_F(LayerManagerTest, TheTopBarLiesOnTheLayerThatAsksForIt) {
    manager->ShowLayer("E_LQuest");
    // The bar lies one above its layer: 2 + 1 = 3 here, and 4 + 1 = 5 for the lobby.
    EXPECT_EQ(bars(), "Bar0:3 ");
    manager->ShowLayer("E_LLobby");  // the bar of the layer just below stays
    EXPECT_EQ(bars(), "Bar0:3 Bar1:5 ");
    manager->HideLayer(1, false);
    EXPECT_EQ(bars(), "Bar0:3 ");
    manager->HideTopBar();
    EXPECT_EQ(bars(), "");
}

TEST_F(LayerManagerTest, TheBusyOverlayComesLateAndAsksToGoByItself) {
    int asked = 0;
    auto layer = manager->ShowLayer("E_LLoading");
    auto overlay = layer->object()->get<C_LLoading>();
    // Nobody hides the overlay in reply, so the count also shows that it does not ask again.
    overlay->SocketO->HideThis->AddListener([&] { ++asked; });
    w.setTimeScale(0);  // the wait goes on while the game is paused
    auto pass = [&](double seconds) {
        // The small margin absorbs rounding: 0.5 less five times 0.1 leaves a tiny rest above 0,
        // which would otherwise cost a sixth frame.
        for (; seconds > 0.001; seconds -= 0.1) w.runFrame(0.1);
    };
    auto look = layer->object()->get<OpacityGroup>();
    pass(0.5);
    EXPECT_TRUE(layer->Canvas->isEnabled() && look->catchesPointer());  // a second press buys nothing
    EXPECT_EQ(look->opacity(), 0);
    pass(0.2);
    EXPECT_EQ(look->opacity(), 1);
    pass(7);
    // Called 7.7 seconds in. Another 9.9 seconds must pass without a request, 17.6 in all, and the
    // 20 after those bring exactly one.
    overlay->SocketO->ReShow->Call();
    pass(9.9);
    EXPECT_EQ(asked, 0);
    pass(20);
    EXPECT_EQ(asked, 1);
}

}
