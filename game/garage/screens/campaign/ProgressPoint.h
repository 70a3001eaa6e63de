/*
 * Describes a single streak mark: the facts that decide its look, and the labels, images and texts
 * it is built from. ProgressBar fills in a Facts, copies the prefab and passes the facts to Init
 * once the point has its position and scale. After that the bar takes reward() from the point of a
 * streak that has just earned one. The point computes no positions on the bar itself; it only
 * shifts its plates, using the distance it was told.
 */
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Animator;
class Image;
class Label;

/// One streak on a `ProgressBar`.
class ProgressPoint : public Component {
public:
    // Everything Init needs, worked out by the bar beforehand, so a point never asks the bar
    // anything.
    struct Facts {
        int pos = 0;
        bool isCurrent = false;
        bool hasReward = false;
        // The bar leaves this false for the present streak, which shows its own counters instead,
        // and for records that fall between labels.
        bool hasNumber = false;
        // Stays false at streak 0, so a player without wins gets no record plate there; the same
        // goes for the world's best.
        bool isYourBest = false;
        bool isWorldBest = false;
        bool isOutOfScreen = false;  // then it stands at the edge
        // From the streak's true place to an edge slightly beyond the window, so it is negative
        // when isOutOfScreen is set.
        float distanceToScreenSide = 0;
        bool updatedPersonalRecord = false;
        bool updatedWorldRecord = false;
    };

    void Init(const Facts& facts);
    const Facts& facts() const { return m_facts; }
    // The object itself, not its position, so the bar can ask where it is later, after the layout
    // has moved.
    Object* reward() const { return _reward; }

    static void Describe(auto& own) {
        own.Needed("_aboveText", &ProgressPoint::_aboveText);
        own.Needed("_mark", &ProgressPoint::_mark);
        own.Needed("_pointText", &ProgressPoint::_pointText);
        own.Needed("_current", &ProgressPoint::_current);
        own.Needed("m_animator", &ProgressPoint::m_animator);
        own.Needed("m_currentWinstreakCount", &ProgressPoint::m_currentWinstreakCount);
        own.Needed("m_previousWinstreakCount", &ProgressPoint::m_previousWinstreakCount);
        own.Needed("_reward", &ProgressPoint::_reward);
        own("_winStreakText", &ProgressPoint::_winStreakText);
        own("_newRecordText", &ProgressPoint::_newRecordText);
        own("_newWorldRecordText", &ProgressPoint::_newWorldRecordText);
        own.Needed("_yourBestPlate", &ProgressPoint::_yourBestPlate);
        own.Needed("_yourBestTextElement", &ProgressPoint::_yourBestTextElement);
        own.Needed("_yourBottomConnection", &ProgressPoint::_yourBottomConnection);
        own.Needed("_yourRightConnection", &ProgressPoint::_yourRightConnection);
        own.Needed("_worldBestPlate", &ProgressPoint::_worldBestPlate);
        own.Needed("_worldBestTextElement", &ProgressPoint::_worldBestTextElement);
        own.Needed("_worldBottomConnection", &ProgressPoint::_worldBottomConnection);
        own.Needed("_worldRightConnection", &ProgressPoint::_worldRightConnection);
        own.Needed("_pointImage", &ProgressPoint::_pointImage);
        own.Needed("_bigPointImage", &ProgressPoint::_bigPointImage);
        own("_verticalLine", &ProgressPoint::_verticalLine);
        own("_yourBestColor", &ProgressPoint::_yourBestColor);
        own("_worldBestColor", &ProgressPoint::_worldBestColor);
        own("_yourBestText", &ProgressPoint::_yourBestText);
        own("_worldBestText", &ProgressPoint::_worldBestText);
    }

private:
    void ShowRecords();
    // Called for the world's best wherever it stands, but for your best only when it is also the
    // present streak.
    void ShowBigPoint(Color color);
    /// Keeps a record's plate inside the window.
    void Decorate(Image& plate, Image& topConnection, Image& rightConnection, Color color);

    Ref<Label> _aboveText;
    Ref<Object> _mark;
    Ref<Label> _pointText;
    Ref<Object> _current;
    Ref<Animator> m_animator;
    Ref<Label> m_currentWinstreakCount;
    Ref<Label> m_previousWinstreakCount;
    Ref<Object> _reward;
    std::string _winStreakText;
    std::string _newRecordText;
    std::string _newWorldRecordText;
    Ref<Image> _yourBestPlate;
    Ref<Label> _yourBestTextElement;
    // Each plate has two connectors, of which one shows: the bottom one while the streak is in
    // view, the right one when it lies past the edge.
    Ref<Image> _yourBottomConnection;
    Ref<Image> _yourRightConnection;
    Ref<Image> _worldBestPlate;
    Ref<Label> _worldBestTextElement;
    Ref<Image> _worldBottomConnection;
    Ref<Image> _worldRightConnection;
    // Shared by both records, and hidden when a record is drawn at the edge.
    Ref<Image> _pointImage;
    Ref<Image> _bigPointImage;
    Ref<Image> _verticalLine;
    Color _yourBestColor;
    Color _worldBestColor;
    std::string _yourBestText;
    std::string _worldBestText;
    Facts m_facts;
};
