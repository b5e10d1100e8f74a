#pragma once
#include "config/model/api/Envelope.h"
#include "engine/scene/Component.h"
#include "engine/thread/Future.h"
#include "framework/messaging/Holder.h"
#include "wiring/Carried.h"

// The one way in which a screen asks the server while the player waits:
//
//     askServer(this, SocketI->BuyTurret, id, byCash)
//         ->then({this, &C_LTurret::OnBought})
//         ->on(ReturnCode::AlreadyExisted, {this, &C_LTurret::Refresh})
//         ->otherwise({this, &C_LTurret::UnlockButtons});
//
// `then` is called with the answer's data, or with nothing; `on` for a refusal with a meaning of its own;
// `otherwise` after whatever is no success.
//
// The busy overlay shows meanwhile, and always goes. Too little gold or cash and a locked item open their
// popups, and without an answer the player is told that the server cannot be reached. Nothing is called once
// the screen has closed, so lambdas may capture `this`. Calls in the background, of which the player need not
// know, are plain futures.
namespace game {

// What the player is shown of requests; the switchboard listens.
struct ServerRequestSigns {
    MESSAGE_FIELD(ShowLoading, TED_VoidMessage<>);
    MESSAGE_FIELD(HideLoading, TED_VoidMessage<>);  // when the last request is over
    MESSAGE_FIELD(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    MESSAGE_FIELD(ShowPopupOk, TED_VoidMessage<Text>);

    static ServerRequestSigns& get();
    static bool isWaiting();  // for an answer
};

class ServerRequestBase : public Object {
protected:
    explicit ServerRequestBase(Component* screen);
    ~ServerRequestBase() override;

    bool finish();                                 // says whether the screen is still there
    void refused(std::optional<ReturnCode> code);  // none: no answer came
    static void renewAccount();                    // in the background

    std::vector<std::pair<ReturnCode, Action<void()>>> meanings_;
    Action<void()> otherwise_, unanswered_;

private:
    Ref<Component> screen_;
    bool waits_ = true;
};

template <class T, class... Rewards> constexpr bool brings = (std::is_same_v<T, Rewards> || ...);

template <class T> class ServerRequest : public ServerRequestBase {
public:
    explicit ServerRequest(Component* screen) : ServerRequestBase(screen) {}

    // Where data is asked for, a 200 without any is no success.
    Ref<ServerRequest> then(Action<void(Ref<T>)> take) { return set(take_, std::move(take)); }
    Ref<ServerRequest> then(Action<void()> act) { return set(act_, std::move(act)); }
    Ref<ServerRequest> on(ReturnCode code, Action<void()> act) {
        meanings_.emplace_back(code, std::move(act));
        return Ref(this);
    }
    // In place of the word that the server cannot be reached.
    Ref<ServerRequest> unanswered(Action<void()> act) { return set(unanswered_, std::move(act)); }
    Ref<ServerRequest> otherwise(Action<void()> act) { return set(otherwise_, std::move(act)); }

    void deliver(Response<T> answer) {
        if (!finish()) {
            if (brings<T, AdRewardFreeCrateResponseData, ClaimDailyGiftResponseData,
                       ClaimInviteCycleResponseData, ClaimQuestResponseData, ClaimRewardsResponseData,
                       LevelUpRewardResponseData, OpenChestResponseData, ShopCashResponseData,
                       SpinResponseData> &&
                isOk(answer))
                renewAccount();  // nobody is left who enters the reward into it
            return;
        }
        if (!answer) return refused(std::nullopt);
        if (isOk(answer) && !take_) return act_();
        if constexpr (requires { take_(answer->Data); })
            if (isOk(answer) && answer->Data) return take_(answer->Data);
        refused(answer->ReturnCode);
    }

private:
    template <class A> Ref<ServerRequest> set(A& callback, A to) {
        callback = std::move(to);
        return Ref(this);
    }

    Action<void(Ref<T>)> take_;
    Action<void()> act_;
};

namespace detail {
template <class T> ServerRequest<T> requestOf(const Response<T>&);
}

// `work` runs on a worker and returns the server's answer; it may make several calls.
template <std::invocable Work> auto askServer(Component* screen, Work work) {
    using Reply = std::invoke_result_t<Work&>;
    auto request = make<decltype(detail::requestOf(work()))>(screen);
    startFuture(std::move(work))
        ->onSuccess(Action<void(Reply)>([request](Reply answer) { request->deliver(answer); }))
        ->onError(Action<void()>([request] { request->deliver(nullptr); }));
    return request;
}

template <class M, class... A> auto askServer(Component* screen, const Ref<M>& message, A... arguments) {
    return askServer(screen, [=] { return ask(message, arguments...); });
}

}
