#pragma once
#include "framework/entity/Entity.h"
#include "ui/wiring/holders/StartUpHolders.h"

namespace game {

struct AccountInfo;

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

    int reDownload = 10;  // times that the account may still be asked for again
};

}
