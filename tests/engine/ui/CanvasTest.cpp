/*
 * Checks how a canvas fits the screen, a camera's view or a place in the world, and when and how
 * graphics make their shapes. The first tests compare positions or tap at pixels, so that layout
 * and touch have to agree. The later ones draw into a painter that shows nothing and count the
 * builds, or measure the area of a mesh.
 */
#include "engine/ui/Canvas.h"

#include "engine/graphics/Camera.h"
#include "engine/objects/Known.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tests/engine/ui/Desk.h"

namespace {

TEST_F(Desk, CanvasKeepsItsHeightOnEveryScreen) {
    // Match 1 scales by height and 0 by width: 2400 × 1080 has 1080 / 720 = 1.5 pixels to a unit
    // and is 1600 units wide. Halfway, the root of both scales' product is taken: 2 and 1 give
    // 1.414, so 2560 becomes 1810.19.
    struct Case {
        Vector2 screen, size;
        float match;
    };
    // Anchored to the upper right without an offset, so its position shows where the canvas ends.
    Object& corner = Add("Corner", {{0, 0}, {10, 10}}).object();
    corner.rect()->anchorMin({1, 1});
    corner.rect()->anchorMax({1, 1});
    for (auto& [screen, size, match] : {Case{{1280, 720}, {1280, 720}, 1}, Case{{2400, 1080}, {1600, 720}, 1},
                                        Case{{1024, 768}, {960, 720}, 1}, Case{{640, 720}, {1280, 1440}, 0},
                                        Case{{2560, 720}, {1810.19f, 509.12f}, 0.5f}}) {
        canvas().match(match);
        Screen::size(screen);
        Vector2 own = canvas().object().rect()->size();
        EXPECT_NEAR(own.x, size.x, 0.01f);
        EXPECT_NEAR(own.y, size.y, 0.01f);
        EXPECT_NEAR(corner.position().x, screen.x, 0.01f) << "an overlay stands on the screen's pixels";
        EXPECT_NEAR(corner.position().y, screen.y, 0.01f);
    }
}

TEST_F(Desk, CanvasFillsWhatItsCameraSees) {
    auto& camera = Create<Camera>("Camera");
    camera.size(9);
    camera.object().position(Vector2{50, 20});
    canvas().mode(Canvas::Mode::Camera);
    canvas().camera(&camera);
    AddButton("A", {{1180, 620}, {1280, 720}});
    Object& button = *canvas().object().Child("A");
    // Half a height of 9 makes half a width of 16. At 720 / 18 = 40 pixels to a unit the button is
    // 2.5 wide, and its position is its left edge, hence 63.5.
    EXPECT_NEAR(button.position().x, 50 + 16 - 2.5f, 0.001f);
    Tap({1230, 670});
    camera.object().position(Vector2{-50, 20});
    Frame::RunDriven();
    EXPECT_NEAR(button.position().x, -50 + 16 - 2.5f, 0.001f);
    Tap({1230, 670});
    Destroy(&camera);
    Frame::RunDriven();
    EXPECT_TRUE(canvas().isOverlay());
    Tap({1230, 670});
    EXPECT_EQ(clicks, "AAA");
}

TEST_F(Desk, CanvasInTheWorldStaysWhereItIs) {
    auto& camera = Create<Camera>("Camera");
    camera.size(3.6f);  // 100 pixels to a unit
    canvas().mode(Canvas::Mode::World);
    Object& plate = canvas().object();
    plate.rect()->sizeDelta({200, 100});
    plate.localScale({0.01f, 0.01f});
    plate.position(Vector2{2, 1});
    AddButton("A", {{0, 0}, {200, 100}});
    EXPECT_NEAR(canvas().scaleFactor(), 1, 1e-4f);
    // The plate is 2 × 1 units around (2, 1), so it spans 100 to 300 pixels right of the picture's
    // middle: 290 hits and 310 misses. Once the camera has moved one unit to the right, the span
    // is 0 to 200 and 190 hits.
    Tap({640 + 290, 360 + 140});
    Tap({640 + 310, 360 + 140});
    camera.object().position(Vector2{1, 0});
    Tap({640 + 190, 360 + 140});
    EXPECT_EQ(clicks, "AA");
}

/// Counts how often its shape is made.
class Counted : public Graphic {
public:
    int builds = 0;

protected:
    void Build(Mesh& mesh) override {
        ++builds;
        Graphic::Build(mesh);
    }
};
const Known<Counted> known("Counted");

/// Takes triangles and forgets them.
struct Blind final : Painter {
    void Draw(std::span<const Corner>, std::span<const uint16_t> triangles, const Paint&,
              const Matrix&) override {
        drawn += triangles.size() / 3;
    }
    void Clip(const Box*, const Matrix&) override {}
    void Fade(float alpha) override { fade = alpha; }
    const Camera* camera() const override { return nullptr; }
    size_t drawn = 0;
    float fade = 1;
};

TEST_F(Desk, ShapesAreMadeOnlyWhenTheyChange) {
    Object& panel = Add("Panel", {{0, 0}, {500, 500}}).object();
    auto& group = panel.Add<CanvasGroup>();
    auto& clip = panel.Add<ClipRect>();
    auto& graphic = Add<Counted>("Graphic", {{0, 0}, {100, 100}}, &panel);
    Rectangle& rect = *graphic.object().rect();
    struct Case {
        const char* what;
        int builds;
        std::function<void()> change;
    };
    // The order matters, as a change stays for the cases after it: the alpha of 0.5 is still there
    // at the end.
    const Case cases[] = {
        {"at first", 1, [] {}},
        {"nothing", 0, [] {}},
        {"the same again", 0, [&] { graphic.color({}), rect.sizeDelta({100, 100}); }},
        {"fading", 0, [&] { group.alpha(0.5f), graphic.tint({1, 0, 0, 1}); }},
        {"clipping", 0, [&] { clip.enabled(false); }},
        {"moving", 0, [&] { rect.anchoredPosition({50, 50}), panel.localPosition(Vector2{20, 20}); }},
        {"another screen", 0, [] { Screen::size({2400, 1080}); }},
        {"colour", 1, [&] { graphic.color({1, 0, 0, 1}); }},
        {"size", 1, [&] { rect.sizeDelta({120, 100}); }},
        {"off and on", 0, [&] { panel.active(false), panel.active(true); }},
    };
    Blind painter;
    for (const Case& one : cases) {
        graphic.builds = 0;
        one.change();
        Frame::RunDriven();
        canvas().Draw(painter);
        EXPECT_EQ(graphic.builds, one.builds) << one.what;
    }
    EXPECT_EQ(painter.fade, 0.5f);
}

float Area(const Mesh& mesh) {
    float area = 0;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
        auto place = [&](size_t corner) { return mesh.corners[mesh.triangles[i + corner]].place; };
        // Half the cross product of two sides, without its sign, so the winding of a triangle
        // doesn't matter; triangles that overlap would count twice.
        area += std::abs(Cross(place(1) - place(0), place(2) - place(0))) / 2;
    }
    return area;
}

TEST_F(Desk, FilledPicturesShowTheirShare) {
    auto& image = Add<Image>("Image", {{0, 0}, {200, 100}});
    Texture texture(64, 32);
    Sprite sprite(texture);
    image.sprite(&sprite);
    image.type(Image::Type::Filled);
    for (auto fill :
         {Image::Fill::FromLeft, Image::Fill::FromTop, Image::Fill::Clockwise, Image::Fill::CounterClockwise})
        for (float amount : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
            image.fill(fill);
            image.amount(amount);
            // A quarter of 200 × 100 has to cover 5000, whichever way it is filled.
            EXPECT_NEAR(Area(image.mesh()), amount * 200 * 100, 1);
        }
    // The sprite leaves scope before the image is gone, so the image has to let go of its pointer.
    image.sprite(nullptr);
}

}  // namespace
