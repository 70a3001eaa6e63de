/*
 * Frames both cars in each frame, adds a decaying shake, closes in on a winner if there is one,
 * and shifts the background layers by their depth. Initialize must run once the cars stand, since
 * it records how the layers were drawn; the first framing after it sets the size that counts as
 * zoom 1. Shakes arrive as events and only raise an amplitude that OnFrame turns into movement. In
 * a frame the order matters: the cars are framed first, the winner's view blends away from that,
 * and the layers follow the final camera.
 */
#include "game/arena/CameraControl.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "game/arena/ArenaBackground.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"

static const Known<CameraControl> known("CameraControl");

void CameraControl::OnEnable() {
    Listen(this, &CameraControl::OnShake);
}

void CameraControl::Initialize(ArenaBackground* arenaBack) {
    ArenaController* arena = ArenaController::m_instance;
    // Without both cars everything stays as it was, the previous winner included.
    if (!arena || !arena->_player1Car || !arena->_player2Car) return;
    m_farBackground = arenaBack ? arenaBack->m_farBackground : nullptr;
    m_arenaBackground = arenaBack ? arenaBack->m_arenaBackground : nullptr;
    m_backgrounds.clear();
    m_winner = nullptr;
    if (arenaBack)
        for (auto& layer : arenaBack->m_backgroundList)
            if (layer) m_backgrounds.push_back(layer);
    // Starting at the true heights keeps the view from gliding over from the last fight.
    _showYPosition1 = arena->_player1Car->position().y;
    _showYPosition2 = arena->_player2Car->position().y;
    InitBacks();
}

void CameraControl::InitBacks() {
    // Records place and scale before UpdateBacks changes them. Each later frame is worked out from
    // these originals, so errors don't add up.
    if (m_backgrounds.empty()) return;
    m_backOffsets.clear();
    m_backScales.clear();
    for (auto& layer : m_backgrounds) {
        m_backOffsets.emplace_back(layer->position().flat());
        m_backScales.push_back(layer->localScale().x);
    }
    m_cameraInitSize = _camera->size();
    parallaxInitialized = false;
}

// Shaking

float CameraControl::GetStrenght(AddShake::ShakeAmount amount) {
    using enum AddShake::ShakeAmount;
    // Filled on first use, so later changes to the strength fields have no effect on it. An amount
    // that isn't listed yields 0.
    if (m_shakeStrengths.empty())
        m_shakeStrengths = {{None, 0},
                            {Small, _smallShake},
                            {Medium, _mediumShake},
                            {Strong, _strongShake},
                            {carExplosion, _carExplosionShake}};
    return m_shakeStrengths[amount];
}

void CameraControl::OnShake(const AddShake& shake) {
    // An explosion only starts a delay, and its shakeAmount is ignored. Other shakes take the
    // larger amplitude instead of adding up: 0.3 during 0.5 leaves 0.5.
    if (shake.delay == AddShake::Delay::CarExplosion)
        m_carExplosionOffset = _carExplosionDelay;
    else
        m_shakeAmplitude = std::max(m_shakeAmplitude, GetStrenght(shake.shakeAmount));
}

void CameraControl::CarExplosionShake() {
    m_shakeAmplitude = std::max(m_shakeAmplitude, _carExplosionShake);
}

// Each frame

void CameraControl::OnFrame() {
    auto* clock = GameComponentsLocator::Get<TimeController>();
    ArenaController* arena = ArenaController::m_instance;
    if (!clock || !_camera) return;
    float dt = clock->DeltaTime();
    if (m_carExplosionOffset > 0) {
        m_carExplosionOffset -= dt;
        if (m_carExplosionOffset <= 0) CarExplosionShake();
    }
    if (!arena || !arena->_player1Car || !arena->_player2Car) return;
    m_shake = m_shakeAmplitude * std::sin(clock->Time() * _shakeSpeed);
    // The clamp keeps a long frame from overshooting: 0.5 s at a fade of 4 would be 2, becomes 1,
    // and the amplitude lands on 0.
    m_shakeAmplitude = Lerp(m_shakeAmplitude, 0, Clamp01(dt * _shakeFade));
    FrameCars(dt);
    if (m_winner) FrameWinner();
    UpdateBacks();
}

void CameraControl::FrameCars(float dt) {
    Vector3 car1 = ArenaController::m_instance->_player1Car->position();
    Vector3 car2 = ArenaController::m_instance->_player2Car->position();
    // Heights follow slowly, so that a jump doesn't jerk the picture: a frame of 0.02 s covers 2%
    // of the gap.
    _showYPosition1 = Lerp(_showYPosition1, car1.y, dt);
    _showYPosition2 = Lerp(_showYPosition2, car2.y, dt);

    // Around the cars there is always some air.
    constexpr float besides = 15, aboveAndBelow = 8;
    float shape =
        static_cast<float>(_camera->pixelHeight()) / static_cast<float>(std::max(1, _camera->pixelWidth()));
    // The larger need wins. On a 1920 by 1080 screen shape is 0.5625; cars 20 apart and 2 apart in
    // height need 35 across, or 12 / 0.5625 = 21.3, so 35.
    float width = std::max(std::abs(car1.x - car2.x) + besides,
                           (2 * std::abs(_showYPosition1 - _showYPosition2) + aboveAndBelow) / shape);
    // And however high a blast throws one, it stays below the health bars.
    constexpr float roof = 3.1f, wheels = 2.2f, belowBars = 0.82f;
    float top = std::max(car1.y, car2.y) + roof, bottom = std::min(car1.y, car2.y) - wheels;
    // The size is half the picture's height. The lower half is used in full but only 0.82 of the
    // upper, hence 1.82: two cars at height 0 span 5.3 and need 2.9.
    float height = (top - bottom) / (1 + belowBars);
    // The limits have the last word, so at the maximum size cars far apart can leave the picture.
    float size = std::clamp(std::max(width * shape * 0.5f, height), _minCameraSize, _maxCameraSize);
    _camera->size(size);
    constexpr float belowMiddle = 6;
    Vector3 place = _camera->object().position();
    place.x = (car1.x + car2.x) / 2;
    place.y = std::min(_showYPosition1, _showYPosition2) + size * 0.5f - belowMiddle;
    // First the wheels are kept above the lower edge, then the roof below the bars; if both can't
    // hold, the roof wins. The shake is added last and may pass these limits.
    place.y = std::max(std::min(place.y, bottom + size), top - size * belowBars) + m_shake;
    _camera->object().position(place);
    // The first framing after InitBacks becomes zoom 1 for the background.
    if (parallaxInitialized) return;
    m_cameraInitSize = size;
    parallaxInitialized = true;
}

void CameraControl::CloseInOn(Object& car) {
    m_winner = &car;
    m_closeness = 0;
}

void CameraControl::FrameWinner() {
    // The plate of the round comes then and hangs above: it must not hide who has won it.
    constexpr float seconds = 0.65f, closeSize = 11;
    constexpr float below = 0.73f;  // of the way to the lower edge
    // Runs from 0 to 1 in 0.65 s and stays there. The curve below starts and ends gently: a
    // quarter of the way gives 0.16, half gives 0.5.
    m_closeness = std::min(1.0f, m_closeness + Clock::frameTime() / seconds);
    float share = m_closeness * m_closeness * (3 - 2 * m_closeness);
    // FrameCars sets size and place anew each frame, so this blends from the moving view of both
    // cars. At the end the size is 11 and the middle lies 8.03 above the winner.
    float size = Lerp(_camera->size(), closeSize, share);
    Object& camera = _camera->object();
    Vector2 wanted = m_winner->position().flat() + Vector2{0, size * below};
    _camera->size(size);
    camera.position(Lerp(camera.position().flat(), wanted, share));
}

void CameraControl::UpdateBacks() {
    if (!m_farBackground || !m_arenaBackground || m_backgrounds.empty()) return;
    Vector2 view = _camera->object().position().flat();
    float far = m_farBackground->position().z, near = m_arenaBackground->position().z;
    float zoom = m_cameraInitSize > 0 ? _camera->size() / m_cameraInitSize : 1;
    for (size_t i = 0; i < m_backgrounds.size(); ++i) {
        Object* layer = m_backgrounds[i];
        if (!layer) continue;
        float z = layer->position().z;
        // A layer at the far depth gets 1 and travels with the camera; one at the near depth gets
        // 0 and stays put in the world. With far 20 and near 0, a layer at 5 gets 0.25, and a zoom
        // of 1.2 scales it by 1.05. Depths that nearly coincide would divide by almost 0, so they
        // count as 1.
        float share = std::abs(near - far) > 0.01f ? 1 - (z - far) / (near - far) : 1;
        float size = 1 + (zoom - 1) * share;
        layer->localScale(Vector2{size, size} * m_backScales[i]);
        layer->position(Vector3(view * share + m_backOffsets[i].flat() * size, z));
    }
}
