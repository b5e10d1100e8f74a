/*
 * Shows a unit's health above it after a hit, either in segments with a trail or as one plain bar.
 * Both kinds find their unit when created and listen to its health changes while active, but not
 * for a boss. Each change redraws the bar and restarts the routine that hides it, unless the unit
 * is low enough for the bar to stay. A plate shared by both turns the bar to the camera.
 */
#include "battle/enemies/shared/HealthBars.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "core/RecordTables.h"
#include "engine/scene/World.h"

namespace game {

RECORDS(healthBarRecords, HealBarValue);
REGISTER_COMPONENT(HealthBarController);
REGISTER_COMPONENT(EnemyHealthBar);

namespace {

constexpr float Shown = 3;  // real seconds after a hit

// A unit without stats counts as no boss, so it gets the bar above it.
bool HasBarOnScreen(const Ref<EnemyStats>& stats) { return stats && (stats->IsSpecialBoss || stats->IsBoss); }

float WidthOf(const Renderer& bar) { return bar.object()->localScale().x; }
void SetWidth(const Renderer& bar, float width) { bar.object()->setLocalScale({width, 1.3f, 1}); }

}

// ---- before the camera

void BarPlate::Face() {
    if (!root_->isActive()) return;
    if (!camera_) camera_ = Camera::main();
    if (!camera_) return;
    const Vec3 away = normalized(root_->position() - camera_->object()->position());
    // Up comes from the camera's right axis, not the world's up, so the bar stays level on the
    // screen even when the camera looks steeply down.
    root_->setRotation(lookRotation(away, cross(away, camera_->object()->right())));
}

// ---- in segments

void HealthBarController::onCreated() {
    if (!botNet) botNet = object()->getAbove<BotNetwork>();
    // SetCurrentHP indexes this list without a check, so it must hold at least one segment.
    if (!numberHealthBar || numberHealthBar.isEmpty()) numberHealthBar = {HealBarValue()};
    notiBar->setColor(notiColor);
    healthBarTrans->setActive(false);
    plate_ = BarPlate(healthBarTrans);
}

// Full health is what the unit has after the wait, not what its record says, and 100 if that is 0.
// The listeners come last, so a hit during the wait shows no bar.
Routine HealthBarController::Init() {
    co_await seconds(0.15f);
    auto stats = botNet->Stats();
    if (stats) {
        maxHp = botNet->Health != 0 ? float(botNet->Health) : 100;
        lowHp = std::trunc(maxHp * stats->lowHealthPercent);
    }
    SetCurrentHP(maxHp);
    SetWidth(*notiBar, FullWidth);
    botNet->IsDead->AddListener({this, &HealthBarController::OnBotDead});
    if (!HasBarOnScreen(stats))
        botNet->SocketO_HealthChanged->AddListener({this, &HealthBarController::OnHealthChanged});
}

void HealthBarController::onDeactivated() {
    if (botNet) {
        botNet->IsDead->RemoveListener({this, &HealthBarController::OnBotDead});
        botNet->SocketO_HealthChanged->RemoveListener({this, &HealthBarController::OnHealthChanged});
    }
    // This also ends an Init that is still waiting, which would otherwise add its listeners after
    // they were removed here.
    stopRoutines();
    if (healthBarTrans) healthBarTrans->setActive(false);
}

void HealthBarController::OnHealthChanged(int currentHealth) {
    // A new hit starts the three seconds afresh; the old routine would hide the bar too early.
    stopRoutine(hiding_);
    healthBarTrans->setActive(currentHealth >= 0);
    if (currentHealth < 0) return;
    SetCurrentHP(float(currentHealth));
    bool stays = showHPBarOnHPLow && float(currentHealth) < lowHp && currentHealth > 0;
    if (!stays && isRunning()) hiding_ = startRoutine(HidenHealthBar());
}

Routine HealthBarController::HidenHealthBar() {
    co_await realSeconds(Shown);
    healthBarTrans->setActive(false);
}

// Weights need not add up to 100. With weights 100 and 300 and 200 health, the segments hold 50
// and 150. At 80 health the loop passes the first, so the second is drawn (80 - 50) / 150 full,
// 2.6 of 13 wide, over the colour of the first. The last segment takes whatever is left.
void HealthBarController::SetCurrentHP(float currentHP) {
    float weights = 0, below = 0;
    for (auto& segment : numberHealthBar) weights += segment.ratioOfHP;
    auto sizeOf = [&](int i) { return maxHp * numberHealthBar[i].ratioOfHP / weights; };
    int now = 0;
    while (now + 1 < numberHealthBar.size() && below + sizeOf(now) <= currentHP) below += sizeOf(now++);

    SetWidth(*nextBar, FullWidth);
    nextBar->setColor(now == 0 ? bGColor : numberHealthBar[now - 1].barColor);
    SetWidth(*curentBar, clamp01((currentHP - below) / sizeOf(now)) * FullWidth);
    curentBar->setColor(numberHealthBar[now].barColor);
    // One renderer serves all segments, so the trail's old width means nothing in a new one. It is
    // held full for two frames and shrinks from there.
    if (std::exchange(segment_, now) != now) framesHeld_ = 2;
}

void HealthBarController::SetNotiBar() {
    // The trail never gets narrower than the bar, so healing pulls it up at once. At a speed of 20
    // a full trail is gone in 0.65 seconds.
    float width = std::max(WidthOf(*notiBar) - notiSpeed * world().frameTime(), WidthOf(*curentBar));
    if (framesHeld_ > 0) --framesHeld_, width = FullWidth;
    if (width != WidthOf(*notiBar)) SetWidth(*notiBar, width);
}

void HealthBarController::onFrame() {
    SetNotiBar();
    plate_.Face();
}

// ---- plain

void EnemyHealthBar::onCreated() {
    if (!bot) bot = object()->getAbove<BotNetwork>();
    bar->setActive(false);
    plate_ = BarPlate(bar);
}

void EnemyHealthBar::onActivated() {
    auto stats = bot->Stats();
    if (stats) {
        maxHealth_ = stats->health != 0 ? stats->health : 100;
        // The cast cuts off the fraction: 0.25 of 250 gives 62. A hit down to 62 can keep the bar
        // up, one down to 63 lets it go.
        lowHealth_ = int(stats->lowHealthPercent * float(maxHealth_));
    }
    if (!HasBarOnScreen(stats))
        bot->SocketO_HealthChanged->AddListener({this, &EnemyHealthBar::OnHealthChanged});
}

void EnemyHealthBar::onDeactivated() {
    if (bot) bot->SocketO_HealthChanged->RemoveListener({this, &EnemyHealthBar::OnHealthChanged});
    if (bar) bar->setActive(false);
}

void EnemyHealthBar::onLateFrame() { plate_.Face(); }

void EnemyHealthBar::OnHealthChanged(int currentHealth) {
    // A unit at full health or dead shows no bar, so healing to the full hides it at once.
    bool isHurt = currentHealth > 0 && currentHealth < maxHealth_;
    bar->setActive(isHurt);
    fill->setLocalScale({clamp01(float(currentHealth) / float(maxHealth_)), 1, 1});
    stopRoutines();
    if (isHurt && isRunning() && (currentHealth > lowHealth_ || !ShowHealBarOnLowHeal))
        startRoutine(HideHealthBarAsync());
}

Routine EnemyHealthBar::HideHealthBarAsync() {
    co_await realSeconds(Shown);
    bar->setActive(false);
}

}
