/*
 * Reads a file of the folder whole, unless bytes given to `replace` stand under its name.
 */
#include "server/Files.h"
#include <fstream>

namespace server {

std::optional<std::string> Files::read(const std::string& name) const {
    if (auto other = replaced_.find(name); other != replaced_.end()) return other->second;
    auto file = folder_ / name;
    std::error_code failure;  // such as for a name that is too long
    // The last part of "a/b" is "b", so that name is refused.
    if (file.filename() != name || !std::filesystem::is_regular_file(file, failure)) return {};
    std::ifstream in(file, std::ios::binary);
    if (!in) return {};
    return std::string(std::istreambuf_iterator<char>(in), {});
}

}
