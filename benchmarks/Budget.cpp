/*
 * Runs the speed checks and prints each figure beside its aim. A Budget enters itself in a shared
 * list when it is constructed, which for the static ones happens before main sorts that list. For
 * each entry whose text contains the optional argument, main starts this same program again with
 * --alone and the entry's full text. The child finds that one entry and shows it, while the parent
 * waits, so two measurements don't overlap.
 */
#include "benchmarks/Budget.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

namespace {

// A static inside a function, because budgets in other source files are built in no fixed order
// and the first of them already needs the list.
std::vector<const Budget*>& All() {
    static std::vector<const Budget*> all;
    return all;
}

}  // namespace

Budget::Budget(std::string what, Aim kind, double aim, std::string unit, std::function<double()> measure)
    : m_what(std::move(what)),
      m_kind(kind),
      m_aim(aim),
      m_unit(std::move(unit)),
      m_measure(std::move(measure)) {
    All().push_back(this);
}

void Budget::Show() const {
    const double figure = m_measure();
    const bool holds = m_kind == AtMost ? figure <= m_aim : figure >= m_aim;
    std::printf("%-70s %9.3g %-3s aim %s %g%s\n", m_what.c_str(), figure, m_unit.c_str(),
                m_kind == AtMost ? "<=" : ">=", m_aim, holds ? "" : "  falls short");
    std::fflush(stdout);
}

double Seconds(const std::function<void()>& work) {
    using Clock = std::chrono::steady_clock;
    double best = 1e9, all = 0;
    // At least five runs, then more until they add up to 0.2 s or reach 1000. Work of 1 ms runs
    // about 200 times, work of 1 s five times.
    for (int run = 0; run < 5 || (all < 0.2 && run < 1000); ++run) {
        const Clock::time_point start = Clock::now();
        work();
        const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
        best = std::min(best, seconds);
        all += seconds;
    }
    return best;
}

/// speed [PART OF A NAME]
int main(int count, char** words) {
    std::vector<const Budget*> budgets = All();
    std::ranges::sort(budgets, {}, &Budget::what);
    const std::string alone = "--alone";
    if (count == 3 && words[1] == alone) {
        (*std::ranges::find(budgets, words[2], &Budget::what))->Show();
        return 0;
    }
    for (const Budget* budget : budgets) {
        if (count > 1 && budget->what().find(words[1]) == std::string::npos) continue;
        // Each in a process of its own: some start the whole game.
        const pid_t process = fork();
        if (process == 0) {
            execl("/proc/self/exe", words[0], alone.c_str(), budget->what().c_str(), nullptr);
            // Reached only when execl fails. The status is then not zero, and the parent prints
            // that the entry can't be measured.
            _exit(1);
        }
        int status = 0;
        waitpid(process, &status, 0);
        if (status != 0) std::printf("%-70s can't be measured\n", budget->what().c_str());
        // The children write to the same output, so this line has to leave the buffer before the
        // next child prints.
        std::fflush(stdout);
    }
}
