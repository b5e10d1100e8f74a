#pragma once
#include "tests/support/server/TestServer.h"
#include <sys/types.h>

// The server as a program of its own, which can be killed at any moment.
class ServerProcess {
public:
    ServerProcess();
    ~ServerProcess();
    void start();  // returns when it says that it is ready
    void kill();
    int port() const { return port_; }
    double processorSeconds() const;  // that it has used

private:
    std::filesystem::path folder_;
    pid_t process_ = 0;
    int port_ = 0;
};
