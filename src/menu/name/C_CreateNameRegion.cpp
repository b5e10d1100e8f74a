/*
 * Lets the player settle a nickname, a region and an avatar, and registers them with the server.
 * The regions are read on awakening into two parallel lists, which the picker fetches through the
 * registered getters; its choices come back through DisplayRegion and DisplayAvatar. The create
 * button checks the name here and then sends Register to a worker. Its code returns to Registered,
 * which either refuses with a reason or goes on to the tutorial battle or the main menu. The
 * loading screen is shown before the worker starts and hidden on success and on error alike.
 */
#include "menu/name/C_CreateNameRegion.h"
#include "account/ExtendedPlayerData.h"
#include "config/Config.h"
#include "config/model/Account.h"
#include "config/model/Connection.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/queries/Connection.h"
#include "engine/device/PlayerNames.h"
#include "engine/thread/Future.h"
#include "menu/name/NicknameRules.h"
#include "startup/AssetsManager.h"
#include "startup/FirstBattle.h"
#include "text/Format.h"
#include "text/PopupTexts.h"

namespace game {

REGISTER_COMPONENT(C_CreateNameRegion);

void C_CreateNameRegion::OnComponentAwake() {
    ShowHint(false);
    ReadRegions();  // the picker asks for them as soon as it is created
}

void C_CreateNameRegion::SocketLink() {
    auto& o = *SocketO;
    using C = C_CreateNameRegion;
    o.CurrentName->Register({this, &C::GetCurrentName});
    o.ListName->Register({this, &C::GetRegionNames});
    o.ListSprite->Register({this, &C::GetRegionSprites});
    o.RegionAmount->Register({this, &C::GetRegionAmount});
    o.DisplayRegion->Register({this, &C::DisplayRegion});
    o.DisplayAvatar->Register({this, &C::DisplayAvatar});
}

void C_CreateNameRegion::OnComponentCreate() {
    // The limit and the listeners come before the first random name, so that a change it raises
    // already reaches NameChanged.
    Nickname->setLimit(NicknameRules::Longest);
    Nickname->onChange.add({this, &C_CreateNameRegion::NameChanged});
    RandomNameButton->onClick.add({this, &C_CreateNameRegion::RandomName});
    CreateButton->onClick.add({this, &C_CreateNameRegion::CreateNameRegion});
    RandomName();
}

void C_CreateNameRegion::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- region

void C_CreateNameRegion::ReadRegions() {
    auto connection = ConfigDataHelper::GetAPIConnectionConfig();
    auto assets = AssetsManager::Instance();
    // Without a configuration both lists stay empty and no region is selected, so CreateNameRegion
    // refuses.
    if (!connection || !connection->ListRegion) return;
    for (auto& region : connection->ListRegion) {
        nameList.add(region->Name);
        // A missing flag is added as null rather than skipped: name and flag of a region must
        // share one index.
        spriteList.add(assets ? assets->GetSpriteFlagByName(region->Name) : nullptr);
        // This region is selected beforehand if it is listed. Otherwise nothing is selected until
        // the player picks one.
        if (region->Name == "United States") DisplayRegion(region->Name, spriteList[spriteList.size() - 1]);
    }
}

void C_CreateNameRegion::DisplayRegion(Text region, Ref<Sprite> flag) {
    SelectedRegionName = region;
    SelectedRegionImage->setPicture(flag);
}

// ---- name

void C_CreateNameRegion::OnComponentUpdate() {
    Text cleaned = NicknameRules::Cleaned(Nickname->text());
    // The text is written back only when cleaning changed it, so a good name is not set anew on
    // each update.
    if (cleaned != Nickname->text()) Nickname->setText(cleaned);
}

void C_CreateNameRegion::RandomName() { Nickname->setText(randomPlayerName()); }

void C_CreateNameRegion::NameChanged(Text name) {
    // Any edit takes back the last refusal and brings the rules into view again.
    ShowHint(false);
    if (plateTxt) plateTxt->setText(name);
    if (countTxt) countTxt->setText(Format("{0} / {1}", int(name.size()), NicknameRules::Longest));
}

void C_CreateNameRegion::Refuse(const Phrase& reason) {
    Hint->setText(reason());
    ShowHint(true);
    SocketO->ShowPopupOk->Publish(reason());
}

void C_CreateNameRegion::ShowHint(bool visible) {
    Hint->object()->setActive(visible);
    if (rulesTxt) rulesTxt->setActive(!visible);
}

// ---- registration

void C_CreateNameRegion::CreateNameRegion() {
    // Cleaned once more, since a click can come before the next update has done it.
    Text name = NicknameRules::Cleaned(Nickname->text());
    if (name.isEmpty() || SelectedRegionName.isEmpty()) return Refuse(PopupContent::name_empty);
    if (!NicknameRules::IsGood(name)) return Refuse(PopupContent::name_invalid);
    SocketO->ShowLoading->Publish();
    // Name, region and avatar are copied, so later edits on the screen do not alter what is being
    // sent. The reference to itself keeps the component in existence while the worker uses it.
    startFuture([self = Ref(this), name, region = SelectedRegionName, avatar = SelectAvatarId] {
        return self->Register(name, region, avatar);
    })
        ->onSuccess({this, &C_CreateNameRegion::Registered})
        ->onError({this, &C_CreateNameRegion::NotRegistered});
}

ReturnCode C_CreateNameRegion::Register(const Text& name, const Text& region, int avatar) {
    auto codeOf = [](const Response<Record>& answer) {
        // No answer at all counts as a server error, so the steps below have a single kind of
        // result to test.
        return answer ? answer->ReturnCode : ReturnCode::InternalServerError;
    };
    auto messages = SocketI;  // the screen may close during a call
    ReturnCode code = codeOf(ask(messages->CheckNickname, name));
    // A nickname that fails the check ends it here, before anything on the server is changed.
    if (code != ReturnCode::OK) return code;
    code = codeOf(ask(messages->UpdateNickNameAndRegion, name, region, avatar));
    auto answer = ask(messages->GetAccount);
    // The code returned is that of the update. If the account cannot be read afterwards, a
    // successful registration still counts as one.
    if (code != ReturnCode::OK || !answer || !answer->Data || !answer->Data->AccountInfo) return code;
    // The account cache's own record: every screen sees the new values.
    auto& account = *answer->Data->AccountInfo;
    account.NickName = name;
    account.Region = region;
    account.AvatartId = avatar;
    return code;
}

void C_CreateNameRegion::Registered(ReturnCode code) {
    // The loading screen goes first, ahead of a popup or the next screen.
    SocketO->HideLoading->Publish();
    if (code == ReturnCode::OK) LoadTutorial();
    if (code == ReturnCode::AlreadyExisted) Refuse(PopupContent::name_already_existed);
    if (code == ReturnCode::InvalidNickname) Refuse(PopupContent::name_invalid);
}

void C_CreateNameRegion::LoadTutorial() {
    // Step 0 means that the tutorial has not been started; any other step leads to the main menu.
    bool toBattle = Config::PlayerData->TutStep == 0;
    try {
        if (toBattle)
            FirstBattle::Choose(ModeType::Tutorial, object()->siblingIndex(),
                                SocketI->GetAccount->Call()->Data);
    } catch (const Fault&) {
        // If the battle cannot be prepared, the player lands in the main menu instead of being
        // held here.
        toBattle = false;
    }
    if (toBattle)
        SocketO->RequestShow_ShowLoadingMap->Publish();
    else
        SocketO->RequestShow_MainMenu->Publish();
    // This screen is hidden after the next one has been requested, whichever it is.
    SocketO->RequestHide_UpdateNameRegion->Publish();
}

}
