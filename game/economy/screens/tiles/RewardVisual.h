#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/core/localization/LocalizationKey.h"
#include "game/economy/boxes/GachaVisualSettings.h"
#include "game/economy/rewards/RewardContentType.h"

class Animator;
class AspectFitter;
class GachaRewardCustomization;
class Image;
class Label;
class MultiCarTransform;
class ShardsRewardBar;
class ShardsRewardCustomization;
class Sprite;

/// A tile that shows one thing: an amount, shards, a box or a machine. It is 176 by 216 and scales as a whole
/// with its rectangle.
class RewardVisual : public Component {
public:
    const Rewards::Reward& content() const { return m_content; }
    /// A change made here is seen after `UpdateVisual` or the update animation.
    Rewards::Reward& content() { return m_content; }
    void content(Rewards::Reward reward);
    void UpdateVisual();
    /// Lets the shard bar, if there is one, fill by this reward.
    void InitReceivingAnim(bool rewardAlreadyApplied);

    const Rewards::RewardContentType& type() const { return m_type; }
    AspectFitter& fitter() const { return *m_fitter; }
    /// As large as fits, in the middle of its parent.
    void FitInParent();
    Ref<Sprite> glowSprite() const;
    Color glowColor() const;
    const LocalizationKey& localizedName() const { return m_localizedName; }

    // Each lets it glow, from its first run or the next `UpdateState`.
    void IsLevelUp(bool value) { m_levelUp = value; }
    void IsFlawless(bool value) { m_flawless = value; }
    void LeagueRewardGlowOn(bool value) { m_leagueRewardGlowOn = value; }
    void UpdateState();
    void StartShake(bool val);
    void RestartAnimation();
    /// Freezes a glowing tile as it is.
    void DisableAnimator();
    void ShowUpdateRewardAnimation();
    void ShowNewRewardAnimation();
    /// The amount runs from this one to its own, and the picture jumps when it is there.
    void CountFrom(int amount);
    void SetLocked();
    void DisableGlow();
    /// Takes its animation away for good.
    void MakeStatic(bool hideValues);
    /// For a tile too small to be read: the foot goes, and the picture takes the middle.
    void ShowPictureOnly();

    void OnFirstRun() override { UpdateState(); }

    static void Describe(auto& tile) {
        tile("m_type", &RewardVisual::m_type);
        tile.Needed("m_fitter", &RewardVisual::m_fitter);
        tile("customObject", &RewardVisual::customObject);
        tile("value", &RewardVisual::value);
        tile("flawlessValue", &RewardVisual::flawlessValue);
        tile.Needed("m_glow", &RewardVisual::m_glow);
        tile("m_picture", &RewardVisual::m_picture);
        tile("m_foot", &RewardVisual::m_foot);
        tile("m_gacha", &RewardVisual::m_gacha);
        tile("m_rewardGlow", &RewardVisual::m_rewardGlow);
        tile("m_localizedName", &RewardVisual::m_localizedName);
        tile("m_shardsRewardBar", &RewardVisual::m_shardsRewardBar);
        tile("m_animator", &RewardVisual::m_animator);
        tile("m_flawless", &RewardVisual::m_flawless);
        tile("m_levelUp", &RewardVisual::m_levelUp);
        tile("m_leagueRewardGlowOn", &RewardVisual::m_leagueRewardGlowOn);
        tile("m_shake", &RewardVisual::m_shake);
        tile("m_carBoundingBox", &RewardVisual::m_carBoundingBox);
        tile("m_multiCarTransform", &RewardVisual::m_multiCarTransform);
        tile("m_shardsCustomization", &RewardVisual::m_shardsCustomization);
        tile("m_gachaCustomization", &RewardVisual::m_gachaCustomization);
        tile("UpdateVisual", &RewardVisual::UpdateVisual);
    }

private:
    void ShowAmount(int amount);
    Routine Count(int from);
    void ShowCar(const std::string& carId, int level);
    void ShowBox(const Gacha::GachaBox& box);

    /// These boxes have tiles of their own, with their pictures in them.
    static constexpr std::string_view m_standardTypes[] = {Gacha::VisualIds::blue, Gacha::VisualIds::purple,
                                                           Gacha::VisualIds::firstPlace,
                                                           Gacha::VisualIds::timer};

    Rewards::RewardContentType m_type;
    Ref<AspectFitter> m_fitter;
    Ref<Object> customObject;  // goes with the amount
    Ref<Label> value;
    Ref<Label> flawlessValue;
    Ref<Image> m_glow;
    Ref<Object> m_picture;
    Ref<Object> m_foot;
    Ref<Object> m_gacha;
    Ref<Object> m_rewardGlow;
    LocalizationKey m_localizedName;
    Ref<ShardsRewardBar> m_shardsRewardBar;
    Ref<Animator> m_animator;
    bool m_flawless = false;
    bool m_levelUp = false;
    bool m_leagueRewardGlowOn = false;
    bool m_shake = false;
    Ref<Object> m_carBoundingBox;
    Ref<MultiCarTransform> m_multiCarTransform;
    Ref<ShardsRewardCustomization> m_shardsCustomization;
    Ref<GachaRewardCustomization> m_gachaCustomization;
    Rewards::Reward m_content;
    Ref<Object> m_car;
    int m_amount = 0;
    int m_uncounted = 0;  // what the label still lacks
    Routine m_counting;
};
