#pragma once
#include "config/model/Enumerations.h"
#include "framework/messaging/Messages.h"
#include "wiring/Carried.h"

namespace engine {
class RealtimeConnection;
class RealtimeValue;
}

namespace game {

struct ChatData;
struct LeaderboardRoom;
struct PlayerLeaderboard;

namespace ChatType {
enum : int { Lobby, World, Region, Friend, Anonymous };
}

// A chat message as screens see it.
struct ChatReceiveInfo : Object {
    bool isLeft = false;  // another player's
    Text displayName, message;
    Text accountId;  // the sender; of the player's own, the receiver
    int chatType = 0;
    DateTime getTime;
    int AvatarId = 0, BorderId = 0;
    Text Region;
};

// How many messages in a row have gone to one receiver.
struct SpamInfo {
    int ChatCount = 0;
    DateTime ChatTime;
    Text ReceiverId = "";
};

// The one realtime connection to the game server: chat, private messages, a mirror of the player's lobby, and
// notices. It lives across scenes, and may be missing. Without a connection nothing is sent.
class SignalRManager {
public:
    using Chat = Ref<game::ChatReceiveInfo>;

    SignalRManager();
    virtual ~SignalRManager();
    static SignalRManager* Instance() { return instance_; }

    // ---- the connection
    virtual void Connect();  // as the account that has been loaded
    void Disconnect();
    void Finish();  // at the end of the game: what the player wrote last still goes out
    void Step();    // each frame: tries again when it is time
    static Text GetUrl(const Text& url);
    bool SignalRConnectionAvaiable() const { return bool(signalRConnection); }
    bool IsConnected() const;
    void SendPosition();
    void SendPosition(uint8_t position);

    // ---- chat. False: there is no connection, or the player writes too much.
    bool SendChatMessage(Text receiverId, int chatType, Text senderName, int avatarId, int borderId,
                         Text message, Text region);
    bool CheckSend(const Text& receiverId, int chatType);
    Chat AddChatMessage(const ChatData& chatData, bool local, bool isNew);  // null: of another region
    void SendChatLobby(Text senderName, Text message);
    void AddChatLobby(const ChatData& chatData, bool local);
    void GetMessageCache();
    List<Chat> GetChatList() const;
    List<Chat> GetLobbyChatList() const { return lobby; }  // what came while nobody listened
    virtual void UpdateRegion();                           // forgets what was written in the old region

    // Who has written and is unread. The chat screen borrows these lists while it is open.
    List<Text> GetFriendIdList();
    void SetFriendIdList(List<Text> ids);
    List<Text> AnonymousIds = List<Text>::empty();
    bool NtfRegionChat = false;
    bool HasUnread() const { return NtfRegionChat || !friendIds.isEmpty() || !AnonymousIds.isEmpty(); }
    // Who is no friend, but has a private chat with the player.
    List<Text> GetAnonymousList() const { return AllAnonymous; }
    virtual void AddAnonymousList(Text accountId);

    // ---- private messages
    virtual void SendPrivateMessage(Text receiver, MessageType type, Text content);
    void InviteLobbySuccess(bool ignore, Text who);
    void IgnoreCallBack(bool ignore, const Text& who);

    // ---- the lobby
    virtual List<Text> GetUserInLobby() { return expectedUsers; }  // the host first
    List<Text> GetExpectedUsers() const;                           // but for the player
    int CountUserInLobby() const { return expectedUsers.size(); }
    bool IsInLobby(const Text& userId) const { return expectedUsers.contains(userId); }
    bool IsHost(const Text& userId) const { return expectedUsers.indexOf(userId) == 0; }
    bool IsMember(const Text& userId) const { return expectedUsers.indexOf(userId) > 0; }
    bool LocalInRoomAndReady() const;
    void ClearGroup() { expectedUsers.clear(); }
    bool roomReady = false;
    ModeType modeType{};
    int betIndex = 0, weaponIndex = 0;
    Text mapName = "";

    void CreateLobby(ModeType mode);
    virtual void LeaveLobby();
    void KickPlayer(Text userId);
    void SetMode(ModeType mode);
    void SetBet(int index);
    void SetWeapon(int index);
    void SetMapInRoom(Text map);
    void SendFindMatchRequest();
    // False when the package must be fetched first: then the download is asked for, with the action.
    bool CheckAssetBundle(const Text& assetName, const Action<void()>& finishAction);

    // ---- notices
    virtual bool GetTime();                           // asks for the server's
    virtual void RegistJackpotCallBack(bool listen);  // whether the hub tells of the slot machine's jackpot

    MESSAGE_FIELD(ChatReceiveInfo, TED_VoidMessage<Chat, bool>);  // and whether it is new
    MESSAGE_FIELD(ChatLobbyReceiveInfo, TED_VoidMessage<Chat>);
    MESSAGE_FIELD(ChatNtf, TED_VoidMessage<bool>);  // the chat closes with something unread
    MESSAGE_FIELD(LobbyInfoChange, TED_VoidMessage<>);
    MESSAGE_FIELD(SocketO_UpdateLeaderboard, TED_VoidMessage<Ref<LeaderboardRoom>>);
    MESSAGE_FIELD(ShowPopupOk, TED_VoidMessage<Text>);
    using TextWithActions = TED_VoidMessage<Text, Action<void()>, Action<void()>>;  // OK, cancel
    MESSAGE_FIELD(ShowPopupOkWithAction, TextWithActions);
    MESSAGE_FIELD(ShowPopupConfirmWithContentAction, TextWithActions);
    using TextWithAnswers = TED_VoidMessage<Text, Action<void(bool)>, Action<void(bool)>>;
    MESSAGE_FIELD(ShowPopupConfirmWithContentIsAction, TextWithAnswers);
    MESSAGE_FIELD(ShowDownloadAssetBundle, TED_VoidMessage<Text, Action<void()>>);  // action when present
    MESSAGE_FIELD(SpinJackpotNtf, TED_VoidMessage<int>);                            // gold in the jackpot
    MESSAGE_FIELD(SpinRewardNtf, TED_VoidMessage<Text, int>);  // nickname of the winner, gold
    MESSAGE_FIELD(GetFriend, TED_VoidMessage<>);               // the list of friends has changed
    // Who has written is online: 3 a friend, 4 a stranger; account id.
    MESSAGE_FIELD(UpdateUserStatus, TED_VoidMessage<int, Text>);
    MESSAGE_FIELD(ShowLoading, TED_VoidMessage<>);
    MESSAGE_FIELD(ShowLobby, TED_VoidMessage<>);
    MESSAGE_FIELD(HideLobby, TED_VoidMessage<>);
    MESSAGE_FIELD(GetFileInfos, TED_ReturnMessage<List<Ref<MetaFileInfo>>>);  // of downloaded files

private:
    using Arguments = List<engine::RealtimeValue>;
    using Handler = void (SignalRManager::*)(const Arguments&);
    bool Call(const char* method, std::initializer_list<engine::RealtimeValue> arguments = {},
              Action<void()> lost = nullptr);
    void Handle(const char* method, Handler handler);
    void SignalRAddListener();
    void OnConnected();
    void InitSpamChecker();
    void TryAgainLater();
    void Answer(bool ignore, const Text& who, MessageType type, const Text& content);
    void ChangeRoom(const char* method, int value, int& setting);
    void TakeBack(const Chat& echo);
    void TellLoss();
    static void TellInMenu(const Action<void()>& tell);

    void ReceivePrivateMessage(const Arguments& arguments);
    void ReceiveChatMessage(const Arguments& arguments);
    void ReceiveMessageCache(const Arguments& arguments);
    void ReceiveChatLobby(const Arguments& arguments);
    void OnUserJoinLobby(const Arguments& arguments);
    void OnUserLeaveLobby(const Arguments& arguments);
    void OnRefreshRoom(const Arguments& arguments);
    void OnFindMatch(const Arguments& arguments);
    void OnSpin(const Arguments& arguments);
    void OnJackpot(const Arguments& arguments);
    void OnSetTime(const Arguments& arguments);
    void OnUpdateSharedData(const Arguments& arguments);
    void ReceiveRoom(const Arguments& arguments);

    static inline SignalRManager* instance_ = nullptr;
    Ref<engine::RealtimeConnection> signalRConnection;
    uint8_t currentPosition = 255;
    Text account_;                   // that was connected last
    int failures_ = 0;               // to connect, in a row
    std::optional<double> nextTry_;  // in real time
    DateTime awake_ = DateTime::utcNow();
    List<Chat> global = List<Chat>::empty(), region = List<Chat>::empty(), other = List<Chat>::empty(),
               lobby = List<Chat>::empty();
    List<Text> friendIds = List<Text>::empty(), AllAnonymous = List<Text>::empty(),
               expectedUsers = List<Text>::empty();
    bool updateFriendId = true;  // the chat screen is closed
    bool hasWritten_ = false;    // to all, since the history was asked for
    bool tellsLoss_ = false;     // of messages, as soon as that is possible
    std::map<int, SpamInfo> SpamChecker;
    Map<Text, DateTime> IgnoreList = Map<Text, DateTime>::empty();  // until when

public:
    // ---- not used by the game
    void RequestSoloSuccess(bool ignore, Text who);
    void RequestSoloFail(bool ignore, Text who);
    void InviteLobbyFail(bool ignore, Text who);
    void ShowPopupConfirmWithContentIsActionCall(Text content, Action<void(bool)> ok,
                                                 Action<void(bool)> cancel) {
        ShowPopupConfirmWithContentIsAction->Publish(content, ok, cancel);
    }
    void AddPlayer(const Text& userId);
    void GetLobby();
    void SetRoomReady(bool ready);
    void LeadboardRoomChange(const Ref<PlayerLeaderboard>& newUser);
};

}
