/*
 * Passes contact and trigger events on to the wheel given to Init or bound as m_parent. Each
 * handler calls the wheel's method of the same name with the same contact. While no wheel is set,
 * the events are dropped.
 */
#include "game/cars/body/WheelColliderEventSender.h"

#include "engine/objects/Known.h"
#include "game/cars/body/CarPartWheel.h"

static const Known<WheelColliderEventSender> known("WheelColliderEventSender");

void WheelColliderEventSender::Init(CarPartWheel* wheel) {
    m_parent = wheel;
}

void WheelColliderEventSender::OnContactBegin(const Contact& contact) {
    if (m_parent) m_parent->OnContactBegin(contact);
}
void WheelColliderEventSender::OnContactStay(const Contact& contact) {
    if (m_parent) m_parent->OnContactStay(contact);
}
void WheelColliderEventSender::OnContactEnd(const Contact& contact) {
    if (m_parent) m_parent->OnContactEnd(contact);
}
void WheelColliderEventSender::OnTriggerEnter(const Contact& contact) {
    if (m_parent) m_parent->OnTriggerEnter(contact);
}
void WheelColliderEventSender::OnTriggerStay(const Contact& contact) {
    if (m_parent) m_parent->OnTriggerStay(contact);
}
