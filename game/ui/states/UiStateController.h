#pragma once

#include <array>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/objects/EnumNames.h"
#include "game/ui/states/UiElement.h"

namespace UiStates {

/// The largest value of an enumeration, plus 1.
template <class E>
constexpr size_t GetEnumSize() {
    int size = EnumNames::first + EnumNames::count;
    while (size > 0 && EnumName(static_cast<E>(size - 1)).empty()) --size;
    return static_cast<size_t>(size);
}

/// Turns what is true in the fight into what each element of the match screen is told. Of two states that
/// disagree about an element the one written first wins; a parameter that no state sets any more goes back.
class UiStateController : public Component {
public:
    /// A name for one element, otherwise a group.
    struct ElementId {
        std::string name;
        Group group = Group::Ingame_Curtain;
        int nameId = -1;
        static void Describe(auto& id) {
            id("name", &ElementId::name);
            id("group", &ElementId::group);
        }
    };
    struct UiState {
        ElementId elementId;
        UiParameter parameter = UiParameter::Hidden;
        bool isEnabled = true;
        static void Describe(auto& state) {
            state("elementId", &UiState::elementId);
            state("parameter", &UiState::parameter);
            state("isEnabled", &UiState::isEnabled);
        }
    };
    struct LogicState {
        LogicParameter parameter = LogicParameter::Ingame_PreFight;
        bool isEnabled = false;  // at the start
        std::vector<UiState> uiStates;
        static void Describe(auto& state) {
            state("parameter", &LogicState::parameter);
            state("isEnabled", &LogicState::isEnabled);
            state("uiStates", &LogicState::uiStates);
        }
    };

    void ChangeState(LogicParameter parameter, bool isEnabled);
    /// Tells the elements, if anything changed since the last time.
    void ApplyStates();
    void ChangeStateAndApply(LogicParameter parameter, bool isEnabled);

    void Register(UiElement& element, bool applyStates = true);
    void Unregister(UiElement& element);

    void OnCreate() override;

    static void Describe(auto& controller) { controller("m_logicStates", &UiStateController::m_logicStates); }

private:
    static constexpr size_t groupCount = GetEnumSize<Group>();
    static constexpr size_t uiParameterCount = GetEnumSize<UiParameter>();

    /// What one group or name is told of one parameter.
    struct Cell {
        bool hasValue = false;
        bool value = false;
        int priority = 0;
    };
    using Row = std::array<Cell, uiParameterCount>;
    using SparseStates = std::vector<Row>;
    struct DiffElement {
        size_t row;
        size_t parameter;
        Cell cell;
        bool isRestoringOldValue;
    };
    using Values = std::array<std::optional<bool>, uiParameterCount>;
    struct Member {
        Ref<UiElement> element;
        std::vector<size_t> rows;  // of its groups and then of its name
    };

    /// Groups come first, then names in the order in which they are written.
    static size_t RowOf(const ElementId& id);
    SparseStates RegenerateStates() const;
    std::vector<DiffElement> CalculateChanges(const SparseStates& states) const;
    static void Tell(UiElement* element, const Values& values);

    std::vector<LogicState> m_logicStates;
    NamesCache m_namesCache;
    SparseStates m_previousStates;
    std::vector<Member> m_members;  // in the order of registration
    bool m_hasChanges = true;
    std::set<LogicParameter> m_missed;
};

}  // namespace UiStates

using UiStates::LogicParameter;
using UiStates::UiStateController;
