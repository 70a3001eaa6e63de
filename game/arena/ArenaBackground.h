#pragma once

#include <vector>

#include "engine/graphics/Sprite.h"
#include "engine/objects/Component.h"

/// What is seen behind an arena. The match camera moves its layers.
class ArenaBackground : public Component {
public:
    /// What grows on other planets.
    struct GroundEdge {
        Ref<Sprite> usual;
        Ref<Sprite> here;

        static void Describe(auto& edge) {
            edge("usual", &GroundEdge::usual);
            edge("here", &GroundEdge::here);
        }
    };

    Ref<Object> m_farBackground;    // moves along with the camera
    Ref<Object> m_arenaBackground;  // stands still in the world
    std::vector<Ref<Object>> m_backgroundList;
    std::vector<GroundEdge> m_groundEdges;

    static void Describe(auto& background) {
        background("m_farBackground", &ArenaBackground::m_farBackground);
        background("m_arenaBackground", &ArenaBackground::m_arenaBackground);
        background("m_backgroundList", &ArenaBackground::m_backgroundList);
        background("m_groundEdges", &ArenaBackground::m_groundEdges);
    }
};
