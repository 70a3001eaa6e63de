/*
 * Shows one named value and, after an upgrade that changed it, lets a second label count from the
 * old value to the new one while the line flashes. Each call remembers its value and count for the
 * next comparison.
 */
#include "game/garage/screens/upgrade/CarSettingLine.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

static const Known<CarSettingLine> known("CarSettingLine");

namespace {

std::string ValueText(float value, int count, CarsStatsHelper::WeaponStat valueType) {
    if (value == 0) return "";
    // A value of 12.5 with a count of 3 reads 12.5x3 with a smaller x; a duration has no s in this
    // form.
    if (count >= 2) return Format("{0:0.##}<size=60%>x</size>{1}", value, count);
    return Format("{0:0.##}{1}", value,
                  valueType == CarsStatsHelper::WeaponStat::Duration ? " <size=60%>s</size>" : "");
}

}  // namespace

void CarSettingLine::Set(int, std::string_view name, float value, int count,
                         CarsStatsHelper::WeaponStat valueType, bool isUpgrade, Ref<Sprite> icon) {
    m_name->text(name);
    m_value->text(ValueText(value, count, valueType));
    m_nextValue->text(m_value->text());
    if (m_iconVisual) m_iconVisual->sprite(icon);
    // A count still running from an earlier call would write its old numbers over the new text.
    m_counting.Stop();
    const float valueBefore = std::exchange(m_previousValue, value).value_or(value);
    const int countBefore = std::exchange(m_previousCount, count).value_or(count);
    if (!isUpgrade || (valueBefore == value && countBefore == count)) return;
    Upgrade();
    m_counting = CountUp(valueBefore, value, count, valueType);
}

Routine CarSettingLine::CountUp(float from, float to, int count, CarsStatsHelper::WeaponStat valueType) {
    constexpr float seconds = 0.5f;
    for (float time = 0; time < seconds; time += Clock::frameTime()) {
        co_await NextFrame();
        // Rounded to whole numbers while it runs; the exact text, such as 12.5, follows after the
        // loop.
        m_nextValue->text(ValueText(std::round(Lerp(from, to, time / seconds)), count, valueType));
    }
    m_nextValue->text(m_value->text());
}

void CarSettingLine::Upgrade() {
    m_animator->SetTrigger("Upgraded");
}
