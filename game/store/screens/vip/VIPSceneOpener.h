#pragma once

#include "engine/objects/Component.h"

/// Lets a button open the screen that sells VIP.
class VIPSceneOpener : public Component {
public:
    /// For analytics.
    void SetReason(std::string reason) { m_reason = std::move(reason); }
    void Open();

    static void Describe(auto& opener) {
        opener("m_reason", &VIPSceneOpener::m_reason);
        opener("SetReason", &VIPSceneOpener::SetReason);
        opener("Open", &VIPSceneOpener::Open);
    }

private:
    std::string m_reason;
};
