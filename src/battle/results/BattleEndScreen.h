#pragma once
#include "battle/results/BattlePopups.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class UIBattleMedalManager;
struct AdRewardEndGameRequestData;
struct AdRewardEndGameResponseData;
struct ModeDunecrestConfig;

// What the screens at the end of a battle share: the music, figures that count up, the reward of a new level,
// more cash for an advert (.Advert.cpp), and the ways to the next battle and to the menus (.Ways.cpp).
class BattleEndScreen : public Component {
    COMPONENT(BattleEndScreen, Component);
    FIELD(popups, Ref<BattlePopups>);
    OPTIONAL_FIELD(winLoseAudioSource, Ref<SoundSource>);
    OPTIONAL_FIELD(admobButton, Ref<Button>);
    OPTIONAL_FIELD(textAdmobDoubleReward, Ref<Label>);
    OPTIONAL_FIELD(loadingObj2, Ref<SceneObject>);  // the advert's button is busy
    OPTIONAL_FIELD(unsentObj, Ref<SceneObject>);    // the server has not heard of the battle yet
    FIELD_WITH(TimeStep, 0.01f, float);             // seconds between two steps of a count-up
    FIELD_WITH(TimeShow, 0.5f, float);              // and of all of it

public:
    void onActivated() override;
    void onFrame() override;
    void onDeactivated() override;

    void NextMatchClick();
    void RematchClick();
    void MainMenuClick();
    void AdsButtonClicked();

protected:
    // The cash of the battle, by where it comes from.
    struct CashLines {
        int kill, level, farm, sub, win;
        int sum() const { return kill + level + farm + sub + win; }
    };
    static CashLines Cash();
    static UIBattleMedalManager& Medals();
    static bool IsWon();

    static void ShowPoint(int value, const Ref<Label>& text);
    Routine EffectShowPoint(int from, int to, Ref<Label> text);
    void LevelUpReward();  // if the report has brought a new level

    // ---- more cash
    virtual bool IsOwnAdvert() const = 0;
    virtual void ShowX2(float scale, int moreCash) = 0;
    static Ref<AdRewardEndGameRequestData> DoublingRequest(int exp, int cash, int cashDrop);

    // ---- the ways on
    bool HasNextMatch() const;
    virtual int NextLevel() const = 0;  // -1: as far as the player has come
    virtual void OnTooLittleEnergy(int needed) = 0;
    virtual void BeforeRematch() {}
    virtual void BeforeMenu() {}
    static void LoadMenu();
    static void LeaveForMenu();  // without waiting for the report any longer

    int CurrentDCScore = 0;  // the mission

private:
    void PlayMusic();
    void ListenToHub(bool listen);
    void OfferAdvert();
    void ShowAdvertState(Text caption, bool isBusy);
    void OnVideoRequest();
    void OnVideoLoaded();
    void OnVideoFailedToLoad();
    void OnRewardedAdOpening();
    void OnVideoRewarded();
    void ClaimAdvertReward();
    void OnAdvertAnswer(const Ref<AdRewardEndGameResponseData>& granted);

    using Way = void (BattleEndScreen::*)();
    void Click(Way way, bool costsEnergy);
    Routine AfterReport(Way way, bool costsEnergy);
    void Go(Way way, bool costsEnergy);
    void StartNextMatch();
    void StartNextMission();
    void StartRematch();
    void ReturnToMenu();
    void LoadBattle(Text map);
    static void DestroyAndLoadScene(const Text& scene);

    float timeClick_ = -INFINITY;
    bool isWaiting_ = false;  // for the report, before it leaves
    float secondsUnsent_ = 0;
};

}
