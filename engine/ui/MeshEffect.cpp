/*
 * Reports a switched effect to each graphic beside it on the object.
 */
#include "engine/ui/MeshEffect.h"

#include "engine/ui/Graphic.h"

void MeshEffect::ShapeChanged() {
    for (auto& component : object().components())
        if (auto* graphic = dynamic_cast<Graphic*>(component.get())) graphic->ShapeChanged();
}
