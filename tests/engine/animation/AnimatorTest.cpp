/*
 * Checks the animator on a small tree: the object Walker with a child Wheel, whose position, angle
 * and scale the clips drive. Clips call Say on the Speaker and the Diary behaviour speaks through
 * it too, so the order of events can be compared as one string. Machines and clips come from the
 * test content. Frame::Run lets a whole frame of the given seconds pass, while Advance moves the
 * animator alone.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/objects/Known.h"
#include "engine/objects/ValueType.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

namespace {

class Speaker : public Component {
public:
    void Say(const std::string& word) {
        said += word + " ";
        // Lets a test act in the middle of a clip's call.
        if (whenSaying) whenSaying();
    }
    // Empties the record, so the next comparison sees just the words said since.
    std::string Said() { return std::exchange(said, ""); }
    std::string said;
    std::function<void()> whenSaying;

    static void Describe(auto& speaker) { speaker("Say", &Speaker::Say); }
};
const Known<Speaker> knownSpeaker("Speaker");

class Diary : public StateBehaviour {
public:
    void OnStateEntered(Animator& animator) override { animator.Get<Speaker>()->Say("entered"); }
    void OnStateUpdated(Animator&, float loops) override { latest = loops; }
    void OnStateLeft(Animator& animator) override { animator.Get<Speaker>()->Say("left"); }
    std::string_view id() const override { return m_id; }
    // -1 tells that no update has come yet.
    float latest = -1;

    static void Describe(auto& diary) { diary("m_id", &Diary::m_id); }

private:
    std::string m_id;
};
const KnownStateBehaviour<Diary> knownDiary("Diary");

}  // namespace

class AnimatorTest : public WorldTest {
protected:
    // The order of these members matters: the wheel and the animator are made on the speaker's
    // object.
    Speaker& speaker = Create<Speaker>("Walker");
    Object& wheel = CreateObject("Wheel", &speaker.object());
    Animator& animator = speaker.object().Add<Animator>();

    void Begin() {
        animator.machine(Load<AnimationMachine>("test/walker"));
        // The first frame enters the start state and sets its pose; what is said meanwhile is
        // thrown away.
        Frame::Run(0.01);
        speaker.Said();
    }
};

TEST_F(AnimatorTest, FollowsConditionsAndExitPointsWithinOneFrame) {
    Begin();
    EXPECT_EQ(animator.state(), "Stand");
    animator.SetInteger("Direction", -1);
    animator.Advance(0);
    // Back has nothing to show and is left at once, up to the limit of a single advance.
    EXPECT_EQ(speaker.said, "");
    animator.SetBool("Moving", true);
    animator.Advance(0);
    EXPECT_EQ(animator.state(), "Back");
    animator.SetTrigger("Jump");
    animator.Advance(0);
    EXPECT_EQ(animator.state(), "Jump");
    // The transition used the trigger up, so it can't cause a second jump.
    EXPECT_EQ(animator.value("Jump"), 0);
    speaker.Said();
    // Jump lasts 0.1 s, Land 0.05 s.
    animator.SetInteger("Direction", 0);
    // 0.16 s covers Jump and Land, 0.15 s together, and leaves 0.01 s for Walk, all in one
    // advance.
    animator.Advance(0.16f);
    EXPECT_EQ(animator.state(), "Walk");
}

TEST_F(AnimatorTest, CallsComeOnceAndInTheirOrder) {
    Begin();
    animator.SetTrigger("Jump");
    animator.Advance(0);
    EXPECT_EQ(speaker.said, "") << "calls wait for the animation stage";
    // No time passes in this frame; it just makes the calls that were waiting.
    Frame::Run(0);
    EXPECT_EQ(speaker.Said(), "up ");
    // One long frame goes through the rest of the jump and into the landing.
    Frame::Run(0.1);
    // "entered" comes before the jump's own "down": a behaviour is told during the advance, while
    // calls of clips wait until it is over.
    EXPECT_EQ(speaker.Said(), "entered down thud ");
    EXPECT_TRUE(wheel.active()) << "a state keeps the fields it drives, also against calls";
    Frame::Run(0.1);
    EXPECT_EQ(speaker.Said(), "left stand ");

    animator.SetBool("Moving", true);
    Frame::Run(0.01);
    // The frame before only begins the walk. This one covers 0.1 s, or 2.5 loops of 0.04 s, and
    // the calls of the loops it passes are all made.
    Frame::Run(0.1);
    EXPECT_EQ(speaker.Said(), "left right left right left right ");

    // Left early, the jump no longer says "down".
    animator.SetTrigger("Jump");
    Frame::Run(0.01);
    animator.Play("Stand");
    animator.SetBool("Moving", false);
    Frame::Run(0.1);
    EXPECT_EQ(speaker.Said(), "up stand ");
}

TEST_F(AnimatorTest, NothingIsSeenBeforeItsFirstPose) {
    auto& other = Create<Speaker>("Other").object();
    Object& otherWheel = CreateObject("Wheel", &other);
    other.Add<Animator>().machine(Load<AnimationMachine>("test/walker"));
    other.active(false);
    // The second animator wakes during the first one's call, when the frame's animation is already
    // under way, and still has to be posed in that frame.
    speaker.whenSaying = [&] { other.active(true); };
    // 90 is an angle that neither state sets, so a wheel left without a pose would show.
    for (Object* drawn : {&wheel, &otherWheel}) drawn->localAngle(90);

    animator.machine(Load<AnimationMachine>("test/walker"));
    animator.SetBool("Moving", true);
    Frame::Run(0.01);
    // Walk's angle at once, with no blend from Stand's 350, since Stand was never shown.
    EXPECT_EQ(wheel.localAngle(), 10) << "blends in only from a pose";
    EXPECT_EQ(otherWheel.localAngle(), 350) << "shown by a clip's call";
}

TEST_F(AnimatorTest, GivesFieldsBackOnce) {
    wheel.localPosition(Vector2{7, 7});
    Begin();
    animator.SetBool("Moving", true);
    Frame::Run(0.01);
    // 0.2 s are enough to finish the blend. The walk keeps x between 0 and 4, so 7 can't come up
    // by chance.
    for (int i = 0; i < 20; ++i) Frame::Run(0.01);
    EXPECT_NE(wheel.localPosition().x, 7);
    animator.SetBool("Moving", false);
    Frame::Run(0.01);
    // Stand doesn't drive the position, so it returns to the value from before the walk.
    EXPECT_EQ(wheel.localPosition().flat(), (Vector2{7, 7}));
    wheel.localPosition(Vector2{3, 3});
    Frame::Run(0.01);
    // Had the animator given the field back a second time, this would be 7 again.
    EXPECT_EQ(wheel.localPosition().flat(), (Vector2{3, 3}));

    // Driven again, it returns to what code had made of it.
    animator.SetBool("Moving", true);
    for (int i = 0; i < 5; ++i) Frame::Run(0.01);
    // Deactivating ends the driving, so both fields return to what they held before.
    speaker.object().active(false);
    EXPECT_EQ(wheel.localPosition().flat(), (Vector2{3, 3}));
    EXPECT_EQ(wheel.localAngle(), 0);
}

TEST_F(AnimatorTest, BlendsAnglesTheShorterWay) {
    Begin();
    EXPECT_EQ(wheel.localAngle(), 350);
    animator.SetBool("Moving", true);
    Frame::Run(0.01);  // the walk begins with this frame
    Frame::Run(0.1);
    // From 350 to 10 the shorter way is 20 degrees through 0, which is reached halfway, after 0.1
    // s. The longer way would be at 180 here.
    EXPECT_NEAR(wheel.localAngle(), 0, 0.01);
    Frame::Run(0.1);
    EXPECT_EQ(wheel.localAngle(), 10);
}

TEST_F(AnimatorTest, ActivatingStartsAnewWithWhatWasSetMeanwhile) {
    Begin();
    animator.SetBool("Moving", true);
    Frame::Run(0.01);
    animator.enabled(false);
    EXPECT_EQ(animator.state(), "Walk");
    // The walk has just begun, so the blend still stands at its start, Stand's angle.
    EXPECT_EQ(wheel.localAngle(), 350) << "switched off, the pose stays";
    animator.enabled(true);

    speaker.object().active(false);
    // Deactivating the object resets the parameters, unlike disabling the component, which kept
    // the state.
    EXPECT_EQ(animator.value("Moving"), 0);
    // Set while inactive, the trigger waits and is followed in the first frame after activation.
    animator.SetTrigger("Jump");
    speaker.object().active(true);
    Frame::Run(0.01);
    EXPECT_EQ(animator.state(), "Jump");
}

TEST_F(AnimatorTest, SpeedAndPhaseComeFromParameters) {
    Begin();
    animator.SetFloat("Phase", 0.5f);
    animator.SetFloat("Speed", 2);
    animator.SetBool("Moving", true);
    // The first frame only begins the walk, so the other three count, 0.205 s. 0.43 / 0.04 is
    // 10.75 loops, and three quarters of the way to 4 is x = 3.
    for (double time : {0.01, 0.1, 0.1, 0.005}) Frame::Run(time);
    // 0.02 + 2 · 0.205 s in loops of 0.04 s
    EXPECT_NEAR(wheel.localPosition().x, 4 * std::fmod(0.43 / 0.04, 1), 0.01);
}

TEST_F(AnimatorTest, StateBehavioursAreFoundByClassAndId) {
    Begin();
    auto* diary = animator.Behaviour<Diary>("landing");
    ASSERT_TRUE(diary);
    EXPECT_EQ(animator.Behaviour<Diary>("other"), nullptr);
    animator.Play("Land");
    animator.Advance(0.02f);
    // 0.02 s of Land's 0.05 s are 0.4 loops.
    EXPECT_NEAR(diary->latest, 0.4f, 0.001f);
}

TEST_F(AnimatorTest, AMachineStartsFromAnotherAndHoldsItsOwnClips) {
    animator.machine(Load<AnimationMachine>("test/bouncing-panel"));
    Frame::Run(0.01);
    EXPECT_FLOAT_EQ(wheel.localAngle(), 10) << "the inherited rest is the end of its own way out";
    animator.SetBool("Shown", true);
    Frame::RunDriven(60);
    EXPECT_FLOAT_EQ(wheel.localAngle(), 40);
    EXPECT_EQ(speaker.Said(), "open ");
    animator.SetBool("Shown", false);
    Frame::Run(0.01);
    // A single short frame is enough, so the machine doesn't pass through a longer way out first.
    EXPECT_EQ(animator.state(), "Hidden") << "its own transitions come first";
}

TEST_F(AnimatorTest, RefusesWhatItCannotFind) {
    Destroy(&wheel);
    // Runs before the log listens, so that the lines counted below come from the machine alone.
    Frame::Run(0);
    HeardLog log;
    animator.machine(Load<AnimationMachine>("test/walker"));
    // What stands in a template is refused when that is read; what code puts together loses the field.
    try {
        animator.OnAuthored();
        FAIL();
    } catch (const ContentError& problem) {
        EXPECT_STREQ(
            problem.what(),
            "clips/test/stand.json: tracks.Wheel.angle: there is no object \"Wheel\" seen from /Walker");
    }
    Frame::Run(0);
    // One line tells of the lost field.
    EXPECT_EQ(log.lines.size(), 1u);
    animator.SetBool("Mooving", true);
    animator.SetBool("Mooving", true);
    // The misspelt parameter was set twice but is reported once.
    ASSERT_EQ(log.lines.size(), 2u);
    EXPECT_EQ(log.lines[1], "/Walker: the machine \"test/walker\" has no Bool \"Mooving\"");
}

TEST_F(AnimatorTest, SingleClipsPlayWithoutAMachine) {
    auto& player = speaker.object().Add<ClipPlayer>();
    player.Play(Load<AnimationClip>("test/walk"));
    Frame::Run(0.01);
    Frame::Run(0.03);
    // Playback begins with the first frame; 0.03 s of the 0.04 s loop then give three quarters of
    // 4.
    EXPECT_NEAR(wheel.localPosition().x, 3, 0.001);
    player.Stop();
    // Unlike a clip that ended, a stopped one gives its fields back.
    EXPECT_EQ(wheel.localPosition().x, 0);

    player.Play(Load<AnimationClip>("test/jump"));
    for (int i = 0; i < 3; ++i) Frame::Run(0.1);
    EXPECT_FALSE(player.isPlaying());
    EXPECT_EQ(wheel.localScale().x, 2) << "a clip that ended leaves its last pose";
    // The words of both clips, since nothing emptied the record in between.
    EXPECT_EQ(speaker.Said(), "left right up down ");
}
