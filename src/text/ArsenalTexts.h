/*
 * Names the texts of the arsenal and its neighbouring screens as constants, so that code refers to
 * a phrase and not to a spelled-out key. Each Phrase pairs a key with a letter case, and many add
 * an English text, in which {0} marks the place of a value. The constants are grouped in
 * namespaces by where they are used, which lets a name such as Health or Ready occur twice with
 * different keys. Being constexpr, they are ready before any static object is built at start-up,
 * and they hold no text that was looked up.
 */
#pragma once
#include "config/model/Enumerations.h"
#include "text/Phrase.h"

// Captions of buttons, titles of screens, names of weapon, armour, turret and supporter values.
namespace game {

namespace ButtonContent {
// Key and case are enough for a Phrase; the English text may be left out, as here and in Back.
// Keys follow no single pattern, so one cannot be derived from the constant's name: compare
// code_ButtonContent_Open, watch_ads and CLAIM.
constexpr Phrase Open{"code_ButtonContent_Open", Case::Upper};
constexpr Phrase Battle{"code_ButtonContent_Battle", Case::Upper, "Battle"};
constexpr Phrase Continue{"code_ButtonContent_Continue", Case::Upper, "Continue"};
constexpr Phrase Loading{"code_ButtonContent_Loading", Case::Upper, "Loading"};
constexpr Phrase Unlocking{"Unlocking", Case::Upper, "Unlocking"};
constexpr Phrase PleaseTryAgain{"code_ButtonContent_PleaseTryAgain", Case::Upper, "Please try again later"};
constexpr Phrase Back{"code_ButtonContent_Back", Case::Upper};
// The x stands in the text, so the caller supplies the bare number: 2 makes "x2 reward" before the
// case is applied.
constexpr Phrase ScaleReward{"code_ButtonContent_ScaleReward", Case::Upper, "x{0} reward"};
constexpr Phrase ScaleCash{"code_ButtonContent_ScaleCash", Case::Upper, "x{0} cash"};
// The plus sign is part of the text too: 500 makes "+500 cash", so a caller that adds its own sign
// would show two.
constexpr Phrase RewardCash{"code_ButtonContent_RewardCash", Case::Upper, "+{0} cash"};
constexpr Phrase DoubleReward{"code_ButtonContent_DoubleReward", Case::Upper};
constexpr Phrase M15{"code_ButtonContent_M15", Case::Upper, "15m"};
constexpr Phrase NoAds{"code_ButtonContent_NoAds", Case::Upper, "No Ads"};
constexpr Phrase WatchAds{"watch_ads", Case::Upper, "Watch Ads"};
constexpr Phrase Reload{"code_ButtonContent_Reload", Case::Upper, "Reload"};
constexpr Phrase Error{"code_ButtonContent_Error", Case::Upper, "Error"};
constexpr Phrase Retry{"code_ButtonContent_Retry", Case::Upper, "Retry"};
constexpr Phrase QuitGame{"code_ButtonContent_QuitGame", Case::Upper, "QuitGame"};
constexpr Phrase EndGame{"code_ButtonContent_EndGame", Case::Upper, "EndGame"};
constexpr Phrase Claim{"CLAIM", Case::Upper, "Claim"};
constexpr Phrase Claimed{"CLAIMED", Case::Upper, "Claimed"};
constexpr Phrase Shop{"Shop", Case::Upper, "Shop"};
constexpr Phrase Sign{"Sign", Case::Upper, "Sign"};
// This one and the four chat captions keep their letters as they are; the other captions in this
// group are put in upper case.
constexpr Phrase BuyNow{"code_ButtonContent_BuyNow", Case::AsIs};
constexpr Phrase GlobalChat{"code_ButtonContent_GlobalChat", Case::AsIs};
constexpr Phrase RegionChat{"code_ButtonContent_RegionChat", Case::AsIs};
constexpr Phrase FriendChat{"code_ButtonContent_FriendChat", Case::AsIs};
constexpr Phrase PrivateChat{"code_ButtonContent_PrivateChat", Case::AsIs};
constexpr Phrase Start{"start", Case::Upper, "Start"};
// Not the Ready of WeaponScreen, which has another key and keeps its case. Code that uses both
// namespaces has to qualify the name.
constexpr Phrase Ready{"ui_ready", Case::Upper};
constexpr Phrase Cancel{"ui_cancel", Case::Upper};
constexpr Phrase Invite{"ui_invite", Case::Upper, "Invite"};
constexpr Phrase Invited{"ui_invited", Case::Upper, "Invited"};
constexpr Phrase PlayOnce{"ui_playonce", Case::Upper, "PLAY ONCE"};
constexpr Phrase SpinAdmob{"ui_spin_admob", Case::Upper, "Watch video you get 1 spin"};
constexpr Phrase ComeBack{"ui_come_back", Case::Upper, "Come back later"};
constexpr Phrase ReMatch{"rematch", Case::Upper, "REMATCH"};
constexpr Phrase NextMatch{"nextmatch", Case::Upper, "NEXTMATCH"};
constexpr Phrase MainMenu{"main_menu", Case::Upper, "MAIN MENU"};
constexpr Phrase WorldMap{"ui_world_map", Case::Upper, "WORLD MAP"};
}

// Titles that a screen changes while it is open.
namespace LayerName {
// The titles in this group are all in title case and carry no English text of their own.
constexpr Phrase MachineGun{"ui_machine_gun", Case::Title};
constexpr Phrase BzkGun{"BAZOOKA", Case::Title};
constexpr Phrase Vip{"ui_special_weapon", Case::Title};
// Has the same key as ButtonContent::Shop and differs from it in case alone, so a change to that
// entry reaches the button and the title.
constexpr Phrase ShopCash{"Shop", Case::Title};
constexpr Phrase ShopSpecialPack{"ui_special_pack", Case::Title};
}

namespace WeaponAttribute {
// The first names in this group are the parts of a weapon. The values of a weapon follow further
// down, and then the headings for upgrading a part.
constexpr Phrase MUZZLE{"Muzzle", Case::Upper, "MUZZLE"};
constexpr Phrase AMMO{"Ammo", Case::Upper, "AMMO"};
constexpr Phrase BODY{"Body", Case::Upper, "BODY"};
constexpr Phrase GRIP{"Grip", Case::Upper, "GRIP"};
constexpr Phrase SCOPE{"Scope", Case::Upper, "SCOPE"};
constexpr Phrase MAGAZINE{"MAGAZINE", Case::Upper, "MAGAZINE"};
constexpr Phrase THERMAL{"THERMAL UPGRADE", Case::Upper, "THERMAL UPGRADE"};
constexpr Phrase SILENCER{"Silencer", Case::Upper, "SILENCER"};
constexpr Phrase ROCKET{"Rocket", Case::Upper, "ROCKET"};
constexpr Phrase ui_max{"ui_max", Case::Upper, "MAX"};
// Takes a level, as ui_upgrade_next does: 3 makes "Original - Level 3". The two are separate
// phrases, so each has to be given its own number.
constexpr Phrase ui_upgrade_pre{"ui_upgrade_pre", Case::Upper, "Original - Level {0}"};
constexpr Phrase ui_upgrade_next{"ui_upgrade_next", Case::Upper, "Upgrade successful - Level {0}"};
// SupporterConstant::Damage has the same key, so both follow one entry.
constexpr Phrase DAMAGE{"DAMAGE", Case::Upper, "DAMAGE"};
constexpr Phrase DAMAGEPVE{"DAMAGEPVE", Case::Upper, "PVE DAMAGE"};
// The constant and its key are spelled differently here and in the next line. The key is what
// counts for the lookup, so renaming the constant must leave the key alone.
constexpr Phrase SPREALNORMAL{"SPREAD NORMAL", Case::Upper, "SPREAD NORMAL"};
constexpr Phrase SPREALAIM{"SPREAD AIM", Case::Upper, "SPREAD AIM"};
constexpr Phrase ZOOM{"ZOOM", Case::Upper, "ZOOM"};
constexpr Phrase RELOAD{"RELOAD", Case::Upper, "RELOAD"};
constexpr Phrase RANGE{"RANGE", Case::Upper, "RANGE"};
// The key does not resemble the name here; search for DCGun_Attackrate to find the entry.
constexpr Phrase FIRERATE{"DCGun_Attackrate", Case::Upper, "FIRERATE"};
// SupporterConstant::Range has the same key with another English text. Whoever rewords the entry
// changes the caption of both.
constexpr Phrase RADIUSEFFECT{"DCGun_RadiusEffect", Case::Upper, "RADIUSEFFECT"};
constexpr Phrase TARGETANGLE{"TARGET_ANGLE", Case::Upper, "TARGETANGLE"};
constexpr Phrase VELOCITY{"VELOCITY", Case::Upper, "VELOCITY"};
// Unlike the values around it, this one has a key in the style of WeaponScreen.
constexpr Phrase RESERVE{"weapon_reserve", Case::Upper, "RESERVE"};
// A part and its upgrade heading are separate phrases, here BODY and BODYUPGRADE. The heading is
// not put together from the part's name, so a new part needs both.
constexpr Phrase BODYUPGRADE{"BODY UPGRADE", Case::Upper, "BODY UPGRADE"};
constexpr Phrase SILENCERUPGRADE{"SILENCER UPGRADE", Case::Upper, "SILENCER UPGRADE"};
constexpr Phrase THERMALUPGRADE{"THERMAL UPGRADE", Case::Upper, "THERMAL UPGRADE"};
constexpr Phrase SCOPEUPGRADE{"SCOPE UPGRADE", Case::Upper, "SCOPE UPGRADE"};
constexpr Phrase GRIPUPGRADE{"GRIP UPGRADE", Case::Upper, "GRIP UPGRADE"};
constexpr Phrase MAGAZINEUPGRADE{"MAGAZINE UPGRADE", Case::Upper, "MAGAZINE UPGRADE"};
constexpr Phrase AMMOUPGRADE{"AMMO UPGRADE", Case::Upper, "AMMO UPGRADE"};
constexpr Phrase MUZZLEUPGRADE{"MUZZLE UPGRADE", Case::Upper, "MUZZLE UPGRADE"};
constexpr Phrase ROCKETUPGRADE{"ROCKET UPGRADE", Case::Upper, "ROCKET UPGRADE"};

// Only declared here. It leads from an accessory's type to a finished Text, not to a Phrase, so
// the caller has no case or key to deal with.
Text GetNameByType(AccessoryType type);
}

namespace WeaponScreen {
// The phrases of this group keep the case of their entry, except InMailbox.
constexpr Phrase Equipped{"weapon_equipped", Case::AsIs};
constexpr Phrase Owned{"weapon_owned", Case::AsIs};
constexpr Phrase ChoosePart{"weapon_choose_part", Case::AsIs};
constexpr Phrase FullyUpgraded{"weapon_complete", Case::AsIs};
constexpr Phrase NextLevel{"weapon_next_level", Case::AsIs};
constexpr Phrase LastLevel{"weapon_last_level", Case::AsIs};
constexpr Phrase UpgradeFor{"weapon_upgrade_for", Case::AsIs};
constexpr Phrase UpgradeThenWait{"weapon_upgrade_then_wait", Case::AsIs};
constexpr Phrase NeedsLevel{"weapon_needs_level", Case::AsIs};  // the player, for an upgrade
constexpr Phrase BuyFor{"weapon_buy_for", Case::AsIs};
// The only phrase here with Case::Converted, and the only one in its group that carries an English
// text.
constexpr Phrase InMailbox{"IN THE MAILBOX", Case::Converted, "IN THE MAILBOX"};
constexpr Phrase OfferEndsIn{"weapon_offer_ends_in", Case::AsIs};
constexpr Phrase InStock{"weapon_in_stock", Case::AsIs};
constexpr Phrase UpgradeAll{"weapon_upgrade_all", Case::AsIs};
constexpr Phrase AllAtOnce{"weapon_all_at_once", Case::AsIs};
// The key itself reads like a text, exclamation mark included, and has to be kept to the letter.
constexpr Phrase Upgraded{"UPGRADED!", Case::AsIs};
constexpr Phrase Ready{"weapon_ready", Case::AsIs};       // what had to wait
constexpr Phrase ReadyIn{"weapon_ready_in", Case::AsIs};  // until then it cannot be equipped
}

namespace GearScreenTexts {
constexpr Phrase LevelOf{"gear_level_of", Case::AsIs};
constexpr Phrase LastMinute{"gear_last_minute", Case::AsIs};
// The space at the end belongs to the text, so that something can follow it directly. Trimming it
// would run the two together.
constexpr Phrase Rocket{"medal_PickupRocket", Case::AsIs, "Rocket "};
}

namespace ArmorTexts {
// The first three values have a PVE counterpart each, under a key of its own, so the two sets can
// be worded independently.
constexpr Phrase HeadReduce{"Head Reduce", Case::Upper, "Protect Head"};
constexpr Phrase TorsoReduce{"Torso Reduce", Case::Upper, "Protect Torso"};
constexpr Phrase LimbReduce{"Limb Reduce", Case::Upper, "Protect Limb"};
constexpr Phrase HeadReducePVE{"ui_head_reduce_pve", Case::Upper, "Protect Head PVE"};
constexpr Phrase TorsoReducePVE{"ui_torso_reduce_pve", Case::Upper, "Protect Torso PVE"};
constexpr Phrase LimbReducePVE{"ui_limb_reduce_pve", Case::Upper, "Protect Limb PVE"};
constexpr Phrase Reliability{"ui_reliability", Case::Upper, "Reliability"};
constexpr Phrase ARMORUPGRADE{"ARMOR UPGRADE", Case::Upper, "ARMORUPGRADE"};
}

namespace TurretConstant {
constexpr Phrase DamageReduce{"ARMOR", Case::Upper, "Protect"};
// The key is DURABILITY, whereas SupporterConstant::Health uses HEALTH. The two can thus read
// differently although the constants share a name.
constexpr Phrase Health{"DURABILITY", Case::Upper, "Health"};
constexpr Phrase TURRETUPGRADE{"TURRET UPGRADE", Case::Upper, "TURRETUPGRADE"};
}

namespace SupporterConstant {
constexpr Phrase Quantity{"ui_quantity", Case::Upper, "Quantity"};
constexpr Phrase Amount{"ui_amount", Case::Upper, "Amount"};
constexpr Phrase Cooldown{"COOLDOWN", Case::Upper, "Cooldown"};
constexpr Phrase HealthRegen{"ui_health_regen", Case::Upper, "HealthRegen"};
// A weapon's RANGE has its own key. This one goes with the weapon's RADIUSEFFECT instead.
constexpr Phrase Range{"DCGun_RadiusEffect", Case::Upper, "RANGE"};
constexpr Phrase Health{"HEALTH", Case::Upper, "Health"};
constexpr Phrase Damage{"DAMAGE", Case::Upper, "DAMAGE"};
constexpr Phrase SUPPORTERUPGRADE{"SUPPORTER UPGRADE", Case::Upper, "SUPPORTERUPGRADE"};
}

}
