#pragma once
#include "framework/messaging/Messages.h"

namespace game {

// Developer lines that no build shows. What players' logs should hold goes to engine::Log.
class TMK_DebugHelper {
public:
    static inline Ref<TED_VoidMessage<Text, Text>> DebugLog = make<TED_VoidMessage<Text, Text>>();

    static void Log(const Text& log, const Text& color) {}
    static void Log(const Text& log) {}
    static void LogError(const Text& log) {}

    // ---- not used by the game
    static void LogWarning(const Text& log) {}
};

}
