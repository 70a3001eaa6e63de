#pragma once

#include <string>

#include "engine/base/Vector.h"
#include "engine/graphics/Bitmap.h"

/// The window of the desktop player with its graphics context and its events. Off screen it only makes
/// pictures. There is one, which stays until the program ends: not every driver can be loaded twice.
class Window {
public:
    enum class Kind { Seen, OffScreen };

    static bool hasDisplay();
    /// In a box of the system's own; waits until it is closed.
    static void ShowMessage(const std::string& text);

    /// Throws std::runtime_error when the machine gives none.
    Window(Kind kind, Vector2 size);
    Window(const Window&) = delete;

    /// Hands keys, fingers and changes of the window to whom they concern. While the window is hidden it may
    /// wait a moment for them.
    void TakeEvents();
    bool isHidden() const;
    /// What stands for it on the desktop.
    void icon(Bitmap picture);
    /// Shows what was drawn.
    void Present();

private:
    struct State;
    State* m_state;
};
