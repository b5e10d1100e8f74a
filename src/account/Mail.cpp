// The three mailboxes: news, rewards, and the goods of store purchases.
#include "config/model/Mail.h"
#include "account/Common.h"
#include "config/model/Rewards.h"

namespace game {

// ---- each mailbox is asked for once, but not during the tutorial

Response<GetMailNewsResponseData> C_DataManager::GetMailNews() {
    // During the tutorial the cached answer goes back as it stands, empty if nothing was fetched
    // before, and no request is sent.
    if (CheckTutorialMode()) return GetMailNewsResponseData;
    return once(GetMailNewsResponseData, [&] { return ask(SocketI->GetMailNews); });
}
Response<GetMailRewardResponseData> C_DataManager::GetMailRewards() {
    if (CheckTutorialMode()) return GetMailRewardsResponseData;
    return once(GetMailRewardsResponseData, [&] { return ask(SocketI->GetMailRewards); });
}
Response<GetMailPurchaseResponseData> C_DataManager::GetMailPurchases() {
    if (CheckTutorialMode()) return GetMailPurchaseResponseData;
    auto mailbox = once(GetMailPurchaseResponseData, [&] { return ask(SocketI->GetMailPurchases); });
    // An empty mailbox leaves the flag alone, since it does not disprove an earlier purchase:
    // TakeProfile may have set it from the number of payments.
    if (mailbox && mailbox->Data && count(mailbox->Data->Mails)) player().HavePurchase = true;
    return mailbox;
}

// ---- reading and claiming

// Sets a flag of a mail, and announces the mailbox, also when the mail is not in it. Answers the mail.
template <class Box, class M, class Mail, class Flagged>
static Ref<Mail> mark(const Response<Box>& mailbox, const Ref<M>& changed, List<Ref<Mail>> Box::* mails,
                      const Text& id, bool Flagged::* flag) {
    // A mailbox without mails ends here, before the message, so listeners are not told of a box
    // that holds nothing to show.
    if (!mailbox || !mailbox->Data || !count((*mailbox->Data).*mails)) return nullptr;
    // The ID is named through MailNews for reward mails, too: their class derives from it. For the
    // same reason Flagged is deduced apart from Mail, as a flag may be declared in the base.
    auto mail = find((*mailbox->Data).*mails, &MailNews::MailObjectID, id);
    if (mail) (*mail).*flag = true;
    tell(changed, mailbox);
    return mail;
}

// Overwrites the amounts by position, as far as both lists reach: three quantities for a mail with
// two rewards set these two, and the third is ignored. Callers come here after a successful
// answer, for the response itself is not tested.
static void takeQuantities(const Ref<MailReward>& mail, const Response<ClaimRewardsResponseData>& response) {
    if (!mail || !response->Data) return;
    auto& quantities = response->Data->QuantityReward;
    for (int i = 0; i < std::min(count(quantities), count(mail->Reward)); ++i)
        mail->Reward[i]->Quantity = quantities[i];
}

// It changes the account, but no order waits for it: the next may be to claim what the letter holds.
template <class M> static Response<Record> noteReading(const Ref<M>& message, const Text& mailId) {
    // It needs a name: an unnamed temporary would end with this line, before ask has run.
    const api::OrderUnderWay reading;
    return ask(message, mailId);
}

Response<Record> C_DataManager::ReadMailNews(Text mailId) {
    auto response = noteReading(SocketI->ReadMailNews, mailId);
    if (isOk(response))
        mark(GetMailNewsResponseData, SocketO->OnMailNewsResponseDataChange,
             &game::GetMailNewsResponseData::Mails, mailId, &MailNews::WasOpened);
    return response;
}
Response<Record> C_DataManager::ReadMailRewards(Text mailId) {
    auto response = noteReading(SocketI->ReadMailRewards, mailId);
    // Reading sets WasRead here and claiming sets WasOpened, so a letter can be read and still
    // hold its reward. For news, reading sets WasOpened itself.
    if (isOk(response))
        mark(GetMailRewardsResponseData, SocketO->OnMailRewardsResponseDataChange,
             &GetMailRewardResponseData::Mails, mailId, &MailReward::WasRead);
    return response;
}
Response<Record> C_DataManager::ReadMailPurchases(Text mailId) {
    auto response = noteReading(SocketI->ReadMailPurchases, mailId);
    if (isOk(response))
        mark(GetMailPurchaseResponseData, SocketO->OnMailPurchasesResponseDataChange,
             &game::GetMailPurchaseResponseData::Mails, mailId, &MailReward::WasRead);
    return response;
}

Response<ClaimRewardsResponseData> C_DataManager::ClaimMailRewards(Text mailId) {
    auto answer = change([&] { return ask(SocketI->ClaimMailRewards, mailId); });
    if (answer.isOk())
        takeQuantities(mark(GetMailRewardsResponseData, SocketO->OnMailRewardsResponseDataChange,
                            &GetMailRewardResponseData::Mails, mailId, &MailNews::WasOpened),
                       answer);
    return answer;
}
Response<ClaimRewardsResponseData> C_DataManager::ClaimMailPurchases(Text mailId) {
    auto answer = change([&] { return ask(SocketI->ClaimMailPurchases, mailId); });
    // A refused claim leaves the mail unopened and the purchase unconfirmed.
    if (!answer.isOk()) return answer;
    auto mail = mark(GetMailPurchaseResponseData, SocketO->OnMailPurchasesResponseDataChange,
                     &game::GetMailPurchaseResponseData::Mails, mailId, &MailNews::WasOpened);
    // The purchase is confirmed once the server has granted the claim, and just for a mail that is
    // known here and has a reward list: the product ID comes from that mail.
    if (mail && mail->Reward) tell(SocketO->ConfirmPendingPurchase, mail->ProductID);
    takeQuantities(mail, answer);
    return answer;
}

// A mailbox that was fetched past this cache is as good as one of its own.
void C_DataManager::KeepMailPurchases(const Response<game::GetMailPurchaseResponseData>& mailbox) {
    // Fills an empty cache and replaces nothing, so flags already set on the mails kept here are
    // not lost.
    if (!GetMailPurchaseResponseData) GetMailPurchaseResponseData = mailbox;
}

void C_DataManager::AddNewMailRewardIAP(Ref<MailRewardIAP> mail) {
    if (!mail) return;
    auto& mailbox = GetMailPurchaseResponseData;
    // Taken by reference, so that a list made on the next line ends up in the cached mailbox and
    // not in a copy.
    auto& mails = dataOf(mailbox).Mails;
    if (!mails) mails = List<Ref<MailRewardIAP>>::empty();
    mails.add(mail);
    tell(SocketO->OnMailPurchasesResponseDataChange, mailbox);
    player().HavePurchase = true;
}

}
