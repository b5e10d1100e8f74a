#include "app/script/Play.h"
#include "app/Program.h"
#include "config/rules/Find.h"
#include "engine/files/Files.h"
#include "net/SignalRManager.h"

// The lines for two games that play on one server.
namespace app {

using namespace game;

// Words are files beside the folders of both games' pictures.
static std::filesystem::path fileOf(const std::string& word, const Program& program) {
    return program.pictures() / ".." / (word + ".told");
}

std::string Play::tell(const Command& c) {
    writeFile(fileOf(c.words[0].text, program_), std::string());
    return "";
}

std::string Play::await(const Command& c) {
    return std::filesystem::exists(fileOf(c.words[0].text, program_)) ? "" : "nobody has told it";
}

// The player is not told whether the game has found the chat server.
std::string Play::hub(const Command& c) {
    bool isWanted = c.words[0].text == "joined";
    return SignalRManager::Instance()->IsConnected() == isWanted ? "" : isWanted ? "not yet" : "still there";
}

// No button leads into the lobby, and the game asks nobody whether he accepts an invitation.
std::string Play::lobby(const Command& c) {
    auto& hub = *SignalRManager::Instance();
    if (c.words[0].text == "open") {
        if (stage_++ == 0) hub.CreateLobby(ModeType::SoloWithFriend);
    } else if (elapsed() >= stage_ &&
               !hub.CountUserInLobby()) {  // each second, until the invitation is there
        auto host = find(hub.GetChatList(), &ChatReceiveInfo::displayName, Text(c.words.at(1).text));
        if (!host) throw Fault(c.words[1].text + " has written nothing in the chat");
        hub.InviteLobbySuccess(false, host->accountId);
        ++stage_;
    }
    if (!hub.CountUserInLobby()) return "the player is in no lobby";
    hub.ShowLobby->Publish();
    return "";
}

}
