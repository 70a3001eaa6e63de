/*
 * Runs a lesson from choice to removal. A request or competitive mode leads to StartTutorial,
 * which picks a lesson and shows a copy of it; two routines then add the close area and, outside
 * competitive mode, close the lesson in time. Both routines compare their overlay with
 * m_currentTutorial after waiting, so one left over from an earlier lesson cannot touch a newer
 * one. Closing records the stage, forgets the lesson and either opens the game or fades the
 * overlay out.
 */
#include "game/garage/screens/lessons/TutorialController.h"

#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/objects/Known.h"
#include "engine/outside/SecondAnalytics.h"
#include "engine/ui/Button.h"
#include "game/arena/ArenaController.h"
#include "game/arena/MatchEvents.h"
#include "game/core/EventManager.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/garage/screens/lessons/TutorialElement.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/ui/animation/FadeOut.h"

static const Known<TutorialController> known("TutorialController");

void TutorialController::OnEnable() {
    Listen(this, &TutorialController::OnTutorialRequest);
    Listen(this, &TutorialController::OnMatchEnded);
    if (m_competitiveMode) StartTutorial();
}

void TutorialController::OnTutorialRequest(const TutorialRequest&) {
    // Lessons are about the garage's machine, which is in no fight between two bots or two people.
    constexpr auto person = ArenaController::ControlType::Player;
    auto* arena = ArenaController::instance();
    // In an arena, side 1 must be a person and side 2 must not be. With no arena the request goes
    // on.
    if (arena && (arena->GetControlType(1) != person || arena->GetControlType(2) == person)) return;
    // The menu may still be there when the fight that it has opened is set up.
    if (arena && m_competitiveMode) return;
    StartTutorial();
}

void TutorialController::StartTutorial() {
    if (m_currentTutorialStage != TutorialStage::None) return;
    if (const TutorialElement* lesson = ChooseTutorial())
        ShowTutorial(*lesson);
    else if (m_competitiveMode)
        ScenesManager::OpenGame();
}

const TutorialElement* TutorialController::ChooseTutorial() const {
    // Made once for the whole search, and gone again on every return.
    TutorialElement::Specimen selected;
    std::vector<const TutorialElement*> fallback;
    for (const TutorialElement* lesson : tutorials) {
        if (!lesson->CanStart(selected)) continue;
        // The first new lesson wins by list order. If A is completed and B and C are new, B is
        // taken; if all that fit are completed, one is drawn at random.
        if (!isTutorialCompleted(lesson->step)) return lesson;
        fallback.push_back(lesson);
    }
    if (fallback.empty()) return nullptr;
    return Random::Looks().Among(fallback);
}

bool TutorialController::isTutorialCompleted(TutorialStage stage) {
    return Player::progress().getTutorialState(stage) == 1;
}

void TutorialController::ShowTutorial(const TutorialElement& element) {
    // Set before the routines start, since they take a lesson that is not the current one for
    // closed.
    m_currentTutorial = &Copy(*element.element, &object());
    m_currentTutorialStage = element.step;
    AddCloseArea(m_currentTutorial, 1);
    if (!m_competitiveMode) CloseInTime(m_currentTutorial, &element);
}

Routine TutorialController::AddCloseArea(Ref<Object> overlay, float delay) {
    co_await RealSeconds(delay);
    // The lesson may have been closed or replaced during the delay.
    if (!overlay || overlay != m_currentTutorial) co_return;
    m_closeArea = &Copy(*closeAreaPrefab, overlay);
    if (auto* button = m_closeArea->Get<Button>())
        button->click.Add(this, &TutorialController::OnTutorialClose);
}

Routine TutorialController::CloseInTime(Ref<Object> overlay, Ref<const TutorialElement> lesson) {
    constexpr double enoughToRead = 7;  // most of it before the fight begins
    double end = Clock::realTime() + enoughToRead;
    co_await Until([overlay, lesson, end] {
        auto* arena = ArenaController::instance();
        Car* car = arena ? arena->GetOwnCar(1) : nullptr;
        return !overlay || Clock::realTime() >= end || (car && lesson->WasDoneBy(*car));
    });
    // Running out of time goes the same way as a click, so the stage counts as completed then too.
    if (overlay && overlay == m_currentTutorial) OnTutorialClose();
}

void TutorialController::OnTutorialClose() {
    if (!m_currentTutorial) return;
    // Must come before ForgetTutorial, which resets the stage to None.
    CompleteTutorial(m_currentTutorialStage);
    Object* overlay = ForgetTutorial();
    if (m_competitiveMode)
        ScenesManager::OpenGame();
    else
        TakeAway(overlay);
}

/// The result needs the room. A lesson that was still up comes again with the next fight.
void TutorialController::OnMatchEnded(const MatchEnded&) {
    // Skips CompleteTutorial, so the stage keeps the state it had.
    if (m_currentTutorial && !m_competitiveMode) TakeAway(ForgetTutorial());
}

Object* TutorialController::ForgetTutorial() {
    m_currentTutorialStage = TutorialStage::None;
    return std::exchange(m_currentTutorial, nullptr);
}

Routine TutorialController::TakeAway(Ref<Object> overlay) {
    // Goes first, so the overlay cannot be clicked closed while it fades.
    Destroy(m_closeArea);
    co_await FadeOut(overlay, 0.8f);
    Destroy(overlay);
}

void TutorialController::CompleteTutorial(TutorialStage stage) {
    constexpr const char* event = "TUTORIAL_STEP_COMPLETED";
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, event, {}, ETrackingEndpoint::ADJUST);
    std::string name = Format("{0}_{1}", static_cast<int>(stage), EnumName(stage));
    SecondAnalytics::Own().LogEvent(event, {{"stage", name}});
    // The same 1 that isTutorialCompleted looks for. A completed lesson shown again comes through
    // here again, events included.
    Player::progress().setTutorialState(stage, 1);
}
