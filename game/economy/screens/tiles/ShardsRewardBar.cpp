/*
 * Runs the bar of a shard reward from its old count to its new one. InitAnimation stores the range
 * and works out how long the run takes, then OnFrame moves the time on, shows the count in between
 * and sends the final trigger when the bar has become full. Shards that arrive later for the same
 * car start a new run from the end of the last one.
 */
#include "game/economy/screens/tiles/ShardsRewardBar.h"

#include <array>
#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/core/Amounts.h"
#include "game/core/audio/AudioController.h"
#include "game/core/audio/AudioIds.h"
#include "game/core/localization/Localization.h"
#include "game/economy/rewards/RewardEvents.h"

static const Known<ShardsRewardBar> known("ShardsRewardBar");

void ShardsRewardBar::OnEnable() {
    Listen(this, &ShardsRewardBar::OnShardsReceived);
    // A bar that is already full gets the trigger again each time it is enabled.
    if (m_shouldActivateFull) m_animator->SetTrigger("Upgraded");
}

void ShardsRewardBar::InitAnimation(int current, int max, int increase, bool carWasLocked, bool maxLvl,
                                    Color barColor, std::string carId) {
    m_carId = std::move(carId);
    m_carWasLocked = carWasLocked;
    m_isMaxLevel = maxLvl;
    m_text->text(Localization::GetText(carWasLocked ? LocalizationAlias::UNLOCKED
                                       : maxLvl     ? LocalizationAlias::CAR_UPGRADE_MAX_LEVEL
                                                    : LocalizationAlias::CAR_UPGRADE_BUTTON));
    m_progressBar->color(barColor);
    m_isFull = current >= max;
    // No run is set up here, so the counter and the slider are not written.
    if (m_isFull || maxLvl) {
        m_shouldActivateFull = true;
        return m_animator->SetTrigger("Upgraded");
    }
    m_maxShards = max;
    m_startingAnimValue = current;
    // Extra shards don't push the bar past its end: 80 and 30 more of 100 stop at 100.
    m_finalAnimValue = std::min(Amounts::Sum(current, increase), max);
    m_shouldPlayFillAnim = m_finalAnimValue == max;
    m_currentTime = m_nextTickTime = 0;
    // The speed stays the same for short and long runs: from 20 to 60 of 100, at 5 seconds for a
    // full bar, takes 2 seconds.
    m_fullAnimTime =
        m_fullBarDuration * static_cast<float>(m_finalAnimValue - current) / static_cast<float>(max);
    ShowShards(static_cast<float>(current));
    m_animator->SetBool("Bounce", true);
}

void ShardsRewardBar::OnShardsReceived(const ExtraShardsReceived& extra) {
    if (extra.carId != m_carId || m_isFull) return;
    // Goes on from the end value, even if the last run has not got there yet. `carId` is taken by
    // value, so handing in `m_carId` passes a copy.
    InitAnimation(m_finalAnimValue, m_maxShards, extra.amount, m_carWasLocked, m_isMaxLevel,
                  m_progressBar->color(), m_carId);
}

void ShardsRewardBar::OnFrame() {
    if (m_currentTime < m_fullAnimTime) {
        // The limit makes the last step land exactly on the final value. The branch also needs a
        // time above 0, so the division below is never by zero.
        m_currentTime = std::min(m_currentTime + Clock::frameTime(), m_fullAnimTime);
        const int before = m_currentParts;
        ShowShards(std::lerp(static_cast<float>(m_startingAnimValue), static_cast<float>(m_finalAnimValue),
                             m_currentTime / m_fullAnimTime));
        if (m_currentParts != before) Tick();
        return;
    }
    // The exchange clears the flag, so the trigger is sent once for a run and not on each later
    // frame.
    if (std::exchange(m_shouldPlayFillAnim, false)) {
        m_isFull = m_shouldActivateFull = true;
        m_animator->SetTrigger("Upgrading");
    }
    m_animator->SetBool("Bounce", false);
}

void ShardsRewardBar::ShowShards(float shards) {
    // Rounded up, so a shard counts as soon as it begins to fill: 20.1 is shown as 21.
    m_currentParts = Amounts::Round(std::ceil(shards));
    m_counter->text(Format("{0}/{1}", m_currentParts, m_maxShards));
    m_progress->value(shards / static_cast<float>(m_maxShards));
}

/// Rises from the empty bar to the full one, in notes that suit any music.
void ShardsRewardBar::Tick() {
    constexpr std::array semitones = {-9, -7, -4, -2, 0, 3, 5, 8};  // C D F G A C D F, the clip has the A
    constexpr float shortestGap = 0.05f;                            // closer ticks would blur into a buzz
    if (m_currentTime < m_nextTickTime) return;
    // Measured on the time of the run, which is why InitAnimation sets both back to 0 together.
    m_nextTickTime = m_currentTime + shortestGap;
    // Half a bar gives 0.5 * 7 = 3.5, rounded to step 4, which is 0 semitones and the clip's own
    // pitch. A full bar gives step 7, about 1.59 times that pitch.
    auto step = static_cast<size_t>(std::lround(Clamp01(m_progress->value()) * (semitones.size() - 1)));
    AudioController::Play(AudioIds::ShardsIncrease, AudioController::UNDEFINED, -1,
                          std::exp2(static_cast<float>(semitones[step]) / 12));
}
