/*
 * Turns clicks on the main menu into published socket events, mostly followed by an analytics
 * event. Some handlers first check IsSceneNew and ignore the click if it holds. The friend and
 * gear buttons choose their target by configuration, tutorial step or equipped weapon. The free
 * gold button goes through the advert manager, and the gold is claimed only in OnVideoRewarded.
 */
#include "screens/menu/main/C_LMainMenu.h"
#include "config/model/Account.h"
#include "config/model/Features.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "services/AdmobManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Adverts.h"
#include "state/queries/Features.h"
#include "state/queries/Weapons.h"
#include "text/ArsenalTexts.h"
#include "text/Format.h"
#include "text/PopupTexts.h"
#include "text/ScreenTexts.h"
#include "widgets/Caption.h"
#include "widgets/Clicks.h"
#include "widgets/FreeGold.h"

// Where the buttons of the main menu lead.
namespace game {

using Analytics = StonepikeAnalytics;

void C_LMainMenu::QuestClicked() {
    SocketO->ShowQuest->Publish();
    Analytics::LogEvent(EventName::MainQuest);
}
void C_LMainMenu::MailClicked() {
    if (IsSceneNew()) return;
    SocketO->ShowMail->Publish(1);
    Analytics::LogEvent(EventName::MainMail);
}
void C_LMainMenu::LeaderboarClicked() {
    SocketO->ShowLeaderboard->Publish();
    Analytics::LogEvent(EventName::MainLeaderboard);
}
void C_LMainMenu::SettingClicked() {
    if (!IsSceneNew()) SocketO->ShowSetting->Publish();
}
void C_LMainMenu::DailyGiftBtnClicked() { SocketO->ShowDailyGift->Publish(); }
void C_LMainMenu::DailyQuestBtnClicked() { SocketO->ShowDailyQuest->Publish(); }
void C_LMainMenu::BattleClicked() { SocketO->ShowPVE->Publish(); }
void C_LMainMenu::BackpackClicked() {
    if (!IsSceneNew()) SocketO->ShowBackpack->Publish();
}
void C_LMainMenu::ProfileClicked() {
    SocketO->ShowProfile->Publish();
    Analytics::LogEvent(EventName::MainProfile);
}
void C_LMainMenu::ChatClicked() {
    SocketO->ShowChat->Publish("", 1);
    Analytics::LogEvent(EventName::MainChat);
}
void C_LMainMenu::InviteFriendBtnClicked() {
    SocketO->ShowInviteReward->Publish();
    Analytics::LogEvent(EventName::MainInvite);
}
void C_LMainMenu::PromotionPackageClicked() { SocketO->ShowPromotionPackage->Publish(temp); }

void C_LMainMenu::FriendClicked() {
    auto features = ConfigDataHelper::GetFeatureConfig();
    // Only a loaded configuration that switches friends off blocks the screen; a missing one lets
    // the click through. The early return also leaves the badge alone and logs nothing.
    if (features && !features->E_LFriend)
        return SocketO->ShowPopupOk->Publish(Format(UITextContent::ComingSoon(), CaptionOf(FriendBtn)));
    SocketO->ShowFriend->Publish();
    // Opening the screen settles the general notice only. Mark gets friendNtf, so open friend
    // requests keep the badge lit.
    friendAllNtf = false;
    Mark(FriendNtfImg, FriendBtn, friendNtf);
    Analytics::LogEvent(EventName::MainFriend);
}

void C_LMainMenu::GearClicked() {
    if (IsSceneNew()) return;
    constexpr int FirstMachineGun = 26, FirstLauncher = 38;
    if (HaveTutorialLayer()) {
        int step = player().TutStep;
        // During the tutorial the step decides: up to 2 the launchers open, at 4 the machine guns.
        // At step 3 or from 5 on no arsenal is opened, though the click is still logged.
        if (step <= 2) SocketO->ShowArsenalWithTab->Publish(FirstLauncher, ArsenalTab::RocketLauncher);
        if (step == 4) SocketO->ShowArsenalWithTab->Publish(FirstMachineGun, ArsenalTab::Machine);
    } else {
        // The first machine gun is the fallback value given to orElse for the lookup of the
        // equipped one.
        int weapon = orElse(FirstMachineGun, [&] {
            return ExtendedPlayerData::GetEquippedDunecrestMachineWeapon(SocketI->GetAccount->Call()->Data);
        });
        // VIP guns have a tab of their own, so the tab must follow the weapon for it to be found
        // there.
        bool isVip = ConfigDataHelper::IsVipGun(weapon);
        SocketO->ShowArsenalWithTab->Publish(weapon, isVip ? ArsenalTab::VipItems : ArsenalTab::Machine);
    }
    Analytics::LogEvent(EventName::MainToArsenal);
}

// ---- rewards for adverts

void C_LMainMenu::FreeCrateRewardClicked() {
    if (!IsSceneNew()) SocketO->ShowPopupChest->Publish(nullptr, "", ChestType::Wood);
}

bool C_LMainMenu::HasFreeGold() const {
    auto info = AccountInfo ? AccountInfo->AccountInfo : nullptr;
    // An account that has not arrived yet counts as having gold left, so the player is not turned
    // away for lack of data.
    return !info || ConfigDataHelper::GetFreeGoldLeft(*info) > 0;
}

void C_LMainMenu::FreeGoldRewardClicked() {
    auto adverts = AdmobManager::Instance();
    if (IsSceneNew() || !adverts) return;
    if (!HasFreeGold()) return SocketO->ShowPopupOk->Publish(ButtonContent::ComeBack());
    // A loaded advert is shown at once, with this menu passed along; otherwise the click only
    // requests one.
    adverts->RewardedAdIsLoaded() ? adverts->ShowFor(this) : adverts->RequestRewardedAd("");
}

void C_LMainMenu::OnVideoRewarded() { claimFreeGold(this); }

}
