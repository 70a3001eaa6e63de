#pragma once

#include "engine/objects/Component.h"

struct SubscriptionStatusChanged;

/// Shows some objects to a VIP and others to everybody else.
class VIPElementsActivator : public Component {
public:
    void OnEnable() override;

    static void Describe(auto& activator) {
        activator("m_activeElements", &VIPElementsActivator::m_activeElements);
        activator("m_inactiveElements", &VIPElementsActivator::m_inactiveElements);
        activator("m_hideCompletelyOnNoVIP", &VIPElementsActivator::m_hideCompletelyOnNoVIP);
    }

private:
    void OnStatusChanged(const SubscriptionStatusChanged&) { UpdateVisual(); }
    void UpdateVisual();

    std::vector<Ref<Object>> m_activeElements;
    std::vector<Ref<Object>> m_inactiveElements;
    bool m_hideCompletelyOnNoVIP = false;  // neither kind, in a game without rooms
};
