#pragma once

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
    float GetStrenght(AddShake::ShakeAmount amount) const;

    void OnEnable() override;
    void OnDisable() override;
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
    struct Layer {
        Ref<Object> object;
        Vector2 offset;
        float scale;
    };

    void FrameCars(float dt);
    void FrameWinner();
    void UpdateBacks();

    Ref<Camera> _camera;
    float _maxCameraSize = 20;
    float _minCameraSize = 11;
    float _showYPosition1 = 0;
    float _showYPosition2 = 0;
    float _smallShake = 0.2f;
    float _mediumShake = 0.5f;
    float _strongShake = 1;
    float _carExplosionShake = 1.5f;
    float _shakeSpeed = 40;
    float _shakeFade = 4;
    float _carExplosionDelay = 0.1f;
    float m_shake = 0;
    float m_shakeAmplitude = 0;
    float m_carExplosionOffset = 0;
    Ref<Object> m_winner;
    float m_closeness = 0;  // of the camera to the winner, from 0 to 1
    Ref<Object> m_farBackground;
    Ref<Object> m_arenaBackground;
    std::vector<Layer> m_backgrounds;
    bool parallaxInitialized = false;
    float m_cameraInitSize = 0;
};
