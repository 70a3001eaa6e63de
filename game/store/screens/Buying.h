#pragma once

#include <memory>

/// Whether a screen is buying something just now. A purchase that fails lets the next one through.
class Buying {
public:
    explicit operator bool() const { return !m_purchase.expired(); }
    /// The purchase lasts as long as this is kept.
    [[nodiscard]] std::shared_ptr<void> Begin() {
        auto purchase = std::make_shared<char>();
        m_purchase = purchase;
        return purchase;
    }

private:
    std::weak_ptr<void> m_purchase;
};
