#pragma once

struct Contact;

/// What becomes of a contact that a plug-in has seen.
enum class ProjectilePluginAction {
    AlreadyProcessed = 0,  ///< The projectile does nothing more with it.
    NotProcessed = 1,
};

/// A component on a projectile that steers it or adds something to what it touches.
class IWeaponProjectilePlugin {
public:
    using PluginAction = ProjectilePluginAction;

    virtual ~IWeaponProjectilePlugin() = default;
    virtual void Init() {}
    virtual void RemoveToPool() {}
    virtual void PluginUpdate(float dt) {}
    virtual bool IsHomingBehaviour() const { return false; }
    /// It homes on a place that it chose in the beginning.
    virtual bool IsFixedHoming() const { return false; }

    virtual PluginAction TriggerEntered(const Contact& contact) { return PluginAction::NotProcessed; }
    virtual PluginAction TriggerLeft(const Contact& contact) { return PluginAction::NotProcessed; }
    virtual PluginAction TriggerStayed(const Contact& contact) { return PluginAction::NotProcessed; }
    virtual PluginAction CollisionStarted(const Contact& contact) { return PluginAction::NotProcessed; }
    virtual PluginAction CollisionStayed(const Contact& contact) { return PluginAction::NotProcessed; }
};
