#pragma once

#include "engine/ui/Fitter.h"

/// A fitter that makes its label as wide as the text is at the height which the layout around it gives.
class TextSizeFitter : public Fitter {
public:
    void SetWidths() override;
    void SetHeights() override;

private:
    bool m_intoCalculation = false;
};
