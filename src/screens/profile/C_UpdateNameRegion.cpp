/*
 * Prices, confirms and sends changes to the nickname, region, avatar and border of an existing
 * account. The last fetched account, null until the first answer arrives, decides both what counts
 * as new and what a change costs. Names and regions pass through a confirmation popup before they
 * are sent, while a picked picture is sent directly. Both ways meet in one request, and its
 * success fetches the account again, which refreshes the widgets and the prices.
 */
#include "screens/profile/C_UpdateNameRegion.h"
#include "assets/AssetsManager.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "net/SignalRManager.h"
#include "net/api/Orders.h"
#include "screens/profile/name/NicknameRules.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Features.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/ServerRequest.h"

namespace game {

REGISTER_COMPONENT(C_UpdateNameRegion);

void C_UpdateNameRegion::OnComponentAwake() {
    NameScreen::OnComponentAwake();
    Text region = player().Region;  // the picker shows it before the account is here
    DisplayRegion(region, FlagOf(region));
}

void C_UpdateNameRegion::SocketLink() {
    NameScreen::SocketLink();
    SocketO->DisplayBorder->Register({this, &C_UpdateNameRegion::DisplayBorder});
    // An order without an answer may have used up a free change.
    SocketO->OnAccountDataChange->Register(
        [this](auto&&) { TimeManager::ExecuteOnMainThread({this, &C_UpdateNameRegion::ShowPrices}); });
}

void C_UpdateNameRegion::OnComponentCreate() {
    NameScreen::OnComponentCreate();
    GetAccountInfo();
    // BackButton is optional and may be null, hence the test inside the loop.
    for (auto& button : {BackButton, CloseButton})
        if (button) button->onClick.add({SocketO->RequestHide_UpdateNameRegion, &TED_VoidMessage<>::Publish});
    ChangeNameButton->onClick.add([this] { Ask(Name); });
    ChangeRegionButton->onClick.add([this] { Ask(Region); });
    ChangeAvatarButton->onClick.add([this] { Ask(Avatar); });
    OpenRegionListButton->onClick.add([this] { Open(true); });
    OpenAvatarListButton->onClick.add([this] { Open(false); });
}

void C_UpdateNameRegion::Open(bool regions) {
    RegionListPanel->setActive(regions);
    AvatarListPanel->setActive(!regions);
}

// ---- the account

void C_UpdateNameRegion::GetAccountInfo() {
    startFuture([request = SocketI->GetAccount] {
        return ask(request);
    })->onSuccess([self = Ref(this)](Response<GetAccountResponseData> answer) {
        // If any part of the answer is missing, the previous account and everything on show stay
        // as they were.
        if (!self || !answer || !answer->Data || !answer->Data->AccountInfo) return;
        self->newAccount = answer->Data->AccountInfo;
        self->ShowAccount();
    });
}

void C_UpdateNameRegion::ShowAccount() {
    auto& account = *newAccount;
    Nickname->setText(account.NickName);
    NameChanged(account.NickName);  // a refusal of the same name is settled
    MyRegion->setPicture(FlagOf(account.Region));
    DisplayRegion(account.Region, FlagOf(account.Region));

    // Puts the choice back to the avatar the account has, so Ask(Avatar) finds nothing new until
    // another one is picked. The button stays hidden until DisplayAvatar shows it again.
    SelectAvatarId = account.AvatartId;
    ChangeAvatarButton->object()->setActive(false);
    if (auto assets = AssetsManager::Instance()) {
        AvatarImg->setPicture(assets->GetSpriteAvatarById(account.AvatartId));
        // A BorderId of 0 means no border, and null clears the picture.
        BorderImg->setPicture(account.BorderId ? assets->GetSpriteAvatarById(account.BorderId) : nullptr);
    }
    ShowPrices();
}

void C_UpdateNameRegion::ShowPrices() {
    // The socket can report an account change before the first fetch has succeeded, and PriceOf
    // dereferences newAccount.
    if (!newAccount) return;
    for (auto [label, kind] :
         {std::pair{goldChnageName, Name}, {goldChangeRegion, Region}, {goldChangeAvatar, Avatar}})
        label->setText(ToText(PriceOf(kind)));
}

int C_UpdateNameRegion::PriceOf(Kind kind) const {
    // UpdateNameRegion holds the free changes left, indexed by Kind. With 2 left for Region the
    // price is 0; with 0 left it is whatever LaterPriceOf(Region) returns.
    return at(newAccount->UpdateNameRegion, kind) >= 1 ? 0 : LaterPriceOf(kind);  // a free one is left
}

int C_UpdateNameRegion::LaterPriceOf(Kind kind) {
    // Indexed by Kind: Name reads entry 0 of E_LUpdateNameRegion, Region entry 1 and Avatar entry
    // 4. A new Kind needs its own entry here.
    static constexpr int place[]{0, 1, 4};  // of the kind's price
    auto features = ConfigDataHelper::GetFeatureConfig();
    // Without a feature config the price is 0, and Ask then words the question as for a free
    // change.
    return features ? at(features->E_LUpdateNameRegion, place[kind]) : 0;
}

// ---- what is chosen

void C_UpdateNameRegion::DisplayRegion(Text region, Ref<Sprite> flag) {
    NameScreen::DisplayRegion(region, flag);
    SelectedRegionText->setText(UITextContent::GetI2(region));
}

void C_UpdateNameRegion::DisplayAvatar(int id, Ref<Sprite> picture) {
    SelectAvatarId = id;
    AvatarImg->setPicture(picture);
    ChangeAvatarButton->object()->setActive(true);  // tries again what could not be saved
    // Sends the avatar alone, without a question: empty texts and a border of -1 mean unchanged.
    Update("", "", id, -1);
}

void C_UpdateNameRegion::DisplayBorder(int id, Ref<Sprite> picture) {
    BorderImg->setPicture(picture);
    Update("", "", -1, id);
}

// ---- questions

void C_UpdateNameRegion::Ask(Kind kind) {
    struct Question {
        Phrase nothingNew, paid, free;
        void (C_UpdateNameRegion::*change)();
    };
    using C = C_UpdateNameRegion;
    namespace P = PopupContent;
    // The rows must keep the order of Kind, because questions[kind] picks one; isNew below relies
    // on the same order. The avatar row has the same phrase for paid and free.
    static constexpr Question questions[]{
        {P::edit_profile_none_name, P::change_name_with_gold, P::change_name_with_gold_first, &C::UpdateName},
        {P::edit_profile_none_region, P::change_region_with_gold, P::change_region_with_gold_first,
         &C::UpdateRegion},
        {P::edit_profile_none_avatar, P::change_avatar_with_gold, P::change_avatar_with_gold,
         &C::UpdateAvatar}};

    if (!newAccount) return SocketO->ShowPopupOk->Publish(PopupContent::contact_us());
    // An empty SelectedRegionName means no region has been chosen and never counts as new.
    bool isNew[]{Nickname->text() != newAccount->NickName,
                 !SelectedRegionName.isEmpty() && SelectedRegionName != newAccount->Region,
                 SelectAvatarId != newAccount->AvatartId};
    auto& question = questions[kind];
    if (!isNew[kind]) return SocketO->ShowPopupOk->Publish(question.nothingNew());
    int price = PriceOf(kind);
    // Both prices go into either phrase, so the free one can also name the later cost. If a change
    // costs 50 later, a free one formats with 0 and 50, a paid one with 50 and 50.
    Text text = Format((price ? question.paid : question.free)(), price, LaterPriceOf(kind));
    // The price is copied into the action, so it stays the one the question named even if the
    // account is fetched again before the player confirms. The local pressed must live until
    // change() has returned.
    auto change = [price, change = Action<void()>(this, question.change)] {
        const api::Pressed pressed({price});
        change();
    };
    SocketO->ShowPopupConfirmContentAction->Publish(text, change, nullptr);
}

void C_UpdateNameRegion::UpdateName() {
    Text name = NicknameRules::Cleaned(Nickname->text());
    // RefusesName stops a bad name before any request goes out. The account's own avatar and
    // border ids go along, so a picture that is picked but not yet saved is not sent with the
    // name.
    if (!RefusesName(name)) Update(name, "", newAccount->AvatartId, newAccount->BorderId);
}
void C_UpdateNameRegion::UpdateRegion() {
    Update("", SelectedRegionName, newAccount->AvatartId, newAccount->BorderId);
}
void C_UpdateNameRegion::UpdateAvatar() { Update("", "", SelectAvatarId, -1); }

// ---- changes. What stays is sent empty, or as -1.

void C_UpdateNameRegion::Update(Text name, Text region, int avatar, int border) {
    auto request = make<UpdateNicknameAndRegionRequestData>();
    request->Nickname = name;
    request->Region = region;
    request->AvatarId = avatar;
    request->BorderId = border;
    // A new name is checked first, and a failed check is returned as the answer: the change with
    // gold is then never requested, and the check's ReturnCode reaches the handlers below.
    // Requests without a name skip the check.
    askServer(this,
              [messages = SocketI, request] {
                  if (!request->Nickname.isEmpty())
                      if (auto checked = ask(messages->CheckNickname, request->Nickname); !isOk(checked))
                          return checked;
                  return ask(messages->UpdateNickNameAndRegionWithGold, request);
              })
        ->then([this, isRegion = !region.isEmpty()] {
            // Only a changed region concerns the hub, which may not exist.
            if (auto* hub = SignalRManager::Instance(); hub && isRegion) hub->UpdateRegion();
            // Brings the free changes left up to date, and with them the prices; ShowAccount also
            // hides the avatar button again.
            GetAccountInfo();
        })
        ->on(ReturnCode::AlreadyExisted, [this] { Refuse(PopupContent::name_already_existed); })
        ->on(ReturnCode::InvalidNickname, [this] { Refuse(PopupContent::name_invalid); });
}

}
