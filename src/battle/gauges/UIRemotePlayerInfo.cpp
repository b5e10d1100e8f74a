/*
 * Shows a unit's tag from the messages it receives, and keeps it over the unit on the camera's
 * canvas. Aiming, warnings and deaths set flags, and Init turns these into what is visible. For a
 * friend, onFrame first picks a scale that grows with distance; onLateFrame then converts the
 * object's scale to canvas units and places the group. Health takes its own path, through
 * UpdateHealth to the bar.
 */
#include "battle/gauges/UIRemotePlayerInfo.h"
#include "battle/gauges/Decorations.h"
#include "battle/session/CameraManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Ui.h"
#include "framework/messaging/Join.h"

namespace game {

REGISTER_COMPONENT(UIRemotePlayerInfo);

void UIRemotePlayerInfo::onCreated() {
    // HandleBotFriend may have run before this, and a friend's tag then stays active.
    if (!isFriend_) object()->setActive(false);
    // Registered from creation to destruction, not by activation, because RemotePLayerDead has to
    // switch an inactive friend's tag on again.
    SocketO_DefaultHealth->Register({this, &Self::DefaultHealth});
    SocketO_HealthChange->Register({this, &Self::UpdateHealth});
    SocketO_Aim->Register({this, &Self::Aim});
    SocketO_Warning->Register({this, &Self::Warning});
    SocketO_LocalPlayerDead->Register({this, &Self::LocalPLayerDead});
    SocketO_RemotePlayerDead->Register({this, &Self::RemotePLayerDead});
    SocketO_RemotePlayerDBNO->Register({this, &Self::RemotePlayerDBNO});
}

void UIRemotePlayerInfo::onDestroyed() {
    UnRegisterAll(SocketO_DefaultHealth, SocketO_HealthChange, SocketO_Aim, SocketO_Warning,
                  SocketO_LocalPlayerDead, SocketO_RemotePlayerDead, SocketO_RemotePlayerDBNO);
}

// ---- what it shows

void UIRemotePlayerInfo::Init() {
    if (auto* ui = Ui::current()) height_ = ui->screen().y;
    Reveal(aimClick_ || isWarning_);
    Text name = SocketI_PlayerName->Get();
    playerName->setText(name ? name : "");
    attackWarningImg->object()->setActive(isWarning_);
    if (starObjs && gridLayoutGroup && object()->isActive()) startRoutine(ShowStars());
}

void UIRemotePlayerInfo::Reveal(bool shown) {
    if (auto group = infoGroup->get<OpacityGroup>())
        group->setOpacity(shown);
    else
        infoGroup->setActive(shown);
}

// The row is arranged once, and keeps its places.
Routine UIRemotePlayerInfo::ShowStars() {
    float stars = SocketI_PlayerStar->Get();
    if (stars == 0) co_return;
    gridLayoutGroup->object()->setActive(true);
    gridLayoutGroup->setEnabled(true);
    // A fraction lights one more star: 2.5 shows three, as 0, 1 and 2 all lie below it.
    for (int i = 0; i < starObjs.size(); ++i) starObjs[i]->setActive(float(i) < stars);
    // The arrangement needs a frame to place the stars before it is switched off.
    co_await nextFrame();
    gridLayoutGroup->setEnabled(false);
}

void UIRemotePlayerInfo::SetEnable(bool on) {
    setEnabled(on);
    if (auto canvas = object()->getBelow<Canvas>(true)) canvas->setEnabled(on);
}

void UIRemotePlayerInfo::HandleBotFriend(bool isFriend) {
    // A friend also counts as warned: Init then reveals the tag, and Aim returns before it can
    // hide it.
    isFriend_ = isWarning_ = isFriend;
    if (isFriend) playerName->setEnabled(false);
    Reveal(isFriend);
    object()->setActive(isFriend);
}

// ---- its size

void UIRemotePlayerInfo::onFrame() {
    if (!isFriend_) return;
    if (!camera_) camera_ = Camera::main();
    if (!camera_) return;
    float away = distance(camera_->object()->position(), object()->position());
    // Metres per pixel at this distance, times the factor. At 30 metres, 90 degrees and 1000
    // pixels that is 60 / 1000 * 0.25 = 0.015. On a canvas 1000 high onLateFrame multiplies by
    // 1000 / 60 and gets 0.25 back, so distance cancels out unless SetScale clamps.
    SetScale(2 * away * std::tan(camera_->fieldOfView / 2 * DegreesToRadians) / height_ * m_ScaleFactor);
}

// Its widgets lie on a canvas of the camera. They go where the object is seen, as large as it would be there
// if one of their units were one of its own.
void UIRemotePlayerInfo::onLateFrame() {
    auto* plate = Rectangle::of(*infoGroup);
    if (!camera_) camera_ = Camera::main();
    if (!camera_ || !plate || !plate->parent()) return;
    const float unitsPerMetre = PlaceOverScene(*plate, *camera_, object()->position());
    // A place that is not ahead answers 0, which shrinks the group to nothing.
    infoGroup->setLocalScale(Vec3(object()->localScale().y * unitsPerMetre));
}

void UIRemotePlayerInfo::SetScale(float scale) {
    object()->setLocalScale(Vec3(std::clamp(scale, m_MinScaleFactor, m_MaxScaleFactor)));
}

void UIRemotePlayerInfo::ChooseScale(bool aiming) {
    m_ScaleFactor = aiming ? m_ZoomScaleFactor : m_NormalScaleFactor;
    if (!isHideThis) SetScale(m_ScaleFactor);
}

// ---- what happens

void UIRemotePlayerInfo::Aim(bool on) {
    ChooseScale(on);
    if (isFriend_ || isWarning_) return;
    aimClick_ = on;
    Init();
    if (on != isHideThis) SetEnable(on);
}

void UIRemotePlayerInfo::Warning(bool on) {
    ChooseScale(aimClick_);
    isWarning_ = on;
    Init();
}

void UIRemotePlayerInfo::LocalPLayerDead(bool isDead) {
    // Shares the aiming flag, so the tag is revealed as if aimed at; the scale is left until the
    // next Warning picks it from this flag.
    aimClick_ = isDead;
    Init();
}

void UIRemotePlayerInfo::RemotePLayerDead(bool isDead) {
    // Goes first: it returns the scale to normal for friends too, before the check below.
    Aim(false);
    if (!isFriend_) return;
    // A unit that is used again is told that it is not dead.
    Reveal(!isDead);
    object()->setActive(!isDead);
}

void UIRemotePlayerInfo::RemotePlayerDBNO(bool isDown) {
    if (!isFriend_) return;
    playerAvatar->object()->setActive(isDown);
    playerHeath->setColor(isDown ? Color(1, 0, 0, 1) : Color(0, 1, 0, 1));
}

// ---- health

void UIRemotePlayerInfo::DefaultHealth(int health) {
    // The maximum only grows, from 100 by default: a unit with 80 starts at 0.8 of the bar, one
    // with 250 at full.
    maxHealth = std::max(maxHealth, float(health));
    UpdateHealth(health);
}

void UIRemotePlayerInfo::UpdateHealth(int health) {
    float share = float(health) / maxHealth;
    // Only a fall below 1 waits, and only on an active object; other changes show at once.
    if (object()->isActive() && health < 1 && isDelayUpdateHealth)
        startRoutine(DelayUpdateHealth(share));
    else
        SetBar(share);
}

Routine UIRemotePlayerInfo::DelayUpdateHealth(float share) {
    co_await until(&CameraManager::MayShowDeath);
    SetBar(share);
}

void UIRemotePlayerInfo::SetBar(float share) {
    // Health below zero or above the maximum is caught here, since the share arrives unclamped.
    playerHeath->object()->setLocalScale({std::clamp(share, xMin, xMax), xMax, xMax});
}

}
