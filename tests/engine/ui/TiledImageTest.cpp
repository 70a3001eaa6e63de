/*
 * Draws a tiled strip at eight heights an eighth of a pixel apart and counts pixels that break the
 * pattern. Row 0 serves as the plain background to compare with.
 */
#include <algorithm>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "tests/PictureTest.h"

namespace {

using TiledImageTest = PictureTest;

TEST_F(TiledImageTest, ASkylineRepeatsSidewaysAndShowsNoLineAboveOrBelow) {
    Object& skyline = CreateObject("Skyline", &Create<Canvas>("Canvas").object());
    // At half scale it covers 1280 by 80 pixels, in rows 320 to 399.
    skyline.MakeRect().size({2560, 160});
    skyline.localScale(Vector2{0.5f, 0.5f});
    auto& image = skyline.Add<Image>();
    image.sprite(Load<Sprite>("garage/road-near"));  // empty at its upper edge, full at its lower one
    image.type(Image::Type::Tiled);
    // Wherever the pixels lie on the edges, which are at 320 and 400.
    for (float shift = 0; shift < 1; shift += 0.125f) {
        skyline.rect()->anchoredPosition({0, shift});
        const Bitmap picture = Draw();
        auto isAlike = [&](int x, int y, int otherX, int otherY) {
            return std::equal(picture.At(x, y), picture.At(x, y) + 3, picture.At(otherX, otherY),
                              [](int a, int b) { return std::abs(a - b) <= 2; });
        };
        int above = 0, below = 0, sideways = 0;
        for (int x = 0; x < 640; ++x) {
            // The sprite is empty at the top, so a row unlike the background means its lower edge
            // has bled in.
            above += !isAlike(x, 319, x, 0) || !isAlike(x, 320, x, 0);
            // The last rows may show either the image or the background, depending on the shift,
            // but nothing else.
            for (int y : {398, 399}) below += !isAlike(x, y, x, 397) && !isAlike(x, y, x, 0);
            for (int y = 320; y < 400; ++y) sideways += !isAlike(x, y, x + 640, y);
        }
        EXPECT_EQ(std::tuple(above, below, sideways), std::tuple(0, 0, 0)) << shift;
        // An image that isn't drawn at all would pass the counts above.
        EXPECT_FALSE(isAlike(0, 397, 0, 0)) << "it is seen";
    }
}

}  // namespace
