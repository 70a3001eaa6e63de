#pragma once

#include <map>
#include <vector>

#include "engine/objects/Component.h"
#include "game/cars/effects/AddShake.h"
#include "game/core/Order.h"

class ArenaBackground;
class Camera;

/// The camera of a fight: keeps both cars in the picture, shakes when it bangs and moves the background.
class CameraControl : public Component {
public:
    static constexpr int order = Order::camera;

    /// Once both cars stand. Without a background nothing moves behind them.
    void Initialize(ArenaBackground* arenaBack);
    void InitBacks();
    void OnShake(const AddShake& shake);
    void CarExplosionShake();
    /// Closes in on one car and leaves room beside it, until the next fight.
    void CloseInOn(Object& car);
    float GetStrenght(AddShake::ShakeAmount amount);

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& control) {
        control("_camera", &CameraControl::_camera);
        control("_maxCameraSize", &CameraControl::_maxCameraSize);
        control("_minCameraSize", &CameraControl::_minCameraSize);
        control("_smallShake", &CameraControl::_smallShake);
        control("_mediumShake", &CameraControl::_mediumShake);
        control("_strongShake", &CameraControl::_strongShake);
        control("_carExplosionShake", &CameraControl::_carExplosionShake);
        control("_shakeSpeed", &CameraControl::_shakeSpeed);
        control("_shakeFade", &CameraControl::_shakeFade);
        control("_carExplosionDelay", &CameraControl::_carExplosionDelay);
    }

private:
    void FrameCars(float dt);
    void FrameWinner();
    void UpdateBacks();

    Ref<Camera> _camera;
    float _maxCameraSize = 0;
    float _minCameraSize = 0;
    float _showYPosition1 = 0;
    float _showYPosition2 = 0;
    float _smallShake = 0;
    float _mediumShake = 0;
    float _strongShake = 0;
    float _carExplosionShake = 0;
    float _shakeSpeed = 0;
    float _shakeFade = 0;
    float _carExplosionDelay = 0;
    float m_shake = 0;
    float m_shakeAmplitude = 0;
    std::map<AddShake::ShakeAmount, float> m_shakeStrengths;
    float m_carExplosionOffset = 0;
    Ref<Object> m_winner;
    float m_closeness = 0;  // of the camera to the winner, from 0 to 1
    Ref<Object> m_farBackground;
    Ref<Object> m_arenaBackground;
    std::vector<Ref<Object>> m_backgrounds;
    // Of each layer, as it was drawn
    std::vector<Vector3> m_backOffsets;
    std::vector<float> m_backScales;
    bool parallaxInitialized = false;
    float m_cameraInitSize = 0;
};
