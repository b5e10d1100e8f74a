#pragma once
#include "engine/scene/Component.h"
#include "game.h"

namespace engine {
struct WebAnswer;
}

namespace game {

struct TMK_VersionData;

// ---- not used by the game

// Fetches a small version file from a web address. The start of the game asks the server instead
// (C_CheckVersion).
class TMK_VersionChecker : public Component {
    COMPONENT(TMK_VersionChecker, Component);
    FIELD(useDebug, bool);  // tells in the log what it does

public:
    Action<void(Ref<TMK_VersionData>)> finishAction;
    Action<void()> errorAction;

    Routine DownloadVersionDataAsync(Text url);
    void DownloadStringAsync(const Text& url);  // the same, without a routine
    // Bytes, or -1; and the milliseconds that the answer took.
    Routine GetFileSize(Text url, int id, Action<void(double size, double time, int id)> done);
    static Text GetNameById(int urlId);  // of a mirror

private:
    void Receive(const WebAnswer& answer, const Text& step);
    void log(const std::string& text) const;
};

}
