#pragma once

#include <functional>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Animator;
class Image;
class Label;
class Sprite;

/// Two lines over the whole screen, until they are tapped away, hidden or their time is up.
class FullScreenNotification : public Component {
public:
    enum class NotificationType { Warning = 0, Info = 1, Health = 2 };

    struct NotificationProperties {
        NotificationType type = NotificationType::Warning;
        Color textColor;  ///< Of the second line.
        Ref<Sprite> sprite;

        static void Describe(auto& look) {
            look("type", &NotificationProperties::type);
            look("textColor", &NotificationProperties::textColor);
            look("sprite", &NotificationProperties::sprite);
        }
    };

    /// With `showBackButton` the caller offers the way out, and a tap does nothing.
    void Show(NotificationType type, bool showBackButton, std::string_view text1, std::string_view text2);
    void Hide();
    /// Seconds until it hides by itself, for one showing.
    void MaxDuration(float value) { m_maxDuration = value; }
    /// Runs once, when it has gone.
    void CloseAction(std::function<void()> value) { m_closeAction = std::move(value); }

    void OnBackgroundClicked();
    void OnShowEnded();  // called by the closing clip

    void OnFrame() override;

    static void Describe(auto& notification) {
        using Own = FullScreenNotification;
        notification("m_properties", &Own::m_properties);
        notification.Needed("m_animator", &Own::m_animator);
        notification.Needed("m_firstText", &Own::m_firstText);
        notification.Needed("m_secondText", &Own::m_secondText);
        notification.Needed("m_back", &Own::m_back);
        notification("m_maxDuration", &Own::m_maxDuration);
        notification("Hide", &Own::Hide);
        notification("OnBackgroundClicked", &Own::OnBackgroundClicked);
        notification.Awaited("OnShowEnded", &Own::OnShowEnded);
    }

private:
    std::vector<NotificationProperties> m_properties;
    Ref<Animator> m_animator;
    Ref<Label> m_firstText;
    Ref<Label> m_secondText;
    Ref<Image> m_back;

    NotificationType m_type = NotificationType::Warning;
    bool m_showBackButton = false;
    float m_maxDuration = -1;
    float m_currentDuration = 0;
    std::function<void()> m_closeAction;
};
