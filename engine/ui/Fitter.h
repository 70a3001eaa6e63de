/*
 * Declares a layout setter with a separate mode for width and height; both start as None, which
 * leaves that side untouched.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/LayoutValues.h"

/// Makes a rectangle as large as its own content asks for.
class Fitter : public Component, public LayoutSetter {
public:
    enum class Fit { None, Smallest, Preferred };

    Fit width() const { return m_width; }
    void width(Fit value);
    Fit height() const { return m_height; }
    void height(Fit value);

    void SetWidths() override;
    void SetHeights() override;
    void OnEnable() override;

    static void Describe(auto& fitter) {
        // Described by getter and setter rather than by field, so that a mode set this way also
        // reports the change to Layout while the fitter is on.
        fitter("width", &Fitter::width, &Fitter::width);
        fitter("height", &Fitter::height, &Fitter::height);
    }

private:
    Fit m_width = Fit::None;
    Fit m_height = Fit::None;
};
