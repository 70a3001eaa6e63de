/*
 * Switches on as many stage objects as the charge has reached, spread evenly over a charge from 0
 * to 1.
 */
#include "game/cars/shots/BulletChargeVisual.h"

#include "engine/objects/Known.h"

static const Known<BulletChargeVisual> known("BulletChargeVisual");

void BulletChargeVisual::SetChargeLevel(float percent) {
    auto count = static_cast<float>(m_chargeVisualProgression.size());
    float stage = 0;
    for (auto& visual : m_chargeVisualProgression) {
        ++stage;
        // Of four stages a charge of 0.5 shows two, at 0.25 and 0.5. An empty entry still counts
        // as a stage.
        if (visual) visual->active(percent >= stage / count);
    }
}
