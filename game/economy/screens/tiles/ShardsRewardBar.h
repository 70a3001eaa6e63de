/*
 * Declares the bar that counts a car's shards up to the number needed. InitAnimation has to come
 * first, as it supplies the car, the range and the colour; after that the frames and the events
 * for further shards drive it without the caller.
 */
#pragma once

#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Animator;
class Image;
class Label;
class Slider;
struct ExtraShardsReceived;

/// Fills up with the shards of its tile, and says so when they are enough.
class ShardsRewardBar : public Component {
public:
    /// From `current` on by `increase`, of `max` that are needed.
    void InitAnimation(int current, int max, int increase, bool carWasLocked, bool maxLvl, Color barColor,
                       std::string carId);

    void OnEnable() override;
    void OnFrame() override;

    static void Describe(auto& bar) {
        bar.Needed("m_counter", &ShardsRewardBar::m_counter);
        bar.Needed("m_animator", &ShardsRewardBar::m_animator);
        bar.Needed("m_text", &ShardsRewardBar::m_text);
        bar.Needed("m_progress", &ShardsRewardBar::m_progress);
        bar.Needed("m_progressBar", &ShardsRewardBar::m_progressBar);
        bar("m_fullBarDuration", &ShardsRewardBar::m_fullBarDuration);
    }

private:
    // Ignores other cars, and a bar that is already full.
    void OnShardsReceived(const ExtraShardsReceived& extra);
    void ShowShards(float shards);
    void Tick();

    Ref<Label> m_counter;
    Ref<Animator> m_animator;
    Ref<Label> m_text;
    Ref<Slider> m_progress;
    Ref<Image> m_progressBar;
    float m_fullBarDuration = 5;  // seconds from empty to full
    float m_currentTime = 0;
    float m_fullAnimTime = 0;
    // On the same scale as `m_currentTime`; before it no further tick is played.
    float m_nextTickTime = 0;
    int m_maxShards = 0;
    // The rounded count on the counter, compared between frames to notice a new shard.
    int m_currentParts = 0;
    int m_startingAnimValue = 0;
    int m_finalAnimValue = 0;
    bool m_shouldPlayFillAnim = false;
    // Also set for a car at its highest level, where `m_isFull` can stay false.
    bool m_shouldActivateFull = false;
    std::string m_carId;
    bool m_isFull = false;
    bool m_carWasLocked = false;
    bool m_isMaxLevel = false;
};
