#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/LayoutValues.h"

class Label;

/// Tells the layout how wide a label that sizes its own letters really is.
class TextLabelSizes : public Component, public LayoutValues {
public:
    float minWidth() const override;
    float preferredWidth() const override;
    float flexibleWidth() const override;
    float minHeight() const override;
    float preferredHeight() const override;
    float flexibleHeight() const override;
    int layoutPriority() const override;

    /// The width of a label's text if only its height held it back.
    static float UnboundWidth(Label& label);

private:
    Label& label() const;

    mutable Ref<Label> m_textCache;
};
