/*
 * Connects a component to the run of its machine. The run is made when first needed; parameters
 * and wanted states are written into it, and it moves on either through Advance from code or
 * through Animate in the animation stage. Starting over means giving the run up, after which the
 * next use makes a fresh one.
 */
#include "engine/animation/Animator.h"

#include <set>

#include "engine/animation/AnimationStage.h"
#include "engine/animation/AnimatorRun.h"
#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "engine/objects/Life.h"

static const Known<Animator> known("Animator");

Animator::Animator() = default;
Animator::~Animator() {
    // The stage holds bare pointers, so none may stay behind; removing twice does no harm.
    AnimationStage::Remove(*this);
}

void Animator::machine(Ref<AnimationMachine> value) {
    if (value == m_machine) return;
    // The run was made from the old machine, so it gives up while m_machine still holds that one.
    StartAnew();
    m_machine = value;
}

AnimatorRun* Animator::run() const {
    // Even reading a value may make the run, hence the const method, the mutable member and the
    // cast.
    if (!m_run && m_machine) m_run = std::make_shared<AnimatorRun>(const_cast<Animator&>(*this), *m_machine);
    return m_run.get();
}

void Animator::StartAnew() {
    // An advance that is under way holds on to its own run.
    if (auto run = std::exchange(m_run, nullptr)) run->GiveUp();
}

// Parameters

const std::vector<AnimationMachine::Parameter>& Animator::parameters() const {
    static const std::vector<AnimationMachine::Parameter> none;
    return m_machine ? m_machine->parameters() : none;
}

float* Animator::Find(AnimationId parameter, AnimationMachine::Kind kind) const {
    int index = m_machine ? m_machine->ParameterAt(parameter) : -1;
    // The kind must match exactly: SetFloat on an integer parameter is ignored with a warning. A
    // parameter's index is also that of its value in the run.
    if (index >= 0 && parameters()[static_cast<size_t>(index)].kind == kind)
        return &run()->values[static_cast<size_t>(index)];
    // Shared by all animators, so a machine and parameter are warned about once, not in every
    // frame.
    static std::set<std::pair<const void*, int32_t>> warned;
    std::pair<const void*, int32_t> own = {m_machine.get(), parameter};
    if (warned.contains(own)) return nullptr;
    warned.insert(own);
    Log::Warning("{0}: the machine \"{1}\" has no {2} \"{3}\"", object().path(),
                 m_machine ? m_machine->assetName() : std::string(), EnumName(kind),
                 parameter.name().empty() ? std::to_string(parameter) : std::string(parameter.name()));
    return nullptr;
}

void Animator::SetBool(AnimationId parameter, bool value) {
    if (float* own = Find(parameter, AnimationMachine::Kind::Bool)) *own = value ? 1 : 0;
}
void Animator::SetInteger(AnimationId parameter, int value) {
    if (float* own = Find(parameter, AnimationMachine::Kind::Integer)) *own = static_cast<float>(value);
}
void Animator::SetFloat(AnimationId parameter, float value) {
    if (float* own = Find(parameter, AnimationMachine::Kind::Float)) *own = value;
}
void Animator::SetTrigger(AnimationId parameter) {
    if (float* own = Find(parameter, AnimationMachine::Kind::Trigger)) *own = 1;
}
void Animator::ResetTrigger(AnimationId parameter) {
    if (float* own = Find(parameter, AnimationMachine::Kind::Trigger)) *own = 0;
}

float Animator::value(AnimationId parameter) const {
    int index = m_machine ? m_machine->ParameterAt(parameter) : -1;
    // Takes a parameter of any kind, and gives 0 without a warning for one that is unknown.
    return index < 0 ? 0 : run()->values[static_cast<size_t>(index)];
}

// States

void Animator::Play(AnimationId state) {
    int index = m_machine ? m_machine->StateAt(state) : -1;
    if (index >= 0)
        run()->wanted = index;
    else
        Log::Warning("{0} has no state \"{1}\" to play", object().path(), state.name());
}

std::string_view Animator::state() const {
    // Looks at m_run itself, so that asking doesn't make a run. A state wanted by Play is reported
    // before it is entered.
    if (!m_run) return {};
    int index = m_run->wanted >= 0 ? m_run->wanted : m_run->state;
    return index < 0 ? std::string_view() : m_machine->states()[static_cast<size_t>(index)].name;
}

void Animator::Advance(float seconds) {
    // Whoever is inactive shows its pose when it is activated.
    if (!run() || !object().isActiveInTree()) return;
    // Keeps the run alive if something during the advance calls StartAnew, which lets go of m_run.
    auto own = m_run;
    own->Advance(static_cast<double>(seconds), false);
}

void Animator::Animate() {
    if (!isAlive() || !run()) return;
    auto own = m_run;
    // An exception is reported here, since it would otherwise leave the stage's loop and keep the
    // animators after this one from moving.
    try {
        own->Advance(static_cast<double>(AnimationStage::FrameTime(isRealTime)), true);
    } catch (...) {
        Life::Report(*this, "Animate");
    }
}

void Animator::Rebind() {
    StartAnew();
}

std::vector<StateBehaviour*> Animator::behaviours() {
    return run() ? run()->behaviours() : std::vector<StateBehaviour*>();
}

// Life

void Animator::OnAuthored() {
    // A run made only for the check and dropped at once; m_run stays untouched.
    if (m_machine) AnimatorRun(*this, *m_machine).Check();
}

void Animator::OnEnable() {
    AnimationStage::Add(*this);
}

void Animator::OnDisable() {
    AnimationStage::Remove(*this);
    // With the object still active only the component was switched off, and the run stays for when
    // it is switched on again.
    if (isAlive() && !object().isActiveInTree()) StartAnew();
}
