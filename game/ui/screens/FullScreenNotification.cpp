/*
 * Drives a notification through two animator triggers. `Show` sets look, texts and timer and fires
 * the opening one; a tap, a call or the time limit leads to `Hide`, which fires the closing one.
 * The closing clip then calls `OnShowEnded`, which raises the checkpoint event and runs the close
 * action.
 */
#include "game/ui/screens/FullScreenNotification.h"

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/modal/AllowCheckpointAnimation.h"

static const Known<FullScreenNotification> known("FullScreenNotification");

static constexpr AnimationId activateHash = "show";
static constexpr AnimationId deactivateHash = "hide";

void FullScreenNotification::Show(NotificationType type, bool showBackButton, std::string_view text1,
                                  std::string_view text2) {
    m_type = type;
    m_showBackButton = showBackButton;
    m_currentDuration = 0;
    auto look = std::ranges::find(m_properties, m_type, &NotificationProperties::type);
    // A type without an entry keeps the colour and picture of the showing before.
    if (look != m_properties.end()) {
        m_secondText->color(look->textColor);
        m_back->sprite(look->sprite);
    }
    // One that came while nothing was shown is still waiting.
    m_animator->ResetTrigger(deactivateHash);
    m_animator->SetTrigger(activateHash);
    m_firstText->text(text1);
    m_secondText->text(text2);
}

void FullScreenNotification::Hide() {
    // Stops the countdown, or `OnFrame` would fire the trigger again each frame; the next showing
    // needs its limit set anew.
    m_maxDuration = -1;
    m_animator->SetTrigger(deactivateHash);
}

void FullScreenNotification::OnBackgroundClicked() {
    if (!m_showBackButton) Hide();
}

void FullScreenNotification::OnFrame() {
    if (m_maxDuration <= 0) return;
    m_currentDuration += Clock::frameTime();
    if (m_currentDuration >= m_maxDuration) Hide();
}

void FullScreenNotification::OnShowEnded() {
    EventManager::Raise(AllowCheckpointAnimation());
    // Emptied before it runs, so an action that sets a new one for the next showing does not lose
    // it.
    if (auto action = std::exchange(m_closeAction, nullptr)) action();
}
