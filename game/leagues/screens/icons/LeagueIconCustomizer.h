/*
 * Keeps a style name and draws the emblem that the colour scheme gives for it. While automatic
 * changes are on, setting the style redraws; otherwise the old emblem stays until an update is
 * asked for or the component is enabled.
 */
#pragma once

#include <string>

#include "game/leagues/screens/icons/LeagueColorScheme.h"

class AspectFitter;

/// Shows the emblem of a style as its only child.
class LeagueIconCustomizer : public Component {
public:
    const std::string& schemeId() const { return m_schemeId; }
    void schemeId(std::string value);
    /// A new style is drawn at once.
    bool autoApplyChanges() const { return m_autoApplyChanges; }
    void autoApplyChanges(bool value);
    // Looked up anew on each call, so it follows `m_schemeId` even before the emblem is redrawn.
    const LeagueColorScheme::Scheme& scheme() const { return m_colorScheme->Get(m_schemeId); }
    void UpdateVisual();
    void ForceUpdateVisual() { UpdateVisual(); }

    void OnEnable() override { UpdateVisual(); }

    static void Describe(auto& icon) {
        using Own = LeagueIconCustomizer;
        icon.Needed("m_colorScheme", &Own::m_colorScheme);
        icon.Needed("m_fitter", &Own::m_fitter);
        icon("m_schemeId", &Own::m_schemeId);
        icon("m_autoApplyChanges", &Own::m_autoApplyChanges);
    }

private:
    Ref<LeagueColorScheme> m_colorScheme;
    Ref<AspectFitter> m_fitter;
    std::string m_schemeId;
    bool m_autoApplyChanges = true;
};
