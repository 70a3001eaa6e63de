#pragma once

#include <string_view>

#include "engine/objects/Component.h"

class Label;

/// A panel that tells what a bot does. A tap opens and closes it, on sides that a bot drives.
class AIDebugOutput : public Component {
public:
    /// Whether there is something to tell. The panel begins closed.
    void SetShow(bool show);
    void OnTap();
    void Show(bool show) { m_container->active(show); }
    bool isShown() const { return m_container->isActiveInTree(); }
    void SetMessage(std::string_view text);

    static void Describe(auto& panel) {
        panel("m_container", &AIDebugOutput::m_container);
        panel("m_text", &AIDebugOutput::m_text);
        panel("OnTap", &AIDebugOutput::OnTap);
    }

private:
    Ref<Object> m_container;
    bool m_isEnabled = false;
    Ref<Label> m_text;
};
