#pragma once

#include <span>
#include <vector>

class Drawable;
class Object;
class SortingGroup;

/// Everything drawn in all open scenes, from the back to the front.
class DrawingOrder {
public:
    /// Good until something is created, destroyed or moved in the tree.
    std::span<Drawable* const> Now();

private:
    /// A drawable or a group of them, in the order of the hierarchy.
    struct Entry {
        Drawable* drawable;
        SortingGroup* group;
        int parent;  // the group around it, or -1
        int level;   // how many groups are around it
        int rank = 0;
        int order = 0;
        int priority = 0;
        float depth = 0;
    };

    void Gather();
    void GatherBelow(const Object& object, int group, bool isOnCanvas);
    void ReadKeys();
    bool IsBefore(int a, int b) const;

    unsigned m_version = 0;
    std::vector<Entry> m_entries;
    std::vector<int> m_sorted;  // places of the drawables among the entries
    std::vector<Drawable*> m_drawables;
};
