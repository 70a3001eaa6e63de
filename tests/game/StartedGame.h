#pragma once

#include "engine/files/DataFolder.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/LoadingManager.h"
#include "game/player/Player.h"
#include "game/start/ApplicationLoad.h"
#include "tests/WorldTest.h"
#include "tests/game/QuickBalance.h"

/// For tests of screens: all services run, the player is new and no scene but the empty one is open.
class StartedGame : public WorldTest {
protected:
    /// With further changes to the balance data, see there.
    explicit StartedGame(const char* changes = "{}") : m_balance(changes) {
        DataFolder::Delete("progress.dat");
        GameComponentsLocator::CreateInstance();
        Create<ApplicationLoad>("Start");
        Create<LoadingManager>("Loading Manager");
        while (!ApplicationLoad::isGameStarted()) Frame::RunDriven();
        Frame::RunDriven(2);
    }

private:
    QuickBalance m_balance;
};
