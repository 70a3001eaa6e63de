/*
 * Looks up a window type's priority by walking the whole list, so the last of several entries for
 * one type wins.
 */
#include "game/ui/modal/ModalOrderingSettings.h"

static const KnownAsset<ModalOrderingSettings> known("ModalOrderingSettings");

int ModalOrderingSettings::GetPriority(ModalType type) const {
    int priority = m_invalidPriority;
    for (const Order& order : m_orders)
        if (order.modalType == type) priority = order.priority;
    return priority;
}
