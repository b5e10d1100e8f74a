#include "screens/play/C_LPopupRecommended.h"
#include "assets/AssetsManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Dunecrest.h"
#include "config/model/Features.h"
#include "config/model/Missions.h"
#include "config/model/Turrets.h"
#include "config/model/Weapons.h"
#include "config/model/api/Account.h"
#include "config/model/api/Envelope.h"
#include "config/model/api/Rewards.h"
#include "config/rules/Find.h"
#include "engine/Log.h"
#include "engine/thread/Future.h"
#include "engine/ui/Image.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/messaging/Join.h"
#include "screens/play/GearCheck.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "state/queries/Armory.h"
#include "state/queries/Features.h"
#include "state/queries/Modes.h"
#include "state/queries/Weapons.h"
#include "text/Casing.h"
#include "text/ScreenTexts.h"

namespace game {

REGISTER_COMPONENT(GearCard);
REGISTER_COMPONENT(C_LPopupRecommended);

using Popup = C_LPopupRecommended;

void GearCard::Show(const Look& look) {
    picture->setPicture(look.picture);
    picture->setEnabled(bool(look.picture));
    nameTxt->setText(look.name);
    viewBtn->onClick.removeAll();
    viewBtn->onClick.add(look.view);
    object()->get<Image>()->setStyle(look.step.act ? "well" : "well-gain");
    tick->setActive(!look.step.act);
    nameTxt->object()->setActive(!look.step.act);
    look.step.ShowOn(*stepBtn);
}

// ---- life

void Popup::SocketLink() {
    SocketO->OnWeaponChanged->Register({this, &Popup::OnWeaponChanged});
    SocketO->OnTurretChanged->Register({this, &Popup::OnTurretChanged});
    SocketO->UpdateDunecrestInfo->Register({this, &Popup::OnUpdateDunecrestInfo});
    SocketO->UpdateDunecrestInfo2->Register({this, &Popup::OnUpdateDunecrestInfo2});
    SocketO->InitIAPComplete->Register({this, &Popup::OnInitIAPComplete});
    SocketO->GetRecommendedEnable->Register({this, &Popup::GetRecommendedEnable});
}

void Popup::SocketUnlink() {
    UnRegisterAll(SocketO->OnWeaponChanged, SocketO->OnTurretChanged, SocketO->UpdateDunecrestInfo,
                  SocketO->UpdateDunecrestInfo2, SocketO->InitIAPComplete, SocketO->GetRecommendedEnable);
}

void Popup::OnComponentCreate() {
    dealer_.Serve(this);
    if (btn_Close) btn_Close->onClick.add([this] { SocketO->HideThis->Publish(); });
    if (btn_Ok) btn_Ok->onClick.add({this, &Popup::OKButtonClicked});
    if (gearCards) OnInitIAPComplete();  // only cards show prices
}

void Popup::OnComponentDestroy() {
    SocketI->Dispose();
    SocketO->Dispose();
}

void Popup::OnInitIAPComplete() {
    dealer_.InitProduct = SocketI->GetProduct->Call();
    if (!count(dealer_.InitProduct) && !SocketI->GetInitIAP->Call()) SocketO->InitIAPProduct->Publish();
}

void Popup::OKButtonClicked() {
    Config::PlayerData->Convert(SocketI->GetAccount->Call()->Data);
    SocketO->ShowMatchMaking->Publish();
}

// ---- a mission is shown

void Popup::OnUpdateDunecrestInfo(Ref<ModeDunecrestConfig> config, int index, bool forcePlay) {
    OnUpdateInfo(config, index, forcePlay, true);
}
void Popup::OnUpdateDunecrestInfo2(Ref<ModeDunecrestConfig> config, int index, bool forcePlay) {
    OnUpdateInfo(config, index, forcePlay, false);
}

// From whichever thread has bought or equipped something.
void Popup::OnWeaponChanged(List<Ref<WeaponInfo>>) {
    TimeManager::ExecuteOnMainThread({this, &Popup::Refresh});
}
void Popup::OnTurretChanged(List<Ref<TurretInfo>>) {
    TimeManager::ExecuteOnMainThread({this, &Popup::Refresh});
}

void Popup::Refresh() {
    OnUpdateInfo(modeDunecrestConfig, index_, false, !ConfigDataHelper::GetActiveWorlMap());
}

void Popup::OnUpdateInfo(const Ref<ModeDunecrestConfig>& config, int index, bool forcePlay,
                         bool missingOnly) {
    auto features = ConfigDataHelper::GetFeatureConfig();
    if (!config || (features && !features->WeaponRequire) || !object()->isActive()) return;
    modeDunecrestConfig = config;
    index_ = index;
    Requirements required{config->WeaponRequires, config->TurretRequires,
                          config->FightConfig && config->FightConfig->RequiredLowWeapon};
    if (auto level = count(required.weapons) ? nullptr : GameClient::GetFightLevelConfig(config, index)) {
        required.weapons = level->WeaponRequires;
        required.exactly = level->RequiredLowWeapon;
        if (!count(required.turrets)) required.turrets = level->TurretRequires;
    }
    stopRoutine(update_);
    update_ = startRoutine(Update(required, forcePlay, missingOnly));
}

// Once in its life, whatever the answer.
template <class T>
Routine Popup::Fetch(Ref<TED_ReturnMessage<Response<T>>> request, Ref<T>& data, bool& isDone) {
    if (isDone) co_return;
    auto take = [self = Ref(this), &data, &isDone](Response<T> answer) {
        if (!self) return;
        if (answer) data = answer->Data;
        isDone = true;
    };
    startFuture([request] { return ask(request); })->onSuccess(take)->onError([take] { take(nullptr); });
    co_await until([&] { return isDone; });
}

Routine Popup::Update(Requirements required, bool forcePlay, bool missingOnly) {
    co_await Fetch(SocketI->GetAccount, dealer_.AccountInfo, isGetAccountDone);
    if (ConfigDataHelper::IsMaxTutorialStep()) {
        co_await Fetch(SocketI->GetProfile, dealer_.ProfileInfo, isGetProfileDone);
        co_await Fetch(SocketI->GetPlayerOffer, offers_, isGetPlayerOfferDone);
        dealer_.events = SocketI->GetWeaponEvents->Call();
    }
    std::vector<GearCard::Look> looks;
    guarded("the recommended gear", [&] { looks = Judge(required, missingOnly); });
    if (looks.empty() && forcePlay) co_return OKButtonClicked();
    ShowCards(looks);
}

std::vector<GearCard::Look> Popup::Judge(const Requirements& required, bool missingOnly) {
    auto weapons = ValidateWeaponRequires(dealer_.AccountInfo, required.weapons, required.exactly);
    auto turrets = ValidateTurretRequires(dealer_.AccountInfo, required.turrets, required.exactly);
    int emptyLauncher = ValidateWeaponEquip(dealer_.AccountInfo, required.weapons, required.exactly);
    passGun = weapons.missing.isEmpty();
    passTurret = turrets.missing.isEmpty();
    passAmmo = !emptyLauncher;

    std::vector<GearCard::Look> looks;
    if (auto launcher = ConfigDataHelper::GetWeaponById(emptyLauncher)) looks.push_back(AmmoCard(launcher));
    for (int id : missingOnly ? weapons.missing : weapons.shown)
        if (auto weapon = ConfigDataHelper::GetWeaponById(id);
            weapon && (weapon->Active || dealer_.OwnedWeapon(id)))
            looks.push_back(WeaponCard(weapon));
    for (int id : missingOnly ? turrets.missing : turrets.shown) looks.push_back(TurretCard(id));
    return looks;
}

void Popup::ShowCards(const std::vector<GearCard::Look>& looks) {
    if (ItemScrollViewBG) ItemScrollViewBG->setActive(!looks.empty());
    for (int i = 0; i < count(gearCards); ++i) {
        gearCards[i]->object()->setActive(size_t(i) < looks.size());
        if (size_t(i) < looks.size()) gearCards[i]->Show(looks[size_t(i)]);
    }
    // Where the mission will not start without them, it says so.
    auto& fight = modeDunecrestConfig->FightConfig;
    bool isRequired = Config::PlayerData->IsDunecrestRankMode() || (fight && fight->RequiredWeapon);
    if (txt_Title)
        txt_Title->setText(
            toUpper(isRequired ? UITextContent::RequiredWeapon() : UITextContent::Recommended()));
}

// ---- cards

GearCard::Look Popup::WeaponCard(const Ref<Weapon>& weapon) {
    dealer_.Settle(*weapon);
    return {AssetsManager::Instance()->GetImageWeaponById(weapon->Id), weapon->Name,
            [=, this] { HandleViewWeapon(weapon->Id); }, dealer_.StepFor(*weapon)};
}

GearCard::Look Popup::AmmoCard(const Ref<Weapon>& weapon) {
    constexpr int Rockets = 9;
    Action<void()> buy = [=, this] { SocketO->ShowPopupBuyAmmo->Publish(weapon); };
    return {AssetsManager::Instance()->GetSpriteAmmoBoxById(weapon->Id, Rockets),
            weapon->Name,
            buy,
            {buy, UITextContent::GetI2("BUY"), "go"}};
}

GearCard::Look Popup::TurretCard(int id) {
    auto turret = ConfigDataHelper::GetTurretById(id);
    if (turret)
        dealer_.Settle(*turret);
    else
        (turret = make<Turret>())->Lock = true;
    return {AssetsManager::Instance()->GetSpriteTurretById(id),
            turret->Name ? UITextContent::GetI2(turret->Name) : "",
            [=, this] { SocketO->ShowArsenalWithTab->Publish(id, ArsenalTab::Turret); },
            dealer_.StepFor(*turret)};
}

void Popup::HandleViewWeapon(int id) {
    using namespace ConfigDataHelper;
    SocketO->ShowArsenalWithTab->Publish(id, IsDunecrestVipWeapon(id)             ? ArsenalTab::VipItems
                                             : IsDunecrestNormalPrimaryWeapon(id) ? ArsenalTab::Machine
                                             : IsDunecrestNormalSecondaryWeapon(id)
                                                 ? ArsenalTab::RocketLauncher
                                                 : ArsenalTab::Sniper);
}

}
