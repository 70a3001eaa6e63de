/*
 * Dresses one point of the bar from the facts it is given. Init switches parts on or off, has
 * ShowRecords label and colour the record plates, and then writes the numbers. Decorate slides a
 * plate left when it would cross the edge. Init stores the facts first, because both helpers read
 * them from m_facts.
 */
#include "game/garage/screens/campaign/ProgressPoint.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/objects/Known.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

static const Known<ProgressPoint> known("ProgressPoint");

void ProgressPoint::Init(const Facts& facts) {
    m_facts = facts;
    for (Object* part : {&_aboveText->object(), _current.get(), &m_currentWinstreakCount->object(),
                         &m_previousWinstreakCount->object()})
        part->active(facts.isCurrent);
    m_animator->enabled(facts.isCurrent);
    for (Object* part : {_mark.get(), &_pointText->object()})
        part->active(facts.hasNumber && !facts.isOutOfScreen);
    _reward->active(facts.hasReward && !facts.isOutOfScreen);
    ShowRecords();

    if (!facts.isCurrent) return _pointText->text(std::to_string(facts.pos));
    // Streak 7 shows 6 as the previous count, and streak 0 shows 0 rather than -1.
    m_previousWinstreakCount->text(std::to_string(std::max(facts.pos, 1) - 1));
    m_currentWinstreakCount->text(std::to_string(facts.pos));
    _aboveText->text(_winStreakText);
    // Comes after ShowRecords, because Decorate paints this same image in a record's colour.
    _pointImage->color(Color());
}

void ProgressPoint::ShowRecords() {
    std::string number = " " + std::to_string(m_facts.pos);
    if (m_facts.isWorldBest) {
        _worldBestTextElement->text(m_facts.isCurrent ? _newWorldRecordText : _worldBestText + number);
        Decorate(*_worldBestPlate, *_worldBottomConnection, *_worldRightConnection, _worldBestColor);
        ShowBigPoint(_worldBestColor);
    }
    // Handled second, so when one streak holds both records your colour is the one left on the
    // shared point image.
    if (m_facts.isYourBest) {
        _yourBestTextElement->text(m_facts.isCurrent ? _newRecordText : _yourBestText + number);
        Decorate(*_yourBestPlate, *_yourBottomConnection, *_yourRightConnection, _yourBestColor);
        if (m_facts.isCurrent) ShowBigPoint(_yourBestColor);
    }
    _worldBestPlate->object().active(m_facts.isWorldBest);
    _yourBestPlate->object().active(m_facts.isYourBest);
}

void ProgressPoint::ShowBigPoint(Color color) {
    _bigPointImage->object().active(true);
    _bigPointImage->color(color);
}

void ProgressPoint::Decorate(Image& plate, Image& topConnection, Image& rightConnection, Color color) {
    constexpr float margin = 49;
    Rectangle &rect = *plate.object().rect(), &top = *topConnection.object().rect();
    float halfWidth = rect.size().x / 2, distance = m_facts.distanceToScreenSide, shift = 0;
    if (m_facts.isOutOfScreen) {
        _pointImage->object().active(false);
        shift = halfWidth + rightConnection.object().rect()->size().x / 2;
    } else if (distance < margin + halfWidth) {
        float halfTop = top.size().x / 2 * top.object().localScale().x;
        // Ends the plate 49 before the edge, but keeps it reaching over its connector. With a half
        // width of 100, a half connector of 10 and a distance of 100 the shift is 49; at a
        // distance of 30 it is 90.
        shift = std::min(distance - halfTop, margin) + halfWidth - distance;
        top.anchoredPosition({shift, top.anchoredPosition().y});
    }
    // Added to where the plate stands now, so a second call on the same point would move it
    // further.
    rect.anchoredPosition(rect.anchoredPosition() - Vector2{shift * plate.object().localScale().x, 0});
    topConnection.object().active(!m_facts.isOutOfScreen);
    rightConnection.object().active(m_facts.isOutOfScreen);
    for (Image* image : {&plate, _pointImage.get(), &topConnection, &rightConnection}) image->color(color);
}
