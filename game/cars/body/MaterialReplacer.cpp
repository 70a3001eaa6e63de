/*
 * Keeps a stack of materials over everything drawn in an object's subtree. PushMaterial records
 * the originals while it replaces them; PopMaterial shows the new top, or the originals once the
 * stack is empty.
 */
#include "game/cars/body/MaterialReplacer.h"

#include <algorithm>

#include "engine/graphics/Drawable.h"
#include "engine/objects/Known.h"
#include "engine/ui/Graphic.h"

static const Known<MaterialReplacer> known("MaterialReplacer");

void MaterialReplacer::PushMaterial(Ref<Material> material) {
    // The originals go back first, so that the walk records them again and not the material of an
    // earlier effect.
    if (!m_pushedMaterials.empty()) RestoreDefaultMaterials();
    m_pushedMaterials.push_back(material);
    ReplaceMaterial(object(), material, !HasDeafultMaterials());
}

void MaterialReplacer::PopMaterial(Ref<Material> material) {
    auto found = std::ranges::find(m_pushedMaterials, material);
    // Effects may end in any order: with A and B pushed, popping A leaves B showing.
    if (found != m_pushedMaterials.end()) m_pushedMaterials.erase(found);
    if (m_pushedMaterials.empty())
        RestoreDefaultMaterials();
    else
        ReplaceMaterial(object(), m_pushedMaterials.back(), false);
}

void MaterialReplacer::RestoreDefaultMaterials() {
    auto restore = [](auto& defaults) {
        for (auto& [renderer, material] : defaults)
            if (renderer) renderer->material(material);
        defaults.clear();
    };
    restore(m_defaultMaterials);
    restore(m_defaultUiMaterials);
}

/// Walks by itself, since a list of all renderers would ask for memory at every hit.
void MaterialReplacer::ReplaceMaterial(const Object& below, const Ref<Material>& material, bool setDefaults) {
    // An inactive object ends the walk for its whole branch, whereas the tag spares only the
    // object itself and not its children.
    if (!below.active()) return;
    auto replace = [&](auto& defaults, auto* renderer) {
        if (!renderer) return;
        if (setDefaults) defaults.emplace_back(renderer, renderer->material());
        if (material) renderer->material(material);
    };
    if (below.tag() != "DontReplaceMaterial") {
        for (auto& component : below.components()) {
            if (!component->isAlive()) continue;
            replace(m_defaultMaterials, dynamic_cast<Drawable*>(component.get()));
            replace(m_defaultUiMaterials, dynamic_cast<Graphic*>(component.get()));
        }
    }
    for (const Object* child : below.children()) ReplaceMaterial(*child, material, setDefaults);
}
