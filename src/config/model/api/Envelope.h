#pragma once
#include "config/model/Enumerations.h"
#include "core/RecordTables.h"
#include "game.h"

// What every JSON call to the game server is wrapped in. A payload is a record, or any value that a record
// may hold: HttpRequest<BuyWeaponRequestData>, HttpResponse<Bytes>.
namespace game {

template <class T, class Second = void> struct HttpRequest : Record {
    RECORD(HttpRequest);
    MEMBER(0, Data, Held<T>);
    MEMBER(0, SubData, Held<Second>);
};
template <class T> struct HttpRequest<T, void> : Record {
    RECORD(HttpRequest);
    MEMBER(0, Data, Held<T>);
};

template <class T> struct HttpResponse : Record {
    RECORD(HttpResponse);
    MEMBER(0, ReturnCode, game::ReturnCode);
    MEMBER(0, Message, Text);  // from the server, not interpreted
    MEMBER(0, Data, Held<T>);
};

// Where only code and message count: HttpResponse<Record>.
template <class T>
    requires std::is_same_v<T, Record>
struct HttpResponse<T> : Record {
    RECORD(HttpResponse);
    MEMBER(0, ReturnCode, game::ReturnCode);
    MEMBER(0, Message, Text);
};

template <class T> using Response = Ref<HttpResponse<T>>;

template <class T> bool isOk(const Response<T>& response) {
    return response && response->ReturnCode == ReturnCode::OK;
}

template <class T, class Second>
constinit core::RecordType HttpRequest<T, Second>::table = core::recordTable<HttpRequest>("HttpRequest");
template <class T>
constinit core::RecordType HttpRequest<T, void>::table = core::recordTable<HttpRequest>("HttpRequest");
template <class T>
constinit core::RecordType HttpResponse<T>::table = core::recordTable<HttpResponse>("HttpResponse");
template <class T>
    requires std::is_same_v<T, Record>
constinit core::RecordType HttpResponse<T>::table = core::recordTable<HttpResponse>("HttpResponse");

}
