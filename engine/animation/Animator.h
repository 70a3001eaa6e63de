#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Animated.h"
#include "engine/animation/AnimationMachine.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Component.h"

class AnimatorRun;

/// Plays an animation machine on its object and those below.
///
/// While a state drives a field, it wins over code. When the next state does not drive it, the field returns
/// once to the value it had before, and from then on belongs to code again. Calls that clips make are
/// gathered while all animators advance and run afterwards.
///
/// Switching the component off keeps the pose. Deactivating the object starts the machine anew, with its
/// initial parameters; what is set while the object is inactive, or in the call that activates it, is kept.
class Animator : public Component, public Animated {
public:
    Animator();
    ~Animator() override;

    Ref<AnimationMachine> machine() const { return m_machine; }
    /// Starts the new machine from its beginning.
    void machine(Ref<AnimationMachine> value);

    /// Goes on during pauses and ignores the time scale.
    bool isRealTime = false;

    // Parameters. One that the machine does not have is ignored with a warning.
    const std::vector<AnimationMachine::Parameter>& parameters() const;
    void SetBool(AnimationId parameter, bool value);
    void SetInteger(AnimationId parameter, int value);
    void SetFloat(AnimationId parameter, float value);
    /// Stays set until a transition uses it.
    void SetTrigger(AnimationId parameter);
    void ResetTrigger(AnimationId parameter);
    /// The present value; 1 for true and for a waiting trigger.
    float value(AnimationId parameter) const;

    /// Enters a state when the machine next advances, whatever the transitions say.
    void Play(AnimationId state);
    /// The present state's name, "" before the start.
    std::string_view state() const;

    /// Follows all transitions that are due, goes on by so many seconds and shows the pose at once. Calls
    /// made by clips come in the next animation stage.
    void Advance(float seconds);
    /// Gives all fields back and starts again, with the machine's initial parameters.
    void Rebind();

    /// The first state behaviour of a class, and with an id if one is given.
    template <class T>
    T* Behaviour(std::string_view id = {}) {
        for (StateBehaviour* one : behaviours())
            if (T* found = dynamic_cast<T*>(one); found && (id.empty() || found->id() == id)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> Behaviours() {
        std::vector<T*> found;
        for (StateBehaviour* one : behaviours())
            if (T* own = dynamic_cast<T*>(one)) found.push_back(own);
        return found;
    }

    void OnAuthored() override;
    void OnEnable() override;
    void OnDisable() override;
    void Animate() override;

    static void Describe(auto& animator) {
        animator("machine", &Animator::machine, &Animator::machine);
        animator("isRealTime", &Animator::isRealTime);
        animator("Play", &Animator::PlayNamed);
        animator("SetTrigger", &Animator::SetTriggerNamed);
        animator("Rebind", &Animator::Rebind);
    }

private:
    /// Made when first needed; null without a machine.
    AnimatorRun* run() const;
    void StartAnew();
    /// The place of a parameter's value, or null with a warning.
    float* Find(AnimationId parameter, AnimationMachine::Kind kind) const;
    std::vector<StateBehaviour*> behaviours();
    void PlayNamed(const std::string& state) { Play(state); }
    void SetTriggerNamed(const std::string& parameter) { SetTrigger(parameter); }

    Ref<AnimationMachine> m_machine;
    mutable std::shared_ptr<AnimatorRun> m_run;
};
