/*
 * Shows objects of the game world inside widgets and checks the result in the pixels of a drawn
 * frame. Content is put on the layer of GameplayToUI and handed to a view; Draw then renders the
 * scene and returns the frame, from which Red reads single places. Since views update while
 * drawing, changes to content or widgets are followed by a Draw before they are checked.
 */
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/CanvasGroup.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/configuration/Config.h"
#include "game/ui/live/GameplayToUI.h"
#include "tests/game/ui/WidgetScene.h"

class LivePictureTest : public WidgetScene {
protected:
    /// Where another test has drawn before, the menu's last picture still lies over the scene.
    LivePictureTest() {
        Draw();
        Pass(0.5f);
    }

    static GameplayToUI& Tile(int number) {
        return At<GameplayToUI>(Format("Garage/Tiles/Tile{0}/Picture", number));
    }
    static GameplayToUI& Frozen() { return At<GameplayToUI>("Frozen/Picture"); }

    // The frame is read after the picture is drawn, so it shows the present state of the scene.
    static Bitmap Draw() {
        Picture("widgets");
        return Renderer::ReadFrame();
    }
    /// The red of the pixel at a place of the screen.
    static int Red(const Bitmap& frame, Vector2 place) {
        // Rows of the frame run against the screen's y: in a frame 720 high, y 0 is row 719. The
        // place has to lie within the frame.
        return frame.At(static_cast<int>(place.x), frame.height - 1 - static_cast<int>(place.y))[0];
    }
    // The middle of the content as it is framed, which need not be the middle of the tile.
    static Vector2 Middle(GameplayToUI& view) {
        return view.object().toWorld().Point(view.contentRect().Center());
    }

    /// Of one colour, with a soft edge.
    static SpriteRenderer& ShowDot(GameplayToUI& view) {
        auto& dot = Create<SpriteRenderer>("Dot");
        dot.sprite(Load<Sprite>("gallery/dot"));
        // Set before the object is handed over, so the view finds it on the layer it draws.
        dot.object().layer(GameplayToUI::layer());
        view.contentToRender(&dot.object());
        return dot;
    }
};

TEST_F(LivePictureTest, MachinesStandInTheirTilesWhereverTheyDrive) {
    for (int i = 0; i < 5; ++i) {
        Car& car =
            *CarHelper::SpawnPresetCar(Config::MachinePresets()[static_cast<size_t>(i)].id, true, 3, false);
        // The machine is only to be looked at, so it is switched to its UI mode and loses its
        // physics before it is shown.
        car.mode(GameplayElementMode::UI);
        CarHelper::RemovePhysicsComponents(car.object());
        GameplayToUI::SetLayerRecursively(car.object(), GameplayToUI::layer());
        Tile(i).contentToRender(&car.object());
    }
    Bitmap before = Draw();
    Box framed = Tile(0).contentRect(), room = Tile(0).object().rect()->box();
    EXPECT_FLOAT_EQ(framed.min.y, room.min.y);
    // The larger of both ratios is 1: the machine fills its tile in one direction and does not
    // reach beyond it in the other.
    EXPECT_FLOAT_EQ(std::max(framed.Size().x / room.Size().x, framed.Size().y / room.Size().y), 1);

    // Moving the machine in the world must change neither its place nor its size in the tile.
    Tile(0).contentToRender()->position(Vector2{64, 32});
    Bitmap after = Draw();
    EXPECT_NEAR(Red(after, Middle(Tile(0))), Red(before, Middle(Tile(0))), 30);
    EXPECT_NEAR(Tile(0).contentRect().Size().x, framed.Size().x, 0.01f);
}

TEST_F(LivePictureTest, IsFadedAndClippedLikeAnyGraphicAndHasNoDarkRim) {
    // Without the tile's own graphic, what lies behind the dot is the plain background, measured
    // at a corner.
    At("Garage/Tiles/Tile0").Get<Graphic>()->enabled(false);
    ShowDot(Tile(0));
    Bitmap frame = Draw();
    Vector2 middle = Middle(Tile(0));
    int behind = Red(frame, {2, 2});
    EXPECT_GT(Red(frame, middle), 240);
    // Walks from the middle out over the soft edge. A pixel darker than the background would be a
    // dark rim; 1 is left for rounding.
    for (float x = 0; x < 70; ++x) EXPECT_GE(Red(frame, middle + Vector2{x, 0}), behind - 1) << x;

    At<CanvasGroup>("Garage").alpha(0.5f);
    // At half opacity the result lies midway: over a background of 55 it would be (255 + 55) / 2 =
    // 155.
    EXPECT_NEAR(Red(Draw(), middle), (255 + behind) / 2, 10);

    At<ScrollController>("Garage").ShowElementImmediately(At("Garage/Tiles/Tile1"), {0, 0});
    frame = Draw();
    // Scrolled out of the visible part, the tile leaves just the background at its place.
    EXPECT_EQ(Red(frame, Middle(Tile(0))), behind);
}

TEST_F(LivePictureTest, AFrozenOneIsDrawnOnce) {
    SpriteRenderer& dot = ShowDot(Frozen());
    EXPECT_GT(Red(Draw(), Middle(Frozen())), 240);
    // Black now, yet the picture stays bright until the view is told to measure and draw its
    // content again.
    dot.color({0, 0, 0, 1});
    EXPECT_GT(Red(Draw(), Middle(Frozen())), 240);
    Frozen().InvalidateContentBoundingBox();
    EXPECT_LT(Red(Draw(), Middle(Frozen())), 15);
}

TEST_F(LivePictureTest, HoldsATextureOnlyWhileThereIsSomethingToSee) {
    ASSERT_TRUE(Frozen().mainTexture());
    // Far enough to the side to be off the screen, where the texture is given up.
    At("Frozen").rect()->anchoredPosition({2000, 0});
    Draw();
    EXPECT_FALSE(Frozen().mainTexture());
    At("Frozen").rect()->anchoredPosition({0, 0});

    // Content that draws nothing yet is measured again.
    SpriteRenderer& dot = ShowDot(Frozen());
    dot.enabled(false);
    Draw();
    EXPECT_FALSE(Frozen().mainTexture());
    EXPECT_TRUE(Frozen().mesh().isEmpty());
    dot.enabled(true);
    Draw();
    EXPECT_TRUE(Frozen().mainTexture());
    EXPECT_FALSE(Frozen().mesh().isEmpty());
}

TEST_F(LivePictureTest, AScreenThatOpensAgainMakesNoTextures) {
    Ref<Object> content = &ShowDot(Frozen()).object();
    // Unloading the scene would not destroy the content now, so its end shows that the view
    // removed it.
    Scenes::MakePersistent(*content);
    Frozen().removeContentAfterUsing(true);
    Scenes::Unload("Widgets");
    ASSERT_TRUE(UntilGone("Widgets"));
    EXPECT_FALSE(content);

    int made = 0;
    // Listens from after the unloading, so it counts just what opening again creates.
    Log::Listener listener([&](const Log::Line& line) {
        made += line.text.starts_with("Created texture");
        return false;
    });
    Open("Widgets");
    Draw();
    EXPECT_TRUE(Tile(0).mainTexture());
    EXPECT_EQ(made, 0);
    Tile(0).textureSize({0, 5000});
    Draw();
    // Sizes are kept between 1 and 2048: 0 is raised and 5000 lowered. The new size needs one new
    // texture.
    EXPECT_EQ(Tile(0).mainTexture()->size(), (Vector2{1, 2048}));
    EXPECT_EQ(made, 1);
}
