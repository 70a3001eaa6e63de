/*
 * Checks the order in which drawables go out by comparing their names, from the back to the front.
 * The same DrawingOrder is asked again after changes to the scene, so a stale order would show as
 * well.
 */
#include "engine/graphics/DrawingOrder.h"

#include <gmock/gmock.h>

#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/objects/Known.h"
#include "tests/WorldTest.h"

using testing::ElementsAre;

namespace {

/// Draws what lies below it by itself, as a canvas does.
class Board : public Drawable {
public:
    Box bounds() const override { return {}; }
    void Draw(Painter&) override {}
    bool drawsAllBelow() const override { return true; }
};
// A constant at namespace scope, so it is set up before the tests run.
const Known<Board> board("Board");

class DrawingOrderTest : public WorldTest {
protected:
    static SpriteRenderer& Add(const char* name, int order = 0, Object* parent = nullptr) {
        auto& sprite = Create<SpriteRenderer>(name, parent);
        sprite.sortingOrder(order);
        return sprite;
    }

    /// Names from the back to the front.
    std::vector<std::string> Now() {
        std::vector<std::string> names;
        for (Drawable* drawable : m_order.Now()) names.push_back(drawable->object().name());
        return names;
    }

private:
    DrawingOrder m_order;
};

}  // namespace

TEST_F(DrawingOrderTest, LayerThenOrderThenPriorityThenDepthThenHierarchy) {
    auto& topmost = Add("topmost", -5);
    // A layer's number is no rank: this negative one lies in front of layer 0, and 1 lies behind
    // it. The unknown 77 below is sorted as if it were 0.
    topmost.sortingLayer(-553418405);
    Add("ordered", 1);
    Add("prior").priority(1);
    Add("far").object().position(Vector3(0, 0, 5));
    auto& first = Add("first");
    Add("child", 0, &first.object());
    Add("unknown layer").sortingLayer(77);
    auto& background = Add("background", 9);
    background.sortingLayer(1);
    EXPECT_THAT(Now(), ElementsAre("background", "far", "first", "child", "unknown layer", "prior", "ordered",
                                   "topmost"));

    // Far beyond the last place, so the object becomes the last of its siblings and takes its
    // child along.
    first.object().siblingIndex(99);
    topmost.sortingLayer(0);
    Destroy(&background);
    Frame::RunDriven();
    EXPECT_THAT(Now(), ElementsAre("topmost", "far", "unknown layer", "first", "child", "prior", "ordered"));
}

TEST_F(DrawingOrderTest, GroupsStayTogether) {
    for (const char* car : {"car 1", "car 2"}) {
        auto& group = Create<SortingGroup>(car);
        Add("wheel", 2, &group.object());
        auto& gun = Create<SortingGroup>("gun", &group.object());
        gun.sortingOrder(1);
        // The 7 counts within the gun only. In the car the gun's own 1 decides, which puts the
        // barrel between hull 0 and wheel 2.
        Add("barrel", 7, &gun.object());
        Add("hull", 0, &group.object());
    }
    Add("between", 1);
    EXPECT_THAT(Now(), ElementsAre("hull", "barrel", "wheel", "hull", "barrel", "wheel", "between"));

    // Raises the whole first car from 0 to 3, past "between" with 1 and "smoke" with 2, without
    // mixing its parts with theirs.
    Scenes::active()->roots()[0]->Get<SortingGroup>()->sortingOrder(3);
    Add("smoke", 2);
    EXPECT_THAT(Now(), ElementsAre("hull", "barrel", "wheel", "between", "smoke", "hull", "barrel", "wheel"));
}

TEST_F(DrawingOrderTest, CanvasesDrawWhatIsBelowThemselves) {
    auto& outer = Create<Board>("outer");
    auto& particles = Add("particles", 0, &outer.object());
    // The particles are left to the outer board and don't appear, but a board within it is listed
    // by itself, with its own order.
    Create<Board>("inner", &particles.object()).sortingOrder(-1);
    EXPECT_THAT(Now(), ElementsAre("inner", "outer"));
}
