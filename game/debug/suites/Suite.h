#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/time/Task.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/debug/reporting/BaseTest.h"

struct Case;

/// Lets a case run in one variant of the game only.
struct SupportedVersion {
    enum class Target { Case, Suite };

    static constexpr Target Targets = Target::Case;
    Versions m_version;

    /// Why the case is ignored; "" when it may run.
    std::string BeforeTest(const Case& test) const;
    void AfterTest(const Case&) const {}
};

/// What the runner must know of a case.
struct CaseMarks {
    std::string key;
    std::optional<int> order;
    int timeout = 300'000;  // milliseconds of real time, the set-up included
    std::vector<std::string> categories;
    std::string ignore;  // why it is skipped
    bool isExplicit = false;
    std::string description;
    std::vector<std::vector<std::string>> rows;      // one case for each
    std::vector<std::string> (*source)() = nullptr;  // one case for each combination of its values
    std::optional<SupportedVersion> version;
};

/// One method of a suite.
struct Case {
    using Arguments = std::vector<std::string>;
    using Marks = CaseMarks;

    template <class T, class... Texts>
    Case(std::string name, Task<> (T::*method)(Texts...), Marks marks = {})
        : name(std::move(name)), marks(std::move(marks)), argumentCount(sizeof...(Texts)) {
        run = [method](TestSuite& suite, const Arguments& arguments) {
            return [&]<size_t... places>(std::index_sequence<places...>) {
                return (static_cast<T&>(suite).*method)(arguments.at(places)...);
            }(std::index_sequence_for<Texts...>());
        };
    }

    std::string name;
    Marks marks;
    size_t argumentCount;
    std::function<Task<>(TestSuite&, const Arguments&)> run;
};

/// `CASE(Test_Interface, Check_Settings, .key = "MOXA2-T3")`
#define CASE(Class, method, ...) Case(#method, &Class::method, {__VA_ARGS__})

/// Makes a suite known to the runner: `static const Suite suite("Smoke.Test_Interface",
/// &Test_Interface::Clear, {…});`
struct Suite {
    /// The category and the ignore reason count for all its cases.
    template <class T>
    Suite(std::string name, Task<> (T::*setUp)(), std::vector<Case> cases, Case::Marks marks = {})
        : name(std::move(name)), setUp("", setUp), cases(std::move(cases)), marks(std::move(marks)), make([] {
              return std::make_unique<T>();
          }) {
        All().push_back(this);
    }
    ~Suite() { std::erase(All(), this); }
    Suite(const Suite&) = delete;

    static std::vector<const Suite*>& All();

    std::string name;
    Case setUp;
    std::vector<Case> cases;
    Case::Marks marks;
    std::function<std::unique_ptr<TestSuite>()> make;
};
