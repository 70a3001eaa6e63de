/*
 * Takes the program from its command line to its exit code. The constructor reads the options,
 * seeds the draws, settles the data folder and opens the window; Run then follows the window and
 * makes frames until the quitting flag is set, and closes the scenes. The loop, the frame work and
 * the static methods share their state through Shared(). Quit only sets flags there, so a last
 * frame and the handlers still follow, while Abort and LoseDisplay leave through _Exit and clean
 * up by themselves first.
 */
#include "engine/device/Application.h"

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>
#include <random>
#include <sstream>
#include <thread>
#include <utility>

#include "engine/audio/AudioOutput.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/DeviceFacts.h"
#include "engine/device/LargeBlocks.h"
#include "engine/device/Option.h"
#include "engine/device/Playback.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/files/DataFolder.h"
#include "engine/files/ReadAhead.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Asset.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

Application::Moment Application::paused;
Application::Moment Application::resumed;
Application::Moment Application::quitting;

namespace {

const Option headless("--headless", "", "no window, no sound, as fast as the machine can");
const Option size("--size", "1280x720", "width and height of the picture in pixels");
const Option notch("--notch", "", "keeps the edges clear as a phone with a notch does");
const Option frames("--frames", "N", "ends after so many frames");
const Option input("--input", "FILE", "plays taps and keys, a line each: 1 tap PlayButton, 2 down Right");
const Option picture("--picture", "FILE.png", "saves the last frame");
const Option data("--data", "DIR", "keeps its files there; without a window it otherwise keeps none");
const Option help("--help", "", "lists this and ends");
const Option seedOption("--seed", "N", "the same number gives the same draws");

// A signal handler may do little more than set a flag of this type. FollowWindow turns it into an
// ordinary Quit.
volatile std::sig_atomic_t wasStopped = 0;

struct State {
    Window* window = nullptr;
    std::optional<Playback> playback;
    std::filesystem::path forgottenFolder;
    bool isPaused = false;
    bool isQuitting = false;
    bool isAborted = false;
    std::string wantedPicture;  // the file that the coming frame goes to
    bool isPictureSaved = false;
    int exitCode = 0;
    uint64_t seed = 0;
};

State& Shared() {
    static State state;
    return state;
}

[[noreturn]] void Refuse(const std::string& problem) {
    std::fprintf(stderr, "%s\n\nOptions:\n%s", problem.c_str(), Option::List().c_str());
    std::exit(2);
}

/// Window systems set the process's locale, for a moment or for good, while other threads read numbers. Those
/// keep their point, whatever the desktop writes.
void KeepDecimalPoint() {
    // It would win over the one for numbers.
    const char* all = std::getenv("LC_ALL");
    // The value is copied because changing the environment may invalidate the pointer from getenv.
    // With LC_ALL=de_DE.UTF-8, the other parts take over de_DE.UTF-8, and only numbers change to
    // C.
    if (const std::string language = all ? all : ""; !language.empty()) {
        for (const char* part : {"LANG", "LC_CTYPE", "LC_COLLATE", "LC_MESSAGES", "LC_MONETARY", "LC_TIME"})
            setenv(part, language.c_str(), 1);
        unsetenv("LC_ALL");
    }
    setenv("LC_NUMERIC", "C", 1);
}

// signal() gives back the former handler, which is how an ignored SIGHUP is noticed and then
// restored. That also holds for the second call, with SIG_DFL, in Abort.
void WhenStopped(void (*handler)(int)) {
    std::signal(SIGTERM, handler);
    std::signal(SIGINT, handler);
    // Whoever started the game to outlive its terminal means it.
    if (std::signal(SIGHUP, handler) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

// The error code keeps a failed removal from throwing, as this also runs in the destructor and
// just before _Exit.
void RemoveForgottenFolder() {
    std::error_code problem;
    if (!Shared().forgottenFolder.empty()) std::filesystem::remove_all(Shared().forgottenFolder, problem);
}

Vector2 WantedSize() {
    if (!size.isGiven()) return {1280, 720};
    int width = 0, height = 0;
    char rest = 0;
    // The last %c catches anything behind the height: 1280x720 fills two values and passes,
    // 1280x720p fills three and is refused.
    if (std::sscanf(size.text().c_str(), "%dx%d%c", &width, &height, &rest) != 2 || width < 16 ||
        height < 16 || width > 8192 || height > 8192)
        Refuse("--size needs something like 1280x720, not \"" + size.text() + "\"");
    return {static_cast<float>(width), static_cast<float>(height)};
}

/// One of all files of the content that isn't there, or "".
std::string MissingFile() {
    std::string list;
    // The content lists its own files, one name a line, under the name "files". If the list can't
    // be read, it is itself the missing one.
    if (!Content::ReadFile("files", list)) return "files";
    std::istringstream files(list);
    for (std::string file; std::getline(files, file);)
        if (!Content::Exists(file)) return file;
    return "";
}

void ChooseDataFolder() {
    if (data.isGiven()) return DataFolder::path(data.text());
    if (headless.isGiven()) Application::ForgetData();
}

void OpenWindow(Vector2 wanted) {
    Screen::size(wanted);
    if (notch.isGiven()) Screen::ActAsIfNotched();
    // Pictures need something to draw into, so a headless run that takes some gets an off-screen
    // window. Any other headless run leaves the window null, and the code below checks for that.
    bool takesPictures = picture.isGiven() || (Shared().playback && Shared().playback->takesPictures());
    if (headless.isGiven() && !takesPictures) return Frame::isSeen(false);
    bool isSeen = !headless.isGiven();
    Shared().window = new Window(isSeen ? Window::Kind::Seen : Window::Kind::OffScreen, wanted);
    if (std::string png; isSeen && Content::ReadFile("icon.png", png))
        Shared().window->icon(Bitmap::FromPng(png));
    Renderer::Start();
}

/// The window takes longest, so all else that can be done without it is done meanwhile.
void OpenForPlayer(Vector2 wanted) {
    LargeBlocks::WarmUp();
    ReadAhead::Begin();
    AudioOutput::OpenDuring([wanted] { OpenWindow(wanted); });
}

/// Whether somebody will look at the coming frame.
bool IsSeen() {
    // An off-screen window counts only once the game is quitting, for the frame that --picture
    // saves. TakePicture switches drawing on for itself.
    return Shared().window && (!headless.isGiven() || Shared().isQuitting);
}

void FollowWindow() {
    State& state = Shared();
    if (wasStopped) Application::Quit();
    if (!state.window) return;
    state.window->TakeEvents();
    // Equal values mean that nothing changed, so paused and resumed are each told once per change
    // and not in every round.
    if (state.window->isHidden() == state.isPaused) return;
    state.isPaused = !state.isPaused;
    AudioOutput::Pause(state.isPaused);
    (state.isPaused ? Application::paused : Application::resumed)();
}

/// Sleeps away what is left of a frame's time, a little less, since showing the picture may wait as well.
void KeepPace(std::chrono::steady_clock::time_point frameBegan) {
    using namespace std::chrono;
    // At 60 frames a second this is 16.7 - 1 = 15.7 ms, counted from the frame's beginning. The
    // lower limit of 1 prevents a division by zero, and a time already past doesn't sleep.
    auto length = duration<double>(1.0 / std::max(Clock::targetFrameRate(), 1)) - milliseconds(1);
    std::this_thread::sleep_until(frameBegan + duration_cast<steady_clock::duration>(length));
}

void SavePicture(const std::string& file) {
    if (Renderer::ReadFrame().Save(file)) return;
    Log::Error("{0} can't be written", file);
    Shared().exitCode = 1;
}

const FrameWork play(
    Stage::Input,
    [] {
        if (Shared().playback) Shared().playback->Play(Clock::realTime());
    },
    -100);

const FrameWork show(
    Stage::Picture,
    [] {
        State& state = Shared();
        if (!state.window) return;
        // The exchange empties the name, so one call of TakePicture saves one frame.
        if (!state.wantedPicture.empty()) SavePicture(std::exchange(state.wantedPicture, {}));
        if (state.isQuitting && picture.isGiven()) {
            // Set even if saving fails, so that Run doesn't draw another frame for the same
            // picture.
            state.isPictureSaved = true;
            SavePicture(picture.text());
        }
        state.window->Present();
    },
    Renderer::place + 100);

}  // namespace

// upper_bound finds the first listener with a higher place, so those with equal places keep the
// order in which they were added.
void Application::Moment::Add(int place, Handler<> handler) {
    auto after = std::upper_bound(m_listeners.begin(), m_listeners.end(), place,
                                  [](int own, const Listener& other) { return own < other.place; });
    m_listeners.insert(after, {place, std::move(handler)});
}

void Application::Moment::operator()() {
    std::erase_if(m_listeners, [](const Listener& one) { return !one.handler.isAlive(); });
    // Handlers may add or remove listeners, which would upset a loop over m_listeners itself. One
    // added meanwhile waits for the next time.
    auto listeners = m_listeners;
    for (auto& listener : listeners) {
        // A handler called earlier in this loop may have ended the object of a later one.
        if (!listener.handler.isAlive()) continue;
        // One failing handler must not keep the rest from running, least of all when the game
        // quits.
        try {
            listener.handler();
        } catch (const std::exception& problem) {
            Log::Error("a handler for pause, resume or quit failed: {0}", problem.what());
        }
    }
}

Application::Application(int argc, char** argv, const std::vector<std::string>& withoutDisplay) {
    std::signal(SIGPIPE, SIG_IGN);  // a closed connection is an error to handle, not the end
    WhenStopped([](int) { wasStopped = 1; });
    // Other threads must not read the environment while it changes, so this comes before window
    // and sound are opened.
    KeepDecimalPoint();
    std::vector<std::string> line(argv + 1, argv + argc);
    std::string problem = Option::Read(line);
    if (problem.empty() && help.isGiven()) {
        std::printf("Options:\n%s", Option::List().c_str());
        std::exit(0);
    }
    // The line is read a second time with the extra words in front: "--size 800x600" becomes
    // "--headless --size 800x600".
    if (problem.empty() && !headless.isGiven() && !Window::hasDisplay()) {
        // What was asked for comes last and wins.
        line.insert(line.begin(), withoutDisplay.begin(), withoutDisplay.end());
        std::string all;
        for (auto& word : line) all += " " + word;
        Log::Info("there is no display, so this goes on as{0}", all);
        problem = Option::Read(line);
    }
    if (!problem.empty()) Refuse(problem);
    Vector2 wanted = WantedSize();
    if (input.isGiven()) try {
            Shared().playback.emplace(input.text());
        } catch (const std::runtime_error& wrong) {
            Refuse(wrong.what());
        }

    // Small enough that `--seed` can name it again, also with the number of a fight added.
    constexpr uint64_t seeds = 1'000'000'000;
    // A drawn 4294967295 becomes 294967295. A given number is used as it is.
    Shared().seed =
        seedOption.isGiven() ? static_cast<uint64_t>(seedOption.number()) : std::random_device()() % seeds;
    Random::Game().Seed(Shared().seed);
    // A generator of its own, so draws from one don't move the other on. With --seed 7 they begin
    // with 7 and 8.
    Random::Looks().Seed(Shared().seed + 1);
    ChooseDataFolder();
    if (std::string file = MissingFile(); !file.empty())
        Abort(Format("{0}/{1} is missing. Please install the game again.", Content::folder(), file));
    if (headless.isGiven()) DeviceFacts::Own().language = "English";  // the same run on every machine
    // A driven clock makes Run take DrivenFrame instead of the measured time, and leave out the
    // sleep.
    if (headless.isGiven()) Clock::Drive(Clock::UtcMilliseconds());
    try {
        if (headless.isGiven())
            OpenWindow(wanted);
        else
            OpenForPlayer(wanted);
    } catch (const std::runtime_error& wrong) {
        std::fprintf(stderr, "%s\n", wrong.what());
        // std::exit doesn't run the destructor of this half-made object, so the sound is closed
        // here.
        AudioOutput::Close();
        std::exit(1);
    }
}

Application::~Application() {
    AudioOutput::Close();
    if (Shared().window) Renderer::Stop();
    RemoveForgottenFolder();
}

void Application::ClaimDataFolder() {
    // The log is opened only after the claim, so a second game doesn't write into the log of the
    // one that holds the folder.
    if (!DataFolder::Claim()) Abort(GAME_TITLE " is running already with the files in " + DataFolder::path());
    // What a player can send along when something went wrong.
    if (!headless.isGiven()) Log::ToFile(DataFolder::path() + "/log.txt");
}

int Application::Run() {
    State& state = Shared();
    auto before = std::chrono::steady_clock::now();
    while (!state.isQuitting) {
        FollowWindow();
        // During a pause the loop only follows the window. If the game quits meanwhile, one last
        // frame still runs.
        if (state.isPaused && !state.isQuitting) continue;
        // With --frames 3, Quit comes as soon as frame() gives 2. It stands before IsSeen, so the
        // frame that follows already counts as the last.
        if (frames.isGiven() && Clock::frame() + 1 >= frames.number()) Quit();
        auto now = std::chrono::steady_clock::now();
        double passed = std::chrono::duration<double>(now - before).count();
        before = now;
        Frame::isSeen(IsSeen());
        Frame::Run(Clock::isDriven() ? Clock::DrivenFrame() : passed);
        if (!Clock::isDriven()) KeepPace(now);
    }
    // Somebody quit after the last frame was drawn.
    if (picture.isGiven() && !state.isPictureSaved) Frame::Show();
    Close();
    return state.exitCode;
}

void Application::Close() {
    // The handlers come first, while the objects of the scenes still exist.
    quitting();
    Scenes::CloseAll();
}

void Application::Quit(int code) {
    // The first call wins; later ones change neither the flag nor the exit code.
    if (Shared().isQuitting) return;
    Shared().isQuitting = true;
    Shared().exitCode = code;
    // Quit may come in the middle of a frame. With an off-screen window, that frame is now one to
    // be seen.
    Frame::isSeen(IsSeen());
}

void Application::Abort(const std::string& message, int code) {
    Log::Error("{0}", message);
    RemoveForgottenFolder();
    Shared().isAborted = true;
    WhenStopped(SIG_DFL);  // no frame comes any more that would notice
    // The message box is only for a player at a window, and is left out when a signal has already
    // asked the game to stop.
    if (!headless.isGiven() && code == 1 && !wasStopped) Window::ShowMessage(message);
    // _Exit doesn't flush open streams, so text still in their buffers would be lost.
    std::fflush(nullptr);
    std::_Exit(code);
}

void Application::LoseDisplay() {
    Log::Info("the display is gone, and the game ends with it");
    // The display may go while Abort is showing its message. Then no quit handler may run, as
    // Abort saves nothing.
    if (!Shared().isAborted) Close();
    RemoveForgottenFolder();
    std::fflush(nullptr);
    std::_Exit(0);
}

void Application::TakePicture(const std::string& file) {
    // The file is written when the frame reaches its Picture stage; a second call before that
    // replaces the name.
    Shared().wantedPicture = file;
    Frame::isSeen(Shared().window != nullptr);
}

bool Application::isQuitting() {
    return Shared().isQuitting;
}

bool Application::isHeadless() {
    return headless.isGiven() || !Shared().window;
}

void Application::ForgetData() {
    // A second call keeps the folder of the first.
    if (!Shared().forgottenFolder.empty()) return;
    // mkdtemp replaces the six X in place and creates the folder, hence the string that can be
    // changed. The game's files go into "data" below it, and the whole folder is removed at the
    // end.
    std::string folder = (std::filesystem::temp_directory_path() / GAME_NAME "-XXXXXX").string();
    if (!mkdtemp(folder.data())) Refuse("there is no room for a temporary folder");
    Shared().forgottenFolder = folder;
    DataFolder::path(folder + "/data");
}

bool Application::isDataChosen() {
    return data.isGiven();
}

uint64_t Application::seed() {
    return Shared().seed;
}
