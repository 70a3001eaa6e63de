/*
 * Declares the component that fills a container with copies of a button template and remembers
 * them for the next rebuild.
 */
#pragma once

#include <vector>

#include "engine/objects/Component.h"

struct ConfigChanged;

namespace Gacha {

class GachaMenuVisual;

/// The main menu's row of boxes, with the prize machine at its end.
class GachaGroupMenuVisual : public Component {
public:
    void UpdateVisual();

    void OnEnable() override;
    void OnFirstRun() override { UpdateVisual(); }

    static void Describe(auto& group) {
        group.Needed("m_gachaTemplate", &GachaGroupMenuVisual::m_gachaTemplate);
        group.Needed("m_gachaContainer", &GachaGroupMenuVisual::m_gachaContainer);
        // Optional, unlike the two above: UpdateVisual tests it before use but dereferences the
        // template without a test.
        group("m_prizeMachineElement", &GachaGroupMenuVisual::m_prizeMachineElement);
    }

private:
    void OnConfigChanged(const ConfigChanged&) { UpdateVisual(); }

    Ref<GachaMenuVisual> m_gachaTemplate;
    Ref<Object> m_gachaContainer;
    // Holds only what UpdateVisual has made, so a rebuild leaves the container's other children
    // alone.
    std::vector<Ref<Object>> m_currentGachaElements;
    Ref<Object> m_prizeMachineElement;
};

}  // namespace Gacha
