/*
 * Writes the texts of three lessons into their labels, once, when each lesson is created. The
 * overloads of Show choose by argument: a localization key is looked up, while a number is
 * formatted as a gain.
 */
#include "game/garage/screens/lessons/LessonTexts.h"

#include "engine/base/Format.h"
#include "engine/objects/Known.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/core/localization/Localization.h"
#include "game/core/localization/LocalizationAlias.h"

static const Known<TutorialEvolutions> knownEvolutions("TutorialEvolutions");
static const Known<TutorialKeys> knownKeys("TutorialKeys");
static const Known<TutorialLeagues> knownLeagues("TutorialLeagues");

// A missing label is skipped, so one class can serve layouts that lack some of the titles.
static void Show(Label* label, const LocalizationKey& key) {
    if (label) label->text(Localization::GetText(key));
}

// A setting of 3 reads "+3".
static void Show(Label* label, int keys) {
    if (label) label->text(Format("+{0}", keys));
}

void TutorialEvolutions::OnCreate() {
    Show(m_title, LocalizationAlias::TUTORIAL_EVOLVE_MESSAGE);
    Show(m_gadgetTitle, LocalizationAlias::GADGET);
    Show(m_ultimateTitle, LocalizationAlias::CAR_UPGRADE_ULTIMATE_TITLE);
    Show(m_dashTitle, LocalizationAlias::DASH);
}

void TutorialKeys::OnCreate() {
    Show(m_winKeys, Config::Settings()->keysWin);
    Show(m_quickKeys, Config::Settings()->keysQuickWin);
    Show(m_flawlessKeys, Config::Settings()->keysFlawless);
}

void TutorialLeagues::OnCreate() {
    Show(m_title, LocalizationAlias::TUTORIAL_LEAGUES_MESSAGE);
}
