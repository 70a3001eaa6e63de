/*
 * Gives the shop's logic a plate to draw on. The caller hands over a price, a reward and optional
 * details such as title, timer and info list. The last price type and reward type are kept here,
 * and the buttons and the box effect are worked out from them. Callers of SetFreePrice say no more
 * than whether the box is locked; the choice between opening directly and opening for an ad is
 * made inside.
 */
#pragma once

#include "engine/base/Color.h"
#include "engine/base/Decimal.h"
#include "game/store/screens/ButtonLook.h"
#include "game/store/screens/shop/StoreItemBadges.h"

class ClipPlayer;
class GachaTimerSkipAnimation;
class Graphic;
class Label;
class LocalizationKey;
class StoreItemGachaInfo;
namespace Gacha {
class GachaBoxVisual;
}
namespace Rewards {
class Reward;
class RewardRange;
}  // namespace Rewards
namespace Store {
class CurrencyValue;
}

/// What is seen of a plate in the shop. A template may leave out any part.
class StoreItemVisual : public Component {
public:
    enum class RewardType { Currency = 0, Gacha = 1 };
    // The last three cost nothing: Free uses the buy button, AdFree the ad button, and LockedFree
    // cannot be claimed yet.
    enum class PriceType { RealPrice = 0, IngamePrice = 1, Free = 2, LockedFree = 3, AdFree = 4 };

    /// Without a key it has none.
    void title(const std::optional<LocalizationKey>& key);
    // Without a colour the title keeps the one it has.
    void titleColor(std::optional<Color> color);
    /// Of frame and backdrop.
    void plateColor(Color color);
    // Nothing hides the timer, whereas an empty string would still show its icon.
    void timer(const std::optional<std::string>& text);
    // False as well when the template has no buy button.
    bool interactable() const;
    void interactable(bool value);
    std::optional<StoreItemBadges::Badge> badge() const;
    void badge(std::optional<StoreItemBadges::Badge> value);

    void SetRealPrice(Decimal price, std::string_view currencyCode);
    // Locked means that the box still has time to run. An ad may then shorten the wait, but the
    // box cannot be claimed.
    void SetFreePrice(bool locked);
    /// Of gold and gems together only the gold is shown.
    void SetIngamePrice(const Rewards::Reward& price);
    // Uses one text for both label and shadow, which suits prices without an icon. SetIngamePrice
    // needs the longer form, because its icon differs in the shadow.
    void UpdatePriceType(PriceType type, const std::string& text) { UpdatePriceType(type, text, text); }
    void UpdatePriceType(PriceType type, const std::string& text, const std::string& shadowText);

    // The picture may be null. It is copied onto the plate, so the caller's own object is left
    // where it is.
    void SetReward(const Rewards::Reward& reward, const Object* picture);
    void SetInfoList(const Rewards::RewardRange& range, const std::vector<int>& chances,
                     const std::string& analyticsId);
    // Takes the seconds left before and after the skip, in that order.
    void PlayTimerSkipAnimation(double initialSeconds, double currentSeconds);
    bool IsTimerSkipAnimationPlaying() const;

    static void Describe(auto& visual) {
        using Own = StoreItemVisual;
        visual("m_title", &Own::m_title);
        visual("m_tinted", &Own::m_tinted);
        visual("m_badges", &Own::m_badges);
        visual("m_buyButton", &Own::m_buyButton);
        visual("m_buyButtonText", &Own::m_buyButtonText);
        visual("m_buyButtonTextShadow", &Own::m_buyButtonTextShadow);
        visual("m_ingameLook", &Own::m_ingameLook);
        visual("m_disabledBuyButton", &Own::m_disabledBuyButton);
        visual("m_disabledBuyButtonText", &Own::m_disabledBuyButtonText);
        visual("m_adButton", &Own::m_adButton);
        visual("m_adButtonText", &Own::m_adButtonText);
        visual("m_currencyReward", &Own::m_currencyReward);
        visual("m_gachaReward", &Own::m_gachaReward);
        visual("m_disabledOverlay", &Own::m_disabledOverlay);
    }

private:
    // The template is copied into currencyPlace for each currency in the reward. If either of the
    // two is missing no amounts appear, while the picture depends on visualPlace alone.
    struct CurrencyReward {
        Ref<Store::CurrencyValue> valueTemplate;
        Ref<Object> visualPlace;
        Ref<Object> currencyPlace;

        static void Describe(auto& reward) {
            reward("valueTemplate", &CurrencyReward::valueTemplate);
            reward("visualPlace", &CurrencyReward::visualPlace);
            reward("currencyPlace", &CurrencyReward::currencyPlace);
        }
    };
    // Each part is tested by itself before use, so a template can have a timer without an info
    // list, for example.
    struct GachaReward {
        Ref<Object> gachaPlace;
        Ref<Label> timer;
        Ref<GachaTimerSkipAnimation> gachaTimerSkipAnimation;
        Ref<StoreItemGachaInfo> info;
        Ref<ClipPlayer> hop;  // plays while the box can be claimed

        static void Describe(auto& reward) {
            reward("gachaPlace", &GachaReward::gachaPlace);
            reward("timer", &GachaReward::timer);
            reward("gachaTimerSkipAnimation", &GachaReward::gachaTimerSkipAnimation);
            reward("info", &GachaReward::info);
            reward("hop", &GachaReward::hop);
        }
    };

    void UpdateButtons(const std::string& text, const std::string& shadowText);
    void UpdateBoxEffect();

    Ref<Label> m_title;
    std::vector<Ref<Graphic>> m_tinted;
    Ref<StoreItemBadges> m_badges;
    Ref<Button> m_buyButton;
    Ref<Label> m_buyButtonText;
    Ref<Label> m_buyButtonTextShadow;
    // Applied to the buy button for in-game prices alone.
    ButtonLook m_ingameLook;
    Ref<Object> m_disabledBuyButton;
    Ref<Label> m_disabledBuyButtonText;
    Ref<Object> m_adButton;
    Ref<Label> m_adButtonText;
    CurrencyReward m_currencyReward;
    GachaReward m_gachaReward;
    Ref<Object> m_disabledOverlay;

    RewardType m_rewardType = RewardType::Currency;
    // Read by both UpdateButtons and UpdateBoxEffect, so change it through UpdatePriceType, which
    // runs them afterwards.
    PriceType m_priceType = PriceType::RealPrice;
    // Kept from SetReward so that a later price change can still switch the effect of the box.
    Ref<Gacha::GachaBoxVisual> m_gachaVisual;
};
