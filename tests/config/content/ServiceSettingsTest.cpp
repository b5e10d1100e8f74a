/*
 * Sets a server address through the environment, with and without its last slash, and checks that
 * both forms read as the same address, to which country is appended.
 */
#include "config/settings/ServiceSettings.h"
#include <cstdlib>
#include <gtest/gtest.h>

using game::ServiceSettings;

TEST(ServiceSettings, AServersAddressMayLackItsLastSlash) {
    for (auto* address : {"http://127.0.0.1:9000", "http://127.0.0.1:9000/"}) {
        setenv("STONEPIKE_SERVER", address, 1);
        ServiceSettings::read("content/service.txt");
        EXPECT_EQ(ServiceSettings::get().address, "http://127.0.0.1:9000/");
        EXPECT_EQ(ServiceSettings::get().countryAddress, "http://127.0.0.1:9000/country");
    }
    // Left set, the variable would reach later tests in the same process.
    unsetenv("STONEPIKE_SERVER");
}
