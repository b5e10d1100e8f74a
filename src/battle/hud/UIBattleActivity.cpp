#include "battle/hud/UIBattleActivity.h"
#include "assets/AssetsManager.h"
#include "battle/hud/Panel.h"
#include "battle/player/LastKill.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "services/SoundManager.h"
#include "text/BattleTexts.h"

namespace game {

REGISTER_COMPONENT(UIBattleActivityItem);
REGISTER_COMPONENT(UIBattleActivity);

// ---- a row

static void fit(const Ref<Label>& label, const Text& text) {
    constexpr float Gap = 12;
    label->setText(text);
    label->rectangle().setSize(
        {text.isEmpty() ? 0 : label->preferredWidth() + Gap, label->rectangle().size().y});
}

static Ref<Sprite> symbolOf(int weaponId) {
    return AssetsManager::Instance()->GetImageSymbolWeaponById(weaponId);
}

void UIBattleActivityItem::SetInfo(Text shooter, int weaponId, Text victim, DamageSlot damageSlot) {
    shooterText->setColor(shooter == Config::PlayerData->AccountName ? Color{0, 1, 0, 1} : Color{1, 1, 1, 1});
    bool inTheHead = damageSlot == DamageSlot::Head || damageSlot == DamageSlot::WallHead;
    SetInfo2({.shooter = shooter, .weaopnId = weaponId, .victim = victim, .isHeadShot = inTheHead}, nullptr);
}

void UIBattleActivityItem::SetInfo2(const BattleActivity& activity, Ref<Sprite> weaponSprite) {
    fit(shooterText, activity.shooter);
    fit(victimText, activity.victim);
    victimObj->setActive(!activity.victim.isEmpty());
    SetActive(weaponImage, activity.weaopnId != 0);
    if (weaponImage && activity.weaopnId != 0)
        weaponImage->setPicture(weaponSprite ? weaponSprite : symbolOf(activity.weaopnId));
    SetActive(killImage, activity.isHeadShot);
    if (Config::PlayerData->ModeType == ModeType::TeamDeathMatchPVP) {
        SetActive(deadImage, activity.isDead);
        SetActive(dbnoImage, !activity.isDead);
    }
    fit(distanceText, activity.distance != 0 ? Format("{0}m ", activity.distance) : Text(""));
    SetWidth();
}

void UIBattleActivityItem::SetWidth() {
    auto& row = *Rectangle::of(*object());
    float width = 10;
    for (auto& part : object()->children())
        if (part->isSelfActive()) width += Rectangle::of(*part)->size().x;
    row.setSize({width, row.size().y});
}

// ---- the feed

void UIBattleActivity::onCreated() {
    LastKill::KillScore = 0;
    if (auto sound = SoundManager::Instance()) myAudio->group = sound->soundMixerMaster;
    Init();
}

void UIBattleActivity::onActivated() { ShowMyKill(false); }

void UIBattleActivity::onFirstFrame() {
    if (auto bots = BotManager::Instance())
        bots->SocketO_BotDie->AddListener({this, &UIBattleActivity::OnKill});
}

void UIBattleActivity::OnKill(int, int kind, bool byPlayer) {
    constexpr float Succession = 2.5f;  // seconds
    auto unit = BotManager::Instance()->GetBotNetworkById(kind);
    if (!isRunning() || !unit || !unit->Stats()) return;
    bool goesOn = lastKill_ == std::pair(kind, byPlayer) && world().time() - lastKillAt_ < Succession;
    inARow_ = goesOn ? inARow_ + 1 : 1;
    lastKill_ = {kind, byPlayer};
    lastKillAt_ = world().time();
    Text victim = Translated(unit->Stats()->BotName);
    if (goesOn) {
        --added_;
        victim = Format("<color=#ffcf6a>×{0}</color>  {1}", inARow_, victim);
    }
    AddRow(
        {.shooter = byPlayer ? HudContent::You() : HudContent::Support(), .victim = victim, .isDead = true});
}

void UIBattleActivity::Init() {
    while (int(rows_.size()) < rowCount) {
        auto place = instantiate(activityItem, feed.get());
        place->setActive(false);
        rows_.push_back(place->getBelow<UIBattleActivityItem>(true));
    }
}

void UIBattleActivity::AddRow(const BattleActivity& activity) {
    auto& row = rows_[added_++ % rows_.size()];
    SceneObject* place = row->object()->parent();
    place->setAsFirstSibling();
    place->setActive(true);
    row->SetInfo2(activity, nullptr);
    place->get<Animator>()->restart();  // it comes in, stays a while and fades
}

// ---- the player's own kill

void UIBattleActivity::ShowMyKill(bool showing) {
    for (auto& image : {imageKill, bg1, bg2}) image->setEnabled(showing);
    for (auto& label : {distanceKill, enemyKilled, killScore}) label->setEnabled(showing);
    myAudio->stop();
}

void UIBattleActivity::ShowMyKill(const BattleActivity& activity) {
    if (activity.shooter != LocalPlayerLabel()) return;
    ShowMyKill(false);
    stopRoutine(showMyKill_);
    showMyKill_ = startRoutine(WaitAndHideMyKill(activity.victim, activity.distance));
}

void UIBattleActivity::OnKillMarkShow() {
    ShowMyKill(false);
    LastKill::CanShowKillScore = false;
}

Routine UIBattleActivity::WaitAndHideMyKill(Text enemy, int distance) {
    constexpr float Tick = 0.1f;
    auto scored = until([] { return LastKill::CanShowKillScore; });
    co_await scored;
    co_await nextFrame();
    enemyKilled->setText(enemy);
    distanceKill->setText(Format("{0}m", distance));
    co_await scored;
    ShowMyKill(true);
    myAudio->play();
    int target = LastKill::KillScore, step = std::max(int(float(target) / (killScoreTime / Tick)), 1);
    for (int shown = 0; shown < target;) {
        shown = std::min(shown + step, target);
        killScore->setText(Format("+{0}", shown));
        co_await seconds(Tick);
    }
    myAudio->stop();
    co_await seconds(4);
    OnKillMarkShow();
}

}
