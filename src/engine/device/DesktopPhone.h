#pragma once
#include "engine/device/Phone.h"
#include <filesystem>

namespace engine {

// A computer as a phone. Its id lies in the folder: another folder makes another phone, and another player.
class DesktopPhone : public Phone {
public:
    explicit DesktopPhone(const std::filesystem::path& folder);
    Memory memory() const override;
    bool keepsId() override;

protected:
    void show(const std::string& address) override;

private:
    std::filesystem::path idFile_;
    bool isIdKept_ = false;
};

}
