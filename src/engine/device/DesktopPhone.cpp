/*
 * Fills in what a Phone tells from a Linux computer: its system files, the environment, SDL and
 * the program's own headers. The constructor gathers all this once, while memory() asks the
 * allocator anew at each call. The id comes from a file in the given folder or is newly made, and
 * keepsId() goes on trying to write it until that has worked.
 */
#include "engine/device/DesktopPhone.h"
#include "engine/Log.h"
#include "engine/files/KeptText.h"
#include <SDL.h>
#include <elf.h>
#include <fstream>
#include <link.h>
#include <malloc.h>
#include <random>
#include <unistd.h>

namespace engine {

namespace {

std::string hex(std::span<const uint8_t> bytes) {
    std::string text;
    for (uint8_t b : bytes) text.append({"0123456789abcdef"[b >> 4], "0123456789abcdef"[b & 15]});
    return text;
}

std::string firstLine(const std::filesystem::path& file) {
    std::string line;
    std::ifstream in(file);
    std::getline(in, line);
    return line;
}

// 16 bytes at two digits each give the 32 characters by which the constructor knows a whole id.
std::string newId() {
    std::random_device random;
    uint8_t bytes[16];
    for (auto& b : bytes) b = uint8_t(random());
    return hex(bytes);
}

// The linker leaves a note in the program that tells its builds apart.
std::string linkersId() {
    std::string id;
    dl_iterate_phdr(
        [](dl_phdr_info* program, size_t, void* out) {
            for (int i = 0; i < program->dlpi_phnum; ++i) {
                auto& part = program->dlpi_phdr[i];
                if (part.p_type != PT_NOTE) continue;
                auto* at = reinterpret_cast<const uint8_t*>(program->dlpi_addr + part.p_vaddr);
                for (auto* end = at + part.p_memsz; at + sizeof(ElfW(Nhdr)) < end;) {
                    auto& note = *reinterpret_cast<const ElfW(Nhdr)*>(at);
                    auto* name = at + sizeof note;
                    // Name and value are each padded to a multiple of 4 bytes, so a name of 5
                    // bytes takes up 8. The sizes in the header leave the padding out.
                    auto* value = name + (note.n_namesz + 3) / 4 * 4;
                    if (note.n_type == NT_GNU_BUILD_ID && note.n_namesz == 4 && !std::memcmp(name, "GNU", 4))
                        *static_cast<std::string*>(out) = hex({value, note.n_descsz});
                    at = value + (note.n_descsz + 3) / 4 * 4;
                }
            }
            // Anything but 0 ends the walk, so libraries that are loaded too do not overwrite the
            // id.
            return 1;  // the first one is the program itself
        },
        &id);
    return id;
}

std::string systemName() {
    std::ifstream in("/etc/os-release");
    // The start of the line up to its opening quote is 13 characters long; the closing quote makes
    // it 14 that are cut off.
    for (std::string line; std::getline(in, line);)
        if (line.starts_with("PRETTY_NAME=\"")) return line.substr(13, line.size() - 14);
    return "Linux";
}

std::string languageCode() {
    std::string code = "en";
    if (SDL_Locale* locales = SDL_GetPreferredLocales()) {
        if (locales->language) code = std::string(locales->language).substr(0, 2);
        SDL_free(locales);
    }
    // "C" is the locale of a system without a language set, not a language.
    return code == "C" ? "en" : code;
}

std::string timeZoneName() {
    if (const char* zone = std::getenv("TZ"); zone && *zone) return zone;
    std::error_code none;
    // The link usually ends as in "zoneinfo/Europe/Paris", of which the part after the 9
    // characters of "zoneinfo/" is the name. With the error code, a missing link gives an empty
    // path instead of an exception, and so "UTC".
    std::string file = std::filesystem::read_symlink("/etc/localtime", none).string();
    size_t at = file.find("zoneinfo/");
    return at == file.npos ? "UTC" : file.substr(at + 9);
}

}

DesktopPhone::DesktopPhone(const std::filesystem::path& folder) : idFile_(folder / "device-id") {
    std::string kept = readKept(idFile_).value_or("");
    // Cuts at the line end that keepsId() writes; without one, find() gives npos and the size
    // wins.
    kept.resize(std::min(kept.find('\n'), kept.size()));
    isIdKept_ = kept.size() == 32;
    if (!isIdKept_ && !kept.empty()) Log::error(idFile_.string() + " is damaged: this is a new device now");
    id = isIdKept_ ? kept : newId();
    // Needs id to be set, since it writes it. An id that came from the file is not written again.
    keepsId();
    buildId = linkersId();
    std::string product = firstLine("/sys/class/dmi/id/product_name");
    model = product.empty() ? "Computer" : product;
    system = systemName();
    // The product is in bytes and is taken in 64 bits before the shift by 20 turns it into
    // megabytes.
    memoryMegabytes = int(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
    language = languageCode();
    timeZone = timeZoneName();
    runsInBackground = true;
}

bool DesktopPhone::keepsId() {
    if (!isIdKept_) isIdKept_ = guarded("the device's id", [&] { writeKept(idFile_, id.str() + '\n'); });
    return isIdKept_;
}

Phone::Memory DesktopPhone::memory() const {
    auto heap = mallinfo2();
    // Large blocks are mapped apart from the heap and missing in its own counts, so they are added
    // to both sums.
    return {int64_t(heap.arena + heap.hblkhd), int64_t(heap.uordblks + heap.hblkhd)};
}

void DesktopPhone::show(const std::string& address) {
    // SDL returns 0 on success.
    if (SDL_OpenURL(address.c_str()))
        Log::warning("this computer does not open " + address + ": " + SDL_GetError());
}

}
