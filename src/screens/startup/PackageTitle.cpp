/*
 * Turns a file name into a title for players by looking for known parts in it.
 */
#include "screens/startup/PackageTitle.h"
#include "text/ScreenTexts.h"

namespace game {

Text PackageTitle(const Text& file) {
    static constexpr std::pair<std::string_view, const char*> terms[]{
        {"scene_", "package_map"},    {"weapon", "package_weapons"}, {"scope", "package_weapons"},
        {"turret", "package_gear"},   {"armor", "package_gear"},     {"supporter", "package_soldiers"},
        {"char", "package_soldiers"}, {"sound", "package_music"}};
    // The first entry that fits wins, so a name with both "weapon" and "sound" gets
    // package_weapons. Case counts.
    for (auto [part, term] : terms)
        if (file.view().find(part) != std::string_view::npos) return UITextContent::GetI2(term);
    return UITextContent::GetI2("package_data");
}

}
