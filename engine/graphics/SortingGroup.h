#pragma once

#include "engine/objects/Component.h"

/// Everything below is drawn as one, sorted only among itself: a car never mixes with the car behind it.
class SortingGroup : public Component {
public:
    using IsDrawn = void;

    int32_t sortingLayer() const { return m_sortingLayer; }
    void sortingLayer(int32_t id) { m_sortingLayer = id; }
    int sortingOrder() const { return m_sortingOrder; }
    void sortingOrder(int value) { m_sortingOrder = value; }

    static void Describe(auto& group) {
        group("sortingLayer", &SortingGroup::LayerName, &SortingGroup::LayerName);
        group("sortingOrder", &SortingGroup::m_sortingOrder);
    }

private:
    std::string LayerName() const;
    void LayerName(const std::string& name);

    int32_t m_sortingLayer = 0;
    int m_sortingOrder = 0;
};
