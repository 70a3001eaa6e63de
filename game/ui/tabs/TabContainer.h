#pragma once

#include <set>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/core/localization/LocalizationKey.h"

class TabButton;

/// A strip of tabs, known by their ids. All are as wide as the widest title; when they don't fit, all titles
/// get smaller. An id that is empty stands for no tab.
class TabContainer : public Component {
public:
    struct Tab {
        Tab() = default;
        Tab(std::string id, LocalizationKey titleId) : m_id(std::move(id)), m_titleId(std::move(titleId)) {}
        Tab(std::string id, std::string title) : m_id(std::move(id)), m_title(std::move(title)) {}

        std::string title() const;

        std::string m_id;
        LocalizationKey m_titleId{"NONE"};
        std::string m_title;  // wins over the key
        int m_markValue = 0;

        static void Describe(auto& tab) {
            tab("m_id", &Tab::m_id);
            tab("m_titleId", &Tab::m_titleId);
            tab("m_title", &Tab::m_title);
            tab("m_markValue", &Tab::m_markValue);
        }
    };
    struct Selection {
        std::string id;
        int index = -1;
        bool fromCode = false;  ///< Not by a press.
    };

    /// An id that is there already is refused with an error line.
    void Add(const Tab& tab);
    void Add(const std::vector<Tab>& tabs);
    /// Its button comes with the next change.
    void AddDeferred(const Tab& tab);
    void Remove(const std::string& id) { Remove(std::set<std::string>{id}); }
    void Remove(const std::set<std::string>& ids);
    void Clear();

    int Count() const { return static_cast<int>(m_tabs.size()); }
    std::string firstTabId() const { return IdAt(0); }
    std::string lastTabId() const { return IdAt(Count() - 1); }

    /// What is no tab selects none.
    void Select(int index);
    void Select(const std::string& id) { Select(IndexOf(id)); }
    int selectedIndex() const { return m_selectedTabIndex; }
    void selectedIndex(int value) { Select(value); }
    std::string selectedId() const { return IdAt(m_selectedTabIndex); }
    void selectedId(const std::string& value) { Select(value); }
    Event<const Selection&>& onSelect() { return m_onSelect; }

    // Badges, of a tab given by its id or its place. What is no tab is ignored.
    void SetMark(const auto& tab) { ChangeMark(tab, true); }
    void ResetMark(const auto& tab) { ChangeMark(tab, false); }
    void ChangeMark(const auto& tab, bool visible) { WriteMark(IndexOf(tab), visible ? 1 : 0); }
    void IncrementMark(const auto& tab) { AddToMark(IndexOf(tab), 1); }
    void DecrementMark(const auto& tab) { AddToMark(IndexOf(tab), -1); }
    /// Ids and places of the tabs with a badge.
    std::vector<std::pair<std::string, int>> markedTabs() const;

    void OnFirstRun() override;
    void OnLateFrame() override;
    void OnRectChanged() override;

    static void Describe(auto& tabs) {
        tabs("m_selectedTabIndex", &TabContainer::m_selectedTabIndex);
        tabs("m_tabs", &TabContainer::m_tabs);
        tabs("m_onSelect", &TabContainer::m_onSelect);
        tabs("m_tabButtonsLeftMargin", &TabContainer::m_tabButtonsLeftMargin);
        tabs("m_tabButtonsRightMargin", &TabContainer::m_tabButtonsRightMargin);
        tabs("m_tabButtonMinTitleWidth", &TabContainer::m_tabButtonMinTitleWidth);
        tabs("m_tabButtonsAlignment", &TabContainer::m_tabButtonsAlignment);
        tabs("m_tabButtonsSpacing", &TabContainer::m_tabButtonsSpacing);
        tabs.Needed("m_tabButtonsContainer", &TabContainer::m_tabButtonsContainer);
        tabs.Needed("m_tabTemplate", &TabContainer::m_tabTemplate);
    }

private:
    bool Has(int index) const { return index >= 0 && index < Count(); }
    std::string IdAt(int index) const;
    int IndexOf(std::string_view id) const;
    int IndexOf(int index) const { return Has(index) ? index : -1; }
    void RemoveAt(int index);
    void WriteMark(int index, int value);
    void AddToMark(int index, int change);

    void UpdateTabButtons();
    void MatchButtonsToTabs();
    /// Returns the width of the row.
    float ResizeTabButtons();
    float MeasureRow();
    float AvailableWidth() const;
    float Gaps() const;
    void UpdateTapButtonsPosition(float fittedWidth);
    void UpdateSelectedTab(bool fromCode);
    void OnTabPressed(TabButton* button);

    int m_selectedTabIndex = -1;
    std::vector<Tab> m_tabs;
    Event<const Selection&> m_onSelect;
    float m_tabButtonsLeftMargin = 0;
    float m_tabButtonsRightMargin = 0;
    float m_tabButtonMinTitleWidth = 0;
    float m_tabButtonsAlignment = 0.5f;  // 0 is left, 1 is right
    float m_tabButtonsSpacing = 0;
    Ref<Object> m_tabButtonsContainer;
    Ref<TabButton> m_tabTemplate;

    Vector2 m_previousSize;
    int m_previousSelectedTabIndex = -1;
    std::vector<Ref<TabButton>> m_buttons;
    bool m_isStale = false;  // the buttons could not be measured when they should have been
};
