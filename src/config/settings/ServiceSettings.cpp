/*
 * Holds the one set of service settings that the program shares, and fills it from an outline
 * file. Reading stores the usual address and the real one first, because addresses within the file
 * are then moved from the one to the other.
 */
#include "config/settings/ServiceSettings.h"
#include "core/Fault.h"
#include "core/Outline.h"
#include <fstream>

namespace game {

static ServiceSettings settings;

const ServiceSettings& ServiceSettings::get() { return settings; }
void ServiceSettings::set(ServiceSettings chosen) { settings = std::move(chosen); }

std::string ServiceSettings::moved(std::string there) const {
    // For an empty or all-slash address the search gives npos, and npos + 1 wraps to 0, so the
    // result is empty.
    auto bare = [](const std::string& address) {
        return address.substr(0, address.find_last_not_of('/') + 1);
    };
    std::string usual = bare(usualAddress_);
    // Only the front is exchanged; the rest keeps its leading slash, which is why both addresses
    // are stripped of theirs.
    if (!usual.empty() && there.starts_with(usual)) there.replace(0, usual.size(), bare(address));
    return there;
}

void ServiceSettings::read(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) throw core::Fault(file.string() + ": cannot be read");
    std::string text(std::istreambuf_iterator<char>(in), {});
    core::Problems problems;
    auto nodes = core::parseOutline(text, file.string(), problems);
    for (auto& node : nodes) {
        auto value = [&](std::string_view key) {
            auto* field = node.find(key);
            // A missing field is noted and read as empty, so the walk goes on and the fault comes
            // after it.
            if (!field) problems.add(file.string(), node.line, "it lacks " + std::string(key));
            return field ? field->value : std::string();
        };
        if (node.name != "service") continue;
        auto* moved = std::getenv("STONEPIKE_SERVER");
        settings.usualAddress_ = value("address");
        settings.address = moved ? moved : settings.usualAddress_;
        if (!settings.address.ends_with('/')) settings.address += '/';  // paths follow
        settings.user = value("user");
        settings.password = value("password");
        // This needs address and usualAddress_ to be set already.
        settings.countryAddress = settings.moved(value("country"));
        settings.logoutAddress = value("logout");
        settings.siteAddress = value("site");
        settings.portraitAddress = settings.moved(value("portraits"));
    }
    if (!problems.empty()) throw core::Fault(problems.lines().front());
}

}
