/*
 * Supplies the actions that a unit performs in a state and the decisions that end one. What they
 * learn or change about a unit is written to the StateController passed in, never to the block
 * itself. Flags there tie the blocks together: attacking sets isAttacking and the decisions that
 * end an attack clear it, while threats and surprise are raised elsewhere and cleared here once
 * dealt with. OnStartAction prepares a state, and Act carries on its work.
 */
#include "battle/enemies/hub/EnemyNavMesh.h"
#include "battle/enemies/hub/EnemyParts.h"
#include "battle/enemies/hub/EnemyShooter.h"
#include "battle/enemies/hub/EnemyTurret.h"
#include "battle/enemies/hub/StateGraph.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/BotNetwork.h"
#include "config/model/EnemyStats.h"
#include "engine/scene/World.h"

// The actions and decisions of which content builds states. Only content names them.
namespace game {

static void LowerWeapon(StateController& unit) {
    if (unit.Shooter) unit.Shooter->Status = ShooterStatus::None;
}

// Returns true so that a decision can clear the flags and report its end in one expression.
static bool EndAttack(StateController& unit) {
    unit.isAttacking = unit.targetIsPlayer = false;
    return true;
}

// Without the height, units turn on the level and do not tip towards a target above or below.
static Vec3 LevelWayTo(const StateController& unit, Vec3 point) {
    return TUtilities::SetPosY(point - unit.object()->position(), 0);
}

// ---- actions

// Sets out for the way point; PatrolStopDecision says when it is there.
class PatrolAction : public BotAction {
    COMPONENT(PatrolAction, BotAction);

    void OnStartAction(StateController& unit) override {
        LowerWeapon(unit);
        // The exchange hands the turret the new way point and compares the old one with it, so the
        // turret turns back only when the point has changed.
        if (unit.Turret && std::exchange(unit.Turret->nextWayPoint, unit.nextWayPoint) != unit.nextWayPoint)
            unit.Turret->TurnBack();
        if (unit.object()->isActive()) Patrol(unit);  // one that is put away goes nowhere
        unit.SocketO_StartPatrol->Publish();
    }

private:
    static void Patrol(StateController& unit) {
        auto navigation = unit.NavMeshController();
        // A walker needs its agent enabled, while a flier does without one.
        if (!navigation || !(navigation->IsFly() || navigation->IsnavMeshAgentEnabled())) return;
        // A flier's path never counts as complete, yet it must be given its next point too.
        if (auto point = unit.WayPoint(); point && (navigation->IsFly() || navigation->PathComplete()))
            navigation->TurnAround(*point, false);
        // Reached even when no new point was given, so a walker with an unfinished path goes on
        // along it.
        navigation->ResumeAgent(false);
    }
};

// Only waits for its state's decision.
class FindAction : public BotAction {
    COMPONENT(FindAction, BotAction);
};

// Faces the target and fires the shots of one attack.
class AttackAction : public BotAction {
    COMPONENT(AttackAction, BotAction);

    // Loads the shots and starts the clock that Act reads, so it must run before the first Act. A
    // unit without a shooter publishes no start of attack.
    void OnStartAction(StateController& unit) override {
        if (!unit.Shooter) return;
        LowerWeapon(unit);
        unit.Shooter->bullets = GetBullet(unit);
        unit.Shooter->AttackStartTime = world().time();
        if (unit.Turret) unit.Turret->firstAttack = true;
        unit.SocketO_StartActtack->Publish();
        auto& stats = *unit.enemyStats;
        unit.Shooter->AttackStartTimeConfig =
            unit.SocketI_SpecialAttack->Call() ? stats.AttackStartTime2 : stats.AttackStartTime;
    }

    void Act(StateController& unit) override {
        auto shooter = unit.Shooter;
        if (!shooter) return;
        // Set even while there is no target, as SurpriseDecision and others read it.
        unit.isAttacking = true;
        if (!unit.chaseTarget) return;
        // A unit with a turret leaves the rest to it: neither the turning nor the start delay
        // below applies.
        if (unit.Turret) return unit.Turret->SetTarget(unit.chaseTarget);
        Vec3 way = LevelWayTo(unit, unit.chaseTarget->position());
        // A target straight above or below gives no direction to turn to, and is not fired at from
        // here.
        if (way == Vec3(0)) return;
        // Battleships are not turned here. Heavy units turn even while moving, others only when
        // close to a stop.
        if (!unit.enemyStats->IsBattleShip() && (unit.IsNearStop() || unit.enemyStats->IsHeavy()))
            unit.RotationToPosition(way);
        // With a configured start time of 2, a unit faces its target for 2 seconds after
        // OnStartAction before it fires.
        if (world().time() - shooter->AttackStartTime < shooter->AttackStartTimeConfig) return;
        if (unit.targetBot && unit.targetBot->Dead)
            shooter->SetOutOfFire();
        else
            shooter->Fire(unit.chaseTarget);
    }

private:
    // The player and other targets have separate durations and rates. A rifleman draws a random
    // part of the result, so two with the same record can fire differently; a result of 0 is
    // returned as it is.
    static int GetBullet(const StateController& unit) {
        auto& stats = *unit.enemyStats;
        int shots = unit.targetIsPlayer ? shotsOf(stats.attackDuration, stats.attackRate)
                                        : shotsOf(stats.attackOnBotDuration, stats.attackOnBotRate);
        return stats.Is(EnemyType::Rifleman) && shots > 0 ? random().range(1, shots) : shots;
    }
};

// Turns to where a shot came from.
class CounterAction : public BotAction {
    COMPONENT(CounterAction, BotAction);

    void OnStartAction(StateController& unit) override { LowerWeapon(unit); }
    void Act(StateController& unit) override {
        unit.isCounter = true;
        Quat facing = lookRotation(LevelWayTo(unit, unit.threatenFrom));
        // At a frame of 0.02 seconds this covers 13 * 0.02 = 26 percent of the remaining angle, so
        // the turn is quick at first and slows. CounterRotateDecision accepts less than a degree,
        // so it need not be exact.
        unit.object()->setRotation(slerp(unit.object()->rotation(), facing, 13 * world().frameTime()));
    }
};

// Stands still, and gets over a near miss.
class SurpriseAction : public BotAction {
    COMPONENT(SurpriseAction, BotAction);

    void OnStartAction(StateController& unit) override { LowerWeapon(unit); }
    void Act(StateController& unit) override {
        // Clearing the flag here lets one near miss cause one surprise.
        unit.isSurprising = false;
        auto navigation = unit.NavMeshController();
        navigation->StopAgent();
        // The old path is dropped as well as halted, so the unit needs a new destination to go on.
        navigation->ResetPath();
    }
};

// Sets how fast it goes from now on.
class GaitAction : public BotAction {
    COMPONENT(GaitAction, BotAction);
    FIELD_WITH(pace, 1, float);  // times its record's speed; above 1 it runs

    void OnStartAction(StateController& unit) override {
        // A record speed of 4 with a pace of 1.5 gives 6 and running; a pace of exactly 1 still
        // walks.
        unit.NavMeshController()->SetMoveSpeed(pace * unit.enemyStats->moveSpeed, pace > 1);
    }
    void Act(StateController&) override {}
};

// Runs for the way point.
class FleeAction : public BotAction {
    COMPONENT(FleeAction, BotAction);

    void Act(StateController& unit) override {
        auto point = unit.WayPoint();
        if (!point) return;
        auto navigation = unit.NavMeshController();
        // Orders the move only when the destination differs, so the path is not asked for again at
        // each Act.
        if (!navigation->IsHeadingFor(*point)) navigation->MovingTo(*point, false);
        // A unit playing its hit animation halts, and goes on to the same point once that is over.
        if (unit.hitAnimPlay)
            navigation->StopAgent();
        else
            navigation->ResumeAgent(false);
    }
};

// ---- decisions

// It has a target, or has looked long enough.
class FindTimeoutDecision : public Decision {
    COMPONENT(FindTimeoutDecision, Decision);

    bool Decide(StateController& unit) override {
        // The finder's answer replaces the old target even when it is null, so a lost one is
        // forgotten. Without a finder the present target stays.
        if (unit.Finder) unit.chaseTarget = unit.Finder->FindTarget(false);
        // Running out of time also ends the search with true, so the next state may begin without
        // a target.
        if (!unit.chaseTarget && !unit.CheckIfCountDownElapsed(unit.enemyStats->searchDuration)) return false;
        // Only friendly units record the bot behind the target, which AttackAction later checks
        // for death.
        if (unit.chaseTarget && unit.enemyStats->IsFriend)
            unit.targetBot = unit.chaseTarget->getAbove<BotNetwork>();
        // Ends the reply to a threat, whether or not the search found its source.
        unit.isCounter = unit.isThreatened = false;
        return true;
    }
};

class AttackLostTargetDecision : public Decision {
    COMPONENT(AttackLostTargetDecision, Decision);

    bool Decide(StateController& unit) override {
        // A target whose object is switched off counts as lost too. EndAttack runs only in that
        // case, so a lasting attack keeps its flags.
        return !(unit.chaseTarget && unit.chaseTarget->isActive()) && EndAttack(unit);
    }
};

// Its shots are spent, it does not flinch, and the attack has had its time.
class AttackTimeoutDecision : public Decision {
    COMPONENT(AttackTimeoutDecision, Decision);

    bool Decide(StateController& unit) override {
        // Remaining shots or a flinch hold the attack open, however long it has lasted. Without a
        // shooter only the time counts.
        if (unit.Shooter && (unit.Shooter->bullets > 0 || unit.hitAnimPlay)) return false;
        // A limit of 0 means no minimum time: the attack ends as soon as the shots are gone. With
        // 3, a unit that has fired all after 2 seconds waits for the third.
        if (float limit = unit.enemyStats->attackTimeOut; limit != 0 && !unit.CheckIfCountDownElapsed(limit))
            return false;
        unit.SocketO_StopActtack->Publish();
        return EndAttack(unit);
    }
};

// It faces the threat.
class CounterRotateDecision : public Decision {
    COMPONENT(CounterRotateDecision, Decision);

    bool Decide(StateController& unit) override {
        if (angleBetween(unit.object()->forward(), LevelWayTo(unit, unit.threatenFrom)) >= 1) return false;
        // Forgets the old target, so that the unit does not return to it after turning to the
        // threat.
        unit.chaseTarget = nullptr;
        return true;
    }
};

// A shot came close. One who is firing at the player minds only the player's.
class SurpriseDecision : public Decision {
    COMPONENT(SurpriseDecision, Decision);

    bool Decide(StateController& unit) override {
        bool byPlayer = unit.threatenBy && unit.threatenBy == TUtilities::Player();
        // The flag is dropped, not just ignored, so a shot from someone else does not surprise the
        // unit after its attack either.
        if (unit.isAttacking && unit.targetIsPlayer && !byPlayer) unit.isSurprising = false;
        return unit.isSurprising;
    }
};

// It has got away.
class FleeStopDecision : public Decision {
    COMPONENT(FleeStopDecision, Decision);

    // Clears the threat only once the agent is near enough to stop; until then the unit keeps
    // fleeing.
    bool Decide(StateController& unit) override {
        auto navigation = unit.NavMeshController();
        if (!navigation->CanStopByDistance()) return false;
        navigation->StopAgent();
        unit.isThreatened = false;
        return true;
    }
};

REGISTER_COMPONENT(PatrolAction);
REGISTER_COMPONENT(FindAction);
REGISTER_COMPONENT(AttackAction);
REGISTER_COMPONENT(CounterAction);
REGISTER_COMPONENT(SurpriseAction);
REGISTER_COMPONENT(GaitAction);
REGISTER_COMPONENT(FleeAction);
REGISTER_COMPONENT(FindTimeoutDecision);
REGISTER_COMPONENT(AttackLostTargetDecision);
REGISTER_COMPONENT(AttackTimeoutDecision);
REGISTER_COMPONENT(CounterRotateDecision);
REGISTER_COMPONENT(SurpriseDecision);
REGISTER_COMPONENT(FleeStopDecision);

}
