/*
 * Checks what is seen of a car: materials laid over its sprites, the pale flash when it is hurt,
 * pieces that turn with or against a root, and scrolling patterns. The tests read the material of
 * the hull's sprite or the angle of a piece after running frames. A hull without a material has
 * its plain look, which is how the flash test tells pale from normal.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "game/cars/body/MaterialReplacer.h"
#include "game/cars/body/RotationBehaviour.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/TimeController.h"
#include "tests/game/cars/ProvingGround.h"

class LooksTest : public WorldTest, protected ProvingGround {
protected:
    // Lists materials in the order in which the sprites are found, so two lists of the same car
    // can be compared as wholes.
    static std::vector<Material*> MaterialsOf(Car& car) {
        std::vector<Material*> materials;
        for (auto* sprite : car.object().GetAllBelow<SpriteRenderer>())
            materials.push_back(sprite->material());
        return materials;
    }
};

TEST_F(LooksTest, MaterialsComeAndGoInAnyOrder) {
    Car& car = Spawn("Damage_I");
    auto& replacer = *car.object().Get<MaterialReplacer>();
    auto* hull = car.object().Child("Body/Visual/Top/Hull")->Get<SpriteRenderer>();
    auto before = MaterialsOf(car);
    Ref<Material> ice = Load<Material>("ice"), flash = Load<Material>("flash");
    for (bool isFirstGoneFirst : {true, false}) {
        replacer.PushMaterial(ice);
        replacer.PushMaterial(flash);
        EXPECT_EQ(hull->material(), flash);
        // Taking away the lower material leaves the upper one in view, and taking away the upper
        // one uncovers the lower. After both are gone, all sprites have what they had before.
        replacer.PopMaterial(isFirstGoneFirst ? ice : flash);
        EXPECT_EQ(hull->material(), isFirstGoneFirst ? flash : ice);
        replacer.PopMaterial(isFirstGoneFirst ? flash : ice);
        EXPECT_EQ(MaterialsOf(car), before);
    }
}

TEST_F(LooksTest, TurnsPaleWhileItIsHurtAndNeverFlashesMoreThanTwiceASecond) {
    MakePit(60);
    Car& car = Spawn("Damage_I");
    auto* hull = car.object().Child("Body/Visual/Top/Hull")->Get<SpriteRenderer>();
    std::vector<float> starts;  // of flashes
    // Runs frame by frame and hurts the car a little every pause seconds, beginning with the first
    // frame; a pause of 0 means no hits. It notes the time when the hull goes from plain to pale.
    // Times start at 0 in each call, so starts must be cleared before a new series.
    auto pass = [&](float seconds, float pause) {
        constexpr float frame = 1 / 60.0f;
        for (float time = 0, next = 0; time < seconds; time += frame) {
            if (pause > 0 && time >= next) {
                car.ApplyDamage(0.1f, Car::DamageType::Continuous, Car::DamageReason::DangerZone);
                next += pause;
            }
            bool wasPale = static_cast<bool>(hull->material());
            Frame::RunDriven();
            if (hull->material() && !wasPale) starts.push_back(time);
        }
    };
    car.ApplyDamage(1, Car::DamageType::Instantaneous, Car::DamageReason::Opponent);
    // One hit keeps the hull pale for more than 0.25 s and less than 0.35 s.
    pass(0.25f, 0);
    EXPECT_TRUE(hull->material());
    pass(0.1f, 0);
    EXPECT_FALSE(hull->material());

    for (float pause : {0.02f, 0.1f, 0.25f, 0.35f, 0.45f, 0.6f}) {
        // Lets the last flash fade, so that it is not taken for part of the next series.
        pass(2, 0);
        starts.clear();
        pass(4, pause);
        // Hits this close together prolong the flash, so four seconds of them show a single start.
        if (pause < 0.3f) EXPECT_EQ(starts.size(), 1u) << "hits every " << pause << " s";
        // Compares each start with the one two before it: starts at 0, 0.5 and 1 pass, while 0,
        // 0.4 and 0.8 would be three flashes within a second.
        for (size_t i = 2; i < starts.size(); ++i)
            EXPECT_GE(starts[i] - starts[i - 2], 1) << "hits every " << pause << " s";
    }
}

TEST_F(LooksTest, PiecesKeepTheirOwnIdeaOfUpright) {
    Object& root = Copy(*Load<Object>("pieces"));
    auto angleOf = [&](const char* piece) { return root.Child(piece)->angle(); };
    Frame::RunDriven();
    root.angle(10);
    Frame::RunDriven();
    EXPECT_NEAR(angleOf("Upright"), 30, 0.01f);
    // Its own 30 degrees and the root's 10.
    EXPECT_NEAR(angleOf("Bound"), 40, 0.01f);
    // Late covers 0.08 of the remaining way in each frame: 10 * 0.08 = 0.8, then 0.8 + 9.2 * 0.08
    // = 1.536.
    EXPECT_NEAR(angleOf("Late"), 0.8f, 0.01f);
    Frame::RunDriven();
    EXPECT_NEAR(angleOf("Late"), 1.536f, 0.01f);

    // Through 0 when that is shorter
    root.angle(350);
    Frame::RunDriven();
    // 350 counts as -10, so the way is -11.536 and the piece goes to 1.536 - 0.923 = 0.613 instead
    // of turning up towards 350.
    EXPECT_NEAR(angleOf("Late"), 0.61f, 0.05f);

    auto& bound = *root.Child("Bound")->Get<RotationBehaviour>();
    bound.additionalRootAngularOffset(5);
    Frame::RunDriven();
    // 30 of its own, 5 of offset and -10 from the root.
    EXPECT_NEAR(angleOf("Bound"), 25, 0.01f);
    // A new root finds it as it was at first.
    bound.rootTransform(&root);
    EXPECT_NEAR(bound.worldPosition().x, 0, 0.01f);
    EXPECT_NEAR(angleOf("Bound"), 35, 0.01f);
}

TEST_F(LooksTest, PatternsScrollWithTheMatch) {
    Car& car = *Copy(*Load<Object>("camo")).Get<Car>();
    car.mode(GameplayElementMode::UI);
    auto* hull = car.object().Child("Body/Visual/Top/Hull")->Get<SpriteRenderer>();
    // Asks the hull for its material each time, so it may be called only while the pattern is on
    // top and not the ice.
    auto offset = [&] { return hull->material()->Pair("_TileOffset").x; };
    Pass(1);
    EXPECT_NEAR(offset(), 0.3f, 0.01f);
    GameComponentsLocator::Get<TimeController>()->Pause();
    Pass(1);
    EXPECT_NEAR(offset(), 0.3f, 0.01f);

    // Other looks cover it and don't keep it from scrolling on.
    auto& replacer = *car.object().Get<MaterialReplacer>();
    GameComponentsLocator::Get<TimeController>()->Play(1);
    replacer.PushMaterial(Load<Material>("ice"));
    // The pattern moves 0.3 a second. This covered second counts and the paused one did not, hence
    // 0.6 after the pop.
    Pass(1);
    EXPECT_EQ(hull->material(), Load<Material>("ice"));
    replacer.PopMaterial(Load<Material>("ice"));
    EXPECT_NEAR(offset(), 0.6f, 0.01f);
}
