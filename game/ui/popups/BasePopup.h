/*
 * Copies the title, buttons and close button from a popup's content to its visual controller, and
 * leaves the answer to the derived class.
 */
#pragma once

#include "game/ui/popups/BasePopupContent.h"

namespace Popups {

/// A popup with the usual title and buttons, whose answer must be given.
template <class ContentType, class ResultType>
class BasePopup : public UnmanagedPopup<ContentType, ResultType> {
    static_assert(std::is_base_of_v<BasePopupContent, ContentType>);

protected:
    void InitVisual(const ContentType* content) override {
        // The base class depends on the template's parameters, so the member is found only through
        // `this`.
        BasePopupVisualController* visual = this->m_baseVisualController;
        if (!content || !visual) return;
        visual->titleText(content->title());
        // Only the texts of the chosen layout are passed on; those of the other one stay in the
        // content.
        if (content->hasSingleButton()) {
            visual->singleButtonText(content->singleButton());
        } else {
            visual->doubleLeftButtonText(content->doubleLeftButton());
            visual->doubleRightButtonText(content->doubleRightButton());
        }
        visual->hasCloseButton(content->hasCloseButton);
    }
    ResultType result() const override = 0;
};

}  // namespace Popups

using Popups::BasePopup;
