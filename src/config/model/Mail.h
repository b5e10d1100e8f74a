#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

namespace game {

struct RewardItem;

struct MailNews : Record {
    MESSAGE(MailNews);
    SUBTYPES(1);
    MEMBER(1, MailObjectID, Text);
    MEMBER(2, Title, Text);               // localisation term
    MEMBER(3, Message, Text);             // localisation term
    MEMBER(4, TimeReceiveUTC, DateTime);  // shown in local time
    MEMBER(5, LifeTime, TimeSpan);
    MEMBER(6, WasOpened, bool);  // opened; of a reward mail: claimed
    MEMBER(7, Owners, List<Text>);
    MEMBER(8, Vcode, int32_t);
};

struct MailReward : MailNews {
    MESSAGE(MailReward, MailNews);
    SUBTYPES(1);
    MEMBER(1, Reward, List<Ref<RewardItem>>);  // granted on claiming
    MEMBER(2, WasRead, bool);                  // the mail was opened
    MEMBER(3, Infos, List<int32_t>);           // two entries fill the body: score, place minus 1
};

// Mail that delivers a purchase.
struct MailRewardIAP : MailReward {
    MESSAGE(MailRewardIAP, MailReward);
    MEMBER(1, ProductID, Text);         // store id of the product
    MEMBER(2, Platform, PlatformType);  // store of the purchase
};

// Mail with a leaderboard's result; JSON only.
struct MailRewardLeaderboard : MailReward {
    RECORD(MailRewardLeaderboard, MailReward);
    MEMBER(0, Names, List<Text>);                         // winners
    MEMBER(0, UserRewards, List<List<Ref<RewardItem>>>);  // their rewards, in the same order
};

}
