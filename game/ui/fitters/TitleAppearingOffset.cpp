/*
 * Blends the title's anchor height and its offset by the same clamped time. Both anchors and the
 * pivot get one height, so the title's point at that height sits on the parent's, apart from the
 * offset.
 */
#include "game/ui/fitters/TitleAppearingOffset.h"

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"

static const Known<TitleAppearingOffset> known("TitleAppearingOffset");

void TitleAppearingOffset::OnLateFrame() {
    if (!m_titleTransform) return;
    Rectangle& title = m_titleTransform->MakeRect();
    float time = Clamp01(m_time);
    Vector2 anchor = {title.anchorMax().x, Lerp(m_startAnchor, m_endAnchor, time)};
    title.pivot({title.pivot().x, anchor.y});
    title.anchorMin(anchor);
    title.anchorMax(anchor);
    title.anchoredPosition({title.anchoredPosition().x, Lerp(m_startTopOffset, m_endTopOffset, time)});
}
