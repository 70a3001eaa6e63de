/*
 * Widens a label to its unbound text width once the surrounding layout has settled its height.
 */
#include "game/ui/texts/TextSizeFitter.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "game/ui/texts/TextLabelSizes.h"

static const Known<TextSizeFitter> known("TextSizeFitter");

void TextSizeFitter::SetWidths() {
    // The rebuilds below may come back here; the flag then stops both overrides from recursing or
    // overwriting the new width.
    if (m_intoCalculation) return;
    Fitter::SetWidths();
    auto* label = Get<Label>();
    Object* parent = object().parent();
    if (width() != Fit::Preferred || !label || !parent) return;
    m_intoCalculation = true;
    // Heights come after widths, but the letters' size depends on the height.
    Layout::Rebuild(*parent);
    object().rect()->width(TextLabelSizes::UnboundWidth(*label));
    // Lets the parent arrange its children again around the new width.
    Layout::Rebuild(*parent);
    m_intoCalculation = false;
}

void TextSizeFitter::SetHeights() {
    if (!m_intoCalculation) Fitter::SetHeights();
}
