#pragma once

#include <vector>

#include "engine/objects/Asset.h"
#include "game/ui/modal/ModalElement.h"

/// Which window opens before which: lower priorities come first.
class ModalOrderingSettings : public Asset {
public:
    struct Order {
        ModalType modalType = ModalType::RateMe;
        int priority = 0;
        static void Describe(auto& order) {
            order("modalType", &Order::modalType);
            order("priority", &Order::priority);
        }
    };

    static constexpr int m_invalidPriority = 1000;  // of types without an entry

    int GetPriority(ModalType type) const;

    static void Describe(auto& settings) { settings("m_orders", &ModalOrderingSettings::m_orders); }

private:
    std::vector<Order> m_orders;
};
