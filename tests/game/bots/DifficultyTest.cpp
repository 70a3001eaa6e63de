/*
 * Checks how a bot's setting grows or shrinks with its level: the start value times the factor to
 * the power of the level, held at the end value.
 */
#include <gtest/gtest.h>

#include "game/bots/BotController.h"
#include "tests/HeardLog.h"

TEST(DifficultyTest, GoesFromStartToEndByAFactorForEachLevel) {
    EXPECT_FLOAT_EQ(BotController::EvalParam(2, 10, 1.5f, 0, "up"), 2);
    // 2 * 1.5^3 is 6.75; at level 5 it would be about 15.2, so 10 holds it.
    EXPECT_FLOAT_EQ(BotController::EvalParam(2, 10, 1.5f, 3, "up"), 6.75f);
    EXPECT_FLOAT_EQ(BotController::EvalParam(2, 10, 1.5f, 5, "up"), 10);
    EXPECT_FLOAT_EQ(BotController::EvalParam(1, 0.2f, 0.8f, 3, "down"), 0.512f);
    EXPECT_FLOAT_EQ(BotController::EvalParam(1, 0.2f, 0.8f, 20, "down"), 0.2f);
    HeardLog log;
    EXPECT_FLOAT_EQ(BotController::EvalParam(1, 0.2f, 0, 3, "shoot delay"), 0.2f);
    EXPECT_EQ(log.lines, std::vector<std::string>{"multiplier for shoot delayis 0"});
}
