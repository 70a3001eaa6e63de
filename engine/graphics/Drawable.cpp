/*
 * Tests a drawable against a camera's layers, depth range and view, and turns its sorting layer
 * from id to name and back for Describe.
 */
#include "engine/graphics/Drawable.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/SortingLayers.h"

bool Drawable::IsSeenBy(const Camera* camera) const {
    // Null gives false here, so overlays have to override this.
    if (!camera || !camera->Shows(object().layer())) return false;
    float distance = object().position().z - camera->object().position().z;
    return distance >= camera->nearPlane() && distance <= camera->farPlane() &&
           bounds().Overlaps(camera->view());
}

std::string Drawable::LayerName() const {
    return std::string(SortingLayers::Name(m_sortingLayer));
}

void Drawable::LayerName(const std::string& name) {
    m_sortingLayer = SortingLayers::Named(name);
}
