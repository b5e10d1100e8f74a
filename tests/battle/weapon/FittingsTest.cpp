/*
 * Tests the fittings one at a time: sway, accessory models, clip sounds, the input lock and the
 * places of turret and helicopter. Most tests build a bare object with the one component, set its
 * fields, call it directly and read what it moved or switched. Only the arsenal test enters as a
 * player, because it compares the model on show with the one in hand.
 */
#include "battle/player/CameraRotate.h"
#include "battle/player/ClipSounds.h"
#include "battle/weapon/BaseTurret.h"
#include "battle/weapon/WDragRotation.h"
#include "battle/weapon/WeaponParts.h"
#include "config/model/Battle.h"
#include "engine/view/ModelRenderer.h"
#include "state/queries/Maps.h"
#include "tests/battle/weapon/RangeTest.h"

// What weapons and turrets carry besides their barrels.
namespace game {

using FittingsTest = RangeTest;

TEST_F(FittingsTest, TheWeaponSwaysByTheCubeOfATurnAndComesToRest) {
    // Keeps the expected numbers independent of the shipped sway record. The fixture reads the
    // configuration anew for each test, so nothing has to be put back.
    ConfigDataHelper::data->BattleConfig->GunSwayConfig = nullptr;
    auto view = w.create("view"), holder = w.create("holder");
    // Switched off until root and cameras are set, so that the component does not start without
    // them.
    holder->setActive(false);
    auto sway = holder->add<WDragRotation>();
    sway->root = view;
    sway->MainCamera = sway->WeaponCamera = view->add<Camera>();
    holder->setActive(true);

    struct Case {
        float pitch;  // degrees in one step
        bool aiming;
        float offset;
    };
    // 0.01875 is 0.15 times the cube of a half, and turning the other way only changes the sign.
    // Five degrees give 0.15, but while aiming 0.1 * 0.15 / 25 = 0.0006.
    for (auto c : {Case{0.075f, false, 0.01875f},
                   {-0.075f, false, -0.01875f},
                   {5, false, 0.15f},
                   {5, true, 0.1f * 0.15f / 25}}) {
        sway->SocketO_Aim->Call(c.aiming);
        view->rotate({c.pitch, 0, 0});
        sway->onFixedStep();
        const Quat tilt = holder->localRotation();
        // x / w is the tangent of half the tilt. The tolerance is a twentieth of the expected
        // value, so the smallest case is checked as strictly as the largest.
        EXPECT_NEAR(tilt.x / tilt.w, c.offset, std::abs(c.offset) / 20) << c.pitch;
        // The view has not turned since the last step, so the tilt must be gone.
        sway->onFixedStep();
        EXPECT_NEAR(holder->localRotation().x, 0, 1e-6f);
    }
}

TEST_F(FittingsTest, TheArsenalShowsTheWeaponThatThePlayerWillHold) {
    auto modelOf = [](const SceneObject& weapon, const char* part) {
        auto body = weapon.findAnywhereBelow(part);
        return body && body->get<ModelRenderer>() ? body->get<ModelRenderer>()->model().str() : "none";
    };
    auto compare = [&](int id, const Ref<LocalWeapon>& held, const char* part) {
        auto& from = *AssetsManager::Instance();
        auto shown = id == Gun || id == Launcher ? from.GetPrefabFmWeaponById(id)
                                                 : from.GetBundlePrefabFmWeaponById(id);
        ASSERT_TRUE(held && shown) << id;
        EXPECT_EQ(modelOf(*shown, "Body"), modelOf(*held->object(), part)) << id;
        // Two missing models would both read "none" and pass as equal.
        EXPECT_NE(modelOf(*shown, "Body"), "none") << id;
    };
    for (int id : ConfigDataHelper::GetMachineGuns()) {
        Config::PlayerData->WeaponDatas.clear();
        own(id);
        enter();
        compare(id, gun, "Gun");
    }
    for (int id : ConfigDataHelper::GetRocketLaunchers()) {
        Config::PlayerData->WeaponDatas.clear();
        own(Gun);
        own(id, 1);
        enter();
        compare(id, launcher, "Tubes");
    }
}

TEST_F(FittingsTest, AnAccessoryShowsOneLevelAndANewOneOnlyOnceItIsCovered) {
    auto part = w.create("sight")->add<WeaponPart>();
    part->Parts = {w.create("0"), w.create("1"), w.create("2")};
    auto shown = [&] {
        std::string names;
        for (auto& model : part->Parts) names += model->isSelfActive() ? model->name().str() : "";
        return names;
    };
    // A level past the end shows the last model; -1 further down shows none.
    part->EnablePart(7);
    EXPECT_EQ(shown(), "2");
    part->startRoutine(part->View(1));
    // The change falls between 0.7 and 0.8 seconds, and until then the old model stays.
    pass(0.7);
    EXPECT_EQ(shown(), "2");
    pass(0.1);
    EXPECT_EQ(shown(), "1");
    part->EnablePart(-1);
    EXPECT_EQ(shown(), "");
}

TEST_F(FittingsTest, ClipsSoundOnlyWhatTheyHave) {
    auto model = w.create("model");
    auto source = model->add<SoundSource>();
    auto relay = w.create("hands", model.get())->add<GunAnimationEvent>();
    relay->Others = {resources().load<SoundClip>("CoverOpen")};
    pass(step);
    relay->PlayClipFire();
    // With one clip in the list, -1 and 1 both lie outside it.
    relay->PlayClipOthers(-1);
    relay->PlayClipOthers(1);
    EXPECT_FALSE(source->isPlaying());
    relay->PlayClipOthers(0);
    EXPECT_TRUE(source->isPlaying());
}

TEST_F(FittingsTest, AnEffectThatIsCutShortLeavesTheScreenUsable) {
    auto lock = w.create("effect")->add<LockDuringEffect>();
    lock->StartLocking();
    EXPECT_FALSE(ui.takesInput);
    lock->object()->setActive(false);
    EXPECT_TRUE(ui.takesInput);
}

TEST_F(FittingsTest, TheMapChoosesWhereTurretAndHelicopterStand) {
    auto turret = w.create("turret")->add<BaseTurret>();
    turret->RandomPointForBooster = w.create("ground");
    turret->RandomPointForHelicopter = {w.create("first"), w.create("second")};
    for (auto [map, point] :
         {std::pair{"scene_Dunecrest2", "second"}, {"elsewhere", "first"}, {"scene_Dunecrest7", "ground"}}) {
        Config::PlayerData->MapName = map;
        EXPECT_EQ(turret->GetRandomPointForHelicopter()->name(), point);
    }

    turret->offsetInfos = List<OffsetInfo>::empty();
    for (int place : {0, 1, 1}) {
        OffsetInfo offset;
        offset.mapName = Config::PlayerData->MapName;
        offset.TurretIndex = place;
        // The size before adding gives heights 0, 1 and 2. Index 1 fits the last two, and the
        // expected height of 1 shows that the first match wins.
        offset.position = Up * float(turret->offsetInfos.size());
        turret->offsetInfos.add(offset);
    }
    ConfigDataHelper::TurretIndex = 1;
    turret->SetTurretOffset();
    EXPECT_EQ(turret->object()->localPosition(), Up);
}

}
