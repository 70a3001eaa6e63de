#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Task.h"

namespace Modal {

/// Windows that open by themselves.
enum class ModalType {
    RateMe = 0,
    Feedback = 1,
    ServerMessage = 2,
    Parcels = 3,
    CarUnlock = 4,
    LeagueChange = 5,
    LevelUp = 6,
    NoAds = 7,
    DailyReward = 8,
};

}  // namespace Modal

using Modal::ModalType;

/// Something that wants the player's attention by itself and waits for its turn.
class IModalElement {
public:
    virtual ~IModalElement() = default;
    /// Asked in each pass of the queue.
    virtual bool needToShow() = 0;
    virtual ModalType type() const = 0;
    /// Ends when the window has closed.
    virtual Task<> Show() = 0;
};

/// Usual base: stands in the queue while it is on.
class ModalElement : public Component, public IModalElement {
public:
    Task<> Show() override;

    /// Most of them open only then.
    static bool IsMainMenuOnTop();

    void OnEnable() override;
    void OnDisable() override;

    static void Describe(auto& element) { element("m_showOnce", &ModalElement::m_showOnce); }

protected:
    /// Opens the window and ends when it has closed.
    virtual Task<> InnerShow() = 0;

    bool m_showOnce = true;
};
