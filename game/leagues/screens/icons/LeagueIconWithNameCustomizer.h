/*
 * Shows one league by its id, with parts that a layout may leave out. Setting the id or enabling
 * the component fills them anew from the league controller. The colour scheme is required, because
 * the name takes its colour from there.
 */
#pragma once

#include <string>

#include "engine/objects/Component.h"

class Label;
class LeagueColorScheme;
class LeagueIconCustomizer;

/// Shows a league's emblem and its name in its colour.
class LeagueIconWithNameCustomizer : public Component {
public:
    const std::string& leagueId() const { return m_leagueId; }
    void leagueId(std::string value);
    void UpdateVisual();
    void ForceUpdateVisual() { UpdateVisual(); }

    void OnEnable() override { UpdateVisual(); }

    static void Describe(auto& league) {
        using Own = LeagueIconWithNameCustomizer;
        league.Needed("m_colorScheme", &Own::m_colorScheme);
        league("m_icon", &Own::m_icon);
        league("m_name", &Own::m_name);
        league("m_index", &Own::m_index);
        league("m_leagueId", &Own::m_leagueId);
    }

private:
    Ref<LeagueColorScheme> m_colorScheme;
    Ref<LeagueIconCustomizer> m_icon;
    Ref<Label> m_name;
    Ref<Label> m_index;  // on the emblem
    // Stays as it was given, even when a fallback league is shown.
    std::string m_leagueId;
};
