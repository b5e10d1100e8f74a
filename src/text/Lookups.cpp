/*
 * Chooses texts by a number, an enum value or a name from the configuration. Most functions turn
 * the argument into a term or a Phrase and look it up at the time of the call, so a change of
 * language shows the next time. What an unfit argument gives differs: an empty text, the argument
 * itself or the first entry.
 */
#include "text/ArsenalTexts.h"
#include "text/BattleTexts.h"
#include "text/ScreenTexts.h"
#include "text/TutorialTexts.h"

// Texts that are chosen by an argument.
namespace game {

// Null and empty translations both give way to the content, so the screen shows the term itself
// where there is no text for it.
Text UITextContent::GetI2(const Text& content) {
    Text translation = orElse(Text(), [&] { return translate(content); });
    return translation.isEmpty() ? content : translation;
}

// Unlike GetI2 this does not put the term on the screen, which suits optional texts such as
// descriptions and tips.
Text UITextContent::GetI2Empty(const Text& content) {
    return orElse(Text(""), [&] { return translate(content); });
}

Text UITextContent::medal_PickupRocket() {
    // Both ways end in a space, so the caller can put more words directly behind the result.
    return orElse(Text("Rocket "), [] { return translate("medal_PickupRocket") + " "; });
}

// The ids have gaps, hence a search and not an index. The result is a pattern whose {0} the caller
// still has to fill with the number to destroy.
Text UITextContent::GetBotNameByType(int botId) {
    static constexpr std::pair<int, Phrase> conditions[] = {
        {11, {"get_star4_1", Case::AsIs, "Destroy {0} Soldiers Canoe Ships"}},
        {12, {"get_star4_2", Case::AsIs, "Destroy {0} Vessel carrying vehicles"}},
        {18, {"get_star4_3", Case::AsIs, "Destroy {0} Trooper trucks"}},
        {19, {"get_star4_4", Case::AsIs, "Destroy {0} Armored personnel carriers"}},
        {31, {"get_star4_6", Case::AsIs, "Destroy {0} Boeing Helicopter"}},
        {51, {"get_star4_5", Case::AsIs, "Destroy {0} Helicopter carrying soldiers"}},
    };
    for (auto& [id, phrase] : conditions)
        if (id == botId) return phrase();
    // Keeps the place {0}, so callers can format the result for an unlisted id in the same way.
    return "Destroy {0} No Name";
}

Text UITextContent::GetAchievementNameByType(int medal) {
    // These names are fixed English and are not looked up. A number that is no listed medal ends
    // in the default and gives the empty text.
    switch (MedalType(medal)) {
    case MedalType::Perfect:
        return "God Like";
    case MedalType::Excellent:
        return "Monster Kill";
    case MedalType::Great:
        return "Unstopable";
    case MedalType::Welldone:
        return "Mega Kill";
    case MedalType::Goodjob:
        return "Multi Kill";
    default:
        return "";
    }
}

// The terms do not follow the enum names: ArmySupport looks up a term with InfantrySupport, and
// NapalmStrike one with NapalmSupport. They cannot be derived from the type.
Text UITextContent::GetUpgradeDescription(BoosterType type) {
    switch (type) {
    case BoosterType::RepairKit:
        return GetI2Empty("Desciption_upgrade_step_Repairkit");
    case BoosterType::ArmySupport:
        return GetI2Empty("Desciption_upgrade_step_InfantrySupport");
    case BoosterType::HelicopterSupport:
        return GetI2Empty("Desciption_upgrade_step_HelicopterSupport");
    case BoosterType::NapalmStrike:
        return GetI2Empty("Desciption_upgrade_step_NapalmSupport");
    case BoosterType::Airdrop:
        return GetI2Empty("Desciption_upgrade_step_Airdrop");
    default:
        return "";
    }
}

Text UITextContent::GetChestName(const Text& configName) {
    // The map stores terms and not translations, so it can live on through a change of language.
    static const Map<Text, Text> terms{{"Iron Chest", "ui_iron_chest"},
                                       {"Bronze Chest", "ui_bronze_chest"},
                                       {"Silver Chest", "ui_silver_chest"},
                                       {"Gold Chest", "ui_gold_chest"},
                                       {"Platinum Chest", "ui_platinum_chest"}};
    auto* term = terms.find(configName);
    // The name from the configuration is matched exactly. One that is not in the map comes back as
    // it is.
    return term ? orElse(configName, [&] { return translate(*term); }) : configName;
}

Text WeaponAttribute::GetNameByType(AccessoryType type) {
    static constexpr const Phrase* names[] = {&MUZZLE,   &AMMO,    &BODY,     &GRIP,  &SCOPE,
                                              &MAGAZINE, &THERMAL, &SILENCER, &ROCKET};
    // Types count from 1 and the list from 0, so its order must follow AccessoryType: type 1 is
    // MUZZLE, type 9 ROCKET. Type 0 and numbers above 9 give the empty text.
    int i = int(type) - 1;
    return i >= 0 && i < int(std::size(names)) ? (*names[i])() : Text("");
}

Text BotType::GetNameByType(int type) {
    static constexpr const Phrase* names[] = {&bot_type0_name, &bot_type1_name,  &bot_type2_name,
                                              &bot_type3_name, &bot_type4_name,  &bot_type5_name,
                                              &bot_type6_name, &bot_type7_name,  &bot_type8_name,
                                              &bot_type9_name, &bot_type10_name, &bot_type11_name};
    // Here the type is the index itself. Numbers such as -1 or 12 fall to entry 0, so the index
    // stays within the list.
    return (*names[type > 0 && type < int(std::size(names)) ? type : 0])();
}

// The id becomes the end of the term: 3 looks up "ui_boss_tip_3". A new tip needs a translation
// but no change here.
Text BossTips::GetMessage(int id) { return UITextContent::GetI2Empty("ui_boss_tip_" + std::to_string(id)); }

Text NtfMessage::GetNtfMess(const Text& id) {
    if (id == "ntf_mes_2") return ntf_mes_2();
    if (id == "ntf_mes_3") return ntf_mes_3();
    if (id == "ntf_mes_4") return ntf_mes_4();
    // Serves "ntf_mes_1" as well as ids that match none of the above.
    return ntf_mes_1();
}

// The name must match exactly; other apps get the empty text.
Text AppName::GetSymbolName(const Text& appName) { return appName == Stonepike ? "_spno1_" : ""; }

}
