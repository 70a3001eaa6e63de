#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/OrderedMap.h"
#include "engine/behaviour/Blackboard.h"
#include "game/core/TimeController.h"

class Car;
class CarPartWeapon;
class CustomArena;
class DangerMetaManager;
class UltimateController;
namespace VModules::GameConfiguration::ConfigLoader {
struct AI;
}

/// All that a bot's actions know and tell each other. The controller fills it for each fight; one action
/// plans a band of distances, others ask for a jump, a dash or a shield, and yet others carry that out.
class BotContext : public Blackboard {
public:
    struct JumpParameters {
        static constexpr float grounded = -1000;

        bool isJumping = false;
        float currentHeight = 0;  // `grounded` when it isn't in the air
        bool isInHighJumpPoint = false;
        float jumpToShootChance = 0;
        bool hasAutoaimWeaponReadyForJump = false;
        bool hasRangedWeaponReadyForJump = false;
        bool shouldContinueJumping = false;  // somebody asks for a jump
        int lockedJumpDirection = 0;         // of the run-up
        float runDurationBeforeJump = 0;     // what is left of it
    };

    struct ShieldParameters {
        Ref<CarPartWeapon> wallShieldGadget;
        Ref<CarPartWeapon> bubbleShieldGadget;
        bool canEnableShield = false;
        bool needShieldsAgainstBullets = false;
        bool needShieldsAgainstGrenades = false;
        bool needShieldsAgainstLaser = false;
        bool needShieldsAgainstError = false;
    };

    /// Now and then a bot raises its shield for nothing.
    struct ShieldActivationError {
        float errorInterval = 4;
        float activateByMistakeChance = 0.3f;
        float currentErrorTimer = 0;  // when in the interval it will
        float currentTime = 0;        // what is left of the interval
        bool willActivateByMistake = false;
    };

    struct DashParameters {
        void Init() { *this = DashParameters(); }

        bool shallUseDash = false;
        int dashDirection = 1;
        // What is left until the next request counts, and the full times
        float dashInurgentCooldown = 3;
        float dashUrgentCooldown = 1;
        float maxInurgentCooldown = 3;
        float maxUrgentCooldown = 1;
    };

    struct StompParameters {
        void Init() { *this = StompParameters(); }

        float cooldownMax = 0;
        float cooldown = 0;
    };

    struct GrenadesEscapeParameters {
        float grenadeEscapeRadiusSqr = 0;
        float grenadeEstimationRadius = 0;
        float grenadeEstimationRadiusSqr = 0;
        float grenadeEstimationRadiusUpdated = 0;
    };

    struct DebugMsg {
        std::string message;
        Color color;
    };

    // The fight
    const VModules::GameConfiguration::ConfigLoader::AI* settings = nullptr;
    TimeController::TimeInfo timer;
    float timeSinceTheFightStarted = 0;
    Ref<Car> botCar;
    Ref<Car> opponentCar;
    Ref<CustomArena> arena;
    std::shared_ptr<DangerMetaManager> dangerMetaManager;
    Ref<UltimateController> ultimateController;

    // What the car can do
    bool hasCloseWeapon = false;
    bool weaponEffectiveAtCloseRange = false;  // some ranged weapon shoots straight
    float effectiveNearDistance = 0;
    float effectiveFarDistance = 0;
    bool enemyHasCloseRangeWeapon = false;

    // How good the bot is
    float estimationModifier = 0;  // about 1
    float minWallDistanceSqr = 0;
    float desiredDistanceFromDeathWall = 0;
    float projectileNoticeTime = 0;
    float projectileNoticeTimeUpdated = 0;
    float shootDelay = 0;
    float chargeWeaponError = 0;
    bool canUseUltimate = false;
    float willHealMinimalDamageChance = 0;
    bool willHealMinimalDamage = false;

    // The plan: a band of distances to the opponent, or of places on the x axis
    bool absoluteLocation = false;
    float targetNearDistance = 0;
    float targetFarDistance = 0;

    // Requests and what is known of them
    JumpParameters jumpParameters;
    ShieldParameters shieldParameters;
    ShieldActivationError shieldErrorData;
    DashParameters dashParameters;
    StompParameters stompParameters;
    GrenadesEscapeParameters grenadesEscapeParameters;

    int dodges = 0;  // begun in this fight

    /// A marker that moves to where a shot is expected.
    Ref<Object> assistImage1;

    /// What the bot does now, for developers: the latest message under each key.
    void AddDebugOutput(std::string_view key, std::string_view value, Color color = {0, 0, 0, 0});
    void AddDebugOutput(std::string_view key, std::string_view value, float number);
    /// None before the first message.
    const OrderedMap<DebugMsg>* GetDebugOutput() const { return m_debugOutput ? &*m_debugOutput : nullptr; }

    static void Describe(auto& context) {
        context("timeSinceTheFightStarted", &BotContext::timeSinceTheFightStarted);
        context("effectiveNearDistance", &BotContext::effectiveNearDistance);
        context("effectiveFarDistance", &BotContext::effectiveFarDistance);
        context("targetNearDistance", &BotContext::targetNearDistance);
        context("targetFarDistance", &BotContext::targetFarDistance);
        context("projectileNoticeTimeUpdated", &BotContext::projectileNoticeTimeUpdated);
        context("shootDelay", &BotContext::shootDelay);
    }

private:
    std::optional<OrderedMap<DebugMsg>> m_debugOutput;
};
