#pragma once
#include "account/Answer.h"
#include "config/model/Quests.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "framework/messaging/Messages.h"
#include "state/queries/Times.h"
#include "widgets/GrantedRewards.h"
#include "widgets/ServerRequest.h"

// What the quest screens ask the server for.
namespace game {

constexpr int QuestsForChest = 3;  // of a day, for its prize

template <class Request> Ref<Request> requestFor(const QuestPlayer& quest) {
    auto request = make<Request>();
    request->ID = quest.ID;
    request->InfoID = quest.QuestInfoID;
    request->AttributeID = quest.QuestAttributeID;
    return request;
}

using ClaimMessage = TED_ReturnMessage<Ref<ClaimQuestRequestData>, Response<ClaimQuestResponseData>>;

// Claims a quest and hands on what the server grants; nothing when it refuses.
template <class Screen>
void claimQuest(const Ref<Screen>& screen, const Ref<ClaimMessage>& message, const QuestPlayer& quest,
                void (Screen::*take)(const ClaimQuestResponseData&, const QuestPlayer&)) {
    askServer(screen.get(), message, requestFor<ClaimQuestRequestData>(quest))
        ->then([=, known = make<QuestPlayer>(quest)](Ref<ClaimQuestResponseData> granted) {
            (screen.get()->*take)(*granted, *known);
        });
}

// The advert for it was watched: the first quest that is locked opens. The account's data then tells of it.
template <class Message>
void unlockQuest(Component* screen, const Ref<Message>& message, const List<Ref<QuestPlayer>>& quests) {
    for (auto& quest : orEmpty(quests))
        if (quest->Locked) {
            askServer(screen, message, requestFor<UnlockDailyQuestRequestData>(*quest));
            return;
        }
}

// Amounts are the server's, things those of the configuration.
template <class Screen>
void showGranted(Screen& screen, const Ref<QuestAttribute>& attribute,
                 const ClaimQuestResponseData& granted) {
    if (attribute && granted.QuantityReward)
        tell(screen.SocketO->ShowPopupReward, WithAmounts(attribute->Rewards, granted.QuantityReward));
}

// They come with a new day. Until they are there, nothing is left to count.
inline Routine countDownToNewQuests(const Ref<Label>& text) {
    return ConfigDataHelper::CountDown(ConfigDataHelper::EndOfDay(RequestResponeHandler::UtcNow()), text);
}

inline bool isWaiting(const Ref<QuestPlayer>& quest) { return quest->Done && !quest->AlreadyClaimRewards; }

}
