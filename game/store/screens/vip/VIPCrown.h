#pragma once

#include "engine/objects/Component.h"

/// A sign that is a crown for a VIP.
class VIPCrown : public Component {
public:
    void UpdateVisual();
    void OnFirstRun() override { UpdateVisual(); }

    static void Describe(auto& crown) {
        crown("m_normalVisual", &VIPCrown::m_normalVisual);
        crown("m_VIPIcon", &VIPCrown::m_VIPIcon);
    }

private:
    Ref<Object> m_normalVisual;
    Ref<Object> m_VIPIcon;
};
