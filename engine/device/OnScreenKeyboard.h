#pragma once

/// The keyboard that a phone slides over the picture while a text is entered.
class OnScreenKeyboard {
public:
    /// Asks for text; where there is a real keyboard nothing is seen.
    static void Show();
    static void Hide();

    static bool isVisible();
    /// For tests.
    static void isVisible(bool value);
};
