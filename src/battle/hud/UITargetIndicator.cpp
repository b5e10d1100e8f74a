/*
 * A single marker is bound to a target, kept at its place on the screen each late frame, and
 * released when the target is gone or its countdown ends. Both forms of SetTargetIndicatorData go
 * through Follow, which resets what the last use left behind. use_ goes up at each binding and
 * release, so a delayed step can tell that the marker has moved on. A null objectToFollow marks it
 * as free for UITarget.
 */
#include "battle/hud/UITargetIndicator.h"
#include "battle/gauges/UIItemLoading.h"
#include "battle/hud/Panel.h"
#include "battle/score/UILeaderboard.h"
#include "battle/session/BotNetwork.h"
#include "config/model/Common.h"
#include "config/model/Damage.h"
#include "config/model/EnemyStats.h"
#include "config/model/Skills.h"
#include "engine/view/Camera.h"

namespace game {

REGISTER_COMPONENT(UITargetIndicator);

static Vec2 correctionOf(const EnemyStats& stats, Vec2 otherwise) {
    auto own = stats.KillAttribute ? stats.KillAttribute->Correction : nullptr;
    return own ? Vec2(own->x, own->y) : otherwise;
}

// Gives the record of a unit; null for other objects.
Ref<EnemyStats> UITargetIndicator::Follow(const Ref<SceneObject>& target, const Ref<Sprite>& sprite) {
    ++use_;
    bot_ = target->get<BotNetwork>();
    auto stats = bot_ ? bot_->Stats() : nullptr;
    objectToFollow = stats && bot_->legal ? bot_->legal : target;
    correction_ = positionCorrection;
    // Friends get the plain icon, just like objects that are no units.
    SetBotIcon(stats && !stats->IsFriend ? stats : nullptr);
    myImage->setEnabled(!sprite);
    childObj->setActive(false);  // until it has its place
    if (UITakeSkillInfo && sprite) UITakeSkillInfo->SetSource(sprite);
    if (UITakeSkillInfo) SetActive(UITakeSkillInfo, bool(sprite));
    return stats;
}

void UITargetIndicator::SetTargetIndicatorData(Ref<SceneObject> target, Ref<Sprite> sprite, float time) {
    auto stats = Follow(target, sprite);
    if (stats) correction_ = correctionOf(*stats, {0, 2});
    // Time counts only together with a sprite; without one the marker stays until something
    // releases it.
    auto show = [self = Ref<UITargetIndicator>(this), use = use_, counted = sprite ? time : 0] {
        // During the wait for a boss the marker may have been released or given to another target;
        // use_ then differs and nothing is shown.
        if (!self || self->use_ != use) return;
        self->object()->setActive(true);
        if (counted > 0) self->CountDown(counted);
    };
    if (!stats || !stats->IsABoss() || stats->IsStaticObject()) return show();
    // The marker is inactive until show runs, so the wait is left to a shared runner.
    SharedRunner().startRoutine(
        After(stats->IsOccultBoss ? 1 : 3, show));  // the boss makes its entrance first
}

void UITargetIndicator::SetTargetIndicatorData(Ref<SceneObject> target, Ref<Sprite> sprite,
                                               Ref<SkillPoison> poison) {
    auto stats = Follow(target, sprite);
    // Units that are no bosses keep positionCorrection here, unlike in the form with a time.
    if (stats && stats->IsABoss())
        correction_ = stats->IsFriend ? Vec2(0, 2) : correctionOf(*stats, {0, 5.5f});
    // Has to come first, as CountDown does nothing on an inactive object.
    object()->setActive(true);
    if (!sprite || !UITakeSkillInfo) return;
    CountDown(poison->Time);
    startRoutine(TakePoison(poison));
}

void UITargetIndicator::SetBotIcon(const Ref<EnemyStats>& enemy) {
    // The first match wins, so a unit flagged both as boss and as occult boss gets the Boss icon.
    // The result indexes mySource.
    Icon icon = !enemy                                      ? Plain
                : enemy->IsBoss && !enemy->IsStaticObject() ? Boss
                : enemy->IsSubBoss                          ? SubBoss
                : enemy->IsOccultBoss                       ? OccultBoss
                                                            : Enemy;
    myImage->setPicture(mySource[icon]);
    // Scale and position are set for the other icons too, because a reused marker may come from an
    // occult boss.
    myImage->object()->setLocalScale(Vec3(icon == OccultBoss ? 2 : 1));
    myImage->rectangle().setAnchoredPosition({0, icon == OccultBoss ? 45 : 0});
}

void UITargetIndicator::SetIcon(Ref<Sprite> icon) {
    // No offset: the icon sits on the very position of the target.
    correction_ = {0, 0};
    myImage->setPicture(std::move(icon));
    myImage->setEnabled(true);
}

void UITargetIndicator::CountDown(float time) {
    if (UITakeSkillInfo && object()->isActive())
        startRoutine(UITakeSkillInfo->CoolingDown(time, {this, &UITargetIndicator::Release}, ""));
}

Routine UITargetIndicator::TakePoison(Ref<SkillPoison> poison) {
    // One drop after each second: a Time of 3 shows three.
    for (int i = 0; float(i) < poison->Time; ++i) {
        co_await seconds(1);
        ShowHPDrop(poison->Health);
    }
}

void UITargetIndicator::ShowHPDrop(int HP) {
    if (HP >= 0 && HP != TextForm::Unshown) HPDrop.Show(HP, 0);
}

void UITargetIndicator::Release() {
    // Makes a show that is still waiting for a boss come to nothing.
    ++use_;
    objectToFollow = nullptr;
    bot_ = nullptr;
    isKiller_ = false;
    object()->setActive(false);
}

bool UITargetIndicator::IsMyBot(int house) const { return bot_ && bot_->Profile && bot_->Id() == house; }

bool UITargetIndicator::Follows(const Ref<SceneObject>& unit) const {
    // Compares the unit of bot_, since objectToFollow may be its legal object instead.
    return objectToFollow && bot_ && bot_->object() == unit.get();
}

// ---- its label

void UITargetIndicator::ValidateIndicator() {
    auto stats = bot_ ? bot_->Stats() : nullptr;
    // Markers without a unit record, such as those of crates, are left as they are.
    if (!stats) return;
    if (bot_->Dead) return Release();
    object()->setActive(true);
    // A killer marked for good keeps its colour, and bosses show no rank.
    if (isKiller_ || stats->IsABoss()) return;
    int rank = UILeaderboard::GetPlayerRank(bot_->Id(), false);
    // Ranks start at 0: rank 0 is written as "1", while rank 3 or a negative one gives "!".
    bool leads = rank >= 0 && rank < 3;
    myText->setText(leads ? ToText(rank + 1) : Text("!"));
    myText->setFontSize(leads ? 40 : 100);
    myText->setColor(myColor);
}

void UITargetIndicator::ChangeColor(int time) {
    // A timed colour is pointless on a hidden marker, but -1 is still noted there, so that
    // isKiller_ holds when it shows again.
    if (time != -1 && !object()->isActive()) return;
    myText->setColor(KillerColor);
    if (time == -1)
        isKiller_ = true;
    else
        callLater([this] { myText->setColor(myColor); }, float(time));
}

// ---- its place

// Late, when the camera has turned.
void UITargetIndicator::onLateFrame() {
    auto camera = Camera::main();
    if (!camera) return;
    // A target exactly at the world's origin counts as having no place yet, and the marker is
    // released.
    if (!objectToFollow || !objectToFollow->isActive() || objectToFollow->position() == Vec3(0) ||
        (bot_ && bot_->Dead))
        return Release();
    RepositionTargetIndicator(*camera);
    // Shown after it was placed, so it does not flash up where its last target was. A unit that
    // cannot be found hides the child but keeps the marker.
    childObj->setActive(!bot_ || bot_->CanBeFound());
}

void UITargetIndicator::RepositionTargetIndicator(const Camera& camera) {
    Vec3 point = objectToFollow->position() + Vec3(correction_, 0), view = camera.toView(point);
    Vec2 at = glm::clamp(Vec2(view), 0.f, 1.f);
    // Behind the camera the projection is mirrored, so the marker goes to a side edge and its
    // height is flipped: (0.7, 0.2) becomes (0, 0.8).
    if (view.z < 0) at = {1 - at.x <= 0.5f ? 0 : 1, 1 - at.y};
    auto& own = *Rectangle::of(*object());
    // A margin of 1% keeps it off the border, and 0.5 is taken off to measure from the centre: 1
    // on a parent 1000 wide gives 490.
    own.setAnchoredPosition((glm::clamp(at, 0.01f, 0.99f) - 0.5f) * own.parent()->size());

    float opening = std::clamp(camera.fieldOfView, float(Config::AimSetting), float(Config::FOVSetting));
    // The scale is 1.5 at AimSetting and falls as the view opens: 30 above it gives about 0.8. The
    // clamp keeps it within the two settings.
    object()->setLocalScale(Vec3(1.5f - 2 * 0.01166f * (opening - float(Config::AimSetting))));
}

}
