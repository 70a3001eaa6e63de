#pragma once

#include <string>

#include "engine/objects/Component.h"

class Label;
namespace Gacha {
class GachaBox;
}

/// Shows a box with how many more the keys pay for, or with its price in gems.
class OpenAgainButton : public Component {
public:
    void Init(const Gacha::GachaBox& box, int freeBoxes, int gemsReopenAttempt);
    static std::string GetGemsText(int price);

    static void Describe(auto& button) {
        button("m_priceText", &OpenAgainButton::m_priceText);
        button("m_oldPriceText", &OpenAgainButton::m_oldPriceText);
        button.Needed("m_gachaContainer", &OpenAgainButton::m_gachaContainer);
        button("m_gachaBadgeCounter", &OpenAgainButton::m_gachaBadgeCounter);
        button("m_isFree", &OpenAgainButton::m_isFree);
    }

private:
    Ref<Label> m_priceText;
    Ref<Label> m_oldPriceText;
    Ref<Object> m_gachaContainer;
    Ref<Label> m_gachaBadgeCounter;
    bool m_isFree = false;  // it is paid with keys
};
