#pragma once

#include "engine/objects/Component.h"

class Label;

/// Tells how long a frame takes.
class FPSDisplay : public Component {
public:
    Ref<Label> fpsText;
    float deltaTime = 0;  // smoothed

    void OnFrame() override;

    static void Describe(auto& display) { display("fpsText", &FPSDisplay::fpsText); }
};

/// Tells how far apart the two machines are.
class DistanceScript : public Component {
public:
    Ref<Label> distanceText;
    Ref<Object> obj1;
    Ref<Object> obj2;

    void OnFrame() override;

    static void Describe(auto& script) { script("distanceText", &DistanceScript::distanceText); }
};

/// Folds a bot's list of actions in and out.
class ActionsDebug : public Component {
public:
    void OnTap() { m_debugContainer->active(!m_debugContainer->active()); }

    static void Describe(auto& debug) {
        debug.Needed("m_debugContainer", &ActionsDebug::m_debugContainer);
        debug("OnTap", &ActionsDebug::OnTap);
    }

private:
    Ref<Object> m_debugContainer;
};
