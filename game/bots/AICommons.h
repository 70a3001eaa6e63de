#pragma once

#include "engine/base/Vector.h"

class BotContext;
class Car;
class CarPartWeapon;
class Object;

/// What all of a bot's actions judge alike: where the cars will be, what to take a chance on, and how to ask
/// for a dash.
class AICommons {
public:
    // Places a moment ahead; the height stays as it is
    static Vector2 PredictedOpponentPosition(const BotContext& context);
    static Vector2 PredictedSelfPosition(const BotContext& context);

    // Along the x axis, positive to the right
    static float SignedDistanceToOpponent(const BotContext& context);
    static float SignedDistanceToNearestDeathWall(const BotContext& context);
    /// From an object to the nearer of the arena's two side walls as they are seen.
    static float DistanceToClosestWallSquared(const BotContext& context, const Object& target);
    static float DistanceToClosestWallSquared(const BotContext& context, Vector2 point);

    /// Whether the car could fire the weapon from the top of a jump.
    static bool WeaponIsEligibleForJump(const CarPartWeapon& weapon, const Car* car);

    // Chances
    static bool WillJumpToShoot(const BotContext& context);
    static bool ChanceToAttackDuringOpponentSyphon();
    static void ReevalHealMinDamage(BotContext& context);
    static float EstimationModifier(const BotContext& context);

    // Shields
    static bool NeedShield(const BotContext& context);
    /// While a mistaken shield is still to come, nobody counts on it.
    static bool IgnoresShieldActivation(const BotContext& context);
    /// The car is protected, or can be at once.
    static bool HasUsableShield(const BotContext& context);
    /// Once a frame.
    static void ProcessActivationError(BotContext& context);

    /// Asks for a dash, unless the last one of this kind was a moment ago.
    static void Dash(BotContext& context, bool urgent, int direction);
    /// Asks for a jump on the spot.
    static void Jump(BotContext& context);
};
