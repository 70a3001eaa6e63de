/*
 * Gives tests a whole fight to play: it opens the arena scene in a chosen mode, starts the fight,
 * ends it by destroying a car and moves past the result. Open or Start has to come first, because
 * the accessors dereference the arena and its manager without a check.
 */
#pragma once

#include "engine/ui/Button.h"
#include "game/arena/ArenaController.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/cars/body/Car.h"
#include "game/core/TimeController.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/player/Player.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/game/ScreenTest.h"

/// For tests of whole fights in the real scene.
class MatchTest : public ScreenTest {
protected:
    // Start is qualified because the overload for a game mode below hides the inherited one.
    explicit MatchTest(const char* rows = "{}") { ScreenTest::Start({.rows = rows}); }

    void Open(GameMode mode) {
        // A test may open several fights in turn, so the old arena must be gone before the new one
        // is awaited.
        if (ArenaController::m_instance) {
            SceneLoader::instance().UnloadScene(k::Scenes::GAME_SCENE);
            ASSERT_TRUE(Until([] { return !ArenaController::m_instance; }));
        }
        // The mode is set before the scene opens, so the arena finds it there.
        Create<GameModeManager>("FightGameModeManager").GameMode(mode);
        bool isOpen = false;
        ScenesManager::OpenGame([&] { isOpen = true; });
        ASSERT_TRUE(Until([&] { return isOpen; }, 5));
        Frame::RunDriven();
    }
    /// Opens it and waits until the cars may fight.
    void Start(GameMode mode) {
        Open(mode);
        arena().OnTapToFight();
        ASSERT_TRUE(Until([] { return arena().IsFightStarted(); }, 5));
    }

    static ArenaController& arena() { return *ArenaController::m_instance; }
    static GameModeManager& series() { return *GameModeManager::Instance(); }
    static Car& car(int player) { return *arena().GetOwnCar(player); }
    static float speed() { return Find<TimeController>()->SimulationSpeed(); }
    static void Kill(int player) { car(player).SetCurrentHealth(0); }

    static bool isResultSeen() {
        return IsThere("PowerResultScreen/Round") || IsThere("PowerResultScreen/Result");
    }
    static void Continue() {
        ASSERT_TRUE(UntilThere("NextButton"));
        Tap("NextButton");
    }
    static bool isInMenu() { return ScenesManager::activeSceneName() == k::Scenes::MAIN_SCENE; }
};
