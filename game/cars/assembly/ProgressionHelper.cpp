/*
 * Turns the configured rows into two parallel lists, what each level brings and the stat levels
 * reached by then, along with the unlock row and last level of each stat. The static getters go
 * through Ready, which builds these tables on the instance from Current if they are still empty.
 * GenerateUpgradesInfo rebuilds them, which invalidates pointers and references handed out
 * earlier.
 */
#include "game/cars/assembly/ProgressionHelper.h"

#include "game/configuration/Config.h"

ProgressionHelper* ProgressionHelper::m_instance = nullptr;

namespace {
using StatType = ProgressionHelper::StatType;

struct Column {
    StatType stat;
    int ConfigLoader::MachinesProgression::* value;
};

// Ties each stat to its field in a row. Build walks this table for every row, so its order is also
// the order of statChanges.
constexpr Column columns[] = {
    {StatType::Stars, &ConfigLoader::MachinesProgression::tier},
    {StatType::HP, &ConfigLoader::MachinesProgression::hitpoints},
    {StatType::Weapon, &ConfigLoader::MachinesProgression::weapon},
    {StatType::GadgetLevel, &ConfigLoader::MachinesProgression::gadget},
    {StatType::GadgetUnlock, &ConfigLoader::MachinesProgression::gadgetUnlock},
    {StatType::Ultimate, &ConfigLoader::MachinesProgression::ultimate},
    {StatType::Dash, &ConfigLoader::MachinesProgression::dash},
    {StatType::Stomp, &ConfigLoader::MachinesProgression::stomp},
};

template <class T>
const T* At(const std::vector<T>& list, int index) {
    return index >= 0 && index < static_cast<int>(list.size()) ? &list[static_cast<size_t>(index)] : nullptr;
}
}  // namespace

int ProgressionHelper::LevelUpgradeInfo::evolveLevel() const {
    // Build records only positive values, so 0 can only mean that this level has no Stars change.
    for (const StatChange& change : statChanges)
        if (change.type == StatType::Stars) return change.level;
    return 0;
}

void ProgressionHelper::Init() {
    if (m_instance) return;
    m_instance = this;
    Build();
}

ProgressionHelper::~ProgressionHelper() {
    // Only the registered instance clears the pointer; another one going away must not unregister
    // it.
    if (m_instance == this) m_instance = nullptr;
}

ProgressionHelper& ProgressionHelper::Current() {
    // Serves while no instance is registered. It keeps tables of its own, which Init on another
    // instance does not take over.
    static ProgressionHelper spare;
    return m_instance ? *m_instance : spare;
}

ProgressionHelper& ProgressionHelper::Ready() {
    if (Current().m_levelSequence.empty()) Current().Build();
    return Current();
}

void ProgressionHelper::GenerateUpgradesInfo() {
    Current().Build();
}

void ProgressionHelper::Build() {
    const auto& rows = Config::MachineProgression();
    // Without rows the former tables stay. If they are empty too, Ready tries again at the next
    // question.
    if (rows.empty()) return;
    m_levelSequence.clear();
    m_levelStatsSequence.clear();
    m_unlockList = m_maxStat = {};
    // Carries the levels from row to row. HP cells of 1, 0, 2 give levels 1, 1, 2, because a cell
    // of 0 or less means no change.
    LevelStats running;
    for (const auto& row : rows) {
        LevelUpgradeInfo upgrade = {Rewards::Reward::FromCurrencies({{Currency::Gold, row.gold}}),
                                    row.shards,
                                    row.xpGain,
                                    row.power,
                                    {}};
        for (const Column& column : columns) {
            int value = row.*column.value;
            if (value <= 0) continue;
            // The gadget's level is hidden in rows before the gadget unlocks, while its entry in
            // m_unlockList is still 0, and in a row that unlocks it.
            bool isHidden = column.stat == StatType::GadgetLevel &&
                            (m_unlockList[StatType::GadgetUnlock] == 0 || row.gadgetUnlock > 0);
            upgrade.statChanges.push_back({column.stat, value, isHidden});
            // Level 1 marks the unlock. This row is not in the list yet, so the size is its index:
            // in the second row it is 1, which stores 2.
            if (value == 1) m_unlockList[column.stat] = static_cast<int>(m_levelSequence.size()) + 1;
            m_maxStat[column.stat] = running[column.stat] = value;
        }
        m_levelSequence.push_back(std::move(upgrade));
        m_levelStatsSequence.push_back(running);
    }
}

const std::vector<ProgressionHelper::LevelUpgradeInfo>& ProgressionHelper::GetUpgradesList() {
    return Ready().m_levelSequence;
}

const ProgressionHelper::LevelUpgradeInfo* ProgressionHelper::GetUpgradeForLevel(int level) {
    return At(Ready().m_levelSequence, level);
}

const ProgressionHelper::LevelUpgradeInfo* ProgressionHelper::GetNextUpgrade(int currentLevel) {
    // Without this check, -1 would return the upgrade of level 0.
    return currentLevel < 0 ? nullptr : GetUpgradeForLevel(currentLevel + 1);
}

const ProgressionHelper::LevelStats* ProgressionHelper::GetProgressForLevel(int level) {
    return At(Ready().m_levelStatsSequence, level);
}

bool ProgressionHelper::IsEvolve(int newLevel) {
    const LevelUpgradeInfo* upgrade = GetUpgradeForLevel(newLevel);
    return upgrade && upgrade->isEvolve();
}

int ProgressionHelper::GetStatAtLevel(int carLevel, StatType stat) {
    const LevelStats* stats = GetProgressForLevel(carLevel);
    return stats ? (*stats)[stat] : 0;
}

int ProgressionHelper::GetUnlockLevelForStat(StatType stat) {
    return Ready().m_unlockList[stat];
}

int ProgressionHelper::GetMaxStatValue(StatType stat) {
    return Ready().m_maxStat[stat];
}
