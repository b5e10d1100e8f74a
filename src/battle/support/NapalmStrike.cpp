#include "battle/support/NapalmStrike.h"
#include "battle/enemies/shared/RocketMove.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/enemies/shared/UnitPart.h"
#include "battle/session/BotManager.h"
#include "battle/session/BotNetwork.h"
#include "battle/weapon/explosionForce.h"
#include "config/model/EnemyStats.h"
#include "config/model/Supporters.h"
#include "engine/motion/Animator.h"
#include "framework/util/TMK_Helper.h"
#include "state/ExtendedPlayerData.h"

namespace game {

REGISTER_COMPONENT(NapalmStrike);

void NapalmStrike::SetupJet() {
    jetMoveAction_.clear();
    timeCount_ = 0;
    if (jetAtor) jetAtor->setEnabled(false);
    for (int i = 0; i < jetsTrans.size(); ++i) {
        SceneObject& jet = *jetsTrans[i];
        jet.setActive(false);
        jet.setRotation(startJetPos->rotation());
        jet.setPosition(startJetPos->position());
        if (i > 0) jet.setLocalPosition(jet.localPosition() + Vec3(i % 2 ? 15 : -15, 0, -25));
    }
    Show(jetdown);
}

void NapalmStrike::Fire() {
    supporterAttribute_ = player().GetNapalmStrike(explosionForce::NapalmSupporter);
    if (!supporterAttribute_) return;
    if (bombs.isEmpty()) LayOutSpots();
    // A second call while they still come nearer is flown by the same jets; later they start anew.
    if (bombDroped_) SetupJet();
    bombDroped_ = false;
    for (auto& jet : jetsTrans) Show(jet);
    if (jetMoveAction_.isEmpty()) jetMoveAction_.add({this, &NapalmStrike::JetMove});
    if (auto bots = BotManager::Instance())
        for (auto& legal : legals)
            if (legal) bots->SocketO_BotSpawn->Publish(legal);
}

void NapalmStrike::JetMove() {
    timeCount_ += FrameTime();
    for (auto& jet : jetsTrans) {
        Vec3 angles = jet->localEulerAngles();
        jet->setLocalEulerAngles({angles.x, angles.y, hoverZCurve.at(timeCount_)});
        jet->translate(Forward * (JetMoveSpeed * FrameTime()));
    }
    DropBombOnUpdate();
    if (timeCount_ > hidenTime) SetupJet();
}

void NapalmStrike::DropBombOnUpdate() {
    auto player = TUtilities::Player();
    if (bombDroped_ || jetsTrans.isEmpty() || !player) return;
    if (distance(jetsTrans.first()->position(), player->position()) >= DropBombDistan) return;
    bombDroped_ = true;
    for (auto& spot : GetBombDropPos(player->position().y)) {
        SceneObject& jet = *jetsTrans[curentJet_];
        curentJet_ = (curentJet_ + 1) % jetsTrans.size();
        auto bomb = TUtilities::ShowEffect(BombPrefab, jet.position(), jet.rotation());
        if (!bomb) continue;
        bomb->get<RocketMove>()->SetupRocket(spot, supporterAttribute_->Damage, supporterAttribute_->Range,
                                             false, 1, true, int(RocketKind::BombNapalm), 80, true, 10, 1);
    }
}

void NapalmStrike::LayOutSpots() {
    for (float away = fanReach.x; away <= fanReach.y; away += spotGap)
        for (float angle = -fanAngle; angle <= fanAngle; angle += spotGap / away * RadiansToDegrees) {
            Vec3 place = object()->toWorld(euler(0, angle, 0) * Forward * away);
            auto ground = TUtilities::GroundBelow(place + Up * 100.f, 300, 1 << Layers::Default);
            bombs.add(World::get().create("Spot", object()));
            bombs.last()->setPosition(TUtilities::SetPosY(place, ground ? std::max(ground->y, 0.f) : 0));
        }
}

List<Ref<SceneObject>> NapalmStrike::GetBombDropPos(float playerHeight) const {
    std::vector<Vec3> targets;
    if (auto bots = BotManager::Instance())
        for (auto& bot : bots->Bots) {
            if (!bot || bot->Dead || !bot->object()->isActive()) continue;
            Vec3 place = bot->object()->position();
            auto stats = bot->Stats();
            if (place.y < playerHeight + 5 && !stats->IsFriend && !stats->IsStaticObject() &&
                !stats->IsStaticDropObject())
                targets.push_back(place);
        }
    if (targets.empty() || bombs.isEmpty())
        return TMK_Helper::PickRandom(bombs, supporterAttribute_->Quantity);

    struct FindBombDropPosValue {
        ptrdiff_t numberEnemy;
        Ref<SceneObject> DropPos;
    };
    std::vector<FindBombDropPosValue> ranking;
    for (auto& spot : bombs) {
        auto isNear = [&](Vec3 place) {
            return distance(place, spot->position()) < float(supporterAttribute_->Range);
        };
        ranking.push_back({std::ranges::count_if(targets, isNear), spot});
    }
    std::ranges::sort(ranking, {},
                      [&](auto& spot) { return std::pair(-spot.numberEnemy, bombs.indexOf(spot.DropPos)); });
    auto chosen = List<Ref<SceneObject>>::empty();
    for (int i = 0; i < supporterAttribute_->Quantity; ++i) chosen.add(ranking[i % ranking.size()].DropPos);
    return chosen;
}

}
