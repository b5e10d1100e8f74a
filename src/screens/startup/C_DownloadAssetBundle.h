#pragma once
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

namespace engine {
class Button;
class Label;
class Slider;
class SoundClip;
}

namespace game {

class TMK_AssetBundlesDownloader;
struct MetaFile;

// Fetches packages that a screen cannot do without, one after the other, and lets the screen go on. A package
// that nobody offers ends it, without that.
class C_DownloadAssetBundle : public TMK_UIComponent {
    COMPONENT(C_DownloadAssetBundle, TMK_UIComponent);
    INPUTS(SocketI_LDownloadAssetBundle);
    OUTPUTS(SocketO_DownloadData);
    FIELD(ButtonDebugDownloadUrl, Ref<Button>);  // for developers: stops the game's time
    FIELD(statusTxt, Ref<Label>);
    FIELD(nameTxt, Ref<Label>);
    FIELD(sizeTxt, Ref<Label>);
    FIELD(downloadBarSlider, Ref<Slider>);
    FIELD(downloadSuccess, Ref<SoundClip>);  // behind each package; may be missing
    FIELD(AssetBundlesDownloader, Ref<TMK_AssetBundlesDownloader>);

public:
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    // `status` tells the player that it loads; else that it unlocks something. What has come is taken out of
    // the caller's own list.
    void DownloadAssetStatus(Text assetName, bool status, Action<void()> downloadFinishAction);
    void DownloadAsset(Text assetName, Action<void()> downloadFinishAction);
    void DownloadAssets(List<Text> assets, bool status, Action<void()> downloadFinishAction);
    void PlayAudio();  // for a button of the popup: the sound of success

private:
    Routine CheckDownload();
    void ReDownload();
    void OnFinishDownload();
    void OnErrorDownload(Text errorMessage, Text assetName);
    void OnNetworkError();
    Routine PlaySoundAndHide();

    Ref<MetaFile> metaFile;  // that is being fetched
    List<Text> assetNeedDownload = List<Text>::empty();
    Action<void()> onDownloadFinishAction;
    int ErrorCount = 0;
};

}
