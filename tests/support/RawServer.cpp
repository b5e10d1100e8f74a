/*
 * Runs one thread that accepts connections and one more for each connection, which hands it to the
 * test's callback. Sockets stay open until the destructor, which first wakes the blocked threads,
 * then joins them and closes last.
 */
#include "tests/support/RawServer.h"
#include <netinet/in.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

static bool receive(int socket, std::string& into) {
    char buffer[4096];
    ssize_t n = recv(socket, buffer, sizeof buffer, 0);
    if (n > 0) into.append(buffer, size_t(n));
    return n > 0;
}

std::string RawServer::Connection::read() {
    std::string text;
    size_t end;
    while ((end = text.find("\r\n\r\n")) == text.npos)
        if (!receive(socket_, text)) return {};
    size_t length = 0, at = text.find("Content-Length: ");
    // A missing header gives npos, which is not below `end`, and neither is a match inside the
    // body; the length then stays 0. The 16 skips "Content-Length: " itself.
    if (at < end) length = std::stoul(text.substr(at + 16));
    while (text.size() < end + 4 + length)
        if (!receive(socket_, text)) return {};
    return text;
}

void RawServer::Connection::write(std::string_view bytes) {
    while (!bytes.empty()) {
        // Without MSG_NOSIGNAL, writing to a client that has gone would end the whole test program
        // by SIGPIPE.
        ssize_t n = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (n <= 0) return;
        bytes.remove_prefix(size_t(n));
    }
}

RawServer::RawServer(std::function<void(Connection&)> talk) : talk_(std::move(talk)) {
    listener_ = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    // Port 0 lets the system choose; getsockname then tells which it took.
    if (bind(listener_, any, size) || listen(listener_, 64) || getsockname(listener_, any, &size))
        throw std::runtime_error("no port for a test server");
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { accept(); });
}

void RawServer::accept() {
    for (int socket; (socket = ::accept(listener_, nullptr, nullptr)) >= 0;) {
        ++connections;
        std::lock_guard lock(lock_);
        sockets_.push_back(socket);
        talkers_.emplace_back([this, socket] {
            Connection connection(socket);
            talk_(connection);
            shutdown(socket, SHUT_RDWR);
        });
    }
}

RawServer::~RawServer() {
    shutdown(listener_, SHUT_RDWR);
    // Once this thread has ended nobody adds to the lists, so they are read without the lock.
    thread_.join();
    for (int socket : sockets_) shutdown(socket, SHUT_RDWR);
    for (auto& talker : talkers_) talker.join();
    // Only after the joins: a closed number could be given to another socket while a talker still
    // uses it.
    for (int socket : sockets_) close(socket);
    close(listener_);
}

std::string RawServer::address(std::string_view path) const {
    return "http://127.0.0.1:" + std::to_string(port_) + std::string(path);
}
