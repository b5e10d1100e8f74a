#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

// The one question-and-error dialog of the menus. Whoever asks names a kind of question; the switchboard then
// calls the operation for it, which writes the texts and says what the buttons do. Without a question that
// rebinds them, Close and Cancel close the popup.
//
// A new question is a name in PopupConfirmEnum and a row in `Ask`, with its icon, its words and what OK
// does. Only what depends on more than that needs an operation of its own.
class C_LPopupConfirm : public TMK_UIComponent {
    COMPONENT(C_LPopupConfirm, TMK_UIComponent);
    INPUTS(SocketI_LPopupConfirm);
    OUTPUTS(SocketO_LPopupConfirm);
    FIELD(txt_Label, Ref<Label>);
    FIELD(txt_Content, Ref<Label>);
    FIELD(txt_Cancel, Ref<Label>);
    FIELD(txt_Ok, Ref<Label>);
    OPTIONAL_FIELD(sign, Ref<Label>);  // the icon that tells what it is about
    OPTIONAL_FIELD(btn_Close, Ref<Button>);
    OPTIONAL_FIELD(btn_Cancel, Ref<Button>);
    OPTIONAL_FIELD(btn_Ok, Ref<Button>);
    OPTIONAL_FIELD(btn_Cancel2, Ref<Button>);
    OPTIONAL_FIELD(btn_LoadAccount, Ref<Button>);
    OPTIONAL_FIELD(btn_ChooseAccount, Ref<Button>);
    OPTIONAL_FIELD(toggle_Ignore, Ref<Toggle>);  // "do not ask again"
    FIELD(Panel, List<Ref<SceneObject>>);        // buttons of a question; of an account that can be loaded

public:
    void SocketLink() override;
    void OnComponentDestroy() override;

    void Ask(PopupConfirmEnum kind, Action<void()> action);  // one of its table; others change nothing

    // ---- questions of the player
    void UpdateContentAction(Text content, Action<void()> ok, Action<void()> cancel);
    void UpdateContentIsAction(Text content, Action<void(bool)> ok, Action<void(bool)> cancel);
    void QuitBattle(Action<void()> action);
    void ShowLanguage(Action<void()> action) { Ask(PopupConfirmEnum::ChangeLanguage, action); }
    void ResetPve(Action<void()> action) { Ask(PopupConfirmEnum::ResetPve, action); }

    // ---- something is lacking: the way to where it can be had
    void ShowArsenalPopup(PopupConfirmEnum kind) { Ask(kind, nullptr); }
    void GoToMail();
    void JoinBattle(Action<void()> action);
    void ItemLocked();

    // ---- errors. The action tries again.
    void UpdateGameVersion(Action<void()> retry);
    void DownloadMetaData(Action<void()> retry);
    void NetworkError(Action<void()> retry);
    void SomneError(Text content, Action<void()> retry);

    // ---- accounts
    void LogginFB() { LinkAccount(PopupConfirmEnum::LogginFacebook); }
    void LogginGG() { LinkAccount(PopupConfirmEnum::LogginGoogle); }
    void LogginGC() { LinkAccount(PopupConfirmEnum::LogginGameCenter); }
    void SwitchAccountPopup();
    void SwitchAnotherAccountHandler();
    void RequestLoadAccount(ConnectSocialType type, Action<void()> action);
    void LoadOldAccountFB();

    void Close();  // as a press of the close button
    void CancelButtonClicked();

    // Whether the package is there in its present version. If not, its download opens. The action runs as
    // soon as it is there, or now when the manifest does not know it.
    bool CheckAssetBundle(Text assetName, Action<void()> downloadFinishAction);

private:
    enum Layout { Question, Account };
    void Show(Layout layout);
    void Ask(const char* icon, const Text& title, const Text& content);
    void Ask(const char* icon, const Text& title, const Text& content, Action<void()> ok);
    void BindCancel();
    void Hide() { SocketO->HideThis->Publish(); }
    void ShowError(const Text& content, Action<void()> retry);
    void GoToShop(ShopTab::Tabs tab) { SocketO->ShowCashShop->Publish(tab, 0); }
    void GoToArsenal(ArsenalTab tab);
    void BuyGold();
    void LinkAccount(PopupConfirmEnum kind);
    void HandleLoadOldAccount();
    void GoToBattle();
    void RefreshPlayer();
    void StartBattle();
    void OnDownloadMapFinish();

public:
    // ---- not used by the game
    void ChooseAnotherAccountHandle() { SocketO->ChooseAccountHandle->Call(); }
};

}
