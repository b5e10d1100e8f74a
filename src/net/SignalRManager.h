#pragma once
#include "config/model/Enumerations.h"
#include "framework/messaging/Messages.h"
#include "wiring/Carried.h"

namespace game {

// The realtime hub as the menus know it: it tells of the lobby that the player is in, and speaks through
// popups. It lives across scenes, and may be missing.
class SignalRManager {
public:
    static SignalRManager* Instance() { return instance_; }
    virtual ~SignalRManager() { instance_ = nullptr; }

    virtual void Connect() = 0;               // as the account that has been loaded
    virtual List<Text> GetUserInLobby() = 0;  // account ids, the player's own included
    virtual void LeaveLobby() = 0;
    virtual void UpdateRegion() = 0;  // forgets what was written in the chat of the player's old region
    // To another player. Without a connection, nothing is sent.
    virtual void SendPrivateMessage(Text receiver, MessageType type, Text content) {}
    // Who is no friend, but has a private chat with the player.
    virtual void AddAnonymousList(Text accountId) {}
    virtual void GetTime() {}  // asks for the server's
    virtual void RegistJackpotCallBack(bool listen) {}  // whether the hub tells of the slot machine's jackpot

    const Ref<TED_VoidMessage<Text>> ShowPopupOk = make<TED_VoidMessage<Text>>();
    // text, OK action, cancel action
    using TextWithActions = TED_VoidMessage<Text, Action<void()>, Action<void()>>;
    const Ref<TextWithActions> ShowPopupOkWithAction = make<TextWithActions>();
    const Ref<TextWithActions> ShowPopupConfirmWithContentAction = make<TextWithActions>();
    using TextWithAnswers = TED_VoidMessage<Text, Action<void(bool)>, Action<void(bool)>>;
    const Ref<TextWithAnswers> ShowPopupConfirmWithContentIsAction = make<TextWithAnswers>();
    // package to fetch, action when present
    const Ref<TED_VoidMessage<Text, Action<void()>>> ShowDownloadAssetBundle =
        make<TED_VoidMessage<Text, Action<void()>>>();
    const Ref<TED_VoidMessage<int>> SpinJackpotNtf = make<TED_VoidMessage<int>>();  // gold in the jackpot
    // nickname of the winner, gold
    const Ref<TED_VoidMessage<Text, int>> SpinRewardNtf = make<TED_VoidMessage<Text, int>>();
    const Ref<TED_VoidMessage<>> GetFriend = make<TED_VoidMessage<>>();  // somebody has asked or accepted
    // Who has written is online: 3 a friend, 4 a stranger; account id.
    const Ref<TED_VoidMessage<int, Text>> UpdateUserStatus = make<TED_VoidMessage<int, Text>>();
    const Ref<TED_VoidMessage<>> ShowLoading = make<TED_VoidMessage<>>();
    const Ref<TED_VoidMessage<>> ShowLobby = make<TED_VoidMessage<>>();
    const Ref<TED_VoidMessage<>> HideLobby = make<TED_VoidMessage<>>();
    // names and versions of downloaded files
    const Ref<TED_ReturnMessage<List<Ref<MetaFileInfo>>>> GetFileInfos =
        make<TED_ReturnMessage<List<Ref<MetaFileInfo>>>>();

protected:
    SignalRManager() { instance_ = this; }

private:
    static inline SignalRManager* instance_ = nullptr;
};

}
