/*
 * Registers the nickname and region of a new player, then leads on to the tutorial battle or the
 * main menu. A random name fills the field at the start, and one region is preselected if the list
 * has it. The button and submitting the field take the same path: local checks first, then the
 * server calls on a worker, and the next screen only after they succeed.
 */
#include "screens/profile/name/C_CreateNameRegion.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/device/PlayerNames.h"
#include "screens/profile/name/NicknameRules.h"
#include "state/ExtendedPlayerData.h"
#include "state/FirstBattle.h"
#include "text/PopupTexts.h"
#include "widgets/ServerRequest.h"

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
    Nickname->onSubmit.add({this, &C_CreateNameRegion::CreateNameRegion});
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
    if (SelectedRegionName.isEmpty()) return Refuse(PopupContent::name_empty);
    if (RefusesName(name)) return;
    // Name, region and avatar are captured by value, so edits made while the worker runs do not
    // alter what is registered.
    askServer(this, [messages = SocketI, name, region = SelectedRegionName,
                     avatar = SelectAvatarId] { return Register(*messages, name, region, avatar); })
        ->then({this, &C_CreateNameRegion::LoadTutorial})
        ->on(ReturnCode::AlreadyExisted, [this] { Refuse(PopupContent::name_already_existed); })
        ->on(ReturnCode::InvalidNickname, [this] { Refuse(PopupContent::name_invalid); });
}

Response<Record> C_CreateNameRegion::Register(SocketI_CreateNameRegion& messages, const Text& name,
                                              const Text& region, int avatar) {
    // A failed check is returned before anything is updated, and its code selects the refusal
    // shown.
    if (auto checked = ask(messages.CheckNickname, name); !isOk(checked)) return checked;
    auto updated = ask(messages.UpdateNickNameAndRegion, name, region, avatar);
    auto answer = ask(messages.GetAccount);
    // Returns the result of the update in every case, so a failed account fetch does not turn a
    // successful registration into an error; only the cached record is then left unchanged.
    if (!isOk(updated) || !answer || !answer->Data || !answer->Data->AccountInfo) return updated;
    // The account cache's own record: every screen sees the new values.
    auto& account = *answer->Data->AccountInfo;
    account.NickName = name;
    account.Region = region;
    account.AvatartId = player().AvatarId = avatar;
    return updated;
}

void C_CreateNameRegion::LoadTutorial() {
    // Only a TutStep of 0 leads to the battle.
    bool toBattle = player().TutStep == 0;
    try {
        if (toBattle)
            FirstBattle::Choose(ModeType::Tutorial, object()->siblingIndex(),
                                SocketI->GetAccount->Call()->Data);
    } catch (const Fault&) {
        // If the battle cannot be prepared, the player goes to the main menu instead of being
        // stuck here.
        toBattle = false;
    }
    if (toBattle)
        SocketO->RequestShow_ShowLoadingMap->Publish();
    else
        SocketO->RequestShow_MainMenu->Publish();
    SocketO->RequestHide_UpdateNameRegion->Publish();
}

}
