#pragma once

#include "engine/objects/Component.h"

/// Leaves its object only to some builds and variants of the game, and hides it or locks its button
/// elsewhere.
class ObjectDeactivator : public Component {
public:
    void OnFirstRun() override;

    static void Describe(auto& deactivator) {
        deactivator("m_configurations", &ObjectDeactivator::m_configurations);
        deactivator("m_version", &ObjectDeactivator::m_version);
        deactivator("m_threatAsButton", &ObjectDeactivator::m_threatAsButton);
    }

private:
    // Sums of `Configuration` and `Versions`
    int m_configurations = 15;
    int m_version = 15;
    bool m_threatAsButton = false;
};
