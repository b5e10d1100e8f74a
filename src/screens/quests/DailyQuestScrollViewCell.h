#pragma once
#include "screens/quests/MainQuestScrollViewCell.h"

namespace game {

// A quest of the day. It can be exchanged for another, and one of them opens with an advert.
class DailyQuestScrollViewCell : public MainQuestScrollViewCell {
    COMPONENT(DailyQuestScrollViewCell, MainQuestScrollViewCell);
    OPTIONAL_FIELD(ChangeBtn, Ref<Button>);
    FIELD(AdBtn, Ref<Button>);
    FIELD(BgImgAds, Ref<Label>);           // instead of a picture, as long as it is locked
    FIELD(ProgressObj, Ref<SceneObject>);  // how far the player is
    FIELD(RewardObj, Ref<SceneObject>);

public:
    void ChangeClicked();
    void HandleAdBtnClicked();

    void onFirstFrame() override;

protected:
    QuestBook Book() const override { return QuestBook::Daily; }
    void ShowQuest(const QuestFacts& facts) override;
};

}
