#pragma once
#include <functional>
#include <string>

namespace game {

// Telemetry sets it while it lives. It stands above the API client, which cannot call it by name.
inline std::function<void(const std::string& address, bool passed)> callRecorder;

inline void reportCall(const std::string& address, bool passed) {
    if (callRecorder) callRecorder(address, passed);
}

}
