/*
 * Fills the three tabs of the mailbox and keeps their letters and badges up to date. News, rewards
 * and purchases each describe their tab as a Tab, and one set of templates works on whichever it
 * is given. Link takes in changes whenever they are published, Open fetches once on creation; both
 * put the answer in the tab's bag, show the tab if its toggle is on, and renew the badge. Build
 * turns the bag into rows and counts them, so that later calls add only what is new.
 */
#include "screens/social/mail/C_LMailBox.h"
#include "config/model/Mail.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "engine/scene/World.h"
#include "engine/thread/Future.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Connections.h"
#include "screens/social/mail/MailRow.h"
#include "wiring/entities/MailEntities.h"

namespace game {

REGISTER_COMPONENT(C_LMailBox);

static constexpr int PurchaseTab = 3;

// ---- what differs between the tabs

template <class Data> struct C_LMailBox::Tab {
    // Each member is a reference, so a Tab owns nothing and must not outlive the screen. Callbacks
    // keep the method that makes the Tab and call it again when they run.
    const Ref<Toggle>& toggle;
    const Ref<SceneObject>&panel, &list, &row, &badge;
    Mailbag<Data>& bag;
    const Ref<TED_ReturnMessage<Response<Data>>>& fetch;
    const Ref<TED_CallMessage<Response<Data>>>& change;
    const Connections& links;
};

// Filled by position, so the order must follow the members of Tab. Panel, list, row and badge have
// the same type: two of them swapped would still compile.
C_LMailBox::Tab<GetMailNewsResponseData> C_LMailBox::news() {
    return {NewsToggle,
            ScrollView_MailNew,
            MailNewScrollViewRowParent,
            MailNewScrollViewRow,
            MailNewNtfImg,
            news_,
            SocketI->GetMailNews,
            SocketO->OnMailNewsResponseDataChange,
            newsMailRow};
}
C_LMailBox::Tab<GetMailRewardResponseData> C_LMailBox::rewards() {
    return {RewardsToggle,
            ScrollView_MailReward,
            MailRewardScrollViewRowParent,
            MailRewardScrollViewRow,
            MailRewardNtfImg,
            rewards_,
            SocketI->GetMailRewards,
            SocketO->OnMailRewardsResponseDataChange,
            rewardMailRow};
}
C_LMailBox::Tab<GetMailPurchaseResponseData> C_LMailBox::purchases() {
    return {PurchaseToggle,
            ScrollView_MailPurchase,
            MailPurchaseScrollViewRowParent,
            MailPurchaseScrollViewRow,
            MailPurchaseNtfImg,
            purchases_,
            SocketI->GetMailPurchases,
            SocketO->OnMailPurchasesResponseDataChange,
            purchaseMailRow};
}

// The overloads choose the row's message by the type of the mail, which lets Build serve all tabs
// with the same call.
static void hand(const Component& row, const Ref<MailNews>& mail) {
    outputs<SocketO_MailNewScrollViewRow>(row)->SetMailNew->Set(mail);
}
static void hand(const Component& row, const Ref<MailReward>& mail) {
    outputs<SocketO_MailRewardScrollViewRow>(row)->SetMailReward->Set(mail);
}
static void hand(const Component& row, const Ref<MailRewardIAP>& mail) {
    outputs<SocketO_MailPurchaseScrollViewRow>(row)->SetMailRewardIAP->Set(mail);
}

// ---- the screen

void C_LMailBox::SocketLink() {
    SocketO->ShowTab->Register({this, &C_LMailBox::ShowTab});
    SocketO->OnAccountRenewed->Register(
        [this] { TimeManager::ExecuteOnMainThread({this, &C_LMailBox::ShowMarks}); });
    Link(&C_LMailBox::news);
    Link(&C_LMailBox::rewards);
    Link(&C_LMailBox::purchases);
}

// Who has bought something may come back to a mailbox that was open all the time.
void C_LMailBox::ShowTab(int tab) {
    // Before the screen is open the tab is only remembered, and OnComponentCreate passes it in
    // again. Any number but that of the purchases leaves the toggles as they stand.
    tabType = tab;
    if (isOpen_ && tab == PurchaseTab) PurchaseToggle->setOn(true);
}

// News of the account may come from any thread.
template <class Data> void C_LMailBox::Link(Tab<Data> (C_LMailBox::*tab)()) {
    (this->*tab)().change->Register([this, tab](Response<Data> answer) {
        // A null answer keeps the data from before.
        if (answer) (this->*tab)().bag.data = answer->Data;
        TimeManager::ExecuteOnMainThread([self = Ref(this), tab] {
            // The screen may have closed while this was waiting for the main thread.
            if (!self) return;
            auto its = (self.get()->*tab)();
            // A tab that is not in front gets only its badge now; its rows are made when its
            // toggle turns on.
            if (self->isOpen_ && its.toggle->isOn()) self->Show(its);
            self->ShowNtf(its);
        });
    });
}

void C_LMailBox::OnComponentCreate() {
    NoMail->setActive(false);
    // The toggles also report being turned off. That needs no work, because Show hides the other
    // panels itself.
    NewsToggle->onChange.add([this](bool on) {
        if (on) Show(news());
    });
    RewardsToggle->onChange.add([this](bool on) {
        if (on) Show(rewards());
    });
    PurchaseToggle->onChange.add([this](bool on) {
        if (on) Show(purchases());
    });
    // Must be set before ShowTab, which otherwise would not switch to the purchases. The listeners
    // are in place by then, so they hear of the switch.
    isOpen_ = true;
    ShowTab(tabType);
    Open(&C_LMailBox::news);
    Open(&C_LMailBox::rewards);
    Open(&C_LMailBox::purchases);
}

template <class Data> void C_LMailBox::Open(Tab<Data> (C_LMailBox::*tab)()) {
    // The message itself is captured, so the call does not go through the screen while it waits.
    startFuture([fetch = (this->*tab)().fetch] {
        return fetch->Call();
    })->onSuccess(Action<void(Response<Data>)>([self = Ref(this), tab](Response<Data> answer) {
        if (!self) return;
        auto its = (self.get()->*tab)();
        if (answer) its.bag.data = answer->Data;
        if (its.toggle->isOn()) self->Show(its);
        self->ShowNtf(its);
    }));
}

void C_LMailBox::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

// ---- a tab

template <class Data> void C_LMailBox::Show(const Tab<Data>& tab) {
    for (auto& panel : {ScrollView_MailNew, ScrollView_MailReward, ScrollView_MailPurchase})
        panel->setActive(panel == tab.panel);
    Build(tab);  // rows come to life only where they show
    auto& data = tab.bag.data;
    // While no data has come, the sign for an empty tab stays hidden. It shows once there is an
    // answer whose list is null or empty.
    NoMail->setActive(data && (!data->Mails || data->Mails.isEmpty()));
}

// What still waits comes first, then the newest.
template <class M> static List<Ref<M>> inOrder(const List<Ref<M>>& mails) {
    // False sorts before true, and negated ticks put the latest first. Unopened letters of ticks
    // 100 and 90 get (false, -100) and (false, -90), and both precede an opened one of 200 with
    // (true, -200). A multimap keeps letters with equal keys, in the order they were added.
    std::multimap<std::pair<bool, int64_t>, Ref<M>> sorted;
    for (auto& mail : mails)
        if (mail) sorted.emplace(std::pair(mail->WasOpened, -mail->TimeReceiveUTC.ticks()), mail);
    auto list = List<Ref<M>>::empty();
    for (auto& [order, mail] : sorted) list.add(mail);
    return list;
}

template <class Data> void C_LMailBox::Build(const Tab<Data>& tab) {
    if (!tab.bag.data) return;
    auto& mails = tab.bag.data->Mails;
    int& made = tab.bag.made;
    bool isFirstTime = made < 0;
    // Counts as shown even if the list is null, so letters that arrive later are laid on top and
    // not sorted. Without any data the -1 stays.
    if (isFirstTime) made = 0;
    if (!mails) return;
    // Letters of the same moment come as the server has them, however they were read.
    auto letters = isFirstTime ? inOrder(mails) : mails;
    // Goes on where the last call ended: with 5 made and 7 in the list, indices 5 and 6 are added,
    // and 6 ends up on top. This relies on new letters standing at the end of the server's list.
    for (; made < letters.size(); ++made) {
        auto row = instantiate(tab.row, tab.list.get());
        row->setActive(true);
        if (!isFirstTime) row->setAsFirstSibling();
        auto entity = row->template get<TMK_ExtendEntity>();
        // Wired to the mailbox before the letter is handed over, so the row has its connections
        // when it starts to fill itself.
        tab.links.connect(*entity, {{"E_LMailBox", object()->get<E_LMailBox>()}});
        hand(*entity, letters[made]);
    }
}

// A letter may be claimed already: the answer was lost, or another device was first.
void C_LMailBox::ShowMarks() {
    for (auto& list :
         {MailNewScrollViewRowParent, MailRewardScrollViewRowParent, MailPurchaseScrollViewRowParent})
        MailRow::RefreshAll(*list);
    ShowNtf(news());
    ShowNtf(rewards());
    ShowNtf(purchases());
}

template <class Data> void C_LMailBox::ShowNtf(const Tab<Data>& tab) {
    auto& data = tab.bag.data;
    // Missing data, a missing list and null entries all count as nothing unread.
    tab.badge->setActive(data && data->Mails && std::ranges::any_of(data->Mails.span(), [](auto& mail) {
                             return mail && !mail->WasOpened;
                         }));
}

}
