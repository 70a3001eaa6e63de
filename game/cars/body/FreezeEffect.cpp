#include "game/cars/body/FreezeEffect.h"

#include "engine/graphics/Material.h"
#include "engine/objects/Known.h"
#include "game/cars/body/MaterialReplacer.h"

static const Known<FreezeEffect> known("FreezeEffect");

// The car adds the replacer when it is created, which may be later than this.

void FreezeEffect::OnEnable() {
    if (auto* replacer = object().Get<MaterialReplacer>()) replacer->PushMaterial(m_freezeMaterial);
}

void FreezeEffect::OnDisable() {
    if (auto* replacer = object().Get<MaterialReplacer>()) replacer->PopMaterial(m_freezeMaterial);
}
