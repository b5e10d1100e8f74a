#include "screens/profile/name/C_CreateNameRegion.h"
#include "battle/session/FirstBattle.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/device/PlayerNames.h"
#include "engine/thread/Future.h"
#include "screens/profile/name/NicknameRules.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_CreateNameRegion);

void C_CreateNameRegion::OnComponentAwake() {
    NameScreen::OnComponentAwake();
    constexpr const char* First = "United States";
    if (nameList.contains(First)) DisplayRegion(First, FlagOf(First));
}

void C_CreateNameRegion::OnComponentCreate() {
    NameScreen::OnComponentCreate();
    RandomNameButton->onClick.add({this, &C_CreateNameRegion::RandomName});
    CreateButton->onClick.add({this, &C_CreateNameRegion::CreateNameRegion});
    RandomName();
}

void C_CreateNameRegion::RandomName() { Nickname->setText(randomPlayerName()); }

void C_CreateNameRegion::NameChanged(Text name) {
    NameScreen::NameChanged(name);
    if (plateTxt) plateTxt->setText(name);
}

// ---- registration

void C_CreateNameRegion::CreateNameRegion() {
    Text name = NicknameRules::Cleaned(Nickname->text());
    if (name.isEmpty() || SelectedRegionName.isEmpty()) return Refuse(PopupContent::name_empty);
    if (!NicknameRules::IsGood(name)) return Refuse(PopupContent::name_invalid);
    SocketO->ShowLoading->Publish();
    startFuture([self = Ref(this), name, region = SelectedRegionName, avatar = SelectAvatarId] {
        return self->Register(name, region, avatar);
    })
        ->onSuccess({this, &C_CreateNameRegion::Registered})
        ->onError({this, &C_CreateNameRegion::NotRegistered});
}

ReturnCode C_CreateNameRegion::Register(const Text& name, const Text& region, int avatar) {
    auto messages = SocketI;  // the screen may close during a call
    ReturnCode code = CodeOf(ask(messages->CheckNickname, name));
    if (code != ReturnCode::OK) return code;
    code = CodeOf(ask(messages->UpdateNickNameAndRegion, name, region, avatar));
    auto answer = ask(messages->GetAccount);
    if (code != ReturnCode::OK || !answer || !answer->Data || !answer->Data->AccountInfo) return code;
    // The account cache's own record: every screen sees the new values.
    auto& account = *answer->Data->AccountInfo;
    account.NickName = name;
    account.Region = region;
    account.AvatartId = avatar;
    return code;
}

void C_CreateNameRegion::Registered(ReturnCode code) {
    SocketO->HideLoading->Publish();
    if (code == ReturnCode::OK) LoadTutorial();
    if (code == ReturnCode::AlreadyExisted) Refuse(PopupContent::name_already_existed);
    if (code == ReturnCode::InvalidNickname) Refuse(PopupContent::name_invalid);
}

void C_CreateNameRegion::LoadTutorial() {
    bool toBattle = Config::PlayerData->TutStep == 0;
    try {
        if (toBattle)
            FirstBattle::Choose(ModeType::Tutorial, object()->siblingIndex(),
                                SocketI->GetAccount->Call()->Data);
    } catch (const Fault&) {
        toBattle = false;
    }
    if (toBattle)
        SocketO->RequestShow_ShowLoadingMap->Publish();
    else
        SocketO->RequestShow_MainMenu->Publish();
    SocketO->RequestHide_UpdateNameRegion->Publish();
}

}
