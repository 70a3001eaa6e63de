#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimationMachine.h"
#include "engine/animation/Pose.h"
#include "engine/animation/StateBehaviour.h"

/// One way of an animator through its machine, from the start until it is given up.
class AnimatorRun {
public:
    AnimatorRun(Animator& animator, const AnimationMachine& machine);

    /// Throws for whatever clips and behaviours name in vain.
    void Check();

    /// Follows transitions and shows the pose. A state that is entered in a frame begins with that frame, so
    /// its time has not yet passed; an advance by hand means the time to come.
    void Advance(double seconds, bool isFrame);
    /// Gives all fields back. Whoever is advancing meanwhile stops.
    void GiveUp();

    std::vector<float> values;  // of the parameters
    int state = -1;
    int wanted = -1;  // by Play
    std::vector<StateBehaviour*> behaviours();

private:
    using State = AnimationMachine::State;
    using Transition = AnimationMachine::Transition;

    float ValueOf(const AnimationMachine::Number& number) const;
    double Length() const;
    bool IsLooping() const;
    /// How often the state's clip has played.
    double Loops() const;
    const std::shared_ptr<const BoundClip>& ClipOf(int index);

    bool IsOpen(const Transition& transition) const;
    bool Settle();
    void PassTime(double seconds);
    const Transition* NextExit(double end, double& exit) const;
    void Take(const Transition& transition);
    void Enter(int next);
    void MoveTo(double time);
    void Show();

    struct Behaviour {
        int state;
        std::unique_ptr<StateBehaviour> own;
    };
    template <class F>
    void ForBehaviours(F call);
    void MakeBehaviours(bool isStrict);

    Animator& m_animator;
    const AnimationMachine& m_machine;
    Pose m_pose;
    std::vector<std::shared_ptr<const BoundClip>> m_clips;  // by state, found when first played
    std::vector<Behaviour> m_behaviours;
    bool m_hasBehaviours = false;
    bool m_isAdvancing = false;
    bool m_isGivenUp = false;
    bool m_isPosed = false;
    int m_followed = 0;  // transitions in this advance
    double m_time = 0;   // of the clip, loops included
    double m_blended = 0;
    double m_blend = 0;
};
