#pragma once

#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

/// For tests with objects. Each begins with one empty scene and with clocks at 0 that it drives itself:
/// `Frame::RunDriven(3);`
class WorldTest : public testing::Test {
protected:
    WorldTest() {
        Clock::Drive(0);
        Random::Game().Seed(1);
        Random::Looks().Seed(1);
        Scenes::active(&Scenes::Make("Test"));
    }
    ~WorldTest() override { Scenes::CloseAll(); }
};
