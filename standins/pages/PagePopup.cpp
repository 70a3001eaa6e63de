/*
 * Puts a page's title and text into a popup when it is filled, then sets the scroll thumb anew
 * each frame from the viewport, the content and the scroll position.
 */
#include "standins/pages/PagePopup.h"

#include <algorithm>

#include "engine/objects/Known.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"

void PagePopup::Describe(auto& popup) {
    UnmanagedPopup::Describe(popup);
    popup.Needed("m_text", &PagePopup::m_text);
    popup.Needed("m_scrollView", &PagePopup::m_scrollView);
    popup.Needed("m_thumb", &PagePopup::m_thumb);
}

static const Known<PagePopup> known("PagePopup");

void PagePopup::InitVisual(const Page* page) {
    m_baseVisualController->titleText(page->title);
    m_text->text(page->text);
}

void PagePopup::OnFrame() {
    // The lower bound of 1 prevents a division by zero while the content is empty.
    float seen = m_scrollView->viewport().size().y / std::max(m_scrollView->content()->size().y, 1.0f);
    m_thumb->parent()->active(seen < 1);
    // A viewport of 300 over content of 1200 gives seen = 0.25; at scroll position 1 the thumb
    // then reaches from 0.75 to 1 of its parent.
    float below = std::clamp(m_scrollView->position().y, 0.0f, 1.0f) * (1 - seen);
    m_thumb->rect()->anchorMin({0, below});
    m_thumb->rect()->anchorMax({1, below + seen});
}
