#pragma once

#include <utility>

/// While one lives, what its thread logs goes to the log's file and to listeners, but not to the terminal.
/// Where there is no file it stays on the terminal.
class LongLines {
public:
    LongLines() : m_before(std::exchange(m_areWritten, true)) {}
    ~LongLines() { m_areWritten = m_before; }
    LongLines(const LongLines&) = delete;

    static bool areWritten() { return m_areWritten; }

private:
    bool m_before;
    static inline thread_local bool m_areWritten = false;
};
