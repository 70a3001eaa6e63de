#pragma once

#include <optional>
#include <string>

#include "engine/objects/Component.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/economy/rewards/DebugReward.h"

class PowerResultScreen;

/// Shows the result screen with a made-up end, for whoever works on its looks.
class ResultScreenTester : public Component {
public:
    /// A stage of the campaign with what it brings. No result that can be made up has one yet.
    struct CampaignCCheckPoint {
        int stage = 0;
        std::string reward;
    };

    /// Such as "/Canvas/Panel/Button"; none without an object.
    static std::optional<std::string> PathOf(const Object* object);

    /// Waits for the game's services.
    void Start() { Begin(); }
    void Restart();
    void RemoveResultScreen();
    void RecreateResultScreen();
    void RestartWithoutRecreation();

    float timeScale() const { return m_timeScale; }
    /// Counts at once while the scene plays.
    void timeScale(float value);
    /// The game has no selection of objects, so it is always none.
    std::optional<std::string> selectedObject() const { return {}; }
    void selectedObject(const std::string&) {}

    void OnFirstRun() override { Start(); }

    static void Describe(auto& tester) {
        tester("m_timeScale", &ResultScreenTester::timeScale, &ResultScreenTester::timeScale);
        tester.Needed("m_resultParent", &ResultScreenTester::m_resultParent);
        tester.Needed("m_gameModeManager", &ResultScreenTester::m_gameModeManager);
        tester.Needed("m_resultScreenTemplate", &ResultScreenTester::m_resultScreenTemplate);
        tester("m_mode", &ResultScreenTester::m_mode);
        tester("m_result", &ResultScreenTester::m_result);
        tester("m_fightResult", &ResultScreenTester::m_fightResult);
        tester("m_isFlawlessVictory", &ResultScreenTester::m_isFlawlessVictory);
        tester("m_fightTime", &ResultScreenTester::m_fightTime);
        tester("m_useFakeReward", &ResultScreenTester::m_useFakeReward);
        tester("m_fakeReward", &ResultScreenTester::m_fakeReward);
        tester("Restart", &ResultScreenTester::Restart);
        tester("RemoveResultScreen", &ResultScreenTester::RemoveResultScreen);
        tester("RecreateResultScreen", &ResultScreenTester::RecreateResultScreen);
        tester("RestartWithoutRecreation", &ResultScreenTester::RestartWithoutRecreation);
    }

private:
    Routine Begin();

    float m_timeScale = 1;
    Ref<Object> m_resultParent;
    Ref<GameModeManager> m_gameModeManager;
    Ref<PowerResultScreen> m_resultScreenTemplate;
    GameMode m_mode = GameMode::None;
    GameResult m_result = GameResult::None;  // of the series
    GameResult m_fightResult = GameResult::None;
    bool m_isFlawlessVictory = false;
    float m_fightTime = 10;
    bool m_useFakeReward = false;
    Rewards::DebugReward m_fakeReward;
    Ref<PowerResultScreen> m_screen;
};
