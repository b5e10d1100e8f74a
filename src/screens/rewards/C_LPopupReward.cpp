/*
 * Takes a level, a text and a list of rewards from its sockets, shows the rewards and passes them
 * on at closing. SetReward starts the showing, so SetLevel should come before it for its pause to
 * count. The buttons and the back key both lead to HandOn, which a subclass can replace together
 * with InitRewardAsync.
 */
#include "screens/rewards/C_LPopupReward.h"
#include "account/C_DataManager.h"
#include "text/Format.h"
#include "widgets/rewards/Prizes.h"
#include "wiring/E_TMK_UI_Layer.h"

namespace game {

REGISTER_COMPONENT(C_LPopupReward);

void C_LPopupReward::SocketLink() {
    SocketO->SetLevel->Register(nullptr, {this, &C_LPopupReward::SetLevel});
    SocketO->SetContent->Register(nullptr, {this, &C_LPopupReward::SetContent});
    SocketO->SetReward->Register(nullptr, {this, &C_LPopupReward::SetReward});
    // The back key closes the layer without asking the popup: so it hands the rewards on before the
    // switchboard, which listens next, disconnects it.
    if (auto layer = object()->get<E_TMK_UI_Layer>())
        layer->C_TMK_UI_Layer()->SocketO->HideThis->AddListener({this, &C_LPopupReward::HandOn});
}
void C_LPopupReward::SocketUnlink() {
    SocketO->SetLevel->UnRegister();
    SocketO->SetContent->UnRegister();
    SocketO->SetReward->UnRegister();
}

void C_LPopupReward::OnComponentCreate() {
    for (auto& button : {btn_Close, btn_Ok})
        if (button) button->onClick.add({this, &C_LPopupReward::CancelButtonClicked});
}
void C_LPopupReward::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_LPopupReward::SetLevel(int level) {
    accountLevel = level;
    // The first label gets the new level and any other the level before; without a list the loop
    // does not run.
    for (int i = 0; levelTxt && i < levelTxt.size(); ++i)
        levelTxt[i]->setText(ToText(i == 0 ? level : C_DataManager::LevelBefore));
    timeStart = 1;
}

void C_LPopupReward::SetContent(Text content) {
    if (contentText) contentText->setText(content);
}

void C_LPopupReward::SetReward(List<Ref<RewardItem>> rewards) {
    // HandOn later publishes this same list, so what is shown and what is passed on agree.
    Reward = Received(rewards);
    if (!Reward.isEmpty()) startRoutine(InitRewardAsync());
}

Routine C_LPopupReward::InitRewardAsync() {
    return ShowPrizes(Reward, ItemReward, ItemRewardParent, timeStart);
}

void C_LPopupReward::HandOn() {
    SocketO->GetProfileAndEvent->Publish();
    SocketO->AddItemProcess->Publish(Reward);
}
void C_LPopupReward::CancelButtonClicked() {
    // The rewards go first, since hiding can disconnect the sockets they are sent through.
    HandOn();
    SocketO->HideThis->Publish();
}

}
