/*
 * Declares the caption for the machine in the middle, and Settings, the set of values that it
 * shows. A caller builds Settings, usually with Of, and hands it to Set; the other public methods
 * then adjust single aspects such as opacity, lock state or layer. The last Settings stay in the
 * label, both to skip needless redraws and to serve later partial updates.
 */
#pragma once

#include <optional>
#include <string>

#include "engine/base/Color.h"
#include "engine/objects/Component.h"
#include "game/terms/Rarity.h"

class Button;
class Canvas;
class CanvasGroup;
class Image;
class Label;
class PartsBar;
class PlayerLevel;
class RarityVisualBlock;
class Sprite;
class StarsBar;
struct CurrencyChangeEvent;
struct NewShardsReceived;

/// Describes the machine in the middle of the garage.
class CarLabel : public Component {
public:
    struct Settings {
        int carLevel = 0;  // zero-based
        std::string carName;
        // The constructor leaves this and the three ultimate fields below at their defaults; Set
        // then hides the ultimate group.
        bool hasUltimate = false;
        std::string ultimateName;
        Color ultimateColor = {0, 0, 0, 0};
        Ref<Sprite> ultimateSprite;
        Cars::Rarity rarity = Cars::Rarity::Common;
        int trophies = 0;
        int level = 0;  // as shown
        int stars = 0;
        std::string carId;
        bool isAvailable = false;
        int rank = 0;  // as shown

        /// Without an ultimate.
        Settings(int carLevel, std::string carName, Cars::Rarity rarity, int trophies, int level,
                 std::string carId, int stars, bool isAvailable, int rank);
        /// As the machine is now.
        static Settings Of(const std::string& carId);
        /// Rarity and id don't count.
        bool Equals(const Settings& other) const;
    };

    // Does nothing when the settings equal those already shown.
    void Set(const Settings& settings);
    // Rereads the parts for the stored machine. Needed after a change in shards, which Settings
    // doesn't hold and Set therefore can't notice.
    void UpdateParts();
    // Has no effect before the first Set, since rank and stars come from there.
    void SetAvailable(bool unlocked);
    void SetOpacity(float opacity);
    void BringUpInLayers(bool up);
    void OnTryPressed();

    void OnEnable() override;

    // The two Needed references are used without a check. The other widgets may be absent, and the
    // code tests each before use.
    static void Describe(auto& label) {
        label.Needed("m_carNameText", &CarLabel::m_carNameText);
        label("m_carTrophies", &CarLabel::m_carTrophies);
        label("m_carPower", &CarLabel::m_carPower);
        label("m_rarityVisual", &CarLabel::m_rarityVisual);
        label("m_partBar", &CarLabel::m_partBar);
        label("m_starsBar", &CarLabel::m_starsBar);
        label("m_upgradeButton", &CarLabel::m_upgradeButton);
        label("m_tryFreeButton", &CarLabel::m_tryFreeButton);
        label("m_carLevel", &CarLabel::m_carLevel);
        label("m_ultimateGroup", &CarLabel::m_ultimateGroup);
        label("m_ultimateText", &CarLabel::m_ultimateText);
        label("m_ultimateIcon", &CarLabel::m_ultimateIcon);
        label.Needed("m_canvas", &CarLabel::m_canvas);
        label("m_applyRarityColor", &CarLabel::m_applyRarityColor);
        label("m_canvasGroup", &CarLabel::m_canvasGroup);
        label("OnTryPressed", &CarLabel::OnTryPressed);
    }

private:
    void ShowTrophies(int trophies);
    void ShowUltimate(const Settings& settings);
    void ShowRank(bool unlocked);
    void OnCurrencyChanged(const CurrencyChangeEvent&);
    void OnNewShards(const NewShardsReceived&) { UpdateParts(); }

    Ref<Label> m_carNameText;
    Ref<Label> m_carTrophies;
    Ref<Label> m_carPower;  // shows the level
    Ref<RarityVisualBlock> m_rarityVisual;
    Ref<PartsBar> m_partBar;
    Ref<StarsBar> m_starsBar;
    Ref<Button> m_upgradeButton;
    Ref<Button> m_tryFreeButton;
    Ref<PlayerLevel> m_carLevel;  // shows the rank
    Ref<Object> m_ultimateGroup;
    Ref<Label> m_ultimateText;
    Ref<Image> m_ultimateIcon;
    Ref<Canvas> m_canvas;
    bool m_applyRarityColor = true;
    Ref<CanvasGroup> m_canvasGroup;
    // 0 until ShowRank has measured the plate.
    float m_levelPlateHalfWidth = 0;
    // Empty until the first Set.
    std::optional<Settings> m_currentSettings;
};
