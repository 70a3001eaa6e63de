#pragma once

#include "engine/objects/Component.h"

/// Marks where a platform ends, for bots.
class PlatformEdge : public Component {
public:
    enum class Side { Left = 0, Right = 1 };
    Side GetSide() const { return m_side; }
    static void Describe(auto& edge) { edge("m_side", &PlatformEdge::m_side); }

private:
    Side m_side = Side::Left;
};
