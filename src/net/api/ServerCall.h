#pragma once
#include "codec/Json.h"
#include "codec/Protobuf.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Operations.h"
#include <functional>
#include <thread>

// The one way in which all operations of the game server are carried out. It waits for the answer: menus call
// it on a worker. The answer is returned whatever its code; there is none when the server gave none that can
// be read.
//
//     auto answer = api::call(api::BuyWeapon, request);
//     if (answer && answer->ReturnCode == ReturnCode::OK) ...
namespace game {

namespace api {

extern double patience;  // seconds in which a call is answered, or fails
// The main thread of the running game. A call there stops the picture until it is answered, and is logged as
// an error. Tests name no such thread, and may call as they like.
extern std::thread::id mainThread;

// Several requests of this thread for which orders wait, such as the reports of battles. When one of them
// gets no answer in time, the others are not sent any more: orders would wait as long for each.
class Errand {
public:
    explicit Errand(std::string givenUp = "") :
        givenUp_(std::move(givenUp)), outer_(std::exchange(current_, this)) {}
    ~Errand() { current_ = outer_; }
    Errand(const Errand&) = delete;

    static std::string givenUp() { return current_ ? current_->givenUp_ : ""; }
    static bool isOver() { return current_ && current_->isOver_; }
    static void end() {
        for (auto* errand = current_; errand; errand = errand->outer_) errand->isOver_ = true;
    }

private:
    static inline thread_local Errand* current_ = nullptr;
    const std::string givenUp_;  // ids of lost orders, which the server is to refuse from now on
    Errand* const outer_;
    bool isOver_ = false;
};

namespace detail {

// Fills the caller's reply, or throws when the text is no such reply.
using ReadReply = std::function<void(std::string_view text)>;
// Says whether a reply was read. A change goes by the rules of Orders.h.
bool carryOut(const Row& row, const std::string& request, const ReadReply& read);
// The same as one request under that id, which may be sent twice.
bool exchange(const Row& row, const std::string& request, const ReadReply& read, const std::string& id);
std::string carryOutRaw(const Row& row, std::string request);
Ref<HttpResponse<Bytes>> readPacked(std::string_view text, bool dataMayLack);

// The body of a request: its data in an envelope, perhaps with a text beside it.
std::string envelope(std::string_view data, const Text& beside = nullptr);
template <class Request> std::string bodyOf(const Row& row, const Ref<Request>& request) {
    return envelope(row.packsRequest ? codec::toJson(core::toBytes(codec::encode(request)))
                                     : codec::toJson(request));
}
template <class Reply> Response<Reply> read(const Row& row, std::string_view text) {
    if constexpr (!std::is_same_v<Reply, Record>)
        if (row.packsReply) {
            auto packed = readPacked(text, row.dataMayLack);
            auto response = make<HttpResponse<Reply>>();
            response->ReturnCode = packed->ReturnCode;
            response->Message = packed->Message;
            if (packed->Data) response->Data = codec::decode<Reply>(core::viewOf(packed->Data));
            return response;
        }
    return codec::fromJson<HttpResponse<Reply>>(text);
}

}

template <class Request, class Reply>
    requires(!std::is_void_v<Reply>)
Response<Reply> call(const Operation<Request, Reply>& operation, const Ref<Request>& request) {
    Response<Reply> response;
    detail::carryOut(operation, detail::bodyOf(operation, request),
                     [&](std::string_view text) { response = detail::read<Reply>(operation, text); });
    return response;
}
template <class Reply>
    requires(!std::is_void_v<Reply>)
Response<Reply> call(const Operation<void, Reply>& operation) {
    Response<Reply> response;
    detail::carryOut(operation, operation.verb == Verb::Post ? detail::envelope("null") : "",
                     [&](std::string_view text) { response = detail::read<Reply>(operation, text); });
    return response;
}

// The same for a request of plain values, which go into the given members:
//     api::with(api::EquipScope, &EquipScopeRequestData::WeaponID, &EquipScopeRequestData::ScopeLevel)(7, 2)
template <class Request, class Reply, class Owner, class... M>
auto with(const Operation<Request, Reply>& operation, M Owner::*... members) {
    return [=](M... values) {
        auto request = make<Request>();
        ((request.get()->*members = std::move(values)), ...);
        return call(operation, request);
    };
}

// The server only takes note. Nobody hears whether it did.
template <class Request>
void note(const Operation<Request, void>& operation, const Ref<Request>& request,
          const Text& beside = nullptr) {
    orElse(false, [&] {
        return detail::carryOut(operation, detail::envelope(codec::toJson(request), beside), nullptr);
    });
}

// A plain text by its whole address; empty when the server gives none.
std::string getText(const std::string& address);

// Records without an envelope. What goes wrong is thrown.
template <class Request, class Reply>
Ref<Reply> callRaw(const Operation<Request, Reply>& operation, const Ref<Request>& request) {
    return codec::decode<Reply>(detail::carryOutRaw(operation, codec::encode(request)));
}

}

}
