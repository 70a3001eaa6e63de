/*
 * Remembers a type and a status and shows the copy that the settings make for them: creation draws
 * the described values, the setter redraws on a change.
 */
#pragma once

#include "game/ui/widgets/ResultBackgroundsSettings.h"

/// Keeps the background that fits the result of a fight as its only child.
class ResultBackgrounds : public Component {
public:
    using Type = ResultBackgroundsSettings::Type;
    using Status = ResultBackgroundsSettings::Status;

    Type type() const { return m_type; }
    Status status() const { return m_status; }
    Rectangle& rectTransform() const { return object().MakeRect(); }
    void SetBackground(Type type, Status status = Status::Won);

    void OnCreate() override { UpdateVisual(); }

    static void Describe(auto& backgrounds) {
        backgrounds("m_settings", &ResultBackgrounds::m_settings);
        backgrounds("m_type", &ResultBackgrounds::m_type);
        backgrounds("m_status", &ResultBackgrounds::m_status);
    }

private:
    void UpdateVisual();

    // May be absent: the type and the status are still kept, but nothing is drawn.
    Ref<ResultBackgroundsSettings> m_settings;
    Type m_type = Type::None;
    Status m_status = Status::Won;
    // What AddToParent returned last; null if it found no template.
    Ref<Object> m_background;
};
