/*
 * Feeds wall and ground contacts to the sparkles controller and looks at which emitters burn.
 * Contacts are gathered by Add and turned into lit emitters by the next InnerUpdate, so a place
 * that is not reported again goes dark one update later.
 */
#include "game/cars/effects/DeathWallSparkles.h"
#include "game/cars/effects/SparklesController.h"
#include "tests/HeardLog.h"
#include "tests/game/cars/weapons/FiringRange.h"

class SparklesTest : public WorldTest, protected FiringRange {
protected:
    using Info = SparklesController::SparklesSpawnInfo;

    SparklesTest() {
        auto& settings = *Load<Object>("effects/sparkles");
        sparkles = Copy(settings).Get<SparklesController>();
    }

    /// Where sparks fly now, from left to right.
    static std::vector<float> Lit() {
        std::vector<float> places;
        // Emitters stand at the root of the scene and may stay there unlit, so the emission is
        // checked as well. Sorting makes the result independent of their order in the scene.
        for (Object* object : Scenes::active()->roots()) {
            auto* particles = object->Get<DeathWallSparkles>() ? object->GetBelow<ParticleSystem>() : nullptr;
            if (particles && particles->emission()) places.push_back(object->position().x);
        }
        std::sort(places.begin(), places.end());
        return places;
    }

    SparklesController* sparkles;
};

TEST_F(SparklesTest, FewEmittersServeManyContacts) {
    for (float x = 0; x < 10; ++x) sparkles->Add(Info::Machine({x, 1}, "DeathWall_L", 1));
    sparkles->InnerUpdate();
    // Of ten contacts on the left wall the first three get an emitter.
    EXPECT_EQ(Lit(), (std::vector<float>{0, 1, 2}));

    for (float x = 20; x < 30; ++x) sparkles->Add(Info::Machine({x, 1}, "DeathWall_R", 2));
    sparkles->Add(Info::Ground({50, 0}, "DeathWall_R"));
    sparkles->Add(Info::Ground({51, 0}, "DeathWall_R"));
    sparkles->InnerUpdate();
    // On the right wall the last three of ten win, and of the two ground contacts the later one.
    // The left wall had no new contact, so it is dark.
    EXPECT_EQ(Lit(), (std::vector<float>{27, 28, 29, 51}));

    sparkles->InnerUpdate();
    EXPECT_TRUE(Lit().empty());
    sparkles->Add(Info::Machine({5, 1}, "DeathWall_L", 1));
    sparkles->InnerUpdate();
    EXPECT_EQ(Lit(), std::vector<float>{5});
    sparkles->Clear();
    EXPECT_TRUE(Lit().empty());
    // Clearing also hands the emitters back to the pool, beyond switching them off.
    EXPECT_EQ(pool().ActiveCount(Load<PoolObject>("effects/wall-sparks")), 0);
}

TEST_F(SparklesTest, AnUnknownWallCountsAsTheLeftOne) {
    HeardLog log;
    EXPECT_EQ(SparklesController::ParseDeathWallName("DeathWall_R"), SparklesController::DeathWall::Right);
    EXPECT_EQ(SparklesController::ParseDeathWallName("Wall"), SparklesController::DeathWall::Left);
    EXPECT_EQ(log.lines, std::vector<std::string>{"Incorrect deathwall name 'Wall'"});
}
