/*
 * Leads one animator through its state machine. Advance first lets Settle enter a requested or
 * starting state and follow the transitions due at once, then PassTime spends the seconds, cutting
 * them at exit points, and Show hands the resulting time and blend weight to the pose. States are
 * indices into the machine's list, with -1 for none. Clip calls, field setters and behaviours may
 * call GiveUp in the middle of this, so the loops test m_isGivenUp before they use the state
 * again.
 */
#include "engine/animation/AnimatorRun.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/animation/AnimationStage.h"
#include "engine/animation/Animator.h"
#include "engine/base/Log.h"

namespace {

/// A machine that goes in circles must not hold up the frame.
constexpr int mostTransitions = 8;

constexpr double hair = AnimationStage::hair;

}  // namespace

AnimatorRun::AnimatorRun(Animator& animator, const AnimationMachine& machine)
    : m_animator(animator), m_machine(machine), m_pose(animator.object()), m_clips(machine.states().size()) {
    // The machine refers to parameters by index, so the values keep the order of its parameter
    // list.
    for (auto& parameter : machine.parameters()) values.push_back(parameter.initial);
}

// Clips are bound here only to provoke errors and their bindings are dropped, while the behaviours
// made here stay in use for the run.
void AnimatorRun::Check() {
    for (auto& own : m_machine.states())
        if (own.clip) m_pose.Bind(*own.clip, true);
    MakeBehaviours(true);
}

void AnimatorRun::Advance(double seconds, bool isFrame) {
    // A state behaviour may ask its own animator to advance; the advance under way sees what it has set.
    if (m_isAdvancing) return;
    m_isAdvancing = true;
    // The limit counts for a whole advance, so Settle and PassTime draw on the same count.
    m_followed = 0;
    bool hasEntered = Settle();
    if (!hasEntered || !isFrame) PassTime(seconds);
    if (!m_isGivenUp) Show();
    ForBehaviours([&](StateBehaviour& own) { own.OnStateUpdated(m_animator, static_cast<float>(Loops())); });
    m_isAdvancing = false;
}

void AnimatorRun::GiveUp() {
    // The flag comes before GiveBack, whose setters may run other code. From here on the state is
    // no valid index, and Length or IsLooping must not be called.
    m_isGivenUp = true;
    state = -1;
    m_pose.GiveBack();
}

// The present state

float AnimatorRun::ValueOf(const AnimationMachine::Number& number) const {
    // A negative parameter index marks a constant.
    return number.parameter < 0 ? number.constant : values[static_cast<size_t>(number.parameter)];
}

double AnimatorRun::Length() const {
    const State& own = m_machine.states()[static_cast<size_t>(state)];
    // Without a clip a state counts as one second long, so an exit after 0.5 is met half a second
    // in, at speed 1.
    return own.clip ? own.clip->length() : 1;
}

bool AnimatorRun::IsLooping() const {
    const State& own = m_machine.states()[static_cast<size_t>(state)];
    // A clip of length zero never counts as looping, which keeps zero out of the divisions and
    // fmod that wrap the time.
    return own.clip && own.clip->isLooping() && own.clip->length() > 0;
}

double AnimatorRun::Loops() const {
    double length = Length();
    // A clip of length zero has played once as soon as it is entered, so an exit after 1 is due
    // immediately.
    return length > 0 ? m_time / length : 1 + m_time;
}

const std::shared_ptr<const BoundClip>& AnimatorRun::ClipOf(int index) {
    auto& bound = m_clips[static_cast<size_t>(index)];
    const State& own = m_machine.states()[static_cast<size_t>(index)];
    // Binding is lenient here: a track that fails is logged and the rest still plays. A state
    // without a clip keeps its null pointer.
    if (!bound && own.clip) bound = m_pose.Bind(*own.clip, false);
    return bound;
}

// Transitions

bool AnimatorRun::IsOpen(const Transition& transition) const {
    bool isFromAny = transition.from.empty();
    if (!isFromAny &&
        std::find(transition.from.begin(), transition.from.end(), state) == transition.from.end())
        return false;
    bool usesTrigger = false;
    for (auto& condition : transition.when) {
        float value = values[static_cast<size_t>(condition.parameter)];
        if (!condition.IsMet(value)) return false;
        usesTrigger |= m_machine.IsTrigger(condition);
    }
    // From any state back into the same one: only if somebody asks for it each time.
    return !isFromAny || transition.to != state || usesTrigger;
}

/// Enters what was asked for and follows all transitions that are due in this very moment.
bool AnimatorRun::Settle() {
    bool hasEntered = false;
    while (!m_isGivenUp) {
        if (m_followed >= mostTransitions) break;
        // A request goes before any transition, and without a state the machine's start is
        // entered. The loop then goes round again, as the new state may have transitions due
        // already.
        if (wanted >= 0 || state < 0) {
            ++m_followed;
            Enter(wanted >= 0 ? wanted : m_machine.start());
            hasEntered = true;
            continue;
        }
        auto isDue = [&](const Transition& one) {
            // Exits of looping clips come round again; they are met while time passes.
            return (!one.after || (!IsLooping() && Loops() + hair >= static_cast<double>(*one.after))) &&
                   IsOpen(one);
        };
        auto& all = m_machine.transitions();
        // If several transitions are due, the first in the machine's order wins.
        auto next = std::find_if(all.begin(), all.end(), isDue);
        if (next == all.end()) break;
        Take(*next);
        hasEntered = true;
    }
    return hasEntered;
}

void AnimatorRun::PassTime(double seconds) {
    while (seconds > 0 && !m_isGivenUp) {
        // A negative speed counts as 0: the clip stands still, but the blend below still goes on.
        double speed = std::max(ValueOf(m_machine.states()[static_cast<size_t>(state)].speed), 0.0f);
        double end = m_time + seconds * speed;
        double exit = end;
        const Transition* next = speed > 0 && m_followed < mostTransitions ? NextExit(end, exit) : nullptr;
        double used = next ? (exit - m_time) / speed : seconds;
        MoveTo(exit);
        // Blends run in the seconds of the advance, whatever the speed of the state.
        m_blended += used;
        seconds -= used;
        if (!next) break;
        Take(*next);
        // Transitions without an exit time may be due in the state just entered, and they go
        // before the remaining time is spent.
        Settle();
    }
}

/// The first exit point that the clip passes on its way to a time.
const AnimationMachine::Transition* AnimatorRun::NextExit(double end, double& exit) const {
    const Transition* next = nullptr;
    for (auto& one : m_machine.transitions()) {
        if (!one.after || !IsOpen(one)) continue;
        double point = static_cast<double>(*one.after) * Length();
        // The time of a looping clip keeps growing, so the exit is moved to its next round. With
        // length 2, an exit after 0.5 and a time of 5.5, the point 1 moves on by three lengths to
        // 7.
        if (IsLooping() && point <= m_time + hair)
            point += (std::floor((m_time + hair - point) / Length()) + 1) * Length();
        // Of several exits the earliest wins, and at equal points the first in the machine's
        // order. A point just beyond the end still counts; the seconds left then fall slightly
        // below zero, which ends PassTime.
        if (point <= m_time || point > end + hair || (next && point >= exit)) continue;
        next = &one;
        exit = point;
    }
    return next;
}

void AnimatorRun::Take(const Transition& transition) {
    ++m_followed;
    // Triggers are used up before Enter, so that one set again by a behaviour on leaving or
    // entering stays set.
    for (auto& condition : transition.when)
        if (m_machine.IsTrigger(condition)) values[static_cast<size_t>(condition.parameter)] = 0;
    Enter(transition.to);
    // Before the first pose there is nothing to blend from but what content has drawn finished.
    if (m_isPosed) m_blend = static_cast<double>(transition.blend);
}

void AnimatorRun::Enter(int next) {
    // The old state's behaviours hear of the change while it is still the present one, and one of
    // them may give up the run.
    ForBehaviours([&](StateBehaviour& own) { own.OnStateLeft(m_animator); });
    if (m_isGivenUp) return;
    state = next;
    // A request made while leaving is dropped here, whereas one made in OnStateEntered stays for
    // the next Settle.
    wanted = -1;
    m_pose.StartBlend();
    m_blend = m_blended = 0;
    const State& own = m_machine.states()[static_cast<size_t>(next)];
    double phase = static_cast<double>(ValueOf(own.phase));
    // The phase is a share of the length: in a looping clip 1.25 becomes 0.25 and -0.25 becomes
    // 0.75, otherwise it is held between 0 and 1. Length and IsLooping already speak of the new
    // state, so it must be set before.
    m_time = (IsLooping() ? phase - std::floor(phase) : std::clamp(phase, 0.0, 1.0)) * Length();
    if (auto& clip = ClipOf(next)) AnimationStage::CallAt(clip, m_time);
    ForBehaviours([&](StateBehaviour& own) { own.OnStateEntered(m_animator); });
}

void AnimatorRun::MoveTo(double time) {
    if (auto& clip = ClipOf(state)) AnimationStage::Call(clip, m_time, time);
    m_time = time;
}

void AnimatorRun::Show() {
    m_isPosed = true;
    double time = IsLooping() ? std::fmod(m_time, Length()) : m_time;
    // After 0.1 seconds of a blend of 0.4 the weight is 0.25. Without a blend the comparison fails
    // at once, so nothing is divided by zero.
    double weight = m_blended < m_blend ? m_blended / m_blend : 1;
    m_pose.Show(ClipOf(state).get(), static_cast<float>(time), static_cast<float>(weight));
}

// Behaviours

template <class F>
void AnimatorRun::ForBehaviours(F call) {
    if (!m_hasBehaviours) MakeBehaviours(false);
    int now = state;
    for (size_t i = 0; i < m_behaviours.size() && !m_isGivenUp; ++i)
        if (m_behaviours[i].state == now) call(*m_behaviours[i].own);
}

// The run keeps ownership; the pointers are valid only as long as it lives.
std::vector<StateBehaviour*> AnimatorRun::behaviours() {
    if (!m_hasBehaviours) MakeBehaviours(false);
    std::vector<StateBehaviour*> all;
    for (auto& one : m_behaviours) all.push_back(one.own.get());
    return all;
}

void AnimatorRun::MakeBehaviours(bool isStrict) {
    // Set first, so that a request for behaviours during the making doesn't start a second set.
    m_hasBehaviours = true;
    for (size_t i = 0; i < m_machine.states().size(); ++i) {
        for (auto& [name, fields] : m_machine.states()[i].behaviours) {
            const StateBehaviours::Class& type = *StateBehaviours::Named(name);
            std::unique_ptr<StateBehaviour> own = type.make();
            Reader reader(Reader::Manner::Strict, "machines/" + m_machine.assetName() + ".json");
            reader.from = &m_animator.object();
            try {
                Reader::Step step(reader, ".states." + m_machine.states()[i].name + "." + name);
                reader.ReadFields(type.own(own.get()), type.description, *fields);
                reader.FinishReferences();
            } catch (const ContentError& problem) {
                if (isStrict) throw;
                Log::Error("{0}: {1}", m_animator.object().path(), problem.what());
            }
            // When not strict, a behaviour whose fields failed is logged but still joins, with
            // what was read until then.
            m_behaviours.push_back({static_cast<int>(i), std::move(own)});
        }
    }
}
