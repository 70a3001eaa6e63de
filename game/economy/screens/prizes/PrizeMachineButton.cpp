/*
 * Shows how far the player is from the prize machine and reacts to the click. `PrizeDeal` holds
 * the numbers, and `UpdateVisual` reads them anew at each refresh, so no count is kept here that
 * could go stale. `CanOpen` decides both the look and the click.
 */
#include "game/economy/screens/prizes/PrizeMachineButton.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/prizes/PrizeDeal.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<PrizeMachineButton> known("PrizeMachineButton");

bool PrizeMachineButton::NeedToShow() {
    return PrizeDeal::isOn();
}

bool PrizeMachineButton::CanOpen() {
    return PrizeDeal::wins() >= PrizeDeal::winsNeeded();
}

void PrizeMachineButton::OnEnable() {
    Listen(this, &PrizeMachineButton::OnVictoriesAdded);
    Listen(this, &PrizeMachineButton::OnPlayed);
    Listen(this, &PrizeMachineButton::OnConfigChanged);
    // The events tell only of later changes, so the present state is read here.
    UpdateVisual();
}

void PrizeMachineButton::UpdateVisual() {
    if (!NeedToShow()) return;
    const int needed = PrizeDeal::winsNeeded();
    // Capped for display: 7 wins where 5 are needed show as 5 of 5, with a full bar.
    const int shown = std::min(needed, PrizeDeal::wins());
    m_currentText->text(std::to_string(shown));
    m_maxText->text(std::to_string(needed));
    // With nothing needed the division is left out, and the bar keeps its value.
    if (needed > 0) m_progressBar->value(static_cast<float>(shown) / static_cast<float>(needed));
    m_badgeVisual->active(CanOpen());
    m_raysVisual->active(CanOpen());
    // The rays were hidden with their object just above; only this clip has to be stopped.
    if (!CanOpen()) return m_cardsReady->Stop();
    m_raysAnimation->Play();
    m_cardsReady->Play();
}

void PrizeMachineButton::OnClick() {
    // Read once, so that the logged result matches the way taken even if opening changes the
    // count.
    const bool isReady = CanOpen();
    if (isReady)
        OpenPrizeMachineMenu();
    else
        OpenInfoPopup().Forget();
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, "ADS_REWARD_PRESSED",
                                  {{"reason", "prize_machine"}, {"result", isReady ? 1 : 0}});
}

void PrizeMachineButton::OpenPrizeMachineMenu() {
    ScenesManager::OpenPrizeMachine();
}

Task<> PrizeMachineButton::OpenInfoPopup() {
    TextPopupContent content;
    content.titleId(LocalizationAlias::PRIZE_MACHINE_UNAVAILABLE_INFO);
    // The localized text is a pattern into which the number of wins is put.
    content.text(Format(Localization::GetText(LocalizationAlias::PRIZE_MACHINE_UNAVAILABLE_TEXT),
                        PrizeDeal::winsNeeded()));
    content.singleButtonId(LocalizationAlias::OK);
    co_await PopupsManager::ShowTextPopup(std::move(content));
}
