/*
 * Rewrites the remaining VIP time on every fifteenth frame, from the stored end date.
 */
#include "game/store/screens/vip/VIPTimerCountdown.h"

#include "game/core/TimeFormatter.h"
#include "game/store/vip/SubscriptionsController.h"

static const Known<VIPTimerCountdown> known("VIPTimerCountdown");

void VIPTimerCountdown::OnFrame() {
    if (Clock::frame() % 15 == 0) UpdateText();
}

void VIPTimerCountdown::UpdateText() {
    int64_t left =
        SubscriptionsController::GetEndDate(Subscription::VipStatus).value_or(0) - Clock::UtcMilliseconds();
    // Without an end date the difference is negative, and the label keeps its former text, as
    // after expiry.
    if (left > 0)
        m_timer->text(m_prefixString + TimeFormatter::ShortFormat(static_cast<double>(left) / 1000).value);
}
