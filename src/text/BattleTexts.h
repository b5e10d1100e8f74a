/*
 * Names the battle texts as constexpr Phrase objects, which hold just pointers to literals and a
 * letter rule, so including them adds no start-up work. Calling one, as in HudContent::Round(),
 * looks its term up in the current language and applies the rule. The text comes back with its
 * places {0}, {1} still open, and the caller fills them with Format. The two functions declared
 * near the end choose a text by number and are defined in Lookups.cpp.
 */
#pragma once
#include "text/Phrase.h"

// Messages, results and names shown in battles.
namespace game {

namespace InGameContent {
// Under Case::AsIs the English words stand in when the look-up throws a Fault. A term that is
// merely unknown gives null, not these words, so a caller has to be ready for null.
constexpr Phrase Disconected{"ui_disconected", Case::AsIs, "The client disconnected from server"};
constexpr Phrase Reconnect{"ui_reconnect", Case::AsIs, "You are disconnected, reconnect again !"};
constexpr Phrase CantReconnect{"ui_cant_reconnect", Case::AsIs, "Can not connect, exit game and reload !"};
constexpr Phrase BossSpawn{"code_InGameContent_BossSpawn", Case::AsIs, ""};
// Without a fallback there is nothing to show when the look-up throws: Phrase passes the Fault on
// to the caller. The same holds for the other phrases here that end after the letter rule.
constexpr Phrase DBNOWarning{"code_InGameContent_DBNOWarning", Case::AsIs};
constexpr Phrase ElectricWarning{"code_InGameContent_ElectricWarning", Case::AsIs};
constexpr Phrase DamageWarning{"code_InGameContent_DamageWarning", Case::AsIs};
constexpr Phrase DiedBy{"code_InGameContent_DiedBy", Case::AsIs, "dead by electric shock"};
constexpr Phrase KillMyself{"code_InGameContent_KillMyself", Case::AsIs, "Suicide By"};
constexpr Phrase NotEnoughtGold{"code_InGameContent_NotEnoughtGold", Case::AsIs};
constexpr Phrase Win{"code_InGameContent_Win", Case::AsIs, "WINNER"};
constexpr Phrase Winner{"code_InGameContent_Winner", Case::AsIs};
constexpr Phrase Loser{"code_InGameContent_Loser", Case::AsIs, "MISSION FAILED"};
constexpr Phrase QuestProgress{"code_InGameContent_QuestProgress", Case::AsIs};
constexpr Phrase QuestComplete{"code_InGameContent_QuestComplete", Case::AsIs};
constexpr Phrase KilledBy{"code_InGameContent_KilledBy", Case::AsIs, "Killed by"};
constexpr Phrase ErrorWarning{"code_InGameContent_ErrorWarning", Case::AsIs};
constexpr Phrase With{"ui_with", Case::AsIs};
// Converted differs from the AsIs neighbours: an unknown term also gives the English pattern, so
// there is a place for the name. Format(Fallen(), "Bot") then gives "Bot has fallen".
constexpr Phrase Fallen{"killed_by_nobody", Case::Converted, "{0} has fallen"};
// The places are numbered, so a translation may put {1} before {0} without a change in the calling
// code. The order of the arguments to Format must stay.
constexpr Phrase KilledBySomebody{"killed_by_somebody", Case::AsIs, "{0} {1}"};
constexpr Phrase MissionSuccess{"ui_mission_success", Case::AsIs,
                                "Mission Success: The next mission has been activated"};
constexpr Phrase MissionComplete{"ui_mission_complete", Case::AsIs,
                                 "Congratulations! You have completed mission {0}"};
constexpr Phrase DunecrestSuccess{"ui_dunecrest_success", Case::AsIs, "Mission Success"};
// The term is the look-up key itself, here with a space and in capitals. Changing it to match the
// names around it would make the look-up miss.
constexpr Phrase BATTLESCORE{"BATTLE SCORE", Case::AsIs, "Battle score"};
constexpr Phrase CASH{"CASH", Case::AsIs, "Cash"};
constexpr Phrase EXP{"EXP", Case::AsIs, "Exp"};
// Capitals are applied to the pattern before Format fills it, so the five values keep their own
// letters. The fallback is not capitalised either: "PvP" stays mixed there, while a translated
// "PvP" becomes "PVP".
constexpr Phrase SkillNameFormat{"ui_skill_name_format", Case::Upper, "{0} - PvP({1} {2}) - PvE ({3} {4})"};
// For the skill names below, a translation appears in capitals but the fallback in the letters
// written here: "Headshot Skill" stays as it is.
constexpr Phrase SkillHeadShot{"ui_skill_headshots", Case::Upper, "Headshot Skill"};
constexpr Phrase SkillHeadShotDes{"ui_skill_headshots_des", Case::Upper, ""};
constexpr Phrase SkillEyeShot{"ui_skill_eyeshots", Case::Upper, "Eyeshot Skill"};
constexpr Phrase SkillEyeShotDes{"ui_skill_eyeshots_des", Case::Upper, ""};
constexpr Phrase SkillBirdShot{"ui_skill_birdshots", Case::Upper, "Bridshot Skill"};
constexpr Phrase SkillBirdShotDes{"ui_skill_birdshots_des", Case::Upper, ""};
constexpr Phrase SkillHeartShot{"ui_skill_heartshots", Case::Upper, "Heart Skill"};
constexpr Phrase SkillHeartShotDes{"ui_skill_heartshots_des", Case::Upper, ""};
constexpr Phrase SkillRevenger{"ui_skill_revenger", Case::Upper, "Revenger Skill"};
constexpr Phrase SkillRevengerDes{"ui_skill_revenger_des", Case::Upper, ""};
constexpr Phrase SkillKill{"ui_skill_kills", Case::Upper, "Multikill Skill"};
constexpr Phrase SkillKillDes{"ui_skill_kills_des", Case::Upper, ""};
constexpr Phrase SkillTop1{"ui_skill_top1", Case::Upper, "Top1 Skill"};
constexpr Phrase SkillTop1Des{"ui_skill_top1_des", Case::Upper, ""};
constexpr Phrase SkillTop2{"ui_skill_top2", Case::Upper, "Top2 Skill"};
constexpr Phrase SkillTop2Des{"ui_skill_top2_des", Case::Upper, ""};
constexpr Phrase SkillTop3{"ui_skill_top3", Case::Upper, "Top3 Skill"};
constexpr Phrase SkillTop3Des{"ui_skill_top3_des", Case::Upper, ""};
constexpr Phrase SkillHit3{"ui_skill_hit3", Case::Upper, "3Hit Skill"};
constexpr Phrase SkillHit3Des{"ui_skill_hit3_des", Case::Upper, ""};
constexpr Phrase SkillWall{"ui_skill_wall", Case::Upper, "Wall Skill"};
constexpr Phrase SkillWallDes{"ui_skill_wall_des", Case::Upper, ""};
}

namespace HudContent {
// This and the next phrase are the two states of one display. Their fallbacks are typed in
// capitals because Case::Upper converts translations and leaves fallbacks alone.
constexpr Phrase Guided{"hud_guided", Case::Upper, "GUIDED: ON"};
constexpr Phrase Straight{"hud_straight", Case::Upper, "GUIDED: OFF"};
// Converted keeps the translator's letters, so "fps" stays small. Format(FrameRate(), 60) gives
// "60 fps" where the term is unknown.
constexpr Phrase FrameRate{"hud_frame_rate", Case::Converted, "{0} fps"};
constexpr Phrase Round{"hud_round", Case::Upper, "ROUND {0}"};
constexpr Phrase NextRound{"hud_next_round", Case::Upper, "NEXT ROUND"};
}

namespace KilledByI2 {
// These openings end before the name of the one who shot, which the caller adds. A translation
// reading "Head shot by" shows as "HEAD SHOT BY", the fallback as written.
constexpr Phrase Headshot{"code_KilledBy_Headshot", Case::Upper, "Head shot by"};
constexpr Phrase WallHead{"code_KilledBy_WallHead", Case::Upper, "Head shot through wall by"};
constexpr Phrase WallBody{"code_KilledBy_WallBody", Case::Upper, "Shot through wall by"};
constexpr Phrase Eyeshot{"code_KilledBy_Eyeshot", Case::Upper, "Eyeshot by"};
constexpr Phrase WallEye{"code_KilledBy_WallEye", Case::Upper, "Eyeshot through wall by"};
constexpr Phrase Heartshot{"code_KilledBy_Heartshot", Case::Upper, "Heartshot by"};
constexpr Phrase WallHeart{"code_KilledBy_WallHeart", Case::Upper, "Heartshot through wall by"};
}

namespace DunecrestTip {
// A tip that the language lacks appears in English. A translation that exists but is empty stays
// empty, because Converted tests for null; Case::Guarded would replace both.
constexpr Phrase Tip0{"DC_Tips_0", Case::Converted, "Kill all enemies"};
constexpr Phrase Tip1{"DC_Tips_1", Case::Converted, "Your HP is too low, Please use repair kit"};
constexpr Phrase Tip2{"DC_Tips_2", Case::Converted,
                      "Too many enemies,Press army button to call the infantry support"};
constexpr Phrase Tip3{"DC_Tips_3", Case::Converted, "Call the helicopter to kill vehicles"};
constexpr Phrase Tip4{"DC_Tips_4", Case::Converted,
                      "Press plane call button to use napalm boom when there are too many enemies"};
}

// ---- not used by the game

namespace BotType {
// The first four types have terms and follow the current language. Their Vietnamese words come
// into play when the look-up throws.
constexpr Phrase bot_type0_name{"bot_type0_name", Case::AsIs, "Lính thường"};     // regular soldier
constexpr Phrase bot_type1_name{"bot_type1_name", Case::AsIs, "Lính phóng lựu"};  // grenadier
constexpr Phrase bot_type2_name{"bot_type2_name", Case::AsIs, "Lính sĩ quan"};    // officer
constexpr Phrase bot_type3_name{"bot_type3_name", Case::AsIs, "Lính Bazooka"};    // bazooka soldier
// With a null term there is no look-up at all, so from here on the Vietnamese words stand whatever
// language is set.
constexpr Phrase bot_type4_name{nullptr, Case::AsIs, "Xe oto"};                   // car
constexpr Phrase bot_type5_name{nullptr, Case::AsIs, "Xe tăng"};                  // tank
constexpr Phrase bot_type6_name{nullptr, Case::AsIs, "Máy bay bắn đạn"};          // gun-firing aircraft
constexpr Phrase bot_type7_name{nullptr, Case::AsIs, "Máy bay bắn đạn bazoka"};   // rocket-firing aircraft
constexpr Phrase bot_type8_name{nullptr, Case::AsIs, "Thuyền"};                   // boat
constexpr Phrase bot_type9_name{nullptr, Case::AsIs, "Máy bay chở lính"};         // troop-carrying aircraft
constexpr Phrase bot_type10_name{nullptr, Case::AsIs, "Lính cảm tử"};             // suicide soldier
constexpr Phrase bot_type11_name{nullptr, Case::AsIs, "Xe bắn súng"};             // gun car
// The three places are filled in this order by Format; as the term is null, the pattern is the
// same in all languages.
constexpr Phrase DunecrestMission{nullptr, Case::AsIs,
                                  "Tiêu diệt {0} {1} {2}"};  // destroy, then three fields

// A number outside 0 to 11 gives the name of type 0, so a wrong type shows as a regular soldier
// and not as an empty text.
Text GetNameByType(int type);
}

namespace BossTips {
Text GetMessage(int id);
}

}
