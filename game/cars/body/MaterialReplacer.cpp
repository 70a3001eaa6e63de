#include "game/cars/body/MaterialReplacer.h"

#include <algorithm>

#include "engine/graphics/Drawable.h"
#include "engine/objects/Known.h"
#include "engine/ui/Graphic.h"

static const Known<MaterialReplacer> known("MaterialReplacer");

void MaterialReplacer::PushMaterial(Ref<Material> material) {
    if (!m_pushedMaterials.empty()) RestoreDefaultMaterials();
    m_pushedMaterials.push_back(material);
    ReplaceAll(material, !HasDeafultMaterials());
}

void MaterialReplacer::PopMaterial(Ref<Material> material) {
    auto found = std::ranges::find(m_pushedMaterials, material);
    if (found != m_pushedMaterials.end()) m_pushedMaterials.erase(found);
    if (m_pushedMaterials.empty())
        RestoreDefaultMaterials();
    else
        ReplaceAll(m_pushedMaterials.back(), false);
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

void MaterialReplacer::ReplaceAll(Ref<Material> material, bool setDefaults) {
    ReplaceMaterial(m_defaultMaterials, material, setDefaults);
    ReplaceMaterial(m_defaultUiMaterials, material, setDefaults);
}

template <class T>
void MaterialReplacer::ReplaceMaterial(Defaults<T>& defaults, Ref<Material> material, bool setDefaults) {
    for (T* renderer : object().GetAllBelow<T>()) {
        if (renderer->object().tag() == "DontReplaceMaterial") continue;
        if (setDefaults) defaults.emplace_back(renderer, renderer->material());
        if (material) renderer->material(material);
    }
}
