/*
 * Fills its object with a picture of the machine that its fields describe.
 */
#include "game/garage/screens/widgets/CarVisual.h"

#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/ObjectUtilities.h"

namespace Components {

static const Known<CarVisual> known("CarVisual");

void CarVisual::UpdateVisual() {
    // The old picture goes before the id is tested, so an empty id leaves a blank.
    TransformExtentions::RemoveAllChildren(object());
    if (m_carId.isEmpty()) return;
    CarHelper::SpawnUiCar(object().MakeRect(), m_carId.id(), m_isPlayerCar, m_level, m_aspectMode, m_anchor,
                          m_isFlipped, m_hasShadows);
}

}  // namespace Components
