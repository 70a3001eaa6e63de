#pragma once

#include <string>

/// The text that the system keeps for pasting. Without a window only this program sees it.
class Clipboard {
public:
    static std::string text();
    static void text(const std::string& value);
};
