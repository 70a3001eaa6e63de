#pragma once

#include <optional>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "game/ui/scrolling/WheelSteps.h"

class ScrollView;

/// Lets a row of equal items, in the scroll view on the same object, come to rest with one in the middle.
///
/// The content hangs on the left edge with its pivot in the middle; the items have their pivots at the left.
/// In a window wider than one item the first and the last rest at its edges, and no part of it stays empty.
class SnapScroll : public Component, public PointerDrag, public PointerWheel {
public:
    /// Once for each time that the row has moved and come to rest.
    Event<> onScrollStopped;

    void Init(Object& container);
    void SetElements(std::vector<Ref<Object>> items);
    /// Glides to an item, or jumps there when `forced`.
    void SetSnapXElement(int itemId, bool forced);
    /// Where the content stands when the item is in the middle. Throws for what is no item.
    float GetItemScrollX(int itemNum) const;
    /// The item in the middle, or the one that a drag is heading for; -1 before any movement.
    int selectedItemId() const { return m_selectedItemId; }
    /// The item that the row rests on or moves to; -1 before the first.
    int targetItemId() const { return m_snappingItem.value_or(-1); }
    /// How far the content is from where it rests on this item.
    float DistanceTo(int itemId) const;

    /// It hears its scroll view by itself.
    void OnScrollChanged(Vector2 position);

    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    void OnScroll(const Pointer& pointer) override;

    static void Describe(auto& snap) {
        snap("m_container", &SnapScroll::m_container);
        snap("m_scrollRect", &SnapScroll::m_scrollRect);
        snap("m_snapSpeed", &SnapScroll::m_snapSpeed);
        snap("m_thresholdSpeed", &SnapScroll::m_thresholdSpeed);
        snap("m_quickSnapDistance", &SnapScroll::m_quickSnapDistance);
        snap("m_snapForward", &SnapScroll::m_snapForward);
        snap("OnScrollChanged", &SnapScroll::OnScrollChanged);
    }

private:
    int ItemsCount() const { return static_cast<int>(m_items.size()); }
    /// The item that the row has reached; between two of them it counts on, so that 1.5 is half way.
    float ReachedItem() const;
    float RestingX(int itemId) const { return Reachable(GetItemScrollX(itemId)); }
    void UpdateScroll();
    /// The nearest place from which the scroll view would not pull the content back.
    float Reachable(float x) const;
    void MoveTo(float x);

    Ref<Object> m_container;
    Ref<ScrollView> m_scrollRect;
    float m_snapSpeed = 10;
    float m_thresholdSpeed = 500;  // a faster row is left to glide
    float m_quickSnapDistance = 15;
    bool m_snapForward = true;  // towards the next item rather than the nearest

    std::vector<Ref<Object>> m_items;
    std::optional<int> m_snappingItem;  // not a place, which would go stale when the screen changes its size
    int m_selectedItemId = -1;
    float m_lastXSpeed = 0;
    WheelSteps m_wheel;
    bool m_inited = false;
    bool m_forcedScroll = false;
    bool m_isDragged = false;
    bool m_isAutoScrolling = false;
    bool m_needToUpdateSnap = false;
};
