/*
 * Checks what a battle lets the player hear and see: music, radio calls, muted units, lasers,
 * impacts, pooled effects, house lights and list rows. The fixture starts an empty battle that
 * advances in steps of 0.05 s. Tests mostly put a component on a bare object, fill in its fields,
 * let simulated time pass and then read the state of the scene. Timelines and groups of lights are
 * written as strings of x and dot, so that one comparison covers a whole sequence.
 */
#include "battle/effects/BattleProps.h"
#include "battle/effects/BattleSounds.h"
#include "battle/effects/SceneEffects.h"
#include "battle/enemies/shared/LaserBeamSetting.h"
#include "battle/enemies/shared/TUtilities.h"
#include "battle/session/CameraManager.h"
#include "battle/session/GameClient.h"
#include "config/model/Music.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/view/LineRenderer.h"
#include "services/SoundManager.h"
#include "tests/support/battle/BattleTest.h"

namespace game {

class EffectsTest : public BattleTest {
protected:
    void SetUp() override {
        step = 0.05;
        startEmpty();
    }
    static Ref<SceneObject> prefab(const char* name) { return resources().load<SceneObject>(name); }
    static Ref<SoundClip> silence(int seconds) {
        // Rate times seconds gives the number of samples, so the clip lasts exactly that long. All
        // samples are zero, as only isPlaying() matters here.
        return make<SoundClip>(Samples{.rate = 8000, .data = std::vector<int16_t>(size_t(seconds * 8000))});
    }
    // A letter for each second, taken in its middle: x while the source plays.
    std::string listen(const SoundSource& source, int seconds) {
        std::string heard;
        for (int i = 0; i < seconds; ++i) {
            // The first look comes 0.6 s in and the others 0.99 s apart, so the eighth falls at
            // about 7.5 s, still near the middle of its second.
            pass(i ? 0.99 : 0.6);
            heard += source.isPlaying() ? 'x' : '.';
        }
        return heard;
    }
};

// ---- sounds

TEST_F(EffectsTest, MusicFollowsTheLevelsRecord) {
    // Index 9 lies beyond the two clips that are loaded.
    constexpr int Short = 0, Long = 1, Missing = 9;
    SoundManager::Instance()->audioClips = {silence(1), silence(2)};
    struct Item {
        int clip;
        float before, lasts;
    };
    // Case 1 waits 2 s, then plays the start clip (1 s) and the loop clip (2 s), which with a
    // pause of 0 is not repeated. Case 2 has no start clip, so the wait is dropped and the loop
    // begins at once, with 1 s between rounds. Case 3 follows its list instead: 1 s of silence,
    // the long clip cut to 1 s, the missing entry passed over together with its wait, 2 s of
    // silence, 2 s of sound. In case 4 the loop index -1 silences everything, the list included.
    const struct {
        int start, loop;
        float before, pause;
        std::vector<Item> list;
        const char* heard;
    } cases[] = {{Short, Long, 2, 0, {}, "..xxx..."},
                 {Missing, Long, 2, 1, {}, "xx.xx.xx"},
                 {Short, Short, 0, 1, {{Long, 1, 1}, {Missing, 3, 3}, {Long, 2, 2}}, ".x..xx.."},
                 {Short, -1, 0, 1, {{Long, 0, 2}}, "........"}};
    for (auto& c : cases) {
        auto record = GameClient::Instance()->myFightConfig->BackgroundMusic = make<BackgroundMusic>();
        record->On = true;
        record->StartIndex = c.start;
        record->Index = c.loop;
        record->TimeOn = c.before;
        record->Repeat = c.pause;
        record->BackgroundMusicItems = List<Ref<BackgroundMusicItem>>::empty();
        for (auto& [clip, before, lasts] : c.list) {
            auto item = make<BackgroundMusicItem>();
            item->Index = clip;
            item->TimeOn = before;
            item->TimeLife = lasts;
            record->BackgroundMusicItems.add(item);
        }
        auto radio = world().create("Music");
        // The right side of an assignment is evaluated first, so the SoundSource is on the object
        // before UIMusic is added.
        auto source = radio->add<UIMusic>()->audioSource = radio->add<SoundSource>();
        EXPECT_EQ(listen(*source, 8), c.heard);
        // Removed at once, so that the next case has only its own player.
        world().destroyNow(radio);
    }
}

TEST_F(EffectsTest, ACallForSupportIsAnsweredASecondAfterItEnds) {
    auto radio = world().create("Radio")->add<BoosterSound>();
    auto source = radio->object()->add<SoundSource>();
    radio->supportAudioSources = {nullptr, source};
    // Clip 1 is the call and lasts 2 s, clip 4 is its answer and lasts 1 s. With one silent second
    // between them that reads "xx.x.".
    radio->supportAudioClips = {nullptr, silence(2), nullptr, nullptr, silence(1)};
    // Index 7 is outside both lists; the call must be ignored and must not hold up the next one.
    radio->PlayAudio(7, 7);
    radio->PlayAudio(1, 1);
    EXPECT_EQ(listen(*source, 5), "xx.x.");
}

TEST_F(EffectsTest, UnitsAreSilentWhileTheirSoundsAreMutedAlsoThoseWhoComeThen) {
    // The parameter is auto, so the type is dependent and get needs the word template before it.
    auto engineOf = [](auto unit) { return unit->object()->find("Body")->template get<SoundSource>(); };
    constexpr int Tank = 23;
    auto earlier = engineOf(spawn(Tank));
    CameraManager::Instance()->MuteBotSound(true);
    // Spawned while the mute is on, so it has to pick up the state and cannot rely on having heard
    // the change.
    auto later = engineOf(spawn(Tank));
    frame();
    EXPECT_FALSE(earlier->isPlaying() || later->isPlaying());
    CameraManager::Instance()->MuteBotSound(false);
    frame();
    EXPECT_TRUE(earlier->isPlaying() && later->isPlaying());
}

// ---- looks

TEST_F(EffectsTest, AChargedLaserShowsOnlyAfterItsChargeAndFollowsItsGun) {
    auto laser = instantiate(prefab("EnemyLaser"))->get<LaserBeamSetting>();
    laser->TurnOnLaser(0.5f, ahead(0), 0.2f);
    // The plain shot has put its object away by now, so FireCharge has to bring the same object
    // back.
    pass(0.6);
    EXPECT_FALSE(laser->object()->isActive());

    // A charge of 2 s, then a beam of width 1.5. At 1.9 s only the charge shows and the width is
    // still 0, at 2.2 s the beam is on, and by 3.7 s it is gone again.
    laser->FireCharge(ahead(0), 1.5f, 2, 1);
    pass(1.9);
    EXPECT_TRUE(laser->ChargeObj->isActive());
    EXPECT_EQ(laser->Laser->startWidth, 0);
    pass(0.3);
    // The gun moves while the beam is on; the first point of the line has to be at the new place
    // one frame later.
    laser->object()->setPosition(ahead(30));
    frame();
    EXPECT_EQ(laser->Laser->startWidth, 1.5f);
    EXPECT_EQ(laser->Laser->points[0], ahead(30));
    pass(1.5);
    EXPECT_EQ(laser->Laser->startWidth, 0);
    EXPECT_FALSE(laser->ChargeObj->isActive() || laser->fireCharge->isActive());
}

TEST_F(EffectsTest, ASurfaceShowsTheEffectOfTheImpactOrElseItsOwn) {
    auto wall = world().create("Wall");
    auto collider = wall->add<BoxCollider>();
    auto surface = wall->add<SurfaceDefinition>();
    SurfaceEffect sparks;
    sparks.Impact = ImpactType::BulletHit;
    sparks.Effects = {prefab("ImpactMetal")};
    surface->EffectsDefinition = {sparks};
    surface->DefaultEffect.Effects = {prefab("ImpactSand")};
    // BulletHit has an entry of its own and gives ImpactMetal. FootHit has none and falls back to
    // DefaultEffect, ImpactSand.
    for (auto impact : {ImpactType::BulletHit, ImpactType::FootHit})
        surface->ShowEffect(impact, ahead(10), NoRotation, *collider);
    for (auto name : {"ImpactMetal", "ImpactSand"}) {
        // An ASSERT, because the next line would follow a null reference.
        ASSERT_TRUE(wall->find(name)) << name;
        EXPECT_LT(distance(wall->find(name)->position(), ahead(10)), 0.01f);
    }
}

TEST_F(EffectsTest, AnAnimatedEffectGoesBackToThePoolEachTimeThatItHasPlayedThrough) {
    auto effect = world().createTemplate("Surfacing");
    world().createTemplate("Body", effect.get());
    effect->add<Animator>()->machine = resources().load<StateMachine>("DuckMoves");  // of 2.6 s
    effect->add<AirdropDeathEffect>();
    // The second round shows that an effect out of the pool starts from its beginning: it must
    // again be visible at 2.4 s and gone at 3 s, on either side of the clip's 2.6 s.
    for (int use = 0; use < 2; ++use) {
        auto shown = TUtilities::ShowEffect(effect, ahead(10));
        pass(2.4);
        EXPECT_TRUE(shown->isActive());
        pass(0.6);
        EXPECT_FALSE(shown->isActive());
    }
}

TEST_F(EffectsTest, AHouseIsLitUpToItsLevelUntilTheLastHasLeft) {
    auto house = world().create("House")->add<HouseLightning>();
    auto three = [&] {
        return List<Ref<SceneObject>>{world().create("0"), world().create("1"), world().create("2")};
    };
    house->lightning = three();
    house->lightningEffect = three();
    house->lightningTrigger = {world().create("Hall")->add<LightningTrigger>(),
                               world().create("Stairs")->add<LightningTrigger>()};
    auto shown = [&] {
        std::string lights;
        for (auto& list : {house->lightning, house->lightningEffect})
            for (auto& light : list) lights += light->isActive() ? 'x' : '.';
        return lights;
    };
    // Somebody is still on the stairs, so the DisableLevel() below must leave the lights on. Only
    // after this flag is cleared may the same call put them out.
    house->lightningTrigger[1]->IsTrigger = true;
    house->SetLevel(1);
    house->EnableLevel();
    house->DisableLevel();
    // The first three letters are lightning, lit from 0 up to level 1. The last three are
    // lightningEffect, where only the one of level 1 itself is on.
    EXPECT_EQ(shown(), "xx..x.");
    house->lightningTrigger[1]->IsTrigger = false;
    house->DisableLevel();
    EXPECT_EQ(shown(), "......");
}

TEST_F(EffectsTest, OnlyTheFirstRowsOfAListGrowInOneAfterTheOther) {
    auto list = world().create("List");
    std::vector<Ref<OpacityGroup>> rows;
    for (int i = 0; i < 5; ++i) {
        rows.push_back(world().create("Row", list.get())->add<OpacityGroup>());
        rows.back()->object()->add<RowEffectStart>()->timeWait = 0.5f;
    }
    pass(0.8);
    std::string shown;
    for (auto& row : rows) shown += row->opacity() > 0 ? 'x' : '.';
    // With 0.5 s between rows, row 0 starts at once and row 1 at 0.5 s, while rows 2 and 3 still
    // wait at 0.8 s. Row 4 is past the ones that take turns and shows from the start.
    EXPECT_EQ(shown, "xx..x");
    pass(1.2);
    // Row 3 is the last to grow. Its turn comes at 1.5 s, and at 2 s it must have its full size.
    EXPECT_EQ(rows[3]->object()->localScale(), Vec3(1));
}

}
