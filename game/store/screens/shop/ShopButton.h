#pragma once

#include "engine/objects/Component.h"

/// Wears a badge while the free box is ready.
class ShopButton : public Component {
public:
    void UpdateNotification(bool show) { m_notificationBadge->active(show); }

    void OnFrame() override;

    static void Describe(auto& button) {
        button.Needed("m_notificationBadge", &ShopButton::m_notificationBadge);
        button("UpdateNotification", &ShopButton::UpdateNotification);
    }

private:
    Ref<Object> m_notificationBadge;
};
