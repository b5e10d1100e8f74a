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

template <class T, class Second>
constinit core::RecordType HttpRequest<T, Second>::table = core::recordTable<HttpRequest>("HttpRequest");
template <class T>
constinit core::RecordType HttpRequest<T, void>::table = core::recordTable<HttpRequest>("HttpRequest");
template <class T>
constinit core::RecordType HttpResponse<T>::table = core::recordTable<HttpResponse>("HttpResponse");

}
