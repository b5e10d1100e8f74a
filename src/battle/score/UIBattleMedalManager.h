#pragma once
#include "config/model/Enumerations.h"
#include "config/rules/RankPay.h"
#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "framework/messaging/Messages.h"
#include <deque>

namespace game {

class MedalItem;
struct D_Medal;

// The battle's book of medals and scores: it counts what is awarded, shows one pop-up after the other, and
// works out what the battle pays.
class UIBattleMedalManager : public Component {
    COMPONENT(UIBattleMedalManager, Component);
    OPTIONAL_FIELD(MedalPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(QuestPointPrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(QuestCompletePrefab, Ref<SceneObject>);
    OPTIONAL_FIELD(MedalContainer, Ref<SceneObject>);
    FIELD_WITH(Spacing, 50, float);  // between stacked pop-ups
    FIELD_WITH(ElementSize, 150, float);
    FIELD_WITH(QuestElementSize, 30, float);
    FIELD_WITH(LerpSpeed, 15, float);  // of the slide to a slot, per second
    FIELD_WITH(ShowTime, 2.5f, float);
    FIELD(ColorFade, Curve);  // opacity over a pop-up's life; without keys it fades in the last fifth
    FIELD(ShowDebug, bool);
    FIELD(IsPlay, bool);  // pop-ups and queue stand still

public:
    struct MedalUIData {
        MedalType Medal{};
        float BonusMultipleScore = 0;  // times the medal's configured score
        int BonusAppendScore = 0, BonusAppendCash = 0, BonusAppendExp = 0;
        Text MessageContent;      // instead of the medal's name
        Text SubMessageContent;   // instead of the line of bonuses
        Ref<SceneObject> Parent;  // of a quest's pop-up
    };

    MESSAGE_FIELD(SocketO_UpdateLeaderboard, TED_VoidMessage<>);   // RankBattleScore has changed
    MESSAGE_FIELD(SOcketO_PickupItemInTut, TED_VoidMessage<int>);  // from the shooter to the tutorial

    static Ref<UIBattleMedalManager> Instance();
    void onCreated() override;
    void onActivated() override;
    void onFirstFrame() override;
    void onFrame() override;
    void onDeactivated() override;

    // ---- medals
    static Ref<D_Medal> GetMedal(MedalType medal);  // null when it is not configured
    static int GetMedal_BonusBattleScore(MedalType medal);
    // Queued and counted when it shows; without showMedal only counted, at once.
    void ShowMedal(MedalType medal, bool showMedal = true, float bonusScore = 0, int bonusAppendScore = 0,
                   int bonusAppendCash = 0, int bonusAppendExp = 0, Text content = "");
    void ShowMedal(MedalType medal, Text content, Ref<SceneObject> parent);  // of a quest
    void ShowMedal(MedalUIData award);
    Ref<D_Medal> AddScore(const MedalUIData& award, int& bonusScore);

    // ---- scores
    int BattleScore = 0;      // enemies killed
    int RankBattleScore = 0;  // their points, in a ranked battle
    void UpdateBattleScore(int value) { Book(BattleScore, value); }
    void UpdateRankBattleScore(int value);
    void AddFarmCash(int value) { Book(totalBonusCash_, value); }
    void AddFarmExp(int value) { Book(totalBonusExp_, value); }
    void AddFarmRankPoint(int value) { Book(totalBonusRankPoint_, value); }
    void SetDunecrestId(int dunecrestId, int currentDCScore);
    int GetCurrentDCScore() const { return currentDCScore_; }
    int GetBattleScore() const;
    int GetBestTime() const;                    // seconds; 0 when there is none
    std::pair<int, List<int>> GetStar() const;  // how many, and which

    // ---- what was picked up or won by kill marks
    int GetFarmCash() const { return totalBonusCash_; }
    int GetWaitingCash() const;  // counts as soon as it shows, or when the book is settled
    int GetFarmExp() const { return totalBonusExp_; }
    int GetFarmRankPoint() const { return totalBonusRankPoint_; }
    // Nobody books these kinds, so their limits for a battle are never reached.
    int GetFarmHealthKit() const { return 0; }
    int GetFarmFinder() const { return 0; }
    int GetFarmBadage() const { return 0; }
    int GetFarmRocket() const { return 0; }
    int GetFarmGrenade() const { return 0; }

    // ---- what the battle pays. Missions pay their win; all else is for ranked battles.
    float GetScale() const { return 1; }
    float GetScaleWithStar() const;
    int GetCashKill() const;
    int GetCashLevel() const;
    int GetSubCash() const;  // what a subscription adds
    int GetWinCash();
    int GetCash();  // these four
    int GetEXP() const;
    int GetSubExp() const;
    int GetWinExp();
    int GetTotalExp();  // these three and GetFarmExp
    int GetRankKill() const;
    int GetRankTimePlay() const;
    int GetRankBestTime() const;
    int GetTotalRank() const;  // these three and GetFarmRankPoint

    // Closes the book when the battle is reported or its result shown, whichever comes first: awards that
    // still wait are counted, and from then on neither late kills nor the server's answer change stars or
    // pay.
    void Settle();
    bool IsSettled() const { return settled_.has_value(); }

private:
    using Stack = std::vector<Ref<MedalItem>>;  // oldest first

    void Init();
    void ShowMedalQueue(const MedalUIData& award);
    Text BonusLine(const MedalUIData& award, const Ref<D_Medal>& medal, int bonusScore) const;
    void MoveAndFade(Stack& stack);
    void Restack(Stack& stack);
    void Hide(Stack& stack, size_t index);
    void OnKillMarkShow();
    void TakeModeValues();
    void Book(int& total, int value) { total += IsSettled() ? 0 : value; }
    RankPay GetRankPay() const;

    std::deque<MedalUIData> queueShowing_;
    float lastTimeQueue_ = 0;
    Stack medals_, questMedals_;
    List<Ref<D_Medal>> myMedals_ = List<Ref<D_Medal>>::empty();

    int totalBonusCash_ = 0, totalBonusExp_ = 0, totalBonusRankPoint_ = 0;
    int currentDCScore_ = 0;  // the mission in play
    int dunecrestId_ = 0;     // its level, which multiplies the battle score
    int accountLevel_ = 0;    // when the battle began
    struct Settled {
        std::pair<int, List<int>> stars;
        float scaleWithStar;
        RankPay rank;
    };
    std::optional<Settled> settled_;

public:
    // ---- not used by the game
    const List<Ref<D_Medal>>& myMedals() const { return myMedals_; }  // one for each kind, with its count
    int GetRankBattleScore() const { return RankBattleScore; }
    int GetBaseBattleScore() const { return BattleScore; }
};

}
