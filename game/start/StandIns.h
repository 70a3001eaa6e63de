#pragma once

/// The one place that says who serves each outside service. A real service replaces one line.
class StandIns {
public:
    /// First thing at start-up. They last for the run, and a second call does nothing.
    static void Plug();
};
