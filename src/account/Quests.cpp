// Main and daily quests, and how they progress before the server is asked again.
#include "config/rules/Quests.h"
#include "account/Common.h"
#include "config/model/Quests.h"
#include "config/model/Rewards.h"
#include "config/rules/Rewards.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "net/api/ServerCall.h"
#include "state/queries/Features.h"

namespace game {

// ---- asking for them

// Menus ask again and again; within a second of the last time nothing is answered. But a screen may have
// opened just then: it hears of the quests as of any change, at once or when those that are on their way
// arrive.
Response<GetQuestsResponseData> C_DataManager::GetMainQuest() {
    constexpr float Pause = 1;
    float now = RequestResponeHandler::CurrentTime;
    bool isTooEarly = now - std::exchange(lastMainQuest_, now) < Pause;
    if (!ConfigDataHelper::UseQuest()) return nullptr;
    if (!isTooEarly) {
        if (mainQuests_) return mainQuests_;
        once(mainQuests_, [this] { return AskMainQuest(); });
        UpdateMainQuestInGame(mainQuests_);
    }
    if (mainQuests_) tell(SocketO->OnMainQuestChange, mainQuests_);
    return isTooEarly ? nullptr : mainQuests_;
}
Response<GetQuestsResponseData> C_DataManager::AskMainQuest() {
    return ask(SocketI->GetMainQuest, AccountDataNull() ? 1 : accountInfo()->Level);
}

// The server has others, or counts what the game does not see. A screen may be showing those that are known.
void C_DataManager::RenewMainQuests() {
    if (!mainQuests_) return;
    auto newer = AskAgain<GetQuestsResponseData>([&] { return AskMainQuest(); });
    if (!newer) return;
    dataOf(mainQuests_) = *newer->Data;
    tell(SocketO->OnMainQuestChange, mainQuests_);
    UpdateMainQuestInGame(mainQuests_);
}

void C_DataManager::RenewMainQuestsSoon() {
    startFuture([self = Ref(this)] {
        if (self) self->RenewMainQuests();
    });
}

void C_DataManager::RenewDailyQuests() {
    if (!dailyQuests_) return;
    auto newer = AskAgain<GetQuestsResponseData>([&] { return ask(SocketI->GetDailyQuest); });
    if (!newer) return;
    dailyQuests_ = newer;
    tell(SocketO->OnDailyQuestChange, dailyQuests_);
}

Response<GetQuestsResponseData> C_DataManager::GetDailyQuest() {
    static GameMutex oneRequest;
    const OneAsks turn(oneRequest);
    if (!ConfigDataHelper::UseDailyQuest()) return nullptr;
    return onceOrNull(dailyQuests_, [&] { return ask(SocketI->GetDailyQuest); });
}

static List<Ref<QuestPlayer>> questsOf(const Response<GetQuestsResponseData>& response) {
    return response && response->Data ? response->Data->Quests : nullptr;
}

// ---- progress

void C_DataManager::UpdateMainQuest(const std::vector<QuestStep>& steps) {
    bool hasMainChanged = false, hasDailyChanged = false;
    for (auto& step : steps) {
        hasMainChanged |= advanceQuests(config(), QuestBook::Main, questsOf(mainQuests_), step);
        hasDailyChanged |= advanceQuests(config(), QuestBook::Daily, questsOf(dailyQuests_), step);
    }
    if (hasDailyChanged) tell(SocketO->OnDailyQuestChange, dailyQuests_);
    if (!hasMainChanged) return;
    tell(SocketO->OnMainQuestChange, mainQuests_);
    UpdateMainQuestInGame(mainQuests_);
}

// The next battle may begin before a menu asks for them.
void C_DataManager::RenewMainQuestsInGame() {
    if (!ConfigDataHelper::UseQuest()) return;
    startFuture([] {
        UpdateMainQuestInGame(AskAgain<GetQuestsResponseData>([] {
            return api::with(api::GetMainQuest, &GetQuestRequestData::AccountLevel)(player().AccountLevel);
        }));
    });
}

// Battles show the open quests that can progress there.
void C_DataManager::UpdateMainQuestInGame(const Response<GetQuestsResponseData>& answer) {
    auto quests = questsOf(answer);
    if (!quests) return;
    auto& open = player().MainQuestInGame;
    open.clear();
    for (auto& quest : quests) {
        auto facts = factsOf(config(), QuestBook::Main, quest);
        if (!facts || quest->Done || facts.attribute->Difficulty <= 0) continue;
        auto type = facts.family->Type;
        if (type != QuestType::CollectItem && type != QuestType::Upgrade) open.add(quest);
    }
    sort(open, [](auto& a, auto& b) { return a->QuestAttributeID < b->QuestAttributeID; });
}

// ---- claiming and changing

// Walks the quests that a request names; says whether any quests are known.
template <class Request, class F>
static bool eachNamed(const Response<GetQuestsResponseData>& response, const Request& request, F use) {
    auto quests = questsOf(response);
    int known = count(quests);
    for (int i = known - 1; i >= 0; --i)
        if (quests[i]->ID == request.ID && quests[i]->QuestInfoID == request.InfoID &&
            quests[i]->QuestAttributeID == request.AttributeID)
            use(quests, i);
    return known;
}

Response<ClaimQuestResponseData> C_DataManager::ClaimMainQuest(Ref<ClaimQuestRequestData> request) {
    auto answer = change([&] { return ask(SocketI->ClaimMainQuest, request); });
    auto take = [](auto& quests, int i) { quests.removeAt(i); };
    if (answer.isOk() && eachNamed(mainQuests_, *request, take)) {
        tell(SocketO->OnMainQuestChange, mainQuests_);
        RenewMainQuestsSoon();  // it goes on with its next stage
    }
    return answer;
}

Response<ClaimQuestResponseData> C_DataManager::ClaimDailyQuest(Ref<ClaimQuestRequestData> request) {
    auto answer = change([&] { return ask(SocketI->ClaimDailyQuest, request); });
    auto take = [](auto& quests, int i) { quests[i]->AlreadyClaimRewards = true; };
    if (answer.isOk() && eachNamed(dailyQuests_, *request, take))
        tell(SocketO->OnDailyQuestChange, dailyQuests_);
    return answer;
}

Response<ClaimQuestResponseData> C_DataManager::ClaimBigQuest(Ref<ClaimQuestRequestData> request) {
    auto answer = change([&] { return ask(SocketI->ClaimBigQuest, request); });
    if (answer.isOk() && !AccountDataNull()) {
        ++accountInfo()->BigQuestCycleIndex;
        accountInfo()->GetBigQuest = true;
        tell(SocketO->OnBigQuestChange);
    }
    return answer;
}

Response<Record> C_DataManager::UnlockDailyQuest(Ref<UnlockDailyQuestRequestData> request) {
    auto answer = change([&] { return ask(SocketI->UnlockDailyQuest, request); });
    auto unlock = [](auto& quests, int i) { quests[i]->Locked = false; };
    if (answer.isOk() && eachNamed(dailyQuests_, *request, unlock))
        tell(SocketO->OnDailyQuestChange, dailyQuests_);
    return answer;
}

Response<ChangeDailyQuestResponseData>
C_DataManager::ChangeDailyQuest(Ref<ChangeDailyQuestRequestData> request) {
    auto answer = change([&] { return ask(SocketI->ChangeDailyQuest, request); });
    if (!answer) return answer;
    if (auto* info = accountInfo()) ++info->NumberOfTimesChangedQuest;
    eachNamed(dailyQuests_, *request, [&](auto& quests, int i) {
        quests[i] = make<QuestPlayer>();
        quests[i]->ID = answer->ID;
        quests[i]->QuestInfoID = answer->InfoID;
        quests[i]->QuestAttributeID = answer->AttributeID;
    });
    return answer;
}

// ---- rewards that the player may have already

Ref<RewardItem> C_DataManager::GetItemReward(Ref<RewardItem> reward, Ref<RewardItem> ifOwned) {
    bool single =
        reward && (reward->RewardType == RewardType::Weapon || reward->RewardType == RewardType::Avatar);
    return single && !AccountDataNull() && owns(*GetAccountData(), *reward) ? ifOwned : reward;
}

}
