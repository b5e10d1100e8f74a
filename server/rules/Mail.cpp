// The three mailboxes: news, rewards, and the goods of store purchases.
#include "server/Rules.h"

namespace server {

// Lists the player's mails, marks them as read and pays out their rewards. Each request names a
// mail by its id; mail finds it in the list concerned or refuses, and claim then checks it, marks
// it and grants its goods. Reading news sets WasOpened, but reading the other two kinds sets only
// WasRead, because claim takes WasOpened to mean that the goods are gone.
template <class Reply, class Mail> static Ref<Reply> mailbox(const List<Ref<Mail>>& mails) {
    auto reply = make<Reply>();
    reply->Mails = mails;
    return reply;
}

// One member pointer serves all three lists, so every mail type must have its id from the same
// base.
template <class Mail> static Mail& mail(const List<Ref<Mail>>& mails, const Text& id) {
    return need(find(mails, &MailNews::MailObjectID, id), ReturnCode::MailRewardInvalid);
}

// A mail without lifetime never expires.
template <class Mail> static Ref<ClaimRewardsResponseData> claim(Call& call, Mail& mail) {
    // Purchase mails for subscriptions arrive already opened and are turned away here.
    require(!mail.WasOpened, ReturnCode::MailRewardWasClaimed);
    require(!mail.LifeTime.ticks || call.now < mail.TimeReceiveUTC + mail.LifeTime,
            ReturnCode::MailRewardExpired);
    // Marked before the grant, so the same mail does not pay twice.
    mail.WasOpened = true;
    auto reply = make<ClaimRewardsResponseData>();
    reply->QuantityReward = call.grant(mail.Reward);
    return reply;
}

void addMailRules(Rules& rules) {
    rules.add(api::GetMailNews,
              [](Call& call) { return mailbox<GetMailNewsResponseData>(call.player().News); });
    rules.add(api::GetMailRewards,
              [](Call& call) { return mailbox<GetMailRewardResponseData>(call.player().Rewards); });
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
