/*
 * Writes a number into the small or the large streak element, or switches both off in favour of
 * the campaign's fight count.
 */
#include "game/leagues/screens/results/WinStreakElement.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<WinStreakElement> known("WinStreakElement");

void WinStreakElement::UpdateWinStreak(int value) {
    // 99 still fits the small element; 100 goes to the large one.
    bool isLarge = value > 99;
    _elementSmall->active(!isLarge);
    _elementLarge->active(isLarge);
    (isLarge ? _textLarge : _textSmall)->text(std::to_string(value));
}

void WinStreakElement::UpdateCampaignDisplay(int current, int max) {
    _elementSmall->active(false);
    _elementLarge->active(false);
    _campaignElement->active(true);
    _currentFight->text(std::to_string(current));
    _fightsNumber->text(Format("/{0}", max));
}
