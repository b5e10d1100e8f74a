#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/messaging/Messages.h"
#include "wiring/Carried.h"

// From the choice of a map to its ranked battle, for the choice of maps and the popup that offers a trial.
namespace game {

inline const Text RandomMap = "scene_Random";

void ChooseRankedMap(const Text& map);      // also RandomMap
void SelectRankedMission(const Text& map);  // or the last battle's level would be played again

bool InLobby();  // with others
bool HostsLobby();

// Asks for the package of the player's map when that is due, so that it is there by the start.
using GetFileInfosMessage = TED_ReturnMessage<List<Ref<MetaFileInfo>>>;
using DownloadMessage = TED_VoidMessage<Text, Action<void()>>;
bool FetchesChosenMap(GetFileInfosMessage& files, DownloadMessage& download);

// The messages of the screen that starts it.
struct RankedStart {
    Ref<TED_ReturnMessage<Response<GetAccountResponseData>>> GetAccount;
    Ref<TED_ReturnMessage<List<Ref<MetaFileInfo>>>> GetFileInfos;
    Ref<TED_ReturnMessage<Text, Response<Record>>> AdRewardNewMap;
    Ref<TED_VoidMessage<Text>> ShowPopupOk;
    Ref<TED_VoidMessage<>> ShowPopupEnergy;
    Ref<TED_VoidMessage<Text, Action<void()>, Action<void()>>> ShowPopupConfirm;
    Ref<TED_VoidMessage<Text, bool, Action<void()>>> ShowDownload;

    template <class I, class O> static RankedStart Of(const I& in, const O& out) {
        return {in.GetAccount,
                in.GetFileInfos,
                in.AdRewardNewMap,
                out.ShowPopupOk,
                out.ShowPopupEnergy,
                out.ShowPopupConfirmWithContentAction,
                out.ShowDownloadAssetBundleStatus};
    }

    Ref<GetAccountResponseData> Account() const;
    int TrialsLeft() const;
    bool CheckEnergy(ModeType mode) const;  // offers more when it is short
    // Selects the battle of the chosen map; true when it is to be loaded. Not while a package must come
    // first, after which `again` is called, nor for the host of a lobby, who asks the hub for a match
    // instead.
    bool Prepare(int modeIndex, Action<void()> again) const;
};

// The button that opens a locked map for one battle, after an advert. It acts only on its own advert.
class TrialAdvert : public Component {
    COMPONENT(TrialAdvert, Component);
    FIELD(button, Ref<Button>);
    FIELD(caption, Ref<Label>);

public:
    void Offer(const RankedStart& start, ModeType mode, Action<void()> play);
    void onCreated() override;

private:
    void Clicked();
    void OnRewarded();
    void OnLoaded();
    void OnFailed();
    void ShowCaption(int trialsLeft);

    RankedStart start_;
    ModeType mode_{};
    Action<void()> play_;
};

}
