/*
 * Prepares a computer-driven car for a fight and runs its behaviour tree frame by frame. SetupBot
 * picks the tree, then fills BotContext, the state that the tree's actions share: values that
 * depend on the level first, then the cars, their weapons and the arena. UpdateAi refreshes the
 * timer and the jump state in that context, ticks the tree and from time to time redraws the
 * values that the bot misjudges. SetupBot has to come first, since it finds the cars and the
 * settings that UpdateAi works with. Debug text gathered in the context goes to an optional
 * window.
 */
#include "game/bots/BotController.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/behaviour/BehaviourAgent.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/Option.h"
#include "engine/files/PreferenceStore.h"
#include "engine/objects/Known.h"
#include "game/arena/ArenaController.h"
#include "game/arena/CustomArena.h"
#include "game/arena/hud/ActivateWeaponButton.h"
#include "game/bots/AICommons.h"
#include "game/bots/AIDebugOutput.h"
#include "game/bots/BotContext.h"
#include "game/cars/body/Car.h"
#include "game/cars/shots/GrenadeExplosion.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/cars/weapons/UltimateController.h"
#include "game/configuration/Config.h"
#include "game/core/GameComponentsLocator.h"
#include "game/player/Player.h"

static const Known<BotController> known("BotController");

// For tuning
static const Option levels("--bots", "N N",
                           "how good the bots of both sides are, whatever their machines' level");
static const Option trees("--trees", "LEFT RIGHT", "behaviour trees of both sides' bots");

// The names of the trees are looked up only if the option was given, so a normal start doesn't pay
// for it.
void BotController::CheckOptions() {
    if (trees.isGiven()) trees.Expect(Content::Names("trees"));
}

// References that were set beforehand are kept. The other methods use both without asking for
// null, so the object must carry whatever wasn't set.
void BotController::OnCreate() {
    if (!botAgent) botAgent = Get<BehaviourAgent>();
    if (!botContext) botContext = Get<BotContext>();
}

// Called by the fight

void BotController::SetupBot(int level) {
    // The tree is chosen before reInit, so that the agent starts afresh with the tree of this
    // fight. ShowDangerRadius comes last because it needs botCar and assistImage1, which
    // SetupContext finds.
    SelectBot();
    botAgent->reInit();
    // The level on the command line wins over the one passed in. side() is botPlayerIndex - 1 as
    // an unsigned number, so the index must be 1 or 2 by now; 0 would wrap round to a huge one.
    SetupContext(levels.number(level, side()));
    if (m_debugWindow) m_debugWindow->SetShow(true);
    ShowDangerRadius();
}

void BotController::Disable() {
    if (m_debugWindow) m_debugWindow->SetShow(false);
}

// Restarts the tree and the wait for the next draw. The cars, the settings and the fight time in
// the context stay as SetupContext and UpdateAi left them.
void BotController::Reinit() {
    botAgent->reInit();
    m_time = 0;
}

void BotController::UpdateAi() {
    // Comes before the tick, because actions such as AttackAction take their frame time from this
    // copy.
    botContext->timer = GameComponentsLocator::Get<TimeController>()->Info();
    float dt = botContext->timer.deltaTime;
    if (AreBothAlive()) {
        // Has to precede the tick, so that an action waiting for the top of a jump sees the height
        // of this frame.
        EvaluateCommonState();
        // In the other update modes the tree isn't ticked from here; a second tick would run the
        // delays of its actions down too fast.
        if (botAgent->updateMode() == BehaviourAgent::UpdateMode::Manual) botAgent->Tick();
        m_time += dt;
        // Starts again from zero and drops the excess: with an interval of 1 and frames of 0.4,
        // the draw comes in the third frame, at 1.2. The tree has already been ticked by then, so
        // the new values count from the next frame.
        if (m_tempParamsReevalTime < m_time) {
            m_time = 0;
            EvaluateUnstableParams();
        }
    }
    // Runs on even when a car is dead. AttackAction compares it with the delay at the start of a
    // match.
    botContext->timeSinceTheFightStarted += dt;
    ShowDebugOutput();
}

// A car that hasn't been found counts as not alive, which keeps EvaluateCommonState and the tree
// away from null cars.
bool BotController::AreBothAlive() const {
    const Car* own = botContext->botCar;
    const Car* opponent = botContext->opponentCar;
    return own && opponent && !own->IsDead() && !opponent->IsDead();
}

// Finds the top of a jump by comparing the height with that of the frame before. With grounded at
// 0 and heights of 1, 2 and 1.8, the third frame is the first one lower than its predecessor and
// sets isInHighJumpPoint. The flag then stays set for the whole fall, until the car is neither
// jumping nor in the air.
void BotController::EvaluateCommonState() {
    auto& jump = botContext->jumpParameters;
    float height = botContext->botCar->position().y;
    if (jump.isJumping || botContext->botCar->isInTheAir()) {
        // The first test skips the frame of take-off: currentHeight still equals grounded there,
        // so there is no earlier height in the air to fall from.
        if (jump.currentHeight > jump.grounded && height < jump.currentHeight) jump.isInHighJumpPoint = true;
    } else {
        // On the ground the fixed value is stored instead of the real height, so that every jump
        // starts its comparison from the same point, whatever the ground is like.
        height = jump.grounded;
        jump.isInHighJumpPoint = false;
    }
    jump.currentHeight = height;
}

// Set-up

void BotController::SelectBot() {
    // A tree from the command line wins over the bot selected in the player's progress.
    if (trees.isGiven()) return botAgent->setBehaviourTree(Load<BehaviourTree>(trees.text(side())));
    int selected = Player::progress().botSelected;
    // The selection comes from stored progress and may not fit the list, so a negative or too
    // large one becomes 0. The list itself must not be empty, or at() throws.
    if (selected < 0 || selected >= static_cast<int>(_behaviourTrees.size())) {
        Log::In("gameplay").Warning("there is no bot {0}, the first one plays instead", selected);
        selected = 0;
    }
    botAgent->setBehaviourTree(_behaviourTrees.at(static_cast<size_t>(selected)));
}

void BotController::SetupContext(int level) {
    BotContext& context = *botContext;
    context.timeSinceTheFightStarted = 0;
    context.dodges = 0;
    // Static, because the context and _botSettings keep a pointer to it long after this call.
    static const VModules::GameConfiguration::ConfigLoader::AI harmless;  // without any settings
    context.settings = _botSettings = Config::AI() ? Config::AI() : &harmless;
    // These resets must come before EvaluateSettingsForLevel and JudgeWeapons, which write into
    // the same structures; done later, they would wipe the jump chance, the cooldowns or the
    // shield gadgets.
    context.jumpParameters = {};
    context.shieldParameters = {};
    context.shieldErrorData = {};
    context.dashParameters.Init();
    context.stompParameters.Init();
    context.grenadesEscapeParameters = {};
    EvaluateSettingsForLevel(level);
    // Draws once right away, so that the Updated values are valid in the first frame and not only
    // after the first interval.
    EvaluateUnstableParams();

    // JudgeWeapons and SetupUltimate read botCar, so the cars have to be found first.
    FindCars();
    JudgeWeapons();
    SetupUltimate();
    float escapeRadius = _botSettings->grenadeEscapeRadius;
    // Kept as a square: an escape radius of 3 is stored as 9. Whatever is compared with it must be
    // squared too.
    context.grenadesEscapeParameters.grenadeEscapeRadiusSqr = escapeRadius * escapeRadius;
    context.minWallDistanceSqr = _botSettings->minWallDistance * _botSettings->minWallDistance;
    context.arena = ArenaController::m_instance->Arena();
    context.dangerMetaManager = ArenaController::m_instance->m_dangerMetaManager;
}

// Whatever car doesn't carry the bot's number is taken for the opponent, and with several of them
// the last one wins. Both cars must be among them, as the lines after the loop use them without
// asking.
void BotController::FindCars() {
    for (Car* car : ArenaController::m_instance->GetCars())
        (car->playerNumber() == botPlayerIndex ? botContext->botCar : botContext->opponentCar) = car;
    botContext->assistImage1 = botContext->botCar->object().Child("AIAssist");
    botContext->enemyHasCloseRangeWeapon = !botContext->opponentCar->closeWeapons().empty();
}

/// The first ranged weapon decides from how far the bot fights.
void BotController::JudgeWeapons() {
    using LogicType = GrenadeExplosion::LogicType;
    // A first ranged weapon with an effective distance of 50 gives a far distance of 50 and a near
    // one of 40.
    constexpr float nearPart = 0.8f;
    BotContext& context = *botContext;
    context.hasCloseWeapon = context.weaponEffectiveAtCloseRange = false;
    context.AddDebugOutput("planner", "...");
    const CarPartWeapon* first = nullptr;
    for (CarPartWeapon* weapon : context.botCar->Weapons()) {
        // Asked first, so that a shield counts neither as a close weapon nor as the ranged one
        // that sets the distance. If there are several of a kind, the last one is kept.
        if (weapon->shieldBehaviour()) {
            LogicType type = weapon->explosionTemplate->logicType();
            if (type == LogicType::BubbleShield) context.shieldParameters.bubbleShieldGadget = weapon;
            if (type == LogicType::WallShield) context.shieldParameters.wallShieldGadget = weapon;
        } else if (weapon->IsCloseWeapon()) {
            context.hasCloseWeapon = true;
        } else {
            if (!first) first = weapon;
            // One ranged weapon without drop is enough, even if it isn't the first.
            if (weapon->_weaponDrop <= 0) context.weaponEffectiveAtCloseRange = true;
        }
    }
    // Without a ranged weapon both distances are 0.
    context.effectiveFarDistance = first ? first->AIEffectiveDistance() : 0;
    context.effectiveNearDistance = nearPart * context.effectiveFarDistance;
}

void BotController::SetupUltimate() {
    // Set before the early return, so that the tree has the controller even when there is no
    // button to show.
    botContext->ultimateController = ArenaController::m_instance->ultimateController;
    if (!m_botUltimate) return;
    CarPartWeapon* ultimate = botContext->botCar->ultimateWeapon();
    // The button is switched off for a car without an ultimate weapon.
    m_botUltimate->object().active(ultimate != nullptr);
    m_botUltimate->SetWeapon(ultimate, true);
}

/// What it watches out for, and where it expects the next shot.
void BotController::ShowDangerRadius() {
    // Needs both a debug build and the stored preference set to 1.
    if (!DeviceFacts::Own().isDebugBuild || PreferenceStore::GetInt("AIRadius") != 1) return;
    if (Object* radius = botContext->botCar->CarTransform().Child("debugRadius")) radius->active(true);
    if (botContext->assistImage1) botContext->assistImage1->active(true);
}

// How good it is

float BotController::EvalParam(float start, float end, float mult, int level, std::string_view name) {
    // With a factor of 0, level 0 still gives start, since pow(0, 0) is 1, but every higher level
    // gives 0 before the limit is applied. It is logged and the calculation goes on.
    if (mult == 0) Log::In("gameplay").Error("multiplier for {0}is 0", name);
    float value = start * std::pow(mult, static_cast<float>(level));
    // The limit is a maximum for rising values and a minimum for falling ones. From 0.2 to 0.8
    // with factor 2, level 1 gives 0.4 and level 3 gives 1.6, cut to 0.8. From 1 to 0.25 with
    // factor 0.5, level 3 gives 0.125, raised to 0.25.
    return start < end ? std::min(value, end) : std::max(value, end);
}

// Turns the level into the bot's abilities, each from its own start, end and factor. The results
// are the steady base values; EvaluateUnstableParams adds the random error to some of them later.
void BotController::EvaluateSettingsForLevel(int level) {
    BotContext& context = *botContext;
    const auto& ai = *_botSettings;
    context.desiredDistanceFromDeathWall =
        EvalParam(ai.distanceFromDeathWallMin, ai.distanceFromDeathWallMax, ai.distanceFromDeathWallMult,
                  level, "distance from death wall");
    auto& grenades = context.grenadesEscapeParameters;
    grenades.grenadeEstimationRadius =
        EvalParam(ai.grenadeEstimationMin, ai.grenadeEstimationMax, ai.grenadeEstimationMult, level,
                  "grenade estimation radius");
    grenades.grenadeEstimationRadiusSqr = grenades.grenadeEstimationRadius * grenades.grenadeEstimationRadius;
    context.projectileNoticeTime =
        EvalParam(ai.noticeTimeMin, ai.noticeTimeMax, ai.noticeTimeCoefficient, level, "projectile notice");
    context.shootDelay =
        EvalParam(ai.shootDelayStart, ai.shootDelayEnd, ai.shootDelayMult, level, "shoot delay");
    context.chargeWeaponError = EvalParam(ai.chargeWeaponErrorStart, ai.chargeWeaponErrorEnd,
                                          ai.chargeWeaponErrorMult, level, "charge");
    context.jumpParameters.jumpToShootChance = EvalParam(ai.jumpToShootChanceMin, ai.jumpToShootChanceMax,
                                                         ai.jumpToShootChanceMult, level, "jump chance");
    float ultimateChance = EvalParam(ai.ultimateUseChanceMin, ai.ultimateUseChanceMax,
                                     ai.ultimateUseChanceMult, level, "ultimate use chance");
    // Drawn once per set-up, not per use: with a chance of 0.3 the bot may use its ultimate in
    // about three fights out of ten, and not at all in the others.
    context.canUseUltimate = Random::Game().Value() < ultimateChance;
    context.shieldErrorData.activateByMistakeChance =
        EvalParam(ai.shieldActivationErrorStart, ai.shieldActivationErrorEnd, ai.shieldActivationErrorMult,
                  level, "shield error");
    context.willHealMinimalDamageChance = EvalParam(ai.chanceToHealMinDamageMin, ai.chanceToHealMinDamageMax,
                                                    ai.chanceToHealMinDamageMult, level, "heal chance");
    auto& stomp = context.stompParameters;
    // The current value and its maximum start out equal, as with both dash cooldowns below.
    stomp.cooldownMax = stomp.cooldown =
        EvalParam(ai.stompCooldownStart, ai.stompCooldownEnd, ai.stompCooldownMult, level, "stomp cooldown");
    auto& dash = context.dashParameters;
    dash.maxInurgentCooldown = dash.dashInurgentCooldown =
        EvalParam(ai.dashInurgentCooldownStart, ai.dashInurgentCooldownEnd, ai.dashInurgentCooldownMult,
                  level, "dash inurgent cooldown");
    dash.maxUrgentCooldown = dash.dashUrgentCooldown =
        EvalParam(ai.dashUrgentCooldownStart, ai.dashUrgentCooldownEnd, ai.dashUrgentCooldownMult, level,
                  "dash urgent cooldown");
    AICommons::ReevalHealMinDamage(context);
    // Has to run before EvaluateUnstableParams, which overwrites the squared grenade radius that
    // the log takes the root of.
    OutputSettings(level);
}

void BotController::EvaluateUnstableParams() {
    BotContext& context = *botContext;
    // The spread is the full width, so half of it goes to each side: 0.4 allows an error from -0.2
    // to 0.2.
    float spread = _botSettings->noticeTimeSpread / 2;
    // Starts from the base value each time and stores the result in a field of its own. Adding to
    // the last result instead would let the error drift further with every draw.
    context.projectileNoticeTimeUpdated =
        context.projectileNoticeTime + Random::Game().Range(-spread, spread);
    spread = _botSettings->grenadeSpread / 2;
    auto& grenades = context.grenadesEscapeParameters;
    grenades.grenadeEstimationRadiusUpdated =
        grenades.grenadeEstimationRadius + Random::Game().Range(-spread, spread);
    // Replaces the square of the exact radius, so that both forms carry the same error.
    grenades.grenadeEstimationRadiusSqr =
        grenades.grenadeEstimationRadiusUpdated * grenades.grenadeEstimationRadiusUpdated;
    context.estimationModifier = AICommons::EstimationModifier(context);
}

// What developers see of it

void BotController::OutputSettings(int level) const {
    // Levels count from 0 in the code and from 1 in the log, hence the + 1.
    const BotContext& context = *botContext;
    Log::In("gameplay")
        .Info(
            "evaluated settings for level {0} walls distance {1} grenade radius {2} projectile time {3} "
            "shoot delay {4} charge mistake {5} jump chance {6} utli {7} shield {8} heal min damage {9}",
            level + 1, context.desiredDistanceFromDeathWall,
            std::sqrt(context.grenadesEscapeParameters.grenadeEstimationRadiusSqr),
            context.projectileNoticeTime, context.shootDelay, context.chargeWeaponError,
            context.jumpParameters.jumpToShootChance, context.canUseUltimate,
            context.shieldErrorData.activateByMistakeChance, context.willHealMinimalDamageChance);
}

bool BotController::showsThoughts() const {
    return m_debugWindow && m_debugWindow->isShown();
}

void BotController::ShowDebugOutput() const {
    const auto* messages = botContext->GetDebugOutput();
    // Leaves the old text in the window when there is nothing to show or nobody sees it, and saves
    // building the string in every frame.
    if (!messages || !showsThoughts()) return;
    constexpr std::string_view greys[] = {"#DDDDDD", "#CCCCCC"};
    std::string text;
    size_t number = 0;
    for (auto& [key, entry] : *messages) {
        std::string_view grey = greys[number++ % 2];
        // An alpha of 0 stands for no colour of its own; such a key takes the grey of its row. Any
        // other colour is made opaque. The greys alternate to keep neighbouring rows apart.
        std::string own = entry.color.a > 0 ? entry.color.WithAlpha(1).Text() : std::string(grey);
        text +=
            Format("<color={0}><b>{1}</color></b>: <color={2}>{3}</color>\n", own, key, grey, entry.message);
    }
    m_debugWindow->SetMessage(text);
}
