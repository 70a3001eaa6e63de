#pragma once

#include "engine/ui/Fitter.h"

/// A fitter that makes its label as wide as the text is at the height which the layout around it gives.
class TextSizeFitter : public Fitter {
public:
    void SetWidths() override;
    void SetHeights() override;

    static void Describe(auto& fitter) {
        Fitter::Describe(fitter);
        fitter("m_maxSize", &TextSizeFitter::m_maxSize);
    }

private:
    float m_maxSize = 0;  // limits nothing
    bool m_intoCalculation = false;
};
