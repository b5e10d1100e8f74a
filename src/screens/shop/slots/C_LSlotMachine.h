#pragma once
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/RewardHolders.h"

namespace engine {
class SoundClip;
}

namespace game {

struct SlotConfig;

// Three reels that spin for gold or an advert. The server decides what is won and books it; here it is only
// shown. An outcome is a row of the pay table: 0 the best of the ordinary ones, 8 the jackpot, 9 nothing.
class C_LSlotMachine : public TMK_UIComponent {
    COMPONENT(C_LSlotMachine, TMK_UIComponent);
    INPUTS(SocketI_LSlotMachine);
    OUTPUTS(SocketO_LSlotMachine);
    // ---- the machine
    FIELD(myAnimator, Ref<Animator>);  // triggers: Gold, Gold2, Ad, Default
    FIELD(image, Ref<Image>);          // what the reels show when they stand
    FIELD(image2, Ref<Image>);
    FIELD(image3, Ref<Image>);
    FIELD(animSlots, List<Ref<SceneObject>>);  // and while they run
    FIELD(choises, List<Ref<SceneObject>>);    // light up for a win
    FIELD(sprites, List<Ref<Sprite>>);         // by the outcome
    OPTIONAL_FIELD(winText, Ref<Label>);       // counts up to what is won
    FIELD(spinResultText, Ref<Label>);
    FIELD(barText, Ref<Label>);  // the jackpot
    // ---- paying
    FIELD(spinButton, Ref<Button>);
    FIELD(spinButton2, Ref<Button>);  // the lever
    FIELD(admobButton, Ref<Button>);
    FIELD(totalBetText, Ref<Label>);      // the price at the lowest bet
    OPTIONAL_FIELD(betText, Ref<Label>);  // how many times that is paid
    // ---- the pay table, and the board of winners
    FIELD(Rewards, List<Ref<Label>>);
    FIELD(NameTexts, List<Ref<Label>>);
    FIELD(GoldTexts, List<Ref<Label>>);
    FIELD(TimeTexts, List<Ref<Label>>);
    // ---- sounds
    FIELD(spinSound, Ref<SoundClip>);
    FIELD(stopSound, Ref<SoundClip>);
    FIELD(cashSound, Ref<SoundClip>);

public:
    void SocketLink() override;
    void SocketUnlink() override;
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    // For the buttons of the template.
    void BetUpButtonClicked() { SetBetIndex(betIndex + 1); }
    void BetDownButtonClicked() { SetBetIndex(betIndex - 1); }
    void CloseButtonClicked() { SocketO->HideThis->Publish(); }

private:
    // ---- paying
    void SetBetIndex(int index);  // goes round at both ends
    void DrawPayTable();
    void SpinButtonClicked();
    void SpinButton2Clicked();
    void SetButtons(bool interactable);

    // ---- adverts
    void AdmobButtonClicked();
    void SpinForAdvert();
    void KeepAdvertSpin();
    void ShowLoadingStatus();
    void ShowAdvertStatus();
    void ShowStatus(const Text& text);
    void HideStatus();

    // ---- spinning
    void Spin(int bet, bool forAdvert);
    void OnSpinSuccess(Ref<SpinResponseData> spin);
    void PresentReels(int outcome, int gold);
    Routine SpinReel(Ref<Image> reel, Ref<SceneObject> running, Ref<Sprite> symbol, float time);
    Routine ShowOutcome(int outcome, int gold);
    void EndSpin();  // also one that the server refuses
    void LightUp(bool on, int gold);
    void ShowReward();

    // ---- the jackpot and its winners
    void OnAccount(Response<GetAccountResponseData> answer);
    void OnBoard(Response<SpinLeadearboardResponseData> answer);
    void OnCurrencyChanged(int64_t gold, int64_t cash);
    void ShowWinners();
    void OnJackpotLeaderboardChanged(List<Ref<MLeaderboardAttribute>> rows);
    void OnUpdateJackpot(int jackpot);
    Routine CountJackpot(float jackpot);
    void ShowJackpot(int gold);
    void DrawBoard();

    int betIndex = 0;
    Ref<SlotConfig> slotConfig;
    Ref<GetAccountResponseData> Account;
    Ref<SpinLeadearboardResponseData> Board;
    int newJackpot = 1000, currentJackpot = 1000;
    Ref<RewardItem> won_;      // the last time
    bool hasWatched_ = false;  // an advert, for a spin that got no answer
    bool haveResult = false;   // what was won has not been handed over yet
};

}
