/*
 * Shows a power value and flashes when an upgrade changes it.
 */
#include "game/garage/screens/upgrade/CarPowerInfo.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"

static const Known<CarPowerInfo> known("CarPowerInfo");

void CarPowerInfo::Set(int value, bool isUpgrade) {
    m_value->text(std::to_string(value));
    m_nextValue->text(m_value->text());
    // The first call has no earlier value, compares equal and so doesn't flash.
    if (std::exchange(m_previousValue, value).value_or(value) != value && isUpgrade) Upgrade();
}

void CarPowerInfo::Upgrade() {
    m_animator->SetTrigger("Upgraded");
}
