// What a battle has in store for rare occasions, and the small parts that a map or a panel may carry.
#include "HudTest.h"
#include "battle/effects/PooledObjects.h"
#include "battle/effects/SceneEffects.h"
#include "battle/gauges/Decorations.h"
#include "battle/hud/ItemDisplays.h"
#include "battle/hud/UIDunecrest.h"
#include "battle/hud/UIMatch.h"
#include "battle/hud/UIMoreDamage.h"
#include "battle/map/MapParts.h"
#include "battle/player/ClipSounds.h"
#include "battle/results/C_LPopupSupporter.h"
#include "battle/weapon/WeaponParts.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "engine/view/ModelRenderer.h"
#include "engine/view/ParticleSystem.h"
#include "framework/pool/ObjectPool.h"
#include "framework/steering/LookAndFollow.h"
#include "framework/widgets/SmallWidgets.h"
#include "server/Player.h"
#include "state/Config.h"
#include "state/ExtendedPlayerData.h"

namespace game {
namespace {

// Builds single parts on bare objects, or loads a panel by name, so that each can be tried without
// the map or screen that would normally carry it.
class SmallParts : public HudTest {
protected:
    // An object that begins to work when `setUp` has filled in its part.
    template <class T> Ref<T> put(auto setUp, Ref<SceneObject> parent = nullptr) {
        auto object = world().create("Part");
        // The object stays inactive while the part is added and filled in, so the part does not
        // start with empty fields; activating it below is what sets it going.
        object->setActive(false);
        object->setParent(parent.get());
        // A part under a parent belongs to the screen and needs a rectangle. It is added before
        // setUp runs, because setUp may ask for Rectangle::of(object).
        if (parent) object->add<Rectangle>();
        auto part = object->add<T>();
        setUp(*part, *object);
        object->setActive(true);
        return part;
    }
    Ref<SceneObject> markerAt(Vec3 place) {
        auto marker = world().create("Marker");
        marker->setPosition(place);
        return marker;
    }
    template <class T> Ref<T> show(const char* name) {
        Ref<SceneObject> panel = instantiate(resources().load<SceneObject>(name));
        // Keep::Local holds on to the panel's own offsets, now counted from the hud.
        panel->setParent(hud->object(), SceneObject::Keep::Local);
        return panel->get<T>();
    }
};

TEST_F(SmallParts, MoreSupportCostsItsGoldOnlyWhenItIsOpenAndAffordable) {
    begin("mission-5");
    auto bar = world().find<UIDunecrest>();
    hud->SocketO_ShowPopupMoreSupporter->Call();
    pass(0.2);
    auto popup = world().find<C_LPopupSupporter>();
    // Picks an offer, clicks the gold button and gives the purchase 0.3 s to finish or be refused.
    auto buy = [&](int offer) {
        popup->offers[offer]->toggle->setOn(true);
        popup->GoldPurchaseBtn->onClick.run();
        pass(0.3);
    };
    const int kits = bar->repairKit->Amount();
    // Only the player's local gold is emptied, and the old amount kept, so that the first offer
    // fails for want of money.
    const auto gold = std::exchange(Config::PlayerData->Gold, 0);
    buy(1);
    // Back is pressed after each refusal, yet the popup must still be running afterwards, so
    // something other than the popup has to take the key.
    press(Key::Back);
    // With the gold back in place, lack of money no longer explains why the next offer is refused.
    Config::PlayerData->Gold = gold;
    buy(4);  // napalm comes with a later level
    press(Key::Back);
    ASSERT_TRUE(popup->isRunning());
    EXPECT_EQ(Config::PlayerData->Gold, gold);
    EXPECT_EQ(bar->repairKit->Amount(), kits);

    buy(1);
    // The price is read from the button's text, which must begin with a number or stoi throws.
    const int price = std::stoi(popup->GoldPurchaseTxt->text().str());
    EXPECT_FALSE(popup->isRunning());
    // The label must promise exactly what was delivered: going from 2 kits to 5 needs "x3".
    EXPECT_EQ("x" + std::to_string(bar->repairKit->Amount() - kits),
              popup->offers[1]->amountTxt->text().str());
    EXPECT_GT(price, 0);
    // The price must leave both the local player data and the server's account, or the two would
    // drift apart.
    EXPECT_EQ(Config::PlayerData->Gold, gold - price);
    EXPECT_EQ(range.account()->info().Gold, gold - price);
}

TEST_F(SmallParts, PanelsOfPickupsShowWhatWasPickedUp) {
    begin();
    auto armour = show<ArmorSliderController>("ArmorBar");
    armour->SetLevel(1);
    armour->SetSliderValue(30, 0);
    EXPECT_EQ(armour->fillImage->fill(), 0);
    EXPECT_TRUE(armour->levels[1]->isEnabled());
    EXPECT_FALSE(armour->levels[2]->isEnabled());

    auto piercing = show<ItemValueController>("PiercingValue");
    piercing->SetValue(25);
    piercing->NewEffect();
    EXPECT_EQ(piercing->valueText->text(), "25%");

    auto damage = world().findAll<UIMoreDamage>(true).first();
    damage->SetDamage(5, 1, true, true);
    EXPECT_EQ(damage->statusText->text(), "+5 Damage");
    // Without damage the part switches off its own object; isSelfActive asks for that flag,
    // whatever the parents are doing.
    damage->SetDamage(0, 0, false, false);
    EXPECT_FALSE(damage->object()->isSelfActive());

    // The marker starts active, so finding it inactive after SetMatchEnd5s shows that the call hid
    // it.
    auto title = put<UIMatchResult>([&](auto& part, auto&) { part.youWinObj = markerAt(Vec3(0)); });
    title->SetMatchEnd5s();
    EXPECT_FALSE(title->youWinObj->isActive());
    title->SetMissionFaile();
    EXPECT_TRUE(title->youWinObj->isActive());
}

TEST_F(SmallParts, FollowersKeepToWhatTheyFollow) {
    begin();
    auto target = markerAt(ahead(30) + Up * 4.f), eye = Ref(Camera::main()->object());
    auto cube = put<AimCube>([&](auto& part, auto&) { part.target = target, part.follow = FollowType::Up; });
    auto watcher = put<LootAtObj>([&](auto& part, auto&) { part.lootAtTarget = target; });
    auto sign = put<BillboardHelper>([&](auto&, auto& object) { object.setPosition(target->position()); });
    auto probe = put<LookAtOnPlaneTest>([&](auto& part, auto&) {
        part.target = target;
        part.point = markerAt(target->position() + Up);
    });
    auto tag = put<UI_FollowObj>(
        [&](auto& part, auto& object) {
            part.obj = target, part.image = Ref(Rectangle::of(object));
            part.ui_Canvas = hud->object()->get<Canvas>();
        },
        Ref(hud->object()));
    auto pin = put<FollowWorldObj>(
        [&](auto& part, auto& object) {
            part.worldPos = target, part.rectTrans = Ref(Rectangle::of(object));
        },
        Ref(hud->object()));
    pass(0.3);
    // Taken after the followers have had their 0.3 s, so the two screen parts below are compared
    // with the target's current pixel, to within 2.
    const Vec2 pixel = Camera::main()->toScreen(target->position());
    // The cube and the watcher were left at the origin, so the target's position is also the
    // direction towards it.
    EXPECT_LT(angleBetween(cube->object()->up(), target->position()), 0.1f);
    // Multiplying by (1, 0, 1) drops the height: the sign turns to the camera about the vertical
    // only and does not tilt.
    EXPECT_LT(angleBetween(sign->object()->forward(), (eye->position() - target->position()) * Vec3(1, 0, 1)),
              1);
    EXPECT_LT(angleBetween(watcher->object()->forward(), target->position()), 0.1f);
    EXPECT_TRUE(probe->isColliderContainsPoint);
    EXPECT_LT(glm::distance(tag->image->toScreen(Vec2(0)), pixel), 2);
    EXPECT_LT(glm::distance(Vec2(pin->object()->position()), pixel), 2);
}

TEST_F(SmallParts, SceneryMovesAndEffectsEnd) {
    begin();
    auto clouds = put<RotaCloudMap6>([](auto& part, auto&) { part.moveSpeed = 1; });
    auto grenade = put<MolotovRota>([](auto& part, auto&) { part.rotaDir = {0, 2, 0}; });
    auto wave = put<MoveWave>([](auto& part, auto& object) {
        part.wave = object.template add<ModelRenderer>();
        part.waveSpeed = 2;
    });
    auto blast = put<AerialExplosion>([](auto& part, auto& object) {
        part.SparkParticles = object.template add<ParticleSystem>();
        part.SparkParticles->setEffect("MetalSparks");
        object.template add<UseUnscaledTime>()->Active = true;
    });
    auto deco = put<MapDeco>([](auto& part, auto& object) {
        Problems problems;
        auto text = parseOutline("- Deco\n  Trigger name=trigger1\n  State name=Rests", "", problems);
        part.animator = object.template add<Animator>();
        // The outline has one trigger and one state with no transition, so nothing uses up the
        // trigger and its flag can still be read later. No clip is needed, hence the loader that
        // returns null.
        part.animator->machine = StateMachine::read(text.at(0), "", problems, [](auto) { return nullptr; });
        part.time = 0.4f, part.randomMax = 2;
    });
    EXPECT_TRUE(blast->SparkParticles->isPlaying());
    EXPECT_TRUE(blast->SparkParticles->realTime);
    EXPECT_FALSE(deco->animator->flag("trigger1"));
    // Twelve frames of 0.05 s make 0.6 s, which is past the deco's time of 0.4.
    for (int i = 0; i < 12; ++i) frame();
    // A moveSpeed of 1 gives about one degree a frame, not a second; the tolerance allows for one
    // frame more or less.
    EXPECT_NEAR(clouds->object()->eulerAngles().y, 12, 1.01);
    // The offset follows from the world's total time, not from the time since the wave was made.
    EXPECT_FLOAT_EQ(wave->wave->offset("_MainTex").y, 2 * world().time());
    EXPECT_TRUE(deco->animator->flag("trigger1"));
    const float turned = grenade->object()->eulerAngles().y;
    EXPECT_GT(turned, 10);
    // A frame at time scale 0 must leave the grenade's angle as it was, so its turning depends on
    // scaled time.
    world().setTimeScale(0);
    frame();
    EXPECT_FLOAT_EQ(grenade->object()->eulerAngles().y, turned);
    world().setTimeScale(1);

    auto shell = put<ColliderTrigger>(
        [](auto& part, auto&) { part.impactDunecrest = resources().load<SceneObject>("ImpactSand"); });
    shell->DrawDecal(ahead(20));
    // The decal is looked up by name, so the spawned object has to carry the name of its asset.
    EXPECT_LT(distance(world().findObject("ImpactSand")->position(), ahead(20)), 0.01f);
}

TEST_F(SmallParts, PooledThingsGoBackByThemselves) {
    begin();
    auto timed = put<ObjectPool_PushToPool>([](auto& part, auto&) { part.waitTime = 1; });
    auto line = put<ObjectPool_UIBattleActivityItem>(
        [](auto& part, auto& object) { part.canvasGroup = object.template add<OpacityGroup>(); });
    // The two built objects serve as patterns, and the checks look at what the pool hands out for
    // them.
    Ref<SceneObject> first = ObjectPool::Instance()->PopFromPool(Ref(timed->object())),
                     second = ObjectPool::Instance()->PopFromPool(Ref(line->object()));
    // After 1.5 s the one with a waitTime of 1 is back while the other still shows; 4 s later that
    // one has gone too.
    pass(1.5);
    EXPECT_FALSE(first->isActive());
    EXPECT_TRUE(second->isActive());
    pass(4);
    EXPECT_FALSE(second->isActive());
}

TEST_F(SmallParts, AWeaponFindsItsPlaceAndItsSounds) {
    begin();
    auto places = put<WeaponPosition>([](auto& part, auto&) {
        // Valid indices are 0 to 2. Asking for 3 goes past the end and must give null rather than
        // fail.
        part.positions = {nullptr, world().create("Weapon2"), world().create("Turret2")};
    });
    EXPECT_EQ(places->GetWeaponTransformByTurret(2), places->positions[2]);
    EXPECT_FALSE(places->GetWeaponTransform(3));

    auto sounds = put<WeaponAnimationEvent>([](auto& part, auto& object) {
        // WeaponAudioSource is not assigned here; the part has to find the source on its own
        // object.
        object.template add<SoundSource>();
        part.AudioClips = {resources().load<SoundClip>("Click")};
    });
    frame();
    // There is a single clip, so index 1 is out of range and must stay silent, while index 0
    // plays.
    sounds->AnimationAudioEvent(1);
    EXPECT_FALSE(sounds->WeaponAudioSource->isPlaying());
    sounds->AnimationAudioEvent(0);
    EXPECT_TRUE(sounds->WeaponAudioSource->isPlaying());
}

TEST_F(SmallParts, APanelMakesRoomForWhatUnfolds) {
    begin();
    auto outer = put<YImage>([](auto&, auto&) {}, Ref(hud->object()));
    auto fitter = put<ContentSizeFitterHelper>(
        [](auto& part, auto& object) {
            Rectangle::of(object)->setSize({100, 50});
            part.moreHeight = 10, part.parentSizeOffset = {200, 30};
        },
        Ref(outer->object()));
    fitter->OnRectTransformDimensionsChangeEvent(true);
    // Unfolded, the height is 30 + 50 + 10 = 90: the offset, the part's own height and moreHeight.
    // Folded, only the offset's 30 is left. The width is the offset's 200 both times.
    EXPECT_EQ(outer->rectangle().size(), Vec2(200, 90));
    fitter->OnRectTransformDimensionsChangeEvent(false);
    EXPECT_EQ(outer->rectangle().size(), Vec2(200, 30));
}

}
}
