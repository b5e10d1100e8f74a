#pragma once
#include "core/Time.h"
#include <atomic>
#include <httplib.h>
#include <list>
#include <mutex>

namespace server {

// The library's server, made fit for many lasting connections: each has a thread that sleeps until the
// client speaks, and no request can be endless. Where too many are silent, the one that has been so for
// longest ends: its client comes back when it has something to say. Silent is also who is still sending his
// request or fetching his answer, be it a byte at a time.
class HttpServer : public httplib::Server {
public:
    HttpServer();
    // On this machine; 0 takes any free port. Returns the port, or throws when it is taken.
    int bindTo(int port);

    static constexpr size_t MostSilent = 400;

private:
    bool process_and_close_socket(socket_t socket) override;
    struct Line {
        socket_t socket;
        std::atomic<bool> isSilent = false;
    };
    bool waitForRequest(std::list<Line>::iterator line);
    void endLongestSilence();

    std::mutex lock_;
    std::list<Line> lines_;  // who has been silent for longest first
};

// "Mon, 04 May 2026 12:00:00 GMT", the one form in which games are told the time.
std::string httpDate(core::DateTime time);

}
