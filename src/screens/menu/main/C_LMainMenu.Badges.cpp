/*
 * Decides which buttons of the main menu carry a mark, from the answers and lists that the other
 * parts of C_LMainMenu have stored. Quests, mails, friends and the daily gift go through Mark,
 * which also reorders and redraws the foldable column. Tickets and the arsenal set their badges
 * directly. Where the data is missing, most marks keep their last value instead of going out.
 */
#include "screens/menu/main/C_LMainMenu.h"
#include "config/model/Account.h"
#include "config/model/Leaderboards.h"
#include "config/model/Mail.h"
#include "config/model/Quests.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "config/rules/Prices.h"
#include "state/queries/Weapons.h"
#include "widgets/offers/Offers.h"

// The red marks on the buttons of the main menu.
namespace game {

// Whether something waits in any of several lists. Lists without entries leave it open.
struct Waiting {
    std::optional<bool> any;

    // A null or empty list adds nothing, so any stays unset until one list has entries. Callers
    // use value_or with the old mark: two empty lists keep it, one list with nothing waiting
    // clears it.
    template <class T, class F> void look(const List<T>& list, F waits) {
        if (list && !list.isEmpty()) add(std::ranges::any_of(list.span(), waits));
    }
    void add(bool waits) { any = any.value_or(false) || waits; }
};

void C_LMainMenu::CountQuests() {
    constexpr int BigQuests = 7, QuestsForBigOne = 3;
    Waiting waiting;
    for (auto& answer : {DailyQuest, MainQuest}) {
        if (!answer || !answer->Quests || answer->Quests.isEmpty()) continue;
        auto quests = answer->Quests.span();
        waiting.look(answer->Quests, [](auto& quest) { return quest->Done && !quest->AlreadyClaimRewards; });
        if (!AccountInfo || !AccountInfo->AccountInfo) continue;
        auto& account = *AccountInfo->AccountInfo;
        // The big quest can still be fetched: not taken yet, and the cycle index lies within 0 to
        // 6.
        bool isOpen =
            !account.GetBigQuest && account.BigQuestCycleIndex >= 0 && account.BigQuestCycleIndex < BigQuests;
        // Claimed quests count as done here, unlike in the test above. Each list is counted for
        // itself, so two done daily quests and one main quest do not make three.
        auto done = std::ranges::count_if(
            quests, [](auto& quest) { return quest->Done || quest->AlreadyClaimRewards; });
        if (isOpen && done >= QuestsForBigOne) waiting.add(true);
    }
    questNtf = waiting.any.value_or(questNtf);
    ShowQuestNtf();
}

void C_LMainMenu::ShowQuestNtf() { Mark(QuestNtfImg, QuestBtn, questNtf); }

void C_LMainMenu::CountMails() {
    auto isNew = [](auto& mail) { return mail && !mail->WasOpened; };
    Waiting waiting;
    if (MailNews) waiting.look(MailNews->Mails, isNew);
    if (MailRewards) waiting.look(MailRewards->Mails, isNew);
    if (MailPurchases) waiting.look(MailPurchases->Mails, isNew);
    mailNtf = waiting.any.value_or(mailNtf);
    ShowMailNtf();
}

void C_LMainMenu::ShowMailNtf() { Mark(MailNtfImg, MailBtn, mailNtf); }

void C_LMainMenu::ShowFriendNtf() {
    // Without a list the last friendNtf stays. friendAllNtf is a separate reason for the same
    // badge and is not touched here.
    if (friends_)
        friendNtf = std::ranges::any_of(friends_.span(),
                                        [](auto& friend_) { return friend_->State == FriendType::Request; });
    Mark(FriendNtfImg, FriendBtn, friendNtf || friendAllNtf);
}

void C_LMainMenu::ShowTicketNtf(const List<Ref<TicketInfo>>& tickets) {
    if (!tickets) return;
    BackpackNtfImg->setActive(
        std::ranges::any_of(tickets.span(), [](auto& ticket) { return ticket && ticket->IsNew; }));
}

void C_LMainMenu::ShowGiftNtf(bool isClaimed) { Mark(DailyGiftNtfImg, dailyGiftBtn, !isClaimed); }

// ---- the column of buttons

void C_LMainMenu::Mark(const Ref<SceneObject>& badge, const Ref<Button>& button, bool waits) {
    badge->setActive(waits);
    // A marked button moves to the top, since the folded column shows only the first one. Clearing
    // a mark does not move it back.
    if (waits) button->object()->setAsFirstSibling();
    ShowColumn();
}

void C_LMainMenu::Fold() {
    bt_up->object()->setActive(false);
    bt_down->object()->setActive(true);
    // ShowColumn reads the folded state from bt_down, so both arrows must be switched before it
    // runs.
    ShowColumn();
}
void C_LMainMenu::Unfold() {
    bt_down->object()->setActive(false);
    bt_up->object()->setActive(true);
    ShowColumn();
}

void C_LMainMenu::ShowColumn() {
    bool isFolded = bt_down->object()->isSelfActive(), hasMore = false;
    struct {
        const Ref<Button>& button;
        const Ref<SceneObject>& badge;
    } rows[]{{QuestBtn, QuestNtfImg},
             {dailyGiftBtn, DailyGiftNtfImg},
             {MailBtn, MailNtfImg},
             {FriendBtn, FriendNtfImg}};
    for (auto& row : rows) {
        bool isFirst = row.button->object()->siblingIndex() == 0;
        row.button->object()->setActive(isFirst || !isFolded);
        // Collects marks below the top row. If mail is first and quests are marked too, the folded
        // column shows only mail, and NotiAll tells of the quests.
        hasMore |= !isFirst && row.badge->isSelfActive();
    }
    NotiAll->setActive(hasMore);
}

// ---- the arsenal: weapons with an offer or a lower price

void C_LMainMenu::ShowArsenalNtf() {
    // Expired offers must go first, or they would be counted below.
    DropExpired(WeaponEvents);
    auto weapons = ConfigDataHelper::GetAllWeapon();
    // Without weapon data the badge stays as it is, because a sale cannot be judged yet.
    if (weapons && !weapons.isEmpty()) ArsenalNtfImg->setActive(count(WeaponEvents) > 0 || HasSale());
}

bool C_LMainMenu::HasSale() const {
    using namespace ConfigDataHelper;
    for (auto& ids : {GetPrimaries(), GetSecondaries(), GetTertiaries()})
        for (int id : ids ? ids : List<int>::empty()) {
            auto weapon = GetWeaponById(id);
            if (weapon && weapon->Active && IsSaleOff(*weapon)) return true;
        }
    return false;
}

bool C_LMainMenu::IsSaleOff(const Weapon& weapon) const {
    // An old price in either currency marks a reduction: 500 gold and 0 cash is enough, two zeros
    // are not.
    if (!weapon.OldGoldPrice && !weapon.OldCashPrice) return false;
    auto owned = AccountInfo ? AccountInfo->WeaponInfos : nullptr;
    if (owned && std::ranges::any_of(owned.span(), [&](auto& w) { return w && w->WeaponID == weapon.Id; }))
        return false;
    // A weapon tied to an offer counts only once account and profile are both known and meet its
    // requirement; until then it is no sale.
    return !weapon.OfferRequire ||
           (AccountInfo && ProfileInfo &&
            meetsOfferRequirement(weapon.OfferRequire, ProfileInfo->TimePlayed, *AccountInfo->AccountInfo));
}

}
