/*
 * Reads and writes whole files with POSIX calls, carrying on after interrupted or partial
 * transfers. A read that fails gives nothing, while a failed write throws. Writing fills a file
 * beside the target and renames it at the end, so the old content stays until the new is complete.
 * The folders are shared by the whole process and have no lock, so set them before other threads
 * ask.
 */
#include "engine/files/Files.h"
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

std::filesystem::path shippedFolder, writableFolder;

// Owns a descriptor and closes it on every way out, exceptions included. Child programs do not
// inherit it; the mode matters only when a file is created.
struct Open {
    int number;
    Open(const std::filesystem::path& file, int flags) :
        number(open(file.c_str(), flags | O_CLOEXEC, 0644)) {}
    ~Open() { shut(); }
    // The number is cleared before closing, so the destructor cannot close it twice. A second call
    // counts as success.
    bool shut() { return number < 0 || close(std::exchange(number, -1)) == 0; }
};

// Call it right after the failure: errno is copied first, as building the message may change it.
[[noreturn]] void fail(const std::filesystem::path& file) {
    int error = errno;
    std::string says = file.string() + ": " + std::strerror(error);
    if (error == ENOSPC || error == EDQUOT) throw DiskFull(says);
    throw FileFault(says);
}

}

const std::filesystem::path& Folders::shipped() { return shippedFolder; }
const std::filesystem::path& Folders::writable() { return writableFolder; }
std::filesystem::path Folders::cache() {
    // "/app/shipped" gives "/app/cache"; a folder of any other name has no cache.
    return shippedFolder.filename() == "shipped" ? shippedFolder.parent_path() / "cache" : "";
}
void Folders::set(std::filesystem::path shipped, std::filesystem::path writable) {
    shippedFolder = std::move(shipped);
    writableFolder = std::move(writable);
}

std::optional<std::vector<uint8_t>> readFile(const std::filesystem::path& file) {
    Open in(file, O_RDONLY);
    struct stat facts;
    // A folder can be opened for reading too, so the kind has to be checked as well.
    if (in.number < 0 || fstat(in.number, &facts) || !S_ISREG(facts.st_mode)) return {};
    std::vector<uint8_t> bytes(size_t(facts.st_size));
    size_t have = 0;
    while (have < bytes.size()) {
        ssize_t n = read(in.number, bytes.data() + have, bytes.size() - have);
        if (n < 0 && errno == EINTR) continue;
        // An early end means that the file shrank meanwhile; half a file is not handed out.
        if (n <= 0) return {};
        have += size_t(n);
    }
    return bytes;
}

static std::atomic<bool> diskIsFull = false;
void pretendDiskIsFull(bool full) { diskIsFull = full; }

// What the folder lists survives a power cut only after this. Some file systems know nothing of it.
static void syncFolder(const std::filesystem::path& folder) {
    Open list(folder.empty() ? "." : folder, O_RDONLY | O_DIRECTORY);
    if (list.number >= 0) fsync(list.number);
}

void writeFile(const std::filesystem::path& file, std::span<const uint8_t> bytes, Sync sync) {
    if (diskIsFull) throw DiskFull(file.string() + ": there is no room");
    static std::mutex oneAtATime;  // two writers of one file would share the file beside it
    std::lock_guard lock(oneAtATime);
    std::error_code ignored;  // a folder that cannot be made shows when the file is opened
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), ignored);
    auto beside = file;
    beside += ".part";
    Open out(beside, O_WRONLY | O_CREAT | O_TRUNC);
    if (out.number < 0) fail(file);
    // Closing and deleting may change errno, so the first error is put back before it is reported.
    // This does not return, as `fail` throws.
    auto giveUp = [&] {
        int error = errno;
        out.shut();
        unlink(beside.c_str());
        errno = error;
        fail(file);
    };
    for (size_t done = 0; done < bytes.size();) {
        ssize_t n = write(out.number, bytes.data() + done, bytes.size() - done);
        if (n < 0 && errno == EINTR) continue;
        if (n < 0) giveUp();
        done += size_t(n);
    }
    // The content must reach the disk before the rename, or a power cut could leave the new name
    // on unfinished data. EINVAL means that this file cannot be synced, which is let pass.
    if (sync == Sync::Now && fsync(out.number) && errno != EINVAL) giveUp();
    // Closing can still report a failed write, so it is checked before the old file is replaced.
    if (!out.shut() || rename(beside.c_str(), file.c_str())) giveUp();
    if (sync == Sync::Now) syncFolder(file.parent_path());
}

void writeFile(const std::filesystem::path& file, std::string_view text, Sync sync) {
    writeFile(file, std::span(reinterpret_cast<const uint8_t*>(text.data()), text.size()), sync);
}

}
