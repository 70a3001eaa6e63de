/*
 * Pins down the order in which handlers run. Each Actor notes its handlers in the shared trace,
 * and a test may put a function into the shared script that runs inside one of them, for example
 * to create, destroy or switch off objects in the middle of a frame. A test sets up objects,
 * drives frames and compares what Taken returns with the expected lines. Both shared containers
 * outlive a test, so the fixture clears them.
 */
#include <functional>
#include <map>

#include "engine/objects/Known.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"

namespace {

std::vector<std::string> trace;
std::map<std::string, std::function<void()>> script;

/// Notes each of its handlers as "object.handler" and does then, once, what the test's script holds for it.
class Actor : public Component {
public:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnFirstRun() override { Note("first"); }
    void OnFixedStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

private:
    // The entry is taken out of the script before it is called. So it runs once, even if it causes
    // the same line again, and it may change the script while it runs.
    void Note(const std::string& handler) {
        std::string line = object().name() + "." + handler;
        trace.push_back(line);
        if (auto scripted = script.extract(line)) scripted.mapped()();
    }
};

class EarlyActor : public Actor {
public:
    // The default is higher, so these actors get their steps, frames and late frames before the
    // others.
    static constexpr int order = -10;
};
// A second type of the same order. It shows that components of equal order run grouped by type and
// not simply by age.
class BActor : public Actor {};

const Known<Actor> actor("Actor");
const Known<EarlyActor> earlyActor("EarlyActor");
const Known<BActor> bActor("BActor");

using Lines = std::vector<std::string>;

class OrderTest : public WorldTest {
protected:
    OrderTest() {
        trace.clear();
        script.clear();
    }
    // Scripts capture locals of the test by reference. Handlers that still run while the base
    // class is torn down must not find them any more.
    ~OrderTest() override { script.clear(); }

    // Empties the trace as well, so the next comparison sees only what happened since.
    static Lines Taken() { return std::exchange(trace, {}); }
    /// A parent and its child, both actors, which have not begun.
    static Object& Family() {
        Object& parent = CreateObject("parent");
        // Switched off before the actors are added, or their create and enable handlers would run
        // right away.
        parent.active(false);
        parent.Add<Actor>();
        CreateObject("child", &parent).Add<Actor>();
        return parent;
    }
};

TEST_F(OrderTest, ATreeIsCreatedFromTheTopAndThenEnabled) {
    Object& parent = Family();
    // The parent is already active at this point, so "grown" is created inside the call, ahead of
    // the child that was there before it.
    script["parent.create"] = [&] { CreateObject("grown", &parent).Add<Actor>(); };
    script["child.create"] = [&] { parent.Add<BActor>(); };
    parent.active(true);
    // The parent appears twice in each half, once for each of its two actors. Nobody is enabled
    // until the last one has been created.
    EXPECT_EQ(Taken(), (Lines{"parent.create", "grown.create", "child.create", "parent.create",
                              "parent.enable", "child.enable", "grown.enable", "parent.enable"}));
}

TEST_F(OrderTest, AFrameRunsStepsFramesAndLateFramesAfterTheFirstRuns) {
    Create<BActor>("b");
    Create<Actor>("a1");
    Create<EarlyActor>("early");
    Create<Actor>("a2");
    Taken();
    // Born during the first runs, this actor still gets its own first run and takes part in the
    // rest of the same frame.
    script["a1.first"] = [] { Create<Actor>("born"); };
    // Born during the frame handlers, this one is created and enabled at once, but its first run
    // and all that follows wait for the next frame.
    script["a2.frame"] = [] { Create<Actor>("late"); };
    Frame::RunDriven(1);
    // First runs follow the order of creation, so "b" leads. Frames and late frames follow order
    // and type, so "early" leads and "b" comes last.
    EXPECT_EQ(Taken(),
              (Lines{"b.first", "a1.first", "born.create", "born.enable", "early.first", "a2.first",
                     "born.first", "early.frame", "a1.frame", "a2.frame", "late.create", "late.enable",
                     "born.frame", "b.frame", "early.late", "a1.late", "a2.late", "born.late", "b.late"}));
    Frame::RunDriven(1);
    EXPECT_EQ(Taken(),
              (Lines{"late.first", "early.step", "a1.step", "a2.step", "born.step", "late.step", "b.step",
                     "early.frame", "a1.frame", "a2.frame", "born.frame", "late.frame", "b.frame",
                     "early.late", "a1.late", "a2.late", "born.late", "late.late", "b.late"}));
}

TEST_F(OrderTest, WhoeverDestroysItselfWhileItIsCreatedNeverBegins) {
    Object& parent = Family();
    parent.Add<BActor>();
    // Destroyed by the first handler that runs. The second actor and the child are never created,
    // so they get no destroy either, and as nobody was enabled, nobody is disabled.
    script["parent.create"] = [&] { Destroy(&parent); };
    Ref<Object> alive = &parent;
    parent.active(true);
    // References turn empty as soon as the object is destroyed, while the destroy handler comes
    // later.
    EXPECT_FALSE(alive);
    Frame::RunDriven(2);
    EXPECT_EQ(Taken(), (Lines{"parent.create", "parent.destroy"}));
}

TEST_F(OrderTest, DestroyedObjectsAreSilentUntilTheyEndTogether) {
    Object& parent = Family();
    parent.active(true);
    Object& sibling = Create<Actor>("sibling").object();
    Frame::RunDriven(1);
    Taken();
    Ref<Object> child = parent.Child("child");
    // Destroying empties the references and silences parent and child at once, but the tree keeps
    // its shape until the end of the frame. So indices and lists of children stay valid for code
    // that is still running.
    script["parent.frame"] = [&] {
        Destroy(&parent);
        EXPECT_FALSE(child);
        EXPECT_EQ(parent.siblingIndex(), 0);
        EXPECT_EQ(parent.children().size(), 1u);
        EXPECT_EQ(sibling.siblingIndex(), 1);
    };
    script["parent.disable"] = [] { Create<Actor>("heir"); };
    Frame::RunDriven(1);
    // After the late frames, the tree is first disabled and then destroyed, both from the top. The
    // heir made in between begins but has no first run in this frame.
    EXPECT_EQ(Taken(), (Lines{"parent.step", "child.step", "sibling.step", "parent.frame", "sibling.frame",
                              "sibling.late", "parent.disable", "heir.create", "heir.enable", "child.disable",
                              "parent.destroy", "child.destroy"}));
    EXPECT_EQ(sibling.siblingIndex(), 0);
}

TEST_F(OrderTest, SwitchingOffAndOnRunsInsideTheCall) {
    Object& parent = Family();
    Actor& child = *parent.Child("child")->Get<Actor>();
    script["parent.first"] = [&] {
        // Both calls run the handlers of the whole tree before they return, as the "-" between
        // them shows.
        parent.active(false);
        trace.push_back("-");
        parent.active(true);
    };
    // Takes effect inside the handler, so the child gets no late frame. The switching above
    // doesn't cost it its first run, which still comes once.
    script["child.frame"] = [&] { child.enabled(false); };
    parent.active(true);
    Taken();
    Frame::RunDriven(1);
    EXPECT_EQ(Taken(),
              (Lines{"parent.first", "parent.disable", "child.disable", "-", "parent.enable", "child.enable",
                     "child.first", "parent.frame", "child.frame", "child.disable", "parent.late"}));
}

TEST_F(OrderTest, ACopyHasBegunWhenTheCallReturns) {
    Object& parent = Family();
    EXPECT_TRUE(Taken().empty());
    // The copy of a sleeping tree sleeps too, so nothing is noted.
    Object& sleeping = Copy(parent);
    EXPECT_EQ(sleeping.name(), "parent(Clone)");
    EXPECT_TRUE(Taken().empty());
    parent.active(true);
    Taken();
    Object& below = Copy(*parent.Child("child"), &parent);
    EXPECT_EQ(below.parent(), &parent);
    // Create and enable have run when Copy returns. The first run is still to come.
    EXPECT_EQ(Taken(), (Lines{"child(Clone).create", "child(Clone).enable"}));
}

TEST_F(OrderTest, AFailingHandlerStopsNobodyElse) {
    auto fail = [] { throw std::runtime_error("oh"); };
    script = {{"parent.frame", fail}, {"broken.create", fail}};
    Family().active(true);
    HeardLog log;
    // A failure while creating goes to whoever called. The object stays, but its component is
    // switched off and takes no part in the frame below.
    EXPECT_THROW(Create<Actor>("broken"), std::runtime_error);
    EXPECT_FALSE(FindObject("broken")->Get<Actor>()->enabled());
    Taken();
    Frame::RunDriven(1);
    // The parent still gets its late frame: a failure in a frame handler doesn't switch the
    // component off.
    EXPECT_EQ(Taken(), (Lines{"parent.first", "child.first", "parent.frame", "child.frame", "parent.late",
                              "child.late"}));
    // One line only, with path, type and handler. The failure in create was thrown to the caller
    // and isn't logged as well.
    EXPECT_EQ(log.lines, Lines{"/parent Actor.OnFrame failed: oh"});
}

TEST_F(OrderTest, ScenesAreToldOfWhenEverythingInThemStandsOrHasGone) {
    auto hear = [](const char* what) {
        return [what](const std::string& name) { trace.push_back(name + what); };
    };
    Object& listener = CreateObject("listener");
    Scenes::loaded.Add(Handler<const std::string&>(&listener, hear(" loaded")));
    Scenes::unloaded.Add(Handler<const std::string&>(&listener, hear(" unloaded")));
    auto loading = Scenes::Load("Order");
    EXPECT_FALSE(loading->isDone());
    Frame::RunDriven(2);
    ASSERT_TRUE(loading->isDone()) << loading->failure();
    EXPECT_EQ(loading->progress(), 1);
    Scenes::Unload("Order");
    Frame::RunDriven(1);
    // "Order loaded" comes after the last enable and before the first runs, "Order unloaded" after
    // the last destroy. The second round has no late frames, because the scene closes between the
    // frame handlers and the late ones.
    EXPECT_EQ(Taken(),
              (Lines{"a.create",  "b.create",  "a.enable",  "b.enable",      "Order loaded", "a.first",
                     "b.first",   "a.step",    "b.step",    "a.frame",       "b.frame",      "a.late",
                     "b.late",    "a.step",    "b.step",    "a.frame",       "b.frame",      "a.disable",
                     "b.disable", "a.destroy", "b.destroy", "Order unloaded"}));
}

TEST_F(OrderTest, ASceneClosesWithWhatItsObjectsLeaveBehind) {
    Scenes::active(&Scenes::Make("Short"));
    Create<Actor>("a");
    // The heir is born into the scene that is closing, so it ends with that scene and never gets a
    // first run.
    script["a.destroy"] = [] { Create<Actor>("heir"); };
    Taken();
    Scenes::Unload("Short");
    Frame::RunDriven(2);
    EXPECT_EQ(Taken(), (Lines{"a.first", "a.frame", "a.disable", "a.destroy", "heir.create", "heir.enable",
                              "heir.disable", "heir.destroy"}));
}

TEST_F(OrderTest, ASceneStandsEvenIfWhoeverWaitedForItFails) {
    HeardLog log;
    Object& listener = CreateObject("listener");
    Scenes::loaded.Add(Handler<const std::string&>(
        &listener, [](const std::string&) { throw std::runtime_error("not ready"); }));
    auto loading = Scenes::Load("Order");
    Frame::RunDriven(3);
    // The exception of the listener is logged but not counted against the loading, as the scene
    // was complete when the event went out.
    EXPECT_FALSE(loading->hasFailed());
    EXPECT_TRUE(Scenes::Find("Order"));
    EXPECT_EQ(log.lines.size(), 1u);
}

}  // namespace
