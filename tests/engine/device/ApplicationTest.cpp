/*
 * Checks what the game does around its start: reading the command line, keeping numbers
 * independent of the desktop's locale, telling listeners of a moment, and opening links. The
 * options are static objects that Option::Read finds by itself, so their values are shared by
 * whatever reads them later. The locale is tested in child processes, as it changes the
 * environment of the whole process.
 */
#include "engine/device/Application.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <locale.h>
#include <unistd.h>

#include <clocale>
#include <cstdlib>

#include "engine/device/Browser.h"
#include "engine/device/Option.h"
#include "tests/HeardLog.h"

namespace {

// The words of the second text name the values that must follow, here three, and turn up again in
// the messages about missing ones.
const Option duel("--duel", "LEFT RIGHT N", "for this test");
const Option quiet("--quiet", "", "for this test");

TEST(OptionTest, TakesItsValuesOrTellsWhatIsWrong) {
    // The three words after "--duel" are its values even when they look like options, so the
    // second "--quiet" is text(1).
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--quiet", "--duel", "Ada", "--quiet", "-3"}), "");
    EXPECT_TRUE(quiet.isGiven());
    EXPECT_EQ(duel.text(1), "--quiet");
    EXPECT_EQ(duel.number(0, 2), -3);
    // Each reading starts afresh: what was given before is forgotten, and number falls back to its
    // first argument.
    EXPECT_EQ(Option::Read({}), "");
    EXPECT_FALSE(quiet.isGiven());
    EXPECT_EQ(duel.number(7, 2), 7);
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--dull"}), "there is no option \"--dull\"");
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--duel", "Ada"}), "--duel lacks its RIGHT");
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--duel", "", "Bob", "3"}), "--duel lacks its LEFT");
    EXPECT_EQ(Option::Read(std::vector<std::string>{"--duel", "Ada", "Bob", "3x"}),
              "--duel needs a whole number, not \"3x\"");
    EXPECT_THAT(Option::List(), testing::HasSubstr("  --duel LEFT RIGHT N  for this test\n"));
    // Leaves no option given for the tests that follow.
    Option::Read({});
}

/// What the game reads as 0.7 once the window system has set the desktop's locale.
double SevenTenthsOnADesktop(const char* variable, const char* locale) {
    // LC_ALL overrides LC_NUMERIC, which overrides LANG; one left over could hide the variable
    // under test.
    for (const char* one : {"LANG", "LC_NUMERIC", "LC_ALL"}) unsetenv(one);
    setenv(variable, locale, 1);
    std::string line[] = {GAME_NAME, "--headless"};
    char* words[] = {line[0].data(), line[1].data()};
    Application application(2, words);
    // Takes the locale from the environment, after the Application has been made. If a decimal
    // comma got through, strtod would stop at the point and return 0.
    std::setlocale(LC_ALL, "");
    return std::strtod("0.7", nullptr);
}

TEST(ApplicationTest, NumbersAreReadAlikeOnEveryDesktop) {
    const char* comma = "de_DE.UTF-8";
    locale_t known = newlocale(LC_ALL_MASK, comma, nullptr);
    if (!known) GTEST_SKIP() << "this machine has no " << comma;
    freelocale(known);
    // EXPECT_EXIT runs its statement in a child process, so the changed variables and locale are
    // gone with it. The comparison reaches the parent as the exit code.
    for (const char* variable : {"LANG", "LC_NUMERIC", "LC_ALL"})
        EXPECT_EXIT(_exit(SevenTenthsOnADesktop(variable, comma) == 0.7 ? 0 : 1), testing::ExitedWithCode(0),
                    "")
            << variable;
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
    // Throws in the middle of the round. The others must still be told, and one line in the log
    // must speak of it.
    moment.Add(0, &c, &Listener::Fail);
    moment.Add(5, &c, &Listener::Hear);
    HeardLog log;
    moment();
    EXPECT_EQ(heard, (std::vector<std::string>{"b", "a", "c"}));
    EXPECT_EQ(log.lines.size(), 1u);
    // Listeners are removed by object and method together: c no longer fails but still hears.
    // Those at the same place are told in the order in which they were added.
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
    // A refused address does not replace the last one that was opened.
    EXPECT_EQ(Browser::last(), "market://details?id=some.game");
}

}  // namespace
