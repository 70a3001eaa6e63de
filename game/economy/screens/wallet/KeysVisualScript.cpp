/*
 * Shows the free key slots against their cap, and the minutes until the next one, checked once a
 * second.
 */
#include "game/economy/screens/wallet/KeysVisualScript.h"

#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/network/ServerTime.h"
#include "game/player/Player.h"

static const Known<KeysVisualScript> known("KeysVisualScript");

void KeysVisualScript::OnEnable() {
    m_text = Get<Label>();
    // Makes the next update write the timer text again, whatever it showed before.
    m_shownMinutes = -1;
    UpdateValues();
}

Routine KeysVisualScript::UpdateRoutine() {
    for (;;) {
        UpdateValues();
        co_await Seconds(1);
    }
}

void KeysVisualScript::UpdateValues() {
    // Has to come before the timestamp is read below, as it credits slots that are due and moves
    // that timestamp.
    const int slots = CurrencyManager::GetRegularKeySlots();
    const int cap = Config::Settings()->regularKeysCap;
    if (m_text && (slots != m_shownSlots || cap != m_shownCap)) m_text->text(Format("{0}/{1}", slots, cap));
    m_shownSlots = slots;
    m_shownCap = cap;
    if (!m_timerText) return;

    const int64_t rate = Config::Settings()->regularKeysRegenerationRate;
    // A rate above 0 also keeps the remainder below from dividing by zero.
    const bool isRefilling = slots < cap && rate > 0;
    m_timerText->object().active(isRefilling);
    if (!isRefilling) return;
    const int64_t elapsed = (ServerTime::GetTimestamp() - Player::progress().regularKeysTimestamp) / 1000;
    // Rounded up to whole minutes: at a rate of 600 with 130 seconds gone, 470 are left, and 529 /
    // 60 gives 8. The result is at least 1.
    const int64_t minutes = (rate - elapsed % rate + 59) / 60;
    if (std::exchange(m_shownMinutes, minutes) != minutes)
        m_timerText->text(Format(Localization::GetText(LocalizationAlias::MORE_KEYS_IN), 1, minutes));
}
