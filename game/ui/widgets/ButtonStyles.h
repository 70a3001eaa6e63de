/*
 * Holds two authored lists, one of colour sets by style and one of scales by size. ButtonStylizer
 * asks for an entry by its key and gets a copy, so changing the result leaves the asset as it was.
 * A lookup has no way to report failure other than the default entry.
 */
#pragma once

#include <vector>

#include "engine/base/Color.h"
#include "engine/objects/Asset.h"

/// The looks that buttons made of layers may have, and the sizes of what is on them.
class ButtonStyles : public Asset {
public:
    // The numbers are written out, so reordering the names doesn't change them. ButtonStylizer
    // never looks up Custom, so that one needs no entry.
    enum class Style { Pink = 0, Yellow = 1, Blue = 2, Green = 3, Custom = 4 };
    enum class Size { Default = 0, Small = 1, Middle = 2 };

    struct ButtonVisual {
        Style style = Style::Pink;
        Color lowerSideColor = {0, 1, 1, 1};
        Color upperFlareColor = {0, 1, 1, 1};
        Color bodyFirstGradientColor = {0, 1, 1, 1};
        Color bodySecondGradientColor = {0, 1, 1, 1};
        /// A bright cyan one.
        static ButtonVisual invalid() { return {}; }

        static void Describe(auto& visual) {
            visual("style", &ButtonVisual::style);
            visual("lowerSideColor", &ButtonVisual::lowerSideColor);
            visual("upperFlareColor", &ButtonVisual::upperFlareColor);
            visual("bodyFirstGradientColor", &ButtonVisual::bodyFirstGradientColor);
            visual("bodySecondGradientColor", &ButtonVisual::bodySecondGradientColor);
        }
    };
    struct SizeSettings {
        Size size = Size::Default;
        float scale = 1;
        // Has a scale of 1, so a missing size leaves what is on the button unscaled.
        static SizeSettings invalid() { return {}; }

        static void Describe(auto& size) {
            size("size", &SizeSettings::size);
            size("scale", &SizeSettings::scale);
        }
    };

    /// The invalid one for what isn't there.
    ButtonVisual GetVisual(Style style) const;
    SizeSettings GetSize(Size size) const;

    void OnAuthored() override;

    static void Describe(auto& styles) {
        styles("m_visuals", &ButtonStyles::m_visuals);
        styles("m_sizes", &ButtonStyles::m_sizes);
    }

private:
    std::vector<ButtonVisual> m_visuals;
    // Keep one entry per size, as a second one is never found.
    std::vector<SizeSettings> m_sizes;
};
