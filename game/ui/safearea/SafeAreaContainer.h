#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/LayoutValues.h"
#include "game/ui/safearea/SafeArea.h"

namespace VSafeAreaHelper {

/// Keeps its content away from the covered edges of the screen: each edge follows the device if told so, and
/// has a least margin. A container of fixed size grows instead of squeezing its content.
class SafeAreaContainer : public Component, public LayoutSetter {
public:
    /// What the edges take now, in own units.
    SafeAreaOffsets offsets();

    /// Works out its margins anew, if it is on.
    void SetDirty();

    void SetWidths() override { UpdateAnchors(); }
    void SetHeights() override { UpdateAnchors(); }
    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& container) {
        using Own = SafeAreaContainer;
        container("m_content", &Own::m_content);
        container("m_hasLeftSafeArea", &Own::m_hasLeftSafeArea);
        container("m_hasRightSafeArea", &Own::m_hasRightSafeArea);
        container("m_hasBottomSafeArea", &Own::m_hasBottomSafeArea);
        container("m_hasTopSafeArea", &Own::m_hasTopSafeArea);
        container("m_minLeftMargin", &Own::m_minLeftMargin);
        container("m_minRightMargin", &Own::m_minRightMargin);
        container("m_minBottomMargin", &Own::m_minBottomMargin);
        container("m_minTopMargin", &Own::m_minTopMargin);
    }

private:
    void UpdateAnchors();

    Ref<Object> m_content;  // made when first needed, called "Content"
    bool m_hasLeftSafeArea = false;
    bool m_hasRightSafeArea = false;
    bool m_hasBottomSafeArea = false;
    bool m_hasTopSafeArea = false;
    float m_minLeftMargin = 0;
    float m_minRightMargin = 0;
    float m_minBottomMargin = 0;
    float m_minTopMargin = 0;
    SafeAreaOffsets m_previousArea;
};

}  // namespace VSafeAreaHelper

using VSafeAreaHelper::SafeAreaContainer;
