/*
 * Checks which server the selection screen sends on when its button is clicked with no other
 * choice made: each case sets up a list, opens the screen, gives it fresh outgoing sockets and
 * compares the address heard.
 */
#include "config/model/Connection.h"
#include "screens/startup/Choices.h"
#include "tests/screens/social/SocialScreenTest.h"

using namespace game;

using ServerChoiceTest = SocialScreenTest;

TEST_F(ServerChoiceTest, PrefersTheLastUsServerAndKeepsThePresentOneWithoutAList) {
    // Case does not matter and the later match wins, so "US" then "us" gives "us/"; an empty list
    // sends no address, which leaves "none".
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
