#include "battle/results/BattlePopups.h"
#include "account/C_DataManager.h"
#include "assets/AssetsManager.h"
#include "assets/C_UserInfo.h"
#include "config/model/Rewards.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/rules/Find.h"
#include "engine/scene/World.h"
#include "engine/ui/Rectangle.h"
#include "framework/messaging/Connections.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "wiring/E_TMK_UI_Layer.h"
#include "wiring/holders/DialogHolders.h"
#include "wiring/holders/RewardHolders.h"
#include "wiring/holders/StartUpHolders.h"
#include "wiring/holders/TopBarHolders.h"

namespace game {

REGISTER_COMPONENT(BattlePopups);

Ref<C_UserInfo> BattlePopups::UserInfo() { return world().find<C_UserInfo>(); }

List<Ref<MetaFileInfo>> BattlePopups::GetFileInfos() {
    auto record = UserInfo();
    return record ? record->GetFileInfos() : nullptr;
}

Ref<E_TMK_UI_Layer> BattlePopups::GetLayer(const Text& name) {
    auto original = AssetsManager::Instance()->LoadBundlePrefabOfLayer(name);
    if (!original) return nullptr;
    auto popup = instantiate(original, object());
    Rectangle::of(*popup)->fillParent();
    popup->setActive(true);
    return popup->get<E_TMK_UI_Layer>();
}

template <class Outputs> Ref<Outputs> BattlePopups::Open(const Text& name) {
    auto layer = GetLayer(name);
    if (!layer) return nullptr;
    auto popup = outputs<Outputs>(*layer);
    auto close = [layer] {
        if (layer) destroy(Ref(layer->object()));
    };
    popup->HideThis->AddListener(close);
    layer->C_TMK_UI_Layer()->SocketO->HideThis->AddListener(close);
    return popup;
}

// The inputs of the popup that was opened last.
template <class Inputs> static Ref<Inputs> inputsOnTop(const SceneObject& host) {
    return inputs<Inputs>(*host.children().back()->get<E_TMK_UI_Layer>());
}

void BattlePopups::ShowLoading() {
    if (!loadingLayer_ && (loadingLayer_ = GetLayer("E_LLoading")))
        outputs<SocketO_LLoading>(*loadingLayer_)
            ->HideThis->AddListener({LoadingTimedOut, &TED_VoidMessage<>::Publish});
    if (!loadingLayer_) return;
    loadingLayer_->object()->setActive(true);
    loadingLayer_->object()->setAsLastSibling();
    outputs<SocketO_LLoading>(*loadingLayer_)->ReShow->Call();
}

void BattlePopups::HideLoading() {
    if (loadingLayer_) loadingLayer_->object()->setActive(false);
}

void BattlePopups::ShowPopupOk(Text message) {
    if (auto popup = Open<SocketO_LPopupOk>("E_LPopupOk")) popup->Content->Set(message);
}

void BattlePopups::ShowPopupConfirm(const Question& question) {
    if (auto popup = Open<SocketO_LPopupConfirm>("E_LPopupConfirm")) AskQuestion(*popup, question);
}

void BattlePopups::ShowPopupOkWithContentAction(Text content, Action<void()> okAction) {
    ShowPopupConfirm({.content = content, .okAction = okAction});
}

void BattlePopups::SetRewardQuantity(const List<Ref<RewardItem>>& rewards, int amount) {
    for (auto& reward : orEmpty(rewards))
        reward->Quantity = reward->QuantityMax ? random().range(reward->QuantityMin, reward->QuantityMax)
                           : amount            ? amount
                                               : reward->QuantityMin;
}

void BattlePopups::ShowPopupReward(List<Ref<RewardItem>> rewards) { ShowPopupRewardWithContent(rewards, ""); }

void BattlePopups::ShowPopupRewardWithContent(List<Ref<RewardItem>> rewards, Text content) {
    auto popup = Open<SocketO_LPopupReward>("E_LPopupReward");
    if (!popup) return;
    // What the server has granted stays as it is.
    auto open = List<Ref<RewardItem>>::empty();
    for (auto& reward : orEmpty(rewards))
        if (reward->Quantity == 0) open.add(reward);
    SetRewardQuantity(open, 0);
    popup->AddItemProcess->AddListener(C_DataManager::StaticAddItemProcess);
    popup->SetReward->Set(rewards);
    popup->SetContent->Set(content);
}

void BattlePopups::ShowPopupLevelUp(List<Ref<RewardItem>> rewards, int level) {
    auto popup = Open<SocketO_LPopupReward>("E_LPopupLevel");
    if (!popup) return;
    popup->AddItemProcess->AddListener(C_DataManager::StaticAddItemProcess);
    popup->ShowPopupReward->AddListener({this, &BattlePopups::ShowPopupReward});
    popup->SetLevel->Set(level);
    popup->SetReward->Set(rewards);
    Config::PlayerData->LevelNtf = false;
}

void BattlePopups::ShowEnergy() {
    auto popup = Open<SocketO_LPopupEnergy>("E_LPopupEnergy");
    if (!popup) return;
    popup->ShowLoading->AddListener({this, &BattlePopups::ShowLoading});
    popup->HideLoading->AddListener({this, &BattlePopups::HideLoading});
    popup->ShowPopupOk->AddListener({this, &BattlePopups::ShowPopupOk});
    popup->ShowPopupConfirm->AddListener([self = Ref(this)](PopupConfirmEnum kind) {
        if (self) self->ShowPopupConfirm({.kind = kind});
    });
    auto asks = inputsOnTop<SocketI_LPopupEnergy>(*object());
    asks->GetEnergy->Register(C_DataManager::GetStaticEnergy);
    asks->AdRewardFreeEnergy->Register(C_DataManager::StaticAdRewardFreeEnergy);
    asks->BuyEnergy->Register(C_DataManager::StaticBuyEnergy);
    popup->DisableGoVip->Call();
}

void BattlePopups::ShowPopupFeature(int status) {
    if (auto popup = Open<SocketO_LFeature>("E_LFeature")) popup->MessageStatus->Call(status);
}

void BattlePopups::ShowRatingApp() {
    auto record = UserInfo();
    if (!record || record->SocketO->GetRate->Call()) return;
    if (auto popup = Open<SocketO_LPopupRating>("E_LPopupRating"))
        popup->SaveRate->AddListener({record->SocketO->SaveRate, &TED_CallMessage<bool>::Call});
}

void BattlePopups::ShowDownloadAssetBundle(Text package, Action<void()> whenHere) {
    auto popup = Open<SocketO_DownloadData>("E_LDownloadAssetBundle");
    if (!popup) return;
    popup->ShowLoading->AddListener({this, &BattlePopups::ShowLoading});
    popup->HideLoading->AddListener({this, &BattlePopups::HideLoading});
    popup->RequestShow_PopupOK->AddListener({this, &BattlePopups::ShowPopupOk});
    popup->ShowPopupOkWithContentAction->AddListener({this, &BattlePopups::ShowPopupOkWithContentAction});
    if (auto record = UserInfo()) popup->SaveFileInfos->AddListener({record, &C_UserInfo::SaveFileInfos});
    inputsOnTop<SocketI_DownloadData>(*object())->GetFileInfos->Register({this, &BattlePopups::GetFileInfos});
    popup->DownloadAssetStatus->Call(package, true, whenHere);
}

}
