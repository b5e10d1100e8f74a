/*
 * Shows that a boss has fallen and what it gave. The two banner types turn the boss's flags into
 * an index and start a static routine on TimeManager, which waits for the bullet camera and for an
 * earlier banner before it shows its own. The reward type puts lists of rewards into a queue,
 * which a single routine plays one after the other, each ending with the flight of the gift.
 */
#include "battle/results/BossBanners.h"
#include "assets/AssetsManager.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/session/BotManager.h"
#include "battle/session/CameraManager.h"
#include "config/model/EnemyStats.h"
#include "config/rules/Find.h"
#include "engine/motion/Tween.h"
#include "framework/dispatch/TimeManager.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(UIKillBoss);
REGISTER_COMPONENT(UIKillBossEffect);
REGISTER_COMPONENT(UIKillBossReward);

constexpr float BannerSeconds = 4;

// The position is the kind's index into the lists of icons, banners and weapon images, so a change
// of order here must be made there too. It also ranks the flags: an enemy with both IsBoss and
// IsBigBoss counts as 0, the main boss.
static const std::pair<bool EnemyStats::*, const char*> kinds[] = {
    {&EnemyStats::IsBoss, "Main Boss"},
    {&EnemyStats::IsSubBoss, "Sub Boss"},
    {&EnemyStats::IsBigBoss, "Big Boss"},
    {&EnemyStats::IsOccultBoss, "Occult Boss"},
    {&EnemyStats::IsAssassinBoss, "Assassin Boss"},
    {&EnemyStats::IsSpecialBoss, "Special Boss"},
    {&EnemyStats::IsUncannyBoss, "Uncanny Boss"}};

// -1: no boss
static int kindOf(const Ref<EnemyStats>& enemy) {
    for (int i = 0; enemy && i < int(std::size(kinds)); ++i)
        if ((*enemy).*kinds[i].first) return i;
    return -1;
}

// Goes on at once when there is no camera manager or it is disabled, so nothing hangs where no
// bullet is followed.
static ConditionWait bulletHasArrived() {
    return until([] {
        auto cameras = CameraManager::Instance();
        return !cameras || !cameras->isEnabled() || cameras->HitTarget;
    });
}

// Read when the banner shows, not when the boss dies: a weapon changed during the wait is the one
// pictured.
static Ref<Sprite> weaponInHand() {
    return AssetsManager::Instance()->GetImageSymbolWeaponById(player().GetCurrentWeaponId());
}

// ---- banners. Hidden, they cannot run routines themselves.

void UIKillBoss::onCreated() {
    // The bots are searched for from the root, as they are not below this banner. The listener
    // stays connected while the banner is hidden, which is how a boss's death can bring it back.
    if (auto bots = object()->root()->getBelow<BotManager>(true))
        bots->SocketO_BossDie->AddListener({this, &UIKillBoss::OnBossDie});
    object()->setActive(false);
}

void UIKillBoss::OnBossDie(Ref<EnemyStats> boss) {
    if (int kind = kindOf(boss); kind >= 0) TimeManager::StartCoroutine(Show(Ref(this), kind));
}

// Static and holding a Ref, because the banner may be destroyed during any of the waits; it is
// tested again after them before use.
Routine UIKillBoss::Show(Ref<UIKillBoss> banner, int kind) {
    co_await bulletHasArrived();
    // The banner's own active flag serves as the lock: a second boss waits here until the first
    // one's four seconds are over.
    co_await until([&] { return !banner || !banner->object()->isSelfActive(); });
    if (!banner) co_return;
    banner->iconWeaponImg->setPicture(weaponInHand());
    for (auto& name : banner->nameBossTxt) name->setText(kinds[kind].second);
    for (auto& icon : banner->iconBossImg) icon->setPicture(at(banner->iconBossSource, kind));
    banner->object()->setActive(true);
    co_await seconds(BannerSeconds);
    if (banner) banner->object()->setActive(false);
}

void UIKillBossEffect::OnBossDie(Ref<EnemyStats> boss) {
    if (int kind = kindOf(boss); kind >= 0) TimeManager::StartCoroutine(Show(Ref(this), kind));
}

Routine UIKillBossEffect::Show(Ref<UIKillBossEffect> banners, int kind) {
    co_await bulletHasArrived();
    co_await until([&] { return !banners || !banners->isBusy_; });
    // Taken before the next wait, so that another routine cannot pass the test above during the
    // second that follows. The flag is needed because each kind has an object of its own, and no
    // single one tells whether a banner is up.
    if (banners) banners->isBusy_ = true;
    co_await seconds(1);
    if (!banners) co_return;
    banners->iconWeaponImgs[kind]->setPicture(weaponInHand());
    banners->bossObjs[kind]->setActive(true);
    co_await seconds(BannerSeconds);
    if (!banners) co_return;
    banners->bossObjs[kind]->setActive(false);
    banners->isBusy_ = false;
}

// ---- rewards

void UIKillBossReward::onFirstFrame() {
    SocketO_PickupCash->Register({this, &UIKillBossReward::PickupCash});
    if (auto loot = BoosterDropManager::Instance())
        loot->KillBossReward->AddListener({this, &UIKillBossReward::OnKillBossReward});
}

void UIKillBossReward::OnKillBossReward(Vec3, List<Ref<RewardItem>> rewards, float scale) {
    // Empty lists are kept out, as each entry of the queue costs the full waits and a flight of
    // the gift.
    if (count(rewards)) Queue(TMK_Helper::GetRewardScale(rewards, scale));
}

void UIKillBossReward::PickupCash(Vec3, int amount) {
    Queue({make<RewardItem>(RewardType::Currency, int(CurrencyId::Cash), amount, amount)});
}

void UIKillBossReward::Queue(List<Ref<RewardItem>> rewards) {
    // Rewards that come while this component is not running are dropped from the display, not kept
    // for later.
    if (!isRunning()) return;
    queue_.push_back(std::move(rewards));
    if (!playing_) playing_ = startRoutine(ShowQueued());
}

Routine UIKillBossReward::ShowQueued() {
    // An entry leaves the queue only after it has been shown. Rewards added meanwhile go to the
    // back, and this same loop reaches them.
    for (; !queue_.empty(); queue_.pop_front()) {
        co_await bulletHasArrived();
        co_await seconds(3);
        SocketO_HideWarning->Publish();
        auto rewards = queue_.front();
        int cells = std::min(rewards.size(), itemRewards.size());
        for (int i = 0; i < cells; ++i) {
            itemRewards[i]->SetItem(rewards[i]);
            if (auto sound = itemRewards[i]->object()->get<C_ItemRewardSound>()) sound->SetItem(rewards[i]);
            itemRewards[i]->SetActive(true);
            co_await seconds(0.5f);
        }
        // Runs beside the hiding of the cells. With the default times, counted from here, the
        // cells go at 2 seconds, when the gift appears; it starts to fly at 3 and lands at 4.
        // Waiting for its end keeps the next entry from moving the same object in mid-flight.
        RoutineHandle gift = startRoutine(FlyGift());
        co_await seconds(timeHideReward);
        for (auto& cell : itemRewards) cell->SetActive(false);
        co_await ended(gift);
    }
}

Routine UIKillBossReward::FlyGift() {
    co_await seconds(timeShowFly);
    // The last flight has left the object at the bag, so it is put back to its start before it
    // shows.
    Effect_Item_Fly->setLocalPosition(endGiftPoint->localPosition());
    Effect_Item_Fly->setActive(true);
    co_await seconds(timeWaitFly);
    Tween::localPosition(*Effect_Item_Fly, endBagPoint->localPosition(), timeFly).ease(Ease::InBack);
    // The tween is not awaited itself; this waits for the same time, so that the gift is hidden on
    // arrival.
    co_await seconds(timeFly);
    Effect_Item_Fly->setActive(false);
    if (bagAnimator) bagAnimator->restart();
}

}
