/*
 * Raises a car step by step above the ground and checks that its shadow stays on the ground below
 * it and gets smaller, and that no shadow shows without a car.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "game/arena/ArenaController.h"
#include "tests/game/cars/ProvingGround.h"

class MachineShadowTest : public WorldTest, protected ProvingGround {};

TEST_F(MachineShadowTest, LiesOnTheGroundAndShrinksWithTheHeight) {
    MakePit(60);
    Object& shadow = Copy(*Load<Object>("match/shadow"));
    auto isSeen = [&] { return shadow.Get<SpriteRenderer>()->enabled(); };
    Frame::RunDriven();
    EXPECT_FALSE(isSeen()) << "nobody is there to cast it";

    Car& car = Spawn("Damage_I", {-20, 0});
    ArenaController::m_instance->_player1Car = &car;
    // Starts above the first expected scale, so that the first height is compared too.
    float last = 2;
    for (float height : {2.0f, 6.0f, 12.0f}) {
        car.body()->position(Vector2{-20, height});
        Frame::RunDriven();
        EXPECT_TRUE(isSeen());
        EXPECT_NEAR(shadow.position().x, -20, 0.5f);
        EXPECT_NEAR(shadow.position().y, 0, 0.05f);
        EXPECT_LT(shadow.localScale().x, last);
        last = shadow.localScale().x;
    }
}
