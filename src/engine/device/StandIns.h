#pragma once
#include "engine/device/DesktopPhone.h"
#include "engine/device/SignIn.h"
#include "engine/device/StandInAdverts.h"
#include "engine/device/StandInAnalytics.h"
#include "engine/device/StandInNotifications.h"
#include "engine/device/StandInStore.h"

namespace engine {

// All that the game expects of a phone and its services, on a computer: for the program, and for tests that
// run whole screens. What must last lies in the folder. Lives within the World.
struct StandIns {
    explicit StandIns(const std::filesystem::path& folder) : phone(folder), store(folder / "store") {}

    DesktopPhone phone;
    StandInStore store;
    StandInAdverts adverts;
    StandInAnalytics analytics;
    StandInNotifications notifications;
    StandInSignIn signIn;
};

}
