/*
 * Sends made-up fingers and wheel turns through Pointers and checks who hears of them. Most tests
 * build buttons on the Desk and compare `clicks`, which gathers the names of the clicked ones in
 * order. Others use small components that write down events, or that destroy their object or
 * cancel all presses from within a handler. A press goes Down, Move, Up under one finger number,
 * and much of what is checked is who owns it in between.
 */
#include "engine/ui/Pointers.h"

#include "engine/objects/Known.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/ScrollView.h"
#include "tests/engine/ui/Desk.h"

namespace {

constexpr Box place = {{100, 100}, {300, 200}};
// The centre of `place`, so a tap here hits whatever fills that box.
constexpr Vector2 middle = {200, 150};

TEST_F(Desk, ButtonInAListIsClickedOrDragsTheList) {
    auto& list = Add("List", {{0, 0}, {400, 400}}).object().Add<ScrollView>();
    Object& content = Add("Content", {{0, -600}, {400, 400}}, &list.object()).object();
    list.content(&content);
    // The content begins at -600, so the button lies from 100 to 200 on the canvas, under
    // `middle`.
    AddButton("A", {{100, 700}, {300, 800}}, &content);

    Pointers::Down(0, middle);
    // A move of 3 and 5 units is still too short for a drag, so the press remains a click.
    Pointers::Move(0, {203, 155});
    Pointers::Up(0, {203, 155});
    EXPECT_EQ(clicks, "A");

    float before = content.position().y;
    Pointers::Down(0, middle);
    Pointers::Move(0, {200, 170});
    Pointers::Move(0, {200, 190});
    // Once the list has taken the drag, the button must let go.
    EXPECT_FALSE(content.Child("A")->Get<Button>()->isPressed());
    Pointers::Up(0, {200, 190});
    EXPECT_EQ(clicks, "A") << "a drag is no click";
    // The finger went 40 units, but the first 20 only began the drag; the list follows from there.
    EXPECT_NEAR(content.position().y - before, 20, 0.1) << "from where the drag began";
}

/// A list 400 units high with three times as much to show.
class FingersOnAList : public Desk {
protected:
    FingersOnAList() : list(Add("List", {{0, 0}, {400, 400}}).object().Add<ScrollView>()) {
        content = &Add("Content", {{0, -400}, {400, 800}}, &list.object()).object();
        // Fills the whole content, so that every press on the list also lands on a button and a
        // wrong click would show.
        AddButton("A", {{0, 0}, {400, 1200}}, content);
        list.content(content);
        Frame::RunDriven();
    }
    /// Since this was last asked.
    float Moved() {
        float now = content->position().y;
        // The first call measures from 0 and so returns the position itself; call it once before
        // measuring a move.
        return now - std::exchange(m_before, now);
    }
    ScrollView& list;
    Object* content;

private:
    float m_before = 0;
};

TEST_F(FingersOnAList, WhoeverBeganToDragItKeepsIt) {
    Moved();
    Pointers::Down(1, {100, 100});
    Pointers::Move(1, {100, 120});
    Pointers::Move(1, {100, 140});
    EXPECT_NEAR(Moved(), 20, 0.1f);
    Pointers::Down(2, {300, 300});
    Pointers::Move(2, {300, 330});
    Pointers::Wheel({200, 200}, {0, 1});
    // While finger 1 drags, neither a second finger nor the wheel may move the list.
    EXPECT_EQ(Moved(), 0);
    Pointers::Move(1, {100, 145});
    EXPECT_NEAR(Moved(), 5, 0.1f);

    Pointers::Up(1, {100, 145});
    Pointers::Move(2, {300, 331});
    Pointers::Move(2, {300, 341});
    // Finger 2 begins its own drag at 331, after finger 1 is gone. Only the 10 units from there to
    // 341 count, not the 30 it went before.
    EXPECT_NEAR(Moved(), 10, 0.1f) << "the other one takes over, without a jump";
    Pointers::Up(2, {300, 341});
    EXPECT_EQ(clicks, "") << "both have moved";
}

TEST_F(FingersOnAList, SwitchedOffInADragItIsFreeAgain) {
    auto drag = [&](float from, float to) {
        // This move may begin a drag, and whatever it shifts is thrown away by the first Moved().
        // Only the way between `from` and `to` is measured.
        Pointers::Move(1, {100, from});
        Moved();
        Pointers::Move(1, {100, to});
        return Moved();
    };
    Pointers::Down(1, {100, 100});
    EXPECT_NEAR(drag(120, 140), 20, 0.1f);
    list.enabled(false);
    EXPECT_EQ(drag(150, 180), 0);
    list.enabled(true);
    // The drag begins anew at 190, so what the finger did while the list was off isn't made up
    // for.
    EXPECT_NEAR(drag(190, 200), 10, 0.1f) << "the finger still lies on it";
    list.enabled(false);
    Pointers::Up(1, {100, 200});
    list.enabled(true);
    Pointers::Wheel({200, 200}, {0, 1});
    // The finger was lifted while the list was off. A drag left over from it would hold the wheel
    // back, as it does in the test above.
    EXPECT_NE(Moved(), 0);
}

TEST_F(Desk, PressOutsideThePictureHitsNothing) {
    auto& button = AddButton("A", {{-200, 0}, {200, 700}});
    // The button reaches from -200 to 200, so the point is on it but left of the picture's edge.
    Tap({-100, 200});
    EXPECT_EQ(clicks, "");
    Pointers::Down(0, {5, 200});
    Pointers::Move(0, {-3, 200});
    // The press began inside at 5, so leaving the picture while still over the button doesn't end
    // it.
    EXPECT_TRUE(button.isPressed());
    Pointers::Up(0, {-3, 200});
    EXPECT_FALSE(button.isPressed());
    EXPECT_EQ(clicks, "A") << "it may be lifted there";
}

TEST_F(Desk, FingersPressIndependently) {
    auto& a = AddButton("A", {{0, 0}, {100, 100}});
    auto& b = AddButton("B", {{200, 0}, {300, 100}});
    Pointers::Down(5, {50, 50});
    Pointers::Down(7, {250, 50});
    EXPECT_TRUE(a.isPressed() && b.isPressed());
    Pointers::Up(7, {250, 50});
    Pointers::Up(5, {50, 50});
    // Clicks come in the order of lifting, not of pressing.
    EXPECT_EQ(clicks, "BA");

    Pointers::multiTouch(false);
    Pointers::Down(5, {50, 50});
    Pointers::Down(7, {250, 50});
    EXPECT_FALSE(b.isPressed());
    Pointers::Up(7, {250, 50});
    Pointers::Up(5, {50, 50});
    // With several touches forbidden, the second finger is ignored from Down to Up, so only an A
    // is added.
    EXPECT_EQ(clicks, "BAA");
}

TEST_F(Desk, FingerThatComesDownTwiceBeginsANewTouch) {
    auto& a = AddButton("A", {{0, 0}, {100, 100}});
    auto& b = AddButton("B", {{200, 0}, {300, 100}});
    for (bool allowsSeveral : {true, false}) {
        Pointers::multiTouch(allowsSeveral);
        Pointers::Down(5, {50, 50});
        Pointers::Down(5, {250, 50});
        // The second Down of finger 5 ends its first press without a click, though no Up came in
        // between. That holds even with single touch, where the old press must not block the new
        // one.
        EXPECT_FALSE(a.isPressed());
        EXPECT_TRUE(b.isPressed());
        Pointers::Up(5, {250, 50});
        EXPECT_FALSE(Pointers::isDown());
    }
    EXPECT_EQ(clicks, "BB");
}

TEST_F(Desk, ButtonOutOfReachStaysSilent) {
    struct Case {
        const char* what;
        std::function<void(Object& panel, Button& button)> hide;
    };
    // Each entry changes one thing about a button that could be clicked just before. The margin of
    // 250 for the clipped one leaves `middle` at (200, 150) outside.
    const Case cases[] = {
        {"covered", [&](Object&, Button&) { Add("Cover", place); }},
        {"covered by another canvas",
         [&](Object&, Button&) {
             // Created later and sorted above, so its cover takes the tap although it belongs to
             // another canvas.
             auto& top = Create<Canvas>("Top");
             top.sortingOrder(1);
             Add("Cover", place, &top.object());
         }},
        {"clipped", [](Object& panel, Button&) { panel.Add<ClipRect>().margins({250, 0, 0, 0}); }},
        {"faded out", [](Object& panel, Button&) { panel.Add<CanvasGroup>().alpha(0); }},
        {"in a resting group", [](Object& panel, Button&) { panel.Add<CanvasGroup>().interactable(false); }},
        {"in a group without input",
         [](Object& panel, Button&) { panel.Add<CanvasGroup>().takesInput(false); }},
        {"on a canvas that is off", [&](Object&, Button&) { canvas().enabled(false); }},
        {"on a canvas without input", [&](Object&, Button&) { canvas().takesInput(false); }},
        {"not interactable", [](Object&, Button& button) { button.interactable(false); }},
        {"off", [](Object&, Button& button) { button.object().active(false); }},
        {"squeezed to nothing", [](Object&, Button& button) { button.object().localScale(Vector2{}); }},
        {"lifted elsewhere",
         [](Object&, Button&) { Pointers::Down(0, middle), Pointers::Up(0, {400, 150}); }},
    };
    for (const Case& one : cases) {
        clicks.clear();
        // Two of the cases switch these off, and the canvas outlives the round.
        canvas().enabled(true);
        canvas().takesInput(true);
        Object& panel = Add("Panel", {{0, 0}, {600, 600}}).object();
        Button& button = AddButton("A", place, &panel);
        Tap(middle);
        // Without this first tap, a button that never worked would pass every case.
        EXPECT_EQ(clicks, "A") << "before it was " << one.what;
        clicks.clear();
        one.hide(panel, button);
        // That case has already made its own press and lift.
        if (std::string(one.what) != "lifted elsewhere") Tap(middle);
        EXPECT_EQ(clicks, "") << one.what;
        // Whatever a case has put up must be gone, or it would cover the button of the next one.
        for (auto* name : {"/Canvas/Panel", "/Canvas/Cover", "/Top"}) Destroy(FindObject(name));
        Frame::RunDriven();
    }
}

TEST_F(Desk, CanvasInsideAnotherMayLieOnTopOfItsNeighbours) {
    Object& lower = Add("Lower", place).object();
    auto& inner = lower.Add<Canvas>();
    AddButton("A", {{0, 0}, {200, 100}}, &lower);
    AddButton("B", place);
    Tap(middle);
    inner.overridesSorting(true);
    inner.sortingOrder(3);
    Tap(middle);
    inner.overridesSorting(false);
    Tap(middle);
    // B is added later and lies on top. With its own sorting the inner canvas lifts A above it,
    // and without that B is on top again.
    EXPECT_EQ(clicks, "BAB");
}

TEST_F(Desk, PressedButtonShrinksButItsRimStillClicks) {
    Button& button = AddButton("A", place);
    button.pressedScale(0.9f);
    // 2 units inside the right edge at 300. Shrinking to 0.9 takes 20 units off the width, so the
    // finger may end up beside the button without having moved.
    Vector2 rim = {298, 150};
    Pointers::Down(0, rim);
    EXPECT_NEAR(button.object().localScale().x, 0.9f, 1e-5f);
    Pointers::Up(0, rim);
    EXPECT_EQ(clicks, "A");
    // It takes some frames to grow back.
    Frame::RunDriven(10);
    EXPECT_EQ(button.object().localScale(), (Vector2{1, 1}));
}

/// Writes down every event.
class Listener : public Component,
                 public PointerDown,
                 public PointerUp,
                 public PointerHover,
                 public PointerDrag {
public:
    void OnPointerDown(const Pointer&) override { heard += "down "; }
    void OnPointerUp(const Pointer&) override { heard += "up "; }
    void OnPointerEnter(const Pointer&) override { heard += "enter "; }
    void OnPointerLeave(const Pointer&) override { heard += "leave "; }
    void OnBeginDrag(const Pointer&) override { heard += "begin "; }
    void OnDrag(const Pointer& pointer) override {
        // The change since the last event, cut to whole units, so that a test can tell each step
        // of a drag.
        heard += "drag" + std::to_string(int(pointer.change.x)) + " ";
    }
    void OnEndDrag(const Pointer&) override { heard += "end "; }
    std::string heard;
};
const Known<Listener> known("Listener");

TEST_F(Desk, PressBelongsToWhereItBegan) {
    auto& listener = Add("A", place).object().Add<Listener>();
    Pointers::Down(0, middle);
    Pointers::Move(0, {205, 150});
    Pointers::Move(0, {215, 150});
    Pointers::Move(0, {500, 150});
    Pointers::Up(0, {510, 150});
    // The first 5 units are too few for a drag. At 215 it begins and reports 10, the way since
    // 205. At 500 the finger has left the object, which still gets the drag. Lifting at 510 first
    // reports the last 10 units, then the up and the end.
    EXPECT_EQ(listener.heard, "enter down begin drag10 leave drag285 drag10 up end ");
}

/// Ends its own object as soon as it is touched.
class Bubble : public Component, public PointerDown, public PointerClick {
public:
    void OnPointerDown(const Pointer&) override { Destroy(&object()); }
    void OnPointerClick(const Pointer&) override { ADD_FAILURE() << "it has ended"; }
};
const Known<Bubble> bubble("Bubble");

TEST_F(Desk, HandlerMayEndItself) {
    Add("A", place).object().Add<Bubble>();
    Pointers::Down(0, middle);
    Frame::RunDriven();
    // The press is still going on while its target has ended; neither this move nor the lift may
    // reach it.
    Pointers::Move(0, {230, 150});
    Pointers::Up(0, middle);
    EXPECT_EQ(Pointers::At(middle), nullptr);
}

/// Lies where the window is left as soon as a finger arrives.
class Exit : public Component, public PointerHover {
public:
    // Runs in the middle of handling a Down, which must cope with all presses vanishing under it.
    void OnPointerEnter(const Pointer&) override { Pointers::CancelAll(); }
    void OnPointerLeave(const Pointer&) override {}
};
const Known<Exit> windowExit("Exit");

TEST_F(Desk, HandlerMayEndAllPresses) {
    Button& button = AddButton("A", place);
    button.object().Add<Exit>();
    Tap(middle);
    Pointers::Down(0, middle);
    // The finger that caused the cancelling must not be left pressed either.
    EXPECT_FALSE(Pointers::isDown() || button.isPressed());
    EXPECT_EQ(clicks, "");
}

TEST_F(Desk, TapsFollowTheScreensSize) {
    AddButton("A", place);
    Screen::size({2400, 1080});
    // The factor is 1080 / 720: pointers count in pixels, the button's box in canvas units, so
    // `middle` is at pixel (300, 225).
    Tap(middle * 1.5f);
    EXPECT_EQ(clicks, "A");
}

}  // namespace
