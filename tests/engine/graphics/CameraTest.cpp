/*
 * Checks the camera's arithmetic by itself and then by the pixels it leaves. Squares of one plain
 * colour are put on layers, cameras pick them by mask, and single pixels tell which square, camera
 * or background won there. Some tests render into a Picture by hand, others draw the whole screen
 * with Draw().
 */
#include "engine/graphics/Camera.h"

#include <gmock/gmock.h>

#include "engine/device/Screen.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "tests/PictureTest.h"

using testing::ElementsAre;

namespace {

class CameraTest : public PictureTest {
protected:
    /// A plain square of the world.
    SpriteRenderer& AddSquare(Color color, Vector2 place, float size = 1) {
        auto& square = Create<SpriteRenderer>("Square");
        square.sprite(&m_plain);
        square.color(color);
        square.object().position(place);
        square.object().localScale(Vector2{size, size});
        return square;
    }

    /// As "#rrggbbaa"; y counts from the top.
    static std::string At(const Bitmap& picture, int x, int y) {
        // Opaque colours come out without their alpha, as "#ff0000", transparent ones with it, as
        // "#00000000".
        const uint8_t* pixel = picture.At(x, y);
        return Color{static_cast<float>(pixel[0]) / 255, static_cast<float>(pixel[1]) / 255,
                     static_cast<float>(pixel[2]) / 255, static_cast<float>(pixel[3]) / 255}
            .Text();
    }

private:
    Sprite m_plain{Texture::white(), 1};
};

constexpr Color red = {1, 0, 0, 1}, green = {0, 1, 0, 1};

}  // namespace

TEST_F(CameraTest, PointsOfScreenAndWorldFitTogether) {
    Screen::size({1600, 800});
    Camera& camera = AddCamera(5, {3, 1});
    // Five units up and, on a screen twice as wide as high, ten to the side. Turned by 90 degrees,
    // the screen's right points up in the world: its right edge lies at {3, 1 + 10}.
    camera.object().angle(90);
    EXPECT_LT(Distance(camera.ScreenToWorld({800, 400}), {3, 1}), 1e-5f);
    EXPECT_LT(Distance(camera.ScreenToWorld({1600, 400}), {3, 11}), 1e-5f);
    // Five units to the world's right are five downwards for the turned camera, the middle of its
    // lower edge.
    EXPECT_LT(Distance(camera.WorldToView({8, 1}), {0.5f, 0}), 1e-5f);
    for (Vector2 point : {Vector2{0, 0}, Vector2{123, 456}})
        EXPECT_LT(Distance(camera.WorldToScreen(camera.ScreenToWorld(point)), point), 1e-3f);
    // The box around the turned view is 10 wide and 20 high, so it begins at {3 - 5, 1 - 10}.
    EXPECT_LT(Distance(camera.view().min, {-2, -9}), 1e-4f);
}

TEST_F(CameraTest, DrawIntoPicturesWhatTheirMaskShows) {
    AddSquare(red, {0, 0}, 2).object().layer(3);
    AddSquare(green, {-1, 1}, 2);
    Camera& camera = AddCamera();
    Picture picture(40, 20);
    camera.target(&picture);
    camera.mask(1 << 3);
    camera.background({0, 0, 0, 0});
    // Four by four units on 40 by 20 pixels: the red square covers x from 10 to 29 and y from 5 to
    // 14. The pixel at 8, 4 lies outside it, but within the green one that the mask hides.
    camera.halfView(Vector2{2, 2});
    // Frames pass over a camera that is off, and it isn't the main one, yet Render() still works
    // on demand.
    camera.enabled(false);
    Frame::RunDriven();
    EXPECT_EQ(Camera::main(), nullptr);

    camera.Render();
    Bitmap seen = picture.Read();
    EXPECT_EQ(At(seen, 11, 6), "#ff0000");
    EXPECT_EQ(At(seen, 28, 13), "#ff0000");
    EXPECT_EQ(At(seen, 8, 4), "#00000000");

    // Frozen pictures are copies that no longer change.
    Texture frozen(40, 20);
    picture.CopyTo(frozen);
    camera.mask(0);
    camera.Render();
    EXPECT_EQ(At(picture.Read(), 20, 10), "#00000000");
    picture.Draw(frozen);
    EXPECT_EQ(At(picture.Read(), 20, 10), "#ff0000");
}

TEST_F(CameraTest, DrawOverEachOtherInTheirOrder) {
    AddSquare(red, {0, 0}, 2).object().layer(1);
    AddSquare(green, {0.5f, 0}, 2).object().layer(2);
    Camera& above = AddCamera();
    above.drawingOrder(1);
    // Keeps the colours of the camera below; a full clear would wipe out its green and blue.
    above.clear(Camera::Clear::Depth);
    above.mask(1 << 1);
    Camera& below = AddCamera();
    below.background(Color{0, 0, 1, 1});
    below.mask(1 << 2);
    Bitmap picture = Draw();
    // Sorted by drawing order, although the upper camera was created first.
    EXPECT_THAT(Camera::all(), ElementsAre(&below, &above));
    EXPECT_EQ(At(picture, 640, 360), "#ff0000");
    EXPECT_EQ(At(picture, 720, 360), "#00ff00");
    EXPECT_EQ(At(picture, 100, 360), "#0000ff");
}

TEST_F(CameraTest, DrawNothingThatAnotherClears) {
    AddSquare(red, {0, 0}).object().layer(1);
    AddSquare(green, {0, 0}).object().layer(2);
    AddCamera().mask(1 << 1);
    AddCamera().mask(1 << 2);
    EXPECT_EQ(At(Draw(), 640, 360), "#00ff00");
    // Four corners are one square: the first camera's isn't even sent, as the second clears
    // everything.
    EXPECT_EQ(Renderer::lastCost().corners, 4);
}

TEST_F(CameraTest, PicturesAreBlurredAlongADirection) {
    Bitmap point(21, 21);
    std::fill_n(point.At(10, 10), 4, static_cast<uint8_t>(255));
    Texture sharp(point);
    Picture blurred(21, 21);
    Material blur("blur");
    // The step from one pixel to the next, here 1/21 of the picture each way.
    blur.Set("_MainTexPixelSize", Vector2{1, 1} / sharp.size());
    blur.Set("_Direction", Vector2{0, 1});
    blurred.Draw(sharp, &blur);
    Bitmap seen = blurred.Read();
    int sum = 0;
    // The blur spreads the light along the column without losing any; the tolerance is for
    // rounding.
    for (int y = 0; y < 21; ++y) sum += *seen.At(10, y);
    EXPECT_NEAR(sum, 255, 5);
    EXPECT_GT(*seen.At(10, 8), *seen.At(10, 7));
    EXPECT_GT(*seen.At(10, 7), 5);
    EXPECT_EQ(*seen.At(9, 10), 0);
}
