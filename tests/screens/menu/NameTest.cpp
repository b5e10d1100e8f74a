/*
 * Plays the choice of name and region as a new player would, with a server whose return codes the
 * test sets. confirm() types a name, presses the button, runs frames until the loading sign is
 * gone and tells which screens are open. The handlers read the codes at the time of each call, so
 * a test changes them between two tries on the same screen. Config, player data and the loading
 * signs are global, so cleanUp() puts them back.
 */
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/GameConfig.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "screens/profile/name/C_CreateNameRegion.h"
#include "screens/profile/name/C_RegionList.h"
#include "state/ConfigDataHelper.h"
#include "state/ExtendedPlayerData.h"
#include "tests/switchboard/MenuTest.h"
#include "widgets/ServerRequest.h"
#include <thread>

using namespace game;

namespace {

// The screen on which a new player chooses name and region, with a server that answers as the test says.
class NameTest : public MenuTest {
protected:
    Ref<C_CreateNameRegion> screen;
    Ref<C_RegionList> regions;
    Response<GetAccountResponseData> account = make<HttpResponse<GetAccountResponseData>>();
    // What the server says to the check of the name and to the update after it.
    ReturnCode check = ReturnCode::OK, update = ReturnCode::OK;
    // Counts the check and the update, but not the question for the account.
    int calls = 0;
    // Follows the loading signs, and so is true while a request is under way.
    bool isAsking = false;

    void SetUp() override {
        Config::IsPlayed = true;
        Config::PlayerData->TutStep = 1;  // no tutorial battle follows
        auto& data = ConfigDataHelper::data = make<GameConfig>();
        data->ConnectionConfig = make<ConnectionConfig>();
        auto list = List<Ref<RegionItem>>::empty();
        for (int i = 0; i < 30; ++i) {
            auto region = make<RegionItem>();
            // The region that is expected to be chosen when the player picks none. It stands at
            // index 20, away from the top, so that the list has to scroll to it.
            region->Name = i == 20 ? Text("United States") : Text("Island " + std::to_string(i));
            list.add(region);
        }
        data->ConnectionConfig->ListRegion = list;
        account->ReturnCode = ReturnCode::OK;
        account->Data = make<GetAccountResponseData>();
        account->Data->AccountInfo = make<AccountInfo>();

        enter();
        menus->ShowCreateNameRegion();
        screen = w.find<C_CreateNameRegion>();
        regions = w.find<C_RegionList>();
        // Takes the code by reference from the field and copies it into a new answer for each
        // call.
        auto answer = [this](const ReturnCode& code) {
            ++calls;
            auto answer = make<HttpResponse<Record>>();
            answer->ReturnCode = code;
            return answer;
        };
        screen->SocketI->CheckNickname->Register([=, this](Text) { return answer(check); });
        screen->SocketI->UpdateNickNameAndRegion->Register(
            [=, this](Text, Text, int) { return answer(update); });
        screen->SocketI->GetAccount->Register([this] { return account; });
        ServerRequestSigns::get().ShowLoading->AddListener([this] { isAsking = true; });
        ServerRequestSigns::get().HideLoading->AddListener([this] { isAsking = false; });
        frame();
    }
    void cleanUp() override {
        // The listeners hold this fixture and the signs outlive it, so they must not stay behind
        // for the next test.
        ServerRequestSigns::get().ShowLoading->RemoveAllListener();
        ServerRequestSigns::get().HideLoading->RemoveAllListener();
        Config::IsPlayed = false;
        Config::PlayerData->TutStep = 0;
        ConfigDataHelper::data = nullptr;
    }

    // What is open afterwards.
    std::string confirm(const char* name) {
        calls = 0;
        screen->Nickname->setText(name);
        screen->CreateButton->click();
        // A name that is refused without the server never raises the sign, and the loop is
        // skipped. Otherwise the lock is let go in each round for the thread that answers.
        while (isAsking) {
            frame();
            GameLock::Release others;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        frame();
        return open();
    }
};

TEST_F(NameTest, IsTakenOverOnceTheServerAgrees) {
    // A refusal leaves the screen open with a popup above it and the hint lit. The popup is closed
    // again so that the next try starts from the same state.
    auto refused = [&](const char* name, int expectedCalls) {
        EXPECT_EQ(confirm(name), "MainMenu CreateNameRegion PopupOk") << name;
        EXPECT_EQ(calls, expectedCalls) << name;
        EXPECT_TRUE(screen->Hint->object()->isActive());
        menus->HidePopupOk();
    };
    // Too short a name is turned down before any call. A name that is taken costs one, as the
    // update is not tried, and a refused update costs two.
    refused("", 0);
    refused("ab", 0);
    check = ReturnCode::AlreadyExisted;
    refused("Magpie", 1);
    check = ReturnCode::OK;
    update = ReturnCode::InvalidNickname;
    refused("Magpie", 2);
    update = ReturnCode::InternalServerError;
    refused("Magpie", 2);
    // Nothing may be written to the account until the update has succeeded.
    EXPECT_TRUE(account->Data->AccountInfo->NickName.isEmpty());
    update = ReturnCode::OK;
    EXPECT_EQ(confirm("Magpie"), "MainMenu");
    EXPECT_EQ(account->Data->AccountInfo->NickName, "Magpie");
    EXPECT_EQ(account->Data->AccountInfo->Region, "United States");
}

TEST_F(NameTest, TheRulesLightUpWhenALetterIsNotTaken) {
    // The rules are lit when they have taken on the colour of the hint.
    auto isLit = [&] { return screen->rulesTxt->get<Label>()->color() == screen->Hint->color(); };
    screen->Nickname->setText("Andre");
    frame();
    EXPECT_FALSE(isLit());
    // The last letter is not allowed and is dropped from the field, which is what lights the
    // rules.
    screen->Nickname->setText("André");
    frame();
    EXPECT_EQ(screen->Nickname->text(), "Andr");
    EXPECT_TRUE(isLit());
    // Three seconds of game time, after which the light has gone out by itself.
    for (int i = 0; i < 30; ++i) w.runFrame(0.1);
    EXPECT_FALSE(isLit());
}

TEST_F(NameTest, RegionsAreFoundByTheirLetters) {
    auto shown = [&] {
        std::string names;
        for (auto& row : regions->Container->children())
            if (row->isActive()) names += row->name().str() + ",";
        return names;
    };
    // Index 20 of 0 to 29 lies at about 0.69 of the list, so anything from 0.5 to 0.9 will do.
    EXPECT_NEAR(regions->list->position().y, 0.7, 0.2);  // at the present one
    auto search = [&](const char* letters) {
        regions->SearchInput->setText(letters);
        regions->SearchBtn->click();
    };
    // The letters may stand anywhere in the name and in either case.
    search("NITED");
    EXPECT_EQ(shown(), "United States,");
    // Island 17 and Island 27 stay out, because the space before the 7 has to match too.
    search("land 7");
    EXPECT_EQ(shown(), "Island 7,");
    regions->Container->find("Island 7")->get<Toggle>()->setOn(true);
    // An empty search brings back all thirty rows, and the choice made in the shortened list must
    // survive it.
    search("");
    EXPECT_EQ(std::ranges::count(shown(), ','), 30);
    EXPECT_EQ(confirm("Magpie"), "MainMenu");
    EXPECT_EQ(account->Data->AccountInfo->Region, "Island 7");
}

}
