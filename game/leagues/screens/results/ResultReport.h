#pragma once

#include <optional>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/arena/modes/GameModeManager.h"

class Car;
class Image;
class Label;

/// Says over the arena who has won and why, which badges it brought and what they are worth.
class ResultReport : public Component {
public:
    void Show(const GameModeManager::State& state, const std::optional<Rewards::Reward>& reward);
    void Hide();

    /// Money and keys as pictures and numbers, of which a part has been counted, from 0 to 1. "" for none.
    static std::string Amounts(const Rewards::Reward& reward, double share);

    static void Describe(auto& report) {
        report.Needed("m_heading", &ResultReport::m_heading);
        report.Needed("m_wonPlate", &ResultReport::m_wonPlate);
        report.Needed("m_lostPlate", &ResultReport::m_lostPlate);
        report.Needed("m_title", &ResultReport::m_title);
        report.Needed("m_panel", &ResultReport::m_panel);
        report.Needed("m_winner", &ResultReport::m_winner);
        report.Needed("m_reason", &ResultReport::m_reason);
        report("m_fastBadge", &ResultReport::m_fastBadge);
        report("m_flawlessBadge", &ResultReport::m_flawlessBadge);
        report.Needed("m_rewardRow", &ResultReport::m_rewardRow);
        report.Needed("m_reward", &ResultReport::m_reward);
        report("m_dusk", &ResultReport::m_dusk);
        report("m_bars", &ResultReport::m_bars);
    }

private:
    /// A badge as it looks when it was earned and when it was missed.
    struct Badge {
        Ref<Image> picture;
        Ref<Label> name;
        Ref<Sprite> earned;
        Ref<Sprite> missed;

        void Set(bool isEarned) const;
        static void Describe(auto& badge) {
            badge.Needed("picture", &Badge::picture);
            badge.Needed("name", &Badge::name);
            badge.Needed("earned", &Badge::earned);
            badge.Needed("missed", &Badge::missed);
        }
    };

    static std::string Reason(const Car& loser);
    /// Two of a kind are told apart by their colours.
    static std::string NameOf(const Car& car);
    Routine CountUp(Rewards::Reward reward);

    Ref<Image> m_heading;
    Ref<Sprite> m_wonPlate;
    Ref<Sprite> m_lostPlate;
    Ref<Label> m_title;
    Ref<Object> m_panel;
    Ref<Label> m_winner;
    Ref<Label> m_reason;
    Badge m_fastBadge;
    Badge m_flawlessBadge;
    Ref<Object> m_rewardRow;
    Ref<Label> m_reward;
    Ref<Object> m_dusk;  // lies over a world in which the player has lost
    Ref<Object> m_bars;  // of the fight, in whose place the report stands
};
