/*
 * Fills the table of rules once, when a Rules is made, and finds each by its path.
 */
#include "server/Rules.h"

namespace server {

Rules::Rules() {
    addAccountRules(*this);
    addWeaponRules(*this);
    addArmoryRules(*this);
    addSupplyRules(*this);
    addMailRules(*this);
    addQuestRules(*this);
    addRewardRules(*this);
    addBattleRules(*this);
    addSocialRules(*this);
    addFileRules(*this);
}

const Rules::Rule* Rules::find(const std::string& path) const {
    auto rule = rules_.find(path);
    return rule == rules_.end() ? nullptr : &rule->second;
}

void Rules::accept(std::initializer_list<api::Row> operations) {
    // The body is not even parsed. A rule that was there under the same path is replaced.
    for (auto& row : operations)
        rules_[row.path] = {
            row, [](Call&, std::string_view) -> Answer { return {envelope(ReturnCode::OK, "null")}; }};
}

std::string Rules::envelope(ReturnCode code, std::string_view data) {
    // data goes in as it stands, so it must already be JSON.
    std::string text = "{\"ReturnCode\":" + std::to_string(int(code)) + ",\"Message\":null,\"Data\":";
    return text.append(data).append("}");
}

}
