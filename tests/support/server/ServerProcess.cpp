/*
 * Runs the real server as a child process on a temporary folder of its own, and waits for its
 * first line of output before going on. The folder outlives kill(), so a later start() finds the
 * same accounts.
 */
#include "tests/support/server/ServerProcess.h"
#include <csignal>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

ServerProcess::ServerProcess() {
    std::string name = std::filesystem::temp_directory_path() / "stonepike-XXXXXX";
    folder_ = mkdtemp(name.data());
    writeTestContent(folder_);
    std::ofstream(folder_ / "service.txt")
        << "service address=http://127.0.0.1:0/ user=" << TestServer::user << " password=\""
        << TestServer::password << "\" country=- portraits=- logout=- site=-\n";
    start();
}

ServerProcess::~ServerProcess() {
    // The server must be gone before its folder is removed, as it may still be writing there.
    kill();
    std::filesystem::remove_all(folder_);
}

void ServerProcess::start() {
    auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server";
    std::vector<std::string> words = {
        program, "--port",     std::to_string(port_),  "--data", folder_ / "accounts.db", "--config",
        folder_, "--settings", folder_ / "service.txt"};
    std::vector<char*> arguments;
    // These pointers lead into `words`, which must stay unchanged until the spawn.
    for (auto& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);

    int output[2];
    // The child inherits neither end of the pipe under its own number, only the copy made as its
    // standard output.
    if (pipe2(output, O_CLOEXEC)) throw std::runtime_error("no pipe");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, output[1], STDOUT_FILENO);
    if (posix_spawn(&process_, words[0].c_str(), &actions, nullptr, arguments.data(), environ))
        throw std::runtime_error("cannot start " + words[0]);
    posix_spawn_file_actions_destroy(&actions);
    // With our writing end open, the loop below would wait forever for a server that died without
    // a word.
    close(output[1]);
    std::string line;  // "ready at http://127.0.0.1:12345/"
    for (char c; read(output[0], &c, 1) == 1 && c != '\n';) line += c;
    close(output[0]);
    if (!line.starts_with("ready")) throw std::runtime_error("the server did not start: " + line);
    // The number after the last colon, 12345 in the example; being kept, it is also the port of
    // the next start().
    port_ = std::atoi(line.c_str() + line.rfind(':') + 1);
}

double ServerProcess::processorSeconds() const {
    clockid_t clock;
    timespec used{};
    if (clock_getcpuclockid(process_, &clock) || clock_gettime(clock, &used))
        throw std::runtime_error("no server");
    return double(used.tv_sec) + double(used.tv_nsec) / 1e9;
}

void ServerProcess::kill() {
    // A process id of 0 would signal the test's own process group.
    if (!process_) return;
    ::kill(process_, SIGKILL);
    // Collects the dead child, which would otherwise remain as a zombie.
    waitpid(process_, nullptr, 0);
    process_ = 0;
}
