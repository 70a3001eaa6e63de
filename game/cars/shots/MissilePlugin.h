/*
 * Answers the five contact hooks with one test, so entering, staying in and leaving a death zone
 * are treated alike. A subclass that overrides a hook loses the test there unless it calls the
 * hook of this class.
 */
#pragma once

#include "game/cars/shots/IWeaponProjectilePlugin.h"

/// Base of what steers rockets: they fly through the walls of death.
class MissilePlugin : public IWeaponProjectilePlugin {
public:
    PluginAction TriggerEntered(const Contact& contact) override { return PassDeathZone(contact); }
    PluginAction TriggerLeft(const Contact& contact) override { return PassDeathZone(contact); }
    PluginAction TriggerStayed(const Contact& contact) override { return PassDeathZone(contact); }
    PluginAction CollisionStarted(const Contact& contact) override { return PassDeathZone(contact); }
    PluginAction CollisionStayed(const Contact& contact) override { return PassDeathZone(contact); }

private:
    static PluginAction PassDeathZone(const Contact& contact);
};
