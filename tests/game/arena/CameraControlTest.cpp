/*
 * Checks how the fight camera frames two cars, shakes and drags the background layers along. The
 * fixture hands two inactive cars to the arena controller, builds the camera from JSON and pauses
 * the time. A test then puts the cars somewhere, runs a frame and compares the camera's size and
 * position with worked-out numbers. Where time has to pass, the test starts the TimeController
 * itself.
 */
#include "engine/device/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "game/arena/ArenaBackground.h"
#include "game/arena/ArenaController.h"
#include "game/arena/CameraControl.h"
#include "game/core/TimeController.h"
#include "tests/Written.h"
#include "tests/game/cars/ProvingGround.h"

class CameraControlTest : public WorldTest, protected ProvingGround {
protected:
    CameraControlTest() {
        Screen::size({1280, 720});
        ArenaController& fight = *ArenaController::m_instance;
        fight._player1Car = &Spawn("Damage_I", {-9, 0}, 1);
        fight._player2Car = &Spawn("Damage_I", {9, 0}, 2);
        // GetCars is asked only after both pointers are set. Inactive cars stay where Place puts
        // them, since no physics moves them between two checks.
        for (Car* car : fight.GetCars()) car->object().active(false);
        Object& place = Written(R"({ "position": [0, 0, -10], "Camera": {}, "CameraControl": {
            "_camera": ".", "_minCameraSize": 11, "_maxCameraSize": 20, "_smallShake": 0.2, "_strongShake": 1,
            "_carExplosionShake": 1.5, "_shakeSpeed": 40, "_shakeFade": 4, "_carExplosionDelay": 0.1 } })");
        camera = place.Get<Camera>();
        control = place.Get<CameraControl>();
        Find<TimeController>()->Pause();
    }

    /// They are only looked at.
    static void Place(Vector2 first, Vector2 second) {
        ArenaController::m_instance->_player1Car->body()->position(first);
        ArenaController::m_instance->_player2Car->body()->position(second);
    }
    /// As at the beginning of a fight.
    void Show(Vector2 first, Vector2 second, ArenaBackground* background = nullptr) {
        Place(first, second);
        control->Initialize(background);
        Frame::RunDriven();
    }
    /// How far the camera is from its place without a shake.
    float Shake() const { return camera->object().position().y - m_calmHeight; }
    // Call it after Show and before raising a shake, and leave the cars alone afterwards: a camera
    // that follows them changes its height too, and Shake would count that as shaking.
    void RememberCalm() { m_calmHeight = camera->object().position().y; }

    Camera* camera;
    CameraControl* control;

private:
    float m_calmHeight = 0;
};

// The size is half the height of the picture. Cars 40 apart get a width of 55, which at 1280 x 720
// makes 55 / 2 * 9 / 16 = 15.47, and on the wider screen 12.375. Cars 4 apart would need less than
// the minimum of 11, and cars 60 apart would need 75 * 9 / 32 = 21.1, which is held at 20.
TEST_F(CameraControlTest, ShowsBothCarsWithAirAroundThem) {
    struct {
        Vector2 first, second;
        Vector2 screen;
        float size;
    } cases[] = {
        {{-20, 2}, {20, 2}, {1280, 720}, 55 * 9 / 32.0f},
        {{-20, 2}, {20, 2}, {2400, 1080}, 55 * 9 / 40.0f},
        {{-2, 2}, {2, 2}, {1280, 720}, 11},
        {{-2, 2}, {2, 14}, {1280, 720}, 16},
        {{-30, 2}, {30, 2}, {1280, 720}, 20},
    };
    for (auto& one : cases) {
        Screen::size(one.screen);
        Show(one.first, one.second);
        EXPECT_NEAR(camera->size(), one.size, 0.01f);
        Vector3 place = camera->object().position();
        EXPECT_NEAR(place.x, 0, 0.01f);
        EXPECT_NEAR(place.y, 2 + one.size / 2 - 6, 0.01f);
        EXPECT_EQ(place.z, -10);
    }
}

TEST_F(CameraControlTest, FollowsAtOnceWhatABlastThrowsUp) {
    for (float height : {8.0f, 16.0f, 26.0f}) {
        Show({-9, 2}, {9, 2});
        Place({-9, 2}, {9, 2 + height});
        Frame::RunDriven();
        float middle = camera->object().position().y;
        // The car in the air must stay below 0.8 of the half height, which leaves the upper tenth
        // of the picture to the bars. The lower car only has to be inside the picture.
        EXPECT_LT(2 + height, middle + 0.8f * camera->size()) << "behind the bars from " << height;
        EXPECT_GT(2, middle - camera->size()) << "the other one leaves at " << height;
    }
}

TEST_F(CameraControlTest, ShakesAsHardAsTheHardestBlowAndCalmsDown) {
    Show({-10, 2}, {10, 2});
    RememberCalm();
    // Runs 60 frames for each second asked for and keeps the largest deviation up or down, so 0.2
    // seconds are 12 frames. Each call goes on where the last one ended.
    auto hardest = [&](float seconds) {
        float most = 0;
        for (int i = 0; i < std::lround(seconds * 60); ++i) {
            Frame::RunDriven();
            most = std::max(most, std::abs(Shake()));
        }
        return most;
    };
    EventManager::Raise(AddShake(AddShake::ShakeAmount::Strong));
    EventManager::Raise(AddShake(AddShake::ShakeAmount::Small));
    EXPECT_EQ(hardest(0.3f), 0) << "nothing moves in a pause";
    Find<TimeController>()->Play(1);
    // The strong shake of 1 must neither be replaced by the later small one of 0.2 nor added to
    // it: 1.2 would lie above the allowed 1.05.
    EXPECT_NEAR(hardest(0.2f), 0.9f, 0.15f);
    EXPECT_LT(hardest(2), 0.6f);
    EXPECT_LT(hardest(0.5f), 0.01f);

    EventManager::Raise(AddShake(AddShake::ShakeAmount::None, AddShake::Delay::CarExplosion));
    // 0.08 seconds round to 5 frames, which end just before the delay of 0.1 is over. The shake of
    // 1.5 comes within the next 12.
    EXPECT_LT(hardest(0.08f), 0.01f);
    EXPECT_GT(hardest(0.2f), 1);
}

TEST_F(CameraControlTest, MovesFarLayersAlong) {
    auto& background = *Written(R"({
        "ArenaBackground": { "m_farBackground": "Far", "m_arenaBackground": "Near", "m_backgroundList": ["Sky", "Towers", "Fence"] },
        "children": [ { "name": "Far", "position": [0, 0, 10] }, { "name": "Near" },
            { "name": "Sky", "position": [4, 2, 10] }, { "name": "Towers", "position": [4, 2, 5] },
            { "name": "Fence", "position": [4, 2, 0] } ] })")
                            .Get<ArenaBackground>();
    Show({-20, 2}, {20, 2}, &background);
    float size = camera->size();
    Place({-20, 2}, {28, 2});
    Frame::RunDriven();
    float zoom = camera->size() / size;
    Vector2 view = camera->object().position().flat();
    struct {
        // The share is the layer's depth between the near background at 0 and the far one at 10,
        // so Towers at 5 get half. With a zoom of 1.2 they would grow to 1.1, and their offset of
        // 4 would become 4.4, on top of half the camera's way.
        const char* name;
        float share;
    } layers[] = {{"Sky", 1}, {"Towers", 0.5f}, {"Fence", 0}};
    for (auto [name, share] : layers) {
        Object& layer = *background.object().Child(name);
        float scale = 1 + (zoom - 1) * share;
        EXPECT_NEAR(layer.localScale().x, scale, 0.001f) << name;
        EXPECT_NEAR(layer.position().x, view.x * share + 4 * scale, 0.01f) << name;
        EXPECT_NEAR(layer.position().y, view.y * share + 2 * scale, 0.01f) << name;
    }
}

TEST_F(CameraControlTest, NoBackgroundEndsInsideThePicture) {
    for (const std::string& name : Content::Names("templates/backgrounds"))
        for (Vector2 screen : {Vector2{1280, 720}, Vector2{2400, 1080}}) {
            Screen::size(screen);
            auto& background = *Copy(*Load<Object>("backgrounds/" + name)).Get<ArenaBackground>();
            Show({-2, 2}, {2, 2}, &background);
            // Far apart in height, so that the picture is as large as it gets
            for (float x : {-25.0f, 25.0f}) {
                Place({x, 2}, {x, 30});
                // The camera gets 4 seconds to reach its largest size at the edge of the arena,
                // and is then paused so that nothing moves while the layers are measured.
                Find<TimeController>()->Play(1);
                Pass(4);
                Find<TimeController>()->Pause();
                EXPECT_EQ(camera->size(), 20);
                Box view = camera->view();
                for (Object* layer : background.object().children()) {
                    Box all;
                    for (auto* sprite : layer->GetAllBelow<SpriteRenderer>()) {
                        all.Add(sprite->bounds().min);
                        all.Add(sprite->bounds().max);
                    }
                    // Layers without sprites have an empty box and nothing to compare. Sun and
                    // Ruler need not fill the width.
                    if (all.isEmpty() || layer->name() == "Sun" || layer->name() == "Ruler") continue;
                    EXPECT_LE(all.min.x, view.min.x) << name << " " << layer->name();
                    EXPECT_GE(all.max.x, view.max.x) << name << " " << layer->name();
                    // Only the sky has to reach the upper edge; the other layers may end below it.
                    if (layer->name() == "Sky") EXPECT_GE(all.max.y, view.max.y) << name;
                }
            }
            // The next round copies another background, and this one must not stay in the scene
            // beside it.
            Destroy(&background.object());
        }
}
