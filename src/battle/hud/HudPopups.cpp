/*
 * Loads layers of the menus from their prefabs, places them below a parent and fills in their text
 * and actions. HudPopups holds one layer for messages and one for questions; a null reference
 * means closed, and the next call then opens a new one. Closing a message also replays the upload
 * troubles that came while it was open.
 */
#include "battle/hud/HudPopups.h"
#include "assets/AssetsManager.h"
#include "battle/hud/Panel.h"
#include "engine/ui/PlayControls.h"
#include "framework/messaging/Connections.h"
#include "text/BattleTexts.h"
#include "wiring/E_TMK_UI_Layer.h"
#include "wiring/holders/DialogHolders.h"

namespace game {

REGISTER_COMPONENT(HudPopups);

Ref<E_TMK_UI_Layer> OpenLayer(const char* name, SceneObject& parent, const char* backButton) {
    auto assets = AssetsManager::Instance();
    auto original = assets ? assets->LoadPrefabOfLayer(name) : nullptr;
    if (!original) return nullptr;
    auto layer = instantiate(original, &parent);
    Rectangle::of(*layer)->fillParent();
    layer->setActive(true);
    if (auto back = backButton ? layer->findAnywhereBelow(backButton) : nullptr)
        back->getOrAdd<Shortcut>()->key = Key::Back;
    return layer->get<E_TMK_UI_Layer>();
}

static void close(Ref<E_TMK_UI_Layer>& popup) {
    if (popup) destroy(Ref(popup->object()));
    popup = nullptr;
}

static bool isUploadTrouble(const Text& content) {
    return content == InGameContent::Reconnect() || content == InGameContent::CantReconnect();
}

void HudPopups::ShowPopupOkWithAction(Text content, Action<void()> closed) {
    bool isNew = !ok_, mustRun = closed && isUploadTrouble(content);
    // Waits while another message is open, unless it repeats the text on show; then its action
    // joins that message instead.
    if (!isNew && mustRun && content != okContent_) return void(waiting_.emplace_back(content, closed));
    if (isNew) ok_ = OpenLayer("E_LPopupOk", *object(), "btn_Close");
    if (!ok_) return;
    auto popup = outputs<SocketO_LPopupOk>(*ok_);
    popup->Content->Set(okContent_ = content);
    if (isNew) popup->HideThis->AddListener({this, &HudPopups::HidePopupOk});
    if (closed && (isNew || mustRun)) popup->HideThis->AddListener(closed);
}

void HudPopups::HidePopupOk() {
    close(ok_);
    // The queue is emptied before the replay because the calls refill it: of two different
    // troubles the first opens and the second waits again. ok_ must already be null here, or the
    // first could wait too.
    for (auto& [content, closed] : std::exchange(waiting_, {})) ShowPopupOkWithAction(content, closed);
}

void HudPopups::ShowPopupConfirmWithAction(Text content, Action<void()> ok) {
    ShowPopupConfirmWithAction2(std::move(content), std::move(ok), nullptr);
}

void HudPopups::ShowPopupConfirmWithAction2(Text content, Action<void()> ok, Action<void()> cancel) {
    bool isNew = !confirm_;
    if (isNew) confirm_ = OpenLayer("E_LPopupConfirm", *object(), "btn_Close");
    if (!confirm_) return;
    auto popup = outputs<SocketO_LPopupConfirm>(*confirm_);
    // Listens once for each opened layer; later questions reuse the layer and just pass new text
    // and actions.
    if (isNew) popup->HideThis->AddListener({this, &HudPopups::HidePopupConfirm});
    if (ok) popup->UpdateContentAction->Call(content, ok, cancel);
}

void HudPopups::HidePopupConfirm() { close(confirm_); }

}
