#pragma once

#include <vector>

#include "engine/objects/Asset.h"

class RankIcon;

/// The settings "RankIcons": a medal for each of the first places, the last one for all others.
class RankIconWrapperSettings : public Asset {
public:
    std::vector<Ref<RankIcon>> templates;

    static void Describe(auto& settings) {
        settings.Needed("templates", &RankIconWrapperSettings::templates);
    }
};

/// Shows the medal of a place as its only child.
class RankIconWrapper : public Component {
public:
    /// Counted from 0.
    int position() const { return m_position; }
    void position(int value);
    void UpdateVisual();
    void ForceUpdateVisual() { UpdateVisual(); }
    /// The place has changed, and one of the two has a medal of its own.
    static bool TierChanged(int previous, int current);

    void OnEnable() override { UpdateVisual(); }

    static void Describe(auto& wrapper) {
        wrapper.Needed("m_settings", &RankIconWrapper::m_settings);
        wrapper("m_position", &RankIconWrapper::m_position);
        wrapper("m_hideFlag", &RankIconWrapper::m_hideFlag);
        wrapper("m_hideShadow", &RankIconWrapper::m_hideShadow);
    }

private:
    Ref<RankIconWrapperSettings> m_settings;
    int m_position = 0;
    bool m_hideFlag = false;  // the ribbon
    bool m_hideShadow = false;
    Ref<RankIcon> m_lastTemplate;
    Ref<RankIcon> m_lastRankIcon;
};
