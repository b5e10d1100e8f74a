#include "config/model/Features.h"
#include "config/model/GameConfig.h"
#include "engine/ui/Label.h"
#include "state/ConfigDataHelper.h"
#include "switchboard/Screen.h"
#include "tests/switchboard/MenuTest.h"

using namespace game;

namespace {

class CaptionsTest : public MenuTest {
protected:
    void SetUp() override {
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->FeatureConfig = make<FeatureConfig>();
    }

    struct Caption {
        std::string text;
        float beyond;  // its place, in units of the design
    };
    // On all screens, by their objects.
    std::map<std::string, Caption> captions() {
        std::map<std::string, Caption> found;
        for (auto* screen : Screen::all()) {
            if (screen->entity == std::string_view("E_LLoading"))
                continue;  // it goes with the screen that waits
            auto layer = menus->open(*screen);
            if (!layer) continue;  // it has no template
            ui.layOut();
            for (auto& label : layer->object()->getAllBelow<Label>()) {
                Vec2 excess = label->drawnSize() - Rectangle::of(*label->object())->size();
                std::string path;
                for (auto* o = label->object(); o && o != layer->object(); o = o->parent())
                    path = "/" + o->name().str() + path;
                found[screen->entity + path] = {label->text().str(), std::max({excess.x, excess.y, 0.f})};
            }
            for (auto* other : Screen::all())
                if (other->entity != std::string_view("E_LMainMenu")) menus->close(*other);
            menus->ShowMainMenu();
        }
        return found;
    }
};

// A caption may reach beyond its place where nothing is near, as some do in English, but in no language
// further.
TEST_F(CaptionsTest, NoLanguageNeedsMoreRoomThanThereIs) {
    constexpr float Slack = 6;
    enterMainMenu();
    auto english = captions();
    EXPECT_GT(english.size(), 500);
    for (auto& language : localisation.languages()) {
        localisation.choose(language.code);
        for (auto& [place, caption] : captions())
            if (auto original = english.find(place); original != english.end())
                EXPECT_LE(caption.beyond, original->second.beyond + Slack)
                    << language.code.str() << ": " << place << ": " << caption.text;
    }
}

}
