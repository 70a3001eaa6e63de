#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/ui/states/NamesCache.h"
#include "game/ui/states/UiStates.h"

namespace UiStates {
class UiStateController;
}

/// A part of the match screen that follows the state of the fight. What it does is written in its template:
///
///     "UiElement": { "m_groups": ["Ingame_Control"],
///                    "m_actions": { "Hidden": { "onEnableAction": "Hide", "onDisableAction": "Show" } } }
class UiElement : public Component {
public:
    struct ParameterAction {
        Event<> onEnableAction;
        Event<> onDisableAction;
        static void Describe(auto& action) {
            action("onEnableAction", &ParameterAction::onEnableAction);
            action("onDisableAction", &ParameterAction::onDisableAction);
        }
    };

    const std::vector<UiStates::Group>& groups() const { return m_groups; }
    /// By which it can be addressed alone; the object's name unless given.
    const std::string& uniqueName() const { return m_uniqueName.empty() ? object().name() : m_uniqueName; }

    /// -1 when no state names it.
    int GetNameId(const UiStates::NamesCache& namesCache) const { return namesCache.GetId(uniqueName()); }
    void SetParameter(UiStates::UiParameter parameter, bool isEnabled);

    void OnCreate() override;
    void OnFirstRun() override;
    void OnDestroy() override;

    static void Describe(auto& element) {
        element("m_groups", &UiElement::m_groups);
        element("m_uniqueName", &UiElement::m_uniqueName);
        element("m_actions", &UiElement::m_actions);
    }

private:
    void Register();

    std::vector<UiStates::Group> m_groups;
    std::string m_uniqueName;
    std::map<UiStates::UiParameter, ParameterAction> m_actions;
    Ref<UiStates::UiStateController> m_controller;
};
