#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/entity/Entity.h"
#include "wiring/holders/MainMenuHolders.h"

namespace game {

// One of the two in the team panel.
class TeamEntry : public Component {
    COMPONENT(TeamEntry, Component);
    FIELD(hostImg, Ref<SceneObject>);
    FIELD(ssImg, Ref<SceneObject>);  // ready
    FIELD(regionImg, Ref<Image>);
    FIELD(userNameTxt, Ref<Label>);
    FIELD(userIndexTxt, Ref<Label>);
    FIELD(colorIndexs, List<Color>);  // of the host's number, and of the member's

public:
    void Show(const Text& accountId, const Text& name, const Text& region);
};

// The main menu's panel of the player and a friend in his lobby, where play in twos is enabled; and, beside
// it, the way to ranked battles.
class C_TeamHelper : public TMK_UIComponent {
    COMPONENT(C_TeamHelper, TMK_UIComponent);
    INPUTS(SocketI_LTeamHelper);
    OUTPUTS(SocketO_LTeamHelper);
    FIELD(teamGO, Ref<SceneObject>);
    FIELD(addBtn, Ref<Button>);  // shown without a partner
    FIELD(myUser, Ref<TeamEntry>);
    FIELD(user, Ref<TeamEntry>);
    FIELD(userBtn, Ref<Button>);
    FIELD(leaveBtn, Ref<Button>);
    FIELD(pvpButton, Ref<Button>);
    OPTIONAL_FIELD(startButton, Ref<Button>);
    OPTIONAL_FIELD(startText, Ref<Label>);
    OPTIONAL_FIELD(autoMatchingToggle, Ref<Toggle>);

public:
    void OnComponentCreate() override;
    void OnComponentDestroy() override;

    bool InLobby() const;
    void OnLobbyInfoChange();
    void LeaveLobby();
    void StartButtonClicked();
    void Play();

private:
    void InitPlayerInLobby();
    bool PassDunecrestPlay() const;
    bool HasPackages();
    bool CheckAssetBundle(const Text& assetName, const Action<void()>& finishAction);
    void StartBattle();

    Ref<GetAccountResponseData> MyPlayerData;
    Ref<PlayerInfoLeaderboard> OtherPlayerData;

public:
    // ---- not used by the game
    void ShowLobby();
    void TeamStart() { Play(); }
    void ShowPopupEnergy() { SocketO->ShowPopupEnergy->Publish(); }
    bool CheckEnergy() const;
    bool CheckLevelLock(int levelUnlock) const;
    void MemberStartHandle();
    void StartAction();
    void TestJoinWeaponDunecrestMode();
    bool MyPlayerNotNull() const;
    // An empty `assetName` stands for the map of the next mission.
    bool CheckAssetBundleMap(Text assetName, const Action<void()>& finishAction);
};

}
