/*
 * Tests a condition against a parameter's value, a float whatever the parameter's kind, and finds
 * parameters and states by id in a linear search.
 */
#include "engine/animation/AnimationMachine.h"

bool AnimationMachine::Condition::IsMet(float present) const {
    switch (test) {
        case Test::IsTrue:
            return present != 0;
        case Test::IsFalse:
            return present == 0;
        case Test::Less:
            return present < value;
        case Test::LessOrEqual:
            return present <= value;
        case Test::Greater:
            return present > value;
        case Test::GreaterOrEqual:
            return present >= value;
        case Test::Equal:
            return present == value;
        case Test::NotEqual:
            return present != value;
    }
    // No case of the enum gets here; a value outside it counts as not met.
    return false;
}

int AnimationMachine::ParameterAt(int32_t id) const {
    for (size_t i = 0; i < m_parameters.size(); ++i)
        if (m_parameters[i].id == id) return static_cast<int>(i);
    // Must be ruled out before indexing, since 0 is a valid find.
    return -1;
}

int AnimationMachine::StateAt(int32_t id) const {
    for (size_t i = 0; i < m_states.size(); ++i)
        if (m_states[i].id == id) return static_cast<int>(i);
    return -1;
}
