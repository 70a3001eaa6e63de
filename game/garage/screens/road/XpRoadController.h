#pragma once

#include "engine/objects/Component.h"

/// The screen of the road of levels: its music and the way back.
class XpRoadController : public Component {
public:
    void OnBackPressed();

    void OnFirstRun() override;

    static void Describe(auto& road) { road("OnBackPressed", &XpRoadController::OnBackPressed); }
};
