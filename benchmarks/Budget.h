#pragma once

#include <functional>
#include <string>

/// One thing that must be fast. `./check speed` measures all of them, each in one run so that machines do not
/// matter, and prints the figure beside its aim:
///
///     static const Budget contacts("a world step with events against the bare step", Budget::AtMost, 1.4,
///     "x",
///                                  [] { return Seconds(StepWithEvents) / Seconds(BareStep); });
class Budget {
public:
    enum Aim { AtMost, AtLeast };

    Budget(std::string what, Aim kind, double aim, std::string unit, std::function<double()> measure);

    /// Measures and prints one line.
    void Show() const;
    const std::string& what() const { return m_what; }

private:
    std::string m_what;
    Aim m_kind;
    double m_aim;
    std::string m_unit;
    std::function<double()> m_measure;
};

/// How long the work takes when nothing disturbs it: the best of several runs.
double Seconds(const std::function<void()>& work);
