#pragma once

struct BulletDescription;

/// A component beside a weapon that adjusts its shots and hears of its bursts.
class IWeaponPlugin {
public:
    virtual ~IWeaponPlugin() = default;
    /// Before the shot is filed. Damage, speed and what follows from the charge are the weapon's own.
    virtual void ChangeSpawnDescription(BulletDescription& description) = 0;
    virtual void OnBurstStart() = 0;
    virtual void OnBurstEnd() = 0;
};
