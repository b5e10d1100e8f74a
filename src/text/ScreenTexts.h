/*
 * Supplies the wording of the menu screens: phrases that pair a translation key with a Case value
 * and often an English text, and functions that choose a text at run time. The constants serve
 * where the text is known when the code is written. The functions serve where it depends on data,
 * such as an enemy kind, a medal or the content of a mail. Several keys are shared between entries
 * or differ from the constant's name, so go by the key when tracing a translation. Wordings with
 * numbered slots rely on the caller for the values and their order.
 */
#pragma once
#include "config/model/Enumerations.h"
#include "text/Phrase.h"

// Texts of the menu screens, names of rewards, tips.
namespace game {

namespace UITextContent {
// Mails about purchases carry these from the server.
constexpr const char* Title = "Purchase Successful!";
// Title and Message are plain strings because PurchaseSSTitle and PurchaseSSContent take them over
// as their English text. They must stay above those two, and since mails from the server carry the
// same strings, a change here alone makes the two sides differ.
constexpr const char* Message = "Thank you for your purchase, you can claim all your items here!";

constexpr Phrase ui_social_unlinked{"ui_social_unlinked", Case::AsIs, "Unlink"};
constexpr Phrase ui_social_conntected{"ui_social_conntected", Case::AsIs, "Linked:"};
// {0} is the name of the app that might be uninstalled. The space at the end of the first literal
// keeps "to" and "secure" apart once they are joined.
constexpr Phrase ui_link_des{
    "profile_not_secured", Case::AsIs,
    "PROFILE NOT SECURED! - You may lose your profile if you uninstall {0} from your device. Sign in to "
    "secure your profile or restore a previously secured profile."};
// The keys of this entry and the next are general ones for signing in and don't mention Google, so
// a changed translation can show wherever else those keys are used.
constexpr Phrase ui_link_google{"sign_in", Case::AsIs, "SIGN IN"};
constexpr Phrase ui_link_google_done{"logged_in", Case::AsIs, "LOGGED IN"};
constexpr Phrase ui_link_gc{"ui_link_gamecenter", Case::AsIs, "Link to Google"};
constexpr Phrase ui_link_gc_done{"ui_link_gamecenter_done", Case::AsIs, "Linked to GameCenter"};
constexpr Phrase speaker_notifi_new_version{"speaker_notifi_new_version", Case::AsIs,
                                            "The new updated version {0} has been released"};
constexpr Phrase UpdateDataLastest{
    "ui_reset_update", Case::Guarded,
    "The data on your device is old. Please restart the game to update the latest data"};
constexpr Phrase Version{"version", Case::AsIs, "Version"};
// Asks for a tap to update, while speaker_notifi_new_version just announces the release. Both take
// the version as {0}.
constexpr Phrase VersionUpdate{"ui_click_update", Case::AsIs, "Click to update version {0}"};
constexpr Phrase Authenticating{"code_UITextContent_Authenticating", Case::AsIs};
constexpr Phrase BetaFeature{"UITextContent_beta", Case::AsIs,
                             "This feature is coming soon. That is in beta testing."};
constexpr Phrase ComingSoon{"code_UITextContent_ComingSoon", Case::AsIs};
constexpr Phrase Notification{"NOTIFICATION", Case::Upper, "Notification"};
// The key comes from another context and shares nothing with the constant's name, so find the
// translation by "invite_Wiki_Title".
constexpr Phrase Tutorial{"invite_Wiki_Title", Case::AsIs, "Tutorial"};
constexpr Phrase All{"ui_all", Case::AsIs, "All"};
constexpr Phrase FriendRequest{"ui_friends_request", Case::AsIs, "Friends Request"};
constexpr Phrase AddFriends{"ui_add_friends", Case::AsIs, "Add Friends"};
constexpr Phrase UnfriendConfirm{"ui_popup_unfriend", Case::First};
constexpr Phrase SoloWithFriend{"ui_solo_with_friend", Case::First};
constexpr Phrase InviteToLobby{"ui_invite_to_lobby", Case::First};
constexpr Phrase Online{"ui_player_online", Case::First};
constexpr Phrase Offline{"ui_player_offline", Case::First};
constexpr Phrase Playing{"ui_player_playing", Case::First};
constexpr Phrase TitleGlobalChat{"ui_UITextContent_Global", Case::AsIs};
constexpr Phrase TitleRegionChat{"ui_UITextContent_Region", Case::AsIs};
constexpr Phrase TitleFriendList{"ui_UITextContent_FriendList", Case::AsIs};
constexpr Phrase TitlePrivateChat{"ui_UITextContent_PrivateChat", Case::AsIs};
constexpr Phrase WarningChat{"ui_UITextContent_WarningChat", Case::AsIs};
constexpr Phrase ErrorChat{"ui_UITextContent_ErrorChat", Case::AsIs};
constexpr Phrase WarningRankDiff{"code_UITextContent_WarningRankDiff", Case::AsIs};
// The text is the constant above and not a second literal, so the phrase and the plain string
// can't drift apart.
constexpr Phrase PurchaseSSTitle{"mail_purchase_successful", Case::AsIs, Title};
// {0} names the package: "Starter" gives "Purchase Starter Successful!". PurchaseSSTitle is the
// form without a name.
constexpr Phrase PurchaseSSTitle2{"mail_purchase_package_successful", Case::AsIs, "Purchase {0} Successful!"};
constexpr Phrase PurchaseSSContent{"mail_purchase_content", Case::AsIs, Message};
// Several entries from here on have numbered "ui_vip" keys, and their order here isn't the order
// of the numbers: Week is 10, Month 11 and Max Energy 1. Look up the number before changing one.
constexpr Phrase WEEK{"ui_vip_10", Case::AsIs, "Week"};
constexpr Phrase DAY{"DAY", Case::AsIs, "DAY"};
// Singular and plural are separate entries with unrelated keys, so the caller has to choose by the
// count.
constexpr Phrase DAYS{"ui_reset_after_day", Case::AsIs, "DAYS"};
constexpr Phrase MONTH{"ui_vip_11", Case::AsIs, "Month"};
constexpr Phrase FREE{"FREE", Case::AsIs, "FREE"};
constexpr Phrase GOLD{"GOLD", Case::AsIs, "GOLD"};
// The key contains a space, as do those of RocketUpgrade and GrenadeUpgrade. It must be kept
// exactly, since "FREE_GOLD" would be another key.
constexpr Phrase FREEGOLD{"FREE GOLD", Case::AsIs, "FREE GOLD"};
constexpr Phrase CASH{"CASH", Case::AsIs, "CASH"};
constexpr Phrase BulletGrenadeLauncher{"ui_vip_6", Case::AsIs, "Bullet Grenade Launcher"};
constexpr Phrase BulletBazooka{"ui_vip_7", Case::AsIs, "Bullet Bazooka"};
constexpr Phrase MaxEnergy{"ui_vip_1", Case::AsIs, "Max Energy"};
constexpr Phrase Exp{"ui_vip_9", Case::AsIs, "Exp"};
constexpr Phrase Cashbonuskill{"ui_vip_2", Case::AsIs, "Cash bonus kill"};
constexpr Phrase Ticket{"TICKET", Case::AsIs, "Ticket"};
constexpr Phrase Energy{"ui_energy", Case::AsIs, "Energy"};
constexpr Phrase UnlimitedEnergy{"ui_unlimited_energy", Case::AsIs, "Unlimited Energy"};
constexpr Phrase ui_one_time_offer{"ui_one_time_offer", Case::AsIs, "ONE-TIME OFFER"};
constexpr Phrase RemoveAdsDescription{"ui_removeads_des", Case::AsIs};
// {0} is the winner and {1} the amount of gold. The word in angle brackets is part of the wording.
constexpr Phrase SpinReward{"code_UITextContent_SpinReward", Case::AsIs,
                            "<Notification> {0} receive {1} Gold from Slot Machine"};
constexpr Phrase GoodLuck{"code_UITextContent_GoodLuck", Case::AsIs, "Wish you luck next time"};
constexpr Phrase ToOpen{"ui_to_open", Case::AsIs, "To Open"};
constexpr Phrase TapToOpen{"ui_tap_to_open", Case::AsIs, "Tap To Open"};
constexpr Phrase Collect{"code_UITextContent_Collect", Case::AsIs};
constexpr Phrase BonusNow{"code_UITextContent_BonusNow", Case::First};
constexpr Phrase Now{"code_UITextContent_Now", Case::AsIs};
constexpr Phrase Old{"code_UITextContent_Old", Case::AsIs};
// LEVEL and LevelReawrd both take the level as {0} but differ in key and case, so they are
// translated separately.
constexpr Phrase LEVEL{"level_of_player", Case::Upper, "LEVEL {0}"};
constexpr Phrase LevelReawrd{"level_reward", Case::AsIs, "Level {0}"};
// The color tags are markup around the fixed time and must survive translation unbroken. {0} comes
// after "UTC", outside the tags.
constexpr Phrase ResetRankDes{
    "ui_reset_rank_des", Case::AsIs,
    "Leaderboards will reset at the <color=#C30000>00:00</color> am UTC {0} every week, currently:"};
constexpr Phrase Recommended{"ui_recommended", Case::AsIs, "Recommended minimum"};
constexpr Phrase RequiredWeapon{"required_weapon", Case::AsIs, "Required weapon"};
constexpr Phrase ui_bazoka_support_descryption{"ui_bazooka_support_descryption", Case::AsIs, "Bazooka Ammo"};
constexpr Phrase ui_repairkit_support_descryption{"ui_repairkit_support_descryption", Case::AsIs,
                                                  "Repair Kit"};
constexpr Phrase ui_infantry_support_descryption{"ui_infantry_support_descryption", Case::AsIs,
                                                 "Infantry Support"};
constexpr Phrase ui_helicopter_support_descryption{"ui_helicopter_support_descryption", Case::AsIs,
                                                   "Helicopter Support"};
constexpr Phrase ui_napalm_support_descryption{"ui_napalm_support_descryption", Case::AsIs, "Airstrike"};
constexpr Phrase RocketUpgrade{"ROCKET UPGRADE", Case::Upper};
constexpr Phrase RocketUpgradeDescription{"rocket_upgrade_description", Case::First};
constexpr Phrase GrenadeUpgrade{"GRENADE UPGRADE", Case::Upper};
constexpr Phrase GrenadeUpgradeDescription{"grenade_upgrade_description", Case::First};
constexpr Phrase RequiresLevel{"code_UITextContent_RequiresLevel", Case::AsIs,
                               "{0} require level {1} or higher"};
constexpr Phrase RequiresStart{"code_UITextContent_RequiresStart", Case::AsIs,
                               "{0} require start {1} or higher"};
// {0} is what to upgrade and {1} the level to reach. Each sits inside its own nested bold and
// color tags, which have to be closed in reverse order.
constexpr Phrase RequiresUpgrade{
    "code_UITextContent_RequiresUpgrade", Case::AsIs,
    "Require upgrade <b><color=#FFB623>{0}</color></b> up to <b><color=#05FF00>Level {1}</color></b>"};
constexpr Phrase LevelUnlock{"ui_unlock_level", Case::Guarded, "Unlock Lv{0}"};
constexpr Phrase Unlock{"ui_unlock", Case::AsIs, "Unlock"};
constexpr Phrase edit_profile_avatar_required1{"required_reach_level", Case::Guarded,
                                               "Reach level {0} or higher"};
constexpr Phrase edit_profile_avatar_required2{"required_own", Case::Guarded, "Own {0}"};
constexpr Phrase edit_profile_avatar_required3{"required_top", Case::Guarded,
                                               "Maintain Top {0} in the leaderboard"};
constexpr Phrase edit_profile_avatar_required4{"required_collect", Case::Guarded,
                                               "Own any Special Machine Gun"};
constexpr Phrase edit_profile_avatar_required5{"required_jackpot", Case::Guarded,
                                               "Own any Special Machine Gun"};
constexpr Phrase edit_profile_avatar_required6{"buy_with_gold", Case::Guarded, "Buy with Gold"};
constexpr Phrase ui_quest_star_1{"get_star1", Case::AsIs, "Win the match"};
// For a limit of whole minutes; the next entry adds the seconds as {1}. A limit of 120 seconds
// fits here with 2, and one of 150 seconds needs the other with 2 and 30.
constexpr Phrase ui_quest_star_2_1{"get_star2_1", Case::AsIs, "Complete the match before {0} minutes"};
constexpr Phrase ui_quest_star_2_2{"get_star2_2", Case::AsIs,
                                   "Complete the match before {0} minutes {1} seconds"};
constexpr Phrase ui_quest_star_3_1{"get_star3_1", Case::AsIs, "Don't die on mission"};
constexpr Phrase ui_quest_star_3_2{"get_star3_2", Case::AsIs, "Reach {0} achievements {1}"};
constexpr Phrase ui_daily_quest_ad{"ui_daily_quest_ad", Case::AsIs, "Watch an Ads to unlock this quest"};
constexpr Phrase Rescusing{"ui_rescusing", Case::AsIs, "Rescusing..."};
constexpr Phrase Respawn{"ui_respawn", Case::AsIs, "Respawn"};
constexpr Phrase Progress{"ui_progress", Case::AsIs, "Progress {0}"};
// The key has a space after "MATCH" and an underscore before "PVE", while the constant has
// underscores throughout.
constexpr Phrase MATCH_END_PVE{"MATCH END_PVE", Case::AsIs, "MATCH ENDS"};
constexpr Phrase MATCH_END_IN{"MATCH END IN", Case::AsIs, "MATCH ENDS IN"};
// The text of each tip is its own key and not a sentence, so the readable tip has to come from the
// translations.
constexpr Phrase Tip1{"ui_tip_1", Case::AsIs, "ui_tip_1"};
constexpr Phrase Tip2{"ui_tip_2", Case::AsIs, "ui_tip_2"};
constexpr Phrase Tip3{"ui_tip_3", Case::AsIs, "ui_tip_3"};
constexpr Phrase Tip4{"ui_tip_4", Case::AsIs, "ui_tip_4"};
constexpr Phrase Tip5{"ui_tip_5", Case::AsIs, "ui_tip_5"};
constexpr Phrase Tip6{"ui_tip_6", Case::AsIs, "ui_tip_6"};
constexpr Phrase Tip7{"ui_tip_7", Case::AsIs, "ui_tip_7"};

// Of content that is either a term or plain text, such as the title of a mail.
Text GetI2(const Text& content);       // itself when there is no translation
// Differs from GetI2 in what a miss gives: null here lets a caller tell a missing translation from
// a found one, where GetI2 hands back its argument. Check the result before using it.
Text GetI2Empty(const Text& content);  // null when there is none
// What to destroy for a star of a mission, with {0} for how many; by kind of enemy.
Text GetBotNameByType(int botId);
// A medal that isn't such a grade gives empty text, so a caller that builds a sentence with the
// name should check for that first.
Text GetAchievementNameByType(int medal);  // of the grades that a battle ends with; empty for other medals
}

namespace TimeFormat {
// Takes an amount that already has its unit, while the entries below add the unit themselves and
// take a bare number.
constexpr Phrase _ago{"ui_ago", Case::Guarded, "{0} ago"};
// Here and below the key itself contains {0}, so look the phrase up first and fill in the number
// afterwards. With 5 put in first, the key would be "5s ago", which is a different one.
constexpr Phrase _s_ago{"{0}s ago", Case::Guarded, "{0}s ago"};
// The m stands for minutes; months are spelled out in _months_ago, so 5 gives "5m ago" here and
// "5months ago" there.
constexpr Phrase _m_ago{"{0}m ago", Case::Guarded, "{0}m ago"};
constexpr Phrase _h_ago{"{0}h ago", Case::Guarded, "{0}h ago"};
constexpr Phrase _d_ago{"{0}d ago", Case::Guarded, "{0}d ago"};
constexpr Phrase _months_ago{"{0}months ago", Case::Guarded, "{0}months ago"};
constexpr Phrase _years_ago{"{0}years ago", Case::Guarded, "{0}years ago"};
}

namespace CurrencyContent {
// Same keys as CASH and GOLD in UITextContent, but without an English text. A changed translation
// shows in both places.
constexpr Phrase Cash{"CASH", Case::AsIs};
constexpr Phrase Gold{"GOLD", Case::AsIs};
}

namespace AppName {
// A plain string and not a Phrase: it has no key, so the name stays the same in every language.
constexpr const char* Stonepike = "Stonepike";
// What the games-services id of an account linked to this app contains; empty for other apps.
Text GetSymbolName(const Text& appName);
}

// ---- not used by the game

namespace UITextContent {

// Reopening the namespace adds to the one above, so these names must not clash with the phrases
// there. This one is a function, so it needs parentheses where the phrases don't.
Text medal_PickupRocket();
Text GetUpgradeDescription(BoosterType type);
Text GetChestName(const Text& configName);

}

}
