/*
 * Answers a layout's questions about size on behalf of the label, passing several on unchanged.
 * The preferred width differs: it is measured with the text given so much room that it needn't
 * wrap.
 */
#include "game/ui/texts/TextLabelSizes.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

static const Known<TextLabelSizes> known("TextLabelSizes");

namespace {

constexpr float endlessWidth = 5000;
// Keeps rounding from breaking the line.
constexpr float spareWidth = 0.1f;

}  // namespace

float TextLabelSizes::UnboundWidth(Label& label) {
    Rectangle& rect = label.object().MakeRect();
    Vector2 own = rect.sizeDelta();
    // The text width is read while the rectangle is stretched, and the old size must be put back
    // afterwards, or the label would stay this wide.
    rect.width(endlessWidth);
    float width = label.textWidth();
    rect.sizeDelta(own);
    return width;
}

Label& TextLabelSizes::label() const {
    if (!m_textCache) m_textCache = Get<Label>();
    return *m_textCache;
}

float TextLabelSizes::minWidth() const {
    return label().minWidth();
}

float TextLabelSizes::preferredWidth() const {
    return UnboundWidth(label()) + spareWidth;
}

float TextLabelSizes::flexibleWidth() const {
    return label().flexibleWidth();
}

float TextLabelSizes::minHeight() const {
    return label().minHeight();
}

float TextLabelSizes::preferredHeight() const {
    return label().maxSize();
}

float TextLabelSizes::flexibleHeight() const {
    return label().flexibleHeight();
}

int TextLabelSizes::layoutPriority() const {
    // One above the label's own priority, so the two never tie.
    return label().layoutPriority() + 1;
}
