/*
 * Declares the steps of the evolution show and the state that lasts from one to the next. Init()
 * has to come first, because the later steps read the stars, the unlock and the window that it
 * stored. The steps up to OnUnlockEnded() are called by relays on the animated groups. Parts
 * described as needed are used without a null check.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

class Animator;
class Button;
class Image;
class Label;
class Sprite;
class UpgradeCarWindow;
class UpgradeableCarContainer;

/// The show of an evolution, over the upgrade window. Its clips lead from the stars to the new star, to what
/// is unlocked and to the tap that ends it.
class MachineEvolveScreen : public Component {
public:
    /// `carLevel` is the one before. Without `unlockInfo` nothing is announced.
    void Init(const std::string& carId, int carLevel, int newStars, Ref<Sprite> unlockSprite,
              const std::string& unlockInfo, UpgradeCarWindow& upgradeCarWindow);
    void OnStarsAppeared();
    void OnShowFx();
    // Shows what is new on the machine, then starts the unlock clip or goes straight to
    // OnUnlockEnded().
    void OnStarsEvolve();
    void OnUnlockEnded();
    void OnTapToContinue();

    static void Describe(auto& screen) {
        screen("m_carUpgradeableContainer", &MachineEvolveScreen::m_carUpgradeableContainer);
        screen.Needed("m_starsGroupAnimator", &MachineEvolveScreen::m_starsGroupAnimator);
        screen("m_starsAnimators", &MachineEvolveScreen::m_starsAnimators);
        screen.Needed("m_unlockedAnimator", &MachineEvolveScreen::m_unlockedAnimator);
        screen.Needed("m_unlockedImage", &MachineEvolveScreen::m_unlockedImage);
        screen.Needed("m_unlockedText", &MachineEvolveScreen::m_unlockedText);
        screen("m_unlockedImageCopy", &MachineEvolveScreen::m_unlockedImageCopy);
        screen("m_unlockedTextCopy", &MachineEvolveScreen::m_unlockedTextCopy);
        screen.Needed("m_tapToContinue", &MachineEvolveScreen::m_tapToContinue);
        screen("OnTapToContinue", &MachineEvolveScreen::OnTapToContinue);
    }

private:
    void ShowCar(const std::string& carId, int level);
    void ShowStars();
    void ShowUnlocked();
    void SetupUnlock();

    Ref<UpgradeableCarContainer> m_carUpgradeableContainer;
    Ref<Animator> m_starsGroupAnimator;
    std::vector<Ref<Animator>> m_starsAnimators;
    Ref<Animator> m_unlockedAnimator;
    Ref<Image> m_unlockedImage;
    Ref<Label> m_unlockedText;
    // The copies are optional and repeat the picture and the text of the pair above.
    Ref<Image> m_unlockedImageCopy;
    Ref<Label> m_unlockedTextCopy;
    Ref<Button> m_tapToContinue;

    // Counted from 1, so the new star stands at index m_newStars - 1.
    int m_newStars = 0;
    Ref<Sprite> m_unlockSprite;
    std::string m_unlockInfo;
    // Set when this evolution unlocks the gadget, which then stays hidden until the stars are
    // done.
    bool m_isGadget = false;
    bool m_isUltimate = false;
    // Cleared by the tap that ends the show.
    Ref<UpgradeCarWindow> m_upgradeCarWindow;
};
