#pragma once
#include "config/model/api/Envelope.h"
#include "net/api/Orders.h"
#include "wiring/Carried.h"

namespace game {

// What the server answered to a request that changes the account:
//
//     auto answer = change([&] { return ask(SocketI->BuyTurret, id, cashBy); });
//     if (answer) ... answer->TurretInfos ...
//     return answer;
//
// While the answer lives, all other changes wait, so that each finds the account as the one before has left
// it. So what it makes the game ask next, such as for new quests, is asked in the background.
template <class T> class Answer {
public:
    template <class F> explicit Answer(F&& ask) : response_(ask()) {}

    bool isOk() const { return game::isOk(response_); }
    bool isRefused() const { return response_ && !isOk(); }
    bool is(ReturnCode code) const { return response_ && response_->ReturnCode == code; }
    explicit operator bool() const { return isOk() && response_->Data; }
    T* operator->() const { return response_->Data.operator->(); }
    operator Response<T>() const { return response_; }
    // Turns a refusal into a success where the account holds already what was asked for: the answer to that
    // purchase was lost.
    Response<T> handedOver() const {
        response_->ReturnCode = ReturnCode::OK;
        if (!response_->Data) response_->Data = make<T>();
        return response_;
    }

private:
    const api::Turn turn_;
    Response<T> response_;
};

template <class R> struct Answered;
template <class T> struct Answered<Response<T>> {
    using Data = T;
};
template <class F> auto change(F&& ask) { return Answer<typename Answered<decltype(ask())>::Data>(ask); }

}
