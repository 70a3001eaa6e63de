#pragma once

#include "game/ui/popups/UnmanagedPopup.h"

class ScrollView;

struct Page : IPopupContent {
    std::string title;
    std::string text;
};

/// A text to scroll through.
class PagePopup : public UnmanagedPopup<Page> {
public:
    void OnFrame() override;

    static void Describe(auto& popup);

protected:
    void InitVisual(const Page* page) override;

private:
    Ref<Label> m_text;
    Ref<ScrollView> m_scrollView;
    Ref<Object> m_thumb;  // tells which part of the text is seen
};
