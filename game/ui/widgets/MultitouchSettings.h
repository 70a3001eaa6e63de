#pragma once

#include "engine/objects/Component.h"

/// Decides for its screen whether several fingers count. Of several the one with the lowest priority wins,
/// and of equal ones the newest.
class MultitouchSettings : public Component {
public:
    /// None while no screen has an opinion; then all fingers count.
    static MultitouchSettings* currentMultitouchSetting();
    static bool currentMultitouchValue();
    static void UpdateMultitouch();
    /// For developers: lines that tell who wants what, with an arrow at the winner.
    static std::vector<std::string> settingsInfo();

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& settings) {
        settings("m_enableMultitouch", &MultitouchSettings::m_enableMultitouch);
        settings("m_priority", &MultitouchSettings::m_priority);
    }

private:
    bool m_enableMultitouch = false;
    int m_priority = 0;

    static inline std::vector<MultitouchSettings*> m_settings;  // in the order of enabling
};
