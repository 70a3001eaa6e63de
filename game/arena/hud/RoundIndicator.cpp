/*
 * Puts the round number into a localized pattern and writes it to the label, if there is one.
 */
#include "game/arena/hud/RoundIndicator.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/core/localization/Localization.h"

static const Known<RoundIndicator> known("RoundIndicator");

void RoundIndicator::Init(int round) {
    if (m_roundText) m_roundText->text(Format(Localization::GetText(LocalizationAlias::ROUND_NUMBER), round));
}
