// The examples of docs/how-to.md: a car that halts, warns and fires two rockets, its variant, and a plane
// that attacks in runs. TroopCarExample.cpp has a third.
#include "battle/effects/EffectType.h"
#include "battle/enemies/aircraft/AirPlaneMoveBase.h"
#include "battle/enemies/shared/Attacks.h"
#include "battle/enemies/vehicles/CarMoveBase.h"
#include "battle/enemies/vehicles/VehicleParts.h"
#include "config/content/DataFiles.h"
#include "config/model/GameConfig.h"
#include "config/model/Maps.h"
#include "config/rules/Find.h"
#include "core/Outline.h"
#include "engine/draw/Model.h"
#include "engine/ui/DrawnSprite.h"
#include "engine/view/Scenery.h"
#include "framework/util/Extensions.h"
#include "tests/battle/units/UnitTest.h"
#include "tests/support/battle/TrialTemplates.h"

namespace game {

// Lives in a circle: each halt starts Attack, and Attack ends by sending the car on to its next
// halt.
class BadgerMove : public CarMoveBase {
    COMPONENT(BadgerMove, CarMoveBase);
    FIELD(aim, Ref<RotaBotTurretOrGun>);
    FIELD(signal, Ref<SceneObject>);  // warns the player
    FIELD(rocket, Ref<SceneObject>);
    FIELD(tubes, List<Ref<SceneObject>>);

protected:
    void OnBotStoped() override;
    void StopVehical() override;
    Routine Attack();
};

REGISTER_COMPONENT(BadgerMove);

void BadgerMove::OnBotStoped() {
    Base::OnBotStoped();
    // Kept in the member of the base rather than in a local, so that the running attack can be
    // reached from outside Attack.
    attackCoroutine = startRoutine(Attack());
}

void BadgerMove::StopVehical() {
    Base::StopVehical();
    // An attack that is cut short never gets to its own Hide, and the warning would stay lit over
    // a stunned car.
    Hide(signal);
}

// The awaits set the order: the warning shows while the gun turns, no rocket leaves before the aim
// is done, and the car stays until the salvo is over.
Routine BadgerMove::Attack() {
    Show(signal);
    co_await aim->AimAt(target);
    co_await Salvo{.rocket = rocket, .points = tubes, .gap = 0.4f}.Fire(botNet);
    Hide(signal);
    // This is not awaited, so the gun may still be turning back while the car drives off.
    aim->ReturnAllPartToBase();
    SetBotMove();
}

// Flies a circle of four states. The plan in SetState leads from Away over Around to LiningUp; Run
// leads from there to Running and, after the burst, back to Away.
class GullMove : public AirPlaneMoveBase {
    COMPONENT(GullMove, AirPlaneMoveBase);
    FIELD(muzzle, Ref<SceneObject>);

protected:
    enum class State { Away, Around, LiningUp, Running };
    struct Life {
        // Begins as a run because InitAirPlane already sends the plane straight at its target.
        State state = State::Running;
    };
    PerLife<Life> life_{this};

    void InitAirPlane() override;
    void SetState() override;
    void StateAction() override;
    void Run();
};

REGISTER_COMPONENT(GullMove);

void GullMove::InitAirPlane() {
    FlyToTarget(15);
    FaceDestination();
}

void GullMove::SetState() {
    using enum AirPlanePosType;
    // Read a leg as: in the first state, fly to this place on this side and take on the last
    // state. LiningUp and Running have no leg, so FollowPlan declines and Run decides.
    static constexpr Leg<State> Plan[] = {{State::Away, LeftRightPos, Side::Other, State::Around},
                                          {State::Around, GunAttackPos, Side::Same, State::LiningUp}};
    SetTempRotaSpeed(90, 10);
    if (!FollowPlan(Plan, life_->state)) Run();
}

// Only the way around has a posture of its own; the other states fly with the default one.
void GullMove::StateAction() { Fly(life_->state == State::Around ? Posture{0.6f, 35} : Posture{}); }

void GullMove::Run() {
    // The two branches exclude each other. A plane that has just been given its target as
    // destination cannot fire in the same call.
    if (life_->state == State::LiningUp && Reached()) {
        FlyToTarget(15);
        life_->state = State::Running;
    } else if (life_->state == State::Running && Reached(80)) {
        // The burst runs as a routine of its own, so the plane turns away while the hits are still
        // to come.
        startRoutine(Burst{.hits = 3, .gap = 0.2f, .muzzle = muzzle}.Fire(botNet));
        FlyTo(AirPlanePosType::BehindAfterAttackPos, Side::Other);
        life_->state = State::Away;
    }
}

namespace {

// A file that cannot be opened gives an empty text, not an error.
std::string textOf(const std::filesystem::path& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator(in), {}};
}

// A battle that has the guide's model, templates and record beside the game's own.
class EnemyGuide : public UnitTest {
protected:
    void SetUp() override {
        // The configuration is copied to a folder of the test, so the guide's record can join it
        // without touching the game's content.
        auto folder = range.folder() / "content/config";
        std::filesystem::create_directories(folder);
        std::filesystem::copy("content/config", folder, std::filesystem::copy_options::recursive);
        // Has to be there before the folder is read below, or the new car would have no record.
        std::filesystem::copy("tests/docs/badger-record.txt", folder / "battle/enemies-badger.txt");
        auto config = readConfigFolder(folder, problems);

        std::vector<std::filesystem::path> files{"tests/docs/badger-model.txt"};
        for (auto& file : std::filesystem::directory_iterator("content/models")) files.push_back(file);
        for (auto& file : files)
            models.add(parseOutline(textOf(file), file.string(), problems), file.string());

        const std::string picture = "tests/docs/badger-picture.txt";
        // at(0) throws if the outline came out empty, so a lost picture stops the test here.
        DrawnSprite::read(parseOutline(textOf(picture), picture, problems).at(0), picture, problems);

        startWithout();
        // Only these two tables are replaced; the rest stays as startWithout left it.
        ConfigDataHelper::data->BotStats = config->BotStats;
        ConfigDataHelper::data->BotArrayConfig = config->BotArrayConfig;
        Scenery::get().models = &models;
        for (auto* folder : {"content/units", "content/battle"}) content.addFolder(folder);
        for (auto* file : {"tests/docs/badger.txt", "tests/docs/mole.txt", "tests/docs/gull.txt"})
            content.addFile(file);
    }

    // In the place of one of the game's kind.
    Ref<BotNetwork> bring(const std::string& model, const std::string& kind) {
        // Reading the template may report problems. The check that follows names them before a
        // half-made unit is sent into battle.
        content.offerUnit(model);
        EXPECT_EQ(problems.lines(), std::vector<std::string>());
        // The unit is spawned under the Id of the record for kind, while the variant swaps in the
        // model. So Plane_Gull enters the battle by way of the record of Plane_Fighter.
        auto variant = make<EnemyStats>();
        variant->Model = model;
        // One test brings several units in turn, so damage and kills start again for each.
        damageTaken = 0;
        kills.clear();
        return spawn(find(ConfigDataHelper::GetBotStats(), &EnemyStats::Model, Text(kind))->Id,
                     BotManager::NoPlace, variant);
    }

    void expectThatItFights(const std::string& model, const std::string& kind) {
        SCOPED_TRACE(model);
        auto unit = bring(model, kind);
        wait(1);
        const Vec3 first = placeOf(*unit);
        // Both must hold at one moment: it has done damage, and it is more than 3 away from where
        // it stood after its first second.
        EXPECT_TRUE(within(60, [&] { return damageTaken && distance(placeOf(*unit), first) > 3; }));
        if (takesPictures()) look(model, placeOf(*unit));
        // The comma makes each look at the condition fire a shot and then answer false, so the
        // wait goes on until the unit is dead.
        EXPECT_TRUE(within(20, [&] { return unit->Dead || (shoot(*unit), false); }));
        EXPECT_EQ(kills[unit->Stats()->Type], 1);
    }

    Problems problems;
    ModelShelf models;
    TrialTemplates content{problems};
};

TEST_F(EnemyGuide, ItsCarsAndItsPlaneFight) {
    expectThatItFights("Car_Badger", "Car_Badger");
    expectThatItFights("Car_RedBadger", "Car_RedBadger");
    expectThatItFights("Plane_Gull", "Plane_Fighter");
}

TEST_F(EnemyGuide, ItsCarNoLongerWarnsWhenItIsStunned) {
    auto car = bring("Car_Badger", "Car_Badger");
    auto signal = car->object()->findAnywhereBelow("Signal");
    // Waits for an attack to be under way; the effect then has to put the signal out at once, with
    // no frame in between.
    ASSERT_TRUE(within(60, [&] { return signal->isActive(); }));
    car->SocketO_OnGetEffect->Publish(EffectType::Electricity, nullptr);
    EXPECT_FALSE(signal->isActive());
}

TEST_F(EnemyGuide, ItsTroopCarUnloadsBehindCoverAndDrivesOn) {
    auto car = bring("Car_Mole", "Xe_GazTiger");
    auto soldiers = [] { return BotManager::Instance()->GetSoldier().size(); };
    // The same point that MoleMove::SetOut drives to.
    const Vec3 cover = ToVector3(car->House->HouseHidePositions.first()->Hide);
    // The first soldier marks the moment at which the car stands, so its place is measured here,
    // before DriveOn takes it away.
    ASSERT_TRUE(within(60, [&] { return soldiers() == 1; }));
    const Vec3 stop = car->object()->position();
    EXPECT_LT(distance(stop, cover), 5);
    EXPECT_TRUE(within(30, [&] { return distance(car->object()->position(), stop) > 10; }));
    // All three are out by the time the car has gone 10 further, so it did not leave anyone
    // inside.
    EXPECT_EQ(soldiers(), 3);
}

}
}
