#pragma once

#include <string>
#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// Name, rarity and level of the machine in the middle.
class CarLabel : public Component {
public:
    void Set(const std::string& carId);
    void SetOpacity(float opacity);

    static void Describe(auto& label) {
        label.Needed("m_carNameText", &CarLabel::m_carNameText);
        label.Needed("m_carPower", &CarLabel::m_carPower);
        label.Needed("m_levelPlate", &CarLabel::m_levelPlate);
        label.Needed("m_rarityPlates", &CarLabel::m_rarityPlates);
        label.Needed("m_canvasGroup", &CarLabel::m_canvasGroup);
    }

private:
    Ref<Label> m_carNameText;
    Ref<Label> m_carPower;
    Ref<Image> m_levelPlate;                  // only for machines that the player owns
    std::vector<Ref<Sprite>> m_rarityPlates;  // from common to legendary
    Ref<CanvasGroup> m_canvasGroup;
};
