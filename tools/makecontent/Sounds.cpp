/*
 * Collects tunes and effect recipes as Sound values, each with commands written for the
 * placeholder folder MAKING, then works through them on several threads. AddMusic and AddEffects
 * only describe the work; nothing runs before the ForEach in MakeSounds. There each sound goes
 * through Make, which runs its commands unless the store has the result, and then Measure, which
 * throws when the numbers miss their limits. The measured values keep the order of the sounds and
 * become sounds/clips.json.
 */
#include "tools/makecontent/Sounds.h"

#include <cmath>
#include <iterator>
#include <regex>
#include <sstream>
#include <stdexcept>

#include "tools/makecontent/Clip.h"
#include "tools/makecontent/Files.h"
#include "tools/makecontent/Json.h"
#include "tools/makecontent/Output.h"
#include "tools/makecontent/Recipe.h"
#include "tools/makecontent/Store.h"
#include "tools/makecontent/Work.h"

namespace fs = std::filesystem;

namespace {

// The length of a loop is counted in samples of this rate, so fluidsynth must play at it too. The
// effects do not follow it: Commands writes its own 44100.
constexpr int rate = 44100;
constexpr char instruments[] = "/usr/share/sounds/sf2/TimGM6mb.sf2";

/// One file to be heard. Commands write into the folder "MAKING" and end with "MAKING/sound.wav".
struct Sound {
    std::string name, file;  // all variants share the name
    std::vector<std::vector<std::string>> commands;
    std::string notes;  // written to "MAKING/notes.abc" first
    bool loops = false;
    double quietest = 0, loudest = 0;
};

void AddEffects(const fs::path& file, std::vector<Sound>& sounds) {
    for (const Recipe& recipe : ReadRecipes(file)) {
        // Three pitches of "shot" give the files shot1, shot2 and shot3, all with the name shot; a
        // single pitch gives plain shot.
        const int variants = static_cast<int>(recipe.pitches.size());
        for (int i = 0; i < variants; ++i) {
            sounds.push_back({
                .name = recipe.name,
                .file = recipe.name + (variants > 1 ? std::to_string(i + 1) : ""),
                .commands = Commands(recipe, i, "MAKING", "MAKING/sound.wav"),
                .quietest = recipe.quietest,
                .loudest = recipe.loudest,
            });
        }
    }
}

/// The words behind "%%KEY" in a tune.
std::vector<std::string> Words(const std::string& notes, const std::string& key) {
    std::smatch line;
    // For "%%loop 32" and the key "loop" this gives {"32"}. The first such line counts, and a
    // missing one gives an empty list, which AddMusic relies on.
    if (!std::regex_search(notes, line, std::regex("(^|\n)%%" + key + " ([^\n]*)"))) return {};
    std::istringstream words(line[2]);
    return {std::istream_iterator<std::string>(words), {}};
}

void AddMusic(const fs::path& file, std::vector<Sound>& sounds) {
    Sound sound{.notes = ReadFile(file)};
    const std::vector<std::string> beats = Words(sound.notes, "loop"), length = Words(sound.notes, "length");
    const std::vector<std::string> loudness = Words(sound.notes, "loudness"),
                                   master = Words(sound.notes, "master");
    std::smatch tempo;
    if (beats.size() + length.size() != 1 || loudness.size() != 2 ||
        !std::regex_search(sound.notes, tempo, std::regex("\nQ:1/4=(\\d+)"))) {
        throw std::runtime_error(file.string() +
                                 ": needs Q:1/4=TEMPO, %%loudness and either %%loop or %%length");
    }
    sound.quietest = std::stod(loudness[0]);
    sound.loudest = std::stod(loudness[1]);
    sound.loops = !beats.empty();
    sound.name = sound.file = (sound.loops ? "music/" : "") + file.stem().string();

    std::vector<std::string> finish = {"sox",  "-D", "MAKING/played.wav", "-b", "16", "MAKING/sound.wav",
                                       "gain", "-6"};
    finish.insert(finish.end(), master.begin(), master.end());
    if (sound.loops) {
        // The piece is written to be played twice. The second time begins with the echo of the first one's
        // end, so it follows itself without a seam.
        const double samples = std::stod(beats[0]) * 60 / std::stod(tempo[1]) * rate;
        // With %%loop 32 and Q:1/4=120 a pass lasts 32 * 60 / 120 = 16 s, so 705600 samples. trim
        // skips that many and keeps as many; rounding once gives both the same whole number.
        const std::string pass = std::to_string(std::llround(samples)) + "s";
        finish.insert(finish.end(), {"trim", pass, pass});
    } else {
        const double seconds = std::stod(length[0]);
        finish.insert(finish.end(), {"fade", "t", "0", length[0], std::to_string(seconds / 4)});
    }
    // Each command reads what the one before it wrote: notes.abc, notes.mid, played.wav and at
    // last sound.wav.
    sound.commands = {
        {"abc2midi", "MAKING/notes.abc", "-o", "MAKING/notes.mid"},
        {"fluidsynth", "-ni", "-q", "-R", "0", "-C", "0", "-g", "0.5", "-r", std::to_string(rate), "-O",
         "s24", "-F", "MAKING/played.wav", instruments, "MAKING/notes.mid"},
        finish,
    };
    sounds.push_back(std::move(sound));
}

fs::path Make(const Sound& sound, const Store& store) {
    // The key holds MAKING and not the real folder, whose name can differ from run to run, or an
    // earlier result would not be found again. A changed word or note gives a new key.
    std::string recipe = "sound\n" + sound.notes;
    for (const std::vector<std::string>& command : sound.commands) {
        for (const std::string& word : command) recipe += word + " ";
    }
    return store.Take(recipe, [&](const fs::path& fresh) {
        const fs::path folder = fresh.string() + "-parts";
        fs::create_directories(folder);
        if (!sound.notes.empty()) WriteFile(folder / "notes.abc", sound.notes);
        for (std::vector<std::string> command : sound.commands) {
            for (std::string& word : command) {
                if (word.starts_with("MAKING")) word.replace(0, 6, folder);
            }
            // Run throws when a command fails, so this is the output of one that succeeded.
            // abc2midi and fluidsynth may print something, sox may not.
            const std::string words = Run(command);
            // A warning of sox means clipping or an effect that does nothing.
            if (command[0] == "sox" && !words.empty()) throw std::runtime_error(sound.file + ": " + words);
        }
        // The sound moves to the path that Take expects only after every command has succeeded.
        fs::rename(folder / "sound.wav", fresh);
        fs::remove_all(folder);
    });
}

/// Nobody listens to each build, so numbers do.
Json Measure(const Sound& sound, const fs::path& wav) {
    const Clip clip(wav);
    const double peak = clip.Peak(), loudness = clip.Loudness(450), silence = clip.SilenceBefore();
    std::ostringstream faults;
    // Recipes can ask for -3 at most. The limit here is a little wider, so a measured -2.98 still
    // passes.
    if (peak > -2.95) faults << " peaks at " << peak << " dB, above -3;";
    if (loudness < sound.quietest || loudness > sound.loudest) {
        faults << " is as loud as " << loudness << ", not between " << sound.quietest << " and "
               << sound.loudest << ";";
    }
    if (silence > 0.005) faults << " begins after " << silence << " s of silence;";
    if (sound.loops && clip.SeamStep() > 0.01)
        faults << " has a step of " << clip.SeamStep() << " at its seam;";
    if (!faults.str().empty()) throw std::runtime_error("sound " + sound.file + ":" + faults.str());

    const auto rounded = [](double value, double steps) { return std::round(value * steps) / steps; };
    return {{"clip", sound.file},
            {"seconds", rounded(clip.seconds(), 1000)},
            {"samples", clip.samples()},
            {"rate", clip.rate},
            {"loops", sound.loops},
            {"peak", rounded(peak, 10)},
            {"loudness", rounded(loudness, 10)}};
}

}  // namespace

void MakeSounds(const std::vector<fs::path>& sources, const Store& store, Output& output) {
    std::vector<Sound> sounds;  // music takes longest, so it begins
    for (const fs::path& source : sources) {
        for (const fs::path& file : FilesBelow(source / "music")) {
            if (file.extension() == ".abc") AddMusic(file, sounds);
        }
    }
    for (const fs::path& source : sources) {
        for (const fs::path& file : FilesBelow(source / "sounds")) {
            if (file.extension() == ".sfx") AddEffects(file, sounds);
        }
    }
    if (sounds.empty()) return;

    // One slot for each sound, made beforehand, so the threads write without a lock and clips.json
    // keeps its order whoever finishes first.
    std::vector<Json> measured(sounds.size());
    ForEach(static_cast<int>(sounds.size()), [&](int i) {
        const Sound& sound = sounds[i];
        const fs::path wav = Make(sound, store);
        output.Put("sounds/" + sound.file + ".wav", wav);
        std::ostringstream recipe;
        // The name of wav comes from the key of its commands, so a changed sound is measured anew.
        // ownWork does the same when this program changes, for instance a limit in Measure.
        recipe << "measure " << store.ownWork() << wav << sound.file << sound.quietest << sound.loudest;
        // When Measure throws, no entry is stored, so the same sound fails again in the next run.
        measured[i] = ReadJson(store.Take(
            recipe.str(), [&](const fs::path& file) { WriteFile(file, Measure(sound, wav).dump()); }));
    });

    Json list = Json::object();
    // Variants share a name, so shot1 and shot2 end up in one list under shot.
    for (std::size_t i = 0; i < sounds.size(); ++i) list[sounds[i].name].push_back(measured[i]);
    const std::string text = list.dump(1);
    output.Put("sounds/clips.json", store.Take(text, [&](const fs::path& file) { WriteFile(file, text); }));
}
