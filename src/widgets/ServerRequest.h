#pragma once
#include "config/model/api/Envelope.h"
#include "engine/scene/Component.h"
#include "engine/thread/Future.h"
#include "framework/messaging/Holder.h"
#include "net/api/Orders.h"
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
// The busy overlay shows meanwhile, and always goes. Until then no press counts: one press is one order. Too
// little gold or cash and a locked item open their popups. Without an answer the player is told that the
// server cannot be reached, or he would press again and pay twice. Other refusals say nothing, and none does
// where he only equips something: he sees it. One without a meaning of its own shows that game and server
// disagree, as when another game plays the same account: it is then fetched anew. Nothing is called once the
// screen has closed, so lambdas may capture `this`.
//
// `loadFromServer` is the same for what a screen only shows: the player may go on or leave meanwhile, and a
// failure says nothing. Calls in the background, of which he need not know, are plain futures.
namespace game {

// What the player is shown of requests; the switchboard listens.
struct ServerRequestSigns {
    MESSAGE_FIELD(ShowLoading, TED_VoidMessage<>);
    MESSAGE_FIELD(HideLoading, TED_VoidMessage<>);  // when the last request is over
    MESSAGE_FIELD(ShowPopupConfirm, TED_VoidMessage<PopupConfirmEnum>);
    MESSAGE_FIELD(ShowPopupOk, TED_VoidMessage<Text>);

    static ServerRequestSigns& get();
    static bool isWaiting();   // for an answer
    static bool isOrdering();  // and that one changes the account
};

enum class RequestKind : bool { Load, Order };

class ServerRequestBase : public Object {
protected:
    ServerRequestBase(Component* screen, RequestKind kind);
    ~ServerRequestBase() override;

    bool finish();                                 // says whether the screen is still there
    void refused(std::optional<ReturnCode> code);  // none: no answer came

    std::vector<std::pair<ReturnCode, Action<void()>>> meanings_;
    Action<void()> otherwise_, unanswered_;
    bool tellsRefusals_;  // to the player, where they have no meaning of their own
    const RequestKind kind_;
    std::optional<api::OrderUnderWay> unheard_;  // an order that has been answered

private:
    void countAs(int change);

    Ref<Component> screen_;
    bool waits_ = true;
};

template <class T, class... Types> constexpr bool isOneOf = (std::is_same_v<T, Types> || ...);

template <class T> class ServerRequest : public ServerRequestBase {
public:
    ServerRequest(Component* screen, RequestKind kind) : ServerRequestBase(screen, kind) {
        if (isOneOf<T, EquipArmorResponseData, EquipBoosterResponseData, EquipScopeResponseData,
                    EquipTicketResponseData, EquipTurretResponseData, EquipWeaponResponseData>)
            tellsRefusals_ = false;
    }

    Ref<ServerRequest> then(Action<void(Ref<T>)> take) { return set(take_, std::move(take)); }
    Ref<ServerRequest> then(Action<void()> act) { return set(act_, std::move(act)); }
    Ref<ServerRequest> on(ReturnCode code, Action<void()> act) {
        meanings_.emplace_back(code, std::move(act));
        return Ref(this);
    }
    // Called in place of the message that the server cannot be reached.
    Ref<ServerRequest> unanswered(Action<void()> act) { return set(unanswered_, std::move(act)); }
    Ref<ServerRequest> otherwise(Action<void()> act) { return set(otherwise_, std::move(act)); }

    // Called on the worker, as soon as the answer is there.
    Response<T> answered(Response<T> answer) {
        if (kind_ != RequestKind::Order) return answer;
        // Where there should be data, a 200 without any does not tell what has become of the order: the
        // account does. Until that is here, the player would order again.
        if (isOk(answer) && lacksData(*answer)) api::renewAccount();
        unheard_.emplace();
        return answer;
    }
    void deliver(Response<T> answer) {
        if (!finish()) {
            // Nobody is left who enters a reward into the account.
            if (kind_ == RequestKind::Order && isOk(answer)) api::doubtAccount();
            return;
        }
        if (!answer) return refused(std::nullopt);
        if (!isOk(answer) || lacksData(*answer)) return refused(answer->ReturnCode);
        if constexpr (requires { take_(answer->Data); })
            if (take_) return take_(answer->Data);
        act_();
    }

private:
    static bool lacksData(const HttpResponse<T>& answer) {
        if constexpr (requires { answer.Data; })
            return !answer.Data;
        else
            return false;
    }
    template <class A> Ref<ServerRequest> set(A& callback, A to) {
        callback = std::move(to);
        return Ref(this);
    }

    Action<void(Ref<T>)> take_;
    Action<void()> act_;
};

namespace detail {
template <class T> ServerRequest<T> requestOf(const Response<T>&);

void reportUnserved(const Component& screen, const std::type_info& message);
// A message that nobody serves is silent, and the player hears only that the server cannot be reached.
template <class M, class... A> auto question(Component* screen, const Ref<M>& message, A... arguments) {
    if (message && !message->isServed()) reportUnserved(*screen, message->signature());
    return [=] { return ask(message, arguments...); };
}
}

// `work` runs on a worker and returns the server's answer; it may make several calls.
template <std::invocable Work> auto askServer(Component* screen, Work work, RequestKind kind) {
    using Reply = std::invoke_result_t<Work&>;
    using Request = decltype(detail::requestOf(work()));
    auto request = make<Request>(screen, kind);
    startFuture([work = std::move(work), request, press = api::Pressed::now()]() mutable {
        const api::Pressed pressed(press);
        return request->answered(work());
    })
        ->onSuccess(Action<void(Reply)>([request](Reply answer) { request->deliver(answer); }))
        ->onError(Action<void()>([request] { request->deliver(nullptr); }));
    return request;
}
template <std::invocable Work> auto askServer(Component* screen, Work work) {
    return askServer(screen, std::move(work), RequestKind::Order);
}
template <class M, class... A> auto askServer(Component* screen, const Ref<M>& message, A... arguments) {
    return askServer(screen, detail::question(screen, message, arguments...));
}

template <std::invocable Work> auto loadFromServer(Component* screen, Work work) {
    return askServer(screen, std::move(work), RequestKind::Load);
}
template <class M, class... A> auto loadFromServer(Component* screen, const Ref<M>& message, A... arguments) {
    return loadFromServer(screen, detail::question(screen, message, arguments...));
}

}
