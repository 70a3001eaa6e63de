/*
 * Holds six sizes and a priority that Layout reads through LayoutValues, so that they can override
 * what other components of the same object ask for. The setters of the sizes go through Set(),
 * which stores a value and marks the layout only if it differs. The group around the object reads
 * isIgnored() when it lists its children.
 */
#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/LayoutValues.h"

/// Fixed wishes of an object for the layout around it.
class LayoutElement : public Component, public LayoutValues {
public:
    float minWidth() const override { return m_minWidth; }
    void minWidth(float value) { Set(m_minWidth, value); }
    float preferredWidth() const override { return m_preferredWidth; }
    void preferredWidth(float value) { Set(m_preferredWidth, value); }
    float flexibleWidth() const override { return m_flexibleWidth; }
    void flexibleWidth(float value) { Set(m_flexibleWidth, value); }
    float minHeight() const override { return m_minHeight; }
    void minHeight(float value) { Set(m_minHeight, value); }
    float preferredHeight() const override { return m_preferredHeight; }
    void preferredHeight(float value) { Set(m_preferredHeight, value); }
    float flexibleHeight() const override { return m_flexibleHeight; }
    void flexibleHeight(float value) { Set(m_flexibleHeight, value); }
    int layoutPriority() const override { return m_priority; }
    /// The layout around it passes it over.
    bool isIgnored() const { return m_isIgnored; }
    void isIgnored(bool value);

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& element) {
        using Own = LayoutElement;
        element("minWidth", &Own::minWidth, &Own::minWidth);
        element("preferredWidth", &Own::preferredWidth, &Own::preferredWidth);
        element("flexibleWidth", &Own::flexibleWidth, &Own::flexibleWidth);
        element("minHeight", &Own::minHeight, &Own::minHeight);
        element("preferredHeight", &Own::preferredHeight, &Own::preferredHeight);
        element("flexibleHeight", &Own::flexibleHeight, &Own::flexibleHeight);
        element("priority", &Own::m_priority);
        element("isIgnored", &Own::m_isIgnored);
    }

private:
    void Set(float& field, float value);

    // Negative is no opinion and leaves the value to lower priorities: with only `minWidth` at
    // 100, the preferred width still comes from a text or group on the same object.
    float m_minWidth = -1, m_preferredWidth = -1, m_flexibleWidth = -1;
    float m_minHeight = -1, m_preferredHeight = -1, m_flexibleHeight = -1;
    // Above the 0 that LayoutValues gives by default, so a wish set here beats even a larger one
    // from a component that keeps that default.
    int m_priority = 1;
    bool m_isIgnored = false;
};
