#pragma once

#include "game/ui/popups/PopupFrame.h"

/// What a popup is to show, and what the player answered.
struct IPopupContent {};
struct IPopupResult {};

namespace Popups {

template <class ContentType, class ResultType>
class IPopup {
public:
    virtual ~IPopup() = default;
    /// Shows the popup. The task ends with the answer when it has hidden. Content may be none.
    virtual Task<ResultType> Launch(const ContentType* content) = 0;
};

/// A popup of any kind. Derive from it, fill the picture in `InitVisual` and remember the answer in
/// `OnButton`; without content and answer it is `UnmanagedPopup<>`.
template <class ContentType = IPopupContent, class ResultType = IPopupResult>
class UnmanagedPopup : public PopupFrame, public IPopup<ContentType, ResultType> {
public:
    using Content = ContentType;
    using Result = ResultType;

    Task<Result> Launch(const Content* content) override {
        m_task = {};
        FillParent();
        InitListeners();
        InitVisual(content);
        showHideController().Show();
        // Ends inside a handler of this popup, which therefore still lives.
        co_await m_task.task();
        co_return result();
    }

protected:
    virtual void InitVisual(const Content* content) {}
    virtual Result result() const { return {}; }
};

}  // namespace Popups

using Popups::UnmanagedPopup;
