#pragma once
#include "config/model/Enumerations.h"
#include "core/Members.h"
#include "game.h"

// Requests and answers about supporters, boosters and tickets.
namespace game {

struct BoosterInfo;
struct SupporterInfo;
struct TicketInfo;

// An advert raises the next upgrade's success chance.
struct AdUpgradeRateSupporterRequestData : Record {
    RECORD(AdUpgradeRateSupporterRequestData);
    MEMBER(0, ItemID, int32_t);
};

// The supporter with its better chance.
struct AdUpgradeRateSupporterResponseData : Record {
    RECORD(AdUpgradeRateSupporterResponseData);
    MEMBER(0, SupporterInfo, Ref<game::SupporterInfo>);
};

struct UpgradeSupporterRequestData : Record {
    RECORD(UpgradeSupporterRequestData);
    MEMBER(0, ItemID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
};

// The upgraded supporter.
struct UpgradeSupporterResponseData : Record {
    RECORD(UpgradeSupporterResponseData);
    MEMBER(0, SupporterInfo, Ref<game::SupporterInfo>);  // null: the attempt failed
};

// Upgrades through every remaining level, paid in gold.
struct UpgradeAllSupporterRequestData : Record {
    RECORD(UpgradeAllSupporterRequestData);
    MEMBER(0, ItemID, int32_t);
};

// The fully upgraded supporter.
struct UpgradeAllSupporterResponseData : Record {
    RECORD(UpgradeAllSupporterResponseData);
    MEMBER(0, SupporterInfo, Ref<game::SupporterInfo>);
    MEMBER(0, Gold, int32_t);          // what the step cost
    MEMBER(0, UnlockAmount, int32_t);  // upgrade levels that the step unlocked
};

// Answer to the offer of one more supporter call.
struct MoreSupporterRequestData : Record {
    RECORD(MoreSupporterRequestData);
    MEMBER(0, BoosterType, game::BoosterType);
    MEMBER(0, BuyType, int32_t);  // 0 gold, 1 advert, 2 declined
    MEMBER(0, DcScore, int32_t);  // id of the defence map being played
};

// The extra supporters are paid.
struct MoreSupporterResponseData : Record {
    RECORD(MoreSupporterResponseData);
};

struct BuyBoosterRequestData : Record {
    RECORD(BuyBoosterRequestData);
    MEMBER(0, BoosterID, int32_t);  // configuration id, not the type
    MEMBER(0, CashBy, bool);        // true: pay with cash; false: with gold
    MEMBER(0, Amount, int32_t);
};

// The booster with its new amount.
struct BuyBoosterResponseData : Record {
    RECORD(BuyBoosterResponseData);
    MEMBER(0, BoosterInfo, Ref<game::BoosterInfo>);
};

// A booster was used in battle.
struct UseBoosterRequestData : Record {
    RECORD(UseBoosterRequestData);
    MEMBER(0, BoosterType, game::BoosterType);
};

// What is left of the booster.
struct UseBoosterResponseData : Record {
    RECORD(UseBoosterResponseData);
    MEMBER(0, Amount, int32_t);  // left
    MEMBER(0, QuestNtf, bool);   // it completed a quest
};

// A pickup of the battle.
struct AddBoosterRequestData : Record {
    RECORD(AddBoosterRequestData);
    MEMBER(0, BoosterType, game::BoosterType);
    MEMBER(0, Amount, int32_t);
    MEMBER(0, IsPVE, bool);   // found in an environment battle
    MEMBER(0, IsBoss, bool);  // it came from a boss
};

// The booster's new amount.
struct AddBoosterResponseData : Record {
    RECORD(AddBoosterResponseData);
    MEMBER(0, Amount, int32_t);  // now owned
};

// Equips or unequips.
struct EquipBoosterRequestData : Record {
    RECORD(EquipBoosterRequestData);
    MEMBER(0, BoosterType, game::BoosterType);
};

// The booster is equipped.
struct EquipBoosterResponseData : Record {
    RECORD(EquipBoosterResponseData);
};

// The player's tickets.
struct GetTicketResponseData : Record {
    RECORD(GetTicketResponseData);
    MEMBER(0, TicketInfos, List<Ref<TicketInfo>>);
};

struct BuyTicketRequestData : Record {
    RECORD(BuyTicketRequestData);
    MEMBER(0, TicketID, int32_t);
    MEMBER(0, CashBy, bool);  // true: pay with cash; false: with gold
    MEMBER(0, Amount, int32_t);
    MEMBER(0, SupporterLevel, int32_t);  // selects the price tier
};

// The ticket with its new amount.
struct BuyTicketResponseData : Record {
    RECORD(BuyTicketResponseData);
    MEMBER(0, TicketInfo, Ref<game::TicketInfo>);
};

// A pickup of the battle.
struct AddTicketRequestData : Record {
    RECORD(AddTicketRequestData);
    MEMBER(0, TicketID, int32_t);
    MEMBER(0, Amount, int32_t);
    MEMBER(0, IsPVE, bool);  // found in an environment battle
};

// The ticket's new amount.
struct AddTicketResponseData : Record {
    RECORD(AddTicketResponseData);
    MEMBER(0, Amount, int32_t);  // now owned
};

// Equips or unequips.
struct EquipTicketRequestData : Record {
    RECORD(EquipTicketRequestData);
    MEMBER(0, TicketID, int32_t);
    MEMBER(0, NoUpdateStep, bool);  // the server must not advance the tutorial step
};

// The ticket is equipped.
struct EquipTicketResponseData : Record {
    RECORD(EquipTicketResponseData);
};

}
