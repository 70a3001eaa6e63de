/*
 * Puts a value and an icon into the parts that exist, and turns the image off when there is no
 * icon.
 */
#include "game/garage/screens/upgrade/StatInfoVisual.h"

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

static const Known<StatInfoVisual> known("StatInfoVisual");

void StatInfoVisual::Init(Ref<Sprite> icon, std::string_view value) {
    if (m_value) m_value->text(value);
    if (!m_icon) return;
    m_icon->sprite(icon);
    m_icon->enabled(static_cast<bool>(icon));
}
