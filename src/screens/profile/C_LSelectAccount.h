#pragma once
#include "framework/entity/Entity.h"
#include "widgets/AccNumberItem.h"
#include "wiring/holders/ProfileHolders.h"

namespace game {

// During the start, on a device that has played several accounts: with which one to go on. The screen closes
// as soon as that is clear, and after every failure: then the server decides. The player hears when his
// choice cannot be played.
class C_LSelectAccount : public TMK_UIComponent {
    COMPONENT(C_LSelectAccount, TMK_UIComponent);
    INPUTS(SocketI_LSelectAccount);
    OUTPUTS(SocketO_LSelectAccount);
    FIELD(users, List<Ref<AccNumberItem>>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

private:
    void OnAccountsSuccess(Response<GetAccountsResponseData> answer);
    void SelectAccount(Text id);
    void OnSelected(Response<SelectAccountResponseData> answer);
    void Close() { tell(SocketO->HideThis); }
};

}
