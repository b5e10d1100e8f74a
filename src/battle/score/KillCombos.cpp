/*
 * Turns the kill messages of BotManager into medals and slow motion. AchievementManager gathers
 * kills in a short window, rates them once when its time is up and publishes the medal on its own
 * message, whose handler records it and queues it for the screen. SlowmotionManager counts what
 * dies shortly after a blast and lowers the world's time scale when that is enough. Both sort
 * their victims with the same helpers, by id for soldiers and by type for vehicles, and both zero
 * their counts on a new round.
 */
#include "battle/score/KillCombos.h"
#include "battle/score/PlayerStats.h"
#include "battle/score/UIKillmarkManager.h"
#include "battle/session/BotManager.h"
#include "config/model/EnemyStats.h"
#include "engine/scene/World.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"
#include "text/Format.h"

namespace game {

REGISTER_COMPONENT(MedalTally);
REGISTER_COMPONENT(AchievementManager);
REGISTER_COMPONENT(SlowmotionManager);

using enum EnemyType;

static bool isOneOf(int botType, std::initializer_list<EnemyType> types) {
    return std::ranges::count(types, EnemyType(botType)) > 0;
}

static bool countsAsSoldier(int botId) {
    constexpr int LastOfThem = 10;  // of those whom content/config/battle/enemies.txt numbers first
    return botId <= LastOfThem;
}

// Helicopters that attack do not.
static bool countsAsVehicle(int botType) {
    return isOneOf(botType, {// on the ground
                             Car, GunCar, Tank, FlameTank, MissileTruck, TroopTank, Jeep, TroopCarrier,
                             SwimmingCar, CarBomb,
                             // by sea
                             Boat, RocketBoat, Gunboat,
                             // in the air
                             Drone, Plane, Bomber, Airliner, AirLifter, ClipHelicopter, TransportHelicopter,
                             TroopHelicopter});
}

// ---- medals

void MedalTally::CountOne() {
    // Switching the object off first makes it activate anew even when it is still on from the last
    // count.
    effectObj->setActive(false);
    effectObj->setActive(true);
    img->setColor({1, 1, 1, 1});
    amountTxt->setText(ToText(++amount_));
}

void AchievementManager::onFirstFrame() {
    isMap1_ = player().IsDunecrestMode() && player().CurrentDunecrestScore == 0;
    // Linked before the check for BotManager, so a published medal is handled even when there are
    // no bots to listen to.
    links_.Add(SocketO_ShowAchievement, {this, &AchievementManager::OnShowAchievemt});
    auto bots = BotManager::Instance();
    if (!bots) return;
    links_.Add(bots->SocketO_CheckAchievement2, {this, &AchievementManager::OnCheckAchievement2});
    links_.Add(bots->SocketO_NewRound, {this, &AchievementManager::ResetCount});
    links_.Add(bots->SocketO_BossDie, {this, &AchievementManager::OnBossDeath});
    links_.Add(bots->SocketO_ShowMedalPerfect, [this] {
        if (player().IsTutorialMode()) OnShowAchievemt(MedalType::Perfect);
    });
}

void AchievementManager::OnCheckAchievement2(int botType, int botId, bool deadByExplosion) {
    constexpr int AlwaysBlowsUp = 3;
    // The window is fixed and does not slide: with one second allowed, kills at 0.0 and 0.9 share
    // a window, and one at 1.1 opens the next.
    if (!windowOpenedAt_ || world().realTime() - *windowOpenedAt_ >= allowTime1) {
        window_ = {};
        windowOpenedAt_ = world().realTime();
        // An evaluation still waiting would otherwise rate the counts of the fresh window.
        stopRoutine(evaluation_);
        evaluation_ = startRoutine(ShowAchievementAsync1());
    }
    if (!countsAsSoldier(botId)) return CountVehicle(botType);
    if (deadByExplosion || botId == AlwaysBlowsUp) {
        // Adds one only in the first mission. Unlike the other counts, this one cannot be stopped
        // by a vehicle.
        window_.blownUpInFirstMission += isMap1_;
        window_.blownUp.Add();
    }
    window_.forGoodjob.Add();
    window_.forWelldone.Add();
}

// The vehicle itself is counted before it stops anything. In the first mission no vehicle stops a
// count.
void AchievementManager::CountVehicle(int botType) {
    auto& w = window_;
    if (!countsAsVehicle(botType)) return;
    w.vehicles.Add();
    if (isMap1_) return;
    if (EnemyType(botType) == Boat) {
        // A boat wipes the vehicles of this window and halts all four counts until the next one.
        // Soldiers counted before it remain.
        w.vehicles.kills = 0;
        w.vehicles.stopped = w.blownUp.stopped = w.forGoodjob.stopped = w.forWelldone.stopped = true;
    } else if (isOneOf(botType, {TroopTank, SwimmingCar, Jeep, TroopCarrier})) {
        w.forGoodjob.stopped = true;
        // A jeep halts only the count for Goodjob. The |= keeps a stop that an earlier vehicle has
        // set.
        w.forWelldone.stopped |= EnemyType(botType) != Jeep;
    }
}

// The stopped flags and the opening time stay, so a window that is running goes on with zeroed
// counts.
void AchievementManager::ResetCount(int) {
    auto& w = window_;
    w.forGoodjob.kills = w.forWelldone.kills = w.blownUp.kills = w.vehicles.kills = w.blownUpInFirstMission =
        0;
}

Routine AchievementManager::ShowAchievementAsync1() {
    co_await seconds(allowTime1);
    if (auto medal = Earned()) SocketO_ShowAchievement->Publish(*medal);
}

// Grades are tried from the best down, so the first match is the highest one earned. With the
// default limits, 2 vehicles and 8 soldiers blown up miss Perfect but give Excellent through the
// soldiers. Too few kills give no medal.
std::optional<MedalType> AchievementManager::Earned() const {
    using enum MedalType;
    auto& w = window_;
    int vehicles = w.vehicles.kills, blownUp = w.blownUp.kills;
    if (vehicles >= perfect_2_Vehicle || blownUp >= perfect_1_Soldier) return Perfect;
    if (vehicles >= excellent_2_Vehicle || blownUp >= excellent_1_Soldier) return Excellent;
    if (vehicles >= great_2_Vehicle || blownUp >= great_1_Soldier) return Great;
    if (isMap1_ ? w.blownUpInFirstMission >= map1_welldone_1_Soldier
                : w.forWelldone.kills >= welldone_1_Soldier)
        return Welldone;
    if (isMap1_ ? w.blownUpInFirstMission >= map1_goodjob_1_Soldier : w.forGoodjob.kills >= goodjob_1_Soldier)
        return Goodjob;
    return {};
}

void AchievementManager::OnBossDeath(Ref<EnemyStats> boss) {
    if (!boss || !boss->IsABoss() || boss->IsStaticObject()) return;
    // The order decides for a boss with several flags set: IsSubBoss wins over IsBoss, and that
    // over IsSpecialBoss.
    if (boss->IsSubBoss)
        OnShowAchievemt(MedalType::Great);
    else if (boss->IsBoss)
        OnShowAchievemt(MedalType::Excellent);
    else if (boss->IsSpecialBoss)
        OnShowAchievemt(MedalType::Perfect);
}

void AchievementManager::OnShowAchievemt(MedalType medal) {
    // Recorded at once, so the count for the report does not depend on how far the display has
    // got.
    if (Config::PlayerStats) Config::PlayerStats->AddAchievement(medal);
    waiting_.push_back(medal);
    if (!display_) display_ = startRoutine(ShowWaiting());
}

Routine AchievementManager::ShowWaiting() {
    constexpr float Lingers = 2.8f;  // seconds, when no other medal takes its place
    while (!waiting_.empty()) {
        // Taken from the back: if B and then C arrive while A is up, the order on the screen is A,
        // C, B.
        MedalType medal = waiting_.back();
        waiting_.pop_back();
        if (auto marks = UIKillmarkManager::Instance()) {
            marks->DisableAllMedal();
            marks->ShowMedal(medal);
        }
        co_await seconds(1);
        // With another medal waiting, this one is tallied now, since the next takes its place. The
        // last one is tallied only after it has lingered, 3.8 seconds after it appeared.
        waiting_.empty() ? callLater([this, medal] { UpdateHUD(medal); }, Lingers) : UpdateHUD(medal);
    }
}

void AchievementManager::UpdateHUD(MedalType medal) {
    // Perfect maps to tally 0 and the grades after it follow in the order of the enumeration. A
    // medal beyond the list shows no tally.
    int grade = int(medal) - int(MedalType::Perfect);
    if (tallies && grade >= 0 && grade < tallies.size()) tallies[grade]->CountOne();
}

// ---- slow motion

bool SlowmotionManager::Blast::IsOpen() const { return world().realTime() < until; }

void SlowmotionManager::onActivated() {
    auto bots = BotManager::Instance();
    if (!bots) return;
    links_.Add(bots->SocketO_CheckSlowmotion, {this, &SlowmotionManager::OnCheckSlowmotion});
    links_.Add(bots->SocketO_ShowSlowmotion, {this, &SlowmotionManager::OnShowSlomotion});
    links_.Add(bots->SocketO_NewRound, {this, &SlowmotionManager::OnNewRound});
}

void SlowmotionManager::onDeactivated() {
    links_.Undo();
    EndSlowmotion();  // the time scale would outlive the scene
}

// The time until which a blast is open is left alone; only its victims are forgotten.
void SlowmotionManager::OnNewRound(int) {
    fireVehicleAmount_ = ofStatic_.soldiers = ofStatic_.vehicles = ofVehicle_.soldiers = ofVehicle_.vehicles =
        0;
}

void SlowmotionManager::OnCheckSlowmotion(int botType, int botId, bool) {
    constexpr int TakesNobodyAlong = 11;
    Blast fresh{.until = world().realTime() + allowSlowmotionTime};
    // The object is the cause and not a victim, so it starts a blast with empty counts and can
    // earn nothing by itself.
    if (isOneOf(botType, {StaticObject, DroppedObject})) return void(ofStatic_ = fresh);
    if (countsAsSoldier(botId)) {
        // A soldier counts for both blasts when both are open, while a vehicle goes to one of
        // them, the static one first.
        ofStatic_.soldiers += ofStatic_.IsOpen();
        ofVehicle_.soldiers += ofVehicle_.IsOpen();
    } else if (countsAsVehicle(botType)) {
        // A vehicle opens a blast of its own only when none is open, so it never counts as its own
        // victim. The one with the excepted id opens none, but still counts towards
        // fireVehicleMax.
        if (ofStatic_.IsOpen())
            ++ofStatic_.vehicles;
        else if (ofVehicle_.IsOpen())
            ++ofVehicle_.vehicles;
        else if (botId != TakesNobodyAlong)
            ofVehicle_ = fresh;
        ++fireVehicleAmount_;
    }
    // When the static blast earns the slow motion, the other is not asked and keeps its counts for
    // the next kill. The total of vehicles is looked at, and reset, only when neither has earned
    // it.
    if (!TakeCredit(ofStatic_) && !TakeCredit(ofVehicle_)) {
        if (fireVehicleAmount_ < fireVehicleMax) return;
        fireVehicleAmount_ = 0;
    }
    OnShowSlomotion();
}

// Clears the counts when it grants the credit, so the same victims cannot earn it twice. The blast
// stays open for more.
bool SlowmotionManager::TakeCredit(Blast& blast) const {
    if (blast.vehicles < explosionVehicleMax && blast.soldiers < explosionSoldierMax) return false;
    blast.soldiers = blast.vehicles = 0;
    return true;
}

void SlowmotionManager::OnShowSlomotion() {
    // A scale of 0 means that the game stands still; setting another would set it going again.
    if (world().timeScale() == 0) return;
    // Ending the earlier routine gives the new slow motion its full length; the old one would cut
    // it short.
    stopRoutines();
    startRoutine(StartSlowmotion());
}

Routine SlowmotionManager::StartSlowmotion() {
    world().setTimeScale(timeScale);
    // Counted in real time, because 5 seconds at a scale of 0.3 would last almost 17.
    co_await realSeconds(slowmotionTime);
    EndSlowmotion();
}

// A pause or the bullet camera may have taken over meanwhile.
void SlowmotionManager::EndSlowmotion() {
    if (world().timeScale() == timeScale) world().setTimeScale(1);
}

}
