/*
 * Declares a ladder plate that is bound by name through Describe and filled by Init. Init stores
 * what the drawing needs in the plain fields at the end, and the private methods work from these
 * or from the league passed to them. HeightFor stands apart and can be asked about a league that
 * the plate doesn't show.
 */
#pragma once

#include <vector>

#include "game/leagues/CompetitiveLeagueController.h"

class Image;
class Label;
class LeagueColorScheme;
class LeagueIconCustomizer;
class MedalPodium;
namespace Components {
class RewardIcon;
}

/// One league of the ladder. The player's own also shows its time and its rewards.
class LeaguePlate : public Component {
public:
    void Init(const CompetitiveLeagueController::League& league);
    Rectangle& rectTransform() const { return object().MakeRect(); }
    /// A league without a bonus needs less room.
    float HeightFor(const CompetitiveLeaderboard::CompetitiveLeague& league) const;

    // Needed references are used without a null check, while the other single references are
    // tested first. Moving a field from one kind to the other calls for the same change in the
    // methods that use it.
    static void Describe(auto& plate) {
        plate.Needed("m_backgroundPlate", &LeaguePlate::m_backgroundPlate);
        plate.Needed("m_backgroundPlateLeft", &LeaguePlate::m_backgroundPlateLeft);
        plate("m_perksRewardText", &LeaguePlate::m_perksRewardText);
        plate("m_rewardDescriptionText", &LeaguePlate::m_rewardDescriptionText);
        plate("m_title", &LeaguePlate::m_title);
        plate("m_titleShadow", &LeaguePlate::m_titleShadow);
        plate("m_timerDescriptionText", &LeaguePlate::m_timerDescriptionText);
        plate("m_timerText", &LeaguePlate::m_timerText);
        plate("m_aroundTimer", &LeaguePlate::m_aroundTimer);
        plate("m_icon", &LeaguePlate::m_icon);
        plate("m_index", &LeaguePlate::m_index);
        plate("m_disabledOverlay", &LeaguePlate::m_disabledOverlay);
        plate("m_rewardIcons", &LeaguePlate::m_rewardIcons);
        plate("m_medals", &LeaguePlate::m_medals);
        plate.Needed("m_colorScheme", &LeaguePlate::m_colorScheme);
        plate("m_disabled", &LeaguePlate::m_disabled);
        plate("m_bonusHeight", &LeaguePlate::m_bonusHeight);
    }

private:
    using League = CompetitiveLeaderboard::CompetitiveLeague;

    void UpdateVisual(bool isCurrent);
    void ShowBonus(bool isCurrent);
    void UpdateTimer(const CompetitiveLeagueController::League& league);
    void InitRewards(const League& league);
    void InitPlaces(const League& league);

    Ref<Image> m_backgroundPlate;
    Ref<Image> m_backgroundPlateLeft;
    Ref<Label> m_perksRewardText;
    Ref<Label> m_rewardDescriptionText;
    Ref<Label> m_title;
    Ref<Label> m_titleShadow;
    Ref<Label> m_timerDescriptionText;
    Ref<Label> m_timerText;
    std::vector<Ref<Object>> m_aroundTimer;  // make sense only while it runs
    Ref<LeagueIconCustomizer> m_icon;
    Ref<Label> m_index;  // on the emblem
    Ref<Image> m_disabledOverlay;
    // Fewer than three entries leave all of them unfilled.
    std::vector<Ref<Components::RewardIcon>> m_rewardIcons;
    // In order of place, best first, since entry i takes the range that ends at reward limit i.
    std::vector<Ref<MedalPodium>> m_medals;
    Ref<LeagueColorScheme> m_colorScheme;
    // Init doesn't change it; it only decides whether the overlay is seen.
    bool m_disabled = false;
    // The height that HeightFor takes off for a league without a bonus; at 0 all leagues get the
    // same height.
    float m_bonusHeight = 0;

    std::string m_schemeId;
    std::string m_name;
    // At 0 the two bonus labels are hidden.
    float m_extraGachaRewardBonus = 0;
};
