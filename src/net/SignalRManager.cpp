/*
 * Keeps one realtime connection to the game server and routes what comes over it to the manager's
 * handlers. HubService owns the manager, steps it each frame and finishes it on quit. Connect
 * builds a fresh connection for the loaded account, attaches the handlers and then opens it. When
 * it closes, TryAgainLater sets nextTry_, and Step calls Connect once that time has come. Outgoing
 * messages go through Call, which returns false without a connection.
 */
#include "net/SignalRManager.h"
#include "engine/net/RealtimeConnection.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "net/api/C_ApiManager.h"
#include "state/ExtendedPlayerData.h"

namespace game {

static constexpr const char* HubName = "ChatHub";

// Matches any scene whose name contains this part, so variants with a prefix or suffix count too.
static bool isDefence(const Text& scene) { return scene.view().find("scene_Dunecrest") != std::string::npos; }

// Keeps the hub's client alive among the services.
class HubService : public Component {
    COMPONENT(HubService, Component);

public:
    void onCreated() override {
        // A second service finds the manager in place and stays empty, which is why the methods
        // below test hub_. Only the service that made the manager listens for loaded scenes.
        if (SignalRManager::Instance()) return;
        hub_.emplace();
        world().loaded.push_back({this, &HubService::OnSceneLoaded});
    }
    void onFrame() override {
        if (hub_) hub_->Step();
    }
    void onQuit() override {
        if (hub_) hub_->Finish();
    }
    void onDestroyed() override { hub_.reset(); }

private:
    void OnSceneLoaded(Text scene) {
        // Other scenes, such as those passed through while loading, do not change the reported
        // position.
        bool counts = scene == "scene_Feature" || isDefence(scene);
        if (counts && hub_->SignalRConnectionAvaiable()) hub_->SendPosition();
    }
    std::optional<SignalRManager> hub_;
};
REGISTER_COMPONENT(HubService);

SignalRManager::SignalRManager() { instance_ = this; }

SignalRManager::~SignalRManager() {
    // Disconnect comes first, so that no callback of the connection outlives the object it points
    // to.
    Disconnect();
    instance_ = nullptr;
}

Text SignalRManager::GetUrl(const Text& url) {
    // Adds the slash only if the address lacks one, so both forms lead to the same path.
    return url + (url.view().ends_with('/') ? "signalr" : "/signalr");
}

// The game loses its token when it renews that while the server is away, and the server forgets it when its
// accounts are restored. No other refusal has to do with the token.
static bool renewToken(int refusal) {
    // True only if the refusal was for an expired token and a new one came. GetAccessToken stores
    // it in C_ApiManager::accessToken, where prepare reads it for the next request.
    return refusal == int(ReturnCode::TokenExpired) &&
           !orElse(Text(), [] { return C_ApiManager::GetAccessToken(false); }).isEmpty();
}

void SignalRManager::Connect() {
    InitSpamChecker();
    // account_ is set only once a connection stands, so a change of account is still noticed here
    // if earlier tries failed.
    if (account_ != player().AccountID) {  // what was written to one is nobody else's
        other.clear();
        for (auto& ids : {friendIds, AnonymousIds, AllAnonymous}) ids.clear();
        NtfRegionChat = false;
    }
    if (C_ApiManager::sharedAddress.empty()) return;
    Disconnect();
    signalRConnection = make<RealtimeConnection>(GetUrl(C_ApiManager::sharedAddress), List<Text>{HubName});
    // Other players see the account's id; only its token proves who is there.
    signalRConnection->prepare = [user = player().AccountID](WebRequest& request,
                                                             RealtimeConnection::Purpose) {
        request.headers.push_back("username: " + user.str());
        request.headers.push_back("roles: Invoker");
        // The user's id is fixed when Connect runs, but the token is read anew for each request,
        // so a renewed one is used without rebuilding the connection.
        request.headers.push_back("Authorization: Bearer " + C_ApiManager::accessToken.str());
        request.seconds = 30;
    };
    signalRConnection->refused = renewToken;
    // The handlers must be in place before open, or the first events could arrive with nobody to
    // take them.
    SignalRAddListener();
    signalRConnection->open();
}

void SignalRManager::SignalRAddListener() {
    using S = SignalRManager;
    signalRConnection->connected = [this] { OnConnected(); };
    signalRConnection->reconnected = [this] { SendPosition(); };
    signalRConnection->stateChanged = [this](RealtimeConnection::State, RealtimeConnection::State now) {
        // A closed connection is not reopened; Step later replaces it with a new one through
        // Connect.
        if (now == RealtimeConnection::State::Closed) TryAgainLater();
    };
    // Names on the left are the server's and must match it exactly. Jackpot is absent because
    // RegistJackpotCallBack handles it only while somebody listens.
    const std::pair<const char*, Handler> methods[]{{"ReceivePrivateMessage", &S::ReceivePrivateMessage},
                                                    {"ReceiveChatMessage", &S::ReceiveChatMessage},
                                                    {"ReceiveMessageCache", &S::ReceiveMessageCache},
                                                    {"AddUser", &S::OnUserJoinLobby},
                                                    {"Leave", &S::OnUserLeaveLobby},
                                                    {"RefreshRoom", &S::OnRefreshRoom},
                                                    {"FindMatch", &S::OnFindMatch},
                                                    {"ReceiveChatLobby", &S::ReceiveChatLobby},
                                                    {"Spin", &S::OnSpin},
                                                    {"SetTime", &S::OnSetTime},
                                                    {"UpdateSharedData", &S::OnUpdateSharedData},
                                                    {"ReceiveRoom", &S::ReceiveRoom}};
    for (auto [method, handler] : methods) Handle(method, handler);
}

// The server does not know what the player has missed. So all that it holds is fetched anew.
void SignalRManager::OnConnected() {
    failures_ = 0;
    // The exchange stores the present account and compares the previous one in one step. GetFriend
    // is therefore published only when the same account connects again, not on its first
    // connection.
    if (std::exchange(account_, player().AccountID) == player().AccountID) GetFriend->Publish();
    GetMessageCache();
    SendPosition();
}

// An argument of the wrong form ends its handler; what that has changed stays.
void SignalRManager::Handle(const char* method, Handler handler) {
    signalRConnection->hub(HubName)->handle(
        method, [=, this, connection = signalRConnection.get()](Arguments arguments) {
            try {
                // A message may arrive after its connection was replaced or the manager destroyed.
                // The static instance_ is tested first, because no member may be read once this is
                // gone.
                if (instance_ == this && signalRConnection.get() == connection) (this->*handler)(arguments);
            } catch (const Fault&) {
            }
        });
}

void SignalRManager::Disconnect() {
    nextTry_.reset();
    // The member is emptied before the close, while old keeps the connection alive until the end.
    // Its callbacks are cleared first, so a deliberate close does not reach TryAgainLater.
    auto old = std::exchange(signalRConnection, nullptr);
    if (!old) return;
    old->connected = old->reconnected = nullptr;
    old->stateChanged = nullptr;
    old->close();
}

void SignalRManager::Finish() {
    constexpr double Longest = 5;  // seconds that a server which hangs keeps the game from closing
    // The local reference keeps the connection alive while finish waits, whatever happens to the
    // member meanwhile.
    if (auto connection = signalRConnection) connection->finish(Longest);
    Disconnect();
}

bool SignalRManager::IsConnected() const {
    return signalRConnection && signalRConnection->state() == RealtimeConnection::State::Connected;
}

void SignalRManager::TryAgainLater() {
    constexpr int AtOnce = 5;
    constexpr double Longest = 5;  // the chat is back soon after the server
    // A try that is already due is kept, so several closings in a row count as one failure.
    if (nextTry_) return;
    ++failures_;
    // Failures 1 to 4 are retried at the next step. The fifth waits 2^0 = 1 second, the sixth 2,
    // the seventh 4, and from the eighth on the limit of 5 holds. OnConnected sets the count back
    // to 0.
    nextTry_ =
        world().realTime() + (failures_ < AtOnce ? 0 : std::min(std::exp2(failures_ - AtOnce), Longest));
}

void SignalRManager::Step() {
    const DateTime before = std::exchange(awake_, DateTime::utcNow());
    // Frames normally follow each other closely, so a gap of over a minute means that the game was
    // suspended. With frames at 10:00 and 10:02 the connection is woken, as it may have died
    // unnoticed.
    if (signalRConnection && before.addMinutes(1) < awake_) signalRConnection->wake();
    if (nextTry_ && world().realTime() >= *nextTry_) Connect();
}

bool SignalRManager::Call(const char* method, std::initializer_list<RealtimeValue> arguments,
                          Action<void()> lost) {
    auto list = Arguments::empty();
    for (auto& argument : arguments) list.add(argument);
    // Lost is handed to the hub together with the call; without a connection it is dropped
    // uncalled, and false is the only sign.
    return signalRConnection && signalRConnection->hub(HubName)->call(method, list, std::move(lost));
}

// Sends 1 outside the defence scenes and 0 within them.
void SignalRManager::SendPosition() { SendPosition(!isDefence(world().sceneName())); }

void SignalRManager::SendPosition(uint8_t position) {
    // Sends only a position that differs from the last. The initial 255 equals neither 0 nor 1, so
    // the first report goes out.
    if (std::exchange(currentPosition, position) != position) Call("SendPosition", {int(position)});
}

void SignalRManager::RegistJackpotCallBack(bool listen) {
    if (!signalRConnection) return;
    if (listen)
        Handle("Jackpot", &SignalRManager::OnJackpot);
    else
        signalRConnection->hub(HubName)->stopHandling("Jackpot");
}

}
