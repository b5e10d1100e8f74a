#pragma once
#include "battle/results/BattleEndScreen.h"
#include "engine/motion/Animator.h"
#include "engine/ui/OpacityGroup.h"

namespace game {

// The end of a defence battle in figures: kills by kind, and the pay line by line, which can be doubled for
// gold too. No battle shows it; whoever does connects its three inputs before its first frame.
class UIGameOverDunecrest : public BattleEndScreen {
    COMPONENT(UIGameOverDunecrest, BattleEndScreen);
    FIELD(killTxts, List<Ref<Label>>);  // by AttackerKind, without the others
    FIELD(textResult, Ref<Label>);
    FIELD(textTime, Ref<Label>);
    FIELD(textCurrentRound, Ref<Label>);
    FIELD(textMaxRound, Ref<Label>);
    OPTIONAL_FIELD(maxRoundCanvasGroup, Ref<OpacityGroup>);
    OPTIONAL_FIELD(pointCanvasGroup, Ref<OpacityGroup>);
    // ---- the pay
    OPTIONAL_FIELD(textTotalCash, Ref<Label>);
    OPTIONAL_FIELD(textTotalCash2, Ref<Label>);
    OPTIONAL_FIELD(textKillCash, Ref<Label>);
    OPTIONAL_FIELD(textLevelCash, Ref<Label>);
    OPTIONAL_FIELD(textFarmCash, Ref<Label>);
    OPTIONAL_FIELD(textSubCash, Ref<Label>);
    OPTIONAL_FIELD(textWinCash, Ref<Label>);
    OPTIONAL_FIELD(textExp, Ref<Label>);
    OPTIONAL_FIELD(textSubExp, Ref<Label>);
    OPTIONAL_FIELD(textWinExp, Ref<Label>);
    OPTIONAL_FIELD(textFarmExp, Ref<Label>);
    OPTIONAL_FIELD(textTotalExp, Ref<Label>);
    OPTIONAL_FIELD(textTotalPoint, Ref<Label>);
    OPTIONAL_FIELD(textKillPoint, Ref<Label>);
    OPTIONAL_FIELD(textTimePlayPoint, Ref<Label>);
    OPTIONAL_FIELD(textBestTimePoint, Ref<Label>);
    OPTIONAL_FIELD(textFarmRankPoint, Ref<Label>);
    OPTIONAL_FIELD(textKillPointLabel, Ref<Label>);
    OPTIONAL_FIELD(textFarmRankPointLabel, Ref<Label>);
    OPTIONAL_FIELD(cashAnim, Ref<Animator>);  // pulses at the trigger "up"
    // ---- buttons
    OPTIONAL_FIELD(rematchButton, Ref<Button>);  // after a won mission it leads to the next
    OPTIONAL_FIELD(mainmenuButtom, Ref<Button>);
    OPTIONAL_FIELD(rewardButton, Ref<Button>);  // doubles for gold
    OPTIONAL_FIELD(textGoldScaleReward, Ref<Label>);
    OPTIONAL_FIELD(textDoubleReward, Ref<Label>);
    OPTIONAL_FIELD(textReMatch, Ref<Label>);
    OPTIONAL_FIELD(textMainMenu, Ref<Label>);
    OPTIONAL_FIELD(loadingObj, Ref<SceneObject>);  // the gold button is busy

public:
    MESSAGE_FIELD(SocketI_GetTotalBotKilled, TED_ReturnMessage<Map<int, int>>);  // by enemy id
    MESSAGE_FIELD(SocketI_GetTime, TED_ReturnMessage<int>);
    MESSAGE_FIELD(SocketI_GetRound, TED_ReturnMessage<std::pair<int, int>>);  // reached, of how many

    UIGameOverDunecrest();
    void onActivated() override;
    void onFirstFrame() override;
    void PlayOnClick();
    void GoldButtonClicked();

private:
    static bool LeadsOn();
    Routine DelayShowBtnReturnMenu();
    void BattleResult();
    void Show();
    void ShowRankPoints();
    void SetTotalCash(int value);
    void OnGoldAnswer(ReturnCode code);

    bool IsOwnAdvert() const override { return true; }
    void ShowX2(float scale, int moreCash) override;
    int NextLevel() const override { return -1; }
    void OnTooLittleEnergy(int needed) override;
};

}
