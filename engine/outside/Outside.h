#pragma once

#include <stdexcept>

#include "engine/objects/Ref.h"

/// Base of the interface to a service outside the game: `class AdService : public Outside<AdService>`.
/// Whoever serves it is a component, plugged in at start-up; the game asks `AdService::Own()`.
template <class T>
class Outside {
public:
    virtual ~Outside() = default;

    static void Plug(T& service) { m_plugged = &service; }
    /// False before start-up and after the end.
    static bool isPlugged() { return static_cast<bool>(m_plugged); }
    static T& Own() {
        if (!m_plugged) throw std::logic_error("an outside service is needed that nobody has plugged in");
        return *m_plugged;
    }

private:
    static inline Ref<T> m_plugged;
};
