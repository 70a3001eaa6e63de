#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/scenes/Scenes.h"

namespace VPoolManagement {

class Pool;
class PoolObject;

/// A component that follows the life of its pooled object.
class IPoolObjectController {
public:
    virtual ~IPoolObjectController() = default;
    virtual void OnCreateInPool(PoolObject& poolObject) = 0;
    virtual void OnGetFromPool() = 0;
    virtual void OnRemoveToPool() = 0;
    virtual void RemoveToPool() = 0;
};

/// Stands on the root of every template that may be pooled, and on its copies.
class PoolObject : public Component {
public:
    enum class Status { None = 0, InPool = 1, OnScene = 2 };

    Status currentPoolStatus() const { return m_poolStatus; }
    PoolObject* templateObject() const { return m_template; }

    IPoolObjectController* GetController() const { return GetController<IPoolObjectController>(); }
    template <class T>
    T* GetController() const {
        return dynamic_cast<T*>(m_controller.get());
    }
    void SetController(Component* controller) { m_controller = controller; }

    virtual void OnCreateInPool(PoolObject& original, Pool& pool);
    virtual void OnGetFromPool();
    virtual void OnRemoveToPool();
    virtual void RemoveToPool();

    /// Forgets a controller that is none.
    void OnAuthored() override;

    static void Describe(auto& poolObject) { poolObject("m_controller", &PoolObject::m_controller); }

private:
    Status m_poolStatus = Status::None;
    Ref<PoolObject> m_template;
    Ref<Pool> m_pool;
    Ref<Component> m_controller;
};

/// Keeps reusable copies of templates, so that a fight takes and gives back its shots and effects instead of
/// making and destroying them.
class Pool : public Component {
public:
    struct PreloadingSettings {
        Ref<PoolObject> original;
        int initialReserveCount = 1;
        static void Describe(auto& settings) {
            settings("template", &PreloadingSettings::original);
            settings("initialReserveCount", &PreloadingSettings::initialReserveCount);
        }
    };

    /// Where taken copies are put; without one, into the active scene.
    Object* defaultObjectParent() const { return m_defaultObjectParent; }
    void defaultObjectParent(Object* value) { m_defaultObjectParent = value; }

    /// Takes a copy and leaves it inactive, so that it can be placed first.
    PoolObject* Get(PoolObject* original);
    PoolObject* GetAndActivate(PoolObject* original);
    /// The copy's controller, or none with a warning when it is no T.
    template <class T>
    T* Get(PoolObject* original) {
        PoolObject* copy = Get(original);
        T* controller = copy->GetController<T>();
        if (!controller) GiveBackWrong(*copy, typeid(T));
        return controller;
    }
    template <class T>
    T* GetAndActivate(PoolObject* original) {
        T* controller = Get<T>(original);
        if (controller) controller->object().active(true);
        return controller;
    }

    void RemoveToPool(PoolObject* copy);
    void RemoveToPoolAll(PoolObject* original);
    void RemoveToPoolAll();

    /// None for a template that was never taken.
    const std::vector<Ref<PoolObject>>* GetActivated(PoolObject* original) const;
    int ReserveCount(PoolObject* original) const;
    int ActiveCount(PoolObject* original) const;

    void OnCreate() override;
    void OnDestroy() override;

    static void Describe(auto& pool) { pool("m_preloaded", &Pool::m_preloaded); }

private:
    struct PoolQueue {
        std::vector<Ref<PoolObject>> queue;  // the copy parked longest ago comes first
        int maxIndex = 0;
    };

    PoolObject& CreateObject(PoolObject& original, int index, bool preloaded);
    bool MoveToReserved(PoolObject* copy, PoolQueue& reserve);
    void GiveBackWrong(PoolObject& copy, const std::type_info& wanted);

    std::vector<PreloadingSettings> m_preloaded;
    Ref<Scene> m_reservedScene;
    std::unordered_map<PoolObject*, PoolQueue> m_reserved;
    std::unordered_map<PoolObject*, std::vector<Ref<PoolObject>>> m_activated;
    std::vector<PoolObject*> m_order;  // of first use, so that giving back all is repeatable
    Ref<Object> m_defaultObjectParent;
};

}  // namespace VPoolManagement

using VPoolManagement::IPoolObjectController;
using VPoolManagement::Pool;
using VPoolManagement::PoolObject;
