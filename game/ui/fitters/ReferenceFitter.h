#pragma once

#include "engine/objects/Component.h"

/// Keeps its rectangle at a share of another one's size.
class ReferenceFitter : public Component {
public:
    Ref<Object> reference;
    /// 1 is the whole.
    float widthPercent = 1;
    float heightPercent = 1;

    void OnFrame() override;

    static void Describe(auto& fitter) {
        fitter("reference", &ReferenceFitter::reference);
        fitter("widthPercent", &ReferenceFitter::widthPercent);
        fitter("heightPercent", &ReferenceFitter::heightPercent);
    }
};
