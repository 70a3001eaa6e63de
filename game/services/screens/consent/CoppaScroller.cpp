/*
 * Builds one line for each age range and finds the chosen one by measuring. In every frame the
 * corners of the lines are compared with those of the window, the line inside becomes the choice,
 * and while nothing is pressed the scroll position is moved until that line sits in the middle.
 * Listeners hear of a choice only when its index changes. Init has to fill the lines first, since
 * a frame without lines does nothing.
 */
#include "game/services/screens/consent/CoppaScroller.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "game/core/ObjectUtilities.h"

namespace Coppa {

void CoppaScroller::Describe(auto& scroller) {
    scroller.Needed("m_lineTemplate", &CoppaScroller::m_lineTemplate);
    scroller.Needed("m_scrollRect", &CoppaScroller::m_scrollRect);
    scroller.Needed("m_linesContainer", &CoppaScroller::m_linesContainer);
    scroller.Needed("m_currentAgeArea", &CoppaScroller::m_currentAgeArea);
    scroller.Needed("m_tread", &CoppaScroller::m_tread);
    scroller("m_layoutDuration", &CoppaScroller::m_layoutDuration);
    scroller("m_layoutEpsilon", &CoppaScroller::m_layoutEpsilon);
    scroller("m_onAgeChanged", &CoppaScroller::m_onAgeChanged);
}

static const Known<CoppaScroller> known("CoppaScroller");

// The lines

void CoppaScroller::Init(const std::vector<std::string>& items) {
    CreateLines(items);
    // This lays them out, too: until then all of them would lie in the window.
    m_scrollRect->position({0, 1});
}

void CoppaScroller::CreateLines(const std::vector<std::string>& items) {
    TransformExtentions::RemoveAllChildren(*m_linesContainer);
    m_ages.clear();
    // Index 0 is the line that is no age, so the ranges begin at index 1.
    AddAge({"-", false});
    for (const std::string& item : items) AddAge({item, true});
}

void CoppaScroller::AddAge(const Age& age) {
    Image& line = Copy(*m_lineTemplate, m_linesContainer);
    m_ages.push_back({age, &line, line.object().GetBelow<Label>()});
    m_ages.back().text->text(Label::Escape(age.text));
}

// Choosing

void CoppaScroller::OnFrame() {
    if (m_ages.empty()) return;
    float offset = UpdateSelectedElement();
    if (!m_pressed && std::abs(offset) >= m_layoutEpsilon) {
        // A share of what is left, so the wheel slows as it nears: a frame of 0.02 s with a
        // duration of 0.2 s takes a tenth. The cap at 1 keeps a long frame from overshooting, and
        // a duration of 0 snaps at once.
        float step = m_layoutDuration > 0 ? std::min(Clock::frameTime() / m_layoutDuration, 1.0f) : 1;
        m_scrollRect->position(m_scrollRect->position() +
                               Vector2{0, offset * step / static_cast<float>(m_ages.size())});
    }
    ShowRoundness();
}

float CoppaScroller::OffsetOf(const AgeObject& line) const {
    Vector2 own[4], window[4];
    line.background->object().rect()->Corners(own);
    m_currentAgeArea->rect()->Corners(window);
    // A line from 130 to 170 and a window from 100 to 140 give (300 - 240) / 2 / 40 = 0.75. The
    // line's height is the divisor, so it must not be zero.
    return (own[0].y + own[1].y - window[0].y - window[1].y) / 2 / (own[1].y - own[0].y);
}

float CoppaScroller::UpdateSelectedElement() {
    // With no line in the window the choice falls back to index 0, and an offset of 0 leaves the
    // wheel where it is.
    float chosenOffset = 0;
    m_currentAgeIndex = 0;
    for (size_t i = 0; i < m_ages.size(); ++i) {
        float offset = OffsetOf(m_ages[i]);
        // Half a line to either side. Exactly on the border two neighbours can both count, and
        // then the later one is chosen.
        bool isInWindow = std::abs(offset) <= 0.5f;
        m_ages[i].background->enabled(isInWindow);
        if (!isInWindow) continue;
        m_currentAgeIndex = static_cast<int>(i);
        chosenOffset = offset;
    }
    // The old index is compared while the new one is stored. It begins at -1, so the first frame
    // with lines reports its choice, too.
    if (std::exchange(m_previousAgeIndex, m_currentAgeIndex) != m_currentAgeIndex)
        m_onAgeChanged(m_ages[static_cast<size_t>(m_currentAgeIndex)].age);
    return chosenOffset;
}

void CoppaScroller::ShowRoundness() {
    for (const AgeObject& line : m_ages) {
        // At a distance of 1 a line is 0.85 wide and 0.85 * 0.945, about 0.8, high. Beyond that
        // only the height shrinks, and the cap at 3 stops its factor at 0.505, before it could
        // fall below zero.
        float distance = std::min(std::abs(OffsetOf(line)), 3.0f);
        float size = 1 - 0.15f * std::min(distance, 1.0f);
        line.text->object().localScale({size, size * (1 - 0.055f * distance * distance)});
    }
    float turned = OffsetOf(m_ages.front());
    // Only the part of a line counts: turned by 2.3 lines, the tread is moved by 0.3 of a line's
    // height.
    m_tread->rect()->anchoredPosition(
        {0, (turned - std::round(turned)) * m_lineTemplate->object().rect()->size().y});
}

// Input

void CoppaScroller::OnInitializePotentialDrag(const Pointer& pointer) {
    m_scrollRect->OnInitializePotentialDrag(pointer);
}

void CoppaScroller::OnBeginDrag(const Pointer& pointer) {
    m_scrollRect->OnBeginDrag(pointer);
}

void CoppaScroller::OnDrag(const Pointer& pointer) {
    m_scrollRect->OnDrag(pointer);
}

void CoppaScroller::OnEndDrag(const Pointer& pointer) {
    m_scrollRect->OnEndDrag(pointer);
}

void CoppaScroller::OnScroll(const Pointer& pointer) {
    m_scrollRect->OnScroll(pointer);
}

}  // namespace Coppa
