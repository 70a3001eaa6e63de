/*
 * Checks how key presses, sticks and recorded input reach the game's steps and frames.
 * Input::Press and its like only hand something in; the next frame run makes it visible, and
 * Watcher writes down who saw it. Steps and frames each have their own view of an edge, since a
 * frame may run no step or several. Input is static, so the fixture releases everything at the end
 * of a test. PlaybackTest feeds the same Input from a text file with times.
 */
#include "engine/device/Input.h"

#include <filesystem>
#include <fstream>

#include "engine/device/Playback.h"
#include "engine/files/DataFolder.h"
#include "engine/objects/Known.h"
#include "engine/ui/Pointers.h"
#include "tests/WorldTest.h"

namespace {

/// Notes what steps and frames see of the space bar.
class Watcher : public Component {
public:
    void OnFixedStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    std::string seen;

private:
    // Writes "down" before "up" within one call, so "step up, step down" can only come from two
    // steps.
    void Note(const std::string& who) {
        if (Input::WasPressed(Key::Space)) seen += who + " down, ";
        if (Input::WasReleased(Key::Space)) seen += who + " up, ";
    }
};
const Known<Watcher> watcher("Watcher");

class InputTest : public WorldTest {
protected:
    InputTest() : m_watcher(Create<Watcher>("Watcher")) { Frame::RunDriven(2); }
    ~InputTest() override {
        // Lets go of all keys and runs some frames, so that no held key or waiting edge reaches
        // the next test.
        Input::ReleaseAll();
        Frame::RunDriven(3);
    }
    /// One frame with no step, with one or with several.
    std::string SeenAfter(double seconds) {
        m_watcher.seen.clear();
        // With 0 no step runs, while 0.06 seconds are enough for two.
        Frame::Run(seconds);
        return m_watcher.seen;
    }
    Watcher& m_watcher;
};

TEST_F(InputTest, AnEdgeIsSeenByOneFrameAndOneStep) {
    Input::Press(Key::Space);
    EXPECT_EQ(SeenAfter(0), "frame down, ");
    EXPECT_TRUE(Input::IsHeld(Key::Space));
    // The frame before had no step, so the press was kept for this one. Frames have seen it
    // already and do not see it again.
    EXPECT_EQ(SeenAfter(0.06), "step down, ");
    Input::Release(Key::Space);
    EXPECT_EQ(SeenAfter(0.06), "step up, frame up, ");
    EXPECT_EQ(SeenAfter(0.06), "");
    EXPECT_FALSE(Input::IsHeld(Key::Space));
}

TEST_F(InputTest, QuickTapsAreSeenInTheirOrder) {
    Input::Press(Key::Space);
    EXPECT_EQ(SeenAfter(0), "frame down, ");
    Input::Release(Key::Space);
    EXPECT_EQ(SeenAfter(0), "frame up, ");
    // Both edges waited through two frames without a step and are now seen by the steps, press
    // first.
    EXPECT_EQ(SeenAfter(0.06), "step down, step up, ");

    Input::Press(Key::Space);
    SeenAfter(0.06);
    // Let go and pressed again within a frame: the press must not be seen first.
    Input::Release(Key::Space);
    Input::Press(Key::Space);
    // The steps see both edges one after the other, but a frame sees one of them at a time, so the
    // press is left for the next frame.
    EXPECT_EQ(SeenAfter(0.06), "step up, step down, frame up, ");
    EXPECT_EQ(SeenAfter(0), "frame down, ");
    EXPECT_TRUE(Input::IsHeld(Key::Space));
}

TEST_F(InputTest, WhatComesWhileTimeStandsReachesNoStep) {
    Clock::timeScale(0);
    Input::Press(Key::Space);
    EXPECT_EQ(SeenAfter(0.06), "frame down, ");
    Clock::timeScale(1);
    // The press is dropped for the steps, not kept until time moves again.
    EXPECT_EQ(SeenAfter(0.06), "");
}

TEST_F(InputTest, ButtonsAndAxesHaveNames) {
    EXPECT_EQ(Input::Axis("Horizontal1"), 0);
    Input::Press(Key::Left);
    Input::Press(Key::Joystick1Button0);
    Input::MoveStick(1, 0, 0.5f);
    Input::MoveStick(2, 0, 0.1f);
    Frame::RunDriven(1);
    // The held key wins over the stick at 0.5, which counts again after the release. A stick moved
    // by just 0.1 reads as 0.
    EXPECT_EQ(Input::Axis("Horizontal1"), -1);
    EXPECT_EQ(Input::Axis("Horizontal2"), 0);
    EXPECT_TRUE(Input::WasPressed("Fire1"));
    EXPECT_FALSE(Input::IsHeld("Fire2"));
    EXPECT_FALSE(Input::IsHeld("Nonsense"));
    Input::Release(Key::Left);
    Frame::RunDriven(1);
    EXPECT_EQ(Input::Axis("Horizontal1"), 0.5f);

    EXPECT_EQ(Input::Axis("Gun_horizontal"), 0);
    InputAxis older("Gun_horizontal");
    older.value(0.25f);
    {
        // The axis made last decides the value. The block ends its life, after which the older one
        // with the same name counts again.
        InputAxis newer("Gun_horizontal");
        newer.value(-1);
        EXPECT_EQ(Input::Axis("Gun_horizontal"), -1);
    }
    EXPECT_EQ(Input::Axis("Gun_horizontal"), 0.25f);
}

class PlaybackTest : public InputTest {
protected:
    static std::string Write(const std::string& text) {
        std::string file = DataFolder::path() + "/playback.txt";
        std::ofstream(file) << text;
        return file;
    }
};

TEST_F(PlaybackTest, PlaysEachLineInItsSecond) {
    // The lines need not be in order of time: the one for second 2 comes first here. Remarks and
    // empty lines are passed over.
    Playback playback(Write("# a tap and a word\n2 up Right\n1 down Right\n1.5 type Bolt one\n\n"));
    playback.Play(1);
    Frame::RunDriven(1);
    EXPECT_TRUE(Input::WasPressed(Key::Right));
    // Carries out what has become due since the last call, here the line at 1.5. The typed text
    // lasts for one frame, whereas the key stays held until its "up".
    playback.Play(1.9);
    Frame::RunDriven(1);
    EXPECT_EQ(Input::text(), "Bolt one");
    EXPECT_TRUE(Input::IsHeld(Key::Right));
    playback.Play(3);
    Frame::RunDriven(1);
    EXPECT_EQ(Input::text(), "");
    EXPECT_FALSE(Input::IsHeld(Key::Right));
}

TEST_F(PlaybackTest, TellsWhichLineMakesNoSense) {
    for (const char* wrong : {"1 tap 5", "1 down Rihgt", "soon tap 5 5", "1 jump", "1 try", "1 skip far"}) {
        try {
            Playback playback(Write(std::string("1 release\n") + wrong));
            ADD_FAILURE() << wrong;
        } catch (const std::runtime_error& problem) {
            EXPECT_NE(std::string(problem.what()).find("playback.txt:2: "), std::string::npos)
                << problem.what();
        }
    }
}

}  // namespace
