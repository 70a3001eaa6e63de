/*
 * Translates between the layer's id, which is stored, and its name, which is described; unknown
 * names give 0.
 */
#include "engine/graphics/SortingGroup.h"

#include "engine/graphics/SortingLayers.h"
#include "engine/objects/Known.h"

static const Known<SortingGroup> known("SortingGroup");

std::string SortingGroup::LayerName() const {
    return std::string(SortingLayers::Name(m_sortingLayer));
}

void SortingGroup::LayerName(const std::string& name) {
    m_sortingLayer = SortingLayers::Named(name);
}
