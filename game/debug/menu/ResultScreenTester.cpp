/*
 * Builds a copy of the result screen under a chosen parent and shows it with the values set on
 * this component. Restart makes a new copy first, while RestartWithoutRecreation shows the present
 * one again.
 */
#include "game/debug/menu/ResultScreenTester.h"

#include "game/core/ObjectUtilities.h"
#include "game/leagues/screens/results/PowerResultScreen.h"
#include "game/start/ApplicationLoad.h"

static const Known<ResultScreenTester> known("ResultScreenTester");

std::optional<std::string> ResultScreenTester::PathOf(const Object* object) {
    return object ? std::optional(object->path()) : std::nullopt;
}

Routine ResultScreenTester::Begin() {
    co_await Until(ApplicationLoad::isGameStarted);
    timeScale(m_timeScale);
    Restart();
}

// The value is kept even while the component is off; Begin applies it once the game has started.
void ResultScreenTester::timeScale(float value) {
    m_timeScale = value;
    if (isOn()) Clock::timeScale(value);
}

void ResultScreenTester::Restart() {
    RecreateResultScreen();
    RestartWithoutRecreation();
}

void ResultScreenTester::RemoveResultScreen() {
    TransformExtentions::RemoveAllChildren(*m_resultParent);
    // Makes RestartWithoutRecreation stop after setting the mode, until RecreateResultScreen has
    // made another copy.
    m_screen = nullptr;
}

void ResultScreenTester::RecreateResultScreen() {
    RemoveResultScreen();
    m_screen = &Copy(*m_resultScreenTemplate, m_resultParent);
}

void ResultScreenTester::RestartWithoutRecreation() {
    m_gameModeManager->GameMode(m_mode);
    if (!m_screen) return;
    // An empty optional clears a reward mocked in an earlier run.
    m_screen->mockReward(m_useFakeReward ? std::optional(Rewards::Reward::FromDebugReward(m_fakeReward))
                                         : std::nullopt);
    m_screen->Show({m_mode, m_result, m_fightResult, m_isFlawlessVictory, m_fightTime}, false);
}
