#pragma once

#include "engine/objects/Component.h"
#include "engine/scenes/Scenes.h"

/// Base for a component of which start-up makes one for the whole run: `class Player : public
/// Service<Player>`. A second one ends itself.
template <class T>
class Service : public Component {
public:
    /// None until start-up has made it.
    static T* Instance() { return m_instance; }

    void OnCreate() final {
        if (m_instance) return Destroy(&object());
        m_instance = static_cast<T*>(this);
        Scenes::MakePersistent(object());
        OnStart();
    }

protected:
    /// In place of `OnCreate`, for the one that stays.
    virtual void OnStart() {}

private:
    static inline Ref<T> m_instance;
};
