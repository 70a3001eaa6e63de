/*
 * Keeps the state of a tab button in its fields and mirrors it onto the objects that show it. The
 * setters for badge, selection and title store the value as well, so OnFirstRun can pass the
 * stored values through them again.
 */
#include "game/ui/tabs/TabButton.h"

#include "engine/objects/Known.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

static const Known<TabButton> known("TabButton");

void TabButton::OnFirstRun() {
    isSelected(m_isSelected);
    titleText(m_titleText);
    markValue(m_markValue);
}

void TabButton::markValue(int value) {
    m_markValue = std::max(value, 0);
    m_mark->active(m_markValue != 0);
    m_markText->enabled(m_showMarkValue);
    m_markText->text(std::to_string(m_markValue));
    m_markSign->active(!m_showMarkValue);
}

void TabButton::isSelected(bool value) {
    m_isSelected = value;
    m_activeBackground->active(value);
    m_inactiveBackground->active(!value);
    m_title->color(value ? m_activeTitleColor : m_inactiveTitleColor);
    m_button->interactable(!value);
}

void TabButton::titleText(const std::string& value) {
    m_titleText = value;
    m_title->text(value);
}

float TabButton::preferredTitleWidth() const {
    return m_title->textWidth();
}

void TabButton::preferredTitleWidth(float value) {
    Sides margins = m_title->margins();
    // Half of the missing width goes to each side: a text 60 wide asked for 100 gets margins of
    // 20. A wider text gets none.
    margins.left = margins.right = std::max(value - m_title->textWidth(), 0.0f) / 2;
    m_title->margins(margins);
}

float TabButton::titleFontSize() const {
    return m_title->size();
}

void TabButton::titleFontSize(float value) {
    // Taken before the size is overwritten. Going from 20 to 10 halves all four margins, so the
    // button shrinks in proportion.
    float scale = value / m_title->size();
    Sides margins = m_title->margins();
    m_title->margins(
        {margins.left * scale, margins.bottom * scale, margins.right * scale, margins.top * scale});
    m_title->size(value);
}

void TabButton::Rebuild() {
    Layout::Rebuild(object());
}
