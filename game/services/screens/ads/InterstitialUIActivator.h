#pragma once

#include "engine/objects/Component.h"

/// Hides its object from players who get no interstitials.
class InterstitialUIActivator : public Component {
public:
    void UpdateVisual(bool forceDisable);

    void OnCreate() override { UpdateVisual(false); }
    void OnEnable() override;

private:
    template <class Purchase>
    void OnPurchase(const Purchase&) {
        UpdateVisual(false);
    }
};
