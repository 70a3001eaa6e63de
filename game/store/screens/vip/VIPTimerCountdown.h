/*
 * Updates the label at once on enabling, so that no stale text stands until the next periodic
 * refresh in OnFrame.
 */
#pragma once

#include "engine/ui/Label.h"

/// Tells how long the player stays a VIP.
class VIPTimerCountdown : public Component {
public:
    void OnEnable() override { UpdateText(); }
    void OnFrame() override;

    static void Describe(auto& countdown) {
        countdown("m_timer", &VIPTimerCountdown::m_timer);
        countdown("m_prefixString", &VIPTimerCountdown::m_prefixString);
    }

private:
    void UpdateText();

    Ref<Label> m_timer;
    std::string m_prefixString;
};
