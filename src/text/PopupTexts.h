/*
 * Constants for what popups say: PopupContent holds messages, and PopupLabel holds mostly short
 * captions. Each constant pairs a lookup key with a Case value and, for some, an English wording.
 * Code picks a constant by its C++ name, while the translation goes by the key string, so the two
 * can be renamed independently. Some wordings hold numbered slots such as {0}, which the showing
 * code has to fill in the order given here. Being constexpr at namespace scope, the constants have
 * internal linkage: every source file that includes this header gets its own copies, so compare
 * phrases by content and not by address.
 */
#pragma once
#include "text/Phrase.h"

// Messages, titles and captions of popups.
namespace game {

namespace PopupContent {
// The wording is already in capitals and the case is AsIs, so the capitals belong to the text
// itself.
constexpr Phrase login_warning{"login_warning", Case::AsIs, "ACCOUNT IS BEING LOG IN ON ANOTHER DEVICE"};
// No English wording is given here, so the key is all that this entry brings for finding a text.
// The same holds for the other entries with two arguments.
constexpr Phrase OutOfSession{"code_PopupContent_OutOfSession", Case::First};
constexpr Phrase NetworkError{"code_PopupContent_NetworkError", Case::First,
                              "No internet connection, please check your internet connection !"};
constexpr Phrase UpdateVersionError{"code_PopupContent_UpdateVersionError", Case::First,
                                    "Error when checking version!. Please try again later."};
// Two slots: {0} is what was being downloaded and {1} the detail that follows the full stop. With
// "map" and "Timeout" it reads "Download map error. Timeout".
constexpr Phrase DownloadFailed{"download_failed", Case::Guarded, "Download {0} error. {1}"};
// The compiler joins the two literals into one, so the space that ends the first is needed to keep
// "game," and "please" apart. {0} takes the contact e-mail address.
constexpr Phrase FilesUnreadable{
    "files_unreadable", Case::Guarded,
    "Game can not read data file, please update or reinstall app . If you still can not play the game, "
    "please contact us via our email: {0} as soon as possible. Thank you!"};
constexpr Phrase DownloadMetaDataError{"code_PopupContent_DownloadMetaDataError", Case::First,
                                       "Error when downloading meta file!.Please try again later."};
// Unlike the three entries after it, this one has no English wording to go with its key.
constexpr Phrase AccountMissing{"account_missing", Case::AsIs};
constexpr Phrase AccountDamaged{"account_damaged", Case::Guarded, "Your account is damaged."};
constexpr Phrase DownloadDamaged{"download_damaged", Case::AsIs, "The file arrived damaged."};
constexpr Phrase DeviceNotKept{"device_not_kept", Case::AsIs, "Your account could not be kept."};
constexpr Phrase NotLoaded{"not_loaded", Case::AsIs, "It could not be loaded."};
constexpr Phrase NotConnect{"code_PopupContent_NotConnect", Case::First};
constexpr Phrase APIBattleResultError{"code_PopupContent_APIBattleResultError", Case::First};
constexpr Phrase CannotCheckBan{"code_PopupContent_CannotCheckBan", Case::First};
constexpr Phrase AccountIsBanned{"code_PopupContent_AccountIsBanned", Case::AsIs};
constexpr Phrase ServerMaintain{"code_PopupContent_ServerMaintain", Case::AsIs};
constexpr Phrase LanguageChanged{"code_PopupContent_LanguageChanged", Case::First};
// QuitGame and QuitGameNew have separate keys and wordings. The second warns about lost rewards,
// so choosing between them changes what the player is told and not just the style.
constexpr Phrase QuitGame{"code_PopupContent_QuitGame", Case::Upper, "Quit Game"};
// The apostrophe in "won’t" is the typographic one, outside ASCII, and takes three bytes in UTF-8.
// Keep the file in that encoding when editing, and don't take the byte length for the number of
// characters.
constexpr Phrase QuitGameNew{
    "ui_quitgame_confirm", Case::Upper,
    "You won’t receive rewards for leaving the game so early. Do you want to exit the game?"};
// Each of the three networks has its own Link and Linked entries instead of one phrase with a slot
// for the name. A further network would need new constants and new keys.
constexpr Phrase LinkFacebook{"code_PopupContent_LinkFacebook", Case::AsIs};
constexpr Phrase LinkGoogle{"code_PopupContent_LinkGoogle", Case::AsIs};
constexpr Phrase LinkGameCenter{"code_PopupContent_LinkGameCenter", Case::AsIs};
constexpr Phrase FacebookLinked{"code_PopupContent_FacebookLinked", Case::AsIs};
constexpr Phrase GoogleLinked{"code_PopupContent_GoogleLinked", Case::AsIs};
constexpr Phrase GameCenterLinked{"code_PopupContent_GameCenterLinked", Case::AsIs};
constexpr Phrase SwitchAccount{"code_PopupContent_SwitchAccount", Case::AsIs};
// This entry and FacebookAlreadyLinked exist for Facebook alone; the other two networks have no
// counterparts here.
constexpr Phrase LinkOldFacebook{"code_PopupContent_LinkOldFacebook", Case::First};
constexpr Phrase FacebookAlreadyLinked{"code_PopupContent_FacebookAlreadyLinked", Case::First};
constexpr Phrase contact_us{"contact_us", Case::First};
constexpr Phrase HackWarning{"ui_popup_hack_warning", Case::AsIs};
constexpr Phrase name_empty{"name_empty", Case::First};
constexpr Phrase name_invalid{"name_invalid", Case::First};
constexpr Phrase name_already_existed{"name_already_existed", Case::First};
constexpr Phrase change_name_with_gold{"change_name_with_gold", Case::First};
constexpr Phrase change_region_with_gold{"change_region_with_gold", Case::First};
// The variants ending in _first have keys of their own and the case AsIs, where the plain ones use
// First. A changed wording in one pair therefore doesn't reach the other.
constexpr Phrase change_name_with_gold_first{"change_name_with_gold_first", Case::AsIs};
constexpr Phrase change_region_with_gold_first{"change_region_with_gold_first", Case::AsIs};
constexpr Phrase change_avatar_with_gold{"change_avatar_with_gold", Case::First};
constexpr Phrase change_name_region_with_gold{"change_name_region_with_gold", Case::First};
// The three entries that follow narrow this one to region, name and avatar. Their keys drop the
// "none" that their C++ names contain, so search for "edit_profile_region" and not for
// "edit_profile_none_region".
constexpr Phrase edit_profile_none{"edit_profile_none", Case::First};
constexpr Phrase edit_profile_none_region{"edit_profile_region", Case::AsIs};
constexpr Phrase edit_profile_none_name{"edit_profile_name", Case::AsIs};
constexpr Phrase edit_profile_none_avatar{"edit_profile_avatar", Case::AsIs};
// The key speaks of an item that is not purchased while the wording speaks of a limit, so neither
// can be worked out from the constant's name.
constexpr Phrase ItemLimited{"ui_item_not_purchase", Case::First, "Item limited"};
constexpr Phrase FreeCrate{"code_PopupContent_FreeCrate", Case::First};
constexpr Phrase NoAds{"code_PopupContent_NoAds", Case::First};
// {0} is the number of adverts still to watch, not the number already seen: with a quota of 5 and
// 2 watched, pass 3.
constexpr Phrase VideoMin{"code_PopupContent_VideoMin", Case::AsIs,
                          "The remaining number of ads to watch is {0}"};
constexpr Phrase PurchaseItemSuccess{"code_PopupContent_PurchaseItemSuccess", Case::AsIs};
constexpr Phrase GetMoreGold{"code_PopupContent_GetMoreGold", Case::First};
constexpr Phrase GetMoreCash{"code_PopupContent_GetMoreCash", Case::First};
constexpr Phrase GoToCashShop{"code_PopupContent_GoToCashShop", Case::First};
constexpr Phrase NotEnoughGold{"code_PopupContent_NotEnoughGold", Case::First};
constexpr Phrase NotEnoughCash{"code_PopupContent_NotEnoughCash", Case::First};
constexpr Phrase PleaseLoginGooglePlay{"code_PopupContent_PleaseLoginGooglePlay", Case::First};
constexpr Phrase PleaseLoginAppStore{"code_PopupContent_PleaseLoginAppStore", Case::First};
constexpr Phrase AlreadyBought{"code_PopupContent_AlreadyBought", Case::First};
constexpr Phrase NotPurchasing{"code_PopupContent_NotPurchasing", Case::First};
constexpr Phrase NotInitialized{"code_PopupContent_NotInitialized", Case::First};
// Same case as BuySuccess below, though this wording is a single word in capitals and that one a
// sentence.
constexpr Phrase Expired{"ui_expired", Case::Converted, "EXPIRED"};
constexpr Phrase BuySuccess{"code_PopupContent_BuySuccess", Case::Converted,
                            "Buy Success ! Go to mail reward to claim"};
constexpr Phrase VerifyIAP{"code_PopupContent_VerifyIAP", Case::AsIs};
// The wording tells the player that the offer is gone after declining, so it fits only where
// declining really ends the offer.
constexpr Phrase ui_purchase_tryweapon_cancel{
    "ui_purchase_tryweapon_cancel", Case::AsIs,
    "Are you sure you want to decline this offer? If you do, it will no longer be available!"};
constexpr Phrase FullEnergy{"code_PopupContent_FullEnergy", Case::Upper, "Full Energy"};
constexpr Phrase BuyEnergy{"code_PopupContent_BuyEnergy", Case::Upper, "Do you want to buy more energy?"};
// The wording ends in a colon and has no slot, so the amount has to be placed after it by the code
// that shows it.
constexpr Phrase NeedEnergy{"ui_energy_require", Case::Upper, "Energy required:"};
constexpr Phrase GetMoreEnergy{"get_more_energy", Case::Upper, "Get More Energy"};
// Tickets and other items have separate entries for going over the allowed number. Neither has a
// slot, so the limit itself isn't part of the message.
constexpr Phrase TicketFull{"ui_ticket_full", Case::AsIs, "The ticket has exceeded the number of allowed"};
constexpr Phrase ItemFull{"ui_item_full", Case::AsIs, "The item has exceeded the number of allowed"};
constexpr Phrase Upgrade{"code_PopupContent_Upgrade", Case::First};
constexpr Phrase AUpgrade{"code_PopupContent_AUpgrade", Case::First};
// The unit is fixed in the wording, so {0} must be in minutes: a time of 5400 seconds has to be
// passed as 90.
constexpr Phrase Construction{"code_PopupContent_Construction", Case::AsIs, "Manufacturing time {0} minutes"};
// The wording breaks off before the time and has no slot for it, so the remaining time must be
// shown next to it.
constexpr Phrase ALock{"code_PopupContent_ALock", Case::First, "Completed In"};
constexpr Phrase UpgradeItemSuccess{"code_PopupContent_UpgradeItemSuccess", Case::AsIs};
constexpr Phrase GoToArsenal{"code_PopupContent_GoToArsenal", Case::First};
constexpr Phrase GoToAccessories{"code_PopupContent_GoToAccessories", Case::First};
constexpr Phrase GoToArmor{"code_PopupContent_GoToArmor", Case::First};
constexpr Phrase GetMoreLevel{"code_PopupContent_GetMoreLevel", Case::AsIs};
// The constant is spelled with "bazoka" and its key with "bazooka", so a search for one spelling
// misses the other.
constexpr Phrase ui_bazoka_support_notification{"ui_bazooka_support_notification", Case::Converted,
                                                "You do not own Bazoka, so you cannot use this feature."};
// The keys of these two start with "code_photon" and not with the name of this namespace, so a
// search by the usual key prefix passes over them.
constexpr Phrase GameFull{"code_photon_gamefull", Case::First};
constexpr Phrase GameClosed{"code_photon_gameclosed", Case::First};
// RefuseLobby, LobbyFull and AlreadyJoin extend this key with a suffix. A plain search and replace
// of "ui_popup_invite_lobby" would change all four keys.
constexpr Phrase InviteLobby{"ui_popup_invite_lobby", Case::First};
constexpr Phrase RefuseLobby{"ui_popup_invite_lobby_cancel", Case::First};
constexpr Phrase LobbyFull{"ui_popup_invite_lobby_full", Case::First};
constexpr Phrase AlreadyJoin{"ui_popup_invite_lobby_alreadyjoin", Case::First};
constexpr Phrase InviteBusy{"ui_popup_invite_busy", Case::First};
constexpr Phrase RequestSolo{"ui_popup_invite_solo", Case::First};
constexpr Phrase CanelSolo{"ui_popup_invite_solo_cancel", Case::First};
constexpr Phrase LeaveLobby{"ui_popup_leave_lobby", Case::First};
constexpr Phrase ConfirmDuo{"ui_popup_confirm_duo", Case::AsIs};
constexpr Phrase ConfirmKick{"ui_popup_confirm_kick", Case::AsIs};
constexpr Phrase RankDiff{"ui_popup_rankdiff", Case::AsIs};
// The key of this entry and that of InRoom name UITextContent although the constants live in
// PopupContent. The prefix of a key doesn't tell where its constant is declared.
constexpr Phrase NotReady{"ui_UITextContent_NotReady", Case::AsIs};
constexpr Phrase Kicked{"ui_popup_kicked", Case::AsIs};
constexpr Phrase InRoom{"ui_UITextContent_InRoom", Case::AsIs};
constexpr Phrase SoloWarning{"ui_popup_solo_warning", Case::AsIs};
constexpr Phrase PlayerOffline{"code_PopupContent_PlayerOffline", Case::AsIs};
constexpr Phrase WatchAdsInLobby{"ui_watch_ads_in_lobby", Case::AsIs};
constexpr Phrase PlayWithFriendInLobby{"ui_play_with_friend_in_lobby", Case::AsIs};
// The 3 is part of the wording, not a slot. If the number of quests needed changes, this text has
// to change with it.
constexpr Phrase ui_big_quest_warning{"ui_big_quest_warning", Case::AsIs,
                                      "Complete 3 daily quests to get reward"};
constexpr Phrase sniper_bossprogress_tip{"sniper_bossprogress_tip", Case::AsIs,
                                         "KILL ENEMIES TO FILL THE BAR ON TOP RIGHT TO SUMMON THE BOSS"};
// ResetPve asks the question, while ResetPveSS and ResetPveF report the two outcomes, so they
// belong to different moments of one action.
constexpr Phrase ResetPve{"ui_resetpve_notification", Case::First, "Do you want to reset PVE?"};
constexpr Phrase ResetPveSS{"ui_resetpve_successful", Case::First, "You have successfully reset PVE."};
constexpr Phrase ResetPveF{"ui_resetpve_unsuccessfull", Case::First, "Reset PVE failed. Please try again."};
constexpr Phrase ChangeQuestFree{"code_PopupContent_ChangeQuestFree", Case::First};
constexpr Phrase ChangeQuest{"code_PopupContent_ChangeQuest", Case::First};
constexpr Phrase OutOfReroll{"code_PopupContent_OutOfReroll", Case::First};
constexpr Phrase BattleToQuest{"code_PopupContent_BattleToQuest", Case::First};
constexpr Phrase BattleToExp{"code_PopupContent_BattleToExp", Case::Upper, "Join battle to get more exp?"};
constexpr Phrase MissionLocked{"ui_mission_locked", Case::Upper, "Finish previous mission"};
constexpr Phrase DunecrestLocked{"ui_dunecrest_locked", Case::Upper, "Finish recommended to play"};
// {0} names the mission to finish in Campaign Mode. The key speaks of a rank mission and doesn't
// contain the constant's name.
constexpr Phrase DunecrestScoreLocked{"ui_rankmission_locked", Case::AsIs,
                                      "Finish mision {0} in Campaign Mode"};
// {0} is the campaign and {1} the stars needed in it: 3 and 2 give "FINISH CAMPAIGN 3 AND GET
// TOTAL 2 STAR IN THAT MISSION". Swapping the arguments still gives a readable but false sentence.
constexpr Phrase DunecrestStarLocked{"ui_mission_star_locked", Case::AsIs,
                                     "FINISH CAMPAIGN {0} AND GET TOTAL {1} STAR IN THAT MISSION"};
constexpr Phrase ui_mission_unlock_newmap{"ui_mission_unlock_newmap", Case::AsIs,
                                          "COMPLETE CAMPAIGN {0} TO UNLOCKED"};
// Same key, case and wording as DunecrestStarLocked, so a translation serves both. An edit to the
// English text has to be made in both places to keep them equal.
constexpr Phrase ui_mission_star_locked{"ui_mission_star_locked", Case::AsIs,
                                        "FINISH CAMPAIGN {0} AND GET TOTAL {1} STAR IN THAT MISSION"};
// The two literals become one string, and the space after "has" separates it from "appeared".
constexpr Phrase worldmap_noti_unlock_Special{"worldmap_noti_unlock_Special", Case::AsIs,
                                              "SPECIAL campaign unlocked. The last boss of this level has "
                                              "appeared. Let's destroy it to get attractive rewards!"};
// Tells that campaign {0} has opened, while ui_mission_unlock_newmap tells which campaign must be
// completed first. The number passed means a different campaign in each.
constexpr Phrase worldmap_noti_unlock_newmap{"worldmap_noti_unlock_newmap", Case::AsIs,
                                             "Next campaign {0} is unlocked"};
// This and the entries ending in 2 and 3 give different reasons for a lock: a general requirement,
// a missing weapon and an unfinished campaign mission. Pick the one for the condition that failed.
constexpr Phrase RankDunecrestLocked{"ui_dunecrest_rank_locked", Case::Upper, "FINISH REQUIRED TO PLAY"};
constexpr Phrase CampaignLock2{"ui_campaign_lock2", Case::AsIs, "Complete the previous missions to unlock"};
constexpr Phrase RankDunecrestLocked2{"ui_dunecrest_rank_locked2", Case::AsIs,
                                      "EQUIP THE REQUIRED WEAPON TO PLAY"};
constexpr Phrase RankDunecrestLocked3{"ui_dunecrest_rank_locked3", Case::AsIs,
                                      "COMPLETE THE MISSION REQUIRED IN CAMPAIGN MODE TO UNLOCK"};
}

namespace PopupLabel {
constexpr Phrase mail_later{"mail_later", Case::Upper, "LATER"};
constexpr Phrase go_to_mailbox{"go_to_mailbox", Case::Upper, "GO TO MAILBOX"};
// UITextContent::Notification uses the same key and case with the wording in mixed case, so one
// translation serves both.
constexpr Phrase NOTIFICATION{"NOTIFICATION", Case::Upper, "NOTIFICATION"};
constexpr Phrase Alert{"code_PopupLabel_Alert", Case::Upper, "Alert"};
constexpr Phrase FacebookAlert{"code_PopupLabel_FacebookAlert", Case::Upper};
constexpr Phrase GoogleAlert{"code_PopupLabel_GoogleAlert", Case::Upper};
constexpr Phrase GameCenterAlert{"code_PopupLabel_GameCenterAlert", Case::Upper};
constexpr Phrase QuestAlert{"code_PopupLabel_QuestAlert", Case::Upper};
constexpr Phrase ItemAlert{"code_PopupLabel_ItemAlert", Case::Upper, "ItemAlert"};
constexpr Phrase ShopAlert{"code_PopupLabel_ShopAlert", Case::Upper, "ShopAlert"};
constexpr Phrase ArsenalAlert{"code_PopupLabel_ArsenalAlert", Case::Upper};
constexpr Phrase PopupAlert{"code_PopupLabel_PopupAlert", Case::Upper};
// The one entry of this namespace with AsIs and a whole sentence; the others are captions with
// Upper.
constexpr Phrase PveWarning{"ui_pve_warning", Case::AsIs,
                            "Kill all boss with a red exclamation mark in this battle"};
}

}
