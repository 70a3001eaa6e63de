/*
 * Takes components through creation, enabling, first run, passes and end. Begin marks a tree
 * active, gathers its components, runs their creation and only then enables them, while a stack of
 * Making records lets components added meanwhile join in. SwitchOn enters a component in its
 * class's list, which Pass walks for steps and frames once FirstRuns has handled the component.
 * Destroy only marks things dead and queues them; EndDestroyed later disables, ends and frees
 * them. The queues, the pass counter and the current Making are shared without locks, so calls
 * must not overlap across threads.
 */
#include "engine/objects/Life.h"

#include <algorithm>
#include <exception>

#include "engine/base/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "engine/time/Routine.h"

/// Lists that were used before, so that shots and effects come and go without asking for memory.
static std::vector<std::vector<Ref<Component>>> spareLists;

/// A tree that is being created: components added meanwhile are enabled with the rest.
struct Life::Making {
    // Takes over a spare list with its capacity; if none is left, as in a first nested Begin, the
    // list starts empty.
    Making(std::span<Object* const> roots, Making* outer) : roots(roots), outer(outer) {
        if (spareLists.empty()) return;
        components = std::move(spareLists.back());
        spareLists.pop_back();
    }
    // Clearing drops the references but keeps the capacity for the next Making. This also happens
    // when Begin leaves by rethrowing a failure.
    ~Making() {
        components.clear();
        spareLists.push_back(std::move(components));
    }

    std::span<Object* const> roots;
    std::vector<Ref<Component>> components;
    // The first exception from an OnCreate while this was the innermost Making; later ones are
    // dropped.
    std::exception_ptr failure;
    Making* outer;

    // Judged by the parent links at the time of the call, so an object that a handler moves into
    // the tree counts as well.
    bool Covers(const Object& object) const {
        return std::any_of(roots.begin(), roots.end(),
                           [&](Object* root) { return root == &object || object.IsBelow(*root); });
    }
};

namespace {

// Untyped because Life::Making is private and can't be named out here; members of Life cast it
// back.
void* makingNow = nullptr;  // the innermost Making

// Compared with m_onSince to recognise components that were switched on during the running pass.
unsigned passNumber = 1;
unsigned enablings = 0;
// SwitchOn fills this list while FirstRuns walks the other one, so a handler that enables
// something doesn't grow the list being walked.
std::vector<Ref<Component>> awaitingFirstRun;
std::vector<Ref<Component>> firstRunsNow;
std::vector<Ref<Object>> doomedObjects;
std::vector<Ref<Component>> doomedComponents;
struct Timed {
    Ref<Object> object;
    double end;
};
std::vector<Timed> timed;

/// All classes that handle something in time, in their fixed order.
const std::vector<const Class*>& InOrder() {
    // Sorted once, at the first call, and then kept. Equal order values are decided by name.
    static const std::vector<const Class*> classes = [] {
        auto all = Class::All();
        std::sort(all.begin(), all.end(), [](const Class* a, const Class* b) {
            return a->order != b->order ? a->order < b->order : a->name < b->name;
        });
        return all;
    }();
    return classes;
}

void Tidy(std::vector<Component*>& components) {
    std::erase(components, nullptr);
}

}  // namespace

// Call this only inside a catch block: the bare throw raises the current exception again to learn
// its type, and without one the program would terminate.
void Life::Report(const Component& component, const char* handler) {
    try {
        throw;
    } catch (const std::exception& problem) {
        Log::Error("{0} {1}.{2} failed: {3}", component.object().path(), component.ownClass().name, handler,
                   problem.what());
    } catch (...) {
        Log::Error("{0} {1}.{2} failed", component.object().path(), component.ownClass().name, handler);
    }
}

bool Life::MarkActive(Object& object, bool parentIsActive) {
    bool isActive = parentIsActive && object.m_active && object.isAlive();
    bool hasChanged = object.m_isActiveInTree != isActive;
    // Children depend on this value and their own state, so an unchanged object ends the walk and
    // its subtree keeps its marks.
    if (!hasChanged) return false;
    object.m_isActiveInTree = isActive;
    for (Object* child : object.m_children) MarkActive(*child, isActive);
    return true;
}

void Life::Gather(Object& object, std::vector<Ref<Component>>& components) {
    if (!object.m_isActiveInTree) return;
    for (auto& component : object.m_components) components.push_back(component.get());
    for (Object* child : object.m_children) Gather(*child, components);
}

void Life::Create(Component& component) {
    if (component.m_isCreated) return;
    // Set before the handler, so a nested call can't create it twice, and OnDestroy will run even
    // if OnCreate throws.
    component.m_isCreated = true;
    try {
        component.OnCreate();
    } catch (...) {
        // A component that failed stays attached but disabled, so SwitchOn passes it over. Within
        // a Making the exception waits until the rest of the tree is done; otherwise it goes to
        // the caller.
        component.m_enabled = false;
        auto* making = static_cast<Making*>(makingNow);
        if (making && !making->failure) making->failure = std::current_exception();
        if (!making) throw;
    }
}

// Does nothing unless the component is enabled, alive, created, not yet on and in an active
// object, so callers may try it without checking first.
void Life::SwitchOn(Component& component) {
    if (component.m_isOn || !component.m_enabled || !component.isAlive() || !component.m_isCreated ||
        !component.object().m_isActiveInTree)
        return;
    // The state and the list entry are complete before OnEnable runs, so a handler that disables
    // its own component finds an entry to remove.
    component.m_isOn = true;
    component.m_onSince = passNumber;
    component.m_onSequence = ++enablings;
    component.m_class->on.push_back(&component);
    if (component.m_class->handlers & Class::Drawn) ++drawnVersion;
    // m_hasRun is not reset when switching off, so enabling the component again later brings no
    // second OnFirstRun.
    if (!component.m_hasRun) awaitingFirstRun.push_back(&component);
    try {
        component.OnEnable();
    } catch (...) {
        Report(component, "OnEnable");
    }
}

void Life::SwitchOff(Component& component) {
    if (!component.m_isOn) return;
    component.m_isOn = false;
    if (component.m_class->handlers & Class::Drawn) ++drawnVersion;
    auto& on = component.m_class->on;
    // The search starts at the back, where the latest enabled stand. For erasing, the next reverse
    // iterator's base() is the forward iterator to the same element: with three entries and a
    // match on the last, it gives index 2.
    auto place = std::find(on.rbegin(), on.rend(), &component);
    // A pass may be walking the list; it skips the gap, and the next pass closes it.
    if (component.m_class->handlers & (Class::FixedStep | Class::Frame | Class::LateFrame))
        *place = nullptr;
    else
        on.erase(std::next(place).base());
    try {
        component.OnDisable();
    } catch (...) {
        Report(component, "OnDisable");
    }
    Forget(component);
}

// Clears m_forget before calling it, so it runs once even though both SwitchOff and EndComponent
// come here.
void Life::Forget(Component& component) {
    if (auto forget = std::exchange(component.m_forget, nullptr)) forget(component);
}

// Walks by index because an OnDisable handler may add components or children, which would
// invalidate iterators.
void Life::SwitchOffBelow(Object& object) {
    for (size_t i = 0; i < object.m_components.size(); ++i) SwitchOff(*object.m_components[i]);
    for (size_t i = 0; i < object.m_children.size(); ++i) SwitchOffBelow(*object.m_children[i]);
}

void Life::Begin(std::span<Object* const> roots) {
    Making making(roots, static_cast<Making*>(makingNow));
    for (Object* root : roots) {
        bool parentIsActive = root->m_parent ? root->m_parent->m_isActiveInTree : root->m_scene != nullptr;
        // The marks must be set before Gather, which skips inactive objects together with
        // everything below them.
        MarkActive(*root, parentIsActive);
    }
    for (Object* root : roots) Gather(*root, making.components);
    // From here on Create stores handler exceptions in this record instead of throwing, so the
    // loop runs to its end and makingNow is restored.
    makingNow = &making;
    // By index: creation handlers may add more.
    for (size_t i = 0; i < making.components.size(); ++i) {
        Component* component = making.components[i];
        if (component && component->object().m_isActiveInTree) Create(*component);
    }
    // Restored before enabling: what an OnEnable adds to this tree no longer joins this record,
    // but an outer one that covers it, or is created and enabled at once.
    makingNow = making.outer;
    for (size_t i = 0; i < making.components.size(); ++i)
        if (Component* component = making.components[i]) SwitchOn(*component);
    if (making.failure) std::rethrow_exception(making.failure);
}

void Life::Added(Component& component) {
    Object& object = component.object();
    // In an inactive object the component stays uncreated until a later Begin gathers it.
    if (!object.m_isActiveInTree || !object.isAlive()) return;
    for (auto* making = static_cast<Making*>(makingNow); making; making = making->outer) {
        if (!making->Covers(object)) continue;
        // Created at once, so the caller gets a component whose OnCreate has run; enabling waits
        // for the Begin that owns this record.
        Create(component);
        making->components.push_back(&component);
        return;
    }
    Create(component);
    SwitchOn(component);
}

void Life::ActiveChanged(Object& object) {
    // A topmost object counts as having an active parent only if it belongs to a scene, which
    // keeps templates from running.
    bool parentIsActive = object.m_parent ? object.m_parent->m_isActiveInTree : object.m_scene != nullptr;
    bool isActive = parentIsActive && object.m_active && object.isAlive();
    if (isActive == object.m_isActiveInTree) return;
    if (isActive) {
        Object* roots[] = {&object};
        Begin(roots);
        return;
    }
    // Marked inactive before the handlers run, so an OnDisable can't switch a component of this
    // tree on again.
    MarkActive(object, parentIsActive);
    SwitchOffBelow(object);
    Routine::StopAll(object);
}

// A component that is not on yet only keeps its new flag while its tree is being created, and
// SwitchOn reads it later. One that is already on is switched off at once.
void Life::EnabledChanged(Component& component) {
    if (!component.isAlive()) return;
    // Whoever is still being created is enabled with the rest of its tree.
    for (auto* making = static_cast<Making*>(makingNow); making; making = making->outer)
        if (!component.m_isOn && making->Covers(component.object())) return;
    if (component.m_enabled)
        SwitchOn(component);
    else
        SwitchOff(component);
}

// Marks the whole subtree dead but frees nothing. Children that are already dead were handled by
// their own Destroy and are skipped, so OnDoomed isn't repeated.
void Life::Doom(Object& object) {
    for (auto& component : object.m_components)
        if (component->isAlive()) {
            component->OnDoomed();
            component->Die();
        }
    object.Die();
    for (Object* child : object.m_children)
        if (child->isAlive()) Doom(*child);
}

void Life::Destroy(Object& object) {
    if (!object.isAlive()) return;
    // A reference to the dead object keeps its identity for the list.
    doomedObjects.push_back(&object);
    Routine::StopAll(object);
    Doom(object);
    if (object.m_parent) object.m_parent->TellChildrenChanged();
}

void Life::Destroy(Component& component) {
    if (!component.isAlive()) return;
    doomedComponents.push_back(&component);
    Routine::StopAll(component);
    component.OnDoomed();
    component.Die();
}

void Life::DestroyAfter(Object& object, float seconds) {
    // Adds up in double: at time 12 with 1.5 seconds the end is 13.5, and the first EndDestroyed
    // at or after that destroys the object.
    timed.push_back({&object, Clock::time() + static_cast<double>(seconds)});
}

void Life::EndComponent(Component& component) {
    if (!component.m_isCreated) return;
    // Cleared first, so OnDestroy runs at most once; components that were never created get none.
    component.m_isCreated = false;
    try {
        component.OnDestroy();
    } catch (...) {
        Report(component, "OnDestroy");
    }
    Forget(component);
}

void Life::End(Object& object) {
    for (size_t i = 0; i < object.m_components.size(); ++i) EndComponent(*object.m_components[i]);
    for (size_t i = 0; i < object.m_children.size(); ++i) End(*object.m_children[i]);
}

// Must come before deleting, or the parent or scene would keep a dangling pointer. An object
// without a parent needs a scene here.
void Life::Unlink(Object& object) {
    auto& siblings = object.m_parent ? object.m_parent->m_children : object.m_scene->m_roots;
    std::erase(siblings, &object);
    if (object.m_parent) object.m_parent->TreeChanged();
    object.m_parent = nullptr;
}

void Life::EndDestroyed() {
    // By index, since OnDoomed may call DestroyAfter and make the list grow.
    for (size_t i = 0; i < timed.size(); ++i)
        if (Clock::time() >= timed[i].end && timed[i].object) Destroy(*timed[i].object);
    std::erase_if(timed, [](const Timed& one) { return !one.object; });

    // Handlers below may destroy more. The queues are emptied first, so new entries form another
    // round, until both stay empty.
    while (!doomedObjects.empty() || !doomedComponents.empty()) {
        auto objects = std::exchange(doomedObjects, {});
        auto components = std::exchange(doomedComponents, {});
        // A child destroyed before its parent goes with the parent.
        std::vector<Object*> tops;
        for (auto& ref : objects) {
            auto* object = static_cast<Object*>(ref.who());
            if (object) tops.push_back(object);
        }
        // ~Object deletes its children, so with a parent and its child both queued only the parent
        // may stay, or the child would be deleted twice.
        std::erase_if(tops, [&](Object* object) {
            return std::any_of(tops.begin(), tops.end(),
                               [&](Object* other) { return object->IsBelow(*other); });
        });
        std::vector<Component*> singles;
        for (auto& ref : components)
            if (auto* component = static_cast<Component*>(ref.who()))
                if (std::none_of(tops.begin(), tops.end(), [&](Object* top) {
                        return &component->object() == top || component->object().IsBelow(*top);
                    }))
                    singles.push_back(component);
        // Whatever is on in this round is disabled before the first OnDestroy, and memory is freed
        // only after the last one, so these handlers can still reach the other dying objects.
        for (Object* object : tops) {
            MarkActive(*object, false);
            SwitchOffBelow(*object);
        }
        for (Component* component : singles) SwitchOff(*component);
        for (Object* object : tops) End(*object);
        for (Component* component : singles) EndComponent(*component);
        for (Component* component : singles) {
            component->object().TreeChanged();
            std::erase_if(component->object().m_components,
                          [&](auto& own) { return own.get() == component; });
        }
        for (Object* object : tops) {
            Unlink(*object);
            delete object;
        }
    }
}

void Life::FirstRuns() {
    while (!awaitingFirstRun.empty()) {
        // Components enabled by these handlers land in the other list and get their turn in the
        // next round of the loop, still within this call.
        std::swap(firstRunsNow, awaitingFirstRun);
        for (auto& ref : firstRunsNow) {
            Component* component = ref;
            // It may have been destroyed or disabled since it was queued, or queued twice by
            // switching off and on again.
            if (!component || !component->m_isOn || component->m_hasRun) continue;
            component->m_hasRun = true;
            try {
                component->OnFirstRun();
            } catch (...) {
                Report(*component, "OnFirstRun");
            }
        }
        firstRunsNow.clear();
    }
}

template <class H>
void Life::Pass(unsigned handler, const char* name, H call) {
    // Raised before the walk, so components enabled earlier differ from it. One enabled during the
    // pass, in a class whose turn is still to come, lies below that class's count and is held back
    // by this number alone.
    ++passNumber;
    for (const Class* type : InOrder()) {
        if (type->on.empty() || !(type->handlers & handler)) continue;
        Tidy(type->on);
        // By index and up to the old end: the list may grow.
        for (size_t i = 0, count = type->on.size(); i < count; ++i) {
            Component* component = type->on[i];
            if (!component || !component->isAlive() || !component->m_hasRun ||
                component->m_onSince == passNumber)
                continue;
            try {
                call(*component);
            } catch (...) {
                Report(*component, name);
            }
        }
    }
}

void Life::FixedSteps() {
    Pass(Class::FixedStep, "OnFixedStep", [](Component& component) { component.OnFixedStep(); });
}

void Life::Frames() {
    Pass(Class::Frame, "OnFrame", [](Component& component) { component.OnFrame(); });
}

void Life::LateFrames() {
    Pass(Class::LateFrame, "OnLateFrame", [](Component& component) { component.OnLateFrame(); });
}

void Life::SetScene(Object& object, Scene* scene) {
    // Stops where the scene already matches, taking the subtree to match too.
    if (object.m_scene == scene) return;
    ++drawnVersion;
    object.m_scene = scene;
    for (Object* child : object.m_children) SetScene(*child, scene);
}
