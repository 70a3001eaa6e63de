/*
 * Keeps drawables and sorting groups as a flat list in hierarchy order and sorts the drawables in
 * it from back to front. Now gathers the list again only when Life::drawnVersion has changed, but
 * reads the sorting keys on each call, because they can change while the tree stays the same.
 * Entries name their group by its place in m_entries, so these places hold only until the next
 * Gather.
 */
#include "engine/graphics/DrawingOrder.h"

#include <algorithm>
#include <tuple>

#include "engine/graphics/Drawable.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SortingLayers.h"
#include "engine/objects/Known.h"
#include "engine/objects/Life.h"
#include "engine/scenes/Scenes.h"

std::span<Drawable* const> DrawingOrder::Now() {
    if (m_version != Life::drawnVersion) Gather();
    ReadKeys();
    auto isBefore = [this](int a, int b) { return IsBefore(a, b); };
    // m_sorted keeps the order of the last call, so an unchanged order costs one pass and no sort.
    // The span returned below lies in m_drawables and is good only until the next call.
    if (!std::is_sorted(m_sorted.begin(), m_sorted.end(), isBefore))
        std::sort(m_sorted.begin(), m_sorted.end(), isBefore);
    m_drawables.clear();
    for (int place : m_sorted) m_drawables.push_back(m_entries[static_cast<size_t>(place)].drawable);
    return m_drawables;
}

void DrawingOrder::Gather() {
    m_version = Life::drawnVersion;
    m_entries.clear();
    for (Scene* scene : Scenes::open())
        for (Object* root : scene->roots()) GatherBelow(*root, -1, false);
    for (Object* root : Scenes::persistent().roots()) GatherBelow(*root, -1, false);
    m_sorted.clear();
    for (size_t i = 0; i < m_entries.size(); ++i)
        if (m_entries[i].drawable) m_sorted.push_back(static_cast<int>(i));
}

void DrawingOrder::GatherBelow(const Object& object, int group, bool isOnCanvas) {
    if (!object.isActiveInTree()) return;
    int level = group < 0 ? 0 : m_entries[static_cast<size_t>(group)].level + 1;
    int groupBelow = group;
    bool isCanvas = false;
    for (auto& component : object.components()) {
        if (!(component->ownClass().handlers & Class::Drawn) || !component->isOn()) continue;
        if (auto* drawable = dynamic_cast<Drawable*>(component.get())) {
            isCanvas |= drawable->drawsAllBelow();
            if (!isOnCanvas || drawable->drawsAllBelow())
                m_entries.push_back({drawable, nullptr, groupBelow, level});
        } else if (groupBelow == group) {
            // Whatever has the Drawn flag but is no Drawable is cast to SortingGroup, so no other
            // kind of component may carry that flag. Only the first group on an object counts:
            // after it groupBelow differs from group.
            groupBelow = static_cast<int>(m_entries.size());
            m_entries.push_back({nullptr, static_cast<SortingGroup*>(component.get()), group, level++});
            // Drawables before the group on the same object belong to it too.
            for (int i = groupBelow; i-- > 0;) {
                Entry& earlier = m_entries[static_cast<size_t>(i)];
                if (!earlier.drawable || &earlier.drawable->object() != &object) break;
                earlier.parent = groupBelow;
                earlier.level = level;
            }
        }
    }
    for (const Object* child : object.children()) GatherBelow(*child, groupBelow, isOnCanvas || isCanvas);
}

void DrawingOrder::ReadKeys() {
    auto read = [](Entry& entry, auto& own) {
        entry.rank = SortingLayers::Rank(own.sortingLayer());
        entry.order = own.sortingOrder();
        entry.depth = own.object().position().z;
    };
    for (Entry& entry : m_entries) {
        if (entry.drawable) {
            read(entry, *entry.drawable);
            entry.priority = entry.drawable->priority();
        } else {
            read(entry, *entry.group);
        }
    }
}

bool DrawingOrder::IsBefore(int a, int b) const {
    const Entry* first = &m_entries[static_cast<size_t>(a)];
    const Entry* second = &m_entries[static_cast<size_t>(b)];
    // Up to where both lie in the same group.
    while (first->parent != second->parent) {
        // The deeper side climbs to its group until both have the same parent. A drawable in group
        // 3 against one outside all groups: the parents are 3 and -1, the first side becomes entry
        // 3 itself, and the group's own keys are compared.
        int& deeper = first->level >= second->level ? a : b;
        deeper = m_entries[static_cast<size_t>(deeper)].parent;
        first = &m_entries[static_cast<size_t>(a)];
        second = &m_entries[static_cast<size_t>(b)];
    }
    // The place comes last, so two entries are never equal and the result doesn't depend on
    // std::sort being unstable.
    return std::tuple(first->rank, first->order, first->priority, -first->depth, a) <
           std::tuple(second->rank, second->order, second->priority, -second->depth, b);
}
