/*
 * Turns hits into feedback on the screen: numbers that pop out or drift, a mark for a bullet's
 * drop, and a way out of the bullet camera. The components register handlers or link themselves to
 * the cameras, and messages then drive them. Both kinds of numbers use a fixed set of labels in
 * turn, so a burst of hits overwrites the oldest number instead of creating objects. World
 * positions become screen positions through the main camera, and a hit is dropped while there is
 * none.
 */
#include "battle/hud/HitFeedback.h"
#include "battle/hud/Panel.h"
#include "battle/session/CameraManager.h"
#include "core/RecordTables.h"
#include "engine/math/Chance.h"
#include "engine/sound/SoundSource.h"
#include "engine/view/Camera.h"
#include "state/queries/Features.h"

namespace game {

RECORDS(hitRecords, TextForm);
REGISTER_COMPONENT(UIHPDrop);
REGISTER_COMPONENT(UIDamageRender);
REGISTER_COMPONENT(UIBulletDropHit, OPERATION(PlaySoundHit));
REGISTER_COMPONENT(UIBulletTrail);

void TextForm::Show(int damage, float degrees) const {
    // The text turns back by the angle of its pivot: with 30 degrees the pivot gets 30 and the
    // text -30, which leaves the digits level.
    RectPivot->object()->setLocalEulerAngles({0, 0, degrees});
    RectTextHP->object()->setLocalEulerAngles({0, 0, -degrees});
    TextHP->setText(ToText(damage));
    RectPivotAnimator->setTrigger("show");
}

// ---- numbers that pop out

void UIHPDrop::onActivated() {
    // The handler is registered at activation but the pool is built in the first frame, so a hit
    // between the two finds it empty and is dropped.
    if (ConfigDataHelper::UseUIHPDrop()) SocketO_DamageRender->Register({this, &UIHPDrop::ShowHPDrop});
}

void UIHPDrop::onDeactivated() {
    SocketO_DamageRender->UnRegister();
    Clear();
}

void UIHPDrop::onFirstFrame() {
    if (!ConfigDataHelper::UseUIHPDrop()) return;
    for (int i = 0; i < PoolSize; ++i) {
        auto number = instantiate(TextGOForm, object());
        number->setActive(true);
        auto& form = pool_.emplace_back();
        form.RectPivot = number->get<Rectangle>();
        form.RectPivotAnimator = number->get<Animator>();
        form.TextHP = number->getBelow<Label>(true);
        form.RectTextHP = form.TextHP->object()->get<Rectangle>();
        // With both anchors in the lower left corner a position is counted from there, which is
        // what ShowHPDrop needs when it multiplies view coordinates by the panel's size.
        form.RectPivot->setAnchors({0, 0}, {0, 0});
    }
    Clear();
}

void UIHPDrop::Clear() {
    for (auto& number : pool_) Write(number.TextHP, "");
}

void UIHPDrop::ShowHPDrop(Ref<SceneObject> target, int HP, bool isAOEDamage) {
    auto camera = Camera::main();
    if (HP == TextForm::Unshown || !camera || !target || pool_.empty()) return;
    HP = std::max(HP, 1);
    // The count goes up before it is used: with 20 numbers the first hit takes slot 1, the
    // twentieth slot 0, and the twenty-first slot 1 again.
    auto& number = pool_[++count_ % pool_.size()];
    number.TextHP->setColor(ColorOf(HP));
    number.Show(HP, float(lookRandom().range(MinAngle, MaxAngle)));
    const Vec2 screen = Rectangle::of(*object())->size();
    auto scatter = [] { return 5 * float(lookRandom().range(-10, 11)); };
    // A blast puts the number over its target. A plain hit puts it in the middle of the panel,
    // moved by a multiple of 5 on each axis so that quick hits spread out.
    number.RectPivot->setAnchoredPosition(isAOEDamage ? Vec2(camera->toView(target->position())) * screen
                                                      : screen * 0.5f + Vec2{scatter(), scatter()});
    const float distance = glm::distance(camera->object()->position(), target->position());
    number.RectPivot->object()->setLocalScale(Vec3(SizeAt(distance)));
}

Color UIHPDrop::ColorOf(int damage) const {
    // A threshold belongs to the higher band: with the defaults 49 is low, 50 and 89 are average,
    // and 90 is high.
    return damage < AverageDamageThreshold ? LowDamageColor
           : damage < HighDamageThreshold  ? AverageDamageColor
                                           : HighDamageColor;
}

float UIHPDrop::SizeAt(float distance) const {
    if (distance > MaxDistanceToScale) return MinSize;
    if (distance < MinDistanceToScale) return MaxSize;
    return glm::mix(MaxSize, MinSize, clamp01(distance / (MaxDistanceToScale - MinDistanceToScale)));
}

// ---- numbers that drift

void UIDamageRender::onCreated() {
    SocketO_DamageRender->Register({this, &UIDamageRender::OnCall_Damage});
    drifts_.resize(size_t(DamageRenderers.size()));
    for (auto& label : DamageRenderers) {
        label->setOpacity(0);
        label->rectangle().setAnchors({0, 0}, {0, 0});
    }
}

void UIDamageRender::OnCall_Damage(Ref<SceneObject> target, float damage) {
    auto camera = Camera::main();
    if (!camera || !isRunning()) return;
    int index = ++renderIndex_ % DamageRenderers.size();
    auto& label = *DamageRenderers[index];
    label.setColor(textColor);
    label.setOpacity(1);
    label.setText(ToText(std::max(damage, 1.f)));
    label.rectangle().setAnchoredPosition(Vec2(camera->toView(target->position() + 1.5f * Up)) *
                                          canvasDamage->size());
    drifts_[size_t(index)] = lookRandom().range(randomDirection.x, randomDirection.y);
}

void UIDamageRender::onFrame() {
    for (int i = 0; i < DamageRenderers.size(); ++i) {
        auto& label = *DamageRenderers[i];
        // Opacity doubles as the clock: a label at 0 has finished and is skipped until
        // OnCall_Damage sets it to 1 again.
        if (label.opacity() <= 0) continue;
        label.setOpacity(std::max(label.opacity() - world().frameTime() * fadeSpeed, 0.f));
        // The label's age is what it has lost in opacity: at 0.75 the curve is read at 0.25. The
        // step is not scaled by the frame time.
        Vec2 step = Vec2(drifts_[size_t(i)], 1) * velocityOverLifetime.at(1 - label.opacity());
        label.rectangle().setAnchoredPosition(label.rectangle().anchoredPosition() + step);
    }
}

// ---- the mark of a falling bullet

void UIBulletDropHit::onCreated() {
    SocketO_BulletDropHit->Register({this, &UIBulletDropHit::OnBulletDropHit});
}

void UIBulletDropHit::OnBulletDropHit(Vec3 point) {
    auto camera = Camera::main();
    if (camera && IsInView(camera->toView(point))) bulletDropHitAnimator->setTrigger("hit");
}

void UIBulletDropHit::PlaySoundHit() {
    if (myAudio && myClips) myAudio->playOnce(myClips[lookRandom().range(0, myClips.size())]);
}

// ---- the bullet camera

void UIBulletTrail::onFirstFrame() {
    skipButton->onClick.add({this, &UIBulletTrail::SkipClicked});
    auto cameras = CameraManager::Instance();
    if (!cameras) return;
    links_.Add(cameras->SocketO_EnableBothCam, {this, &UIBulletTrail::OnActionCameraEnable});
    links_.Add(cameras->SocketO_HideUI, {this, &UIBulletTrail::OnHideUI});
}

// Without this the cameras' sockets would keep handlers that point to a destroyed component.
void UIBulletTrail::onDestroyed() { links_.Undo(); }

void UIBulletTrail::OnActionCameraEnable(bool on) {
    SetActive(skipButton, on);
    OnHideUI(on);
}

void UIBulletTrail::OnHideUI(bool hide) {
    for (auto& group : {uiLeaderBoard, uiControl, uiDunecrest}) ShowGroup(group, !hide);
}

void UIBulletTrail::SkipClicked() {
    if (auto cameras = CameraManager::Instance()) cameras->Enable(false);
}

}
