#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/device/Key.h"
#include "engine/objects/Json.h"
#include "tests/WorldTest.h"

class BackEndAtHome;
class QuickBalance;
namespace LocalBackEnd {
class Host;
}

/// For tests of the whole game: it starts as it does for a player, on a data folder of its own, and is played
/// by touch. Objects are named as `FindObject` knows them. What can't be done fails the test and gives false.
///
///     Start({.rows = R"({ "settings": { "settings": { "initialGold": 500 } } })"});
///     Tap("SmallButtonShop");
///     ASSERT_TRUE(UntilIn("Shop"));
///     EXPECT_EQ(Text("Gold/Text"), "500");
class ScreenTest : public WorldTest {
public:
    struct Setup {
        std::string rows = "{}";     // changes to the balance data, see `QuickBalance`
        bool isQuick = true;         // otherwise all other rows are the shipped ones
        std::string save;            // the save file that the game finds; "" for a new player
        std::string scene;           // opens in place of the main menu
        bool asksQuestions = false;  // then `Start` returns at once, and the test answers
        bool isOnline = false;       // with the local back end; `Start` and `Restart` return logged in
    };
    /// A copy of the data folder.
    struct Files {
        std::string folder;
    };

protected:
    ScreenTest();
    ~ScreenTest() override;

    // Starting and stopping

    /// Returns when the first screen stands.
    void Start(Setup setup);
    void Start() { Start(Setup()); }
    /// Quits as a player does, stays closed for a while, and starts again from the files.
    void Restart(double secondsAway = 0);
    /// The files as a process that was killed right now would leave them.
    Files KeptFiles();
    /// Ends the game without a word, and starts it from a copy of these files.
    void RestartFrom(const Files& files);
    /// Goes to a scene without the taps that lead there. One that only tests have opens on top.
    bool Open(const std::string& scene);

    /// Its switches are in standins/backend/Host.h. Each start has a new one, on the same files.
    LocalBackEnd::Host& backEnd();

    // Hands

    /// Waits a few seconds at most until nothing else would take the touch.
    static bool Tap(std::string_view name);
    static bool CanTap(std::string_view name);
    /// From the object's middle, by units of a screen 720 high; y points up.
    static bool Drag(std::string_view name, Vector2 by, float seconds = 0.3f);
    static void Press(Key key, float seconds = 0);
    static void Back() { Press(Key::Escape); }
    static void Type(std::string_view text);

    // Eyes

    /// Whether it is active; a hidden canvas or a faded group may still keep it from the eye.
    static bool IsThere(std::string_view name) { return FindObject(name); }
    /// The text of the object's label, or of the first one below it.
    static std::string Text(std::string_view name);
    /// What the save file holds now.
    static Json Saved();
    /// Draws the screen into build/pictures/NAME.png.
    static void Picture(const std::string& name);
    /// 1560 × 720 with a notch, and 960 × 720; a test begins at 1280 × 720.
    static void UsePhone();
    static void UseTablet();

    // Time, in real seconds

    static void Pass(float seconds);
    /// False when it doesn't come in time, which is for the test to judge.
    [[nodiscard]] static bool Until(const std::function<bool()>& condition, float seconds = 10);
    [[nodiscard]] static bool UntilThere(std::string_view name, float seconds = 10);
    [[nodiscard]] static bool UntilGone(std::string_view name, float seconds = 10);
    /// Until this is the active scene.
    [[nodiscard]] static bool UntilIn(std::string_view scene, float seconds = 10);
    /// The wall clock jumps; a frame follows.
    static void Skip(double seconds);

private:
    std::string NewFolder();
    void Launch();
    void End();

    Setup m_setup;
    std::string m_firstFolder;  // where tests keep their files otherwise
    int m_folders = 0;
    std::unique_ptr<QuickBalance> m_balance;
    std::shared_ptr<BackEndAtHome> m_backEnd;
};
