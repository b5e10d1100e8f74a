/*
 * Collects items and runs the timed effects they bring. A shot arrives through CheckPickup and the
 * loot manager's message through OnAutoPickup; both end in Collect, which picks a handler by tag.
 * The handlers put the object away, settle its worth, show a medal and publish the gain. Tickets,
 * boosters and ammo from the loot manager skip Collect and go straight to their sockets. Thermal
 * time and the rocket effect are kept here too, the latter counted down in onFrame.
 */
#include "battle/player/PlayerShooter.h"
#include "battle/loot/BoosterDropManager.h"
#include "battle/loot/ObjectPool_Pickup.h"
#include "battle/player/RemotePlayer.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIBattleMedalManager.h"
#include "battle/session/InfoExtensions.h"
#include "config/model/Common.h"
#include "config/model/Modes.h"
#include "engine/math/Chance.h"
#include "engine/scene/World.h"
#include "engine/view/Camera.h"
#include "services/EventName.h"
#include "services/SoundManager.h"
#include "services/StonepikeAnalytics.h"
#include "state/Config.h"
#include "state/queries/Modes.h"

// What the player collects, by shooting it or from the loot manager; thermal vision; the rockets' effect.
namespace game {

namespace {

// Puts it away. Answers what it is worth: `value`, or without one its own.
int take(Ref<SceneObject> pickup, int value) {
    if (!pickup) return value;
    // A value of 0 means that the caller names none. CustomValue is read before the object goes
    // back to the pool, where it may be reused. Without an object, the value comes back unchanged,
    // 0 included.
    if (auto item = pickup->get<ObjectPool_Pickup>(); item && value == 0) value = item->CustomValue;
    ObjectPool::Instance()->PushToPool(pickup);
    return value;
}

void announce(MedalType medal, int score, int cash = 0) {
    if (auto medals = UIBattleMedalManager::Instance()) medals->ShowMedal(medal, true, 0, score, cash);
    if (Config::PlayerStats) Config::PlayerStats->AddShotTarget(true);
}

void HandlePickupHP(Ref<SceneObject> pickup, bool bigHP, int value) {
    auto ofFullHealth = [](int percent) { return int(float(percent) / 100 * InfoExtensions::maxHealth); };
    auto config = ConfigDataHelper::GetPVEConfig();
    int amount;
    // A worth other than 0 is a percentage of full health: 25 with a maxHealth of 200 heals 50.
    // Without it the percentage is drawn from the config, and without a config range the amount is
    // drawn directly in health points.
    if (const int percent = take(std::move(pickup), value))
        amount = ofFullHealth(percent);
    else if (auto drawn = config ? config->DunecrestHPDrop : nullptr)
        amount = ofFullHealth(random().range(drawn->Min, drawn->Max));
    else
        amount = bigHP ? random().range(50, 60) : random().range(20, 30);
    announce(MedalType::PickHealthKit, amount);
    // A dead player still gets the medal and the object is still put away, but no health is added,
    // so a kit does not revive.
    if (!InfoExtensions::IsDead()) InfoExtensions::HealthRegen(float(amount));
}

// Those with a warhead add none: for a while the player's own are such.
void HandlePickupRocket(Ref<SceneObject> pickup, int value, TED_VoidMessage<int>& message) {
    value = take(std::move(pickup), value);
    // By now the object is already back in the pool; a worthless one vanishes without medal or
    // message.
    if (value == 0) return;
    announce(MedalType::PickupRocket, value);
    message.Publish(value);
}

void HandlePickItemInTut(const Ref<SceneObject>& pickup, int direction) {
    if (pickup) pickup->setActive(false);
    if (auto medals = UIBattleMedalManager::Instance()) medals->SOcketO_PickupItemInTut->Publish(direction);
}

}

// Call it with true and later with false, so that each handler added is removed again. Removal
// names the same object and method as adding did. Without a loot manager only the player's own
// rocket sockets are handled.
void PlayerShooter::ListenToLoot(bool on) {
    auto listen = [&]<class... A>(const Ref<TED_VoidMessage<A...>>& message, void (Self::*handler)(A...)) {
        on ? message->AddListener({this, handler}) : message->RemoveListener({this, handler});
    };
    if (auto loot = BoosterDropManager::Instance()) {
        listen(loot->AutoPickup, &Self::OnAutoPickup);
        listen(loot->PickupTicket, &Self::OnPickupTicket);
        listen(loot->PickupBooster, &Self::OnPickupBooster);
        listen(loot->PickupAmmo, &Self::OnPickupAmmo);
    }
    listen(SocketO_PickupRocketExplosions, &Self::OnGetRocketExplosions);
    listen(SocketO_PickupRocketSlows, &Self::OnGetRocketSlows);
    listen(SocketO_PickupRocketElectrics, &Self::OnGetRocketElectrics);
}

// A weapon is reported through pickupUserId and not by the result: its tag is unknown to Collect,
// so the answer is false although the id is set. True means that an item was collected.
bool PlayerShooter::CheckPickup(int& pickupUserId, const physics::Hit& hit) {
    pickupUserId = 0;
    if (!hit) return false;
    SceneObject* thing = hit.object();
    if (thing->tag() == "Pickup") {
        pickupUserId = thing->get<RemoteWeapon>()->userId;
        SocketO_PickupWeapon->Publish(pickupUserId);
        Config::PlayerStats->AddShotTarget(true);
        Config::PlayerStats->UpdatePickup();
    }
    auto item = thing->getAbove<ObjectPool_Pickup>();  // may lie in a container
    // Passes the object that holds the pickup component, or else the root, so that the whole item
    // is put away and not just the part that was struck. The 0 asks for the item's own worth.
    if (!Collect(thing->tag(), Ref(item ? item->object() : thing->root()), 0)) return false;
    PlaySoundPickup();
    return true;
}

void PlayerShooter::OnAutoPickup(Text objTag, Ref<SceneObject> pickupObject, int value) {
    Collect(objTag, std::move(pickupObject), value);
}

// Answers false for an unknown tag and leaves the object untouched, so CheckPickup can try it on
// whatever was hit.
bool PlayerShooter::Collect(const Text& tag, Ref<SceneObject> pickup, int value) {
    if (tag == "bonushp" || tag == "bonushp2")
        HandlePickupHP(pickup, tag == "bonushp2", value);
    else if (tag == "bonusrocket")
        HandlePickupRocket(pickup, value, *SocketO_PickupRockets);
    else if (tag == "bonusrocketelectric")
        HandlePickupRocket(pickup, value, *SocketO_PickupRocketElectrics);
    else if (tag == "bonusrocketslow")
        HandlePickupRocket(pickup, value, *SocketO_PickupRocketSlows);
    else if (tag == "bonusrocketexplosion")
        HandlePickupRocket(pickup, value, *SocketO_PickupRocketExplosions);
    else if (tag == "bonuscash")
        HandlePickupCash(pickup, value);
    else if (tag == "lightning1" || tag == "lightning2")
        HandlePickItemInTut(pickup, tag == "lightning1" ? 1 : -1);
    else
        return false;
    return true;
}

void PlayerShooter::HandlePickupCash(Ref<SceneObject> pickup, int value) {
    if (pickup) {
        // The place must be read first: the next line moves the reference away and returns the
        // object to the pool.
        const Vec3 place = pickup->position();
        value = take(std::move(pickup), value);
        // Published only when there is an object, since listeners get its place; without one, only
        // the medal and the event follow.
        SocketO_PickupCash->Publish(place, value);
    }
    announce(MedalType::PickFarmCash, 0, value);
    StonepikeAnalytics::LogEvent(EventName::PickupCash);
}

void PlayerShooter::PlaySoundPickup() {
    if (SoundHitPickup && !SoundHitPickup.isEmpty())
        SoundManager::PlaySound(SoundHitPickup[lookRandom().range(0, SoundHitPickup.size())], 1);
}

void PlayerShooter::OnPickupTicket(int first, int second) { SocketO_PickupTicket->Publish(first, second); }

void PlayerShooter::OnPickupBooster(int type, int amount) {
    if (type == int(BoosterType::HealthKit)) SocketO_PickupHealthKits->Publish(amount, true);
    if (type == int(BoosterType::Finder)) SocketO_PickupFinders->Publish(amount, true);
    if (type == int(BoosterType::Bandage)) SocketO_PickupBandages->Publish(amount, true);
}

void PlayerShooter::OnPickupAmmo(int id, int amount) {
    (BoosterDropManager::IsRocketAmmo(id) ? SocketO_PickupRockets : SocketO_PickupGrenades)->Publish(amount);
}

// ---- thermal vision

void PlayerShooter::ToggleThermal(bool on) { thermal_.Switch(*MainCamera, on); }

void PlayerShooter::OnPickupThermal(float time) {
    // Time from several pickups adds up, unlike the rocket effect, which starts again at its full
    // time.
    thermal_.fromPickups += time;
    SocketO_UpdateThermal->Publish(thermal_.Remaining());
}

// ---- the rockets' effect

void PlayerShooter::StartEffect(EffectType type) {
    // A new effect replaces the type and sets the time back to 30 seconds: with 12 left, the
    // result is 30 and not 42.
    EffectTime = 30;
    effectType = type;
}

void PlayerShooter::onFrame() {
    if (EffectTime <= 0) return;
    EffectTime -= world().frameTime();
    // Published once for each effect: the frame that uses up the time gets here, and later ones
    // leave at the first test until StartEffect sets the time again.
    if (EffectTime <= 0) SocketO_OnEndRocketBuster->Publish();
}

}
