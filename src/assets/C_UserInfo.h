#pragma once
#include "core/Members.h"
#include "framework/entity/Entity.h"
#include "framework/packages/MetaFileInfo.h"
#include "wiring/holders/LayerHolders.h"
#include <filesystem>

namespace game {

struct MetaFile;

// What the game remembers on this device, outside of the account.
struct DeviceRecord : Record {
    RECORD(DeviceRecord);
    MEMBER(0, GameVersion, Text);  // that wrote the record first
    MEMBER(0, DataVersion, Text);
    MEMBER(0, PreviousServer, Text);
    MEMBER(0, Rated, bool);  // the player has seen the rating popup
    MEMBER(0, FileInfos, List<Ref<MetaFileInfo>>);
};

// Keeps that record in the file UserInfo.dat, which it reads once and writes at every change.
class C_UserInfo : public TMK_UIComponent {
    COMPONENT(C_UserInfo, TMK_UIComponent);
    OUTPUTS(SocketO_UserInfo);

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    List<Ref<MetaFileInfo>> GetFileInfos();  // the record's own list
    void SaveFileInfos(List<Ref<MetaFileInfo>> files);
    void DownloadCompleted(Ref<MetaFile> file);

private:
    void load();
    void save();
    std::filesystem::path file_;
    Ref<DeviceRecord> record_;
};

}
