/*
 * Checks who shares a material and who has a copy, and how that decides the number of draw calls.
 * Renderers refer to a shared material until ownMaterial() gives one of them its own, and
 * neighbours go out together as long as their materials have equal values.
 */
#include "engine/graphics/Material.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "tests/PictureTest.h"

namespace {

class MaterialTest : public PictureTest {
protected:
    static SpriteRenderer& Add(Ref<Material> material) {
        auto& sprite = Create<SpriteRenderer>("Sprite");
        sprite.sprite(Load<Sprite>("gallery/hull"));
        sprite.material(material);
        return sprite;
    }

    static int CallsOfAFrame() {
        Frame::RunDriven();
        return Renderer::lastCost().calls;
    }
};

}  // namespace

TEST_F(MaterialTest, AnOwnCopyChangesNoOtherAndCanBePutBack) {
    Ref<Material> grey = Load<Material>("grey"), flash = Load<Material>("flash");
    auto& first = Add(grey);
    auto& second = Add(grey);
    first.ownMaterial().Set("_Amount", 0.5f);
    EXPECT_EQ(second.material()->Number("_Amount"), 1);
    EXPECT_EQ(first.material()->GetColor("_Dark"), grey->GetColor("_Dark"));

    // As an effect does that takes over a whole car for a moment.
    Ref<Material> before = first.material();
    first.material(flash);
    EXPECT_EQ(first.material(), flash);
    // Changes a copy of "flash", not the one in "before", which therefore still has its 0.5 when
    // it returns.
    first.ownMaterial().Set("_Amount", 0.1f);
    first.material(before);
    EXPECT_EQ(first.material()->Number("_Amount"), 0.5f);
    // The copy is recognized as the renderer's own and isn't copied once more.
    EXPECT_EQ(&first.ownMaterial(), before.get());

    EXPECT_EQ(Copy(first).material(), grey);
    Destroy(&first);
    Frame::RunDriven();
    // The copy goes with its renderer; a Ref doesn't keep it alive.
    EXPECT_FALSE(before);
}

TEST_F(MaterialTest, NeighboursThatLookAlikeGoOutInOneCall) {
    AddCamera();
    auto& first = Add(nullptr);
    auto& second = Add(nullptr);
    auto& third = Add(nullptr);
    first.color({1, 0, 0, 0.5f});
    EXPECT_EQ(CallsOfAFrame(), 1);
    // The odd one in the middle parts its neighbours, hence three calls. Moved to the front below,
    // it lets them join again.
    second.material(Load<Material>("flash"));
    EXPECT_EQ(CallsOfAFrame(), 3);
    second.sortingOrder(1);
    EXPECT_EQ(CallsOfAFrame(), 2);
    first.material(Load<Material>("flash"));
    third.material(Load<Material>("flash"));
    // An own copy that is still unchanged doesn't cost a call; a different value does.
    second.ownMaterial();
    EXPECT_EQ(CallsOfAFrame(), 1);
    second.ownMaterial().Set("_Amount", 0.1f);
    EXPECT_EQ(CallsOfAFrame(), 2);
}
