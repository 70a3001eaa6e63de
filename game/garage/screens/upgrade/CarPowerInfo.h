#pragma once

#include <optional>

#include "engine/objects/Component.h"

class Animator;
class Label;

/// A machine's power, which flashes when an upgrade has changed it.
class CarPowerInfo : public Component {
public:
    void Set(int value, bool isUpgrade);
    void Upgrade();

    static void Describe(auto& info) {
        info.Needed("m_value", &CarPowerInfo::m_value);
        info.Needed("m_nextValue", &CarPowerInfo::m_nextValue);
        info.Needed("m_animator", &CarPowerInfo::m_animator);
    }

private:
    Ref<Label> m_value;
    Ref<Label> m_nextValue;  // the flash shows this one
    Ref<Animator> m_animator;
    std::optional<int> m_previousValue;
};
