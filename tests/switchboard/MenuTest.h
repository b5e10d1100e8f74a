#pragma once
#include "config/model/GameConfig.h"
#include "config/model/api/Envelope.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentPacker.h"
#include "engine/assets/Localisation.h"
#include "engine/device/StandIns.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/thread/Future.h"
#include "engine/thread/GameLock.h"
#include "engine/thread/Workers.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Connections.h"
#include "net/api/C_ApiManager.h"
#include "state/Config.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "switchboard/C_UIManager.h"
#include "tests/engine/ui/UiTest.h"
#include "text/Phrase.h"
#include "widgets/layers/C_LayerManager.h"
#include "wiring/E_FeatureManager.h"

namespace game {

// The menu scene with all its managers and the game's own content, in English.
class MenuTest : public UiTest {
protected:
    static std::filesystem::path folder() { return std::filesystem::temp_directory_path() / "menus"; }
    static void SetUpTestSuite() {
        Problems problems;
        ContentPacker("content", problems).pack(folder() / "shipped", folder() / "downloads");
        EXPECT_TRUE(problems.empty()) << problems.lines()[0];
        Folders::set(folder() / "shipped", folder() / "player");
    }
    static void TearDownTestSuite() { std::filesystem::remove_all(folder()); }

    GameLock::Hold hold;
    Preferences preferences{folder() / "preferences.txt"};
    Assets assets{folder() / "shipped/built-in.package"};
    Localisation localisation{"content/texts", "en", problems};
    StandIns phone{folder()};
    Ref<E_FeatureManager> root;
    Ref<C_UIManager> menus;
    Ref<C_LayerManager> layers;

    MenuTest() {
        preferences.removeAll();
        Config::PlayerData = make<ExtendedPlayerData>();
        loadStyles();
        // Nobody listens there: every request fails at once.
        C_ApiManager::baseAddress = C_ApiManager::sharedAddress = "http://127.0.0.1:9/";
        Config::UseMirrorsOf("http://127.0.0.1:9");
        setTranslator([this](const Text& term) { return localisation.translate(term); });
    }
    ~MenuTest() override {
        Workers::finish();
        while (!w.roots().empty()) w.destroyNow(w.roots().back());
        setTranslator(nullptr);
        Config::IsPlayed = false;
        ConfigDataHelper::data = nullptr;
    }

    // What workers still ask may be answered by members of the test, which go next.
    void TearDown() final {
        Workers::finish();
        cleanUp();
    }
    virtual void cleanUp() {}

    // Up to the first screen.
    void enter() {
        assets.loadScene("scene_Feature");
        for (int i = 0; i < 100 && !root; ++i) {
            frame();
            root = w.find<E_FeatureManager>();
        }
        ASSERT_TRUE(root);
        menus = root->UIManager;
        layers = root->object()->get<C_LayerManager>();
        frame();
    }
    // Straight to the main menu, as after a battle, with the dispatcher that answers of the server need.
    void enterMainMenu() {
        Config::IsPlayed = true;
        enter();
        w.create("dispatcher")->add<TimeManager>();
        frame();
    }
    void frame() {
        UiTest::frame();
        GameLock::letOthersIn();
    }
    // Until all that was asked is answered, and shown.
    void settle() {
        do {
            frame();
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        } while (FutureBase::isBusy());
        frame();
        frame();
    }
    void pressBack() {
        input.press(Key::Back);
        frame();
    }

    // What the server would send.
    template <class T> static Response<T> answer(Ref<T> data, ReturnCode code = ReturnCode::OK) {
        auto answer = make<HttpResponse<T>>();
        answer->ReturnCode = code;
        if constexpr (requires { answer->Data; }) answer->Data = std::move(data);
        return answer;
    }
    template <class T> static Response<T> answer(ReturnCode code = ReturnCode::OK) {
        if constexpr (std::is_abstract_v<T>)
            return answer(Ref<T>(), code);  // an answer without data
        else
            return answer(make<T>(), code);
    }

    // The stack, without what all names share: "MainMenu PopupOk".
    std::string open() {
        std::string names;
        for (auto& layer : layers->Layers)
            names += (names.empty() ? "" : " ") + layer->object()->name().str().substr(3);
        return names;
    }
    // What the top layer offers.
    template <class H> Ref<H> top() { return outputs<H>(*layers->GetCurrentLayer()); }
};

}
