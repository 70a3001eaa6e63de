/*
 * Fills in the report that stands over the arena after a fight: the outcome, the winner, the
 * reason, two badges and the reward. Show reads both cars from the arena, so the arena and its two
 * cars must still exist when it is called. It sets everything at once except the reward text,
 * which CountUp then writes frame by frame. Hide gives the place back to the bars that Show has
 * put away.
 */
#include "game/leagues/screens/results/ResultReport.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/ArenaController.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/core/audio/AudioController.h"
#include "game/core/localization/Localization.h"

static const Known<ResultReport> known("ResultReport");

// A missed badge keeps its place with another sprite and a half transparent name. The rest of the
// label's colour is kept, so it can be set again without loss.
void ResultReport::Badge::Set(bool isEarned) const {
    constexpr float faded = 0.5f;
    picture->sprite(isEarned ? earned : missed);
    name->color(name->color().WithAlpha(isEarned ? 1 : faded));
}

void ResultReport::Show(const GameModeManager::State& state, const std::optional<Rewards::Reward>& reward) {
    object().active(true);
    m_bars->active(false);
    // A decided series speaks through its own result, an undecided one through the last fight.
    // With result InProgress and fightResult Lost, for example, isWon is false and the title is
    // YOU_LOSE.
    bool isDecided = state.result != GameResult::InProgress;
    bool isWon = (isDecided ? state.result : state.fightResult) == GameResult::Won;
    AudioController::Play(isWon ? AudioIds::VictoryJingle : AudioIds::DefeatJingle);
    m_dusk->active(!isWon);
    m_heading->sprite(isWon ? m_wonPlate : m_lostPlate);
    if (isDecided)
        m_title->text(Localization::GetText(isWon ? LocalizationAlias::RESULT_SCREEN_VICTORY_MESSAGE
                                                  : LocalizationAlias::RESULT_SCREEN_DEFEAT_MESSAGE));
    else
        m_title->text(
            Localization::GetText(isWon ? LocalizationAlias::YOU_WIN : LocalizationAlias::YOU_LOSE));

    const ArenaController& arena = *ArenaController::m_instance;
    // Car 1 is the player's and car 2 the opponent's, so a win names car 1 here and makes car 2
    // the loser below.
    const Car& winner = *arena.GetOwnCar(isWon ? 1 : 2);
    m_winner->text(Format(Localization::GetText(LocalizationKey("result-winner")), NameOf(winner)));
    bool isByTime = state.mode == GameMode::Deathmatch;
    m_reason->text(isByTime ? Localization::GetText(LocalizationKey("result-time-up"))
                            : Reason(*arena.GetOwnCar(isWon ? 2 : 1)));
    int fastSeconds = Config::Settings()->fastWinBadgeSeconds;
    m_fastBadge.name->text(
        Format(Localization::GetText(LocalizationAlias::BADGE_FAST_WIN_DESCRIPTION), fastSeconds));
    // The limit itself still counts: were the setting 15, a win at 15.0 seconds would earn the
    // badge and one at 15.1 would not.
    m_fastBadge.Set(isWon && state.fightTime <= static_cast<float>(fastSeconds));
    m_flawlessBadge.Set(isWon && state.isFlawlessVictory);
    for (auto& badge : {m_fastBadge, m_flawlessBadge}) badge.picture->object().active(!isByTime);
    // A share of 1 asks for the full amounts. A reward without any of the currencies listed in
    // Amounts gives "" and hides the row.
    bool isWorthSaying = reward && !Amounts(*reward, 1).empty();
    m_rewardRow->active(isWorthSaying);
    // The panel ends below the last thing that it says.
    constexpr float withReward = 404, withBadges = 332, withWords = 232;
    // The reward is tested first, so a Deathmatch that brings one gets the height of 404 although
    // its badges are hidden.
    m_panel->rect()->height(isWorthSaying ? withReward : isByTime ? withWords : withBadges);
    if (isWorthSaying) CountUp(*reward);
}

void ResultReport::Hide() {
    object().active(false);
    m_bars->active(true);
}

std::string ResultReport::Reason(const Car& loser) {
    // An unknown or empty cause falls through to "result-blown-up", so there is a text for
    // whatever hit last.
    const std::string& hitBy = loser.lastHitBy();
    bool isCrushed = hitBy == "walls" || hitBy == "wall";
    const char* text = isCrushed                ? "result-crushed"
                       : hitBy == "danger_zone" ? "result-burnt"
                                                : "result-blown-up";
    return Format(Localization::GetText(LocalizationKey(text)), NameOf(loser));
}

std::string ResultReport::NameOf(const Car& car) {
    std::string name = CarHelper::GetCarName(car._carId());
    const ArenaController& arena = *ArenaController::m_instance;
    // Different cars need no more than their name; with equal ids the player number picks the
    // text.
    if (arena.GetOwnCar(1)->_carId() != arena.GetOwnCar(2)->_carId()) return name;
    return Format(Localization::GetText(car.playerNumber() == 1 ? LocalizationKey("result-own-twin")
                                                                : LocalizationKey("result-other-twin")),
                  name);
}

std::string ResultReport::Amounts(const Rewards::Reward& reward, double share) {
    constexpr std::array icons = {
        std::pair(Currency::Gold, "Coin"), std::pair(Currency::Gems, "Gem"), std::pair(Currency::Xp, "RP"),
        std::pair(Currency::GachaRegularKey, "NormalKey"), std::pair(Currency::GachaSpecialKey, "EpicKey")};
    std::string text;
    for (auto [currency, icon] : icons) {
        int amount = reward.GetSummaryCurrency(currency, false);
        // Zero is tested on the full amount, not on the counted part, so no entry appears or
        // vanishes while the numbers run.
        if (amount == 0) continue;
        const char* pattern =
            amount > 0 ? "<sprite name={0}> +{1}    " : "<sprite name={0}> <color=#ff9d2e>{1}</color>    ";
        // Halves round away from zero: half of 25 is shown as 13, half of -25 as -13.
        text += Format(pattern, icon, std::lround(amount * share));
    }
    return text;
}

// The reward is taken by value because the routine runs on after Show has returned, when a
// reference could point to nothing.
Routine ResultReport::CountUp(Rewards::Reward reward) {
    constexpr double delay = 0.8, length = 0.6;
    double share = 0;
    // Time starts at -0.8, so the clamp holds the share at 0 for 0.8 seconds; 0.3 seconds later it
    // is 0.5. The loop ends after share 1 has been written, so the exact amounts stay.
    for (double time = -delay; share < 1; time += Clock::realFrameTime()) {
        share = std::clamp(time / length, 0.0, 1.0);
        m_reward->text(Amounts(reward, share));
        co_await NextFrame();
    }
}
