/*
 * Reads a script of timed actions into a map ordered by second, and carries out what is due
 * whenever `Play` is called. The constructor checks the lines, so `Play` can use key names without
 * asking again. A tap becomes a press and a later release. For a place both are entered while
 * reading; for a name the place is sought only when the tap is due, since what is on the screen
 * changes until then.
 */
#include "engine/device/Playback.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/objects/EnumNames.h"
#include "engine/time/ClockState.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"

namespace {
// Between the press and the release of a tap, so that they don't fall on the same second.
constexpr double tapSeconds = 0.05;
}

Playback::Playback(const std::string& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file + " can't be read");
    std::string line;
    for (int number = 1; std::getline(stream, line); ++number) {
        // A comment needs its '#' in the very first column.
        if (line.find_first_not_of(" \t\r") == std::string::npos || line[0] == '#') continue;
        try {
            Read(line);
        } catch (const std::runtime_error& problem) {
            throw std::runtime_error(file + ":" + std::to_string(number) + ": " + problem.what());
        }
    }
}

void Playback::Read(const std::string& line) {
    std::istringstream words(line);
    // Keeps "1.5" readable where the user's locale writes a decimal comma.
    words.imbue(std::locale::classic());
    Step step;
    double time = 0;
    if (!(words >> time >> step.action)) throw std::runtime_error("expected a second and what happens");
    const std::string& action = step.action;
    // A digit after "tap" means a place, anything else a name. Something whose name starts with a
    // digit can therefore be reached only by "try".
    bool isNamed = action == "try" || (action == "tap" && !std::isdigit((words >> std::ws).peek()));
    bool isPlace = !isNamed && (action == "tap" || action == "press" || action == "move");
    bool isKey = action == "down" || action == "up";
    if (isPlace) {
        if (!(words >> step.x >> step.y)) throw std::runtime_error(action + " needs x and y");
    } else if (isKey) {
        words >> step.text;
        if (!EnumNamed<Key>(step.text)) throw std::runtime_error("there is no key \"" + step.text + "\"");
    } else if (action == "skip") {
        if (!(words >> step.seconds)) throw std::runtime_error("skip needs a number of seconds");
    } else if (isNamed || action == "type" || action == "picture") {
        // Takes the rest of the line, so names and typed text may hold blanks.
        std::getline(words >> std::ws, step.text);
        if (isNamed && step.text.empty()) throw std::runtime_error(action + " needs a name or a place");
        if (action == "picture" && step.text.empty()) throw std::runtime_error("a picture needs a file");
    } else if (action != "release") {
        throw std::runtime_error("nobody knows how to \"" + action + "\"");
    }
    // "1.5 tap 640 430" becomes a press at 1.5 and a release at 1.55, which the last line of this
    // method enters.
    if (action == "tap" && isPlace) {
        step.action = "press";
        m_steps.emplace(time, step);
        step.action = "release";
        time += tapSeconds;
    }
    // Steps of the same second keep their order in the file, as a multimap puts equal keys behind
    // each other.
    m_steps.emplace(time, step);
}

void Playback::Play(double seconds) {
    while (!m_steps.empty() && m_steps.begin()->first <= seconds) {
        // Taken out before it is carried out, since `TapByName` adds to the map. Looking at the
        // beginning anew each time keeps the loop valid after that.
        Step step = m_steps.extract(m_steps.begin()).mapped();
        auto& [action, text, x, y, skipped] = step;
        // The file counts y from the top, `Pointers` from the bottom: on a screen 720 high, 430
        // becomes 290.
        Vector2 place = {x, Screen::size().y - y};
        if (action == "press")
            Pointers::Down(Pointers::mouse, place);
        else if (action == "move")
            Pointers::Move(Pointers::mouse, place);
        else if (action == "release")
            Pointers::Up(Pointers::mouse, Pointers::position());
        else if (action == "tap" || action == "try")
            TapByName(step, seconds);
        else if (action == "skip")
            ClockState::Shared().SkipWallTime(skipped);
        else if (action == "down")
            Input::Press(*EnumNamed<Key>(text));
        else if (action == "up")
            Input::Release(*EnumNamed<Key>(text));
        else if (action == "picture")
            Application::TakePicture(text);
        else
            Input::Type(text);
    }
}

void Playback::TapByName(const Step& step, double seconds) {
    Reach reach = Reach::For(step.text);
    if (reach) {
        Pointers::Down(Pointers::mouse, reach.place);
        // Counts from the moment of playing, not from the step's own second. If a tap due at 1 is
        // played at 1.2, its release waits until 1.25 and the finger still stays down long enough.
        m_steps.emplace(seconds + tapSeconds, Step{"release"});
    } else if (step.action == "tap") {
        Log::Error("the tap at {0:0.#} s went nowhere: {1}", seconds, reach.problem);
    }
}

bool Playback::takesPictures() const {
    // Looks only at steps still to come, so this turns false once the last picture is taken.
    return std::any_of(m_steps.begin(), m_steps.end(),
                       [](auto& entry) { return entry.second.action == "picture"; });
}
