/*
 * Draws one letter of the mailbox and handles its opening, reading and claiming. MailRow has the
 * common part: a click closes the other letters, resizes this one and scrolls to it, while the
 * kinds of letter supply Read and OpenHeight. RewardMailRow adds the claim and asks its subclasses
 * for the messages and rewards to use. A letter comes in through a SocketO message, whose setter
 * keeps it in mail_ and fills the texts. The marks are drawn from WasOpened in that letter, so
 * code here that sets it calls ShowMarks afterwards.
 */
#include "screens/social/mail/MailRow.h"
#include "config/model/Mail.h"
#include "config/model/Rewards.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/device/Phone.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollPanel.h"
#include "engine/ui/Ui.h"
#include "framework/util/TMK_Helper.h"
#include "framework/widgets/UiHelper.h"
#include "state/Config.h"
#include "state/queries/Dunecrest.h"
#include "state/queries/Store.h"
#include "text/Culture.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include "widgets/GrantedRewards.h"
#include "widgets/ServerRequest.h"
#include "widgets/offers/GearTerms.h"
#include "widgets/rewards/C_ItemReward.h"

namespace game {

REGISTER_COMPONENT(MailRow);
REGISTER_COMPONENT(C_MailNewScrollViewRow);
REGISTER_COMPONENT(RewardMailRow);
REGISTER_COMPONENT(C_MailRewardScrollViewRow);
REGISTER_COMPONENT(C_MailPurchaseScrollViewRow);

constexpr float Width = 1372, ClosedHeight = 132, EnvelopeHeight = 92;  // of an open letter's envelope

// ---- texts

static Text withLineBreaks(const Text& text) {
    // A backslash followed by the letter n arrives as two characters and becomes one real line
    // break. If the pair stands at index 1, it is replaced there and the search goes on at index
    // 2.
    std::string lines = text.str();
    for (size_t i = 0; (i = lines.find("\\n", i)) != lines.npos; ++i) lines.replace(i, 2, "\n");
    return lines;
}

void MailRow::Write(const Ref<Label>& label, const Text& content) {
    // Tags are understood only in the game's own terms. Content that is no term is shown with its
    // tags as plain characters.
    bool isTerm = !UITextContent::GetI2Empty(content).isEmpty();
    label->setUnderstandsTags(isTerm);
    label->setText(withLineBreaks(UITextContent::GetI2(content)));
}

void MailRow::Write(const Ref<Label>& label, const Text& content, const Text& first, const Text& second) {
    // The term is looked up first, because the places for the values are in its text and not in
    // its key.
    Write(label, content);
    label->setText(Format(label->text(), first, second));
}

void MailRow::ShowDate(DateTime received) { DayTxt->setText(DateAndTime(received.toLocal(), true)); }

// ---- opening and closing

void MailRow::OnComponentCreate() { ToggleBtn->onClick.add({this, &MailRow::ToggleClicked}); }

void MailRow::ShowMarks() {
    TMK_Helper::SetActive(ntfImg, !mail_->WasOpened);
    TMK_Helper::SetActive(doneMail, mail_->WasOpened);
    ObjDone->setActive(mail_->WasOpened);
}

void MailRow::CloseAll(const SceneObject& list) {
    for (auto& letter : list.children())
        if (auto row = letter->get<MailRow>()) row->SetOpen(false);
}

void MailRow::RefreshAll(const SceneObject& list) {
    // ShowMarks reads mail_, so rows that have no letter yet are passed over.
    for (auto& letter : list.children())
        if (auto row = letter->get<MailRow>(); row && row->mail_) row->ShowMarks();
}

void MailRow::ToggleClicked() {
    if (!mail_) return;
    takeRepeats();  // a double click opens it, and does not close it unread
    // Noted before CloseAll, which closes this row too; afterwards each click would look like an
    // opening.
    bool opens = !isOpen_;
    CloseAll(*object()->parent());
    SetOpen(opens);
    ScrollHere();
}

// When opening, the order matters: the content is activated, then laid out, and only then
// measured, because OpenHeight reads sizes that the layout has to bring up to date. Closing needs
// no layout, as the closed height is fixed.
void MailRow::SetOpen(bool open) {
    isOpen_ = open;
    Letter->setActive(open);
    if (open) Read();
    auto& row = *Rectangle::of(*object());
    if (open) row.layOut();
    row.setSize({Width, open ? OpenHeight() : ClosedHeight});
    auto& envelope = *Rectangle::of(*ToggleBtn->object());
    envelope.setSize({envelope.size().x, open ? EnvelopeHeight : ClosedHeight});
    if (open) LeaveDragsToList();
}

// What fits needs no scrolling of its own.
void MailRow::LeaveDragsToList() {
    for (auto& panel : Letter->getAllBelow<ScrollPanel>()) {
        // Content less window is what remains hidden. Content 500 high in a window of 400 keeps
        // its own scrolling; at 400.5 it loses it, as a single unit or less does not count.
        Vec2 hidden = panel->content()->size() - Rectangle::of(*panel->object())->size();
        panel->setEnabled(std::max(hidden.x, hidden.y) > 1);
    }
}

// All others are closed now, so the place of each is known.
void MailRow::ScrollHere() {
    // Slot is the step from one closed row to the next. It has to fit ClosedHeight and the spacing
    // of the list, or the scroll misses its row.
    constexpr float Slot = 150, Margin = 10;
    auto* list = object()->parent();
    auto panel = list->parent() ? list->parent()->get<ScrollPanel>() : nullptr;
    if (!panel) return;
    auto& view = *Rectangle::of(*panel->object());
    // Laid out first, so that the list's height below includes the letter that was just opened.
    view.layOut();
    float hidden = Rectangle::of(*list)->size().y - view.size().y;
    // The row at index 4 starts at 4 * 150 - 10 = 590; with 1180 hidden that scrolls to 0.5. The
    // first row gives -10 and is clamped to 0. A list shorter than its view has a negative hidden
    // part, and the divisor of at least 1 keeps the sign right.
    float fromTop = float(object()->siblingIndex()) * Slot - Margin;
    panel->scrollTo({0, clamp01(fromTop / std::max(hidden, 1.f))}, 0.2f);
}

// ---- news

void C_MailNewScrollViewRow::SocketLink() {
    SocketO->SetMailNew->Register(nullptr, {this, &C_MailNewScrollViewRow::SetMailNew});
}
void C_MailNewScrollViewRow::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void C_MailNewScrollViewRow::OnComponentCreate() {
    MailRow::OnComponentCreate();
    if (updateBtn) updateBtn->onClick.add([] { phone().open(Config::AndroidUrl); });
}

void C_MailNewScrollViewRow::SetMailNew(Ref<MailNews> mail) {
    mail_ = mail;
    if (!mail) return;
    // This title is a key and not a text to show as it stands: it brings up the update button and
    // puts the next version into title and content.
    bool isNewVersion = mail->Title == "mail_notifi_new_version";
    TMK_Helper::SetActive(updateBtn, isNewVersion);
    if (isNewVersion) {
        Write(TitleTxt, mail->Title, Config::NextVersion);
        Write(ContentTxt, mail->Message, Config::NextVersion);
    } else {
        Write(TitleTxt, mail->Title);
        Write(ContentTxt, mail->Message);
    }
    ShowDate(mail->TimeReceiveUTC);
    ShowMarks();
}

// Told once, whether the server hears it or not.
void C_MailNewScrollViewRow::Read() {
    if (mail_->WasOpened) return;
    mail_->WasOpened = true;
    ShowMarks();
    // Nothing waits for the answer. The message and the id are copied, so the call does not need
    // the row.
    startFuture([read = SocketI->ReadMailNews, id = mail_->MailObjectID] { return read->Call(id); });
}

// A text 300 high makes a row of 420. The value is right only after the layout, which SetOpen sees
// to.
float C_MailNewScrollViewRow::OpenHeight() const { return ContentTxt->rectangle().size().y + 120; }

// ---- rewards and purchases

MailReward& RewardMailRow::mail() const { return static_cast<MailReward&>(*mail_); }

void RewardMailRow::OnComponentCreate() {
    MailRow::OnComponentCreate();
    ClaimBtn->onClick.add({this, &RewardMailRow::ClaimClicked});
}

void RewardMailRow::ShowMarks() {
    MailRow::ShowMarks();
    // Claiming is offered only as long as the letter is not marked as opened.
    TMK_Helper::SetActive(ClaimBtn, !mail_->WasOpened);
}

void RewardMailRow::ShowRewards(const List<Ref<RewardItem>>& rewards) {
    // Cells are added and none is removed, so a second call on the same row would show the rewards
    // twice.
    for (auto& reward : mail_->WasOpened ? orEmpty(rewards) : ContentsOf(rewards)) {
        auto cell = instantiate(ItemReward, ItemRewardParent.get());
        cell->setActive(true);
        cell->get<C_ItemReward>()->SetItem(reward);
    }
}

// Told again each time it opens, until the server has answered.
void RewardMailRow::Read() {
    // WasRead is set when the answer comes, not when the call goes out, so a failed call is
    // repeated at the next opening. A claimed letter needs no report any more.
    if (mail().WasRead || mail_->WasOpened) return;
    startFuture([read = messages().read, id = mail_->MailObjectID] {
        return read->Call(id);
    })->onSuccess({this, &RewardMailRow::OnRead});
}
void RewardMailRow::OnRead() { mail().WasRead = true; }

// A refused letter stays as it is, to be claimed again.
void RewardMailRow::ClaimClicked() {
    askServer(this, messages().claim, mail_->MailObjectID)->then({this, &RewardMailRow::OnClaimed});
}

void RewardMailRow::OnClaimed(Ref<ClaimRewardsResponseData> answer) {
    // A reference into the letter: the amounts that the server granted replace those in the mail
    // itself, and Rewards() below hands them to the popup.
    auto& rewards = mail().Reward;
    if (rewards && answer->QuantityReward) rewards = WithAmounts(rewards, answer->QuantityReward);
    // Claiming counts as reading too, so Read has nothing left to report for this letter.
    mail().WasRead = mail_->WasOpened = true;
    ShowMarks();
    tell(messages().showPopupReward, Rewards());
}

// ---- rewards

void C_MailRewardScrollViewRow::SocketLink() {
    SocketO->SetMailReward->Register(nullptr, {this, &C_MailRewardScrollViewRow::SetMailReward});
}
void C_MailRewardScrollViewRow::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}
// Lets the base class read, claim and show the popup without knowing which sockets the subclass
// has.
RewardMailRow::Messages C_MailRewardScrollViewRow::messages() const {
    return {SocketI->ReadMailReward, SocketI->ClaimMailRewards, SocketO->ShowPopupReward};
}
List<Ref<RewardItem>> C_MailRewardScrollViewRow::Rewards() const { return mail().Reward; }

// Infos holds the score first and the place second, counted from 0: {1500, 0} fills in place 1 and
// the name of the rank for score 1500.
void C_MailRewardScrollViewRow::SetMailReward(Ref<MailReward> mail) {
    mail_ = mail;
    if (!mail) return;
    Write(TitleTxt, mail->Title);
    // Two numbers are a leaderboard and the player's place on it.
    if (auto& infos = mail->Infos; infos && infos.size() == 2)
        Write(ContentTxt, mail->Message, ToText(infos[1] + 1),
              ConfigDataHelper::GetDunecrestRankNameByScore(infos[0]));
    else
        Write(ContentTxt, mail->Message);
    ShowDate(mail->TimeReceiveUTC);
    ShowMarks();
    ShowRewards(Rewards());
}

// ---- purchases

void C_MailPurchaseScrollViewRow::SocketLink() {
    SocketO->SetMailRewardIAP->Register(nullptr, {this, &C_MailPurchaseScrollViewRow::SetMailRewardIAP});
}
void C_MailPurchaseScrollViewRow::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}
RewardMailRow::Messages C_MailPurchaseScrollViewRow::messages() const {
    return {SocketI->ReadMailPurchases, SocketI->ClaimMailPurchases, SocketO->ShowPopupReward};
}

// One of each kind. Merging adds up in the items that it is given, and the mail's own must stay as they are.
List<Ref<RewardItem>> C_MailPurchaseScrollViewRow::Rewards() const {
    // Merged anew at each call, so amounts that OnClaimed has put in are taken up. A null list is
    // passed on as null, and callers have to allow for it.
    auto& rewards = mail().Reward;
    return rewards ? TMK_Helper::MergeRewardItems(TMK_Helper::Clone(rewards)) : rewards;
}

float C_MailPurchaseScrollViewRow::OpenHeight() const {
    // Grows with the area of the rewards and not with the text: 200 of rewards make a row of 450.
    return Rectangle::of(*ItemRewardParent)->size().y + 250;
}

void C_MailPurchaseScrollViewRow::SetMailRewardIAP(Ref<MailRewardIAP> mail) {
    mail_ = mail;
    if (!mail) return;
    ShowTexts(*mail);
    ShowDate(mail->TimeReceiveUTC);
    ShowMarks();
    auto shown = List<Ref<RewardItem>>::empty();
    // An item stays if its fixed amount or its minimum reaches 1. Quantity 0 with QuantityMin 2 is
    // shown; with both at 0 it is left out.
    for (auto& reward : orEmpty(Rewards()))
        if (reward->Quantity >= 1 || reward->QuantityMin >= 1) shown.add(reward);
    ShowRewards(shown);
}

// The server's usual words stand for the game's own.
void C_MailPurchaseScrollViewRow::ShowTexts(const MailRewardIAP& mail) {
    namespace Texts = UITextContent;
    // Turned off for both labels whatever text they get, since title and body may be the server's
    // own words.
    for (auto& label : {TitleTxt, ContentTxt}) label->setUnderstandsTags(false);
    Text title = mail.Title, body = mail.Message;
    // Only a title equal to the usual one is replaced. If the product has no name among the game's
    // terms, the title without a name is used, so no gap is left in the text.
    if (title == Texts::Title) {
        Text product = Texts::GetI2Empty(ConfigDataHelper::GetIndipendentIDById(mail.ProductID));
        title = product.isEmpty() ? Texts::PurchaseSSTitle() : Format(Texts::PurchaseSSTitle2(), product);
    }
    // Any other body is shown exactly as it was sent, without turning line break marks into
    // breaks.
    if (body == Texts::Message) body = withLineBreaks(Texts::PurchaseSSContent());
    TitleTxt->setText(title);
    ContentTxt->setText(body);
}

}
