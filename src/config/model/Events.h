#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct DictionaryIntWrapper;
struct EventContent;
struct EventData;
struct InviteCycle;
struct RewardItem;

// Event groups by kind.
struct EventConfig : Record {
    MESSAGE(EventConfig);
    MEMBER(1, DailyEvent, List<Ref<EventContent>>);
    MEMBER(2, GoldEvent, List<Ref<EventContent>>);
    MEMBER(3, WeaponEvent, List<Ref<EventContent>>);     // weapon discounts
    MEMBER(4, SpecialEvent, List<Ref<EventContent>>);    // start packs
    MEMBER(5, TryWeaponEvent, List<Ref<EventContent>>);  // weapon trials
};

// One group of events.
struct EventContent : Record {
    MESSAGE(EventContent);
    MEMBER(1, Id, int32_t);  // named by the server
    MEMBER(2, Events, List<Ref<EventData>>);
    MEMBER(3, Active, bool);  // false: ignored
};

struct EventData : Record {
    MESSAGE(EventData);
    MEMBER(1, Id, int32_t);
    MEMBER(2, EventType, game::EventType);
    MEMBER(3, Title, Text);  // localisation term; replaced by its translation when kept
    MEMBER(4, Content, Text);
    MEMBER(5, TimeStart, DateTime);                 // UTC; set from the server's data
    MEMBER(6, LifeTimeHour, float);                 // length; 0 never expires
    MEMBER(7, Parameters, List<int32_t>);           // numbers by event type; the second names the subject
    MEMBER(8, ItemEffects, List<Ref<RewardItem>>);  // what it grants or changes
    MEMBER(9, ParentId, int32_t);                   // group whose purchase ends it
    MEMBER(10, IAPAmounts, List<Ref<DictionaryIntWrapper>>);    // purchase requirements; one set must be met
    MEMBER(11, RankMapPlays, List<Ref<DictionaryIntWrapper>>);  // play requirements; one set must be met

    // ---- not used by the game
    // Whether it asks for purchases or plays at all, and whether these meet one of its sets.
    bool PassIAPAmounts() const { return IAPAmounts && !IAPAmounts.isEmpty(); }
    bool PassIAPAmounts(const List<int>& PaymentIds) const;
    bool PassRankMapPlay() const { return RankMapPlays && !RankMapPlays.isEmpty(); }
    bool PassRankMapPlay(const Map<int, int>& rankMapPlay) const;
};

// Invitation of friends.
struct InviteConfig : Record {
    MESSAGE(InviteConfig);
    MEMBER(1, LimitPerDay, int32_t);
    MEMBER(2, Title, Text);
    MEMBER(3, Message, Text);
    MEMBER(4, LifeTimeHour, int32_t);
    MEMBER(5, Rewards, List<Ref<RewardItem>>);
    MEMBER(6, ShowPerRow, int32_t);                   // cycles shown at once
    MEMBER(7, InviteCycles, List<Ref<InviteCycle>>);  // in order
    MEMBER(8, TitleText, Text);
    MEMBER(9, MessageText, Text);
    MEMBER(10, CallToActionText, Text);
    MEMBER(11, DeepLinkUrl, Text);
    MEMBER(12, AndroidPlatformClientId, Text);
    MEMBER(13, IOSPlatformClientId, Text);
    MEMBER(14, RewardsPerInvite, Map<int32_t, List<Ref<RewardItem>>>);  // rewards for each invitation
};

// Reward for a number of invitations.
struct InviteCycle : Record {
    MESSAGE(InviteCycle);
    MEMBER(1, Id, int32_t);
    MEMBER(2, Amount, int32_t);        // invitations in this cycle
    MEMBER(3, TotalInvites, int32_t);  // total invitations that complete it
    MEMBER(4, Rewards, List<Ref<RewardItem>>);
};

}
