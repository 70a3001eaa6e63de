#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/time/Task.h"

struct Transition {
    std::string ScreenName;  // the screen reached
    std::string ButtonName;  // the object to tap

    static void Describe(auto& transition) {
        transition("ScreenName", &Transition::ScreenName);
        transition("ButtonName", &Transition::ButtonName);
    }
};

struct GameScreen {
    std::string screenName;
    std::vector<Transition> transitions;
    std::vector<std::string> elements;

    static void Describe(auto& screen) {
        screen("screenName", &GameScreen::screenName);
        screen("transitions", &GameScreen::transitions);
        screen("elements", &GameScreen::elements);
    }
};

struct GameScreensJson {
    ::GameScreen GameScreen;

    static void Describe(auto& entry) { entry("GameScreen", &GameScreensJson::GameScreen); }
};

/// Finds its way through the graph of the game's screens, and plays the flows that cases are built from.
class TransitionManager {
public:
    /// Below the folder of the game's content.
    static constexpr const char* TRANSITIONS_CONFIG =
        "/_Core/_Game/Scripts/TestFramework/TransitionManager/GameScreens.json";
    static std::optional<std::map<std::string, GameScreen>> screens;

    /// Both read the graph anew, and throw when it is missing or makes no sense.
    static void Init() { GetAllScreens(); }
    static std::vector<std::string> GetAllScreens();

    /// Taps along the first path from the active scene; without one it taps nothing.
    static Task<> PassTo(std::string screenName);

    /// A new profile that has answered the first questions, in the main menu.
    static Task<> LoginAndReset();
    /// Leaves no popup, menu or fight for a new profile to meet.
    static Task<> CloseEverything();
    /// Until the main menu has taken over from the first questions.
    static Task<> AwaitMainMenu();

    static Task<> WinFight(int numberOfFights);
    static Task<> LoseFight(int numberOfFights);
    static Task<> ExitFight(int numberOfFights);
    static Task<> PlayPowerRoad(int numberOfFights);
    /// "win", "lost" or "quit".
    static Task<> PlayLeague(int numberOfFights, std::string result);
    /// All coming fights take place there. It doesn't wait for the scene.
    static Task<> LoadArena(std::string id);

private:
    static bool BuildPath(const std::string& source, const std::string& target, int depth,
                          std::vector<std::string>& path);
};
