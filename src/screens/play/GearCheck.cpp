/*
 * Judges equipped gear against what a mission requires, by position in the configuration's ranking
 * lists. The weapon and turret checks start with everything missing and strike off what is met,
 * collecting on the way the ids to show. The check of rockets stands apart and looks only at the
 * ammunition of the equipped launcher.
 */
#include "screens/play/GearCheck.h"
#include "config/model/Account.h"
#include "config/model/api/Account.h"
#include "config/rules/Find.h"
#include "state/queries/Armory.h"
#include "state/queries/Weapons.h"

namespace game {

static void addOnce(const List<int>& ids, int id) {
    if (!ids.contains(id)) ids.add(id);
}

// With nothing equipped, `has` is -1 and fails against any ranked requirement. A requirement
// outside the ranking is never met. If the required one stands at 2, an equipped one at 4 serves,
// unless `exactly` is set.
static bool serves(const List<int>& ranking, int equipped, int required, bool exactly) {
    int has = ranking.indexOf(equipped), needs = ranking.indexOf(required);
    return needs >= 0 && (exactly ? has == needs : has >= needs);
}

GearVerdict ValidateWeaponRequires(const Ref<GetAccountResponseData>& account, const List<int>& required,
                                   bool exactly) {
    // A copy, since met ids are removed from it while `required` is still being walked.
    GearVerdict verdict{.missing = orEmpty(required).copy()};
    if (!account || !account->WeaponInfos) return verdict;
    for (int id : orEmpty(required)) {
        auto kind = ConfigDataHelper::IsDunecrestPrimaryWeapon(id) ? ConfigDataHelper::GetMachineGuns()
                                                                   : ConfigDataHelper::GetRocketLaunchers();
        // Zero stands for none equipped; the first equipped weapon of this kind is taken.
        int equipped = 0;
        for (auto& owned : account->WeaponInfos)
            if (!equipped && owned->WeaponState == WeaponState::Equipped && kind.contains(owned->WeaponID))
                equipped = owned->WeaponID;
        bool isMet = serves(kind, equipped, id, exactly);
        addOnce(verdict.shown, isMet ? equipped : id);
        // One met requirement clears its whole kind, repeated ids included, so an unmet id of that
        // kind can be in `shown` without being in `missing`.
        if (!isMet) continue;
        // Only one of a kind can be carried.
        for (int other : kind)
            while (verdict.missing.remove(other)) {
            }
    }
    return verdict;
}

GearVerdict ValidateTurretRequires(const Ref<GetAccountResponseData>& account, const List<int>& required,
                                   bool exactly) {
    GearVerdict verdict{.missing = orEmpty(required).copy()};
    if (!account || !account->TurretInfos) return verdict;
    auto equipped = find(account->TurretInfos, &TurretInfo::TurretState, TurretState::Equipped);
    for (int id : orEmpty(required)) {
        bool isMet = equipped && serves(ConfigDataHelper::GetAllTurretId(), equipped->TurretID, id, exactly);
        addOnce(verdict.shown, isMet ? equipped->TurretID : id);
        if (isMet) verdict.missing.remove(id);
    }
    return verdict;
}

int ValidateWeaponEquip(const Ref<GetAccountResponseData>& account, const List<int>& required, bool exactly) {
    constexpr int Rockets = 9;
    for (auto& owned : orEmpty(account ? account->WeaponInfos : nullptr)) {
        if (owned->WeaponState != WeaponState::Equipped ||
            !ConfigDataHelper::IsDunecrestNormalSecondaryWeapon(owned->WeaponID) ||
            (exactly && !orEmpty(required).contains(owned->WeaponID)))
            continue;
        // Ammunition without an entry for this key is not reported as empty; only a known amount
        // below 1 is.
        int* left = owned->AmmoAmount ? owned->AmmoAmount.find(Rockets) : nullptr;
        return left && *left < 1 ? owned->WeaponID : 0;
    }
    return 0;
}

}
