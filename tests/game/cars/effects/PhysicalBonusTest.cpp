/*
 * Drives the controller that throws bonus icons out of a source and sends them on to a target.
 * Icons are queued with the Add calls and leave at the next launch; while they travel they are
 * children of the parent object. Each arrival reports a tag and an index, which the fixture
 * collects, so the tests can tell icons in flight from icons delivered.
 */
#include <gmock/gmock.h>

#include "engine/graphics/SpriteRenderer.h"
#include "game/cars/effects/PhysicalBonus.h"
#include "game/cars/effects/PhysicalBonusController.h"
#include "game/core/TimeController.h"
#include "tests/Written.h"
#include "tests/game/cars/ProvingGround.h"

class PhysicalBonusTest : public WorldTest, protected ProvingGround {
protected:
    PhysicalBonusTest() {
        MakePit(20);
        source->position({-10, 3});
        target->position({10, 2});
    }
    void Launch() {
        controller->LaunchPreparedIcons(
            source, target, parent, [this](const auto& icon) { arrived.emplace_back(icon.tag, icon.index); });
    }
    /// The middle of all icons that are in the air or on the ground.
    Vector2 Middle() const {
        // Needs at least one icon, as the sum is divided by the number of children.
        Vector2 sum;
        for (Object* icon : parent->children()) sum += icon->position().flat();
        return sum / static_cast<float>(parent->children().size());
    }

    PhysicalBonusController* controller = Written(R"({ "PhysicalBonusController": {
        "m_currencyVisualSettings": "CurrencyVisualSettings", "m_healthIcon": "icons/Health",
        "m_bonusTemplate": "@effects/bonus", "m_bonusSettings": "PhysicalBonusSettings" } })")
                                              .Get<PhysicalBonusController>();
    Object* source = &CreateObject("Source");
    Object* target = &CreateObject("Target");
    Ref<Object> parent = &CreateObject("Fight");
    std::vector<std::pair<int, int>> arrived;
};

TEST_F(PhysicalBonusTest, IconsBurstOutFallAndFlyToTheWinner) {
    controller->AddHealth(3, 7);
    controller->AddCurrency(Currency::Gold, 2, -1);
    // Without a sprite the five icons are dropped, so 3 for health and 2 for gold make the 5
    // expected below.
    controller->AddIcons(nullptr, 5, 1);
    Launch();
    // Launching creates no icon at once; they appear as time passes.
    EXPECT_TRUE(parent->children().empty());
    Pass(0.5f);
    ASSERT_EQ(parent->children().size(), 5u);
    EXPECT_NEAR(Middle().x, -10, 6);
    for (Object* icon : parent->children()) {
        Vector2 size = icon->GetBelow<SpriteRenderer>()->bounds().Size();
        EXPECT_NEAR(std::max(size.x, size.y), 1.3f, 0.5f) << "of a size, whatever the picture's";
    }
    Find<TimeController>()->Pause();
    Pass(5);
    EXPECT_TRUE(arrived.empty()) << "flights wait in a pause";
    Find<TimeController>()->Play(1);
    Pass(0.25f);
    EXPECT_GT(Middle().x, -9);
    // The tag is the last argument of the Add call, and the index starts from 0 in each batch: 7
    // with 0 to 2, then -1 with 0 and 1.
    Pass(1);
    EXPECT_THAT(arrived, testing::UnorderedElementsAre(std::pair(7, 0), std::pair(7, 1), std::pair(7, 2),
                                                       std::pair(-1, 0), std::pair(-1, 1)));
    EXPECT_TRUE(parent->children().empty());
}

TEST_F(PhysicalBonusTest, NothingFliesWithoutIconsOrAFight) {
    Launch();
    Pass(1);
    controller->AddHealth(3, 0);
    // A launch without a parent must neither fail nor use up the queue: the three icons added
    // above leave with the next parent.
    parent = nullptr;
    Launch();
    Pass(3);
    EXPECT_TRUE(arrived.empty());

    // They wait for the next launch, and whatever flies ends with its fight.
    parent = &CreateObject("Fight");
    Launch();
    Pass(0.5f);
    EXPECT_EQ(parent->children().size(), 3u);
    // Destroying the parent takes the flying icons along, and their arrival must not be reported
    // afterwards.
    Destroy(parent.get());
    Pass(3);
    EXPECT_TRUE(arrived.empty());
}
