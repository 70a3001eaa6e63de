/*
 * Sends single shots, grenades and beams at a bot and compares its answer with the expected one:
 * drive, jump or ask for a shield. Use subscribes the danger tracker and plants one escape action,
 * then To fires a shot, lets the bot think once and gathers what the action left in the context.
 * The plans hold no action that carries out a jump or raises a shield, so it is the wish that is
 * tested. Between shots To clears these wishes and plants the plan again, which makes the cases
 * independent of each other.
 */
#include <gmock/gmock.h>

#include "engine/objects/Asset.h"
#include "game/bots/AICommons.h"
#include "game/cars/shots/WeaponProjectile.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "tests/game/bots/SparringTest.h"

class EscapeTest : public SparringTest {
protected:
    struct Reaction {
        float drive = 0;
        bool jumps = false;
        bool wantsShield = false;
        bool operator==(const Reaction&) const = default;
        // Lets a failed comparison say in words what the bot did.
        friend std::ostream& operator<<(std::ostream& out, const Reaction& own) {
            return out << "drives " << own.drive << (own.jumps ? ", jumps" : "")
                       << (own.wantsShield ? ", wants a shield" : "");
        }
    };

    /// What the bot does about one shot; the shot starts relative to the bot.
    Reaction To(const char* shot, Vector2 place, Vector2 velocity, float life = 5) {
        // Left over from the case before, these would pass for a reaction to this shot.
        own->movementDirection(0);
        context->jumpParameters = {};
        WeaponProjectile& projectile = Fire(shot, own->position().flat() + place, velocity, life);
        Think();
        // The shot is removed at once, so that the next case has only its own shot to react to.
        projectile.DestroyProjectile(false, {});
        auto& shields = context->shieldParameters;
        Reaction reaction = {own->movementDirection(), context->jumpParameters.shouldContinueJumping,
                             AICommons::NeedShield(*context)};
        shields.needShieldsAgainstBullets = shields.needShieldsAgainstGrenades = false;
        Plant(m_plan);  // no lock stays
        return reaction;
    }
    void Use(const char* plan) {
        dangers->Subscribe();
        Plant(m_plan = plan);
    }

private:
    const char* m_plan = nullptr;
};

TEST_F(EscapeTest, DodgesStraightShotsThatItCouldHaveSeen) {
    Use("\"EscapeProjectilesAction\"");
    const Reaction none, jump = {0, true}, left = {-1}, right = {1};
    // The shot needs 15 / 50 = 0.3 seconds, within the notice time of 0.45 that the fixture sets.
    // From 40 away it needs 0.8 seconds and from 3 away only 0.06.
    EXPECT_EQ(To("bullet", {15, 0}, {-50, 0}), jump) << "level, at its height";
    EXPECT_EQ(To("bullet", {40, 0}, {-50, 0}), none) << "too far to be noticed";
    EXPECT_EQ(To("bullet", {3, 0}, {-50, 0}), none) << "too late";
    EXPECT_EQ(To("bullet", {15, 0}, {50, 0}), none) << "flies away";
    EXPECT_EQ(To("bullet", {15, 12}, {-50, 0}), none) << "passes high above";
    // After 0.1 seconds it has flown 5 of the 15.
    EXPECT_EQ(To("bullet", {15, 0}, {-50, 0}, 0.1f), none) << "ends before";
    // It comes down 2 to the right of the bot, so left is the way out.
    EXPECT_EQ(To("bullet", {2, 15}, {0, -50}), left) << "falls beside it";
    EXPECT_EQ(To("bullet", {-2, 15}, {0, -50}), right);
    context->projectileNoticeTimeUpdated = 1;
    // The 0.8 seconds of this flight now lie within the notice time of 1.
    EXPECT_EQ(To("bullet", {40, 0}, {-50, 0}), jump) << "a better bot sees it earlier";
    context->shieldParameters.canEnableShield = true;
    // With a shield at hand it asks for that and neither drives nor jumps.
    EXPECT_EQ(To("bullet", {15, 0}, {-50, 0}), (Reaction{0, false, true}));
}

TEST_F(EscapeTest, LeavesThePlaceWhereAShellWillLand) {
    // The fall of 0.8 seconds is longer than the notice time of 0.45, so arcs get a ratio of 2
    // here. With 0.3 further down, even twice the time is too short.
    Use(R"({ "type": "EscapeProjectilesAction", "m_arcNoticeRatio": 2 })");
    // From 4 above it, they come down to the car's height after 0.8 seconds, 16 further on.
    const Vector2 lob = {-20, 7};
    // Starting 18 to the right and flying 16 to the left, it lands 2 to the right of the bot. From
    // 14 it lands 2 to the left, and from 32 it ends 16 short.
    EXPECT_EQ(To("gumball", {18, 4}, lob).drive, -1) << "lands before it";
    EXPECT_EQ(To("gumball", {14, 4}, lob).drive, 1) << "lands behind it";
    EXPECT_EQ(To("gumball", {32, 4}, lob), Reaction{}) << "falls short";
    context->projectileNoticeTimeUpdated = 0.3f;
    EXPECT_EQ(To("gumball", {18, 4}, lob), Reaction{}) << "a worse bot has not seen it yet";
}

TEST_F(EscapeTest, KeepsAwayFromGrenadesAndJumpsOverThoseThatRush) {
    Use("\"EscapeGrenadesAction\"");
    // 6 is within the escape radius of 10, whose square the fixture sets. 15 lies outside it but
    // within the estimation radius of 20, so there it depends on how the grenade moves.
    EXPECT_EQ(To("grenade", {6, 0}, {}), Reaction{-1}) << "lies close";
    EXPECT_EQ(To("grenade", {-6, 0}, {}), Reaction{1});
    EXPECT_EQ(To("grenade", {15, 0}, {}), Reaction{}) << "lies farther away";
    EXPECT_EQ(To("grenade", {15, 0}, {4, 0}), Reaction{-0.5f}) << "rolls about";
    EXPECT_EQ(To("grenade", {6, 0}, {-20, 0}), Reaction{1}) << "rushes to it: towards it and over it";
    context->shieldParameters.canEnableShield = true;
    EXPECT_EQ(To("grenade", {6, 0}, {}), (Reaction{0, false, true}));
}

TEST_F(EscapeTest, JumpsOverBeamsThatPassNearIt) {
    Use("\"EscapeLaserAction\"");
    // Puts a beam at the opponent's place, at a height measured from the bot, and tells whether
    // the bot wants to jump.
    auto jumpsOver = [&](float height, float angle) {
        auto& beam = Create<WeaponProjectile>("Beam");
        beam.enabled(false);  // it would end at once
        beam.playerNumber(opponent->playerNumber());
        beam.object().Place({opponent->position().x, own->position().y + height}, angle);
        EventManager::Raise(LaserRayStarted(&beam, opponent->playerNumber()));
        context->jumpParameters = {};
        // A fresh plan for each beam, so that the answer to the last one doesn't linger.
        Plant("\"EscapeLaserAction\"");
        Think();
        EventManager::Raise(LaserRayEnded(&beam));
        return context->jumpParameters.shouldContinueJumping;
    };
    EXPECT_TRUE(jumpsOver(0, 0)) << "level";
    EXPECT_TRUE(jumpsOver(5, 170));
    EXPECT_FALSE(jumpsOver(20, 0));
    // An upright beam at the opponent is 30 away from the bot.
    EXPECT_FALSE(jumpsOver(0, 90));
}

TEST_F(EscapeTest, EveryShotFallsAsBotsReckon) {
    for (const std::string& name : Content::Names("templates/weapons")) {
        auto* weapon = Load<Object>("weapons/" + name)->Get<CarPartWeapon>();
        // Bots reckon with the drop noted on the weapon while the shot falls by its own gravity
        // scale, so a template that changes one has to change the other. Weapons without a
        // projectile are passed over.
        if (weapon && weapon->projectileTemplate)
            EXPECT_EQ(weapon->projectileTemplate->_gravityScale, weapon->_weaponDrop) << name;
    }
}
