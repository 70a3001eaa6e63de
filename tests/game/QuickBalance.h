#pragma once

#include <string>

/// As long as it lives, the game starts with balance data for tests: it asks a new player less, finds
/// opponents at once and takes small fees. Further changes go by section, row and field, and may add rows
/// or leave out a section that is null:
/// `QuickBalance other(R"({ "coppa": { "coppa": { "needToShowCoppa": true } } })");`
class QuickBalance {
public:
    /// Unless `isQuick`, the changes are the only difference from the shipped rows.
    explicit QuickBalance(const std::string& changes = "{}", bool isQuick = true);
    ~QuickBalance();
};
