#pragma once
#include <filesystem>
#include <string>

namespace game {

// What the game and its server must agree on, and what no source may hold: where the server is, and the name
// and password that open its data files. Both programs read the same file at their start; the server takes
// only the port of the address, and listens on its own machine:
//     service address=http://127.0.0.1:8460/ user=Stonepike password=... country=... logout=... portraits=...
struct ServiceSettings {
    std::string address;  // of the server; STONEPIKE_SERVER in the environment moves it
    std::string user, password;
    std::string countryAddress;   // answers the two letters of the country that the caller is in
    std::string logoutAddress;    // page on which players leave their social network
    std::string siteAddress;      // the game's own pages: privacy, terms
    std::string portraitAddress;  // of that network; a player's id follows

    // Data files know the server by the address in the settings: this is where it really is.
    std::string moved(std::string address) const;

    static const ServiceSettings& get();
    static void set(ServiceSettings settings);
    // Throws Fault when the file is missing or wrong.
    static void read(const std::filesystem::path& file);

private:
    std::string usualAddress_;
};

}
