#pragma once

#include "game/garage/screens/upgrade/MachineEvolveScreen.h"

/// Stands on an animated group of the evolution screen and passes the calls of its clips on.
class EvolveRelay : public Component {
public:
    void Init(MachineEvolveScreen& screen) { m_screen = &screen; }

protected:
    Ref<MachineEvolveScreen> m_screen;
};

class StarsGroupEvolve : public EvolveRelay {
public:
    void OnFinishShowing() { m_screen->OnStarsAppeared(); }
    void OnShowFx() { m_screen->OnShowFx(); }
    void OnStarsEvolve() { m_screen->OnStarsEvolve(); }

    static void Describe(auto& group) {
        group.Awaited("OnFinishShowing", &StarsGroupEvolve::OnFinishShowing);
        group.Awaited("OnShowFx", &StarsGroupEvolve::OnShowFx);
        group.Awaited("OnStarsEvolve", &StarsGroupEvolve::OnStarsEvolve);
    }
};

/// Nobody waits for a single star.
class StarEvolve : public EvolveRelay {
public:
    void OnAnimFinished() {}

    static void Describe(auto& star) { star("OnAnimFinished", &StarEvolve::OnAnimFinished); }
};

class UnlockGroupInfo : public EvolveRelay {
public:
    void OnAnimFinished() { m_screen->OnUnlockEnded(); }

    static void Describe(auto& group) { group.Awaited("OnAnimFinished", &UnlockGroupInfo::OnAnimFinished); }
};
