#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/terms/Currency.h"

class CurrencyVisualSettings;
class PhysicalBonus;
class PhysicalBonusSettings;
class Sprite;

/// Shows what a won fight brings: icons burst out of the beaten car and fly into the winner's. Icons are
/// added first and then launched together.
class PhysicalBonusController : public Component {
public:
    struct PreparedSprite {
        Ref<Sprite> sprite;
        int tag = 0;    // whatever its launcher wants to know it by
        int index = 0;  // among those that were added with it
    };
    using Arrival = std::function<void(const PreparedSprite& icon)>;

    void AddHealth(int count, int tag);
    void AddCurrency(Currency currency, int count, int tag);
    void AddIcons(Sprite* sprite, int count, int tag);

    /// The icons lie below `parent`, which may end before they arrive. `callback` hears of each that does.
    void LaunchPreparedIcons(Object* source, Object* target, Object* parent, Arrival callback);

    static void Describe(auto& controller) {
        controller("m_currencyVisualSettings", &PhysicalBonusController::m_currencyVisualSettings);
        controller("m_healthIcon", &PhysicalBonusController::m_healthIcon);
        controller("m_bonusTemplate", &PhysicalBonusController::m_bonusTemplate);
        controller("m_bonusSettings", &PhysicalBonusController::m_bonusSettings);
    }

private:
    /// All icons share the callback with whatever it remembers.
    Routine LaunchRoutine(Ref<Object> source, Ref<Object> target, Ref<Object> parent,
                          std::shared_ptr<Arrival> callback);
    std::vector<PreparedSprite> TakeShuffled();
    PhysicalBonus& MakeIcon(const PreparedSprite& icon, Vector2 source, Object& parent,
                            const std::shared_ptr<Arrival>& callback);

    Ref<CurrencyVisualSettings> m_currencyVisualSettings;
    Ref<Sprite> m_healthIcon;
    Ref<PhysicalBonus> m_bonusTemplate;
    Ref<PhysicalBonusSettings> m_bonusSettings;
    std::vector<PreparedSprite> m_spritesToLaunching;
};
