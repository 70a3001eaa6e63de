#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "engine/time/Task.h"

class Label;
class PlayerPlate;
class RewardsContainer;
struct PlayerLevelChanged;

namespace LevelUp {

/// The level-up screen. The rewards are the player's from its first frame; its clip then flips the number.
class LevelUpVisualController : public Component {
public:
    void OnLevelUp(const PlayerLevelChanged& change);
    /// "ChangeLevel" shows the new level, with its sound.
    void OnCustomAnimationEvent(const std::string& name);
    void OnChangeLevel() { UpdateLevelPlate(); }
    /// Opens the stored boxes, and then closes the screen.
    void OnButtonPressed();

    void OnEnable() override;
    void OnFirstRun() override;

    static void Describe(auto& screen) {
        screen.Needed("m_rewardsContainer", &LevelUpVisualController::m_rewardsContainer);
        screen.Needed("m_playerPlate", &LevelUpVisualController::m_playerPlate);
        screen("m_wideRoom", &LevelUpVisualController::m_wideRoom);
        screen("m_levelTexts", &LevelUpVisualController::m_levelTexts);
        screen("m_elementsToHide", &LevelUpVisualController::m_elementsToHide);
        screen("OnCustomAnimationEvent", &LevelUpVisualController::OnCustomAnimationEvent);
        screen("OnChangeLevel", &LevelUpVisualController::OnChangeLevel);
        screen("OnButtonPressed", &LevelUpVisualController::OnButtonPressed);
    }

private:
    static constexpr std::string_view m_changeLevelEvent = "ChangeLevel";

    void UpdateLevelPlate();
    Routine DisableElementsDeferred();
    Task<> Leave();

    Ref<RewardsContainer> m_rewardsContainer;
    Ref<Object> m_wideRoom;  // takes the row when several levels have made it long
    Ref<PlayerPlate> m_playerPlate;
    std::vector<Ref<Label>> m_levelTexts;
    std::vector<Ref<Object>> m_elementsToHide;  // they make room for the boxes
    bool m_buttonPressed = false;
};

}  // namespace LevelUp
