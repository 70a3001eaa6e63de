/*
 * Turns a text of sound recipes into sox command lines. ReadRecipes goes from top to bottom: a
 * loudness line sets the band for the recipes after it, an unindented line begins a recipe, and an
 * indented one adds a layer to the latest. Commands then gives one command per layer and a last
 * one that mixes the layer files, so they must run in that order. It relies on the checks of
 * ReadRecipes and makes none itself.
 */
#include "tools/makecontent/Recipe.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <stdexcept>

#include "tools/makecontent/Files.h"

namespace {

// Commands also uses this list to see where the arguments of synth end, so a new effect must be
// added here before a recipe can use it.
const std::set<std::string> effects = {"synth",   "trim",     "fade",      "gain",      "highpass",
                                       "lowpass", "bandpass", "equalizer", "overdrive", "echo"};
const std::set<std::string> shapes = {
    "sine", "triangle", "square", "sawtooth", "whitenoise", "pinknoise", "brownnoise", "mix",
    "amod", "fmod",     "q",      "h",        "t",          "l",         "p",          "@"};

bool IsNumber(const std::string& word) {
    static const std::regex number("-?(\\d+\\.?\\d*|\\.\\d+)");
    return std::regex_match(word, number);
}

/// 480, .09, F5; 480/130 is a sweep, 1.5o a width in octaves, 2k is 2000.
bool IsValue(const std::string& word) {
    static const std::string number = "(\\d+\\.?\\d*|\\.\\d+|[A-G]#?\\d)";
    static const std::regex value(number + "([:/]" + number + ")?[ok]?");
    return std::regex_match(word, value);
}

}  // namespace

std::vector<Recipe> ReadRecipes(const std::filesystem::path& file) {
    std::vector<Recipe> recipes;
    // These stay in force until the next loudness line. 0 means that none has come yet, which is
    // why quietest must be below 0 further down.
    double quietest = 0, loudest = 0;
    std::istringstream text(ReadFile(file));
    std::string line;
    for (int number = 1; std::getline(text, line); ++number) {
        const auto need = [&](bool condition, const std::string& what) {
            if (!condition)
                throw std::runtime_error(file.string() + ":" + std::to_string(number) + ": " + what);
        };
        std::istringstream parts(line);
        const std::vector<std::string> words(std::istream_iterator<std::string>(parts), {});
        if (words.empty() || words[0] == "#") continue;

        if (std::isspace(static_cast<unsigned char>(line[0]))) {
            need(!recipes.empty() && words.size() > 3 && IsNumber(words[1]) && IsNumber(words[2]),
                 "a layer is a name, its level, its start and effects");
            const std::vector<std::string> made(words.begin() + 3, words.end());
            need(made[0] == "synth", "a layer begins with synth");
            for (const std::string& word : made) {
                need(effects.contains(word) || shapes.contains(word) || IsValue(word),
                     "'" + word + "' is unknown");
            }
            recipes.back().layers.push_back({words[1], words[2], made});
        } else if (words[0] == "loudness") {
            need(words.size() == 3 && IsNumber(words[1]) && IsNumber(words[2]), "loudness takes two numbers");
            quietest = std::stod(words[1]);
            loudest = std::stod(words[2]);
        } else {
            std::map<std::string, std::vector<std::string>> settings;
            // A number goes to the setting named last: "shot length 0.4 peak -6 pitch 1 1.1" gives
            // length {0.4}, peak {-6} and pitch {1, 1.1}, so two variants.
            for (std::size_t i = 1, key = 1; i < words.size(); ++i) {
                if (IsNumber(words[i])) {
                    settings[words[key]].push_back(words[i]);
                } else {
                    key = i;
                    need(words[i] == "length" || words[i] == "peak" || words[i] == "drive" ||
                             words[i] == "pitch",
                         "'" + words[i] + "' is unknown");
                }
            }
            need(settings["length"].size() == 1 && settings["peak"].size() == 1, "needs a length and a peak");
            need(std::stod(settings["peak"][0]) <= -3, "peak above -3 dB");
            need(quietest < 0, "its family has no loudness");
            Recipe recipe{.name = words[0], .length = settings["length"][0], .peak = settings["peak"][0]};
            recipe.quietest = quietest;
            recipe.loudest = loudest;
            if (!settings["drive"].empty()) recipe.drive = settings["drive"][0];
            if (!settings["pitch"].empty()) recipe.pitches = settings["pitch"];
            recipes.push_back(std::move(recipe));
        }
    }
    return recipes;
}

std::vector<std::vector<std::string>> Commands(const Recipe& recipe, int variant, const std::string& folder,
                                               const std::string& result) {
    using Words = std::vector<std::string>;
    const auto add = [](Words& words, const Words& more) {
        words.insert(words.end(), more.begin(), more.end());
    };
    // -R repeats the same random numbers in every run, so equal commands give equal noise; -D
    // leaves out dither.
    const Words sox = {"sox", "-R", "-D"};

    std::vector<Words> commands;
    Words mix = sox;
    // sox -m wants at least two inputs, so a single layer goes through as a sequence of one.
    add(mix, {recipe.layers.size() > 1 ? "-m" : "--combine=sequence"});
    for (std::size_t i = 0; i < recipe.layers.size(); ++i) {
        const Recipe::Layer& layer = recipe.layers[i];
        Words words = layer.words;
        // Each layer and variant takes its piece from another place in the noise.
        char place[32];
        // Layer 1 of variant 2 gets 0.1 + 0.31 + 4.6, so "5.01".
        std::snprintf(place, sizeof place, "%.2f", 0.1 + 0.31 * double(i) + 2.3 * variant);
        std::ranges::replace(words, "@", std::string(place));
        // After the last synth the layer gets quieter, which leaves room for filters and overdrive.
        auto after = std::find(words.rbegin(), words.rend(), "synth").base();
        while (after != words.end() && !effects.contains(*after)) ++after;
        // "synth 0.2 sine 440 lowpass 900" becomes "synth 0.2 sine 440 gain -12 lowpass 900". With
        // no effect behind the last synth the gain goes to the end.
        words.insert(after, {"gain", "-12"});

        const std::string file = folder + "/" + std::to_string(i) + ".wav";
        Words command = sox;
        add(command, {"-r", "44100", "-n", "-c", "1", "-b", "32", file});
        add(command, words);
        // The silence of recipe.length at the end makes every layer last at least that long, so
        // the fade of the mix has enough to cut at recipe.length.
        add(command, {"gain", "-n", layer.level, "pad", layer.start, recipe.length});
        commands.push_back(std::move(command));
        mix.push_back(file);
    }
    add(mix, {"-b", "16", "-c", "2", result});
    if (recipe.drive != "0") add(mix, {"gain", "-n", "-2", "overdrive", recipe.drive, "0", "gain", "-6"});
    const std::string quarter = std::to_string(std::stod(recipe.length) / 4);
    // The fade comes before speed, so length counts at pitch 1: a length of 0.4 fades over its
    // last 0.1 s, and pitch 2 then plays it in 0.2 s. rate brings the result back to 44100, and
    // gain -n stands last because the steps before it can move the peak.
    add(mix, {"highpass", "30", "fade", "t", "0", recipe.length, quarter, "speed", recipe.pitches[variant],
              "rate", "44100", "fade", "t", "0.0005", "gain", "-n", recipe.peak});
    commands.push_back(std::move(mix));
    return commands;
}
