#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"

/// Starts the game's services one after the other: those behind need what those before them provide.
class ApplicationLoad : public Component {
public:
    /// Stands beside the services for as long as they live.
    class Started;

    bool loadRoutineDone = false;

    /// Whether all services run, also after this component has gone.
    static bool isGameStarted() { return m_isGameStarted; }

    void OnCreate() override { LoadRoutine(); }
    void OnFirstRun() override { FinishRoutine(); }

private:
    Routine LoadRoutine();
    Routine FinishRoutine();
    void StartServices();
    void RaiseConfigsEvents(bool isFirstStart);
    /// A second start in one run finds the services that live, and new ones end at once.
    template <class T>
    void Start(const char* name);

    const char* m_starting = "";
    static inline bool m_isGameStarted = false;
};
