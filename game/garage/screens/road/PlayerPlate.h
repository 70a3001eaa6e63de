/*
 * Declares a plate that works on its own or under the control of another screen. On its own it
 * listens to events and refills itself; under control, the owner calls UpdateValues once and then
 * moves the number and the bar separately through SetPosition and SetProgress.
 */
#pragma once

#include "engine/base/Color.h"
#include "engine/objects/Component.h"

class Image;
class Label;
class PlayerPosition;
class RewardsVisualStorage;
class Slider;
class VIPCrown;
struct CurrencyChangeEvent;
struct PlayerLevelChanged;
struct ProfileUpdated;
struct SubscriptionStatusChanged;

/// Who the player is and how far: name, reputation, level, and the way to the next level's reward.
class PlayerPlate : public Component {
public:
    Ref<Label> playerLevel;

    // Reads everything anew, so it can be called at any time and repeated without harm to what is
    // shown.
    void UpdateValues();
    void SetPosition(int number);
    // The value goes to the slider as it is, with no clamping here.
    void SetProgress(float fraction);

    void OnEnable() override;
    void OnFirstRun() override;

    static void Describe(auto& plate) {
        plate("m_playerName", &PlayerPlate::m_playerName);
        plate("playerLevel", &PlayerPlate::playerLevel);
        plate("m_playerPosition", &PlayerPlate::m_playerPosition);
        plate("m_playerProgress", &PlayerPlate::m_playerProgress);
        plate("m_rewardPosition", &PlayerPlate::m_rewardPosition);
        // The one binding that is required, as ShowNextReward dereferences it without a check; the
        // other references are tested before use.
        plate.Needed("m_rewardsPrefabs", &PlayerPlate::m_rewardsPrefabs);
        plate("m_updateByLevelUp", &PlayerPlate::m_updateByLevelUp);
        plate("m_repValue", &PlayerPlate::m_repValue);
        plate("m_rewardVisualScale", &PlayerPlate::m_rewardVisualScale);
        plate("m_crownVisual", &PlayerPlate::m_crownVisual);
        plate("m_progressBar", &PlayerPlate::m_progressBar);
        plate("m_regularFillColor", &PlayerPlate::m_regularFillColor);
        plate("m_vipFillColor", &PlayerPlate::m_vipFillColor);
    }

private:
    void ShowNextReward();
    void OnProfileUpdated(const ProfileUpdated&);
    void OnSubscriptionChanged(const SubscriptionStatusChanged&);
    void OnLevelChanged(const PlayerLevelChanged&);
    void OnCurrencyChanged(const CurrencyChangeEvent& change);

    Ref<Label> m_playerName;
    Ref<PlayerPosition> m_playerPosition;
    Ref<Slider> m_playerProgress;
    Ref<Object> m_rewardPosition;
    Ref<RewardsVisualStorage> m_rewardsPrefabs;
    bool m_updateByLevelUp = true;  // otherwise its screen says when
    Ref<Label> m_repValue;
    float m_rewardVisualScale = 0.14f;
    Ref<VIPCrown> m_crownVisual;
    Ref<Image> m_progressBar;
    Color m_regularFillColor;
    Color m_vipFillColor;
    // Set by the first UpdateValues, so that OnFirstRun does not overwrite what a controlling
    // screen has already filled in.
    bool m_hasValues = false;
};
