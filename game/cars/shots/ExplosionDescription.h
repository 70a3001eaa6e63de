#pragma once

#include "engine/objects/Object.h"

class Car;
class CarPartWeapon;
class GrenadeExplosion;

/// A push away from the middle of an area effect.
struct ExplosionPushEffectDescription {
    /// "player" is the owner of the effect.
    struct AffectMask {
        bool playerProjectiles = false;
        bool playerGrenadesAndMines = true;
        bool opponentCar = true;
        bool opponentProjectiles = false;
        bool opponentGrenadesAndMines = true;
        bool arenaToys = true;

        static AffectMask defaultValues() { return {}; }

        static void Describe(auto& mask) {
            mask("playerProjectiles", &AffectMask::playerProjectiles);
            mask("playerGrenadesAndMines", &AffectMask::playerGrenadesAndMines);
            mask("opponentCar", &AffectMask::opponentCar);
            mask("opponentProjectiles", &AffectMask::opponentProjectiles);
            mask("opponentGrenadesAndMines", &AffectMask::opponentGrenadesAndMines);
            mask("arenaToys", &AffectMask::arenaToys);
        }
    };

    bool enabled = false;
    AffectMask affects = AffectMask::defaultValues();
    bool isContinuous = false;  // in every step instead of once
    float massInfluence = 0;
    float distanceInfluence = 1;
    float maxForce = 0;
    float additionalVerticalForce = 0;

    static ExplosionPushEffectDescription defaultValues() { return {}; }

    static void Describe(auto& push) {
        push("enabled", &ExplosionPushEffectDescription::enabled);
        push("affects", &ExplosionPushEffectDescription::affects);
        push("isContinuous", &ExplosionPushEffectDescription::isContinuous);
        push("massInfluence", &ExplosionPushEffectDescription::massInfluence);
        push("distanceInfluence", &ExplosionPushEffectDescription::distanceInfluence);
        push("maxForce", &ExplosionPushEffectDescription::maxForce);
        push("additionalVerticalForce", &ExplosionPushEffectDescription::additionalVerticalForce);
    }
};

/// What weapons and moves say of their area effect on their templates.
struct ExplosionSerializedDescription {
    struct DestroyableGround {
        float flatteringRatio = 0;  // 0 cuts a full crater, 1 none
        float radiusRatio = 0;      // of `range`; 0 leaves the ground alone

        static DestroyableGround defaultValues() { return {}; }

        static void Describe(auto& ground) {
            ground("flatteringRatio", &DestroyableGround::flatteringRatio);
            ground("radiusRatio", &DestroyableGround::radiusRatio);
        }
    };

    float range = 1;
    Vector2 pushForce;
    float damage = 0;
    float explosionMinimalDamagePercent = 0;
    float ultimateGain = 0;
    DestroyableGround destroyableGround = DestroyableGround::defaultValues();
    ExplosionPushEffectDescription pushEffect = ExplosionPushEffectDescription::defaultValues();

    static ExplosionSerializedDescription defaultValues() { return {}; }

    static void Describe(auto& explosion) {
        explosion("range", &ExplosionSerializedDescription::range);
        explosion("pushForce", &ExplosionSerializedDescription::pushForce);
        explosion("damage", &ExplosionSerializedDescription::damage);
        explosion("explosionMinimalDamagePercent",
                  &ExplosionSerializedDescription::explosionMinimalDamagePercent);
        explosion("ultimateGain", &ExplosionSerializedDescription::ultimateGain);
        explosion("destroyableGround", &ExplosionSerializedDescription::destroyableGround);
        explosion("pushEffect", &ExplosionSerializedDescription::pushEffect);
    }
};

/// One area effect to be spawned: a blast, a gas cloud, a healing field, a shield.
struct ExplosionDescription {
    Ref<GrenadeExplosion> explosionTemplate;
    Vector3 position;
    float rotation = 0;  // degrees
    float range = 0;     // radius of damage, push and crater
    Vector2 pushForce;
    int layer = 0;
    float damage = 0;  // of damage over time the whole sum
    float healingAmount = 0;
    float effectDuration = 0;  // 0 keeps the template's own
    bool isPersistent = false;
    float effectDurability = 0;
    float selfSlowdown = 0;
    bool rechargeOnlyWhenDisabled = false;
    float explosionMinimalDamagePercent = 0;  // kept at the edge of the range
    int playerId = 0;
    Ref<Object> parentTransform;  // the effect moves along with it
    Ref<Car> targetCar;           // the effect starts on it, not at `position`, and sticks to it
    float ultimateGain = 0;
    bool damageDone = false;  // the shot itself has hit already
    Ref<CarPartWeapon> parentWeapon;
    float rechargeDuration = 0;
    float loseChargeDuration = 0;
    float rechargeCooldownAfterDestroy = 0;
    ExplosionSerializedDescription::DestroyableGround destroyableGround;
    ExplosionPushEffectDescription pushEffect;

    /// Ready to be filled further. Without a parent the effect stands at the world's origin.
    static ExplosionDescription GetPrepared(GrenadeExplosion* explosionTemplate, int playerNumber,
                                            Object* parent = nullptr, bool isShield = false,
                                            bool spawnInCarCenter = false, bool attachToCar = false);
    /// Pushes either by the plain force or by the push effect, never by both.
    void SetSerializedDescription(const ExplosionSerializedDescription& description);
};
