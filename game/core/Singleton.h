#pragma once

#include "engine/objects/Known.h"
#include "engine/scenes/Scenes.h"

/// Base for a component of which one lives for the whole run, made on first use on an object named after it:
/// `class AdsManager : public Singleton<AdsManager>`.
template <class T>
class Singleton : public Component {
public:
    static T& Instance() {
        if (!m_instance) {
            m_instance = &Create<T>(Class::Of(typeid(T)).name);
            Scenes::MakePersistent(m_instance->object());
        }
        return *m_instance;
    }

private:
    static inline Ref<T> m_instance;
};
