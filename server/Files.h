#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <string>

namespace server {

// The data files and packages that the game downloads, all in one folder.
class Files {
public:
    explicit Files(std::filesystem::path folder) : folder_(std::move(folder)) {}
    // Nothing when there is no such file. A name that leads elsewhere is no file.
    std::optional<std::string> read(const std::string& name) const;
    void replace(const std::string& name, std::string bytes) { replaced_[name] = std::move(bytes); }

private:
    std::filesystem::path folder_;
    std::map<std::string, std::string> replaced_;  // handed out in place of the folder's
};

}
