#pragma once

#include <string_view>
#include <vector>

#include "engine/objects/Asset.h"

class ArenaBackground;
class Sprite;

/// The settings "Arena Backgrounds": what is seen behind an arena, and above the plate of its room.
class ArenaBackgrounds : public Asset {
public:
    struct BackgroundSettings {
        Ref<ArenaBackground> backgroundTemplate;
        Ref<Sprite> headerSprite;

        static void Describe(auto& settings) {
            settings("backgroundTemplate", &BackgroundSettings::backgroundTemplate);
            settings("headerSprite", &BackgroundSettings::headerSprite);
        }
    };
    std::vector<BackgroundSettings> backgroundSettings;

    /// The first whose template is called so. None, with an error line, when there is none.
    const BackgroundSettings* GetBackgroundSettings(std::string_view templateName) const;

    static void Describe(auto& backgrounds) {
        backgrounds("backgroundSettings", &ArenaBackgrounds::backgroundSettings);
    }
};
