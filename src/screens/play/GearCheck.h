#pragma once
#include "core/List.h"
#include "game.h"

// Does what a player has equipped do for a mission? What stands later in its list is at least as good.
namespace game {

struct GetAccountResponseData;

struct GearVerdict {
    List<int> missing = List<int>::empty();
    List<int> shown = List<int>::empty();  // all that is asked for, or what is equipped in its place
};

// `exactly`: nothing better will do. Without an account everything is missing.
GearVerdict ValidateWeaponRequires(const Ref<GetAccountResponseData>& account, const List<int>& required,
                                   bool exactly);
GearVerdict ValidateTurretRequires(const Ref<GetAccountResponseData>& account, const List<int>& required,
                                   bool exactly);
// The equipped launcher, if it has run out of rockets; else 0.
int ValidateWeaponEquip(const Ref<GetAccountResponseData>& account, const List<int>& required, bool exactly);

}
