#pragma once

#include "engine/objects/Component.h"

class CarPartWheel;

/// Stands beside a wheel's collider and hands what touches it on to the wheel.
class WheelColliderEventSender : public Component {
public:
    void Init(CarPartWheel* wheel);

    void OnContactBegin(const Contact& contact) override;
    void OnContactStay(const Contact& contact) override;
    void OnContactEnd(const Contact& contact) override;
    void OnTriggerEnter(const Contact& contact) override;
    void OnTriggerStay(const Contact& contact) override;

    static void Describe(auto& sender) { sender("m_parent", &WheelColliderEventSender::m_parent); }

private:
    Ref<CarPartWheel> m_parent;
};
