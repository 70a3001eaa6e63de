/*
 * Stretches sprites over a rectangle of 1111 by 555 units and draws each look twice: first as the
 * engine chooses, then with an own material on the image. The two pictures may differ by at most 4
 * in each value. The corner count of each drawing must fall from the first to the second, so the
 * test also fails if both went the same way.
 */
#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Rectangle.h"
#include "tests/PictureTest.h"

namespace {

using LargeImageTest = PictureTest;

TEST_F(LargeImageTest, LooksInItsPartsAsItDoesWhole) {
    Object& canvas = Create<Canvas>("Canvas").object();
    auto add = [&](Vector2 size) -> Image& {
        Object& object = CreateObject("Image", &canvas);
        object.MakeRect().size(size);
        return object.Add<Image>();
    };
    // Added first, so that the half transparent looks have something of another colour to blend
    // with.
    add({900, 300}).color({0, 1, 0, 1});
    const struct {
        const char* sprite;
        float alpha, fade, mirror;
    } looks[] = {{"menu/logo", 1, 1, 1},
                 {"menu/logo", 0.5f, 1, -1},
                 {"menu/logo", 1, 0.5f, 1},
                 {"leagues/search/own-side", 1, 1, 1}};
    for (auto [sprite, alpha, fade, mirror] : looks) {
        Image& image = add({1111, 555});
        image.sprite(Load<Sprite>(sprite));
        image.color({1, 1, 1, alpha});
        image.object().Add<CanvasGroup>().alpha(fade);
        image.object().localScale(Vector2{mirror, 1});
        const Bitmap inParts = Draw();
        // Read before the next Draw, which leaves its own cost there.
        const int corners = Renderer::lastCost().corners;
        image.ownMaterial();  // which may draw anything anywhere
        const Bitmap whole = Draw();
        EXPECT_LT(Renderer::lastCost().corners, corners) << sprite;
        auto isAlike = [](int a, int b) { return std::abs(a - b) <= 4; };
        EXPECT_TRUE(std::ranges::equal(inParts.pixels, whole.pixels, isAlike)) << sprite << " " << alpha;
        // Otherwise the next look would be drawn together with this one.
        Destroy(&image.object());
    }
}

}  // namespace
