#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/terms/TutorialStage.h"

class TutorialElement;
struct MatchEnded;
struct TutorialRequest;

/// Shows one lesson for each fight: the first that fits and is new, or else any that fits. The player closes
/// it. A fight waits for nobody, so there it also goes by itself, once it was done or after some seconds.
/// Ready ones are the templates "lessons/in-fight" and "lessons/before-fight".
class TutorialController : public Component {
public:
    /// Does nothing while a lesson is up.
    void StartTutorial();
    bool IsTutorialActive() const { return m_currentTutorial; }
    static bool isTutorialCompleted(TutorialStage stage);
    void OnTutorialClose();

    void OnEnable() override;

    static void Describe(auto& controller) {
        controller("m_competitiveMode", &TutorialController::m_competitiveMode);
        controller.Needed("tutorials", &TutorialController::tutorials);
        controller.Needed("closeAreaPrefab", &TutorialController::closeAreaPrefab);
    }

private:
    void OnTutorialRequest(const TutorialRequest&);
    /// None when nothing fits.
    const TutorialElement* ChooseTutorial() const;
    void ShowTutorial(const TutorialElement& element);
    Routine AddCloseArea(Ref<Object> overlay, float delay);
    Routine CloseInTime(Ref<Object> overlay, Ref<const TutorialElement> lesson);
    void OnMatchEnded(const MatchEnded&);
    /// Gives its overlay.
    Object* ForgetTutorial();
    Routine TakeAway(Ref<Object> overlay);
    static void CompleteTutorial(TutorialStage stage);

    bool m_competitiveMode = false;               // teaches when it is switched on, and leads into the fight
    std::vector<Ref<TutorialElement>> tutorials;  // the most urgent first
    Ref<Object> closeAreaPrefab;
    Ref<Object> m_currentTutorial;
    Ref<Object> m_closeArea;
    TutorialStage m_currentTutorialStage = TutorialStage::None;
};
