#include "widgets/offers/GearTerms.h"
#include "config/model/Account.h"
#include "config/model/Events.h"
#include "config/model/Rewards.h"
#include "config/model/Weapons.h"
#include "config/rules/Find.h"
#include "state/queries/Events.h"
#include "state/queries/Weapons.h"

namespace game {

ArsenalTab TabOfWeapon(int weaponId) {
    using namespace ConfigDataHelper;
    if (IsDunecrestVipWeapon(weaponId)) return ArsenalTab::VipItems;
    if (IsDunecrestNormalPrimaryWeapon(weaponId)) return ArsenalTab::Machine;
    return IsDunecrestNormalSecondaryWeapon(weaponId) ? ArsenalTab::RocketLauncher : ArsenalTab::Sniper;
}

bool MeetsOfferRequirement(const List<int>& required, int secondsPlayed, const AccountInfo& account) {
    if (!required) return true;
    const int has[] = {secondsPlayed, 0, account.Level, account.TotalDayPlay};
    auto isMet = [&](int i) { return i < required.size() && has[i] >= required[i]; };
    if (at(required, 1) == 1) return isMet(0) && isMet(2) && isMet(3);
    return isMet(0) || (isMet(2) && required[2] > 0) || (isMet(3) && required[3] > 0);
}

Ref<EventData> DiscountEvent(const List<Ref<EventData>>& events, int weaponId,
                             std::optional<RewardType> kind) {
    for (auto& event : orEmpty(events))
        if (event && event->EventType == EventType::NotByWeapons && at(event->Parameters, 1) == weaponId &&
            count(event->ItemEffects) && (!kind || event->ItemEffects[0]->RewardType == kind) &&
            !ConfigDataHelper::IsExpired(event->TimeStart, event->LifeTimeHour))
            return event;
    return nullptr;
}

int DiscountedGold(int gold, const Ref<EventData>& event) {
    float discount = event ? float(event->ItemEffects[0]->QuantityMin) / 100 : 1;
    return discount == 1 ? gold : int((1 - discount) * float(gold));
}

int GoldPriceOf(const Weapon& weapon, const Ref<EventData>& event) {
    return DiscountedGold(weapon.GoldPrice, weapon.OldGoldPrice || weapon.OldCashPrice ? nullptr : event);
}

}
