#pragma once

#include "engine/objects/Component.h"

class Label;

/// Shows how many fights were won in a row, or which fight of how many this is.
class WinStreakElement : public Component {
public:
    void UpdateWinStreak(int value);
    void UpdateCampaignDisplay(int current, int max);

    static void Describe(auto& element) {
        using Own = WinStreakElement;
        element.Needed("_elementSmall", &Own::_elementSmall);
        element.Needed("_elementLarge", &Own::_elementLarge);
        element.Needed("_campaignElement", &Own::_campaignElement);
        element.Needed("_textSmall", &Own::_textSmall);
        element.Needed("_textLarge", &Own::_textLarge);
        element.Needed("_currentFight", &Own::_currentFight);
        element.Needed("_fightsNumber", &Own::_fightsNumber);
        element("UpdateWinStreak", &Own::UpdateWinStreak);
    }

private:
    Ref<Object> _elementSmall;
    Ref<Object> _elementLarge;  // for three digits
    Ref<Object> _campaignElement;
    Ref<Label> _textSmall;
    Ref<Label> _textLarge;
    Ref<Label> _currentFight;
    Ref<Label> _fightsNumber;
};
