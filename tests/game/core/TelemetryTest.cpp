/*
 * Checks two separate components by running frames: one that groups frames for telemetry, judged
 * by the lines it logs, and the match clock, judged by the time it reports.
 */
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/TimeController.h"
#include "tests/WorldTest.h"

class TelemetryTest : public WorldTest {};

TEST_F(TelemetryTest, GroupsFramesByWhatThePlayerSees) {
    auto& manager = Create<AndroidPerformanceTunerManager>("Tuner");
    std::vector<std::string> lines;
    Log::Listener log([&](const Log::Line& line) {
        lines.emplace_back(line.text);
        return true;
    });
    // No frame has run since the component was created, so it refuses. Two frames later it takes
    // annotations.
    manager.AddAnnotation("MainScene", false, context::MainMenu);
    EXPECT_EQ(lines.back(), "trying to add annotations while not inited");
    Frame::RunDriven(2);

    manager.AddAnnotation("GameScene", false, context::Gameplay);
    Frame::RunDriven(3);
    manager.OnStartAd();
    Frame::RunDriven();
    manager.OnFinishAd();
    lines.clear();
    manager.AddAnnotation("MainScene", true, context::MainMenu);
    EXPECT_THAT(lines, testing::ElementsAre("adding annotation MainScene  loading  MainMenu"));
    Frame::RunDriven();
    manager.AddAnnotation("MainScene", false, context::MainMenu);
    // Only the one frame since the loading annotation is counted here; the three gameplay frames
    // and the one during the ad are not mixed in.
    EXPECT_THAT(lines.back(), testing::StartsWith("Telemetry upload with request MainMenu: 1 frames"));
}

TEST_F(TelemetryTest, TheMatchClockFollowsItsSpeed) {
    auto& clock = Create<TimeController>("Clock");
    clock.Play(0.5f);
    // Sixty driven frames make about one second, so at half speed the clock shows 0.5.
    Frame::RunDriven(60);
    EXPECT_NEAR(clock.Time(), 0.5f, 0.02f);
    EXPECT_NEAR(clock.FixedTime(), 0.5f, 0.02f);
    float time = clock.Time();
    clock.Pause();
    Frame::RunDriven(10);
    EXPECT_EQ(clock.Time(), time);
    // A negative speed is raised to 0.
    clock.SimulationSpeed(-1);
    EXPECT_EQ(clock.SimulationSpeed(), 0);
    EXPECT_TRUE(clock.IsPaused());
}
