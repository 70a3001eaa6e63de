#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationId.h"

/// States that play clips, and the rules by which one follows another. content/machines/popup.json loads as
/// `Load<AnimationMachine>("popup")`:
///
///     { "parameters": { "Shown": false, "ShowNow": "trigger", "Speed": 1.0, "Direction": 0 }, "start":
///     "Hidden",
///       "states": { "Hidden": "popup/hidden", "Opening": "popup/open", "AtOnce": "popup/openAtOnce",
///                   "Idle": { "clip": "popup/idle", "speed": "Speed", "phase": 0.5 } },
///       "transitions": [ { "to": "AtOnce", "when": "ShowNow" },
///                        { "from": "Hidden", "to": "Opening", "when": "Shown" },
///                        { "from": "Opening", "to": "Idle", "after": 1, "blend": 0.1 } ] }
///
/// A whole number makes an integer parameter, one with a point a float. `when` is a parameter, its opposite
/// ("!Shown"), a comparison ("Direction < 0") or a list of which all must hold. `after` is the part of the
/// clip that must have played, `blend` the seconds in which one pose becomes the next. `from` may list
/// several states; without it the transition leaves any. They are tried in order. Speed and phase are numbers
/// or parameters; the phase is the part of the clip at which the state begins. A state may carry behaviours,
/// written like components (StateBehaviour.h).
///
/// Instead of naming a clip a state may hold one, `{ "tracks": …, "calls": … }`; with `"endOf": "Opening"` it
/// stands still in another state's last pose. With `"template": "panel"` a machine starts from another: its
/// own states and parameters replace those of the same name, and its own transitions are tried first.
class AnimationMachine : public Asset {
public:
    enum class Kind { Bool, Integer, Float, Trigger };

    struct Parameter {
        std::string name;
        int32_t id = 0;
        Kind kind = Kind::Bool;
        float initial = 0;
    };

    /// A constant, or the parameter at an index.
    struct Number {
        float constant = 0;
        int parameter = -1;
    };

    struct State {
        std::string name;
        int32_t id = 0;
        Ref<AnimationClip> clip;  // may be none
        Number speed = {1};
        Number phase;
        std::vector<std::pair<std::string, std::shared_ptr<const Json>>> behaviours;  // class and fields
    };

    struct Condition {
        enum class Test { IsTrue, IsFalse, Less, LessOrEqual, Greater, GreaterOrEqual, Equal, NotEqual };
        int parameter = 0;
        Test test = Test::IsTrue;
        float value = 0;

        bool IsMet(float present) const;
    };

    struct Transition {
        std::vector<int> from;  // none: any state
        int to = 0;
        std::vector<Condition> when;
        std::optional<float> after;
        float blend = 0;
    };

    const std::vector<Parameter>& parameters() const { return m_parameters; }
    const std::vector<State>& states() const { return m_states; }
    const std::vector<Transition>& transitions() const { return m_transitions; }
    int start() const { return m_start; }
    /// Whether a transition with this condition uses a trigger up.
    bool IsTrigger(const Condition& condition) const {
        return condition.test == Condition::Test::IsTrue &&
               m_parameters[static_cast<size_t>(condition.parameter)].kind == Kind::Trigger;
    }

    /// Index of a parameter or state, or -1.
    int ParameterAt(int32_t id) const;
    int StateAt(int32_t id) const;

private:
    friend class AnimationReader;

    std::vector<Parameter> m_parameters;
    std::vector<State> m_states;
    std::vector<Transition> m_transitions;
    int m_start = 0;
};
