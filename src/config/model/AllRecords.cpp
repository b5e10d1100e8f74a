/*
 * Joins the record tables of the themes into one list. The theme names stand once, in a macro that
 * is expanded twice, first to declare each table and then to take its address, so the two uses
 * cannot drift apart.
 */
#include "config/model/AllRecords.h"

namespace game {

// A new theme is added here: the name that its source gives to RECORDS.
#define THEMES                                                                                               \
    gameConfigRecords, accountRecords, loadoutRecords, connectionRecords, versionsRecords, featuresRecords,  \
        musicRecords, commonRecords, weaponsRecords, ammunitionRecords, armorRecords, turretsRecords,        \
        supportersRecords, boostersRecords, upgradesRecords, skillsRecords, enemyStatsRecords, botsRecords,  \
        eloRecords, battleRecords, damageRecords, medalsRecords, mapsRecords, modesRecords,                  \
        dunecrestRecords, regionsRecords, missionsRecords, pickupsRecords, huntingRecords,                   \
        maximumStatsRecords, rewardsRecords, storeRecords, advertsRecords, chestsRecords, questsRecords,     \
        eventsRecords, mailRecords, chatRecords, leaderboardsRecords, telemetryRecords, apiAccountRecords,   \
        apiArsenalRecords, apiSuppliesRecords, apiRewardsRecords, apiBattleRecords, apiFriendsRecords,       \
        apiVersionsRecords, apiAdministrationRecords
#define DECLARE(theme) extern const core::RecordList theme;
#define ADDRESS(theme) &theme,

// A name in the list without a RECORDS of that name fails at link time; a table left out of the
// list builds, but its records stay unknown to allRecords().
CORE_EACH(DECLARE, THEMES)

std::vector<core::RecordType*> allRecords() {
    // Built anew on each call, in the order of the themes.
    std::vector<core::RecordType*> all;
    for (auto* theme : {CORE_EACH(ADDRESS, THEMES)}) all.insert(all.end(), theme->begin(), theme->end());
    return all;
}

}
