#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Bitmap.h"

/// Looks at every picture of the screen while it lives, small and fast.
class Film {
public:
    Film();
    ~Film();
    Film(const Film&) = delete;

    /// Numbers of the pictures that stood apart from the one before and the one after.
    const std::vector<int>& flashes() const { return m_flashes; }
    /// The scenes on top, in the order in which they were seen.
    const std::vector<std::string>& screens() const { return m_screens; }

private:
    void Take();
    void NoteScreen();

    Bitmap m_before, m_last;
    int m_count = 0;
    std::vector<int> m_flashes;
    std::vector<std::string> m_screens;

    static Film* m_running;
};
