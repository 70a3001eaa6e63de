#pragma once

#include "engine/objects/Component.h"
#include "game/economy/boxes/GachaBox.h"

class Animator;
class Button;
class Image;
class Label;
class Slider;
struct CurrencyChangeEvent;

namespace Gacha {

/// A box with a bar of keys under it, which opens when it is pressed. A ready one is the template
/// "economy/box-button".
class GachaMenuVisual : public Component {
public:
    bool showJumpingAnimation = true;

    void Init(Box gachaBox);
    /// Shows this many keys, whatever the wallet holds, until those of `ShowUpgrade` have flown in.
    void InitFake(Box gachaBox, int fakeCurrencyCount);
    /// Lets so many more keys fly in, one by one.
    void ShowUpgrade(int additionalCount);
    bool interactable() const { return m_interactable; }
    void interactable(bool value);
    void OnPress();

    // Called by the clips
    void OnVisualProgressUpdate();
    void OnUpdateBadge();
    void OnUpgradeFinished();

    void OnEnable() override;
    void OnLateFrame() override { UpdateBar(); }

    static void Describe(auto& box) {
        box.Needed("m_button", &GachaMenuVisual::m_button);
        box.Needed("m_keyPlace", &GachaMenuVisual::m_keyPlace);
        box.Needed("m_flyingKey", &GachaMenuVisual::m_flyingKey);
        box.Needed("m_progressBar", &GachaMenuVisual::m_progressBar);
        box.Needed("m_progressValue", &GachaMenuVisual::m_progressValue);
        box.Needed("m_progressSlashValue", &GachaMenuVisual::m_progressSlashValue);
        box.Needed("m_progressMaxValue", &GachaMenuVisual::m_progressMaxValue);
        box.Needed("m_availableCountBadge", &GachaMenuVisual::m_availableCountBadge);
        box.Needed("m_availableCountValue", &GachaMenuVisual::m_availableCountValue);
        box.Needed("m_availableLook", &GachaMenuVisual::m_availableLook);
        box.Needed("m_boxWrapper", &GachaMenuVisual::m_boxWrapper);
        box.Needed("m_boxAnimator", &GachaMenuVisual::m_boxAnimator);
        box.Needed("m_mainAnimator", &GachaMenuVisual::m_mainAnimator);
        box("m_progressAdditionalValue", &GachaMenuVisual::m_progressAdditionalValue);
        box("showJumpingAnimation", &GachaMenuVisual::showJumpingAnimation);
        box("m_interactable", &GachaMenuVisual::m_interactable);
        box("OnPress", &GachaMenuVisual::OnPress);
        box("OnVisualProgressUpdate", &GachaMenuVisual::OnVisualProgressUpdate);
        box("OnUpdateBadge", &GachaMenuVisual::OnUpdateBadge);
        box("OnUpgradeFinished", &GachaMenuVisual::OnUpgradeFinished);
    }

private:
    void OnCurrencyChanged(const CurrencyChangeEvent& change);
    void UpdateVisualFromBox();
    void UpdateVisual(bool updateBadge);
    void UpdateBar();
    Task<> Open();

    Ref<Button> m_button;
    Ref<Image> m_keyPlace;
    Ref<Image> m_flyingKey;
    Ref<Slider> m_progressBar;
    Ref<Label> m_progressValue;
    Ref<Label> m_progressSlashValue;
    Ref<Label> m_progressMaxValue;
    Ref<Object> m_availableCountBadge;
    Ref<Label> m_availableCountValue;
    Ref<Object> m_availableLook;
    Ref<Object> m_boxWrapper;
    Ref<Animator> m_boxAnimator;
    Ref<Animator> m_mainAnimator;
    float m_progressAdditionalValue = 0;  // the part of a key that has arrived
    GachaBox::Progress m_progress;
    Box m_gachaBox;
    std::optional<int> m_fakeCurrencyCount;
    int m_additionalVisualCurrencyCount = 0;  // keys still to fly in
    bool m_interactable = true;
    Ref<GachaBoxVisual> m_boxVisual;
};

}  // namespace Gacha

using Gacha::GachaMenuVisual;
