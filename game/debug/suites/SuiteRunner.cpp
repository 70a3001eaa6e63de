/*
 * Lets the game test itself from the command line and quit with a result code. Prepare checks the
 * choice and sets up the start, and Start launches a detached task that waits for the main scene.
 * That task shortens the search for opponents, runs the chosen cases one after another, writes the
 * report and quits. For each case the runner fills the shared TestContext, plays set-up and method
 * while collecting error lines, reports, and clears the context again.
 */
#include "game/debug/suites/SuiteRunner.h"

#include <cstdio>
#include <fstream>
#include <mutex>
#include <nlohmann/json.hpp>

#include "engine/device/Application.h"
#include "engine/device/Option.h"
#include "engine/files/PreferenceStore.h"
#include "game/configuration/Config.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/debug/driver/AnalyticEventBuilder.h"
#include "game/debug/driver/AnalyticObserver.h"
#include "game/debug/suites/Suite.h"
#include "game/start/Login.h"

using enum TestContext::Status;

namespace {

const Option suitesOption("--suites", "WHICH", "the game tests itself: all, a category, a suite or a case");
const Option junitOption("--junit", "FILE", "writes there how each case of --suites ended");
const Option unskipOption("--unskip", "", "--suites also runs ignored cases and those of other versions");

// Choosing

bool EndsInName(const std::string& whole, const std::string& name) {
    // The dot keeps matches to whole names: "CheckGamePlay" and "Test_Logic.CheckGamePlay" both
    // find Smoke.Test_Logic.CheckGamePlay, but "GamePlay" does not.
    return whole == name || whole.ends_with("." + name);
}

bool IsChosen(const Suite& suite, const Case& one, const std::string& which) {
    // Comes before the test of isExplicit, so naming a case is the one way to start an explicit
    // one.
    if (EndsInName(suite.name + "." + one.name, which)) return true;
    auto hasCategory = [&](const Case::Marks& marks) {
        return std::ranges::count(marks.categories, which) > 0;
    };
    return !one.marks.isExplicit && (which == "all" || EndsInName(suite.name, which) ||
                                     hasCategory(suite.marks) || hasCategory(one.marks));
}

/// By their order numbers, then those without one by name.
std::vector<const Case*> Chosen(const Suite& suite, const std::string& which) {
    // The pointers lead into suite.cases and hold only as long as the suite lives.
    std::vector<const Case*> cases;
    for (const Case& one : suite.cases)
        if (IsChosen(suite, one, which)) cases.push_back(&one);
    std::ranges::sort(
        cases, {}, [](const Case* one) { return std::pair(one->marks.order.value_or(INT_MAX), one->name); });
    return cases;
}

// Written rows win over the source. Otherwise the rows grow by one argument per round: with the
// values A and B and two arguments, one empty row becomes A, B and then AA, AB, BA, BB. A case
// without arguments keeps the single empty row and so runs once. A case with arguments needs rows
// or a source, because the source is called without a null check.
std::vector<Case::Arguments> RowsOf(const Case& one) {
    if (!one.marks.rows.empty()) return one.marks.rows;
    std::vector<Case::Arguments> rows = {{}};
    for (size_t i = 0; i < one.argumentCount; ++i) {
        std::vector<Case::Arguments> longer;
        for (const Case::Arguments& row : rows)
            for (const std::string& value : one.marks.source()) longer.emplace_back(row).push_back(value);
        rows = std::move(longer);
    }
    return rows;
}

std::string NameOf(const Case& one, const Case::Arguments& row) {
    std::string list;
    for (const std::string& argument : row) list += (list.empty() ? "" : ", ") + argument;
    return row.empty() ? one.name : one.name + "(" + list + ")";
}

// The first reason found is the one reported: the suite's, then the case's, then the version's. An
// empty result means that the case may run.
std::string WhySkipped(const Suite& suite, const Case& one) {
    if (!suite.marks.ignore.empty()) return suite.marks.ignore;
    if (!one.marks.ignore.empty()) return one.marks.ignore;
    return one.marks.version ? one.marks.version->BeforeTest(one) : "";
}

// One case

/// The error lines of all threads, and what ended the case.
Task<std::vector<std::string>> Play(const Suite& suite, const Case& one, TestSuite& object,
                                    Case::Arguments row) {
    // Errors may be logged from other threads while the case runs, so the listener adds its lines
    // under this lock.
    std::mutex mutex;
    std::vector<std::string> lines;
    std::string failure;
    {
        // The inner block ends the listener's life before the lines are read and returned, which
        // is why that part takes no lock.
        Log::Listener listener([&](const Log::Line& line) {
            if (line.level != Log::Level::Error) return false;
            std::lock_guard lock(mutex);
            lines.emplace_back(line.text);
            return true;
        });
        try {
            // The set-up runs anew for every case and inside the try, so a failing one fails the
            // case and its method is not started.
            co_await suite.setUp.run(object, {});
            co_await one.run(object, row);
        } catch (const std::exception& problem) {
            failure = problem.what();
        }
    }
    if (!failure.empty()) lines.push_back(failure);
    co_return lines;
}

Task<CaseOutcome> RunCase(const Suite& suite, const Case& one, TestSuite& object, Case::Arguments row,
                          bool unskip) {
    CaseOutcome outcome{suite.name, NameOf(one, row)};
    double began = TestContext::now();
    TestContext& context = TestContext::current();
    // The timeout turns from milliseconds into seconds: 600'000 gives began + 600. It counts from
    // before the set-up, which therefore uses up part of it.
    context = {.key = one.marks.key, .deadline = began + one.marks.timeout / 1000.0};
    object.Init();
    if (std::string reason = unskip ? "" : WhySkipped(suite, one); !reason.empty()) {
        outcome.status = Skipped;
        outcome.lines = {reason};
    } else {
        outcome.lines = co_await Play(suite, one, object, row);
        // One error line is enough to fail a case, even if every assertion held.
        outcome.status = outcome.lines.empty() ? Passed : Failed;
        if (one.marks.version) one.marks.version->AfterTest(one);
        AnalyticEventBuilder::Close();
        Clock::timeScale(1);  // the next case's waits must end
    }
    outcome.seconds = TestContext::now() - began;
    // Status and message must be in the context before Report, and the context is cleared only
    // after it. Skipped cases pass through here too, with their reason as the message.
    context.status = outcome.status;
    for (const std::string& line : outcome.lines)
        context.message += (context.message.empty() ? "" : "\n") + line;
    object.Report();
    context = {};
    co_return outcome;
}

// The whole run

/// A walk waits six seconds for a screen, and the search for an opponent might take seven.
void ShortenSearch() {
    Json document = Json::parse(Config::LoadResourceFile("Configs/GameConfig"));
    document["settings"][0]["mmTimeoutDelta"] = 1;
    // The view points into a temporary string that lives only until this call returns. The event
    // follows the update, so its listeners find the new value.
    Config::Instance()->UpdateConfig(std::string_view(document.dump()));
    EventManager::Raise(ConfigChanged());
}

Task<> RunAndQuit() {
    co_await Until(
        [] { return Scenes::Find(k::Scenes::MAIN_SCENE) && !Scenes::Find(k::Scenes::INITIAL_SCENE); });
    // Prepare set this for the start of the game only. It is cleared before the first case logs
    // in.
    Login::sceneInstead.clear();
    ShortenSearch();
    std::vector<CaseOutcome> outcomes =
        co_await SuiteRunner::Run(suitesOption.text(), unskipOption.isGiven());
    // True without --junit. The flush matters because a failed write may show only when the buffer
    // goes out, and a file that can't be opened gives false as well.
    bool isWritten =
        !junitOption.isGiven() || (std::ofstream(junitOption.text()) << CaseOutcome::JUnit(outcomes)).flush();
    if (!isWritten) Log::Error("{0} can't be written", junitOption.text());
    // Quits with 2 if the report could not be written, 1 if a case failed and 0 otherwise. Skipped
    // cases do not count as failures.
    Application::Quit(!isWritten ? 2 : std::ranges::count(outcomes, Failed, &CaseOutcome::status) > 0);
}

}  // namespace

bool SuiteRunner::isWanted() {
    return suitesOption.isGiven();
}

void SuiteRunner::Prepare() {
    if (std::ranges::all_of(Suite::All(),
                            [](const Suite* suite) { return Chosen(*suite, suitesOption.text()).empty(); })) {
        // Reached only when the choice fits no case. The categories are listed by hand, so a new
        // one needs adding here to be offered, though it can be chosen without that.
        std::vector<std::string> known = {"all", "Smoke", "Regress", "Events"};
        for (const Suite* suite : Suite::All()) known.push_back(suite->name);
        suitesOption.Expect(known);
    }
    if (!Application::isDataChosen()) Application::ForgetData();
    ApplicationSettings::PlayAs(Configuration::QA);
    Login::sceneInstead = k::Scenes::MAIN_SCENE;
}

void SuiteRunner::Start() {
    PreferenceStore::SetInt("tos_shown", 1);
    AnalyticObserver::Instance();
    // Nobody awaits the run. It goes on by itself and ends with Application::Quit.
    RunAndQuit().Forget();
}

Task<std::vector<CaseOutcome>> SuiteRunner::Run(std::string which, bool unskip) {
    // Sorts a copy by name, because the order in which static suites of different files register
    // is not fixed.
    std::vector<const Suite*> suites = Suite::All();
    std::ranges::sort(suites, {}, &Suite::name);
    std::vector<CaseOutcome> outcomes;
    auto tell = [&outcomes](CaseOutcome outcome) {
        // Printed and flushed after each case, so the results so far stay visible if the game dies
        // in a later one.
        std::fputs(outcome.Text().c_str(), stdout);
        std::fflush(stdout);
        outcomes.push_back(std::move(outcome));
    };
    for (const Suite* suite : suites) {
        // All chosen cases of the suite share this object, so its fields carry over unless the
        // set-up resets them.
        std::unique_ptr<TestSuite> object = suite->make();
        for (const Case* one : Chosen(*suite, which)) {
            std::vector<Case::Arguments> rows;
            try {
                rows = RowsOf(*one);
            } catch (const std::exception& problem) {
                // A source that throws becomes one failed case. The rows stay empty, so the loop
                // below is passed over and the run goes on.
                tell({suite->name, one->name, Failed, {problem.what()}});
            }
            for (const Case::Arguments& row : rows)
                tell(co_await RunCase(*suite, *one, *object, row, unskip));
        }
    }
    co_return outcomes;
}
