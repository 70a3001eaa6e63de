#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Pointers.h"
#include "game/garage/screens/menu/CarLabel.h"
#include "game/garage/screens/menu/CarSelectButton.h"

/// All machines side by side, the chosen one on the disc. A finger, the arrows or a touch on a neighbour
/// bring another one there.
class CarScroll : public Component, public PointerDrag, public PointerClick {
public:
    /// Newly unlocked machines begin as locked ones.
    void Init(const std::vector<std::string>& newUnlocks);
    bool alreadyInialized() const { return !m_cars.empty(); }

    const std::string& GetSelectedCarId() const;
    void ScrollToCar(const std::string& carId, bool forced);
    void ScrollLeft();
    void ScrollRight();
    /// Called when a glide has reached its machine.
    std::function<void()> _onScrollStopped;

    void OnDragBegin(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnDragEnd(const Pointer& pointer) override;
    void OnPointerClick(const Pointer& pointer) override;
    void OnFrame() override;

    static void Describe(auto& scroll) {
        scroll.Needed("_carButton", &CarScroll::_carButton);
        scroll.Needed("_carContainer", &CarScroll::_carContainer);
        scroll.Needed("m_carLabel", &CarScroll::m_carLabel);
        scroll("_buttonWidth", &CarScroll::_buttonWidth);
        scroll("m_snapSpeed", &CarScroll::m_snapSpeed);
        scroll.Needed("m_leftArrow", &CarScroll::m_leftArrow);
        scroll.Needed("m_rightArrow", &CarScroll::m_rightArrow);
        scroll("m_layers", &CarScroll::m_layers);
        scroll("ScrollLeft", &CarScroll::ScrollLeft);
        scroll("ScrollRight", &CarScroll::ScrollRight);
    }

private:
    /// A part of the garage that moves along, less the farther away it is.
    struct Layer {
        Ref<Object> object;
        float shift = 0;  // for each machine, in canvas units
        static void Describe(auto& layer) {
            layer.Needed("object", &Layer::object);
            layer("shift", &Layer::shift);
        }
    };

    float last() const { return static_cast<float>(m_cars.size()) - 1; }
    void GlideTo(float place);
    void Show();
    void UpdateHighlighted(int carNum);

    Ref<CarSelectButton> _carButton;
    Ref<Object> _carContainer;
    Ref<CarLabel> m_carLabel;
    Ref<Object> m_leftArrow;
    Ref<Object> m_rightArrow;
    std::vector<Layer> m_layers;
    float _buttonWidth = 400;  // that a finger must move from one machine to the next
    float m_snapSpeed = 10;

    std::vector<Ref<CarSelectButton>> m_cars;
    int m_highlightedCarNum = -1;
    float m_place = 0;  // the number of the machine in the middle, or between two of them
    float m_snappingPlace = 0;
    bool m_isDragged = false;
    bool m_isAutoScrolling = false;
};
