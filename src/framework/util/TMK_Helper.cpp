/*
 * Turns moments and spans into short texts, reads enumeration members, copies, scales and merges
 * rewards, groups enemies for quests, and picks places at random or near a centre. The functions
 * stand alone: ages are measured through one helper that reads the server's clock, and the random
 * places share the random source. State that outlasts a call is the culture found first and
 * whatever the caller passes in to be changed, such as the reward items and the list of colliders.
 */
#include "framework/util/TMK_Helper.h"
#include "config/model/Bots.h"
#include "config/model/Damage.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "framework/dispatch/RequestResponeHandler.h"
#include "text/Format.h"
#include "text/ScreenTexts.h"
#include <charconv>

namespace game::TMK_Helper {

// ---- time

static TimeSpan since(DateTime moment) { return RequestResponeHandler::UtcNow() - moment; }

Text GetTimeFormat(float seconds) { return GetTimeFormat(TimeSpan::ofSeconds(double(seconds))); }
Text GetTimeFormat(TimeSpan span) {
    return Format("{0}H {1}M", span.days() * 24 + span.hours(), span.minutes());
}

// A unit still names the moment at which the next one begins: 60 seconds ago read as 0s.
Text TimeAgo(DateTime moment) {
    TimeSpan ago = since(moment);
    // The seconds are the part within the minute. A moment ahead of the clock by a whole minute
    // has 0 there and passes this test, but the next line prints 0 as well.
    if (ago.seconds() < 0) return Format(TimeFormat::_s_ago(), 0);
    if (ago <= TimeSpan{TimeSpan::Minute}) return Format(TimeFormat::_s_ago(), ago.seconds());
    if (ago <= TimeSpan{TimeSpan::Hour}) return Format(TimeFormat::_m_ago(), ago.minutes());
    if (ago <= TimeSpan{TimeSpan::Day}) return Format(TimeFormat::_h_ago(), ago.hours());
    if (ago <= TimeSpan{30 * TimeSpan::Day}) return Format(TimeFormat::_d_ago(), ago.days());
    // A month counts as 30 days and a year as 365, both rounded down: 45 days read as 1 month, 364
    // as 12 months.
    if (ago <= TimeSpan{365 * TimeSpan::Day}) return Format(TimeFormat::_months_ago(), ago.days() / 30);
    return Format(TimeFormat::_years_ago(), ago.days() / 365);
}
Text TimeAgo2(DateTime moment) { return Format(TimeFormat::_ago(), GetTimeFormat(since(moment))); }

Text UpdateLevelTimer(int totalSeconds) {
    // A timer that has run out stays at 00:00. Minutes are not carried into hours, so 3725 seconds
    // give 62 and 05.
    int left = std::max(totalSeconds, 0);
    return Digits(left / 60, 2) + ":" + Digits(left % 60, 2);
}

int64_t UnixTimestampFromDateTime(DateTime date) {
    return (date.ticks() - DateTime::UnixEpoch) / TimeSpan::Second;
}
DateTime TimeFromUnixTimestamp(int64_t seconds) {
    return DateTime::of(DateTime::UnixEpoch + seconds * TimeSpan::Second);
}

bool CheckTimeClicked(float& time, float minTime) {
    float before = std::exchange(time, RequestResponeHandler::CurrentTime);
    return time - before < minTime;
}

// ---- values

int MemberOf(const core::EnumType& names, const Text& o) {
    // Names go before numbers. A number must fill the whole text, so "12a" and an empty text
    // throw, but it need not belong to a member: it is returned as it is.
    if (auto member = names.valueOf(o.view())) return *member;
    auto text = o.view();
    int number = 0;
    auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    if (read.ec != std::errc() || read.ptr != text.data() + text.size())
        throw Fault(std::string(names.name) + " has no member " + o.str());
    return number;
}

const Culture* GetCultureInfoFromISOCurrencyCode(const Text& code) {
    static const Culture* first = nullptr;
    if (!first) first = Culture::ofCurrency(code);
    return first;
}

Ref<CarryAttribute> CloneElement(const Ref<CarryAttribute>& source) {
    auto copy = make<CarryAttribute>(*source);
    // The copied record still refers to the source's list, so without this a change to the copy's
    // entries would show in the source.
    if (source->BotStatConfig) copy->BotStatConfig = Clone(source->BotStatConfig);
    return copy;
}

// ---- rewards and quests

List<Ref<RewardItem>> GetRewardScale(const List<Ref<RewardItem>>& Rewards, float scale) {
    auto scaled = List<Ref<RewardItem>>::empty();
    if (!Rewards) return scaled;
    for (auto& reward : Rewards) scaled.add(make<RewardItem>(*reward, scale));
    return scaled;
}

// The result holds the given items themselves, so a second run over the same list counts again:
// amounts 5 and 3 of one kind give 8 first, then 8 + 3 = 11.
List<Ref<RewardItem>> MergeRewardItems(const List<Ref<RewardItem>>& rewardItems) {
    auto merged = List<Ref<RewardItem>>::empty();
    for (auto& item : rewardItems) {
        auto same = std::find_if(merged.span().begin(), merged.span().end(), [&](auto& m) {
            return m->RewardType == item->RewardType && m->ItemId == item->ItemId;
        });
        if (same == merged.span().end()) {
            merged.add(item);
            continue;
        }
        (*same)->Quantity += item->Quantity;
        (*same)->QuantityMin += item->QuantityMin;
        (*same)->QuantityMax += item->QuantityMax;
    }
    return merged;
}

int GetBotTypeForQuest(int Id) {
    // These are results and a different numbering from the ids: id 80 stands in the Carrier list
    // and returns 81.
    constexpr int Soldier = 80, Carrier = 81, Tank = 82, Aircraft = 83, Goat = 116;
    static const std::pair<int, std::vector<int>> kinds[] = {
        {Soldier, {45, 46, 155, 156, 157, 202, 236, 237}},
        {Carrier, {11, 16, 18, 19, 21, 33, 34, 42, 43, 50, 51, 54, 77, 80}},
        {Tank, {23, 24, 25, 26, 81, 83, 84, 85, 88}},
        {Aircraft, {29, 30, 31, 32, 35, 36, 37, 38, 39, 40, 41, 44, 47, 52, 53, 55, 74, 75, 79, 86, 87, 205}},
    };
    for (auto& [kind, ids] : kinds)
        if (std::count(ids.begin(), ids.end(), Id)) return kind;
    // Goat lies inside the second range but is taken out, and no later range holds it, so it
    // returns 0.
    if ((Id >= 1 && Id <= 10) || (Id >= 111 && Id <= 124 && Id != Goat)) return Soldier;
    if (Id >= 140 && Id <= 149) return Tank;
    if (Id >= 180 && Id <= 199) return Aircraft;
    return 0;
}

// ---- places

static Vec2 insideUnitCircle() {
    // The root spreads the points evenly over the area: a quarter of them fall within half the
    // radius, which is a quarter of the circle. Without it they would crowd at the centre.
    float angle = random().range(0.f, 6.2831853f), distance = std::sqrt(random().range(0.f, 1.f));
    return Vec2(std::cos(angle), std::sin(angle)) * distance;
}
Vec2 RandomOnUnitCircle2(float radius) {
    float angle = random().range(0.f, 6.2831853f);
    return Vec2(std::cos(angle), std::sin(angle)) * radius;
}
Vec3 GetPositionAroundObject(Vec3 position, float radius) {
    Vec2 way = insideUnitCircle() * radius;
    return position + Vec3(way.x, 0, way.y);
}
List<Vec3> GetPositionAroundObjects(int lenght, Vec3 position, float radius) {
    auto places = List<Vec3>::empty();
    // A single place without a radius is the position itself; only with several does 0 turn into
    // 2, so that they do not all coincide.
    if (radius == 0 && lenght == 1) return {position};
    for (int i = 0; i < lenght; ++i) places.add(GetPositionAroundObject(position, radius == 0 ? 2 : radius));
    return places;
}

bool RandomPoint(Vec3 center, float range, Vec3& result) {
    // The search widens from 1 to 29 and stops at the first hit, so a close place is found without
    // a wide search.
    for (int radius = 1; radius < 30; ++radius)
        if (navigation::nearest(center, float(radius), result)) return true;
    result = {0, -1, 0};
    return false;
}

void SortTargetsByDistance(const List<Ref<Collider>>& overlapResults, Vec3 myPosition) {
    auto all = overlapResults.span();
    // Squared distances give the same order and spare the root. Each collider in the list must
    // exist, as it is asked for its object.
    auto away = [&](const Ref<Collider>& c) { return lengthSquared(c->object()->position() - myPosition); };
    std::sort(all.begin(), all.end(), [&](auto& a, auto& b) { return away(a) < away(b); });
}

}
