/*
 * Checks the global_parameters event after menu taps, won fights, a lost fight and an exit. A
 * shared template supplies the cases, while each derived class supplies the key, the set-up and
 * the rule for the expected value. A case clears the recorded events, plays, and then compares the
 * event with that value. One object serves all cases of a suite, so SetUp must put the expectation
 * back to zero.
 */
#include "game/debug/suites/Steps.h"

using namespace Steps;

namespace Analytics::GlobalParams {

/// The five cases that each global parameter goes through.
template <class Own>
class GlobalParameterTest : public TestSuite {
public:
    Task<> StartValue() {
        return Try([] { return TapEach({"LeaderboardsButton", "CrossButton"}); }, 0);
    }
    Task<> one_WinFight() {
        return Try([] { return TransitionManager::WinFight(1); }, 1);
    }
    Task<> SeriesOfWinFight() {
        return Try([] { return TransitionManager::WinFight(2); }, 2);
    }
    Task<> one_LoseFight() {
        return Try([] { return TransitionManager::LoseFight(1); }, 0);
    }
    Task<> one_ExitFight() {
        return Try([] { return TransitionManager::WinFight(0); }, 0);
    }

    // Own must declare SetUp itself: Suite takes the type it constructs from that member pointer,
    // so an inherited SetUp would build the base instead.
    static Suite Known(const std::string& name) {
        return Suite("Analytics.GlobalParams." + name, &Own::SetUp,
                     {CASE(Own, StartValue), CASE(Own, one_WinFight), CASE(Own, SeriesOfWinFight),
                      CASE(Own, one_LoseFight), CASE(Own, one_ExitFight)},
                     {.categories = {"Events"}, .ignore = "GlobalParams disabled in build"});
    }

private:
    // Takes a plain function pointer, which only lambdas without captures turn into, so nothing
    // captured can dangle while play is suspended.
    Task<> Try(Task<> (*play)(), int wins) {
        AnalyticObserver::ClearAnalyticsEventSents();
        co_await play();
        co_await Expect("global_parameters").AddParam(Own::key, static_cast<Own&>(*this).After(wins)).Check();
    }
};

class Test_max_win_streak : public GlobalParameterTest<Test_max_win_streak> {
public:
    static constexpr const char* key = "max_win_streak";
    int temp_max_win_streak = 0;

    Task<> SetUp() {
        co_await TransitionManager::LoginAndReset();
        temp_max_win_streak = 0;
    }
    int After(int wins) { return temp_max_win_streak = std::max(temp_max_win_streak, wins); }
};

class Test_total_battles_won : public GlobalParameterTest<Test_total_battles_won> {
public:
    static constexpr const char* key = "total_battles_won";
    int temp_total_battles_won = 0;

    Task<> SetUp() {
        co_await TransitionManager::LoginAndReset();
        temp_total_battles_won = 0;
    }
    // After the reset, 2 wins give 0 + 2 = 2 and a lost fight leaves 0.
    int After(int wins) { return temp_total_battles_won += wins; }
};

static const Suite streak = Test_max_win_streak::Known("Test_max_win_streak");
static const Suite won = Test_total_battles_won::Known("Test_total_battles_won");

}  // namespace Analytics::GlobalParams
