/*
 * Checks that a second GameSettingsManager is gone after one frame and that the settings in use
 * come from the first preset.
 */
#include <gtest/gtest.h>

#include "engine/scenes/Scenes.h"
#include "engine/time/Frame.h"
#include "game/configuration/GameSettingsManager.h"

TEST(GameSettings, HandOutTheFirstOfTheirPresets) {
    Create<GameSettingsManager>("Game Settings");
    Create<GameSettingsManager>("Game Settings");
    Frame::RunDriven();
    EXPECT_EQ(FindAll<GameSettingsManager>().size(), 1u);
    EXPECT_GT(GameSettingsManager::Settings()._ArenaSize, 0);
    // Compares addresses, so a copy would fail.
    EXPECT_EQ(&GameSettingsManager::Settings(), &GameSettingsManager::GloabalSettings()._settingsList[0]);
    Scenes::CloseAll();
}
