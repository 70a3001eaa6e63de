#pragma once

#include <string>

namespace VModules::GameConfiguration::ConfigLoader {
struct PlayerProgression;
}

/// The player's level, which follows from the reputation of all machines. What is shown stays behind when a
/// new level is reached, until the level-up screen has shown it.
class PlayerLevels {
public:
    using Row = VModules::GameConfiguration::ConfigLoader::PlayerProgression;

    /// As shown to the player.
    static int experience();
    static void experience(int value);
    static int unshownExperience();

    static int CalculateLevelIndex(int experience);
    static int levelIndex() { return CalculateLevelIndex(experience()); }
    static int unshownLevelIndex();
    /// None outside the rows of the balance data.
    static const Row* GetLevel(int levelIndex);
    static const Row* previous() { return GetLevel(levelIndex() - 1); }
    static const Row* current() { return GetLevel(levelIndex()); }
    static const Row* next() { return GetLevel(levelIndex() + 1); }
    static const Row* unshownPrevious() { return GetLevel(unshownLevelIndex() - 1); }
    static const Row* unshownCurrent() { return GetLevel(unshownLevelIndex()); }
    static const Row* unshownNext() { return GetLevel(unshownLevelIndex() + 1); }
    /// How many levels the player was ever shown.
    static int GetMaxReachedLevel();
    static bool isLevelUpAvailable();
    /// The id of what it brings. "" for the first level and outside the rows.
    static std::string GetRewardForLevel(int zeroBasedLvl);

    // The first level that the player has never reached; "" and 0 when there is none
    static int GetNextUncollectedLevelIndex();
    static std::string GetNextUncollectedReward();
    static int GetNextUncollectedReputation();

    /// The part of the way from the level of this experience to the target, or to the next level for a target
    /// of 0 or less. Unless `relative`, the level's index is added.
    static float GetLevelProgress(int experience, bool relative, int targetLevelIndex = -1);
    static float levelProgress() { return GetLevelProgress(experience(), true); }
    static float GetProgressToNextReward();

    /// Around each change of reputation
    static void MigrateExperience();
    static void SynchronizeExperienceWithoutLevelUp();
    /// The player sees the new level: levels that were never reached before hand over their rewards.
    static void SynchronizeExperienceWithLevelUp();

    /// The player and all machines begin anew.
    static void ResetExperience();
};
