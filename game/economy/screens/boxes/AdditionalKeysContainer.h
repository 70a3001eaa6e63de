#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "game/services/ads/IAdDelegate.h"

class Label;
class PowerResultScreen;
class RewardVisual;
namespace AdEvents {
struct OnAdAvailabilityChanged;
}

/// Offers more gold and keys for a video after a won fight; the result screen grants them. A ready one is the
/// template "economy/extra-offer".
class AdditionalKeysContainer : public Component, public IAdOffer {
public:
    /// Who has bought the ads off gets them at once.
    void InitAdButton(float additionalMultiplier, int additionalKeys, int additionalGold);
    void OnRewardAd(const AdReward& adReward);
    AdPrize LatePrize() const override;
    /// When the panel has come into view.
    void ReinitVisuals();
    /// The width that the panel needs.
    float UpdatePositions(bool haveGold, bool haveKeys);

    void OnEnable() override;

    static void Describe(auto& offer) {
        using Own = AdditionalKeysContainer;
        offer.Needed("m_goldReward", &Own::m_goldReward);
        offer.Needed("m_keysReward", &Own::m_keysReward);
        offer.Needed("m_text", &Own::m_text);
        offer.Needed("m_buttonText", &Own::m_buttonText);
        offer("m_resultScreen", &Own::m_resultScreen);
        offer("m_vfxGold", &Own::m_vfxGold);
        offer("m_vfxKeys", &Own::m_vfxKeys);
        offer.Needed("m_rectTransform", &Own::m_rectTransform);
        offer.Needed("m_adButton", &Own::m_adButton);
        offer("m_spaceBetweenRewards", &Own::m_spaceBetweenRewards);
        offer("m_sideOffset", &Own::m_sideOffset);
        offer("m_minWidth", &Own::m_minWidth);
        offer("m_noButtonHeight", &Own::m_noButtonHeight);
        offer("m_buttonHeight", &Own::m_buttonHeight);
        offer("m_resizeContent", &Own::m_resizeContent);
        offer("OnRewardAd", &Own::OnRewardAd);
    }

private:
    void InitRegular(float additionalMultiplier);
    void InitGiven();
    void OnAdAvailabilityChanged(const AdEvents::OnAdAvailabilityChanged& change);
    void EnableVFX(bool enable);

    Ref<RewardVisual> m_goldReward;
    Ref<RewardVisual> m_keysReward;
    Ref<Label> m_text;
    Ref<Label> m_buttonText;
    Ref<PowerResultScreen> m_resultScreen;
    std::vector<Ref<Object>> m_vfxGold;
    std::vector<Ref<Object>> m_vfxKeys;
    Ref<Object> m_rectTransform;
    Ref<Object> m_adButton;
    float m_spaceBetweenRewards = 20;
    float m_sideOffset = 10;
    float m_minWidth = 300;
    float m_noButtonHeight = 400;
    float m_buttonHeight = 520;
    bool m_clicked = false;
    bool m_resizeContent = false;
};
