/*
 * Sets values on bars loaded from content and compares the visible cells, written as text with
 * picture and width. UpdateValues rebuilds what is shown, and Cells reads it back from the
 * children of the bar, one layer at a time.
 */
#include "engine/ui/Rectangle.h"
#include "game/ui/widgets/BarVisualController.h"
#include "tests/game/ui/Screens.h"

class BarTest : public WorldTest {
protected:
    /// "left 100 | right 50": what each visible cell shows, from the left.
    static std::string Cells(BarVisualController& bar, std::string_view layer = "Cell") {
        std::string text;
        for (Object* cell : bar.object().children()) {
            // Cells that were destroyed or switched off may still be among the children. Matching
            // the start of the name keeps "DamageCell" out of the layer "Cell".
            if (!cell->isAlive() || !cell->active() || !cell->name().starts_with(layer)) continue;
            // Only the part after the last slash is kept, such as "left" or "whole".
            const std::string& picture = cell->Child("Image")->Get<Image>()->sprite()->assetName();
            text += (text.empty() ? "" : " | ") + picture.substr(picture.rfind('/') + 1) + " " +
                    std::to_string(std::lround(cell->rect()->size().x));
        }
        return text;
    }
    static int Separators(BarVisualController& bar) {
        int count = 0;
        for (Object* one : bar.object().children())
            count += one->active() && one->name().starts_with("CallSep");
        return count;
    }
    BarVisualController& Make(const char* name) {
        return *Copy(*Load<Object>(std::string("bars/") + name)).Get<BarVisualController>();
    }
};

TEST_F(BarTest, AJoinedBarEndsWhereItsValueDoes) {
    auto& bar = Make("joined");
    struct {
        float value;
        const char* cells;
        int separators;
    } cases[] = {{0, "", 0},
                 {0.5f, "whole 50", 0},
                 {1.5f, "left 100 | right 50", 1},
                 {3, "left 100 | middle 100 | right 100", 2},
                 {7, "left 100 | middle 100 | right 100", 2}};
    // A unit is 100 wide, so 1.5 gives a full cell and one of 50. The bar has three cells, and 7
    // fills them without going further.
    for (auto& one : cases) {
        bar.UpdateValues(one.value);
        EXPECT_EQ(Cells(bar), one.cells) << one.value;
        EXPECT_EQ(Separators(bar), one.separators) << one.value;
    }
    bar.UpdateValues(1.5f, 0, 2.5f);
    // The damage reaches on to 2.5, so the value's last cell is a middle piece and the rounded end
    // belongs to the damage layer.
    EXPECT_EQ(Cells(bar), "left 100 | middle 50");
    EXPECT_EQ(Cells(bar, "DamageCell"), "left 100 | middle 100 | right 50");
}

TEST_F(BarTest, SeparateCellsStandApartAndFollowTheSize) {
    auto& bar = Make("joined");
    bar.Init(2, true);
    bar.UpdateValues(1.5f);
    EXPECT_EQ(Cells(bar), "whole 155 | whole 78");
    // The bar has to recover from having no size at all. At 110 each of two cells gets 55, and
    // half a cell is 27.5, rounded to 28.
    bar.object().rect()->size({0, 0});
    bar.object().rect()->size({110, 20});
    EXPECT_EQ(Cells(bar), "whole 55 | whole 28");
}

TEST_F(BarTest, WhatIsTooShortIsCutOffRatherThanSqueezed) {
    auto& bar = Make("joined");
    for (auto [value, isCut] : {std::pair{0.05f, true}, {0.5f, false}}) {
        bar.UpdateValues(value);
        Object& cell = *bar.object().Child("Cell0");
        EXPECT_EQ(cell.Get<ClipRect>()->enabled(), isCut);
        // 0.05 of a cell would be 5 wide; the picture stays at 26 and is clipped instead.
        EXPECT_NEAR(cell.Child("Image")->rect()->size().x, isCut ? 26 : 50, 0.1f);
    }
}
