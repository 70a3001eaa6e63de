/*
 * Draws a whole scene against a stored picture, and checks that a texture is read in a size that
 * suits the screen. Pictures share pages, so the pattern's shader needs matrices that lead from
 * one picture's place on its page to another's.
 */
#include "engine/device/Screen.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/TexturePixels.h"
#include "tests/PictureTest.h"

namespace {

/// Carries places within a picture, from 0 to 1, to its place on its page.
Matrix4 ToPage(const Sprite& sprite) {
    // Scales by the box and then moves to its corner: {0, 0} becomes the box's min and {1, 1} its
    // max.
    Box box = sprite.onTexture();
    return Matrix{{box.Size().x, 0}, {0, box.Size().y}, box.min};
}

void LayPattern(SpriteRenderer& renderer, const Sprite& mask, const Sprite& tile) {
    Material pattern("pattern");
    renderer.material(&pattern);
    Material& own = renderer.ownMaterial();
    own.Set("_MaskTex", &mask.texture());
    own.Set("_TileTex", &tile.texture());
    // Leads from the page back into the picture; the mask's and the tile's matrices go on from
    // there.
    own.Set("_InverseMainMatrix", ToPage(*renderer.sprite()).Inverse());
    own.Set("_MaskMatrix", ToPage(mask));
    own.Set("_TileMatrix", ToPage(tile));
    own.Set("_TileOffset", Vector2{0.3f, 0});
    own.Set("_TileScale", Vector2{10, 5});
}

}  // namespace

using GalleryTest = PictureTest;

TEST_F(GalleryTest, EverythingOfTheWorldIsDrawn) {
    OpenScene("Gallery");
    LayPattern(*FindObject("Patterned")->Get<SpriteRenderer>(), *Load<Sprite>("gallery/mask"),
               *Load<Sprite>("gallery/stripes"));
    Object& runner = *FindObject("Runner");
    // The runner moves on from -1 to 4.9 in a wave, one frame for each step.
    for (int frame = 0; frame < 60; ++frame) {
        runner.position(
            Vector2{-1 + static_cast<float>(frame) * 0.1f, -1.5f + std::sin(static_cast<float>(frame) / 8)});
        Frame::RunDriven();
    }
    ExpectPicture("world", Draw());
}

TEST_F(GalleryTest, ASmallScreenReadsLessAndIsSharpOnceItGrows) {
    AddCamera(3.6f);
    auto& lock = Create<SpriteRenderer>("Lock");
    lock.sprite(Load<Sprite>("icons/lock"));
    Texture& page = lock.sprite()->texture();
    auto drawAt = [](Vector2 size) {
        Screen::size(size);
        return Draw().pixels;
    };
    // The next drawing has to read the page anew, in the size it needs then.
    Gpu::Forget(page);
    const std::vector<uint8_t> sharp = drawAt({1920, 1080});
    const size_t whole = page.pixels().bytes;
    Gpu::Forget(page);
    drawAt({1280, 720});
    EXPECT_LT(page.pixels().bytes, whole / 4);
    // Nothing is forgotten before this one: the larger screen alone must bring back the full
    // pixels.
    EXPECT_EQ(drawAt({1920, 1080}), sharp);
}
