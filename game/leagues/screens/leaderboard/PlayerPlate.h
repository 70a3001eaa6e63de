/*
 * Holds the widgets of one leaderboard row beside the data last given to it. Init takes the data
 * in and draws it, after which the position animations can be played. The two scheme getters
 * derive their answer from the stored zone and place at each call, so they follow the latest Init.
 */
#pragma once

#include <string>

#include "game/leagues/CompetitiveLeague.h"
#include "game/leagues/screens/leaderboard/PlayerPlateColorScheme.h"

class Animator;
class Image;
class Label;
namespace Components {
class RewardIcon;
}

namespace CompetitiveLeaderboard {

/// One row of the leaderboard. Content calls it "LeaderboardPlayerPlate": the main menu has a plate of the
/// player too.
class PlayerPlate : public Component {
public:
    using Status = CompetitiveLeague::Zone;

    // Can be called again on the same row. The place is counted from 0, and an empty reward id is
    // passed on to the icon like any other.
    void Init(const CompetitiveLeaguePlace& place, Status status, const std::string& rewardId);
    const PlayerPlateColorScheme::PlateScheme& plateScheme() const;
    const PlayerPlateColorScheme::IconScheme& iconScheme() const;

    // These have a visible effect on the player's own row, as the animator is disabled on the
    // others.
    void PlayPositionUpAnimation();
    void PlayPositionDownAnimation();
    void PlayPositionNotChangedAnimation();

    static void Describe(auto& plate) {
        plate.Needed("m_colorSchemes", &PlayerPlate::m_colorSchemes);
        plate.Needed("m_background", &PlayerPlate::m_background);
        plate.Needed("m_outline", &PlayerPlate::m_outline);
        plate.Needed("m_selectedOutline", &PlayerPlate::m_selectedOutline);
        plate.Needed("m_placeNumberText", &PlayerPlate::m_placeNumberText);
        plate.Needed("m_playerNameText", &PlayerPlate::m_playerNameText);
        plate.Needed("m_placeNumber", &PlayerPlate::m_placeNumber);
        plate.Needed("m_earningsText", &PlayerPlate::m_earningsText);
        plate.Needed("m_rewardIcon", &PlayerPlate::m_rewardIcon);
        plate.Needed("m_animator", &PlayerPlate::m_animator);
    }

private:
    void UpdateVisual();
    void DrawPlate();
    void DrawName();

    // Owns the colours and place icons; the row keeps no copy of them.
    Ref<PlayerPlateColorScheme> m_colorSchemes;
    Ref<Image> m_background;
    Ref<Image> m_outline;
    Ref<Image> m_selectedOutline;  // in its place on the player's own row
    Ref<Label> m_placeNumberText;
    Ref<Label> m_playerNameText;
    Ref<Image> m_placeNumber;
    Ref<Label> m_earningsText;
    Ref<Components::RewardIcon> m_rewardIcon;
    Ref<Animator> m_animator;

    // The zone, which picks the background and outline colours.
    Status m_status = Status::Default;
    bool m_isSelected = false;  // the player's own row
    // Counted from 0, and shown one higher.
    int m_place = 0;
    std::string m_playerName;
    // The scores of the place, drawn after the XP icon.
    int m_earningsValue = 0;
    // Worked out in Init, not copied: hidden for other players when the settings say so.
    bool m_isVip = false;
    std::string m_rewardId;
};

}  // namespace CompetitiveLeaderboard
