/*
 * Queues icons, then bursts them out of one object and flies them to another. The Add calls fill
 * the queue. A launch waits, takes the whole queue, makes a copy of the template for each icon,
 * lets them fall and sends them off. The objects are held by Ref and tested again after a wait,
 * since they may end meanwhile. The limits of the settings are kept here too.
 */
#include "game/cars/effects/PhysicalBonusController.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/objects/Known.h"
#include "game/cars/effects/PhysicalBonus.h"
#include "game/cars/effects/PhysicalBonusSettings.h"
#include "game/economy/wallet/CurrencyVisualSettings.h"

static const Known<PhysicalBonusController> known("PhysicalBonusController");
static const KnownAsset<PhysicalBonusSettings> knownSettings("PhysicalBonusSettings");

void PhysicalBonusSettings::OnAuthored() {
    for (float* value : {&m_launchingDuration, &m_dropDownDuration, &m_collectingDuration, &m_launchingRadius,
                         &m_minVelocity})
        *value = std::max(0.0f, *value);
    // Comes after the loop, since it needs the raised minimum: -3 and -1 become 0 and 0.
    m_maxVelocity = std::max(m_minVelocity, m_maxVelocity);
}

void PhysicalBonusController::AddHealth(int count, int tag) {
    AddIcons(m_healthIcon, count, tag);
}

void PhysicalBonusController::AddCurrency(Currency currency, int count, int tag) {
    AddIcons(m_currencyVisualSettings->GetSprite(currency), count, tag);
}

void PhysicalBonusController::AddIcons(Sprite* sprite, int count, int tag) {
    // A missing sprite or a count of 0 adds nothing. The index starts anew with each call, so
    // adding 3 and then 2 gives 0, 1, 2, 0, 1.
    for (int i = 0; sprite && i < count; ++i) m_spritesToLaunching.push_back({sprite, tag, i});
}

void PhysicalBonusController::LaunchPreparedIcons(Object* source, Object* target, Object* parent,
                                                  Arrival callback) {
    LaunchRoutine(source, target, parent, std::make_shared<Arrival>(std::move(callback)));
}

Routine PhysicalBonusController::LaunchRoutine(Ref<Object> source, Ref<Object> target, Ref<Object> parent,
                                               std::shared_ptr<Arrival> callback) {
    // Without a parent the queue stays untouched for a later launch.
    if (!parent || m_spritesToLaunching.empty()) co_return;
    co_await Seconds(m_bonusSettings->launchingDuration());
    // Taken after the wait, so icons added during it still join in. Another launch begun in that
    // time finds the queue empty.
    std::vector<PreparedSprite> icons = TakeShuffled();
    // The icons have left the queue by now, so they are dropped and the callback isn't called.
    if (!parent || !source) co_return;
    std::vector<Ref<PhysicalBonus>> bonuses;
    for (const PreparedSprite& icon : icons)
        bonuses.push_back(&MakeIcon(icon, source->position().flat(), *parent, callback));

    co_await Seconds(m_bonusSettings->dropDownDuration());
    // Without a target no icon takes off, so no arrival is reported.
    if (!target) co_return;
    for (auto& bonus : bonuses)
        if (bonus)
            bonus->StartFlying(target->position().flat(), m_bonusSettings->collectingDuration(),
                               m_bonusSettings->flyingCurve());
}

std::vector<PhysicalBonusController::PreparedSprite> PhysicalBonusController::TakeShuffled() {
    std::vector<PreparedSprite> icons = std::exchange(m_spritesToLaunching, {});
    // Swaps the last open place with a random one up to it, then moves down. This needs Range to
    // leave out its upper end: for i = 3 the index may be 0, 1 or 2.
    for (size_t i = icons.size(); i > 1; --i)
        std::swap(icons[i - 1], icons[static_cast<size_t>(Random::Looks().Range(0, static_cast<int>(i)))]);
    return icons;
}

PhysicalBonus& PhysicalBonusController::MakeIcon(const PreparedSprite& icon, Vector2 source, Object& parent,
                                                 const std::shared_ptr<Arrival>& callback) {
    PhysicalBonus& bonus = Copy(*m_bonusTemplate, &parent);
    Random& random = Random::Looks();
    bonus.object().position(source + random.InDisc() * m_bonusSettings->launchingRadius());
    float speed = random.Range(m_bonusSettings->minVelocity(), m_bonusSettings->maxVelocity());
    Vector2 velocity = Vector2::FromAngle(random.Range(0.0f, 360.0f)) * speed;
    // Throws that would go down are mirrored upwards at the same speed: (3, -4) becomes (3, 4).
    velocity.y = std::abs(velocity.y);
    auto arrived = [callback, icon] {
        // Calling an empty function would throw, so a launch without a callback is allowed.
        if (*callback) (*callback)(icon);
    };
    // The scale comes last, so the speed limits hold before it and the final speed may differ.
    bonus.Init(icon.sprite, arrived, velocity * m_bonusSettings->velocityScale());
    return bonus;
}
