/*
 * Signs in with a prepared account and checks where the player is led. The fixture answers the ban
 * check and the account request itself and notes socket messages as words in told; signIn starts
 * the screen, waits for its last word and hands back the words in order. A test changes account,
 * banStatus or failures first and then compares the words and, where one is expected, the text of
 * the popup.
 */
#include "config/model/Account.h"
#include "config/model/Battle.h"
#include "config/model/Connection.h"
#include "config/model/GameConfig.h"
#include "config/model/Modes.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/device/StandIns.h"
#include "engine/thread/Workers.h"
#include "screens/startup/C_AutoLogin.h"
#include "state/ConfigDataHelper.h"
#include "tests/screens/startup/StartupTest.h"
#include "text/Phrase.h"
#include "text/PopupTexts.h"

using namespace game;

namespace {

class AutoLoginTest : public StartupTest {
protected:
    AutoLoginTest() {
        setTranslator([](const Text& term) { return term; });
        ConfigDataHelper::data = make<GameConfig>();
        ConfigDataHelper::data->BattleConfig = make<BattleConfig>();
        ConfigDataHelper::data->BattleConfig->TutorialConfig = make<TutorialConfig>();
        account->ReturnCode = ReturnCode::OK;
        account->Data = make<GetAccountResponseData>();
        account->Data->AccountInfo = make<AccountInfo>();
        account->Data->AccountInfo->NickName = "Ann";
        account->Data->AccountInfo->TutStep = 7;
        screen = world.create("E_LAutoLogin")->add<C_AutoLogin>();
        auto& in = *screen->SocketI;
        in.CheckBan->Register([this](auto answered, auto) {
            auto answer = make<APICheckBanResponseData>();
            answer->AccountStatusCode = banStatus;
            answered(answer);
        });
        // asked counts across sign-ins: the first calls, as many as failures says, get no answer,
        // and the later ones get the account.
        in.GetAccount->Register([this]() -> Response<GetAccountResponseData> {
            ++asked;
            return asked <= failures ? nullptr : account;
        });
        auto& out = *screen->SocketO;
        auto tells = [this](const char* word) { return [this, word] { told += word; }; };
        out.RequestShow_MainMenu->AddListener(tells("menu "));
        out.RequestShow_CreateNameRegion->AddListener(tells("name "));
        out.RequestShow_ShowLoadingMap->AddListener(tells("battle "));
        out.RequestHide_AutoLogin->AddListener(tells("closed "));
        // Adds no word, unlike ShowPopupAction below, so a message sent this way is seen only in
        // shown.
        out.RequestShow_Popup->AddListener([this](Text message) { shown = message; });
        out.ShowPopupAction->Register([this](Text message, auto, auto) {
            told += "popup ";
            shown = message;
        });
    }
    ~AutoLoginTest() override {
        setTranslator(nullptr);
        ConfigDataHelper::data = nullptr;
        // Workers that still need the game lock could not end while this thread holds it.
        GameLock::Release turn;
        Workers::finish();
    }
    std::string signIn() {
        screen->OnComponentCreate();
        // The ways tested here end with one of these words; exchange then empties told for the
        // next sign-in on the same screen.
        waitUntil([&] { return told.find("closed") != told.npos || told.find("popup") != told.npos; });
        return std::exchange(told, "");
    }

    StandIns phone{folder};
    Ref<C_AutoLogin> screen;
    Response<GetAccountResponseData> account = make<HttpResponse<GetAccountResponseData>>();
    uint8_t banStatus = 0;
    int asked = 0, failures = 0;
    std::string told;
    Text shown;
};

}

TEST_F(AutoLoginTest, LeadsToTheMenuOrFirstToANameOrABattle) {
    EXPECT_EQ(signIn(), "menu closed ");
    account->Data->AccountInfo->NickName = "";
    EXPECT_EQ(signIn(), "name closed ");
    account->Data->AccountInfo->TutStep = 0;
    EXPECT_EQ(signIn(), "battle closed ");
    // The name is still empty and the step still 0, so the missing config alone turns the battle
    // into the menu.
    ConfigDataHelper::data->BattleConfig->TutorialConfig = nullptr;  // nobody knows where to fight
    EXPECT_EQ(signIn(), "menu closed ");
}

TEST_F(AutoLoginTest, WhoMayNotPlayIsToldWhy) {
    for (auto [status, code, why] :
         {std::tuple(2, ReturnCode::OK, PopupContent::AccountIsBanned),
          std::tuple(3, ReturnCode::OK, PopupContent::CannotCheckBan),
          std::tuple(0, ReturnCode::OutOfSession, PopupContent::OutOfSession),
          std::tuple(0, ReturnCode::AccountRestricted, PopupContent::AccountIsBanned)}) {
        // Status 2 and 3 end the start although the account itself is fine; with status 0 the
        // return code of the account decides.
        banStatus = uint8_t(status);
        account->ReturnCode = code;
        EXPECT_EQ(signIn(), "popup ");
        EXPECT_EQ(shown, why());
    }
}

TEST_F(AutoLoginTest, AsksElevenTimesAndThenGivesUp) {
    // Calls 1 to 10 get nothing and the eleventh brings the account.
    failures = 10;
    EXPECT_EQ(signIn(), "menu closed ");
    asked = 0;
    failures = 100;
    EXPECT_EQ(signIn(), "closed ");
    EXPECT_EQ(shown, PopupContent::NotConnect());
}
