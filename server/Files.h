#pragma once
#include <filesystem>
#include <optional>
#include <string>

namespace server {

// The data files and packages that the game downloads, all in one folder.
class Files {
public:
    explicit Files(std::filesystem::path folder) : folder_(std::move(folder)) {}
    // Nothing when there is no such file. A name that leads elsewhere is no file.
    std::optional<std::string> read(const std::string& name) const;

private:
    std::filesystem::path folder_;
};

}
