/*
 * Rebuilds the row of box buttons on the first run and whenever the configuration changes, by
 * destroying the old copies and making one from the template for each box the manager returns for
 * the main menu.
 */
#include "game/economy/screens/boxes/GachaGroupMenuVisual.h"

#include "engine/objects/Known.h"
#include "game/configuration/ConfigChanged.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/screens/boxes/GachaMenuVisual.h"
#include "game/economy/screens/prizes/PrizeMachineButton.h"

namespace Gacha {

static const Known<GachaGroupMenuVisual> known("GachaGroupMenuVisual");

void GachaGroupMenuVisual::OnEnable() {
    Listen(this, &GachaGroupMenuVisual::OnConfigChanged);
}

void GachaGroupMenuVisual::UpdateVisual() {
    if (m_prizeMachineElement) m_prizeMachineElement->active(PrizeMachineButton::NeedToShow());
    for (Object* button : std::exchange(m_currentGachaElements, {})) Destroy(button);
    for (const Box& box : GachaManager::GetGachaBoxesForPlace(GachaPlace::MainMenu)) {
        GachaMenuVisual& button = Copy(*m_gachaTemplate, m_gachaContainer);
        button.Init(box);
        // The size before the push is this button's index, so the first gets 0, the second 1, and
        // the boxes keep the manager's order.
        button.object().siblingIndex(static_cast<int>(m_currentGachaElements.size()));
        m_currentGachaElements.push_back(&button.object());
    }
}

}  // namespace Gacha
