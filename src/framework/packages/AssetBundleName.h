#pragma once
#include "config/rules/Items.h"
#include "game.h"

namespace game {

// The names of the packages that the game downloads, and of the templates in them. The manifest, the files in
// the player's data folder and the open packages all go by these names, in lower case.
//
//     what                      package                                       template
//     a weapon in the menu      that of its class, FMSniperPrimary...         Weapon + id
//     armour, turret, supporter FMArmor, FMTurret, FMSupporter                Armor, Turret, Supporter + id
//     a person or scope         FMCharacter, FMScope                          its own name
//     in the player's hands     FPWeapon + id, FPTurret + id                  the first one
//     in the hands of others    TPWeapon                                      Weapon + id
//
// A new player's weapons and turret 1 come with the game and have no package.
struct AssetBundleName {
    static bool ComesWithGame(int weapon) { return weapon == FirstMachineGun || weapon == FirstLauncher; }

    // ---- models for the menu
    static inline const Text FMSniperPrimary = "fm_sniper_primary_weapon",  // also weapons without a class
        FMSniperSecondary = "fm_sniper_secondary_weapon", FMSniperTertiary = "fm_sniper_tertiary_weapon",
                             FMDunecrestPrimary = "fm_dunecrest_primary_weapon",
                             FMDunecrestSecondary = "fm_dunecrest_secondary_weapon",
                             FMHuntingPrimary = "fm_hunting_primary_weapon",
                             FMHuntingSecondary = "fm_hunting_secondary_weapon",
                             FMHuntingTertiary = "fm_hunting_tertiary_weapon", FMCharacter = "fm_char",
                             FMScope = "fm_scope", FMArmor = "fm_armor", FMTurret = "fm_turret",
                             FMSupporter = "fm_supporter", FMAmmo = "fm_ammo";

    // ---- how names of templates begin
    static inline const Text Weapon = "Weapon", Armor = "Armor", Turret = "Turret", Supporter = "Supporter";

    // ---- models for battles
    static inline const Text FPScope = "fp_scope", FPWeapon = "fp_weapon", FPTurret = "fp_turret",
                             TPWeapon = "tp_weapon", Bot = "bot";

    // ---- pictures, sounds, texts and screens
    static inline const Text AmmoIcon = "icon_ammo", WeaponIcon = "icon_weapon", MapIcon = "icon_map",
                             ItemIcon = "icon_item", WeaponSymbol = "symbol_weapon",
                             SoundTheme = "sound_theme", I2 = "i2", UIFeature = "ui_feature";

    // In lower case: plain letters, whatever the player's language makes of an I.
    static Text Key(const Text& name) {
        std::string key = name.str();
        for (char& c : key)
            if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
        return key;
    }

    // What the top bar fetches once the player has arrived.
    static inline const std::array OtherAsset1 = {AmmoIcon, WeaponIcon, MapIcon, FMAmmo, ItemIcon, UIFeature};
};

}
