#pragma once

#include "engine/ui/Gradient.h"
#include "engine/ui/Image.h"
#include "game/ui/widgets/ButtonStyles.h"

/// Paints a button that is made of white layers, and scales what is on it.
class ButtonStylizer : public Component {
public:
    ButtonStyles::Style style() const { return m_style; }
    void style(ButtonStyles::Style value);
    ButtonStyles::Size size() const { return m_size; }
    void size(ButtonStyles::Size value);
    /// Changes the style to `Custom`.
    void SetCustomColors(Color lowerSide, Color bodyFirstGradient, Color bodySecondGradient,
                         Color upperFlare);
    /// For clips.
    void UpdateSizeLater() { UpdateSize(); }
    /// Adds to a colour's hue, saturation and value, which all go from 0 to 1.
    static Color ApplyHsv(Color color, float h, float s, float v);

    void OnCreate() override;

    static void Describe(auto& stylizer) {
        stylizer("m_styles", &ButtonStylizer::m_styles);
        stylizer("m_style", &ButtonStylizer::m_style);
        stylizer("m_size", &ButtonStylizer::m_size);
        stylizer("m_scaleWrapper", &ButtonStylizer::m_scaleWrapper);
        stylizer("m_commonLowerSide", &ButtonStylizer::m_commonLowerSide);
        stylizer("m_commonPlate", &ButtonStylizer::m_commonPlate);
        stylizer("m_commonUpperFlare", &ButtonStylizer::m_commonUpperFlare);
        stylizer("m_commonUpperFlareAngle", &ButtonStylizer::m_commonUpperFlareAngle);
        stylizer("UpdateSizeLater", &ButtonStylizer::UpdateSizeLater);
    }

private:
    void UpdateStyle();
    void UpdateSize();
    void Paint(const ButtonStyles::ButtonVisual& visual);

    Ref<ButtonStyles> m_styles;
    ButtonStyles::Style m_style = ButtonStyles::Style::Pink;
    ButtonStyles::Size m_size = ButtonStyles::Size::Default;
    Ref<Object> m_scaleWrapper;
    Ref<Image> m_commonLowerSide;
    Ref<Gradient> m_commonPlate;
    Ref<Image> m_commonUpperFlare;
    Ref<Image> m_commonUpperFlareAngle;
};
