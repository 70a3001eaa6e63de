#include "engine/device/Application.h"

#include <gmock/gmock.h>

#include "engine/device/Browser.h"
#include "engine/device/Option.h"
#include "tests/HeardLog.h"

namespace {

const Option duel("--duel", "LEFT RIGHT N", "for this test");
const Option quiet("--quiet", "", "for this test");

TEST(OptionTest, TakesItsValuesOrTellsWhatIsWrong) {
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--quiet", "--duel", "Ada", "--quiet", "-3"}), "");
    EXPECT_TRUE(quiet.isGiven());
    EXPECT_EQ(duel.text(1), "--quiet");
    EXPECT_EQ(duel.number(0, 2), -3);
    EXPECT_EQ(Option::Read({}), "");
    EXPECT_FALSE(quiet.isGiven());
    EXPECT_EQ(duel.number(7, 2), 7);
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--dull"}), "there is no option \"--dull\"");
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--duel", "Ada"}), "--duel lacks its RIGHT");
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--duel", "Ada", "Bob", "3x"}),
              "--duel needs a whole number, not \"3x\"");
    EXPECT_THAT(Option::List(), testing::HasSubstr("  --duel LEFT RIGHT N  for this test\n"));
    Option::Read({});
}

struct Listener {
    std::string name;
    std::vector<std::string>& heard;
    void Hear() { heard.push_back(name); }
    void Fail() { throw std::runtime_error(name); }
};

TEST(MomentTest, TellsEveryoneInOrderOfTheirPlaces) {
    std::vector<std::string> heard;
    Listener a{"a", heard}, b{"b", heard}, c{"c", heard};
    Application::Moment moment;
    moment.Add(5, &a, &Listener::Hear);
    moment.Add(-5, &b, &Listener::Hear);
    moment.Add(0, &c, &Listener::Fail);
    moment.Add(5, &c, &Listener::Hear);
    HeardLog log;
    moment();
    EXPECT_EQ(heard, (std::vector<std::string>{"b", "a", "c"}));
    EXPECT_EQ(log.lines.size(), 1u);
    moment.Remove(&a, &Listener::Hear);
    moment.Remove(&c, &Listener::Fail);
    moment();
    EXPECT_EQ(heard, (std::vector<std::string>{"b", "a", "c", "b", "c"}));
}

TEST(BrowserTest, OpensOnlyPagesAndTheStore) {
    HeardLog log;
    EXPECT_TRUE(Browser::Open("https://example.com/a?b=c"));
    EXPECT_TRUE(Browser::Open("market://details?id=some.game"));
    for (const char* refused : {"file:///etc/passwd", "market://search?q=x", "https://", "--help", "",
                                "https://example.com/\n", "javascript:alert(1)"})
        EXPECT_FALSE(Browser::Open(refused)) << refused;
    EXPECT_EQ(Browser::last(), "market://details?id=some.game");
}

}  // namespace
