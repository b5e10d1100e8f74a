#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"
#include "widgets/Question.h"
#include <deque>

namespace game {

class C_UserInfo;

// A battle has no switchboard: who wants a screen of the menus opens it below itself, and closes it again.
// Escape presses the button of this name. Null when there is no such screen.
Ref<E_TMK_UI_Layer> OpenLayer(const char* name, SceneObject& parent, const char* backButton = nullptr);

// The popups of a battle scene. They lie over this component's object, the newest on top, with one message
// and one question at most. Each goes when it asks to, and what it is connected to goes with it.
class BattlePopups : public Component {
    COMPONENT(BattlePopups, Component);

public:
    MESSAGE_FIELD(LoadingTimedOut, TED_VoidMessage<>);  // nobody has hidden the busy overlay in time

    void ShowLoading();
    void HideLoading();

    // ---- messages
    void ShowPopupOk(Text content) { ShowPopupOkWithAction(std::move(content), nullptr); }
    // Over an open message only the text changes. The troubles of an upload wait for their turn instead,
    // since their action is the only way on, and go by themselves once the report has got through.
    void ShowPopupOkWithAction(Text content, Action<void()> closed);
    void HidePopupOk();

    // ---- questions
    void ShowPopupConfirm(const Question& question);
    void ShowPopupConfirmOf(PopupConfirmEnum kind);
    void ShowPopupConfirmWithAction(Text content, Action<void()> ok);
    void ShowPopupConfirmWithAction2(Text content, Action<void()> ok, Action<void()> cancel);

    // ---- after the battle
    void ShowPopupReward(List<Ref<RewardItem>> rewards);
    void ShowPopupRewardWithContent(List<Ref<RewardItem>> rewards, Text content);
    void ShowPopupLevelUp(List<Ref<RewardItem>> rewards, int level);
    void ShowEnergy();
    void ShowPopupFeature(int status);
    void ShowRatingApp();  // once, and only where the game can be rated
    void ShowDownloadAssetBundle(Text package, Action<void()> whenHere);

    List<Ref<MetaFileInfo>> GetFileInfos();
    // Fixes how much of each reward is given: drawn from its range, else `amount`, else its least.
    static void SetRewardQuantity(const List<Ref<RewardItem>>& rewards, int amount);

    void onFrame() override;

private:
    // It becomes `newest_`, and closes at its HideThis. Null when there is no such template.
    template <class Outputs> Ref<Outputs> Open(const char* name, const char* backButton = nullptr);
    static Ref<C_UserInfo> UserInfo();
    void ShowRequests();

    Ref<E_TMK_UI_Layer> newest_, loadingLayer_, ok_, confirm_;
    Text okContent_, question_;
    std::deque<std::pair<Text, Action<void()>>> waitingMessages_;
};

}
