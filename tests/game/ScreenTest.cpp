/*
 * Runs the whole game inside a test, frame by frame on a driven clock, and plays it with simulated
 * touches and keys. Start keeps its setup and hands over to Launch, which Restart and RestartFrom
 * reach again once End has torn the game down. The hands and eyes then alternate input or
 * questions with driven frames. Data folder, login scene and visibility are shared by the whole
 * process, so the constructor takes them over and the destructor puts them back for the next test.
 */
#include "tests/game/ScreenTest.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/files/DataFolder.h"
#include "engine/files/PreferenceStore.h"
#include "engine/graphics/Renderer.h"
#include "engine/objects/Asset.h"
#include "engine/time/ClockState.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/network/requests/ServerAuthorization.h"
#include "game/player/Player.h"
#include "game/player/SaveController.h"
#include "game/start/BackEndAtHome.h"
#include "game/start/Login.h"
#include "tests/PictureTest.h"
#include "tests/game/QuickBalance.h"

namespace fs = std::filesystem;

namespace {

constexpr int64_t firstMorning = 1'767'600'000'000;  // a Monday, 8 o'clock UTC
constexpr int finger = 0;
int foldersMade = 0;  // no name comes twice, or what was once read there would count again

std::string SaveName() {
    return fs::path(SaveController::GetProgressPath()).filename();
}

/// With the device's key, which lies beside the folder.
void CopyFiles(const std::string& from, const std::string& to) {
    // The target has to be empty, since without an overwrite option fs::copy throws on a file that
    // already exists. NewFolder sees to that with a new number each time.
    fs::copy(from, to, fs::copy_options::recursive);
    if (fs::exists(from + ".key")) fs::copy(from + ".key", to + ".key");
}

/// Fails the test when no finger gets there within the time that a screen may take to come.
Reach Await(std::string_view name) {
    double limit = Clock::realTime() + 5;
    Reach reach = Reach::For(name);
    while (!reach && Clock::realTime() < limit) {
        Frame::RunDriven();
        reach = Reach::For(name);
    }
    if (!reach) {
        ADD_FAILURE() << reach.problem;
        return reach;
    }
    // Nobody touches what has not been seen yet, and in its first picture it may stand elsewhere.
    Frame::RunDriven();
    Reach seen = Reach::For(name);
    // If the object is out of reach again after that extra frame, the earlier place still serves.
    return seen ? seen : reach;
}

}  // namespace

ScreenTest::ScreenTest() : m_firstFolder(DataFolder::path()) {
    Clock::Drive(firstMorning);
    Screen::size({1280, 720});
    Screen::safeArea({});
    Frame::isSeen(false);
    DataFolder::path(NewFolder());
}

ScreenTest::~ScreenTest() {
    End();
    Login::sceneInstead.clear();
    Frame::isSeen(true);
    DataFolder::path(m_firstFolder);
    // Numbers run on across tests, so this test's folders are the last m_folders ones: with 8 made
    // in all and 3 of them here, 5, 6 and 7 go. A key that was not written is no error for
    // remove_all.
    for (int i = foldersMade - m_folders; i < foldersMade; ++i)
        for (const char* ending : {"", ".key"})
            fs::remove_all(m_firstFolder + "-" + std::to_string(i) + ending);
}

std::string ScreenTest::NewFolder() {
    std::string folder = m_firstFolder + "-" + std::to_string(foldersMade++);
    ++m_folders;
    fs::create_directories(folder);
    return folder;
}

// Starting and stopping

void ScreenTest::Start(Setup setup) {
    m_setup = std::move(setup);
    // Written here and not in Launch, so that a restart finds the progress in the copied files
    // instead of this first save again.
    if (!m_setup.save.empty()) DataFolder::Write(SaveName(), m_setup.save);
    Launch();
}

void ScreenTest::Launch() {
    m_balance = std::make_unique<QuickBalance>(m_setup.rows, m_setup.isQuick);
    std::string first = m_setup.scene.empty() ? k::Scenes::MAIN_SCENE : m_setup.scene;
    Login::sceneInstead = m_setup.asksQuestions ? "" : first;
    if (m_setup.isOnline) BackEnd::GoOnline(m_backEnd = std::make_shared<BackEndAtHome>(true));
    GameComponentsLocator::CreateInstance();
    Scenes::Load(k::Scenes::INITIAL_SCENE);
    if (m_setup.asksQuestions) return;
    if (m_setup.isQuick) {
        // No-ads counts as offered long ago, so that the rows say when it pushes itself into the menu.
        ASSERT_TRUE(Until(Player::Instance)) << "the game doesn't start";
        // A 0 becomes 1, while a later time that came with a save stays as it is.
        Player::ads().noAdsShowTimestamp = std::max<int64_t>(Player::ads().noAdsShowTimestamp, 1);
    }
    ASSERT_TRUE(Until([&] { return Scenes::Find(first); })) << "the game doesn't get to " << first;
    if (m_setup.isOnline) ASSERT_TRUE(Until(ServerAuthorization::IsLoggedIn)) << "the game doesn't log in";
    Frame::RunDriven(2);
}

LocalBackEnd::Host& ScreenTest::backEnd() {
    if (!m_backEnd || !m_backEnd->host()) throw std::logic_error("no back end runs: start with isOnline");
    return *m_backEnd->host();
}

// Has to bear being run twice in a row, because Restart calls it and RestartFrom does so again.
// Touches and keys are let go while the scenes still stand, and the balance goes last, so that its
// rows stay in place until the scenes are closed.
void ScreenTest::End() {
    Pointers::CancelAll();
    Input::ReleaseAll();
    Scenes::CloseAll();
    BackEnd::GoOffline();
    m_backEnd.reset();
    Clock::timeScale(1);
    m_balance.reset();
}

void ScreenTest::Restart(double secondsAway) {
    // Quitting is announced while the scenes still stand, and the files are copied after End, so
    // whatever the game writes at either point comes along. The clock jumps while no game runs, as
    // it would for a player who is away.
    Application::quitting();
    End();
    Files files = KeptFiles();
    ClockState::Shared().SkipWallTime(secondsAway);
    RestartFrom(files);
}

ScreenTest::Files ScreenTest::KeptFiles() {
    Files files{NewFolder()};
    CopyFiles(DataFolder::path(), files.folder);
    return files;
}

void ScreenTest::RestartFrom(const Files& files) {
    End();
    // The game gets a second copy, so the given files stay as they were and can be started from
    // again.
    DataFolder::path(NewFolder());
    CopyFiles(files.folder, DataFolder::path());
    Scenes::active(&Scenes::Make("Test"));
    Launch();
}

bool ScreenTest::Open(const std::string& scene) {
    if (k::Scenes::IndexOf(scene) < 0)
        SceneLoader::instance().LoadScene(scene);
    else
        ScenesManager::Open(scene, nullptr, nullptr, false);
    bool isOpen = Until([&] { return Scenes::Find(scene); });
    EXPECT_TRUE(isOpen) << scene << " doesn't open";
    Frame::RunDriven(2);
    return isOpen;
}

// Hands

bool ScreenTest::Tap(std::string_view name) {
    Reach reach = Await(name);
    if (!reach) return false;
    // Press and release fall into separate frames, so the game meets the finger both down and up,
    // and the last frame lets it act on the release.
    Pointers::Down(finger, reach.place);
    Frame::RunDriven();
    Pointers::Up(finger, reach.place);
    Frame::RunDriven();
    return true;
}

bool ScreenTest::CanTap(std::string_view name) {
    return static_cast<bool>(Reach::For(name));
}

bool ScreenTest::Drag(std::string_view name, Vector2 by, float seconds) {
    Reach reach = Await(name);
    if (!reach) return false;
    // A unit is 1/720 of the screen's height: on a screen 1440 high, a way of 100 becomes 200.
    Vector2 way = by * (Screen::size().y / 720);
    // Sixty moves a second, so 0.3 seconds give 18, and the last one lands on the full way.
    // However short the drag, one move remains.
    int steps = std::max(1, static_cast<int>(seconds * 60));
    Pointers::Down(finger, reach.place);
    for (int i = 1; i <= steps; ++i) {
        Pointers::Move(finger, reach.place + way * (static_cast<float>(i) / static_cast<float>(steps)));
        Frame::RunDriven();
    }
    Pointers::Up(finger, reach.place + way);
    Frame::RunDriven();
    return true;
}

void ScreenTest::Press(Key key, float seconds) {
    Input::Press(key);
    Frame::RunDriven();
    Pass(seconds);
    Input::Release(key);
    Frame::RunDriven();
}

void ScreenTest::Type(std::string_view text) {
    Input::Type(text);
    Frame::RunDriven();
}

// Eyes

std::string ScreenTest::Text(std::string_view name) {
    Object* object = FindObject(name);
    Label* label = object ? object->GetBelow<Label>() : nullptr;
    if (!label) ADD_FAILURE() << "no label is seen at " << name;
    return label ? label->text() : "";
}

Json ScreenTest::Saved() {
    return Json::parse(DataFolder::Read(SaveName()).value_or("{}"));
}

void ScreenTest::Picture(const std::string& name) {
    PictureTest::OpenWindow();
    Frame::isSeen(true);
    Frame::RunDriven(2);
    Frame::isSeen(false);
    fs::path folder = fs::path(Content::folder()).parent_path() / "pictures";
    fs::create_directories(folder);
    EXPECT_TRUE(Renderer::ReadFrame().Save(folder / (name + ".png")));
}

void ScreenTest::UsePhone() {
    Screen::size({1560, 720});
    Screen::ActAsIfNotched();
}

void ScreenTest::UseTablet() {
    Screen::size({960, 720});
}

// Time

void ScreenTest::Pass(float seconds) {
    (void)Until([] { return false; }, seconds);
}

bool ScreenTest::Until(const std::function<bool()>& condition, float seconds) {
    // The tenth of a millisecond takes up rounding, as summed frame times may end just short of
    // the limit and would cost a frame more. The condition is asked before the first frame, so
    // what already holds takes no time, and Pass(0) runs no frame at all.
    double limit = Clock::realTime() + static_cast<double>(seconds) - 1e-4;
    while (!condition()) {
        if (Clock::realTime() >= limit) return false;
        Frame::RunDriven();
    }
    return true;
}

bool ScreenTest::UntilThere(std::string_view name, float seconds) {
    return Until([name] { return IsThere(name); }, seconds);
}

bool ScreenTest::UntilGone(std::string_view name, float seconds) {
    return Until([name] { return !IsThere(name); }, seconds);
}

bool ScreenTest::UntilIn(std::string_view scene, float seconds) {
    return Until([scene] { return Scenes::active() && Scenes::active()->name() == scene; }, seconds);
}

void ScreenTest::Skip(double seconds) {
    ClockState::Shared().SkipWallTime(seconds);
    Frame::RunDriven();
}
