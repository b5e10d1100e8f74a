#pragma once
#include "battle/gauges/Widgets.h"

namespace game {

enum class MedalType : uint8_t;
struct EnemyStats;
struct KillInfo;
struct QuestPlayer;

// Counts the player's kills towards the open quests and shows how they move. Its banner tells of the next
// quest, and carries the hints and warnings of others.
class UIQuest : public Component {
    COMPONENT(UIQuest, Component);
    FIELD(SoundQuest, List<Ref<SoundClip>>);  // progress, quest complete, mission success
    FIELD(uiQuestObj, Ref<SceneObject>);
    FIELD(questTxt, Ref<Label>);
    FIELD(questBackgroundImg, Ref<Image>);
    FIELD(parentMedal, Ref<SceneObject>);
    FIELD(warningTxt, Ref<Label>);

public:
    MESSAGE_FIELD(SocketO_ShowWarning, TED_CallMessage<Text, int>);  // after so many seconds
    MESSAGE_FIELD(SocketO_MissionResult, TED_CallMessage<int>);
    MESSAGE_FIELD(SocketO_HideWarning, TED_CallMessage<>);

    Routine ShowWarning();  // reminds the player of the goal, as often as configured

    void onActivated() override;
    void onFirstFrame() override;
    void onDeactivated() override;

private:
    void UpdateQuestInBattle(Ref<KillInfo> kill);
    Routine Progress(Ref<KillInfo> kill);
    void Celebrate(int sound, MedalType medal, Text content);
    Routine ShowQuest();
    Routine GetQuest();
    Routine ShowWarningWithPanel(Text content, float delay);
    Routine ShowMissionSuccess();
    void OnShowWarning(Text content, int delay);
    void OnHideWarning();
    void OnBossDie(Ref<EnemyStats> boss);

    // Copies: the battle may end in many ways, and only the server knows what of it counts.
    List<Ref<QuestPlayer>> quests_ = List<Ref<QuestPlayer>>::empty();
    float waitHide_ = 10;  // seconds that a banner stays
    float timeHideWarning_ = 0;
};

}
