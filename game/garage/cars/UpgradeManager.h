#pragma once

/// The rules by which a machine climbs the rows of the balance data. Levels are zero-based.
class UpgradeManager {
public:
    /// How many levels there are.
    static int GetCarMaxLevel();
    /// What reaching this level costs; the first one is the price of the machine itself. 0 outside the rows.
    static int GetShardsForUpgrade(int level);
    static int GetPowerAtLevel(int level);
    /// Stars, at least 1.
    static int GetCarTier(int level);
};
