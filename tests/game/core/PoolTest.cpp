/*
 * Builds a small template with a PoolObject and a Shot as its controller, and lets a Pool hand out
 * copies of it and take them back. The counts of active and reserved copies and the story each
 * Shot writes about itself show what the pool did. Further tests cover copies that give back
 * others, parents that are destroyed and a pool that ends before its copies.
 */
#include "game/core/Pool.h"

#include <nlohmann/json.hpp>

#include "engine/objects/Known.h"
#include "engine/objects/TreeReader.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

namespace {

/// Takes another one back when it goes, as a shot does with its trail.
class Shot : public Component, public IPoolObjectController {
public:
    // Collects the pool's calls in their order, so a test can compare a copy's whole life with one
    // string.
    std::string life;
    Ref<PoolObject> trail;

    void OnCreateInPool(PoolObject&) override { life += "made "; }
    void OnGetFromPool() override { life += "taken "; }
    void OnRemoveToPool() override {
        life += "back ";
        if (trail) trail->RemoveToPool();
    }
    void RemoveToPool() override { Get<PoolObject>()->RemoveToPool(); }
};
const Known<Shot> known("Shot");

class PoolTest : public WorldTest {
protected:
    PoolTest() {
        root.reset(TreeReader::NewObject());
        // "#Shot" points the controller at the Shot component of the same object, through which
        // the pool's calls reach it.
        Json json = {{"name", "Shot"}, {"PoolObject", {{"m_controller", "#Shot"}}}, {"Shot", Json::object()}};
        TreeReader("test").ReadTemplate(*root, json);
        original = root->Get<PoolObject>();
    }
    // Owns the template; original points into it and is valid as long as root lives.
    std::unique_ptr<Object> root;
    PoolObject* original;
};

}  // namespace

TEST_F(PoolTest, ReusesWhatWasGivenBackFirst) {
    auto& pool = Create<Pool>("Pool");
    PoolObject* first = pool.Get(original);
    PoolObject* second = pool.GetAndActivate(original);
    EXPECT_FALSE(first->object().active());
    EXPECT_TRUE(second->object().active());
    // The copies are numbered from 0, so the second one gets 1.
    EXPECT_EQ(second->object().name(), "Shot_PoolRuntime1");
    // Both count as active, though the first was taken with Get and its object is still switched
    // off.
    EXPECT_EQ(pool.ActiveCount(original), 2);

    second->RemoveToPool();
    first->RemoveToPool();
    EXPECT_EQ(pool.ReserveCount(original), 2);
    // The reserve is a queue: second was given back first and is therefore the first to be taken
    // again.
    EXPECT_EQ(pool.Get(original), second);
    EXPECT_EQ(pool.Get(original), first);
    EXPECT_EQ(first->GetController<Shot>()->life, "made taken back taken ");
}

TEST_F(PoolTest, CopiesOutliveTheFightTheyWereTakenFor) {
    auto& pool = Create<Pool>("Pool");
    for (int fight = 0; fight < 3; ++fight) {
        Object& arena = CreateObject("Arena");
        pool.defaultObjectParent(&arena);
        for (int i = 0; i < 5; ++i) EXPECT_EQ(pool.GetAndActivate(original)->object().parent(), &arena);
        // Must come before the arena is destroyed, because the copies are its children and would
        // go with it.
        pool.RemoveToPoolAll();
        Destroy(&arena);
        Frame::RunDriven();
        EXPECT_EQ(pool.ActiveCount(original), 0);
        // Still five after each fight, so later fights reuse the copies of the first.
        EXPECT_EQ(pool.ReserveCount(original), 5);
    }
}

TEST_F(PoolTest, GivingBackAllCopesWithCopiesThatGiveBackOthers) {
    HeardLog log;
    auto& pool = Create<Pool>("Pool");
    Shot* shot = pool.GetAndActivate<Shot>(original);
    shot->trail = pool.Get(original);
    // Giving back the shot also gives back its trail while the pool is still going through its
    // active copies. The trail must go back once, without a complaint.
    pool.RemoveToPoolAll();
    EXPECT_EQ(pool.ActiveCount(original), 0);
    EXPECT_EQ(pool.ReserveCount(original), 2);
    EXPECT_TRUE(log.lines.empty());

    // The copy is already in the pool, so the call is refused with one line; a second line would
    // mean that it had reached the trail too.
    shot->RemoveToPool();
    EXPECT_EQ(log.lines,
              std::vector<std::string>{"Can't add object to pool: current status already = InPool"});
    EXPECT_EQ(pool.ReserveCount(original), 2);
}

TEST_F(PoolTest, ACopyWithoutItsPoolEnds) {
    HeardLog log;
    auto& pool = Create<Pool>("Pool");
    Ref<PoolObject> copy = pool.GetAndActivate(original);
    Destroy(&pool.object());
    Frame::RunDriven();
    copy->RemoveToPool();
    // The copy outlived its pool, but with no place to return to it is destroyed, which empties
    // the Ref.
    EXPECT_FALSE(copy);
}
