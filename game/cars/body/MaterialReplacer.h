#pragma once

#include <utility>
#include <vector>

#include "engine/objects/Component.h"

class Drawable;
class Graphic;
class Material;

/// Lets several effects take over the materials of all that is drawn below its object, one on top of the
/// other. The own ones return when the last effect is over. Objects tagged "DontReplaceMaterial" keep theirs.
class MaterialReplacer : public Component {
public:
    void PushMaterial(Ref<Material> material);
    void PopMaterial(Ref<Material> material);
    void RestoreDefaultMaterials();
    bool HasDeafultMaterials() const { return !m_defaultMaterials.empty() || !m_defaultUiMaterials.empty(); }

private:
    template <class T>
    using Defaults = std::vector<std::pair<Ref<T>, Ref<Material>>>;

    void ReplaceMaterial(const Object& below, const Ref<Material>& material, bool setDefaults);

    Defaults<Drawable> m_defaultMaterials;
    Defaults<Graphic> m_defaultUiMaterials;
    std::vector<Ref<Material>> m_pushedMaterials;  // the last one is seen
};
