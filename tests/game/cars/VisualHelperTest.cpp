/*
 * Checks two things apart: how a car is scaled and placed inside a menu rectangle, and the curve
 * and colour arithmetic. One car hangs below a plate that is resized again and again, so each fit
 * starts from the scale the last one left behind.
 */
#include "game/cars/assembly/VisualHelper.h"

#include "engine/ui/Rectangle.h"
#include "game/core/MathUtilities.h"
#include "tests/game/cars/ProvingGround.h"

class VisualHelperTest : public WorldTest, protected ProvingGround {};

TEST_F(VisualHelperTest, AMachineFillsItsPlaceInTheMenu) {
    Object& plate = CreateObject("Plate");
    plate.MakeRect().size({300, 200});
    Car& car = Spawn("Tank_I");
    car.object().SetParent(&plate);
    struct {
        Vector2 size;
        Alignment anchor;
        bool flipped;
    } cases[] = {{{300, 200}, Alignment::MiddleCenter, false},
                 {{300, 50}, Alignment::MiddleLeft, true},
                 {{50, 300}, Alignment::LowerCenter, false}};
    for (auto& one : cases) {
        plate.rect()->size(one.size);
        VisualHelper::ScaleCarToFitSize(car, *plate.rect(), one.flipped, one.anchor);
        Box room = VisualHelper::CalculateBounds(*plate.rect()), seen = VisualHelper::FindCommonRect(car);
        EXPECT_EQ(car.object().localScale().x < 0, one.flipped);
        // The larger of the two ratios must be 1: the car touches the rectangle on its tighter
        // axis and stays within it on the other. A car seen 50 high in a 300 by 50 strip fits,
        // however narrow it is.
        EXPECT_NEAR(std::max(seen.Size().x / room.Size().x, seen.Size().y / room.Size().y), 1, 0.01f);
        Vector2 anchor = PointOf(one.anchor);
        Vector2 seenAt = seen.min + seen.Size() * anchor, wanted = room.min + room.Size() * anchor;
        EXPECT_NEAR(seenAt.x, wanted.x, 0.5f);
        EXPECT_NEAR(seenAt.y, wanted.y, 0.5f);
    }
    Vector2 before = car.object().localScale();
    // A rectangle without width gives no usable ratio, so the call has to leave the scale as it
    // was.
    plate.rect()->size({0, 100});
    VisualHelper::ScaleCarToFitSize(car, *plate.rect(), false);
    EXPECT_EQ(car.object().localScale(), before);
}

TEST_F(VisualHelperTest, SmoothWaysPassThroughTheirPoints) {
    Vector3 a{0, 0, 0}, b{1, 2, 0}, c{3, 1, 0}, d{5, 5, 0};
    EXPECT_EQ(MathUtilities::CatmullRom(a, b, c, d, 0), b);
    EXPECT_EQ(MathUtilities::CatmullRom(a, b, c, d, 1), c);
    // The slope is taken from two points 0.002 apart around the middle, hence the division by
    // 0.002 below.
    Vector3 way =
        MathUtilities::CatmullRom(a, b, c, d, 0.501f) - MathUtilities::CatmullRom(a, b, c, d, 0.499f);
    EXPECT_NEAR(MathUtilities::CatmullRomDerivative(a, b, c, d, 0.5f).x, way.x / 0.002f, 0.01f);
    // The bytes are read from the top: ff gives 1, 80 gives 128/255, 00 gives 0 and the last ff is
    // the alpha.
    EXPECT_EQ(UintExtension::ToColor(0xff8000ff), (Color{1, 128.0f / 255, 0, 1}));
}
