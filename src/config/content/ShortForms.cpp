/*
 * Reads records that are written as one word. hasShortForm tells by type whether a record can be
 * written so, and readShortForm picks the reader by the record's actual class. The readers cut the
 * word at its signs and hand the pieces to workOut, so each number may itself be a formula with
 * names in it.
 */
#include "config/content/ShortForms.h"
#include "config/content/Formula.h"
#include "config/model/Bots.h"
#include "config/model/Common.h"
#include "config/model/Rewards.h"
#include <cmath>

namespace game {

namespace {

// Rounds to the nearest whole number, halves away from zero: 2.5 gives 3.
int whole(std::string_view text, const Names& names) { return int(std::llround(workOut(text, names))); }

// The part before the sign, and what follows; a missing sign leaves the rest empty.
std::pair<std::string_view, std::string_view> split(std::string_view text, std::string_view sign) {
    // Signs inside brackets do not cut, so a product in front of the amount needs them:
    // "weapon:(2*3)" is item 6, while "weapon:2*3" is three of item 2. Only the first sign outside
    // brackets cuts, so "cash*500*2" is 1000 cash.
    int depth = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        depth += (text[i] == '(') - (text[i] == ')');
        if (!depth && text.substr(i).starts_with(sign))
            return {text.substr(0, i), text.substr(i + sign.size())};
    }
    return {text, {}};
}

// Cash and gold share one reward type and differ only in the item given here.
struct RewardKind {
    std::string_view name;
    RewardType type;
    int item;  // for kinds that name no item
};
constexpr RewardKind rewardKinds[] = {
    {"cash", RewardType::Currency, int(CurrencyId::Cash)},
    {"gold", RewardType::Currency, int(CurrencyId::Gold)},
    {"exp", RewardType::Exp, 0},
    {"weapon", RewardType::Weapon, 0},
    {"armor", RewardType::Equipment, 0},
    {"booster", RewardType::Booster, 0},
    {"bonus", RewardType::Scale, 0},
    {"ammo", RewardType::Ammo, 0},
    {"level", RewardType::Level, 0},
    {"energy", RewardType::Energy, 0},
    {"ticket", RewardType::Ticket, 0},
    {"turret", RewardType::Turret, 0},
    {"product", RewardType::StoreProduct, 0},
    {"rank", RewardType::RankPoint, 0},
    {"noads", RewardType::RemoveAds, 0},
    {"avatar", RewardType::Avatar, 0},
};

// "gold*20..30" gives 20 to 30, "exp*40" gives 40 for both bounds, and "weapon:7" without an
// amount gives exactly one. An item written after the colon takes the place of the one in the
// table.
void readReward(RewardItem& reward, std::string_view text, const Names& names) {
    auto [what, amount] = split(text, "*");
    auto [name, item] = split(what, ":");
    auto kind =
        std::find_if(std::begin(rewardKinds), std::end(rewardKinds), [&](auto& k) { return k.name == name; });
    if (kind == std::end(rewardKinds)) throw Fault("\"" + std::string(name) + "\" is no kind of reward");
    reward.RewardType = kind->type;
    reward.ItemId = item.empty() ? kind->item : whole(item, names);
    // The range is cut before any number is read; otherwise "20." would be taken as a number with
    // its decimal point.
    auto [least, most] = split(amount, "..");
    reward.QuantityMin = least.empty() ? 1 : whole(least, names);
    reward.QuantityMax = most.empty() ? reward.QuantityMin : whole(most, names);
}

// The id is a formula too, so an enemy's name works if the names hold it as a number. Without a
// count, one unit is sent.
void readSpawn(BotSpawnConfig& spawn, std::string_view text, const Names& names) {
    auto [id, count] = split(text, "*");
    spawn.StatId = whole(id, names);
    spawn.WeightCount = count.empty() ? 1 : whole(count, names);
}

// A single number stands for both ends: "5" is 5 to 5.
void readRange(RangeConfig& range, std::string_view text, const Names& names) {
    auto [least, most] = split(text, "..");
    range.Min = whole(least, names);
    range.Max = most.empty() ? range.Min : whole(most, names);
}

// The number of axes decides how many parts the point must have, so "3:0" is refused for a
// Vector3D.
void readPoint(std::initializer_list<float*> axes, std::string_view text, const Names& names) {
    auto parts = partsOf(text, ':');
    if (parts.size() != axes.size())
        throw Fault("\"" + std::string(text) + "\" is no point such as 3:0:-12.5");
    size_t i = 0;
    for (float* axis : axes) *axis = float(workOut(parts[i++], names));
}

}

// Keep this list in step with readShortForm, which leaves a record of another type untouched and
// raises no Fault.
bool hasShortForm(const Type& type) {
    auto* record = type.record;
    return record == &RewardItem::table || record == &BotSpawnConfig::table ||
           record == &RangeConfig::table || record == &Vector2D::table || record == &Vector3D::table;
}

void readShortForm(Record& record, std::string_view text, const Names& names) {
    if (auto* reward = dynamic_cast<RewardItem*>(&record)) return readReward(*reward, text, names);
    if (auto* spawn = dynamic_cast<BotSpawnConfig*>(&record)) return readSpawn(*spawn, text, names);
    if (auto* range = dynamic_cast<RangeConfig*>(&record)) return readRange(*range, text, names);
    if (auto* point = dynamic_cast<Vector2D*>(&record)) return readPoint({&point->x, &point->y}, text, names);
    if (auto* point = dynamic_cast<Vector3D*>(&record))
        return readPoint({&point->x, &point->y, &point->z}, text, names);
}

}
