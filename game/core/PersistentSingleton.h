#pragma once

#include "engine/objects/Component.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"

/// Base for a component that scenes may bring along: the first one stays for the whole run and later ones end
/// themselves. Without any it is made on first use.
template <class T>
class PersistentSingleton : public Component {
public:
    static T& Instance() {
        if (!_instance) _instance = Find<T>();
        if (!_instance) _instance = &Create<T>("");
        return *_instance;
    }

    void OnCreate() override {
        if (_instance) return Destroy(&object());
        _instance = static_cast<T*>(this);
        Scenes::MakePersistent(object());
        _enabled = true;
    }

protected:
    bool _enabled = false;  // this is the one that stays

private:
    static inline Ref<T> _instance;
};

/// The same, but the newest one stays and ends those before it.
template <class T>
class PersistentHumbleSingleton : public Component {
public:
    static T& Instance() {
        if (!_instance) _instance = Find<T>();
        if (!_instance) _instance = &Create<T>("");
        return *_instance;
    }

    double InitializationTime = 0;

    void OnCreate() override {
        InitializationTime = Clock::realTime();
        Scenes::MakePersistent(object());
        for (T* other : FindAll<T>())
            if (other->InitializationTime < InitializationTime) Destroy(&other->object());
        if (!_instance) _instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> _instance;
};
