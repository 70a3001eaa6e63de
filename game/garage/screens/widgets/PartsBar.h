#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Animator;
class CanvasGroup;
class Image;
class Label;

/// How near a machine's shards are to its next level, or to unlocking it. A ready one is the template
/// "garage/parts-bar".
class PartsBar : public Component {
public:
    /// With `canShowUpgrade`, enough shards bring a message and an arrow in place of their number.
    void UpdateBar(const std::string& carId, bool canShowUpgrade);
    /// The arrow jumps when the gold suffices too.
    void UpdateArrow();
    void SetOpacity(float opacity);

    static void Describe(auto& bar) {
        bar.Needed("m_shardsFill", &PartsBar::m_shardsFill);
        bar.Needed("m_partColor", &PartsBar::m_partColor);
        bar.Needed("m_shardsProgressText", &PartsBar::m_shardsProgressText);
        bar.Needed("m_canvasGroup", &PartsBar::m_canvasGroup);
        bar("m_progressColor", &PartsBar::m_progressColor);
        bar.Needed("m_shardsUpgradeMessage", &PartsBar::m_shardsUpgradeMessage);
        bar.Needed("m_arrowAnimator", &PartsBar::m_arrowAnimator);
        bar("m_upgradeColor", &PartsBar::m_upgradeColor);
    }

private:
    void ShowMaxLevel();
    void ShowProgress(bool canShowUpgrade);

    Ref<Image> m_shardsFill;
    Ref<Image> m_partColor;  // takes the rarity's colour
    Ref<Label> m_shardsProgressText;
    Ref<CanvasGroup> m_canvasGroup;
    Color m_progressColor;
    Ref<Label> m_shardsUpgradeMessage;
    Ref<Animator> m_arrowAnimator;
    Color m_upgradeColor;
    float m_maxShardsFillWidth = 0;
    std::string m_carId;
};
