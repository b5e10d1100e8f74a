#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

namespace game {

struct AccountInfo;

// How far the sign-in has come, for those who look for what stopped it.
enum class LoginStep {
    Made = 0,
    AskingForBan = 1,
    Allowed = 2,
    Banned = 3,
    Undecided = 4,  // the server does not know yet whether the player is banned
    BeforeFetch = 11,
    Offline = 12,
    Fetching = 13,
    Answered = 21,
    Fetched = 22,
    OutOfSession = 23,
    Unreadable = 24,
    Leaving = 31,
    HasName = 32,
    ToTutorial = 33,
    ToFirstBattle = 34,
    ToMenu = 35,
    ToTutorialUnnamed = 37,
    ToNameScreen = 38,
    Left = 40,
};

// Signs the player in on a server that was just chosen, and leads on: to the name screen, into the first
// battle or to the main menu. The player has nothing to do here.
class C_AutoLogin : public TMK_UIComponent {
    COMPONENT(C_AutoLogin, TMK_UIComponent);
    INPUTS(SocketI_AutoLogin);
    OUTPUTS(SocketO_AutoLogin);
    FIELD(useDebug, bool);  // tells in the log when the ban check fails

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    void GetAccountAsync();
    LoginStep Step() const { return step; }
    void TutorialPlay();  // for a button of the screen: reports how far it has come

private:
    void OnCheckBan(Ref<APICheckBanResponseData> answer);
    void OnCheckBanError(std::exception_ptr failure);
    void OnGetAccountAsyncSuccess(Response<GetAccountResponseData> response);
    void OnGetAccountAsyncError(Text failure);
    void ReDownload();
    void TurnBack();
    void UpdateRegion();
    void ChangeLayer(const AccountInfo& account);
    void toBattle(ModeType mode);
    void quitAfter(const Text& message);

    static void TutorialPlayCall(int Step);

    LoginStep step = LoginStep::Made;
    int reDownload = 10;  // times that the account may still be asked for again
};

}
