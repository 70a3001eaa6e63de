/*
 * Holds the tabs as data and derives a row of buttons from them, where a button's place in
 * m_buttons is the place of its tab. Adding, removing and clearing end in UpdateTabButtons, which
 * reuses or copies buttons, fills them, evens out their widths, shrinks the titles if the row is
 * too wide, places the row and refreshes the selection; AddDeferred leaves that to a later update.
 * If the strip is off, or is resized while a layout runs, m_isStale makes OnLateFrame catch up.
 * The select event is sent only when the selection differs from the last one reported.
 */
#include "game/ui/tabs/TabContainer.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rectangle.h"
#include "game/core/localization/Localization.h"
#include "game/ui/tabs/TabButton.h"

static const Known<TabContainer> known("TabContainer");

// Each trial halves the range of font sizes, so five cut a range from 1 to 33 down to 1.
static constexpr int fontTrials = 5;

std::string TabContainer::Tab::title() const {
    return m_title.empty() ? Localization::GetText(m_titleId) : m_title;
}

void TabContainer::OnFirstRun() {
    // Taken out and added again, so that the tabs of the template pass the same checks for
    // duplicate ids and negative marks.
    for (const Tab& tab : std::exchange(m_tabs, {})) AddDeferred(tab);
    UpdateTabButtons();
}

void TabContainer::OnLateFrame() {
    if (m_isStale) UpdateTabButtons();
}

void TabContainer::OnRectChanged() {
    Vector2 size = object().rect()->size();
    if (std::exchange(m_previousSize, size) == size) return;
    // A layout that is placing its children can't lay out others meanwhile.
    if (Layout::isRunning())
        m_isStale = true;
    else
        UpdateTabButtons();
}

// Tabs

void TabContainer::Add(const Tab& tab) {
    AddDeferred(tab);
    UpdateTabButtons();
}

void TabContainer::Add(const std::vector<Tab>& tabs) {
    for (const Tab& tab : tabs) AddDeferred(tab);
    UpdateTabButtons();
}

void TabContainer::AddDeferred(const Tab& tab) {
    if (IndexOf(tab.m_id) >= 0) return Log::In("UI").Error("Duplicate tab id {0}", tab.m_id);
    m_tabs.push_back(tab);
    m_tabs.back().m_markValue = std::max(tab.m_markValue, 0);
}

void TabContainer::Remove(const std::set<std::string>& ids) {
    // Runs from the back, so that a removal doesn't shift the places still to be visited.
    for (int index = Count(); index-- > 0;)
        if (ids.contains(IdAt(index))) RemoveAt(index);
    UpdateTabButtons();
}

void TabContainer::RemoveAt(int index) {
    m_tabs.erase(m_tabs.begin() + index);
    // Once this is -1 the next line returns, and the previous index stays behind so that the
    // update reports the loss. Otherwise, with tab 2 selected, removing tab 0 moves both indices
    // to 1 and nothing is reported.
    if (index == m_selectedTabIndex) m_selectedTabIndex = -1;
    if (index > m_selectedTabIndex) return;
    // The same tab stays selected, which is no news.
    if (m_previousSelectedTabIndex == m_selectedTabIndex) --m_previousSelectedTabIndex;
    --m_selectedTabIndex;
}

void TabContainer::Clear() {
    m_tabs.clear();
    m_selectedTabIndex = -1;
    UpdateTabButtons();
}

std::string TabContainer::IdAt(int index) const {
    return Has(index) ? m_tabs[static_cast<size_t>(index)].m_id : "";
}

int TabContainer::IndexOf(std::string_view id) const {
    auto found = std::ranges::find(m_tabs, id, &Tab::m_id);
    // An id that isn't found gives Count() here, which the other overload turns into -1.
    return IndexOf(static_cast<int>(found - m_tabs.begin()));
}

// Badges

void TabContainer::WriteMark(int index, int value) {
    if (!Has(index)) return;
    auto place = static_cast<size_t>(index);
    m_tabs[place].m_markValue = std::max(value, 0);
    // A tab added by AddDeferred may have no button yet; its value waits in m_tabs until the next
    // update.
    if (place < m_buttons.size() && m_buttons[place]) m_buttons[place]->markValue(value);
}

void TabContainer::AddToMark(int index, int change) {
    if (Has(index)) WriteMark(index, m_tabs[static_cast<size_t>(index)].m_markValue + change);
}

std::vector<std::pair<std::string, int>> TabContainer::markedTabs() const {
    std::vector<std::pair<std::string, int>> marked;
    for (int index = 0; index < Count(); ++index)
        if (m_tabs[static_cast<size_t>(index)].m_markValue != 0) marked.emplace_back(IdAt(index), index);
    return marked;
}

// Selection

void TabContainer::Select(int index) {
    if (index == m_selectedTabIndex) return;
    m_selectedTabIndex = IndexOf(index);
    UpdateSelectedTab(true);
}

void TabContainer::OnTabPressed(TabButton* button) {
    auto found = std::ranges::find(m_buttons, button, &Ref<TabButton>::get);
    m_selectedTabIndex = found == m_buttons.end() ? -1 : static_cast<int>(found - m_buttons.begin());
    UpdateSelectedTab(false);
}

void TabContainer::UpdateSelectedTab(bool fromCode) {
    for (size_t i = 0; i < m_buttons.size(); ++i)
        if (m_buttons[i]) m_buttons[i]->isSelected(static_cast<int>(i) == m_selectedTabIndex);
    if (m_selectedTabIndex == m_previousSelectedTabIndex) return;
    // Stored before the event, so a handler that selects another tab is compared with this
    // selection.
    m_previousSelectedTabIndex = m_selectedTabIndex;
    m_onSelect({selectedId(), m_selectedTabIndex, fromCode});
}

// Buttons

void TabContainer::UpdateTabButtons() {
    // While the strip is off the result counts as provisional, and OnLateFrame repeats it.
    m_isStale = !isOn();
    MatchButtonsToTabs();
    float titleWidth = m_tabButtonMinTitleWidth;
    for (size_t i = 0; i < m_buttons.size(); ++i) {
        TabButton& button = *m_buttons[i];
        // Buttons are reused between updates; without this, one press would be handled several
        // times.
        button.onPressed().RemoveAll();
        button.onPressed().Add(this, &TabContainer::OnTabPressed);
        // Undoes the shrinking of an earlier update, so that the titles are measured at full size.
        button.titleFontSize(m_tabTemplate->titleFontSize());
        button.titleText(m_tabs[i].title());
        button.markValue(m_tabs[i].m_markValue);
        titleWidth = std::max(titleWidth, button.preferredTitleWidth());
    }
    for (auto& button : m_buttons) button->preferredTitleWidth(titleWidth);
    UpdateTapButtonsPosition(ResizeTabButtons());
    UpdateSelectedTab(true);
}

void TabContainer::MatchButtonsToTabs() {
    m_buttons.clear();
    auto children = m_tabButtonsContainer->children();
    // Walks over a copy, since destroying a child may change the list. Children beyond the number
    // of tabs, or without a TabButton, don't survive this.
    for (Object* child : std::vector(children.begin(), children.end())) {
        auto* button = child->Get<TabButton>();
        if (button && m_buttons.size() < m_tabs.size())
            m_buttons.emplace_back(button);
        else if (child->isAlive())
            Destroy(child);
    }
    while (m_buttons.size() < m_tabs.size())
        m_buttons.emplace_back(&Copy(*m_tabTemplate, m_tabButtonsContainer));
}

float TabContainer::AvailableWidth() const {
    float width = m_tabButtonsContainer->rect()->size().x;
    return std::max(width - m_tabButtonsLeftMargin - m_tabButtonsRightMargin, 0.0f);
}

float TabContainer::Gaps() const {
    return m_buttons.empty() ? 0 : m_tabButtonsSpacing * static_cast<float>(m_buttons.size() - 1);
}

float TabContainer::MeasureRow() {
    float total = Gaps();
    for (auto& button : m_buttons) {
        // Applies the new title width at once, so that the size read next is current.
        button->Rebuild();
        total += button->object().rect()->size().x;
    }
    return total;
}

float TabContainer::ResizeTabButtons() {
    float available = AvailableWidth(), total = MeasureRow();
    if (total <= available) return total;
    // The gaps alone fill the strip, so no font size could help.
    if (Gaps() >= available) return available;
    float low = 1, high = m_tabTemplate->titleFontSize();
    for (int trial = 0; trial < fontTrials; ++trial) {
        // Between 1 and 25 the first trial is 13; if the row fits, the next is 19, otherwise 7.
        float middle = (low + high) / 2;
        for (auto& button : m_buttons) button->titleFontSize(middle);
        total = MeasureRow();
        (total > available ? high : low) = middle;
    }
    return total;
}

void TabContainer::UpdateTapButtonsPosition(float fittedWidth) {
    float left = std::min(m_tabButtonsLeftMargin, m_tabButtonsContainer->rect()->size().x);
    float x = std::max(AvailableWidth() - fittedWidth, 0.0f) * m_tabButtonsAlignment;
    // A margin of 0 or more is only a lower limit, while a negative one shifts the row. In a strip
    // of 400 with a left margin of 20 and no right one, a centered row of 300 starts at 40.
    x = left < 0 ? x + left : std::max(x, left);
    for (auto& button : m_buttons) {
        Rectangle& rect = *button->object().rect();
        rect.anchoredPosition({x, rect.anchoredPosition().y});
        x += rect.size().x + m_tabButtonsSpacing;
    }
}
