/*
 * Tests the pool that hands out objects made from templates and takes them back for reuse, with a
 * queue for each template. A test pops an object, pushes it back and pops again, while a counting
 * component records how often Init and OnPushToPool were called. Effects return by their own
 * clock, so simulated frames pass there in place of real time.
 */
#include "framework/pool/ObjectPool.h"
#include "battle/effects/PooledObjects.h"
#include "engine/Log.h"
#include "engine/scene/World.h"
#include <gtest/gtest.h>

using namespace game;

namespace {

class Counting : public IPoolObject {
    COMPONENT(Counting, IPoolObject);

public:
    int inits = 0, pushes = 0;
    void Init() override { ++inits; }
    void OnPushToPool() override { ++pushes; }
};
REGISTER_COMPONENT(Counting);

class ObjectPoolTest : public testing::Test {
protected:
    World w;
    LogCapture log;
    Ref<ObjectPool> pool = w.create("pool")->add<ObjectPool>();
    Ref<SceneObject> shot = templateWith<Counting>("shot");

    template <class T> Ref<SceneObject> templateWith(const char* name) {
        auto t = w.createTemplate(name);
        t->add<T>();
        return t;
    }
    size_t queued(const Ref<SceneObject>& prefab) { return pool->FindInContainer(prefab)->size(); }
    void pass(double seconds) {
        // Rounding can add one more step of a tenth, so the times in a test have to keep clear of
        // the limit they check.
        for (; seconds > 0; seconds -= 0.1) w.runFrame(0.1);
    }
};

TEST_F(ObjectPoolTest, GivesTheSameObjectAgain) {
    EXPECT_EQ(ObjectPool::Instance(), pool);
    auto first = pool->PopFromPool(shot);
    // PushToPool() empties the reference it is given; first stays behind to look at the object.
    auto given = first;
    pool->PushToPool(given);
    EXPECT_FALSE(given);
    EXPECT_FALSE(first->isActive());
    auto parent = w.create("parent");
    EXPECT_EQ(pool->PopFromPool(shot, false, true, parent.get()), first);
    EXPECT_TRUE(first->isActive());
    EXPECT_EQ(first->parent(), parent.get());
    auto counts = first->get<Counting>();
    EXPECT_EQ(counts->inits, 2);
    EXPECT_EQ(counts->pushes, 1);
}

TEST_F(ObjectPoolTest, KeepsAQueueForEachTemplateWhateverItsName) {
    // Has the same name on purpose: a queue found by name would mix the two.
    auto twin = templateWith<Counting>("shot");
    EXPECT_TRUE(pool->AddToPool(shot, 3));
    EXPECT_FALSE(pool->AddToPool(twin, 0));
    EXPECT_EQ(queued(shot), 3u);
    EXPECT_EQ(queued(twin), 0u);
    // With false as the third argument an empty queue gives null, where a plain call makes a new
    // object.
    EXPECT_FALSE(pool->PopFromPool(twin, false, false));
}

TEST_F(ObjectPoolTest, SkipsWhatWasDestroyedAndRefusesWhatCannotBePooled) {
    auto first = pool->PopFromPool(shot);
    auto given = first;
    pool->PushToPool(given);
    w.destroyNow(first);
    // The destroyed object was still queued; the pool passes it over and gives a live one.
    EXPECT_TRUE(pool->PopFromPool(shot));
    // This template has no pool component, so the request is logged and answered with null.
    EXPECT_FALSE(pool->PopFromPool(w.createTemplate("rock")));
    EXPECT_TRUE(log.has("Wrong type of object"));
}

TEST_F(ObjectPoolTest, ASceneChangeEmptiesIt) {
    pool->AddToPool(shot, 2);
    // A copy of the queue, to see what became of its objects once the pool has forgotten them.
    auto queue = *pool->FindInContainer(shot);
    pool->ReleasePool();
    w.runFrame(0.01);
    EXPECT_FALSE(queue[0]);
    EXPECT_EQ(queued(shot), 0u);
}

TEST_F(ObjectPoolTest, EffectsComeBackOnceAfterTheirTime) {
    auto effect = templateWith<ObjectPool_Effect>("effect");
    // Set on the template, so that the objects made from it wait two seconds as well.
    effect->get<ObjectPool_Effect>()->waitTime = 2;
    pool->AddToPool(effect, 1);  // handed out and taken back at once
    pass(3);
    ASSERT_EQ(queued(effect), 1u);
    auto out = pool->PopFromPool(effect);
    // Still out shortly before its two seconds are over, and back after the further 0.4.
    pass(1.8);
    EXPECT_TRUE(out->isActive());
    pass(0.4);
    EXPECT_FALSE(out->isActive());
    EXPECT_EQ(queued(effect), 1u);
}

TEST_F(ObjectPoolTest, AnItemWithASilencerStandsElsewhere) {
    auto gun = w.create("gun");
    auto item = gun->add<ObjectPool_Item>();
    item->PositionArsenal = Vec3(1);
    item->PositionArsenalSilencer = Vec3(2);
    // An active silencer selects the second position; switched off, it counts as missing.
    item->silencerObj = w.create("silencer", gun.get());
    EXPECT_EQ(item->GetPositionArsenal(), Vec3(2));
    item->silencerObj->setActive(false);
    EXPECT_EQ(item->GetPositionArsenal(), Vec3(1));
    EXPECT_EQ(item->GetScaleAccessory(), Vec3(1));
}

}
