/*
 * Checks durations in both directions, from text to seconds and from seconds to text.
 */
#include <gtest/gtest.h>

#include "game/configuration/document/Duration.h"

using VModules::GameConfiguration::SpecialTypes::Duration;

TEST(Duration, IsReadFromCountAndUnit) {
    // One space parts count and unit. An empty unit means seconds and an empty count means 0; 1.5
    // h is 1.5 * 3600 = 5400.
    struct {
        const char* text;
        float seconds;
    } right[] = {{"1.5 h", 5400},      {"10 ", 10},     {" min", 0},
                 {"2 weeks", 1209600}, {"90 secs", 90}, {"1 day", 86400}};
    for (auto& one : right) EXPECT_EQ(Duration(std::string_view(one.text)), one.seconds) << one.text;
    for (const char* text : {"10", "10  h", "10 Hours", "ten h", "1 day 2 h", ""})
        EXPECT_ANY_THROW(Duration(std::string_view(text))) << text;
}

TEST(Duration, IsWrittenInItsLargestUnit) {
    // 90 / 60 gives 1.5 minutes; less than a second gives no text.
    struct {
        float seconds;
        const char* text;
    } cases[] = {{604800, "1 week"},
                 {1209600, "2 weeks"},
                 {90, "1.5 minutes"},
                 {3600, "1 hour"},
                 {1, "1 second"},
                 {0.5f, ""},
                 {-5, ""}};
    for (auto& one : cases) EXPECT_EQ(Duration(one.seconds).ToString(), one.text);
}
