/*
 * Ties explosions to the cutting of a spline outline. OnFirstRun builds the curves from the
 * segments marked in m_destroyableRanges. An explosion is scaled to the ground's own coordinates
 * and cut at once, while the collider and the onChange listeners follow in OnFrame, so several
 * blasts between two frames share one rebuild.
 */
#include "game/arena/ground/DestroyableGround.h"

#include "engine/base/Log.h"
#include "engine/objects/Known.h"
#include "game/arena/ground/DestroyableCurves.h"
#include "game/cars/effects/GameplayVFXManager.h"
#include "game/cars/shots/ExplosionEvents.h"
#include "game/cars/shots/GrenadeExplosion.h"

static const Known<DestroyableGround> known("DestroyableGround");
static const KnownAsset<DestroyableGroundSettings> knownSettings("DestroyableGroundSettings");

void DestroyableGroundSettings::OnAuthored() {
    // A negative depth would put the floor of a crater above the first height.
    m_maxDepth = std::max(0.0f, m_maxDepth);
    m_pointsPerUnit = std::max(0.0f, m_pointsPerUnit);
    m_burntSpriteIndex = std::max(0, m_burntSpriteIndex);
}

// Defined here, where DestroyableCurves is complete, as the unique_ptr must be able to delete it.
DestroyableGround::DestroyableGround() = default;
DestroyableGround::~DestroyableGround() = default;

SplineShape* DestroyableGround::controller() {
    if (!m_shapeController) m_shapeController = Get<SplineShape>();
    return m_shapeController;
}

void DestroyableGround::OnEnable() {
    Listen(this, &DestroyableGround::OnExplosion);
}

void DestroyableGround::OnFirstRun() {
    if (!controller() || !m_settings) {
        Log::Error("{0} lacks a spline or its settings and can't be cut", object().path());
        // Without curves RemoveGround and OnFrame do nothing, so the ground stays whole.
        return;
    }
    m_curves = std::make_unique<DestroyableCurves>(*controller(), *m_settings, DestroyableSegments());
}

std::vector<bool> DestroyableGround::DestroyableSegments() {
    int count = controller()->pointCount();
    std::vector<bool> segments(static_cast<size_t>(count));
    for (auto [start, end] : m_destroyableRanges) {
        if (start < 0 || start >= count || end < 0 || end > count) {
            Log::Error("{0}: segments {1} to {2} lie outside its {3} points", object().path(), start, end,
                       count);
            continue;
        }
        // Of 10 points, the range 7 to 2 has 2 - 7 + 10 = 5 segments: 7, 8, 9, 0 and 1. Equal ends
        // mark the whole outline.
        int length = end > start ? end - start : end - start + count;
        for (int i = 0; i < length; ++i) segments[static_cast<size_t>((start + i) % count)] = true;
    }
    return segments;
}

void DestroyableGround::OnExplosion(const ExplosionExploded& event) {
    const ExplosionDescription& description = event.explosion->description();
    float radius = description.range * description.destroyableGround.radiusRatio;
    // At a ratio of 1 the crater would have no depth below the blast's centre.
    if (radius <= 0 || description.destroyableGround.flatteringRatio >= 1) return;
    RemoveGround(event.explosion->object().position().flat(), radius,
                 description.destroyableGround.flatteringRatio);
}

void DestroyableGround::RemoveGround(Vector2 worldPosition, float worldRadius, float flatteringRatio) {
    if (!m_curves) return;
    Matrix toLocal = object().toWorld().Inverse();
    // Measured along the x axis: in a ground scaled to twice its size, a world radius of 3 becomes
    // 1.5.
    float radius = toLocal.Vector({worldRadius, 0}).Length();
    if (m_curves->RemoveVolume(toLocal.Point(worldPosition), radius, flatteringRatio))
        EventManager::Raise(SpawnVFX(GameplayVFXManager::vfxType::GroundDestruction, Vector3(worldPosition)));
}

void DestroyableGround::OnFrame() {
    if (m_curves && m_curves->ApplyChanges()) m_onChange();
}
