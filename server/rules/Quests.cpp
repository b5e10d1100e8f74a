// Main quests, daily quests and the chest that daily quests fill; and the running events.
#include "config/model/Events.h"
#include "config/model/Features.h"
#include "config/rules/Rewards.h"
#include "server/Events.h"
#include "server/Rules.h"

namespace server {

// ---- handing out quests

static bool fits(const Quest& quest, int level) {
    // Both limits are included, and a LevelMax of 0 means no upper limit: 5 and 0 fit every level
    // from 5 on.
    return quest.LevelMin <= level && (!quest.LevelMax || level <= quest.LevelMax);
}

// The three ids together name one goal; placeOf compares all of them with the request.
static Ref<QuestPlayer> newQuest(int quest, int info, int attribute) {
    auto q = make<QuestPlayer>();
    q->ID = quest;
    q->QuestInfoID = info;
    q->QuestAttributeID = attribute;
    return q;
}

// The goals of a quest in order, one for each time that it is claimed; null after the last.
static Ref<QuestPlayer> goal(const GameConfig& config, const Quest& quest, int number) {
    if (!quest.ListQuest) return nullptr;
    // Walks the infos as if their goals formed one long list. With infos of 2 and 3 goals, number
    // 3 passes the first, becomes 1 and picks the second goal of the second info. An unknown info
    // counts as having no goals and is skipped.
    for (int id : quest.ListQuest) {
        auto info = find(config.QuestInfos, &QuestInfo::Id, id);
        int goals = info ? count(info->MainAttributes) : 0;
        if (number < goals) return newQuest(quest.Id, id, info->MainAttributes[number]);
        number -= goals;
    }
    return nullptr;
}

// Gives the player the next goal of each quest that fits his level and of which he holds none. The
// number of goals claimed so far is the index of the next one. Calling it again adds nothing, so
// it can run before every listing and after every claim; a quest whose goals are all claimed
// yields null and stays away.
void dealMainQuests(Player& player, const GameConfig& config) {
    if (!config.MainQuests) return;
    for (auto& quest : config.MainQuests)
        if (fits(*quest, player.info().Level) && !find(player.MainQuests, &QuestPlayer::ID, quest->Id))
            if (auto next = goal(config, *quest, player.ClaimedMainQuests.get(quest->Id)))
                player.MainQuests.add(next);
}

static Ref<GetQuestsResponseData> getMainQuests(Call& call, GetQuestRequestData&) {
    dealMainQuests(call.player(), call.config);
    // Comes after the dealing, so that it sees the new quests too.
    call.countReached();
    auto reply = make<GetQuestsResponseData>();
    reply->Quests = call.player().MainQuests;
    return reply;
}

// One of today's quests that the player does not have. What he has exchanged comes back only when he has had
// all others; null when there is none.
static Ref<QuestPlayer> drawDailyQuest(Call& call) {
    std::vector<Ref<QuestPlayer>> others, exchanged;
    if (call.config.DailyQuests)
        for (auto& quest : call.config.DailyQuests) {
            // A claimed daily quest stays in the list, so it counts as held here and is not dealt
            // again.
            if (!fits(*quest, call.info().Level) || !quest->ListQuest ||
                find(call.player().DailyQuests, &QuestPlayer::ID, quest->Id))
                continue;
            auto& choice = call.player().ExchangedQuests.contains(quest->Id) ? exchanged : others;
            // Each attribute becomes an entry of its own, so a quest with four of them is in the
            // draw four times, one with a single attribute once.
            for (int id : quest->ListQuest)
                if (auto info = find(call.config.QuestInfos, &QuestInfo::Id, id);
                    info && info->DailyAttributes)
                    for (int attribute : info->DailyAttributes)
                        choice.push_back(newQuest(quest->Id, id, attribute));
        }
    auto& choice = others.empty() ? exchanged : others;
    return choice.empty() ? nullptr : choice[size_t(call.random.range(0, int(choice.size())))];
}

static Ref<GetQuestsResponseData> getDailyQuests(Call& call, GetQuestRequestData&) {
    constexpr int Open = 3, All = 4;  // the last one opens with an advert
    auto& quests = call.player().DailyQuests;
    // The list stays with the player, so a later call only fills what is missing. It may end up
    // shorter than four when no quest is left to draw.
    while (quests.size() < All) {
        auto quest = drawDailyQuest(call);
        if (!quest) break;
        // Read before the add: at sizes 0, 1 and 2 the quest is open, at 3 it is locked.
        quest->Locked = quests.size() >= Open;
        quests.add(quest);
    }
    auto reply = make<GetQuestsResponseData>();
    reply->Quests = quests;
    return reply;
}

// ---- changing and claiming

template <class Request> static int placeOf(const List<Ref<QuestPlayer>>& quests, const Request& request) {
    // All three ids must match, so a request for an earlier goal of the same quest does not hit
    // the present one. Callers use the result as an index without a check, because a miss throws.
    for (int i = 0; i < quests.size(); ++i)
        if (quests[i]->ID == request.ID && quests[i]->QuestInfoID == request.InfoID &&
            quests[i]->QuestAttributeID == request.AttributeID)
            return i;
    throw Refusal{ReturnCode::InvalidArguments};
}

static Ref<ChangeDailyQuestResponseData> changeDailyQuest(Call& call, ChangeDailyQuestRequestData& request) {
    auto& quests = call.player().DailyQuests;
    int place = placeOf(quests, request);
    // Its reward would be lost, or the advert that opens it saved.
    require(!quests[place]->Done && !quests[place]->Locked, ReturnCode::NotAllowed);
    auto& allowed = need(call.config.QuestConfig).ChangeQuestInfos;
    // Each exchange has its own entry, numbered from 1. After two exchanges entry 3 is looked up,
    // and the first number without an entry ends the exchanges.
    auto change = find(allowed, &ChangeQuestInfo::Number, call.info().NumberOfTimesChangedQuest + 1);
    if (need(change, ReturnCode::OutOfTimesChangeQuest).Condition == ChangeQuestCondition::ViewAds)
        call.watched(request.AdUnitID);
    // Drawn while the old quest is still in the list, so the same quest cannot come back at once.
    // Nothing has been changed yet, so when none is left the refusal costs the player no exchange.
    auto next = drawDailyQuest(call);
    need(next, ReturnCode::OutOfTimesChangeQuest);
    ++call.info().NumberOfTimesChangedQuest;
    // Puts the old quest in the reserve list of drawDailyQuest.
    call.player().ExchangedQuests.add(request.ID);
    quests[place] = next;
    auto reply = make<ChangeDailyQuestResponseData>();
    reply->ID = next->ID;
    reply->InfoID = next->QuestInfoID;
    reply->AttributeID = next->QuestAttributeID;
    return reply;
}

// Serves both books. It leaves the quest in its list: a claimed daily quest has to stay there to
// count for the big quest, while claimMainQuest takes its own out afterwards.
static Ref<ClaimQuestResponseData> claim(Call& call, QuestBook book, const Ref<QuestPlayer>& quest) {
    require(!quest->AlreadyClaimRewards, ReturnCode::AlreadyClaimRewards);
    require(quest->Done && !quest->Locked, ReturnCode::UnfinishedQuest);
    // Set before the grant, so that one goal pays once.
    quest->AlreadyClaimRewards = true;
    auto facts = factsOf(call.config, book, quest);
    auto reply = make<ClaimQuestResponseData>();
    reply->QuantityReward = call.grant(need(facts.attribute).Rewards);
    return reply;
}

static Ref<ClaimQuestResponseData> claimMainQuest(Call& call, ClaimQuestRequestData& request) {
    auto& player = call.player();
    int place = placeOf(player.MainQuests, request);
    // Brings the progress up to date first, as claim refuses a quest that is not marked Done.
    call.countReached();
    auto reply = claim(call, QuestBook::Main, player.MainQuests[place]);
    // Must come before the dealing, which passes over every quest that the player still holds.
    player.MainQuests.removeAt(place);
    // This count picks the next goal; left as it was, the dealing below would hand out the claimed
    // one again.
    player.ClaimedMainQuests.set(request.ID, player.ClaimedMainQuests.get(request.ID) + 1);
    dealMainQuests(player, call.config);
    // The goal just dealt may already be reached.
    call.countReached();
    return reply;
}

// Once a day, after three daily quests. What the player has already gives way to the second choice.
static Ref<ClaimQuestResponseData> claimBigQuest(Call& call, ClaimRewardsBigQuestRequestData&) {
    auto& info = call.info();
    require(!info.GetBigQuest, ReturnCode::AlreadyClaimRewards);
    int done = 0;
    // Adds 1 for each finished quest, whether or not its own reward has been claimed.
    for (auto& quest : call.player().DailyQuests) done += quest->Done;
    require(done >= 3, ReturnCode::UnfinishedQuest);

    // The chest depends on the player's level and on how many he has had, since the index moves on
    // by one with each claim.
    auto chest = bigQuestReward(call.config.BigQuestRewards, info.BigQuestCycleIndex, info.Level);
    auto items = List<Ref<RewardItem>>::empty();
    for (int i = 0; i < count(need(chest).Rewards); ++i) {
        // Rewards and backups are paired by place. If the player owns reward 2, backup 2 takes its
        // place; a reward without a backup stays even when he owns it.
        auto item = chest->Rewards[i], other = at(chest->BackupRewards, i);
        items.add(other && owns(*call.player().Account, *item) ? other : item);
    }
    auto reply = make<ClaimQuestResponseData>();
    // Drawn here and given one by one, because the reply must show the very items that the draw
    // produced.
    reply->Rewards = call.drawn(items);
    reply->QuantityReward = List<int>::empty();
    // Quantities go in the order of the items, so both lists can be read by the same index.
    for (auto& item : reply->Rewards) {
        call.give(*item);
        reply->QuantityReward.add(item->Quantity);
    }
    ++info.BigQuestCycleIndex;
    info.GetBigQuest = true;
    return reply;
}

// ---- events

static Ref<EventDetail> detailOf(const EventContent& group, const EventData& event, DateTime start) {
    auto detail = make<EventDetail>();
    detail->ID = group.Id;
    detail->SubID = event.Id;
    detail->TimeStart = start;
    return detail;
}

// The running event of each group, or with `whole` all events of a group from the same start.
static List<Ref<EventDetail>> running(Call& call, const List<Ref<EventContent>>& groups, bool whole = false) {
    auto events = List<Ref<EventDetail>>::empty();
    if (groups)
        for (auto& group : groups) {
            // No running event means that the group is left out, also with `whole`, since there is
            // no start to report.
            auto running = runningEvent(*group, call.now);
            if (!running.event) continue;
            for (auto& event : group->Events) {
                // The player is checked for each event, so a group shown whole may still lack
                // some.
                if ((!whole && event != running.event) || !isFor(call.player(), {event, running.start}))
                    continue;
                events.add(detailOf(*group, *event, running.start));
            }
        }
    return events;
}

static Ref<GetEventsResponseData> getEvents(Call& call) {
    auto reply = make<GetEventsResponseData>();
    // Without an event config the reply goes out with its lists unset.
    if (auto& events = call.config.EventConfig) {
        reply->DailyEvent = List<Ref<EventDetail>>::empty();
        reply->GoldEvent = List<Ref<EventDetail>>::empty();
        // The same offers that a gold purchase applies, here asked for the present moment, so what
        // is shown agrees with what deliver adds.
        for (auto& [isOfDay, key, group, running] : goldOffers(call.player(), call.config, call.now))
            (isOfDay ? reply->DailyEvent : reply->GoldEvent)
                .add(detailOf(*group, *running.event, running.start));
        // Only weapon and special events hang on this; the events for trying weapons below are
        // listed for everyone they fit.
        if (isOfferedAnything(call.player())) {
            reply->WeaponEvent = running(call, events->WeaponEvent);
            reply->SpecialEvent = running(call, events->SpecialEvent, true);  // packs stand side by side
        }
        reply->TryWeaponEvent = running(call, events->TryWeaponEvent);
    }
    return reply;
}

void addQuestRules(Rules& rules) {
    rules.add(api::GetMainQuest, getMainQuests);
    rules.add(api::GetDailyQuest, getDailyQuests);
    rules.add(api::ChangeDailyQuest, changeDailyQuest);
    rules.add(api::UnlockDailyQuest, [](Call& call, UnlockDailyQuestRequestData& request) {
        auto& quests = call.player().DailyQuests;
        quests[placeOf(quests, request)]->Locked = false;
    });
    rules.add(api::ClaimMainQuest, claimMainQuest);
    rules.add(api::ClaimDailyQuest, [](Call& call, ClaimQuestRequestData& request) {
        auto& quests = call.player().DailyQuests;
        // A wrong id is refused by placeOf before claim is reached.
        return claim(call, QuestBook::Daily, quests[placeOf(quests, request)]);
    });
    rules.add(api::ClaimBigQuest, claimBigQuest);
    rules.add(api::GetPlayerOffer, getEvents);
}

}
