// The three mailboxes: news, rewards, and the goods of store purchases.
#include "config/rules/Rewards.h"
#include "server/Rules.h"
#include "server/Store.h"

namespace server {

template <class Reply, class Mail> static Ref<Reply> mailbox(const List<Ref<Mail>>& mails) {
    auto reply = make<Reply>();
    reply->Mails = mails;
    return reply;
}

template <class Mail> static Mail& mail(const List<Ref<Mail>>& mails, const Text& id) {
    return need(find(mails, &MailNews::MailObjectID, id), ReturnCode::MailRewardInvalid);
}

// A mail without lifetime never expires.
template <class Mail> static Ref<ClaimRewardsResponseData> claim(Call& call, Mail& mail) {
    require(!mail.WasOpened, ReturnCode::MailRewardWasClaimed);
    require(!mail.LifeTime.ticks || call.now < mail.TimeReceiveUTC + mail.LifeTime,
            ReturnCode::MailRewardExpired);
    mail.WasOpened = true;
    auto reply = make<ClaimRewardsResponseData>();
    reply->QuantityReward = call.grant(mail.Reward);
    return reply;
}

// When the leaderboards start anew, on Mondays, each player gets a letter about the place that wins most.
static void rewardPlace(Call& call) {
    auto& player = call.player();
    DateTime monday = call.now.startOfDay().addDays(-((call.now.dayOfWeek() + 6) % 7));
    DateTime paid = std::exchange(player.PaidWeek, monday);
    if (!paid.ticks() || paid >= monday || !call.config.TopRewardConfig) return;
    Text id = "place-" + std::to_string(monday.ticks());
    if (find(player.Rewards, &MailReward::MailObjectID, id)) return;  // the clock was put back meanwhile
    auto& info = call.info();
    auto letter = make<MailReward>();
    for (int region = 0; region <= info.DunecrestScore; ++region) {
        int place = call.store.placeOf(info.AccountID, region, "");
        auto rewards = placeRewards(*call.config.TopRewardConfig, region, place, info.Rank->RankPoint);
        auto worth = [](auto& list) { return at(list, 0) ? list[0]->QuantityMin : 0; };
        if (worth(rewards) <= worth(letter->Reward)) continue;
        letter->Reward = rewards;
        letter->Infos = {region, place};
    }
    if (!letter->Reward) return;
    letter->MailObjectID = id;
    letter->Title = "mail_place";
    letter->Message = "mail_place_text";
    letter->TimeReceiveUTC = monday;
    player.Rewards.add(letter);
}

void addMailRules(Rules& rules) {
    rules.add(api::GetMailNews,
              [](Call& call) { return mailbox<GetMailNewsResponseData>(call.player().News); });
    rules.add(api::GetMailRewards, [](Call& call) {
        rewardPlace(call);
        return mailbox<GetMailRewardResponseData>(call.player().Rewards);
    });
    rules.add(api::GetMailPurchases,
              [](Call& call) { return mailbox<GetMailPurchaseResponseData>(call.player().Purchases); });

    rules.add(api::ReadMailNews, [](Call& call, ReadMailNewsRequestData& request) {
        mail(call.player().News, request.MailObjectID).WasOpened = true;
    });
    rules.add(api::ReadMailRewards, [](Call& call, ReadMailNewsRequestData& request) {
        mail(call.player().Rewards, request.MailObjectID).WasRead = true;
    });
    rules.add(api::ReadMailPurchases, [](Call& call, ReadMailNewsRequestData& request) {
        mail(call.player().Purchases, request.MailObjectID).WasRead = true;
    });

    rules.add(api::ClaimMailRewards, [](Call& call, ClaimMailRewardRequestData& request) {
        return claim(call, mail(call.player().Rewards, request.MailObjectID));
    });
    rules.add(api::ClaimMailPurchase, [](Call& call, ClaimMailRewardRequestData& request) {
        return claim(call, mail(call.player().Purchases, request.MailObjectID));
    });
}

}
