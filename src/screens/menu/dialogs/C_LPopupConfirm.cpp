/*
 * Fills one popup with whichever question or error was raised and ties its buttons to the answer.
 * A message on SocketO reaches a handler, which usually goes through Ask for the layout, the texts
 * and the OK action; RequestLoadAccount sets up a layout of its own. The questions share labels
 * and buttons, so a handler lets Ask reset them first and only then changes captions, visibility
 * or the Cancel and Close bindings. Answers that lead to a battle pass through package checks,
 * which may open downloads, before matchmaking is shown.
 */
#include "screens/menu/dialogs/C_LPopupConfirm.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "engine/assets/Assets.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/PackageCheck.h"
#include "state/queries/Connection.h"
#include "state/queries/Loading.h"
#include "text/ArsenalTexts.h"
#include "text/Casing.h"
#include "text/PopupTexts.h"
#include "widgets/Question.h"

namespace game {

REGISTER_COMPONENT(C_LPopupConfirm, OPERATION(LoadOldAccountFB), OPERATION(ChooseAnotherAccountHandle));

void C_LPopupConfirm::SocketLink() {
    auto& o = *SocketO;
    using C = C_LPopupConfirm;
    // These kinds arrive with a null action, so what OK does has to come from their row in the
    // table alone.
    for (auto& [kind, message] : PlainQuestions) (o.*message)->Register([this, kind] { Ask(kind, nullptr); });
    o.UpdateContentAction->Register({this, &C::UpdateContentAction});
    o.UpdateContentIsAction->Register({this, &C::UpdateContentIsAction});
    o.QuitBattle->Register({this, &C::QuitBattle});
    o.ShowLanguage->Register({this, &C::ShowLanguage});
    o.ResetPve->Register({this, &C::ResetPve});
    o.ShowArsenalPopup->Register({this, &C::ShowArsenalPopup});
    o.GoToMail->Register({this, &C::GoToMail});
    o.JoinBattle->Register({this, &C::JoinBattle});
    o.ItemLocked->Register({this, &C::ItemLocked});
    o.UpdateGameVersion->Register({this, &C::UpdateGameVersion});
    o.DownloadMetaData->Register({this, &C::DownloadMetaData});
    o.NetworkError->Register({this, &C::NetworkError});
    o.SomneError->Register({this, &C::SomneError});
    o.LogginFB->Register({this, &C::LogginFB});
    o.LogginGG->Register({this, &C::LogginGG});
    o.LogginGC->Register({this, &C::LogginGC});
    o.SwitchAccountPopup->Register({this, &C::SwitchAccountPopup});
    o.SwitchAnotherAccountHandler->Register({this, &C::SwitchAnotherAccountHandler});
    o.RequestLoadAccount->Register({this, &C::RequestLoadAccount});
    o.Close->Register({this, &C::Close});
    // Ask is overloaded, and the spelled-out Action type is what picks the overload that takes a
    // kind.
    o.Ask->Register(Action<void(PopupConfirmEnum, Action<void()>)>(this, &C::Ask));
    BindCancel();  // some kinds ask nothing
}

void C_LPopupConfirm::OnComponentDestroy() {
    for (auto& button : {btn_Close, btn_Cancel, btn_Ok, btn_LoadAccount, btn_ChooseAccount})
        if (button) button->onClick.removeAll();
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- what all questions share

static void bind(const Ref<Button>& button, Action<void()> onClick) {
    // Listeners are replaced, not added to. Otherwise one press would also run the answers of
    // earlier questions. Buttons that the popup lacks are skipped.
    if (!button) return;
    button->onClick.removeAll();
    button->onClick.add(std::move(onClick));
}
static void show(const Ref<Component>& widget, bool visible) {
    if (widget) widget->object()->setActive(visible);
}

void C_LPopupConfirm::BindCancel() {
    for (auto& button : {btn_Close, btn_Cancel}) bind(button, {this, &C_LPopupConfirm::CancelButtonClicked});
}

// An earlier question may have left another layout.
void C_LPopupConfirm::Show(Layout layout) {
    // The list is indexed by Layout: entry 0 holds the buttons of a question, entry 1 those of an
    // account. The order in the scene has to match the enum.
    for (int i = 0; i < Panel.size(); ++i) Panel[i]->setActive(i == layout);
    show(btn_Cancel, true);
    show(toggle_Ignore, false);
}

void C_LPopupConfirm::Ask(const char* icon, const Text& title, const Text& content) {
    Show(Question);
    if (sign) sign->setText(Text("<icon=") + icon + ">");
    txt_Label->setText(title);
    txt_Content->setText(content);
    txt_Cancel->setText(ButtonContent::Cancel());
    BindCancel();  // an error's quits the game
}
// Callers that want another caption, or another answer on Cancel or Close, must set it after this
// call, because it writes all of them anew.
void C_LPopupConfirm::Ask(const char* icon, const Text& title, const Text& content, Action<void()> ok) {
    static constexpr Phrase Ok{"OK", Case::Guarded, "OK"};
    Ask(icon, title, content);
    txt_Ok->setText(Ok());
    bind(btn_Ok, std::move(ok));
}

// Clicking the button runs whatever the current question bound to it. For an error that hides the
// popup and tries again, while for a plain question it cancels.
void C_LPopupConfirm::Close() {
    if (btn_Close) btn_Close->click();
}
void C_LPopupConfirm::CancelButtonClicked() {
    Hide();
    tell(SocketO->Cancel);
}

static void restartMenus() { Assets::get().loadScene("scene_Feature"); }

// The questions whose words and answers never change. The raiser's own action is given to OK.
void C_LPopupConfirm::Ask(PopupConfirmEnum kind, Action<void()> action) {
    using enum PopupConfirmEnum;
    using P = C_LPopupConfirm;
    using Given = const Action<void()>&;
    // Closes hides the popup after the row's function has run. Stays leaves that to the function,
    // or leaves the popup open.
    enum Popup : bool { Closes, Stays };
    // The functions capture nothing, which lets them sit in a constexpr table as plain pointers.
    // The popup and the raiser's action are therefore handed in as arguments.
    static constexpr struct Row {
        PopupConfirmEnum kind;
        const char* icon;
        Phrase title, content;
        Popup then;
        void (*ok)(P& popup, Given action);
    } questions[]{
        {MoreGold, "coin", PopupLabel::ShopAlert, PopupContent::GetMoreGold, Closes,
         [](P& p, Given) { p.BuyGold(); }},
        {MoreCash, "cash-multiple", PopupLabel::ShopAlert, PopupContent::GetMoreCash, Closes,
         [](P& p, Given) { p.GoToShop(ShopTab::Tabs::Cash); }},
        {MoreLevel, "star", PopupLabel::ShopAlert, PopupContent::GetMoreLevel, Closes,
         [](P& p, Given) { p.GoToShop(ShopTab::Tabs::Exp); }},
        {CashShop, "cart", PopupLabel::QuestAlert, PopupContent::GoToCashShop, Closes,
         [](P& p, Given) { p.GoToShop(ShopTab::Tabs::Gold); }},
        {GearShop_Sniper, "crosshairs-gps", PopupLabel::ArsenalAlert, PopupContent::GoToArsenal, Closes,
         [](P& p, Given) { p.GoToArsenal(ArsenalTab::Sniper); }},
        {GearShop_Grenade, "crosshairs-gps", PopupLabel::ArsenalAlert, PopupContent::GoToArsenal, Closes,
         [](P& p, Given) { p.GoToArsenal(ArsenalTab::Grenade); }},
        {GearShop_Rocket, "crosshairs-gps", PopupLabel::ArsenalAlert, PopupContent::GoToArsenal, Closes,
         [](P& p, Given) { p.GoToArsenal(ArsenalTab::Rocket); }},
        {GearShop_Armor, "crosshairs-gps", PopupLabel::ArsenalAlert, PopupContent::GoToArsenal, Closes,
         [](P& p, Given) { p.GoToArsenal(ArsenalTab::Armor); }},
        {GearShop_Booster, "crosshairs-gps", PopupLabel::ArsenalAlert, PopupContent::GoToArsenal, Closes,
         [](P& p, Given) { p.GoToArsenal(ArsenalTab::Booster); }},
        {UpgradeWeapon, "wrench", PopupLabel::PopupAlert, PopupContent::GoToAccessories, Closes,
         [](P& p, Given) { p.SocketO->ShowArsenal->Publish(Config::ItemID); }},
        {UpgradeArmor, "shield", PopupLabel::PopupAlert, PopupContent::GoToArmor, Closes,
         [](P& p, Given) { p.SocketO->ShowArsenalShieldWithID->Publish(Config::ItemID); }},
        {GoToMail, "email-open", PopupLabel::NOTIFICATION, PopupContent::BuySuccess, Closes,
         [](P& p, Given) { p.SocketO->ShowMail->Publish(3); }},  // its tab of purchases
        {LogginFacebook, "account-circle", PopupLabel::FacebookAlert, PopupContent::LinkFacebook, Stays,
         [](P& p, Given) { p.SocketO->RequestLogginFB->Call(); }},
        {LogginGoogle, "account-circle", PopupLabel::GoogleAlert, PopupContent::LinkGoogle, Closes,
         [](P& p, Given) { p.SocketO->LinkGoogle->Call(false); }},
        {LogginGameCenter, "account-circle", PopupLabel::GameCenterAlert, PopupContent::LinkGameCenter,
         Closes, [](P& p, Given) { p.SocketO->LinkGameCenter->Call(false); }},
        {SignOut, "logout", PopupLabel::Alert, Phrase{"sign_out_confirm"}, Closes, [](P&, Given) {}},
        {QuitGame, "exit-to-app", PopupLabel::Alert, PopupContent::QuitGame, Stays,
         [](P&, Given) { quitProgram(); }},
        {ChangeLanguage, "translate", PopupLabel::PopupAlert, PopupContent::LanguageChanged, Stays,
         [](P&, Given action) {
             // The raiser's action has to run before the reload, so that the menus come up with
             // its effect in place.
             action();
             restartMenus();
         }},
        {ResetPve, "delete-forever", PopupLabel::PopupAlert, PopupContent::ResetPve, Stays,
         [](P& p, Given action) {
             // Hiding comes first here, unlike in rows marked Closes, so no hide follows that
             // could close a popup the action opens.
             p.Hide();
             action();
         }},
    };
    // The first row with this kind counts. An unknown kind returns before a label or button is
    // touched, so the previous question stays as it was.
    auto* question = std::ranges::find(questions, kind, &Row::kind);
    if (question == std::end(questions)) return;
    // The lambda outlives this call but may keep the row's pointer, since the table is static. The
    // action is copied into it.
    Ask(question->icon, question->title(), question->content(), [this, question, action] {
        question->ok(*this, action);
        if (question->then == Closes) Hide();
    });
}

// ---- questions of the player

void C_LPopupConfirm::UpdateContentAction(Text content, Action<void()> ok, Action<void()> cancel) {
    // Wraps an action so that the popup hides once it has run. OK and Cancel get one each, and
    // Close answers like Cancel.
    auto answer = [this](Action<void()> action) {
        return [this, action] {
            action();
            Hide();
        };
    };
    Ask("help", PopupLabel::PopupAlert(), content, answer(ok));
    // Ask has just bound both buttons to the plain cancel, so these bindings have to follow it.
    bind(btn_Cancel, answer(cancel));
    bind(btn_Close, answer(cancel));
}

void C_LPopupConfirm::UpdateContentIsAction(Text content, Action<void(bool)> ok, Action<void(bool)> cancel) {
    auto answer = [this](Action<void(bool)> action) {
        return [this, action] {
            // The toggle is read at the press, not when the question appears, so the player's last
            // choice counts. A popup without the toggle answers false.
            action(toggle_Ignore && toggle_Ignore->isOn());
            Hide();
        };
    };
    Ask("help", PopupLabel::PopupAlert(), content, answer(ok));
    // Ask hides the toggle through Show, so it can only be made visible afterwards.
    show(toggle_Ignore, true);
    bind(btn_Cancel, answer(cancel));
    bind(btn_Close, answer(cancel));
}

// OK runs the given action and nothing else. Unlike the two questions above, the popup is not
// hidden here.
void C_LPopupConfirm::QuitBattle(Action<void()> action) {
    Ask("exit-to-app", PopupLabel::Alert(), PopupContent::QuitGameNew(), std::move(action));
}

// ---- something is lacking

void C_LPopupConfirm::BuyGold() {
    if (world().sceneName() == "scene_Feature") return GoToShop(ShopTab::Tabs::Gold);
    player().MoreGold = true;  // the menus open the shop once they are there
    restartMenus();
}
void C_LPopupConfirm::GoToArsenal(ArsenalTab tab) {
    // The item is read from Config when OK is pressed, not when the question was raised.
    SocketO->ShowArsenalWithTab->Publish(Config::ItemID, tab);
}

void C_LPopupConfirm::GoToMail() {
    Ask(PopupConfirmEnum::GoToMail, nullptr);
    // Both captions come after Ask, which has just written the standard ones.
    txt_Cancel->setText(PopupLabel::mail_later());
    txt_Ok->setText(PopupLabel::go_to_mailbox());
}

// ---- to battle

// The battle is the mission that was selected last. It is another one if the quest names one, if that mission
// is locked, or if a look at the ranked maps has chosen another map since.
void C_LPopupConfirm::JoinBattle(Action<void()> action) {
    Ask("sword", PopupLabel::QuestAlert(), PopupContent::BattleToQuest(), [this, action] {
        // Without a client only the map name and the mode are checked. With one, a locked mission
        // or a differing map also leads to a new choice: if the player's map is "a" and the
        // client's levels give "b", ChooseMission runs. An action given by the raiser replaces all
        // of this.
        auto client = GameClient::Instance();
        if (action)
            action();
        else if (player().MapName.isEmpty() || !player().IsDunecrestMode() ||
                 (client && (client->isLocked || client->GetMapNameFromFightLevels() != player().MapName)))
            GameClient::ChooseMission(player().CurrentDunecrestScore);
        GoToBattle();
    });
    txt_Content->setSmallestSize(0);
}

void C_LPopupConfirm::ItemLocked() {
    Ask("lock", PopupLabel::ItemAlert(), PopupContent::BattleToExp(), [this] {
        GameClient::ChooseMission(player().CurrentDunecrestScore);
        GoToBattle();
    });
    txt_Content->setSmallestSize(0);
}

void C_LPopupConfirm::GoToBattle() {
    // Packages are looked up by the map's name in lower case. The next step runs at once if the
    // map needs no download, otherwise it is handed to the download popup.
    CheckAssetBundle(toLower(player().MapName), {this, &C_LPopupConfirm::OnDownloadMapFinish});
}

bool C_LPopupConfirm::CheckAssetBundle(Text assetName, Action<void()> downloadFinishAction) {
    // Without a name the action is never run, so a battle without a map name goes no further.
    if (assetName.isEmpty()) return false;
    bool isDue = MapNeedsDownload(assetName, SocketI->GetFileInfos->Call());
    if (isDue)
        SocketO->ShowDownloadAssetBundle->Publish(assetName, downloadFinishAction);
    else
        downloadFinishAction();
    // True needs both: no download is due, and the manifest knows the package. For an unknown
    // package that is not due, the action has already run and the answer is still false.
    return !isDue && ConfigDataHelper::GetMetaFile(assetName);
}

// The map is here. What the player has equipped may still be missing, since its download can be left.
void C_LPopupConfirm::OnDownloadMapFinish() {
    // This step hands itself to the download as the follow-up, so each finished package leads to
    // another look. With two packages missing it asks for one, then for the other, and starts the
    // battle on the third pass.
    auto answer = SocketI->GetAccount->Call();
    auto missing = PackageMissingForBattle(player().MapName, answer ? answer->Data : nullptr,
                                           SocketI->GetFileInfos->Call());
    if (missing)
        SocketO->ShowDownloadAssetBundle->Publish(missing, {this, &C_LPopupConfirm::OnDownloadMapFinish});
    else
        StartBattle();
}

void C_LPopupConfirm::StartBattle() {
    // The player's data is refreshed before matchmaking is shown, so that it starts from the
    // current account.
    RefreshPlayer();
    SocketO->HideMainMenu->Publish();
    SocketO->HideTopbar->Publish();
    SocketO->HideQuest->Publish();
    SocketO->ShowMatchMaking->Publish();
}

void C_LPopupConfirm::RefreshPlayer() {
    try {
        player().Convert(SocketI->GetAccount->Call()->Data);
    } catch (const Fault&) {
        // The battle starts with what the player had before.
    }
}

// ---- errors

void C_LPopupConfirm::ShowError(const Text& content, Action<void()> retry) {
    // Hiding comes before the retry. A retry that fails at once can raise the error again, and a
    // later hide would close that new popup.
    auto hideAndRetry = [this, retry] {
        Hide();
        retry();
    };
    Ask("alert", ButtonContent::Error(), content, hideAndRetry);
    // An error that cannot be retried is raised with quitProgram as its retry. Comparing the two
    // recognises it, and OK then reads as quitting instead of trying again.
    bool isEnd = retry == Action<void()>(quitProgram);
    txt_Ok->setText(isEnd ? ButtonContent::QuitGame() : ButtonContent::Retry());
    txt_Cancel->setText(ButtonContent::QuitGame());
    // Cancel leaves the game, while Close does the same as OK. Both replace the plain cancel that
    // Ask has bound.
    bind(btn_Cancel, quitProgram);
    bind(btn_Close, hideAndRetry);
}

void C_LPopupConfirm::UpdateGameVersion(Action<void()> retry) {
    ShowError(PopupContent::UpdateVersionError(), std::move(retry));
}
void C_LPopupConfirm::DownloadMetaData(Action<void()> retry) {
    ShowError(PopupContent::DownloadMetaDataError(), std::move(retry));
}
void C_LPopupConfirm::NetworkError(Action<void()> retry) {
    ShowError(PopupContent::NetworkError(), std::move(retry));
}
void C_LPopupConfirm::SomneError(Text content, Action<void()> retry) {
    ShowError(content, std::move(retry));
    // Show makes Cancel visible for every question, so it is hidden last. OK and Close remain.
    show(btn_Cancel, false);
}

// ---- accounts

void C_LPopupConfirm::LinkAccount(PopupConfirmEnum kind) {
    // Set as soon as the question appears, not when OK is pressed. Linking sets 1 and switching
    // sets 2.
    Config::action = 1;
    Ask(kind, nullptr);
}

void C_LPopupConfirm::SwitchAccountPopup() {
    Config::action = 2;
    // The title is read back from the label, so it stays what the popup showed before. OK only
    // sends the request and does not hide the popup.
    Ask("account-switch", txt_Label->text(), PopupContent::SwitchAccount(),
        {SocketO->RequesrSwitchAccount, &TED_CallMessage<>::Call});
    txt_Content->setSmallestSize(0);
}

void C_LPopupConfirm::SwitchAnotherAccountHandler() {
    // Title and content are both kept from the popup's previous text; only the icon, the captions
    // and the answers change.
    Ask("account-switch", txt_Label->text(), txt_Content->text(), [] {
        Config::SetFacebookID("", "");
        restartMenus();
    });
}

// This layout bypasses Ask, so its texts and the bindings of its buttons are set here, Close
// included.
void C_LPopupConfirm::RequestLoadAccount(ConnectSocialType type, Action<void()> action) {
    Show(Account);
    show(btn_Cancel2, true);
    show(btn_LoadAccount, true);
    auto cancel = [this, type] {
        // Refusing a Facebook account also clears the stored Facebook ID, before the usual cancel.
        // The other types only cancel.
        if (type == ConnectSocialType::Facebook) Config::SetFacebookID("", "");
        CancelButtonClicked();
    };
    bind(btn_Close, cancel);
    bind(btn_Cancel2, cancel);
    bind(btn_LoadAccount, [this, action] {
        // The raiser's action runs first, since HandleLoadOldAccount ends in a reload of the
        // menus.
        action();
        HandleLoadOldAccount();
    });

    txt_Content->setSmallestSize(0);
    auto say = [this](const Phrase& title, const Phrase& content) {
        txt_Label->setText(title());
        txt_Content->setText(content());
    };
    if (type == ConnectSocialType::Facebook) say(PopupLabel::FacebookAlert, PopupContent::FacebookLinked);
    if (type == ConnectSocialType::Google) say(PopupLabel::GoogleAlert, PopupContent::GoogleLinked);
    if (type == ConnectSocialType::GameCenter)
        say(PopupLabel::GameCenterAlert, PopupContent::GameCenterLinked);
}

static void forgetPortrait() {
    // The manager may not exist, and then there is nothing to clear.
    if (auto assets = AssetsManager::Instance()) assets->ClearAvatar();
}

void C_LPopupConfirm::LoadOldAccountFB() {
    SocketO->LoadOldAccountHandle->Call();
    if (!ConfigDataHelper::NoInternet()) forgetPortrait();
}

// The menus start again from scratch, with the other account.
void C_LPopupConfirm::HandleLoadOldAccount() {
    // Without a connection the player gets a message and the current account's data stays
    // untouched.
    if (ConfigDataHelper::NoInternet()) return SocketO->ShowPopupOk->Publish(PopupContent::NetworkError());
    SocketO->ClearAccountData->Publish();
    // The old player data is replaced before the scene loads, so the menus cannot start with the
    // previous account's state.
    Config::PlayerData = make<ExtendedPlayerData>();
    Config::IsPlayed = false;
    forgetPortrait();
    restartMenus();
}

}
