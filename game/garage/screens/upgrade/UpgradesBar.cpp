/*
 * Builds the row of levels still ahead of a machine, reusing the buttons that are already there.
 * Init takes the bought step out first, then walks the levels upwards, gets a button of the right
 * kind for each and hides the rest. Presses go back to the window that was given to the last Init.
 */
#include "game/garage/screens/upgrade/UpgradesBar.h"

#include "engine/objects/Known.h"
#include "engine/ui/LineLayout.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/configuration/Config.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/upgrade/UpgradeButton.h"
#include "game/garage/screens/upgrade/UpgradeCarWindow.h"

static const Known<UpgradesBar> known("UpgradesBar");

void UpgradesBar::OnAuthored() {
    if (!m_container) return;
    auto placed = m_container->GetAllBelow<UpgradeButton>(true);
    // Buttons already placed in the container become the first ones to be reused.
    m_upgradeButtons.assign(placed.begin(), placed.end());
}

void UpgradesBar::Init(UpgradeCarWindow& upgradeWindow, const std::string& carId,
                       const CarStatVisual::List& statVisuals, bool isUpgrade) {
    m_upgradeWindow = &upgradeWindow;
    // Has to come before the loop: with the bought step gone from the list, index 0 is the step
    // that follows it.
    if (isUpgrade) OnUpgrade();
    const auto* preset = Config::Instance()->GetCarSettings(carId);
    if (!preset) return;

    size_t steps = 0;
    // Starts with one spacing, and each step adds its width and another: three steps of 100 with a
    // spacing of 10 give 10 + 3 * 110 = 340.
    float width = m_layoutGroup->spacing();
    // The highest level itself is excluded, as levels count from 0: from level 7 with a maximum of
    // 10, steps 8 and 9 are shown.
    for (int level = CarsManager::GetCarLevel(carId) + 1; level < UpgradeManager::GetCarMaxLevel();
         ++level, ++steps) {
        const auto* row = ProgressionHelper::GetUpgradeForLevel(level);
        if (!row) break;
        const UpgradeButton& original = row->isEvolve() ? *m_evolveButtonPrefab : *m_upgradeButtonPrefab;
        AddUpgradeButton(steps, original)
            .Init(*this, *row, steps == 0, *preset, level, statVisuals, isUpgrade);
        width += original.object().rect()->size().x + m_layoutGroup->spacing();
    }
    m_container->rect()->width(width);
    for (; steps < m_upgradeButtons.size(); ++steps) m_upgradeButtons[steps]->object().active(false);
    if (m_maxedOut) m_maxedOut->active(UpgradeManager::IsMaxLevel(carId));
}

UpgradeButton& UpgradesBar::AddUpgradeButton(size_t index, const UpgradeButton& original) {
    // The caller counts up from 0, so the index is at most one past the end.
    if (index == m_upgradeButtons.size()) return *m_upgradeButtons.emplace_back(&Copy(original, m_container));
    Ref<UpgradeButton>& button = m_upgradeButtons[index];
    if (button->isEvolve() != original.isEvolve()) {
        // Taken from the old object before it is destroyed, and not from index, because a
        // shrinking button can still stand in the container and shift the places.
        int place = button->object().siblingIndex();
        Destroy(&button->object());
        button = &Copy(original, m_container);
        button->object().siblingIndex(place);
    }
    button->object().active(true);
    return *button;
}

void UpgradesBar::OnUpgrade() {
    if (m_upgradeButtons.empty()) return;
    m_upgradeButtons.front()->Shrink();
    // Forgotten at once, so that it isn't refilled while it shrinks; it destroys itself later.
    m_upgradeButtons.erase(m_upgradeButtons.begin());
}

void UpgradesBar::OnButtonPressed() {
    if (m_upgradeWindow) m_upgradeWindow->OnUpgradePressed();
}

void UpgradesBar::ScrollToFront() {
    m_scroll->position({0, 0});
}
