#pragma once
#include "config/rules/Quests.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/CarouselCell.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "wiring/Carried.h"

namespace game {

struct MainQuestScrollViewContext;
struct RewardItem;

// A quest: what to do, how far the player is, and what it brings. Its button claims that, or leads to where
// the quest can be done.
class MainQuestScrollViewCell : public CarouselCell {
    COMPONENT(MainQuestScrollViewCell, CarouselCell);
    FIELD(Card, Ref<Rectangle>);  // all that shows; it moves within the row
    OPTIONAL_FIELD(IconImg, Ref<Image>);
    FIELD(ProgressBarImg, Ref<Image>);
    FIELD(NameTxt, Ref<Label>);
    FIELD(ContenTxt, Ref<Label>);
    FIELD(StatusTxt, Ref<Label>);
    FIELD(CompleteObj, Ref<SceneObject>);  // tells that the reward waits
    FIELD(RewardIconImg, Ref<Image>);
    FIELD(RewardTxt, Ref<Label>);
    FIELD(ClaimBtn, Ref<Button>);
    FIELD(ClaimTxt, Ref<Label>);

public:
    void SetContext(Ref<MainQuestScrollViewContext> context) { this->context = std::move(context); }
    void UpdateContent(const Ref<QuestPlayer>& quest);
    void ClaimClicked();

    void onContext(const Ref<Object>& context) override;
    void onRecord(const Ref<Object>& record) override;
    void onFirstFrame() override;

protected:
    // Which lists of the configuration tell about its quests.
    virtual QuestBook Book() const { return QuestBook::Main; }
    virtual void ShowQuest(const QuestFacts& facts);

    Ref<MainQuestScrollViewContext> context;
    Ref<QuestPlayer> quest;  // as it was when it was shown
    bool isClaim = false;    // the button claims

private:
    void ShowTask(const QuestFacts& facts);
    void ShowProgress(const QuestFacts& facts);
    void ShowReward(const Ref<RewardItem>& reward);
    void ShowButton(const QuestFacts& facts);

    bool isDone = false;
    PopupConfirmEnum popupConfirmEnum{};  // what the button asks before it leads away
    Action<void()> okAction;              // chooses the battle that the quest wants
    int currentItemId = -1;               // that the shop is to show
    Tween bar_;
};

}
