#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game.h"

namespace game {

// What the result screen tells beside stars and pay: which battle it was, what was destroyed, how well the
// player shot, the kill marks, where the cash comes from, and how far the next level is.
class BattleSummary : public Component {
    COMPONENT(BattleSummary, Component);
    FIELD(battleTxt, Ref<Label>);
    FIELD(nextTxt, Ref<Label>);  // the name of the next battle
    FIELD(advertGainTxt, Ref<Label>);
    FIELD(challengeTxt, Ref<Label>);  // what kind of battle, where no stars are won
    FIELD(challengeNameTxt, Ref<Label>);
    FIELD(challengeImg, Ref<Image>);
    // One row for each AttackerKind, with a label "Count"; those without kills are hidden.
    FIELD(killRows, Ref<SceneObject>);
    FIELD_WITH(mostKillRows, 8, int);
    FIELD(noKillsObj, Ref<SceneObject>);
    FIELD(killSumTxt, Ref<Label>);
    FIELD(starSumTxt, Ref<Label>);
    FIELD(clockTxt, Ref<Label>);
    FIELD(accuracyTxt, Ref<Label>);
    FIELD(damageTxt, Ref<Label>);
    FIELD(scoreTxt, Ref<Label>);
    FIELD(rankLines, List<Ref<Label>>);  // points for kills, time, a record, kill marks
    FIELD(cashLines,
          List<Ref<Label>>);  // the mission's pay, its factor for the stars, what was won in battle
    FIELD(markCards, Ref<SceneObject>);  // one for each grade, from the lowest, with a label "Count"
    FIELD(levelTxt, Ref<Label>);
    FIELD(nextLevelTxt, Ref<Label>);
    FIELD(levelBar, Ref<Image>);

public:
    void onFirstFrame() override;
    void onFrame() override;

private:
    void ShowNames();
    void ShowChallenge();
    void ShowKills();
    void ShowFacts();
    void ShowPayLines();
    void ShowMarks();

    int shownLevel_ = -1;
};

}
