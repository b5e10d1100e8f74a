/*
 * Lays out rows of the kill feed and plays the panel for the player's own kill. A row takes its
 * texts and images first and is then sized to fit them. The panel's routine waits for LastKill to
 * release the score, counts it up with sound and hides itself again; a newer kill stops the
 * running routine and starts over.
 */
#include "battle/hud/UIBattleActivity.h"
#include "assets/AssetsManager.h"
#include "battle/hud/Panel.h"
#include "battle/player/LastKill.h"
#include "services/SoundManager.h"
#include "text/BattleTexts.h"

namespace game {

REGISTER_COMPONENT(UIBattleActivityItem);
REGISTER_COMPONENT(UIBattleActivity);

// ---- a row

static void fit(const Ref<Label>& label, const Text& text) {
    constexpr float Gap = 12;
    label->setText(text);
    // An empty text gets no gap either, so it takes up no room in the row.
    label->rectangle().setSize(
        {text.isEmpty() ? 0 : label->preferredWidth() + Gap, label->rectangle().size().y});
}

static Ref<Sprite> symbolOf(int weaponId) {
    return AssetsManager::Instance()->GetImageSymbolWeaponById(weaponId);
}

void UIBattleActivityItem::SetInfo(Text shooter, int weaponId, Text victim, DamageSlot damageSlot) {
    shooterText->setColor(shooter == player().AccountName ? Color{0, 1, 0, 1} : Color{1, 1, 1, 1});
    bool inTheHead = damageSlot == DamageSlot::Head || damageSlot == DamageSlot::WallHead;
    SetInfo2({.shooter = shooter, .weaopnId = weaponId, .victim = victim, .isHeadShot = inTheHead}, nullptr);
}

void UIBattleActivityItem::SetInfo2(const BattleActivity& activity, Ref<Sprite> weaponSprite) {
    fit(shooterText, activity.shooter);
    fit(victimText, activity.victim);
    victimObj->setActive(!activity.victim.isEmpty());
    // A weapon id of 0 stands for no weapon and hides the image.
    SetActive(weaponImage, activity.weaopnId != 0);
    if (weaponImage && activity.weaopnId != 0)
        weaponImage->setPicture(weaponSprite ? weaponSprite : symbolOf(activity.weaopnId));
    SetActive(killImage, activity.isHeadShot);
    // In other modes both images keep the state they have.
    if (player().ModeType == ModeType::TeamDeathMatchPVP) {
        SetActive(deadImage, activity.isDead);
        SetActive(dbnoImage, !activity.isDead);
    }
    fit(distanceText, activity.distance != 0 ? Format("{0}m ", activity.distance) : Text(""));
    // Has to come last, as it adds up the sizes and active states set above.
    SetWidth();
}

void UIBattleActivityItem::SetWidth() {
    auto& row = *Rectangle::of(*object());
    // Starts with 10 units of padding: active parts of 62, 30 and 82 give a row of 184.
    float width = 10;
    for (auto& part : object()->children())
        if (part->isSelfActive()) width += Rectangle::of(*part)->size().x;
    row.setSize({width, row.size().y});
}

// ---- the feed

void UIBattleActivity::onCreated() {
    // The score is not part of this component, so one left by an earlier battle would otherwise
    // still be there.
    LastKill::KillScore = 0;
    if (auto sound = SoundManager::Instance()) myAudio->group = sound->soundMixerMaster;
    Init();
}

void UIBattleActivity::onActivated() { ShowMyKill(false); }

void UIBattleActivity::Init() {
    for (int row = 0; row < rowCount; ++row) instantiate(activityItem, feed.get())->setActive(false);
}

// ---- the player's own kill

void UIBattleActivity::ShowMyKill(bool showing) {
    for (auto& image : {imageKill, bg1, bg2}) image->setEnabled(showing);
    for (auto& label : {distanceKill, enemyKilled, killScore}) label->setEnabled(showing);
    // Stops the sound even when showing, so play() has to follow this call.
    myAudio->stop();
}

void UIBattleActivity::ShowMyKill(const BattleActivity& activity) {
    if (activity.shooter != LocalPlayerLabel()) return;
    ShowMyKill(false);
    // Two routines at once would write to the same labels, and the older would hide the newer
    // kill.
    stopRoutine(showMyKill_);
    showMyKill_ = startRoutine(WaitAndHideMyKill(activity.victim, activity.distance));
}

void UIBattleActivity::OnKillMarkShow() {
    ShowMyKill(false);
    // Lowers the flag, so the next kill waits until its own score is released.
    LastKill::CanShowKillScore = false;
}

Routine UIBattleActivity::WaitAndHideMyKill(Text enemy, int distance) {
    constexpr float Tick = 0.1f;
    auto scored = until([] { return LastKill::CanShowKillScore; });
    co_await scored;
    co_await nextFrame();
    enemyKilled->setText(enemy);
    distanceKill->setText(Format("{0}m", distance));
    // The flag is checked again after the frame in between, as it may have been lowered meanwhile.
    co_await scored;
    ShowMyKill(true);
    myAudio->play();
    // With a killScoreTime of 1 there are ten ticks: a score of 100 rises by 10. A score of 105
    // also rises by 10 and needs an eleventh, shorter step. A score of 5 would give a step of 0,
    // hence the minimum of 1.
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
