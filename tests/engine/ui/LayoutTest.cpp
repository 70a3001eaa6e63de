/*
 * Puts children into a room of 400 by 100 units, lets a frame run and compares where the layouts
 * have put them. Row and grid tests read the outcome as one text from Places(), which runs the
 * frame itself, so a change to the room or a child shows at the next call. The fitter for
 * proportions is asked directly, without a frame in between.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/AspectFitter.h"
#include "engine/ui/Fitter.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"
#include "tests/engine/ui/Desk.h"

namespace {

class LayoutTest : public Desk {
protected:
    Object& room = Add("Room", {{0, 0}, {400, 100}}).object();

    /// A child that asks for a width.
    LayoutElement& AddChild(float min, float preferred, float flexible = -1) {
        // A wish of -1 counts as none: a child with a least width of -1 and a preferred one of 100
        // simply gets its 100.
        auto& element = Add("Child", {{0, 0}, {50, 30}}, &room).object().Add<LayoutElement>();
        element.minWidth(min);
        element.preferredWidth(preferred);
        element.flexibleWidth(flexible);
        return element;
    }

    /// Left edges and widths after a frame.
    std::string Places() {
        // Layouts do their work in the frame, so without it the old places would be read.
        Frame::RunDriven();
        std::string places;
        for (Object* child : room.children()) {
            if (!child->active()) continue;
            Vector2 corners[4];
            child->rect()->Corners(corners);
            // A child from 5 to 105 becomes "5+100 ". Both numbers are rounded, and children that
            // are off leave no entry.
            places += std::to_string(int(std::round(corners[0].x))) + "+" +
                      std::to_string(int(std::round(child->rect()->size().x))) + " ";
        }
        return places;
    }
};

TEST_F(LayoutTest, RowSharesItsWidth) {
    auto& row = room.Add<RowLayout>();
    row.spacing(10);
    row.padding({5, 0, 5, 0});
    AddChild(50, 100);
    auto& second = AddChild(50, 200);
    EXPECT_EQ(Places(), "5+100 115+200 ") << "what they would like";
    EXPECT_EQ(Places(), "5+100 115+200 ") << "again";

    room.rect()->width(220);  // 200 for both: half of what they want above the least
    // Padding and spacing take 20 of the 220. The least widths use 100 of the other 200, and the
    // last 100 are half of the 50 + 150 still wished for: 50 + 25 = 75 and 50 + 75 = 125.
    EXPECT_EQ(Places(), "5+75 90+125 ");
    room.rect()->width(60);
    EXPECT_EQ(Places(), "5+50 65+50 ") << "never less than the least";
    room.rect()->width(420);
    second.flexibleWidth(1);
    // Of 420 units 400 are left for the children, 100 more than they would like. All of it goes to
    // the only flexible one: 200 + 100.
    EXPECT_EQ(Places(), "5+100 115+300 ");
    second.flexibleWidth(-1);
    row.alignment(Alignment::MiddleRight);
    // The children and their gap take 310 and end at the padding, at 415, so they begin at 105.
    EXPECT_EQ(Places(), "105+100 215+200 ");
    row.isReversed(true);
    EXPECT_EQ(Places(), "315+100 105+200 ");
}

TEST_F(LayoutTest, ChildrenComeAndGo) {
    room.Add<RowLayout>();
    AddChild(-1, 100);
    Object& middle = AddChild(-1, 50).object();
    AddChild(-1, 100);
    EXPECT_EQ(Places(), "0+100 100+50 150+100 ");
    middle.active(false);
    EXPECT_EQ(Places(), "0+100 100+100 ");
    middle.active(true);
    middle.siblingIndex(0);
    EXPECT_EQ(Places(), "0+50 50+100 150+100 ");
    Destroy(&middle);
    EXPECT_EQ(Places(), "0+100 100+100 ");
    Add("Plain", {{0, 0}, {70, 30}}, &room);
    // It has no LayoutElement, unlike the others.
    EXPECT_EQ(Places(), "0+100 100+100 200+70 ") << "without wishes it keeps its size";
}

TEST_F(LayoutTest, SizesFollowAText) {
    auto& row = room.Add<RowLayout>();
    row.padding({20, 0, 20, 0});
    room.Add<Fitter>().width(Fitter::Fit::Preferred);
    auto& label = Add<Label>("Text", {{0, 0}, {10, 10}}, &room);
    for (const char* text : {"a", "a longer text"}) {
        label.text(text);
        Frame::RunDriven();
        // The 40 are the padding of 20 on either side.
        EXPECT_NEAR(room.rect()->size().x, label.textWidth() + 40, 0.01f);
        EXPECT_NEAR(label.object().rect()->size().x, label.textWidth(), 0.01f);
    }
}

TEST_F(LayoutTest, GridFillsRowsOrColumns) {
    auto& grid = room.Add<GridLayout>();
    grid.cell({100, 40});
    grid.spacing({20, 10});
    for (int i = 0; i < 5; ++i) Add("Cell", {{0, 0}, {1, 1}}, &room);
    // Three cells and two gaps take 340 of the 400 units; a fourth would need 460 and begins the
    // next row.
    EXPECT_EQ(Places(), "0+100 120+100 240+100 0+100 120+100 ");
    // 90 is a row of 40, the gap of 10 and another row of 40.
    EXPECT_NEAR(room.children()[3]->rect()->anchoredPosition().y, -90, 0.01f);
    grid.isUpright(true);
    // Now columns are filled first, and 100 units of height hold two cells: 40 + 10 + 40 = 90.
    EXPECT_EQ(Places(), "0+100 0+100 120+100 120+100 240+100 ");
    grid.count(1);
    EXPECT_EQ(Places(), "0+100 120+100 240+100 360+100 480+100 ");
}

TEST_F(LayoutTest, ProportionsAreKept) {
    struct Case {
        AspectFitter::Mode mode;
        Vector2 size;
    };
    Object& child = Add("Child", {{0, 0}, {60, 60}}, &room).object();
    auto& fitter = child.Add<AspectFitter>();
    fitter.ratio(2);
    // Each case starts from the size the one before has left: the second doubles the height of 30
    // that the first has set. The last two go by the room of 400 by 100, where 200 by 100 just
    // fits in and 400 by 200 just covers it.
    for (auto& [mode, size] : {Case{AspectFitter::Mode::HeightFromWidth, {60, 30}},
                               Case{AspectFitter::Mode::WidthFromHeight, {60, 30}},
                               Case{AspectFitter::Mode::FitInParent, {200, 100}},
                               Case{AspectFitter::Mode::CoverParent, {400, 200}}}) {
        fitter.mode(mode);
        EXPECT_EQ(child.rect()->size(), size) << static_cast<int>(mode);
    }
    room.rect()->size({100, 100});
    // Still covering its parent, the child follows the new size at once: a height of 100 needs a
    // width of 200.
    EXPECT_EQ(child.rect()->size(), (Vector2{200, 100}));
}

}  // namespace
