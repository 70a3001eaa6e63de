/*
 * Lends out copies of templates and takes them back. A copy is parked inactive in a scene of its
 * own, moves to the active list of its template when taken, and returns to the end of the queue
 * when given back. Its status changes before its controller is told, so a controller that calls
 * back into the pool meets the new state. The pool's OnCreate has to run before the first copy is
 * made, because new copies are moved to the reserve scene.
 */
#include "game/core/Pool.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/objects/Known.h"

namespace VPoolManagement {

static const Known<Pool> knownPool("Pool");
static const Known<PoolObject> knownPoolObject("PoolObject");

// The copy

void PoolObject::OnAuthored() {
    // GetController casts to the interface, so a component of another kind is set but yields null
    // here.
    if (!m_controller || GetController()) return;
    Log::Error("The controller should inherit from IPoolObjectController");
    m_controller = nullptr;
}

void PoolObject::OnCreateInPool(PoolObject& original, Pool& pool) {
    m_poolStatus = Status::InPool;
    // The template is the key under which the pool later finds this copy's queue and active list.
    m_template = &original;
    m_pool = &pool;
    if (auto* controller = GetController()) controller->OnCreateInPool(*this);
}

void PoolObject::OnGetFromPool() {
    m_poolStatus = Status::OnScene;
    if (auto* controller = GetController()) controller->OnGetFromPool();
}

void PoolObject::OnRemoveToPool() {
    m_poolStatus = Status::InPool;
    if (auto* controller = GetController()) controller->OnRemoveToPool();
}

// A copy that was placed by hand, not made by a pool, has no pool and is destroyed instead.
void PoolObject::RemoveToPool() {
    if (m_pool) return m_pool->RemoveToPool(this);
    Log::Warning("{0} has no pool to go back to and ends", object().name());
    Destroy(&object());
}

// The pool

void Pool::OnCreate() {
    m_reservedScene = &Scenes::Make(object().name() + " reserved objects");
    for (auto& settings : m_preloaded) {
        if (!settings.original) continue;
        // A listed template gets at least one copy, even with a count of 0 or less.
        int count = std::max(settings.initialReserveCount, 1);
        for (int i = 0; i < count; ++i) {
            PoolObject& copy = CreateObject(*settings.original, i, true);
            m_reserved[settings.original].queue.push_back(&copy);
        }
        // Runtime copies go on counting from here: after three preloaded copies, 0 to 2, the next
        // one made is number 3.
        m_reserved[settings.original].maxIndex += count;
    }
}

void Pool::OnDestroy() {
    if (m_reservedScene) Scenes::Unload(m_reservedScene->name());
}

PoolObject& Pool::CreateObject(PoolObject& original, int index, bool preloaded) {
    PoolObject& copy = Copy(original);
    // Switched off before the controller hears of it and before it moves, so a parked copy is
    // inactive from the start.
    copy.object().active(false);
    copy.object().name(
        Format(preloaded ? "{0}_PoolPreloaded{1}" : "{0}_PoolRuntime{1}", original.object().name(), index));
    copy.OnCreateInPool(original, *this);
    Scenes::Move(copy.object(), *m_reservedScene);
    return copy;
}

PoolObject* Pool::Get(PoolObject* original) {
    auto& reserve = m_reserved[original];
    // Copies may have ended with a parent that was destroyed.
    std::erase_if(reserve.queue, [](auto& one) { return !one; });
    PoolObject* copy = nullptr;
    if (reserve.queue.empty()) {
        // The reserve has no upper limit: when it is empty, another copy is made.
        copy = &CreateObject(*original, reserve.maxIndex, false);
        ++m_reserved[original].maxIndex;
    } else {
        copy = reserve.queue.front();
        reserve.queue.erase(reserve.queue.begin());
    }
    auto [active, isNew] = m_activated.try_emplace(original);
    // Noted only the first time a template is taken, so m_order holds it once.
    if (isNew) m_order.push_back(original);
    active->second.push_back(copy);
    if (m_defaultObjectParent)
        copy->object().SetParent(m_defaultObjectParent);
    else
        Scenes::Move(copy->object(), *Scenes::active());
    // Comes last, when the copy is already listed and placed, so a controller may even give it
    // back from within this call.
    copy->OnGetFromPool();
    return copy;
}

PoolObject* Pool::GetAndActivate(PoolObject* original) {
    PoolObject* copy = Get(original);
    copy->object().active(true);
    return copy;
}

void Pool::GiveBackWrong(PoolObject& copy, const std::type_info& wanted) {
    // Names the template, because the copy's own name carries a suffix and a number.
    Log::Warning("Can't get component {0} from pool object {1}", ValueTypes::NameOf(wanted),
                 copy.templateObject()->object().name());
    copy.RemoveToPool();
}

bool Pool::MoveToReserved(PoolObject* copy, PoolQueue& reserve) {
    if (!copy) {
        Log::Warning("Invalid poolObject");
        return false;
    }
    // Without this check a copy given back twice would stand in the queue twice and be lent to two
    // takers at once.
    if (copy->currentPoolStatus() != PoolObject::Status::OnScene) {
        Log::Warning("Can't add object to pool: current status already = {0}",
                     EnumName(copy->currentPoolStatus()));
        return false;
    }
    // Leaves its parent, so that it no longer ends together with it.
    copy->object().SetParent(nullptr);
    copy->object().active(false);
    Scenes::Move(copy->object(), *m_reservedScene);
    reserve.queue.push_back(copy);
    copy->OnRemoveToPool();
    return true;
}

void Pool::RemoveToPool(PoolObject* copy) {
    if (!copy || !copy->isAlive()) return;
    PoolObject* original = copy->templateObject();
    // A refused copy leaves the active list untouched.
    if (!MoveToReserved(copy, m_reserved[original])) return;
    auto active = m_activated.find(original);
    if (active != m_activated.end())
        std::erase_if(active->second, [copy](auto& one) { return !one || one == copy; });
}

void Pool::RemoveToPoolAll(PoolObject* original) {
    auto active = m_activated.find(original);
    if (active == m_activated.end()) return;
    // What a copy does on its way back may give back others.
    auto copies = std::exchange(active->second, {});
    // A copy that another one's controller has given back meanwhile is InPool by now and is passed
    // over without a warning.
    for (auto& copy : copies)
        if (copy && copy->currentPoolStatus() == PoolObject::Status::OnScene)
            MoveToReserved(copy, m_reserved[original]);
}

void Pool::RemoveToPoolAll() {
    // Works on a copy of the list, since a controller that takes a new template during the loop
    // would add to m_order.
    auto originals = m_order;
    for (PoolObject* original : originals) RemoveToPoolAll(original);
}

const std::vector<Ref<PoolObject>>* Pool::GetActivated(PoolObject* original) const {
    auto active = m_activated.find(original);
    return active == m_activated.end() ? nullptr : &active->second;
}

int Pool::ReserveCount(PoolObject* original) const {
    // Uses find, as operator[] would add an empty entry for a template that was merely asked
    // about.
    auto reserve = m_reserved.find(original);
    return reserve == m_reserved.end() ? 0 : static_cast<int>(reserve->second.queue.size());
}

int Pool::ActiveCount(PoolObject* original) const {
    auto* active = GetActivated(original);
    return active ? static_cast<int>(active->size()) : 0;
}

}  // namespace VPoolManagement
