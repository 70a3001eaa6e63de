#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/time/Routine.h"
#include "engine/ui/Pointers.h"

class ClipPlayer;
class Image;
class Label;

/// An advert over the whole screen, with its countdown and its cross.
class TestAdPage : public Component, public PointerClick {
public:
    /// The adverts come in turn, by the number of the show.
    static TestAdPage& Open(int number, float seconds, bool isRewarded);

    bool isWatched() const { return m_secondsLeft <= 0; }
    bool isOver() const { return m_isClosed || isWatched(); }
    void Close() { m_isClosed = true; }
    /// It takes all input until it has gone.
    Routine Leave();

    /// Anywhere but on the cross.
    Event<> clicked;

    void OnFrame() override;
    void OnPointerClick(const Pointer& pointer) override;

    static void Describe(auto& page);

private:
    void ShowCountdown();

    std::vector<Ref<Object>> m_adverts;  // templates
    Ref<Object> m_stage;
    Ref<Label> m_countdown;
    Ref<Image> m_ring;
    Ref<Object> m_warning;  // that closing costs the reward
    Ref<ClipPlayer> m_leaving;
    float m_seconds = 0;
    float m_secondsLeft = 0;
    bool m_isClosed = false;
};
