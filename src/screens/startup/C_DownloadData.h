#pragma once
#include "framework/dispatch/Steps.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/StartUpHolders.h"

namespace engine {
class Button;
class Label;
class Slider;
}

namespace game {

class TMK_AssetBundlesDownloader;
struct AccountInfo;
struct Notification;

// The screen of the start. From the moment that the version check lets the player in, it leads up to the
// first screen of the game:
//
//     StartCheckVersion   which data and packages are here, and which are current?
//     OnCheckVersion      downloads what is not
//     WaitToGoChange      loads the configuration, signs in, chooses and fetches the account, and hands over
//
// The account may need further packages, which are downloaded in a second round. Beside this, the sources are
// .Recovery for downloads that fail, .Account, and .Display for what is shown meanwhile.
class C_DownloadData : public TMK_UIComponent {
    COMPONENT(C_DownloadData, TMK_UIComponent);
    INPUTS(SocketI_DownloadData);
    OUTPUTS(SocketO_DownloadData);
    FIELD(ButtonDebugDownloadUrl, Ref<Button>);  // for developers: stops the game's time
    FIELD(TextProgressMain, Ref<Label>);         // the step, or files done and in all
    FIELD(downloadPanel, Ref<SceneObject>);      // shown while files come; these three lie on it
    FIELD(TextProgressSub, Ref<Label>);
    FIELD(TextFileSizeSub, Ref<Label>);
    FIELD(ProgressBarSub, Ref<Slider>);
    FIELD(ProgressBarMain, Ref<Slider>);
    FIELD(ProgressBarMainBg, Ref<SceneObject>);
    FIELD(Version, Ref<Label>);
    FIELD(loadingAnim, Ref<SceneObject>);
    FIELD(ABDownloader, Ref<TMK_AssetBundlesDownloader>);
    FIELD_WITH(showProgress, true, bool);  // false: no bars, and no waiting for them

public:
    void OnComponentAwake() override;
    void SocketLink() override;
    void OnComponentCreate() override;
    void OnComponentUpdate() override;
    void SocketUnlink() override;
    void OnComponentDestroy() override;

    void OnStartCheckVersion(bool isNewUser);
    Routine StartCheckVersion();
    void OnCheckVersion(bool isLastest);
    void OnFinishDownload();
    void FinishUpdateAB();
    void ReDownload();  // from the first file; those that are current are passed over

    // ---- for a start that wants more than it needs. The usual one leaves this to the menus.
    bool GetLeaderboardWorld();
    bool GetMailNews();
    bool GetMailRewards();
    bool GetMailPurchases();
    bool GetProfile();
    bool GetFriend();
    bool GetDailyQuest();
    bool GetMainQuest();
    bool GetPlayerOffer();
    bool GetEnergy();
    bool GetTicket();
    bool GetChest();
    bool GetDailyGift();
    bool UpdateRegion();
    bool isGetMailNewsDone = false, isGetMailRewardsDone = false, isGetProfileDone = false,
         isGetPlayerOfferDone = false, isGetEnergyDone = false, isGetTicketDone = false,
         isGetChestDone = false, isGetDailyGiftDone = false, isUpdateRegion = false;
    Routine LoadBattle();  // without the loading screen

private:
    // ---- the main line
    Routine WaitToGoChange();
    bool Configure();
    bool IsRemembered();
    Routine StartServices();
    Routine ChooseAccount();
    Routine FetchAccount();
    Routine HandOver();
    Routine FetchAccountAgain();
    void LoadFirstBattle();
    void OnLayerDestroy(Ref<E_TMK_UI_Layer> layer);
    void quitAfter(const Text& message);
    ConditionWait answered(const bool& flag) const;  // or a minute has passed
    // An action for later, which does nothing once the screen has closed.
    template <class F> Action<void()> whileOpen(F action) {
        return [self = Ref<C_DownloadData>(this), action] {
            if (self) action();
        };
    }

    // ---- downloads that fail
    void OnCheckError();
    void OnApiCheckError();
    void OnErrorDownload(Text errorMessage, Text assetName);
    void OnNetworkError();
    template <class F>
    void GetDataFile(F ask, const Text& step, Keep keep, Text errorMessage, Text assetName);
    void OnApiErrorDownload(Text errorMessage, Text assetName);
    void OnAssetErrorDownload(Text errorMessage, Text assetName);
    void redownloadAfter(int errors, const Text& message);
    void ShowFinalMessage();

    // ---- the account
    void GetAccounts();
    void GetAccount();
    Routine OtherDownload(Response<GetAccountResponseData> response);
    void takeAccount(const AccountInfo& account, const Ref<GetAccountResponseData>& data);
    void needPackages(const GetAccountResponseData& account, const List<Ref<MetaFileInfo>>& infos);
    void UpdateInfo();
    template <class F>
    bool fetchAhead(F question, bool C_DownloadData::* done, const char* step,
                    const char* failedStep = nullptr);
    Text chooseBattle();

    // ---- what is shown
    void ShowVersion();
    void ShowDownload();
    Routine Loading(float value);
    void HandleNtf();

    bool downloading = false;
    bool isGetAccountsDone = false;     // the list has come, or will not
    bool isSelectAccountsDone = false;  // one is chosen, or there is no choice
    bool isGetAccountDone = false;
    bool hasAccount = false;
    bool haveUpdate = false;                        // the account needs packages that are not here
    bool isTutorial = false, isJoinBattle = false;  // a new account, at its first or second step
    bool isNewUser = false;                         // goes into the first battle
    bool hasName = true;                            // has chosen one
    bool isBanned = false, isDamaged = false;       // nobody can play the account
    bool isHandleInitApiAsyncDone = false;
    bool isUpdatePlayerInfoDone = false;
    int WaitToGoChangeAmount = 0;  // rounds in which the account was fetched
    int failures = 0;              // rounds in a row that broke off

    int dataIndex = 0;    // of the mirror that serves the manifest when choosing one has failed too often
    int reDownload = 15;  // times that the downloads may still begin anew
    int ErrorCount = 0, AssetErrorCount = 0;  // of data files and the network, and of packages
    int tryTimes = 3;

public:
    // ---- not used by the game
    void HandleInitIAPProducAsync();  // the store, on another thread
};

}
