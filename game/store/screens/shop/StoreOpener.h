/*
 * Exposes a reason and an opening method by name, so that scene data can bind them to a button.
 */
#pragma once

#include "engine/objects/Component.h"

/// Lets a button open the shop.
class StoreOpener : public Component {
public:
    std::string analyticsReason;

    void OpenStore();

    static void Describe(auto& opener) {
        opener("analyticsReason", &StoreOpener::analyticsReason);
        opener("OpenStore", &StoreOpener::OpenStore);
    }
};
