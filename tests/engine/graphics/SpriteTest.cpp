/*
 * Draws sprites, either placed one by one or as part of a whole scene, and compares the result
 * with a stored picture.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/scenes/Scenes.h"
#include "tests/PictureTest.h"

class SpriteTest : public PictureTest {
protected:
    // The name serves both as the object's name and as the path of the sprite, so a sprite that
    // can't be loaded is reported by its path.
    static SpriteRenderer& Add(const char* name, Vector2 place, int order = 0) {
        auto& sprite = Create<SpriteRenderer>(name);
        sprite.sprite(Load<Sprite>(name));
        EXPECT_TRUE(sprite.sprite()) << name;
        sprite.object().position(place);
        sprite.sortingOrder(order);
        return sprite;
    }
};

TEST_F(SpriteTest, ShowsAMachine) {
    AddCamera();
    Add("world/machines/cricket/hull", {0, 0}, 1);
    Add("world/machines/cricket/hull-red", {8, 0}, 1).object().localScale({-1, 1});
    ExpectPicture("machine", Draw());
}

TEST_F(SpriteTest, Fight) {
    OpenScene("LookFight");
    ExpectPicture("fight", Draw(60));
}
