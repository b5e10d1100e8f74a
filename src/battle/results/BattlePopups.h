#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"
#include "widgets/Question.h"

namespace game {

class C_UserInfo;

// The popups of a battle scene, which has no switchboard. They lie over this component's object, the newest
// on top, and each goes when it asks to. What they are connected to goes with them.
class BattlePopups : public Component {
    COMPONENT(BattlePopups, Component);

public:
    MESSAGE_FIELD(LoadingTimedOut, TED_VoidMessage<>);  // nobody has hidden the busy overlay in time

    void ShowLoading();
    void HideLoading();
    void ShowPopupOk(Text message);
    void ShowPopupConfirm(const Question& question);
    void ShowPopupOkWithContentAction(Text content, Action<void()> okAction);
    void ShowPopupReward(List<Ref<RewardItem>> rewards);
    void ShowPopupRewardWithContent(List<Ref<RewardItem>> rewards, Text content);
    void ShowPopupLevelUp(List<Ref<RewardItem>> rewards, int level);
    void ShowEnergy();
    void ShowPopupFeature(int status);
    void ShowRatingApp();  // unless the player has seen it before
    void ShowDownloadAssetBundle(Text package, Action<void()> whenHere);

    List<Ref<MetaFileInfo>> GetFileInfos();
    // Fixes how much of each reward is given: drawn from its range, else `amount`, else its least.
    static void SetRewardQuantity(const List<Ref<RewardItem>>& rewards, int amount);

private:
    Ref<E_TMK_UI_Layer> GetLayer(const Text& name);                // null when there is no such template
    template <class Outputs> Ref<Outputs> Open(const Text& name);  // the same; closes at its HideThis
    static Ref<C_UserInfo> UserInfo();

    Ref<E_TMK_UI_Layer> loadingLayer_;
};

}
