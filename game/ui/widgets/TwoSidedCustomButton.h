#pragma once

#include "game/ui/widgets/ButtonStylizer.h"

/// A button with a narrower second side in another colour. All its shades come from two colours.
class TwoSidedCustomButton : public Component {
public:
    float secondaryWidth() const { return m_secondaryWidth; }
    void secondaryWidth(float value);
    void SetColors(Color mainColor, Color secondaryColor);
    void UpdateVisual();

    void OnCreate() override;
    void OnRectChanged() override { UpdateWidth(); }

    static void Describe(auto& button) {
        using Own = TwoSidedCustomButton;
        button("m_buttonStylizer", &Own::m_buttonStylizer);
        button("m_brightnessLowerSide", &Own::m_brightnessLowerSide);
        button("m_brightnessSecondGradient", &Own::m_brightnessSecondGradient);
        button("m_commonBody", &Own::m_commonBody);
        button("m_leftSide", &Own::m_leftSide);
        button("m_leftSideSkew", &Own::m_leftSideSkew);
        button("m_leftLowerSide", &Own::m_leftLowerSide);
        button("m_mainColor", &Own::m_mainColor);
        button("m_secondaryColor", &Own::m_secondaryColor);
        button("m_secondaryWidth", &Own::m_secondaryWidth);
    }

private:
    float Fitted(float width) const;
    /// A narrow button shows less of the side, but remembers how wide that is.
    void UpdateWidth();

    Ref<ButtonStylizer> m_buttonStylizer;
    float m_brightnessLowerSide = 1;
    float m_brightnessSecondGradient = 1;
    Ref<Object> m_commonBody;
    Ref<Image> m_leftSide;
    Ref<Image> m_leftSideSkew;  // its slanted edge
    Ref<Image> m_leftLowerSide;
    Color m_mainColor;
    Color m_secondaryColor;
    float m_secondaryWidth = 0;
};
