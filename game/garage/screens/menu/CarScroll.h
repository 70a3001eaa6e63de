#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/ui/scrolling/WheelSteps.h"

class CanvasGroup;
class CarLabel;
class CarSelectButton;
class Image;
class ScrollView;
struct NewShardsReceived;
struct ProfileUpdated;

/// The garage's row of machines, which comes to rest with one of them in the middle. It lies beside a scroll
/// view whose viewport is one tile wide.
class CarScroll : public Component, public PointerDrag, public PointerWheel {
public:
    using Ids = std::vector<std::string>;
    using OnScrollStopped = std::function<void()>;

    /// Is called when a glide has arrived.
    OnScrollStopped _onScrollStopped;

    /// The machines that get a tile.
    static Ids ShownCars();

    /// Makes all tiles anew; those of the new machines look locked.
    void Init(const Ids& newUnlocks);
    bool alreadyInialized() const { return m_alreadyInialized; }
    /// "" without tiles.
    const std::string& GetSelectedCarId() const;
    const std::string& SelectedCarId() const { return GetSelectedCarId(); }
    void UpdateShardsNumber();
    /// The player fights with the machine on which the row rests or will come to rest. One that he doesn't
    /// own can be looked at; then those that he only passed on the way aren't chosen either.
    void Choose();

    /// It glides there unless it is `forced`.
    void ScrollToCar(const std::string& carId, bool forced);
    void OnOffscreenTapped(const std::string& carId);
    void ScrollLeft() { StepBy(-1); }
    void ScrollRight() { StepBy(1); }
    void OnScrollChanged(Vector2 pos);
    /// Of the machine in the middle.
    void OpenUpgrade();

    // For the unlock show
    void UnlockCarVisuals(const std::string& carId, bool unlocked);
    void BringSelectedCarUp(const std::string& carId, bool up);
    void OnUnlockActive(bool active);

    void OnBeginDrag(const Pointer&) override;
    void OnEndDrag(const Pointer&) override;
    void OnScroll(const Pointer& pointer) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    static void Describe(auto& scroll) {
        scroll.Needed("_carButton", &CarScroll::_carButton);
        scroll.Needed("_carGlow", &CarScroll::_carGlow);
        scroll.Needed("m_carLabel", &CarScroll::m_carLabel);
        scroll("m_upgradeReadyMessage", &CarScroll::m_upgradeReadyMessage);
        scroll("m_evolveReadyMessage", &CarScroll::m_evolveReadyMessage);
        scroll("m_snapSpeed", &CarScroll::m_snapSpeed);
        scroll("_buttonWidth", &CarScroll::_buttonWidth);
        scroll("m_flickTime", &CarScroll::m_flickTime);
        scroll("ScrollLeft", &CarScroll::ScrollLeft);
        scroll("ScrollRight", &CarScroll::ScrollRight);
        scroll("OnScrollChanged", &CarScroll::OnScrollChanged);
        scroll("OpenUpgrade", &CarScroll::OpenUpgrade);
    }

private:
    void FillCars(const Ids& newUnlocks);
    void AddTile(const std::string& carId, bool isNewUnlock);
    void OnUpgradeWindowClosed(const std::string& openedCarId);
    /// -1 for a machine without a tile.
    int IndexOf(const std::string& carId) const;
    CarSelectButton& Tile(int carNum) const;
    float GetCarScrollX(int carNum) const;
    /// The tile that stands in the middle, or would, when the content is there.
    int TileAt(float x) const;
    void MoveTo(float x);
    /// Where the player's hand sends it, he chooses.
    void GlideTo(int carNum);
    void StepBy(int tiles);
    void UpdateHighlighted(int newId);
    void Fade(float selectionAmount, int neighbour);
    void OnProfileUpdated(const ProfileUpdated& update);
    void OnNewShards(const NewShardsReceived&) { UpdateShardsNumber(); }

    Ref<CarSelectButton> _carButton;
    Ref<Image> _carGlow;
    Ref<CarLabel> m_carLabel;
    Ref<CanvasGroup> m_upgradeReadyMessage;
    Ref<CanvasGroup> m_evolveReadyMessage;
    float m_snapSpeed = 10;
    float _buttonWidth = 0;
    float m_flickTime = 0;  // seconds for which the speed of a finger counts on after it has let go

    Ref<Object> _carContainer;
    std::vector<Ref<CarSelectButton>> m_cars;
    int m_carNum = 0;
    int m_highlightedCarNum = -1;
    float m_snappingX = 0;
    WheelSteps m_wheel;
    float m_restTime = 0;                       // seconds since the last glide arrived
    std::optional<std::string> m_choiceBefore;  // while the new one may still be in passing
    int m_secondNearestCarId = -1;
    bool m_secondNearestIsAvailable = false;
    bool m_isDragged = false;
    bool m_forcedScroll = false;  // the target is not simply the nearest tile
    bool m_isAutoScrolling = false;
    bool m_unlockActive = false;
    bool m_alreadyInialized = false;
};
