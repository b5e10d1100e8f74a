#pragma once
#include "core/Outline.h"
#include <filesystem>

namespace engine {

// Packs what people write in content/ into what the program ships and what it downloads.
//
//     content/packages/NAME/    becomes  downloads/NAME, a package of its own
//     fonts styles models effects texts scripts  go along as they are: shipped/fonts...
//     config                    is left to whoever knows its records
//     all else                  becomes  shipped/built-in.package
//
// The folder tells what a file holds: scenes (one a file), sounds, clips, machines, pictures; elsewhere they
// are templates. A text file may hold many assets, a top-level line `- NAME` begins each. Other files are
// assets as a whole, named by their path.
class ContentPacker {
public:
    ContentPacker(std::filesystem::path content, core::Problems& problems) :
        content_(std::move(content)), problems_(problems) {}

    void pack(const std::filesystem::path& shipped, const std::filesystem::path& downloads);

private:
    std::vector<uint8_t> packFolder(const std::filesystem::path& folder, std::string_view name,
                                    const std::vector<std::string>& without);

    std::filesystem::path content_;
    core::Problems& problems_;
};

}
