// Medals: how they are counted, and how their pop-ups come and go.
#include "battle/score/UIBattleMedalManager.h"
#include "battle/score/MedalItem.h"
#include "battle/score/UIKillmarkManager.h"
#include "config/model/Medals.h"
#include "config/model/Pickups.h"
#include "config/rules/Find.h"
#include "core/Numbers.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Battle.h"
#include "text/BattleTexts.h"
#include "text/Casing.h"
#include "text/Format.h"

namespace game {

// Turns awards into counted medals and short-lived pop-ups. ShowMedal queues an award; onFrame
// takes one at a time and passes it to ShowMedalQueue, which books it through AddScore and then
// raises a pooled pop-up. Awards that are not to be shown go straight to AddScore. Pop-ups stand
// in one of two stacks, where MoveAndFade slides and fades them until Hide returns them to the
// pool. Once the book is settled, ShowMedal queues nothing more and Book adds nothing to the
// totals.
REGISTER_COMPONENT(UIBattleMedalManager);

constexpr float QueueStep = 0.5f;  // least seconds between two pop-ups
constexpr size_t MostOnScreen = 3;

static Ref<UIBattleMedalManager> instance;

Ref<UIBattleMedalManager> UIBattleMedalManager::Instance() {
    // Looked up on demand, so a caller that comes before onCreated can still find the component.
    if (!instance) instance = world().find<UIBattleMedalManager>();
    return instance;
}

void UIBattleMedalManager::onCreated() {
    instance = Ref(this);
    if (!ColorFade) ColorFade = {{0, 1}, {0.8f, 1}, {1, 0}};
}

void UIBattleMedalManager::onActivated() {
    myMedals_.clear();
    queueShowing_.clear();
    totalBonusCash_ = totalBonusExp_ = 0;
    // Paired with the RemoveListener in onDeactivated; change both together, or a switched-off
    // component keeps hearing kill marks.
    if (auto marks = UIKillmarkManager::Instance())
        marks->KillMarkShow->AddListener({this, &UIBattleMedalManager::OnKillMarkShow});
}

void UIBattleMedalManager::onDeactivated() {
    if (auto marks = UIKillmarkManager::Instance())
        marks->KillMarkShow->RemoveListener({this, &UIBattleMedalManager::OnKillMarkShow});
}

void UIBattleMedalManager::onFirstFrame() {
    TakeModeValues();
    Init();
}

void UIBattleMedalManager::Init() {
    auto pool = ObjectPool::Instance();
    // Without a pool awards are still counted, but ShowMedalQueue shows nothing.
    if (!pool) return;
    for (auto& [prefab, count] : {std::pair{MedalPrefab, 5}, {QuestPointPrefab, 2}, {QuestCompletePrefab, 2}})
        if (prefab) pool->AddToPool(prefab, count, object());
}

// ---- counting

static Text nameOf(MedalType medal) { return Text(namesOf(medal)->nameOf(int(medal))); }

Ref<D_Medal> UIBattleMedalManager::GetMedal(MedalType medal) {
    auto config = ConfigDataHelper::GetMedalConfig();
    return config ? find(config->medalConfig, &D_Medal::Id, uint8_t(medal)) : nullptr;
}

int UIBattleMedalManager::GetMedal_BonusBattleScore(MedalType medal) {
    auto configured = GetMedal(medal);
    return configured ? configured->BonusBattleScore : 0;
}

void UIBattleMedalManager::ShowMedal(MedalType medal, bool showMedal, float bonusScore, int bonusAppendScore,
                                     int bonusAppendCash, int bonusAppendExp, Text content) {
    MedalUIData award{medal,           bonusScore,     bonusAppendScore,
                      bonusAppendCash, bonusAppendExp, std::move(content)};
    if (showMedal) return ShowMedal(std::move(award));
    // AddScore sets this on every path; the value is not needed here. The text in content is
    // dropped as well, since nothing is shown.
    int score;
    AddScore(award, score);
}

void UIBattleMedalManager::ShowMedal(MedalType medal, Text content, Ref<SceneObject> parent) {
    // The parent sends the pop-up to questMedals_; with a null parent it joins the ordinary medals
    // in MedalContainer. No bonuses are set, so such an award adds no cash or experience.
    ShowMedal({.Medal = medal, .SubMessageContent = std::move(content), .Parent = std::move(parent)});
}

void UIBattleMedalManager::ShowMedal(MedalUIData award) {
    if (IsSettled()) return;
    if (ShowDebug)
        Log::info(Format("<color=green>Enqueue Showing medal {0}</color>", nameOf(award.Medal)).view());
    queueShowing_.push_back(std::move(award));
}

Ref<D_Medal> UIBattleMedalManager::AddScore(const MedalUIData& award, int& bonusScore) {
    auto medal = find(myMedals_, &D_Medal::Id, uint8_t(award.Medal));
    if (medal) {
        ++medal->Count;
    } else if ((medal = GetMedal(award.Medal))) {
        // Set, not incremented: the entry comes from the configuration, and its count must start
        // afresh for this battle.
        medal->Count = 1;
        myMedals_.add(medal);
    }
    // With 10 appended points, a multiplier of 1.5 and a configured score of 25 this gives 10 + 37
    // = 47, as the fraction is cut off. A medal that is not configured gives 0, even with appended
    // points.
    bonusScore =
        medal ? award.BonusAppendScore + truncated(award.BonusMultipleScore * float(medal->BonusBattleScore))
              : 0;

    // The allowance in FarmCash shrinks only when the cash is really booked. AddFarmCash ignores a
    // settled book by itself, but the subtraction below would not.
    if (award.BonusAppendCash > 0 && !IsSettled()) {
        AddFarmCash(award.BonusAppendCash);
        if (auto& left = player().FarmCash)
            (player().IsPVEMode() ? left->PVE : left->PVP) -= award.BonusAppendCash;
    }
    if (award.BonusAppendExp > 0) AddFarmExp(award.BonusAppendExp);
    return medal;
}

// ---- pop-ups

void UIBattleMedalManager::onFrame() {
    if (IsPlay) return;
    float now = world().time();
    // Only medals_ is held to the limit, but the queue is shared: a quest's award also waits while
    // three ordinary medals are up.
    if (!queueShowing_.empty() && now > lastTimeQueue_ + QueueStep && medals_.size() < MostOnScreen) {
        MedalUIData award = std::move(queueShowing_.front());
        queueShowing_.pop_front();
        lastTimeQueue_ = now;
        ShowMedalQueue(award);
    }
    MoveAndFade(medals_);
    MoveAndFade(questMedals_);
}

void UIBattleMedalManager::ShowMedalQueue(const MedalUIData& award) {
    Text kind = nameOf(award.Medal);
    if (ShowDebug)
        Log::info(
            Format("<color=magenta>Showing medal {0} cash {1} </color>", kind, award.BonusAppendCash).view());
    int bonusScore;
    // Counted before anything can fail below, so a missing prefab, pool or item costs the pop-up
    // but not the award.
    auto medal = AddScore(award, bonusScore);

    auto& prefab = award.Medal == MedalType::QuestComplete ? QuestCompletePrefab
                   : award.Medal == MedalType::QuestPoint  ? QuestPointPrefab
                                                           : MedalPrefab;
    auto pool = ObjectPool::Instance();
    if (!prefab || !pool) return;
    auto popup = pool->PopFromPool(prefab, false, true, (award.Parent ? award.Parent : MedalContainer).get());
    auto item = popup ? popup->get<MedalItem>() : nullptr;
    if (!item) return;

    Text label = award.MessageContent.isEmpty() ? translate("medal_" + kind) : award.MessageContent;
    item->ShowLabel(NameInCapitals(kind, label));
    item->ShowBonus(award.SubMessageContent.isEmpty() ? BonusLine(award, medal, bonusScore)
                                                      : award.SubMessageContent);
    // The parent decides the stack, not the kind of medal. It must agree with where the pop-up was
    // placed above, because each stack has its own spacing.
    Stack& stack = award.Parent ? questMedals_ : medals_;
    stack.push_back(item);
    Restack(stack);
}

Text UIBattleMedalManager::BonusLine(const MedalUIData& award, const Ref<D_Medal>& medal,
                                     int bonusScore) const {
    auto gain = [](int amount, const Text& unit) {
        return amount > 0 ? Format("+{0} {1}", amount, unit) : "";
    };
    // The line shows the medal's own score plus the extra from AddScore: 47 extra and 25
    // configured read as +72. Amounts of zero or less leave no text.
    return gain(medal ? bonusScore + medal->BonusBattleScore : 0, "") +
           gain(award.BonusAppendCash, InGameContent::CASH()) +
           gain(award.BonusAppendExp, InGameContent::EXP());
}

void UIBattleMedalManager::MoveAndFade(Stack& stack) {
    // Runs from the back because Hide erases the entry at i; the entries still to be visited keep
    // their indices.
    for (size_t i = stack.size(); i-- > 0;) {
        auto& item = stack[i];
        if (item && !item->CanvasPrefab) continue;
        if (item) {
            auto* box = Rectangle::of(*item->object());
            // Covers a share of the remaining way in each frame: at LerpSpeed 15 and 60 frames a
            // second, a quarter. The clamp makes a frame longer than 1/15 second land on the slot
            // instead of beyond it.
            box->setAnchoredPosition(glm::mix(box->anchoredPosition(), item->ExactlyPosition,
                                              clamp01(world().frameTime() * LerpSpeed)));
            // Opacity is also what ends a pop-up, so a curve set in place of the default must come
            // down to 0. With the default curve and ShowTime 2.5, fading starts after 2 seconds
            // and ends at 2.5.
            item->CanvasPrefab->setOpacity(ColorFade.at((world().time() - item->BirthTime) / ShowTime));
        }
        // A null entry is dropped here. The test for null must come first, as the right side reads
        // through the item.
        if (!item || item->CanvasPrefab->opacity() <= 0) Hide(stack, i);
    }
}

// The newest stands at the top.
void UIBattleMedalManager::Restack(Stack& stack) {
    // Recognised by address, so callers must pass the member itself and not a copy.
    bool ofQuests = &stack == &questMedals_;
    if (IsPlay && !ofQuests) return;
    float step = (ofQuests ? QuestElementSize : ElementSize) + Spacing;
    // Three medals with the default sizes stand at -400, -200 and 0, oldest to newest, as the step
    // is 150 + 50. Only the target is set here; MoveAndFade does the moving.
    for (size_t i = 0; i < stack.size(); ++i)
        if (stack[i]) stack[i]->ExactlyPosition = {0, -float(stack.size() - 1 - i) * step};
}

void UIBattleMedalManager::Hide(Stack& stack, size_t index) {
    // A copy, because the erase below removes the stack's own reference while the item is still
    // needed for the pool.
    auto item = stack[index];
    stack.erase(stack.begin() + ptrdiff_t(index));
    Restack(stack);
    if (auto pool = ObjectPool::Instance(); pool && item) pool->PushToPool(Ref(item->object()));
}

// A kill mark needs their place on the screen.
void UIBattleMedalManager::OnKillMarkShow() {
    while (!medals_.empty()) Hide(medals_, medals_.size() - 1);
}

}
