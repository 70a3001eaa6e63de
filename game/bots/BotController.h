#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Component.h"

class ActivateWeaponButton;
class AIDebugOutput;
class BehaviourAgent;
class BehaviourTree;
class BotContext;
namespace VModules::GameConfiguration::ConfigLoader {
struct AI;
}

/// A computer opponent: lets a behaviour tree drive one car of a fight, as well as the car's level says. The
/// fight calls it; by itself it does nothing.
class BotController : public Component {
public:
    /// Refuses trees on the command line that don't exist.
    static void CheckOptions();

    int botPlayerIndex = 0;  // 1 or 2

    /// Before each fight that it takes part in. The level counts from 0.
    void SetupBot(int level);
    /// Before each fight in which a player drives the car.
    void Disable();
    /// When the fight's scene is reset.
    void Reinit();
    /// In every frame of a fight whose clock runs.
    void UpdateAi();

    /// Whether its panel is open.
    bool showsThoughts() const;

    /// Goes from `start` towards `end` by a factor for each level, and stops there.
    static float EvalParam(float start, float end, float mult, int level, std::string_view name);

    void OnCreate() override;

    static void Describe(auto& bot) {
        bot("botAgent", &BotController::botAgent);
        bot("botContext", &BotController::botContext);
        bot("botPlayerIndex", &BotController::botPlayerIndex);
        bot("_behaviourTrees", &BotController::_behaviourTrees);
        bot("m_tempParamsReevalTime", &BotController::m_tempParamsReevalTime);
        bot("m_debugWindow", &BotController::m_debugWindow);
        bot("m_botUltimate", &BotController::m_botUltimate);
    }

private:
    size_t side() const { return static_cast<size_t>(botPlayerIndex - 1); }
    bool AreBothAlive() const;
    void SelectBot();
    void SetupContext(int level);
    void FindCars();
    void JudgeWeapons();
    void SetupUltimate();
    void ShowDangerRadius();
    void EvaluateSettingsForLevel(int level);
    void EvaluateUnstableParams();
    void EvaluateCommonState();
    void OutputSettings(int level) const;
    void ShowDebugOutput() const;

    // On the same object unless given
    Ref<BehaviourAgent> botAgent;
    Ref<BotContext> botContext;
    std::vector<Ref<BehaviourTree>> _behaviourTrees;
    const VModules::GameConfiguration::ConfigLoader::AI* _botSettings = nullptr;
    float m_tempParamsReevalTime = 0;  // between two draws of what the bot misjudges
    float m_time = 0;                  // since the last one
    Ref<AIDebugOutput> m_debugWindow;
    Ref<ActivateWeaponButton> m_botUltimate;
};
