/*
 * Holds the wording of the tutorial steps and of notifications, as phrases that pair a translation
 * key with a Case value. The tutorial entries give their own key as text, and the two in
 * NotificationContent give none, so their readable wording has to come from the translations. The
 * messages in NtfMessage do carry English sentences, and GetNtfMess finds a message by a text id
 * at run time.
 */
#pragma once
#include "text/Phrase.h"

// The steps of the tutorial, and notifications.
namespace game {

namespace Tutorial {
// Steps run from 0 to 26, which makes 27 entries, and the number in the constant matches the one
// in the key. Keep the two in step when adding one.
constexpr Phrase Tut0{"ui_tut_0", Case::AsIs, "ui_tut_0"};
constexpr Phrase Tut1{"ui_tut_1", Case::AsIs, "ui_tut_1"};
constexpr Phrase Tut2{"ui_tut_2", Case::AsIs, "ui_tut_2"};
constexpr Phrase Tut3{"ui_tut_3", Case::AsIs, "ui_tut_3"};
constexpr Phrase Tut4{"ui_tut_4", Case::AsIs, "ui_tut_4"};
constexpr Phrase Tut5{"ui_tut_5", Case::AsIs, "ui_tut_5"};
constexpr Phrase Tut6{"ui_tut_6", Case::AsIs, "ui_tut_6"};
constexpr Phrase Tut7{"ui_tut_7", Case::AsIs, "ui_tut_7"};
constexpr Phrase Tut8{"ui_tut_8", Case::AsIs, "ui_tut_8"};
constexpr Phrase Tut9{"ui_tut_9", Case::AsIs, "ui_tut_9"};
constexpr Phrase Tut10{"ui_tut_10", Case::AsIs, "ui_tut_10"};
constexpr Phrase Tut11{"ui_tut_11", Case::AsIs, "ui_tut_11"};
constexpr Phrase Tut12{"ui_tut_12", Case::AsIs, "ui_tut_12"};
constexpr Phrase Tut13{"ui_tut_13", Case::AsIs, "ui_tut_13"};
constexpr Phrase Tut14{"ui_tut_14", Case::AsIs, "ui_tut_14"};
constexpr Phrase Tut15{"ui_tut_15", Case::AsIs, "ui_tut_15"};
constexpr Phrase Tut16{"ui_tut_16", Case::AsIs, "ui_tut_16"};
constexpr Phrase Tut17{"ui_tut_17", Case::AsIs, "ui_tut_17"};
constexpr Phrase Tut18{"ui_tut_18", Case::AsIs, "ui_tut_18"};
constexpr Phrase Tut19{"ui_tut_19", Case::AsIs, "ui_tut_19"};
constexpr Phrase Tut20{"ui_tut_20", Case::AsIs, "ui_tut_20"};
constexpr Phrase Tut21{"ui_tut_21", Case::AsIs, "ui_tut_21"};
constexpr Phrase Tut22{"ui_tut_22", Case::AsIs, "ui_tut_22"};
constexpr Phrase Tut23{"ui_tut_23", Case::AsIs, "ui_tut_23"};
constexpr Phrase Tut24{"ui_tut_24", Case::AsIs, "ui_tut_24"};
constexpr Phrase Tut25{"ui_tut_25", Case::AsIs, "ui_tut_25"};
constexpr Phrase Tut26{"ui_tut_26", Case::AsIs, "ui_tut_26"};
// Outside the numbering: its key ends in "end" and not in a number.
constexpr Phrase Skip{"ui_tut_end", Case::AsIs, "ui_tut_end"};
}

namespace NotificationContent {
constexpr Phrase Weapon{"ntf_upgrade_weapon", Case::AsIs};
constexpr Phrase Armor{"ntf_upgrade_armor", Case::AsIs};
}

namespace NtfMessage {
constexpr Phrase ntf_mes_1{"ntf_mes_1", Case::AsIs, "Enter the battle and win victory right now"};
constexpr Phrase ntf_mes_2{"ntf_mes_2", Case::AsIs, "There are rewards for you!"};
constexpr Phrase ntf_mes_3{"ntf_mes_3", Case::AsIs, "The energy is full!"};
constexpr Phrase ntf_mes_4{"ntf_mes_4", Case::AsIs,
                           "The title of the fortified fortress is waiting for you!"};
constexpr Phrase ntf_mes_5{"ntf_mes_5", Case::AsIs, "Rank points will be reset now."};
// The constant speaks of three hours, but the key says "firstday" and the wording names no time.
constexpr Phrase StarterPack_3hourstart{
    "code_PopupContent_StarterPack_firstday", Case::AsIs,
    "Starter Packs are available with many attractive gifts. Don't miss it!"};
constexpr Phrase StarterPack_day{"code_PopupContent_StarterPack_day", Case::AsIs,
                                 "Last day to own the Starter Pack. Don't miss this unique opportunity!"};
// The 3 hours are written into the wording, so showing it at another time before the end would
// need a new text.
constexpr Phrase StarterPack_3hourend{
    "code_PopupContent_StarterPack_hour", Case::AsIs,
    "Last chance, hunt for great deals from the Starter Pack. Only 3 hour left"};

// The id is ordinary text, so the compiler can't catch a misspelled one as it would a misspelled
// constant.
Text GetNtfMess(const Text& id);
}

}
