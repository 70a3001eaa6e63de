/*
 * Derives the player's level from the total reputation of the machines and hands out the rewards
 * of new levels. Three values play together: the current reputation, the experience last shown,
 * and the highest experience ever stored. Storing goes through the experience setter, which also
 * raises the highest mark and saves. The two Synchronize methods bring the shown value up to date,
 * one when no new level waits and the other with rewards and an event.
 */
#include "game/garage/levels/PlayerLevels.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/configuration/Config.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/cars/CarsManager.h"
#include "game/player/Player.h"

int PlayerLevels::experience() {
    const auto& level = Player::progress().level;
    // Before migration the shown value is the live total, so no level-up can be pending.
    return level.m_oldExperienceMigrated ? level.m_lastShownExperience : CarsManager::GetTotalCarReputation();
}

void PlayerLevels::experience(int value) {
    PlayerProgress& progress = Player::progress();
    // Storing any value also marks the experience as migrated.
    progress.level = {value, true};
    // Never lowered here, so a level lost and regained doesn't bring its reward again.
    progress.maxReachedXp = std::max(progress.maxReachedXp, value);
    Player::Save();
}

int PlayerLevels::unshownExperience() {
    return CarsManager::GetTotalCarReputation();
}

// Needs rows in rising order of experience. With thresholds 0, 100 and 250, both 100 and 120 give
// index 1. An empty table or a value below the first row gives 0.
int PlayerLevels::CalculateLevelIndex(int experience) {
    int index = 0;
    for (const Row& row : Config::PlayerProgression()) {
        if (row.experience > experience) break;
        ++index;
    }
    return std::max(index - 1, 0);
}

int PlayerLevels::unshownLevelIndex() {
    return CalculateLevelIndex(CarsManager::GetTotalCarReputation());
}

const PlayerLevels::Row* PlayerLevels::GetLevel(int levelIndex) {
    const auto& rows = Config::PlayerProgression();
    return levelIndex >= 0 && levelIndex < std::ssize(rows) ? &rows[static_cast<size_t>(levelIndex)]
                                                            : nullptr;
}

int PlayerLevels::GetMaxReachedLevel() {
    return CalculateLevelIndex(Player::progress().maxReachedXp) + 1;
}

bool PlayerLevels::isLevelUpAvailable() {
    // The level must be above the shown one and also above the highest ever reached.
    return unshownLevelIndex() > levelIndex() && unshownLevelIndex() + 1 > GetMaxReachedLevel();
}

int PlayerLevels::GetNextUncollectedLevelIndex() {
    // The count of reached levels is also the zero-based index of the one after them, so nothing
    // is added.
    return Config::PlayerProgression().empty() ? 0 : GetMaxReachedLevel();
}

std::string PlayerLevels::GetNextUncollectedReward() {
    return GetRewardForLevel(GetNextUncollectedLevelIndex());
}

int PlayerLevels::GetNextUncollectedReputation() {
    const Row* row = GetLevel(GetNextUncollectedLevelIndex());
    return row ? row->experience : 0;
}

float PlayerLevels::GetLevelProgress(int experience, bool relative, int targetLevelIndex) {
    int index = CalculateLevelIndex(experience);
    const Row* from = GetLevel(index);
    const Row* target = GetLevel(targetLevelIndex > 0 ? targetLevelIndex : index + 1);
    double fraction = 0;
    // Without a target, as at the last level, the fraction stays 0; the last test prevents a
    // division by zero. With thresholds 100 and 250, an experience of 175 gives 0.5, or 1.5 with
    // index 1 added.
    if (from && target && experience > from->experience && target->experience != from->experience) {
        double start = from->experience;
        fraction = (experience - start) / (target->experience - start);
    }
    return static_cast<float>(relative ? fraction : index + fraction);
}

float PlayerLevels::GetProgressToNextReward() {
    return GetLevelProgress(experience(), true, GetNextUncollectedLevelIndex());
}

void PlayerLevels::MigrateExperience() {
    if (!Player::progress().level.m_oldExperienceMigrated) experience(CarsManager::GetTotalCarReputation());
}

void PlayerLevels::SynchronizeExperienceWithoutLevelUp() {
    if (!isLevelUpAvailable()) experience(CarsManager::GetTotalCarReputation());
}

std::string PlayerLevels::GetRewardForLevel(int zeroBasedLvl) {
    const Row* row = zeroBasedLvl > 0 ? GetLevel(zeroBasedLvl) : nullptr;
    return row ? row->reward : "";
}

void PlayerLevels::SynchronizeExperienceWithLevelUp() {
    int newIndex = unshownLevelIndex(), oldIndex = levelIndex();
    if (newIndex == oldIndex) return;
    // Read before the setter below raises the mark; otherwise the loop would find no new levels.
    int reached = GetMaxReachedLevel();
    experience(CarsManager::GetTotalCarReputation());
    std::vector<std::string> ids;
    Rewards::Reward combined;
    // Shown index 2, 5 levels reached and new index 6 reward indices 5 and 6. After a drop the
    // loop doesn't run, but the event is still raised.
    for (int level = std::max(oldIndex + 1, reached); level <= newIndex; ++level) {
        std::string id = GetRewardForLevel(level);
        auto reward = RewardsManager::GetReward(id);
        if (!reward && !id.empty()) Log::Error("the reward '{0}' of a player level is unknown", id);
        if (!reward) continue;
        combined.Merge(*reward);
        ids.push_back(id);
    }
    if (!combined.rewardIds().empty()) RewardsManager::ApplyReward(combined, "player_levelup");
    EventManager::Raise(PlayerLevelChanged(oldIndex, newIndex, std::move(ids), std::move(combined)));
}

void PlayerLevels::ResetExperience() {
    experience(0);
    CarsManager::ResetCarProgress();
    // The setter can only raise this mark, so it is cleared separately.
    Player::progress().maxReachedXp = 0;
}
