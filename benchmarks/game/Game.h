#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/device/Application.h"

/// The game as the shell starts it.
class Game : public Application {
public:
    Game(std::vector<std::string> options, const std::string& scene);
    ~Game();

private:
    explicit Game(std::vector<char*> line) : Application(static_cast<int>(line.size()), line.data()) {}
};

/// For the files of a game in a window, which would otherwise be the player's own.
struct ScratchFolder {
    ScratchFolder();
    ~ScratchFolder();

    std::string path;
};

/// With the local back end.
void GoOnline();
/// Windows are like a player's, but nobody sees them.
void UseUnseenDisplay();
void RunAllOffers();

double MegabytesInUse();
/// In all open scenes.
int CountObjects();

template <class T>
T Median(std::vector<T> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}
