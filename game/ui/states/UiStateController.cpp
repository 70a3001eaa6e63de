/*
 * Keeps a table with a row for each group or name and a column for each parameter, and tells the
 * registered elements what follows from it. ChangeState only flips a fact and marks the change;
 * ApplyStates rebuilds the table from the enabled states, compares it with the previous table and
 * sends the outcome. OnCreate must number the names before elements register, because Register
 * looks up their rows once and keeps them.
 */
#include "game/ui/states/UiStateController.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"

namespace UiStates {

static const Known<UiStateController> known("UiStateController");

// Facts

void UiStateController::ChangeState(LogicParameter parameter, bool isEnabled) {
    auto state = std::find_if(m_logicStates.rbegin(), m_logicStates.rend(),
                              [&](const LogicState& one) { return one.parameter == parameter; });
    if (state == m_logicStates.rend()) {
        // Each missing parameter is logged once, however often it is changed.
        if (m_missed.insert(parameter).second)
            Log::Error("{0} has no state for {1}", object().path(), EnumName(parameter));
        return;
    }
    if (state->isEnabled == isEnabled) return;
    state->isEnabled = isEnabled;
    m_hasChanges = true;
}

void UiStateController::ChangeStateAndApply(LogicParameter parameter, bool isEnabled) {
    ChangeState(parameter, isEnabled);
    ApplyStates();
}

// What follows from them

void UiStateController::OnCreate() {
    for (auto& state : m_logicStates)
        for (auto& own : state.uiStates) own.elementId.nameId = m_namesCache.AddId(own.elementId.name);
}

size_t UiStateController::RowOf(const ElementId& id) {
    // With 9 groups, group 1 has row 1 and the name with id 2 has row 11.
    return id.nameId < 0 ? static_cast<size_t>(id.group) : groupCount + static_cast<size_t>(id.nameId);
}

UiStateController::SparseStates UiStateController::RegenerateStates() const {
    SparseStates rows(groupCount + static_cast<size_t>(m_namesCache.Count()));
    int priority = 0;
    for (auto& state : m_logicStates)
        for (auto& own : state.uiStates) {
            Cell& cell = rows[RowOf(own.elementId)][static_cast<size_t>(own.parameter)];
            // The first enabled entry fills the cell and later ones find it taken. Disabled
            // entries are counted in the priority too, so it depends on the written order alone.
            if (state.isEnabled && !cell.hasValue) cell = {true, own.isEnabled, priority};
            ++priority;
        }
    return rows;
}

/// Everything that is set now, and behind it everything that no longer is, each by priority.
std::vector<UiStateController::DiffElement> UiStateController::CalculateChanges(
    const SparseStates& states) const {
    std::vector<DiffElement> changes;
    for (size_t row = 0; row < states.size(); ++row)
        for (size_t parameter = 0; parameter < uiParameterCount; ++parameter) {
            const Cell& now = states[row][parameter];
            if (now.hasValue) {
                // Listed even when unchanged: sorted ahead of the restored values, it stops a
                // value dropped by another row from being undone for an element that belongs to
                // both.
                changes.push_back({row, parameter, now, false});
            } else if (row < m_previousStates.size() && m_previousStates[row][parameter].hasValue) {
                Cell old = m_previousStates[row][parameter];
                // No default is stored, so going back means the opposite: if Hidden was last set
                // to true, it is now told false.
                old.value = !old.value;
                changes.push_back({row, parameter, old, true});
            }
        }
    std::sort(changes.begin(), changes.end(), [](const DiffElement& a, const DiffElement& b) {
        return a.isRestoringOldValue != b.isRestoringOldValue ? b.isRestoringOldValue
                                                              : a.cell.priority < b.cell.priority;
    });
    return changes;
}

void UiStateController::ApplyStates() {
    if (!m_hasChanges) return;
    // Cleared before the elements are told, so that a change made by one of their actions counts
    // for the next call.
    m_hasChanges = false;
    auto states = RegenerateStates();
    auto changes = CalculateChanges(states);
    m_previousStates = std::move(states);

    // Gathered in full before anyone is told, since an action may register or unregister elements
    // and so alter m_members during the loop.
    std::vector<std::pair<Ref<UiElement>, Values>> orders;
    for (const Member& member : m_members) {
        Values values;
        for (const DiffElement& change : changes)
            if (!values[change.parameter] &&
                std::find(member.rows.begin(), member.rows.end(), change.row) != member.rows.end())
                values[change.parameter] = change.cell.value;
        orders.emplace_back(member.element, values);
    }
    for (auto& [element, values] : orders) Tell(element, values);
}

void UiStateController::Tell(UiElement* element, const Values& values) {
    if (!element) return;
    for (size_t i = 0; i < uiParameterCount; ++i)
        if (values[i]) element->SetParameter(static_cast<UiParameter>(i), *values[i]);
}

// Elements

void UiStateController::Register(UiElement& element, bool applyStates) {
    Member member = {&element, {}};
    for (Group group : element.groups()) member.rows.push_back(static_cast<size_t>(group));
    if (int nameId = element.GetNameId(m_namesCache); nameId >= 0)
        member.rows.push_back(groupCount + static_cast<size_t>(nameId));
    m_members.push_back(member);
    if (!applyStates) return;

    auto states = RegenerateStates();
    // A newcomer hears only what is set now, as it has no earlier values to go back to.
    Values values;
    for (size_t row : member.rows)
        for (size_t i = 0; i < uiParameterCount; ++i)
            if (!values[i] && states[row][i].hasValue) values[i] = states[row][i].value;
    Tell(&element, values);
}

void UiStateController::Unregister(UiElement& element) {
    std::erase_if(m_members, [&](const Member& one) { return one.element.SameAs(Ref<UiElement>(&element)); });
}

}  // namespace UiStates
