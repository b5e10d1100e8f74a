#pragma once
#include "core/Time.h"
#include <httplib.h>

namespace server {

// The library's server, made fit for many lasting connections: each has a thread that sleeps until the
// client speaks, and no request can be endless.
class HttpServer : public httplib::Server {
public:
    HttpServer();
    // On this machine; 0 takes any free port. Returns the port, or throws when it is taken.
    int bindTo(int port);

private:
    bool process_and_close_socket(socket_t socket) override;
};

// "Mon, 04 May 2026 12:00:00 GMT", the one form in which games are told the time.
std::string httpDate(core::DateTime time);

}
