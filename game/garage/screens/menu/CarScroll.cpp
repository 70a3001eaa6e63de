#include "game/garage/screens/menu/CarScroll.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "game/configuration/Config.h"
#include "game/core/audio/AudioController.h"
#include "game/player/Player.h"

static const Known<CarScroll> known("CarScroll");

void CarScroll::Init(const std::vector<std::string>& newUnlocks) {
    for (auto& car : m_cars) Destroy(&car->object());
    m_cars.clear();
    m_highlightedCarNum = -1;
    const std::string& selected = Player::progress().campaignSelectedCar;
    float place = 0;
    for (const std::string& carId : Config::Instance()->Settings()->presetCarIds) {
        if (carId == selected) place = static_cast<float>(m_cars.size());
        CarSelectButton& car = Copy(*_carButton, _carContainer);
        car.object().name(carId + "Button");
        bool isNew = std::find(newUnlocks.begin(), newUnlocks.end(), carId) != newUnlocks.end();
        car.SpawnCar(carId, isNew);
        m_cars.push_back(&car);
    }
    m_place = m_snappingPlace = place;
    Show();
}

const std::string& CarScroll::GetSelectedCarId() const {
    static const std::string none;
    return m_highlightedCarNum < 0 ? none : m_cars[static_cast<size_t>(m_highlightedCarNum)]->carId();
}

// Ways to another machine

void CarScroll::ScrollToCar(const std::string& carId, bool forced) {
    auto found = std::find_if(m_cars.begin(), m_cars.end(), [&](auto& car) { return car->carId() == carId; });
    if (found == m_cars.end()) return;
    m_snappingPlace = static_cast<float>(found - m_cars.begin());
    m_isAutoScrolling = !forced;
    if (!forced) return;
    m_place = m_snappingPlace;
    Show();
}

void CarScroll::GlideTo(float place) {
    if (m_cars.empty() || place < 0 || place > last()) return;
    m_snappingPlace = place;
    m_isAutoScrolling = true;
    AudioController::Play(AudioIds::RegularTap);
}

void CarScroll::ScrollLeft() {
    GlideTo(std::round(m_snappingPlace) - 1);
}

void CarScroll::ScrollRight() {
    GlideTo(std::round(m_snappingPlace) + 1);
}

void CarScroll::OnPointerClick(const Pointer& pointer) {
    Canvas* canvas = object().GetAbove<Canvas>();
    float aside = (pointer.position.x - canvas->pixelRect().Center().x) / canvas->scaleFactor();
    if (std::abs(aside) > _buttonWidth / 2) GlideTo(std::round(m_place) + std::copysign(1.0f, aside));
}

void CarScroll::OnDragBegin(const Pointer&) {
    m_isDragged = true;
    m_isAutoScrolling = false;
}

void CarScroll::OnDrag(const Pointer& pointer) {
    float moved = pointer.change.x / object().GetAbove<Canvas>()->scaleFactor();
    m_place = std::clamp(m_place - moved / _buttonWidth, -0.3f, last() + 0.3f);
}

/// A short way is enough to mean the next one.
void CarScroll::OnDragEnd(const Pointer& pointer) {
    m_isDragged = false;
    float way = pointer.start.x - pointer.position.x;
    m_snappingPlace = std::clamp(std::round(m_place + std::copysign(0.3f, way)), 0.0f, last());
    m_isAutoScrolling = true;
}

// What is seen

void CarScroll::OnFrame() {
    bool isAtRest = !m_isDragged && !m_isAutoScrolling && m_place == m_snappingPlace;
    if (isAtRest || m_cars.empty()) return;
    if (!m_isDragged) {
        if (std::abs(m_snappingPlace - m_place) < 0.01f) {
            m_place = m_snappingPlace;
            if (std::exchange(m_isAutoScrolling, false) && _onScrollStopped) _onScrollStopped();
        }
        m_place = Lerp(m_place, m_snappingPlace, std::min(Clock::frameTime() * m_snapSpeed, 1.0f));
    }
    Show();
}

void CarScroll::Show() {
    for (size_t i = 0; i < m_cars.size(); ++i) m_cars[i]->Place(static_cast<float>(i) - m_place);
    for (const Layer& layer : m_layers) {
        Rectangle& rect = *layer.object->rect();
        rect.anchoredPosition({(last() / 2 - m_place) * layer.shift, rect.anchoredPosition().y});
    }
    int nearest = static_cast<int>(std::clamp(std::round(m_place), 0.0f, last()));
    if (nearest != m_highlightedCarNum) UpdateHighlighted(nearest);
    // Between two machines the label belongs to neither.
    m_carLabel->SetOpacity(std::min(2 - 4 * std::abs(m_place - std::round(m_place)), 1.0f));
}

void CarScroll::UpdateHighlighted(int carNum) {
    m_highlightedCarNum = carNum;
    m_leftArrow->active(carNum > 0);
    m_rightArrow->active(carNum < static_cast<int>(m_cars.size()) - 1);
    m_carLabel->Set(GetSelectedCarId());
}
