#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// One sound as layers of sox effects. content/sounds/README.md explains how it is written.
struct Recipe {
    struct Layer {
        std::string level, start;  // dB against the other layers, seconds
        std::vector<std::string> words;
    };

    std::string name, length, peak, drive = "0";
    std::vector<std::string> pitches = {"1"};  // one for each variant
    std::vector<Layer> layers;
    double quietest = 0, loudest = 0;  // the band of its family
};

/// Nothing but known effects, shapes, notes and numbers passes, so a recipe can name no file.
std::vector<Recipe> ReadRecipes(const std::filesystem::path& file);

/// The commands that make one variant. `folder` takes the layers, `result` the sound.
std::vector<std::vector<std::string>> Commands(const Recipe& recipe, int variant, const std::string& folder,
                                               const std::string& result);
