#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/garage/screens/upgrade/CarStatVisual.h"

class RowLayout;
class ScrollView;
class UpgradeButton;
class UpgradeCarWindow;

/// The levels that a machine can still reach, as a row of steps of which the first can be bought.
class UpgradesBar : public Component {
public:
    /// After an upgrade the bought step leaves, and the next one opens.
    void Init(UpgradeCarWindow& upgradeWindow, const std::string& carId,
              const CarStatVisual::List& statVisuals, bool isUpgrade);
    void OnUpgrade();
    void OnButtonPressed();
    void ScrollToFront();

    void OnAuthored() override;

    static void Describe(auto& bar) {
        bar.Needed("m_container", &UpgradesBar::m_container);
        bar.Needed("m_scroll", &UpgradesBar::m_scroll);
        bar.Needed("m_layoutGroup", &UpgradesBar::m_layoutGroup);
        bar.Needed("m_upgradeButtonPrefab", &UpgradesBar::m_upgradeButtonPrefab);
        bar.Needed("m_evolveButtonPrefab", &UpgradesBar::m_evolveButtonPrefab);
        bar("m_upgradeButtons", &UpgradesBar::m_upgradeButtons);
        bar("m_maxedOut", &UpgradesBar::m_maxedOut);
    }

private:
    /// One of the right kind at this place: the one that stands there, or a new one.
    UpgradeButton& AddUpgradeButton(size_t index, const UpgradeButton& original);

    Ref<Object> m_container;
    Ref<ScrollView> m_scroll;
    Ref<RowLayout> m_layoutGroup;
    Ref<UpgradeButton> m_upgradeButtonPrefab;
    Ref<UpgradeButton> m_evolveButtonPrefab;
    std::vector<Ref<UpgradeButton>> m_upgradeButtons;  // without a leaving one
    Ref<Object> m_maxedOut;
    Ref<UpgradeCarWindow> m_upgradeWindow;
};
