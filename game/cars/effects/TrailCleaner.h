#pragma once

#include <vector>

#include "engine/graphics/TrailRenderer.h"

/// Forgets the trails below its object, so that a reused one doesn't draw a line from where it was before.
class TrailCleaner : public Component {
public:
    void Clean();

    void OnAuthored() override;
    void OnFirstRun() override { Clean(); }

    static void Describe(auto& cleaner) {
        cleaner("m_renderers", &TrailCleaner::m_renderers);
        cleaner("Clean", &TrailCleaner::Clean);
    }

private:
    std::vector<Ref<TrailRenderer>> m_renderers;
};
