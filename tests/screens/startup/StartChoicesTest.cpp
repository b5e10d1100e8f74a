/*
 * Plays the choices a player meets at the start: which server, and which soldier. The first two
 * tests put new messages in place of the screen's own before the first frame, so that what the
 * screen announces reaches the test alone, and then expect the screen to have closed itself. The
 * last test builds the choice without its screen and taps on a soldier in the world.
 */
#include "config/model/Connection.h"
#include "engine/input/PointerEvent.h"
#include "engine/physics/Collider.h"
#include "screens/startup/Choices.h"
#include "tests/screens/social/SocialScreenTest.h"

using namespace game;

using StartChoicesTest = SocialScreenTest;

TEST_F(StartChoicesTest, PrefersTheLastUsServerAndKeepsThePresentOneWithoutAList) {
    // The search ignores case and the last match wins: of EU, US, us and Asia it is "us/". Without
    // a list no switch is told, and the starting text "none" stays.
    const std::pair<std::vector<const char*>, const char*> cases[]{
        {{"EU", "Asia"}, "EU/"}, {{"EU", "US", "us", "Asia"}, "us/"}, {{}, "none"}};
    for (auto& [names, address] : cases) {
        auto servers = List<Ref<ServerItem>>::empty();
        for (auto* name : names) {
            servers.add(make<ServerItem>());
            servers.last()->Name = name;
            servers.last()->Url = Text(name) + "/";
        }
        (ConfigDataHelper::data->ConnectionConfig = make<ConnectionConfig>())->ListServer = servers;
        menus->ShowSelectServer();
        auto screen = w.find<C_SelectServer>();
        auto switched = std::make_shared<Text>("none");
        // Nothing else hears of the choice here.
        screen->SocketO->SwitchServer = make<TED_VoidMessage<Text>>();
        screen->SocketO->RequestShow_AutoLogin = make<TED_VoidMessage<>>();
        screen->SocketO->SwitchServer->AddListener([switched](Text to) { *switched = to; });
        frame();
        screen->SelectButton->click();
        frame();
        EXPECT_EQ(*switched, address);
        EXPECT_FALSE(w.find<C_SelectServer>());
    }
}

TEST_F(StartChoicesTest, TheChoiceOfASoldierTellsTheVersionAndPassesOnToTheName) {
    menus->ShowSelectCharacter();
    auto screen = w.find<C_SelectCharacter>();
    screen->SocketI->GetGameVersion->Register([] { return Text("1.2"); });
    auto shown = std::make_shared<Text>();
    screen->SocketO->RequestShow_CreateNameRegion = make<TED_VoidMessage<>>();
    // The label is read at the moment of passing on, since the screen is gone afterwards.
    screen->SocketO->RequestShow_CreateNameRegion->AddListener(
        [shown, label = screen->Version] { *shown = label->text(); });
    frame();
    frame();
    EXPECT_EQ(*shown, "Version 1.2");
    EXPECT_FALSE(w.find<C_SelectCharacter>());
}

TEST_F(StartChoicesTest, ATapOnASoldierSwapsHimWithTheOneAtTheCentre) {
    auto soldier = [&](Vec3 at) {
        auto made = w.create("Soldier");
        made->setPosition(at);
        made->add<BoxCollider>();
        return made;
    };
    auto centre = soldier({3, 500, 10}), tapped = soldier({0, 500, 10});
    auto choice = w.create("Choice")->add<C_SelectCharacter>();  // without its screen, which would close
    choice->centerCharacter = centre;
    choice->ModelCamera = w.create("Eye")->add<Camera>();
    choice->ModelCamera->object()->setPosition({0, 500, 0});
    PointerEvent tap;
    // The middle of the screen shows whoever stands straight ahead of the camera; the other
    // soldier is 3 to the side.
    tap.position = Ui::current()->screen() / 2.f;
    choice->onPointerPress(tap);
    // 15 frames of 0.11 make 1.65 seconds, enough for both to arrive.
    for (int i = 0; i < 15; ++i) w.runFrame(0.11);
    EXPECT_EQ(choice->centerCharacter, tapped);
    EXPECT_EQ(tapped->position().x, 3);
    EXPECT_EQ(centre->position().x, 0);
}
