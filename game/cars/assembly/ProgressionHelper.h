#pragma once

#include <array>
#include <cstddef>
#include <vector>

#include "game/economy/rewards/Reward.h"

/// Machines grow along one list of rows, shared by all. This makes of it what a machine has at a level
/// (counted from 0), what reaching it costs and brings, and where each ability unlocks.
class ProgressionHelper {
public:
    enum class StatType {
        Stars = 0,  ///< Steps of evolution.
        HP = 1,
        Weapon = 2,
        GadgetLevel = 3,
        GadgetUnlock = 4,
        Ultimate = 5,
        Stomp = 6,
        Dash = 7,
    };
    static constexpr size_t statCount = 8;

    struct StatChange {
        StatType type;
        int level;
        bool hidden = false;  // a gadget's level that comes with the gadget itself
    };

    /// What reaching a level costs and brings.
    struct LevelUpgradeInfo {
        Rewards::Reward price;
        int priceInParts = 0;
        int rewardXp = 0;
        int newPower = 0;
        std::vector<StatChange> statChanges;

        int evolveLevel() const;
        bool isEvolve() const { return evolveLevel() > 0; }
    };

    /// Levels of all stats at one level of the machine, counted from 1; 0 is absent.
    struct LevelStats {
        std::array<int, statCount> stats = {};

        int& operator[](StatType stat) { return stats[static_cast<size_t>(stat)]; }
        int operator[](StatType stat) const { return stats[static_cast<size_t>(stat)]; }
    };

    ~ProgressionHelper();

    /// The first one counts, as long as it lives.
    void Init();
    static void OnConfigChanged() { GenerateUpgradesInfo(); }
    static void GenerateUpgradesInfo();

    static const std::vector<LevelUpgradeInfo>& GetUpgradesList();
    /// None outside of the list.
    static const LevelUpgradeInfo* GetUpgradeForLevel(int level);
    static const LevelUpgradeInfo* GetNextUpgrade(int currentLevel);
    static const LevelStats* GetProgressForLevel(int level);
    static bool IsEvolve(int newLevel);
    static int GetStatAtLevel(int carLevel, StatType stat);
    /// The row, counted from 1, that unlocks it; 0 for what was never locked.
    static int GetUnlockLevelForStat(StatType stat);
    static int GetMaxStatValue(StatType stat);

private:
    /// Made when first asked for, since the balance data may come later than the first question.
    static ProgressionHelper& Ready();
    /// The one that counts, or a spare one.
    static ProgressionHelper& Current();
    void Build();

    static ProgressionHelper* m_instance;
    std::vector<LevelUpgradeInfo> m_levelSequence;
    std::vector<LevelStats> m_levelStatsSequence;
    LevelStats m_unlockList;
    LevelStats m_maxStat;
};
