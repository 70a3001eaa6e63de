/*
 * Claims a waiting level-up and opens the main menu, which is handed a function that tells of it.
 * The text is put together in OnPlayerLevelChanged, which the synchronisation triggers through the
 * event, so the listener must be added before it.
 */
#include "game/leagues/screens/results/LevelUpNotice.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/core/audio/AudioController.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/cars/CarEvents.h"
#include "game/garage/levels/PlayerLevels.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<LevelUpNotice> known("LevelUpNotice");

void LevelUpNotice::OnFirstRun() {
    EventManager::AddListener(this, &LevelUpNotice::OnPlayerLevelChanged);
    if (PlayerLevels::isLevelUpAvailable()) PlayerLevels::SynchronizeExperienceWithLevelUp();
    // From here a level change is no longer caught. If none came, m_tell is handed on empty.
    EventManager::RemoveListener(this, &LevelUpNotice::OnPlayerLevelChanged);
    ScenesManager::OpenMainMenu(m_tell);
}

void LevelUpNotice::OnPlayerLevelChanged(const PlayerLevelChanged& change) {
    std::string text = change.combinedReward.GetTextRepresentation("    ", true, true, false);
    // Puts a line break before each entry except the first, so the text never starts with an empty
    // line.
    auto add = [&text](std::string line) { text += (text.empty() ? "" : "\n") + std::move(line); };
    for (const std::string& entry : change.combinedReward.cars())
        add(Format(Localization::GetText(LocalizationAlias::MACHINE_EVOLVE_UNLOCKED),
                   CarHelper::GetCarName(CarHelper::GetCarSettingsInfo(entry).id)));
    if (!change.combinedReward.gachas().empty()) add(Localization::GetText(LocalizationKey("level-up-box")));

    TextPopupContent content;
    // Levels are counted from 0: a new level of 4 is announced as 5.
    content.title(Format(Localization::GetText(LocalizationKey("level-up-title")), change.newLevel + 1));
    content.text("<size=170%>" + text + "</size>");
    content.singleButtonId(LocalizationAlias::OK);
    // The function owns its content, so it does not depend on this component when it runs in the
    // menu. A second level change would replace the first.
    m_tell = [content = std::move(content)] {
        AudioController::Play(AudioIds::LevelUp);
        PopupsManager::ShowTextPopup(content).Forget();
    };
}
