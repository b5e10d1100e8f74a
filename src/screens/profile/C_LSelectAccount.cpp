/*
 * Fetches the accounts of this DeviceId, lists them as rows, and sends the id of the picked row
 * back with the same DeviceId; an error in either request ends in Close.
 */
#include "screens/profile/C_LSelectAccount.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/thread/Future.h"
#include "state/Config.h"

namespace game {

REGISTER_COMPONENT(C_LSelectAccount);

void C_LSelectAccount::OnComponentCreate() {
    auto request = make<GetAccountRequestData>();
    request->DeviceId = Config::DeviceID;
    startFuture([messages = SocketI, request] { return ask(messages->GetAccounts, request); })
        ->onSuccess({this, &C_LSelectAccount::OnAccountsSuccess})
        ->onError({this, &C_LSelectAccount::Close});
}

void C_LSelectAccount::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LSelectAccount::OnAccountsSuccess(Response<GetAccountsResponseData> answer) {
    // With fewer than two accounts there is nothing to choose, so the screen closes without
    // building a row.
    if (!answer || !answer->Data || count(answer->Data->UserInfos) < 2) return Close();
    AccNumberItem::ShowAll(users, answer->Data->UserInfos, {this, &C_LSelectAccount::SelectAccount});
}

void C_LSelectAccount::SelectAccount(Text id) {
    auto request = make<SelectAccountRequestData>();
    request->AccountId = id;
    request->DeviceId = Config::DeviceID;
    startFuture([messages = SocketI, request] { return ask(messages->SelectAccount, request); })
        ->onSuccess({this, &C_LSelectAccount::OnSelected})
        ->onError({this, &C_LSelectAccount::Close});
}

void C_LSelectAccount::OnSelected(Response<SelectAccountResponseData> answer) {
    const Action<void()> close{this, &C_LSelectAccount::Close};
    Text why = answer ? AccNumberItem::WhyRefused(answer->ReturnCode) : nullptr;
    // A missing answer leaves why null and closes at once. A refusal passes close for both popup
    // callbacks, so this screen stays behind the popup until one of them runs.
    why ? SocketO->ShowPopupOkAction->Publish(why, close, close) : close();
}

}
