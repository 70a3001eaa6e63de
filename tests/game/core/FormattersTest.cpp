/*
 * Compares shortened numbers and durations with the texts a player would see, including the values
 * at the borders between units.
 */
#include <gtest/gtest.h>

#include "game/core/NumbersFormatter.h"
#include "game/core/TimeFormatter.h"

TEST(FormattersTest, LargeNumbersAreShortened) {
    // Shortening starts at 10000. The unit is chosen before rounding, so 999999 becomes 1000K and
    // not 1M. Thousands keep no decimals, millions up to two and billions up to three.
    const std::pair<double, const char*> cases[] = {
        {0, "0"},         {9999, "9999"},       {10000, "10K"},         {12499, "12K"},
        {12500, "13K"},   {999999, "1000K"},    {1500000, "1.5M"},      {1005000, "1.01M"},
        {2000000, "2M"},  {999999999, "1000M"}, {2147483647, "2.147B"}, {-15000, "-15K"},
        {-9999, "-9999"}, {12499.6, "12K"},     {7.25, "7.25"},         {-2147483648.0, "-2.147B"}};
    for (auto& [number, text] : cases) EXPECT_EQ(NumbersFormatter::ToKMB(number), text) << number;
}

TEST(FormattersTest, TimeIsToldInItsLargestUnits) {
    struct {
        double seconds;
        const char* text;
        // What is left below the unit one finer than the last shown, down to seconds: "1d 01h"
        // leaves 1.5 past the whole minute, "1h 02m" leaves 0.25 past the whole second.
        float refresh;
    } cases[] = {{86400 + 3600 + 60 + 1.5, "1d 01h", 1.5f},
                 {2 * 86400, "2d 00h", 0},
                 {3600 + 125.25, "1h 02m", 0.25f},
                 {0.4, "0s", 0.4f},
                 {59, "59s", 0},
                 {0, "0s", 0}};
    for (auto& one : cases) {
        auto formatted = TimeFormatter::ShortFormat(one.seconds);
        EXPECT_EQ(formatted.value, one.text);
        EXPECT_NEAR(formatted.timeToChangingInSeconds, one.refresh, 0.002f) << one.text;
    }
    auto shortest = TimeFormatter::ShortestFormat(86400 + 3600 + 60 + 1.5);
    EXPECT_EQ(shortest.value, "1d");
    EXPECT_NEAR(shortest.timeToChangingInSeconds, 61.5f, 0.002f);
}
