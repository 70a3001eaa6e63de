/*
 * Writes the required reputation as a plain number, or does nothing when there is no label.
 */
#include "game/garage/screens/widgets/ReputationUnlockCondition.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<ReputationUnlockCondition> known("ReputationUnlockCondition");

void ReputationUnlockCondition::Set(int value) {
    if (m_amount) m_amount->text(std::to_string(value));
}
