#pragma once
#include "battle/results/BattleEndScreen.h"
#include "engine/ui/Image.h"

namespace game {

// The result of a battle: stars, pay, and the ways on. It lies hidden until the HUD activates its object.
class UIEndGame : public BattleEndScreen {
    COMPONENT(UIEndGame, BattleEndScreen);
    FIELD(results, List<Ref<Label>>);       // four titles: the second of a win, the fourth of a loss
    FIELD(Vic, List<Ref<SceneObject>>);     // as in Piece
    FIELD(groups, List<Ref<SceneObject>>);  // as in Group
    FIELD(stars, List<Ref<Label>>);         // what each star asks for
    FIELD(starImgs, List<Ref<Image>>);      // land one after the other
    FIELD(ticks, List<Ref<Graphic>>);       // beside the goals that were met
    FIELD(rewards, List<Ref<Label>>);       // cash, experience, rank points
    FIELD(lines, List<Ref<Image>>);
    FIELD(rewardBaseImgs, List<Ref<Image>>);
    FIELD(Spritelines, List<Text>);  // the styles of those two: after a win, after a loss
    FIELD(SpriteRewardSources, List<Text>);
    FIELD(Efx_x2, Ref<SceneObject>);  // while the advert's cash counts up
    FIELD(timeTxt, Ref<Label>);       // how long a ranked battle was held
    OPTIONAL_FIELD(nextmatchButton, Ref<Button>);
    OPTIONAL_FIELD(rematchButton, Ref<Button>);
    OPTIONAL_FIELD(mainmenuButton, Ref<Button>);
    OPTIONAL_FIELD(mainmenuButton2, Ref<Button>);  // where the menus are the only way on
    OPTIONAL_FIELD(infoButton, Ref<Button>);

public:
    MESSAGE_FIELD(SocketI_GetTime, TED_ReturnMessage<int>);  // seconds of the battle

    void onActivated() override;
    void onFirstFrame() override;
    void HandleInfoButtonClick();

private:
    enum Piece {
        WinBanner,
        LossBanner,
        StarRow,
        RankedEmblem,
        BossEmblem,
        FirstEffect,
        SecondEffect,
        FirstEffectB,
        SecondEffectB,
        Closing
    };
    enum Group { TrialAndBoss, Mission, Pay, PayDetails, Ranked };
    void Set(Piece piece, bool shown) { Vic[piece]->setActive(shown); }
    void Set(Group group, bool shown) { groups[group]->setActive(shown); }

    void SetUpButtons();
    Routine DelayShowBtnReturnMenu(bool isOnlyWay);
    void Show(bool asWin);
    void InitNormalMap();
    void InitWeaponMap();
    void InitBossMap();
    void InitRankMap();
    Routine Setefx();
    Routine GetStar(int earned);
    void ShowPay();

    bool IsOwnAdvert() const override;
    void ShowX2(float scale, int moreCash) override;
    int NextLevel() const override;
    void OnTooLittleEnergy(int needed) override;
    void BeforeRematch() override;
    void BeforeMenu() override;

    int cash_ = 0;  // that the first of `rewards` shows
};

}
