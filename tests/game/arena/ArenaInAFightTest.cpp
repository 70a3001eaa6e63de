/*
 * Starts real fights in the pit between two cars that nobody drives, then moves the cars or the
 * ground and looks at what follows. Each test opens a game mode first and then calls StartBefore,
 * which returns once the fight has begun or five seconds have passed.
 */
#include <span>

#include "engine/device/DeviceFacts.h"
#include "game/arena/ArenaBackground.h"
#include "game/arena/CustomArena.h"
#include "game/arena/ground/DestroyableGround.h"
#include "game/arena/modes/DebugCarSettings.h"
#include "game/configuration/ApplicationSettings.h"
#include "tests/game/arena/MatchTest.h"

class ArenaInAFightTest : public MatchTest {
protected:
    /// Two cars that nobody drives, in the pit.
    void StartBefore(const std::string& background) {
        // Both values are shared by the whole process and are changed just for applying the debug
        // settings. They go back before the wait, so a fight that doesn't start leaves nothing
        // behind.
        auto before = std::exchange(ApplicationSettings::configuration, Configuration::Development);
        bool wasDebugBuild = std::exchange(DeviceFacts::Own().isDebugBuild, true);
        constexpr auto off = ArenaController::ControlType::Off;
        series().ApplyDebugSettings(
            {{{0, {"Scout_IV", 0, false, off}}, {1, {"Tank_I", 0, false, off}}}, "pit", background, -1});
        ApplicationSettings::configuration = before;
        DeviceFacts::Own().isDebugBuild = wasDebugBuild;
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
    }
};

TEST_F(ArenaInAFightTest, DebugBackgroundsMoveTheirLayersButNotTheirRuler) {
    Open(GameMode::CompetitiveLeague);
    for (auto& id : {CustomArena::debugBackground1, CustomArena::debugBackground2}) {
        SCOPED_TRACE(id);
        StartBefore(id);
        CustomArena& place = *Find<CustomArena>();
        ASSERT_EQ(place.CustomBackgroundName(), id);
        auto x = [&](const char* name) { return place.arenaBackground->object().Child(name)->position().x; };
        // The ruler has to stay first, because the last check skips one entry and expects the
        // other four to have moved.
        const char* nearToFar[] = {"Ruler", "NearLayer", "MiddleLayer", "FarLayer", "Sky"};
        std::map<std::string, float> before;
        for (const char* name : nearToFar) before[name] = x(name);

        // Both drive the same way, so the middle between them moves as well.
        for (int player : {1, 2}) car(player).movementDirection(1);
        Pass(0.5f);
        EXPECT_EQ(x("Ruler"), before["Ruler"]);
        for (const char* name : std::span(nearToFar).subspan(1)) EXPECT_NE(x(name), before[name]) << name;
    }
}

TEST_F(ArenaInAFightTest, AStandingCarDropsIntoTheCraterBelowIt) {
    Open(GameMode::CompetitiveLeague);
    StartBefore("city");
    // The cars come to rest first, as a car that still moves would prove nothing about a standing
    // one.
    Pass(2);
    Vector2 place = car(1).position().flat();
    Find<DestroyableGround>()->RemoveGround(place, 8, 0);
    Pass(0.6f);
    EXPECT_LT(car(1).position().y, place.y - 1);
}
