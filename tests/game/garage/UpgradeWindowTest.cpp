/*
 * Buys upgrades in the upgrade window and checks payment, animation and what the garage shows
 * afterwards. OpenWith gives the first machine its level, shards and gold, and enters through its
 * tile, so the window starts from known numbers. Level reads the stored value, which counts from
 * 0, while texts, steps and events count from 1. An ordinary step pays and moves the row of steps
 * on; an evolution plays a show first, and the window changes once that is dismissed. The
 * recurring price is that of the first step: 5 shards and 250 gold.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "game/cars/assembly/CarHelper.h"
#include "game/cars/body/Car.h"
#include "game/cars/weapons/CarPartWeapon.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/garage/screens/upgrade/UpgradeButton.h"
#include "game/ui/live/GameplayToUI.h"
#include "tests/game/HeardEvents.h"
#include "tests/game/garage/GarageTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

class UpgradeWindowTest : public GarageTest {
protected:
    // Gold and shards are set before the tap, because the window is to open on them. Rows can
    // replace parts of the configuration.
    void OpenWith(int level, int shards, int gold, const std::string& rows = "{}") {
        Start({.rows = rows});
        CurrencyManager::SetCurrency(Currency::Gold, gold);
        Give(0, level, shards);
        Tap(Tile(0) + "/UpgradeButton");
        ASSERT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
        Pass(0.5f);
    }
    static int Level() { return CarsManager::GetCarLevel(Car(0)); }
    // Tells whether the animator is in its "Changed" state at this moment, so it has to be asked
    // soon after the upgrade.
    static bool Flashes(const char* name) { return FindObject(name)->Get<Animator>()->state() == "Changed"; }
    /// The levels of the steps from left to right, with a star for an evolution.
    static std::string Steps() {
        std::string steps;
        for (auto* step : FindObject("Viewport/Steps")->GetAllBelow<UpgradeButton>())
            steps +=
                step->object().Child("Level/Number")->Get<Label>()->text() + (step->isEvolve() ? "* " : " ");
        return steps;
    }
    // True when the shown machine has a gadget and the first one is active together with all its
    // parents. The place must already have a machine to render.
    static bool ShowsGadget(const std::string& place) {
        auto* car = FindObject(place)->GetBelow<GameplayToUI>()->contentToRender()->Get<::Car>();
        return !car->gadgets().empty() && car->gadgets().front()->object().isActiveInTree();
    }
};

TEST_F(UpgradeWindowTest, AStepCostsItsPriceAndLeavesForTheNext) {
    OpenWith(0, 8, 300);
    HeardEvents events;
    // The first step takes 5 of 8 shards and 250 of 300 gold. That leaves 3 shards, counted
    // against the 10 of the next step, and 50 gold.
    EXPECT_EQ(Text("Parts/Bar/Count"), "8/5");
    Tap("UpgradeButton");
    EXPECT_EQ(Level(), 1);
    EXPECT_EQ(Gold(), 50);
    EXPECT_EQ(Text("Parts/Bar/Count"), "3/10");
    EXPECT_TRUE(Flashes("Info/Health") && Flashes("Info/Power"));
    EXPECT_FALSE(Flashes("Info/Weapon") || Flashes("Evolutions/1"));
    // The level is already bought, but the step "2" stays first until it has slid away half a
    // second later.
    EXPECT_THAT(Steps(), testing::StartsWith("2 3* 4 "));
    Pass(0.5f);
    EXPECT_THAT(Steps(), testing::StartsWith("3* 4 5* "));
    EXPECT_EQ(Text("UpgradeButton/Buy/Text"), "Evolve");
    EXPECT_THAT(events.Texts("CAR_UPGRADE_MADE"),
                ElementsAre(HasSubstr("level=2 rarity=Common tier=1 reason=upgrade")));
    EXPECT_THAT(events.Texts("SHARD_SHARD_SPENT"), ElementsAre(HasSubstr("value=5 ")));
}

TEST_F(UpgradeWindowTest, ShortShardsAreOfferedBeforeShortGoldAndNothingIsPaid) {
    // Both are short here: 2 of 5 shards and 100 of 250 gold. The shards are asked for, and
    // closing that popup must not bring up one for the gold.
    OpenWith(0, 2, 100);
    Tap("UpgradeButton");
    ASSERT_TRUE(UntilThere("LackPopup"));
    Pass(0.6f);
    Picture("upgrade-no-shards");
    Back();
    ASSERT_TRUE(UntilGone("LackPopup"));
    EXPECT_FALSE(UntilThere("LackPopup", 1));
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Gold(), 100);
}

TEST_F(UpgradeWindowTest, AMachineThatHasReachedItsLastLevelMeanwhileOnlyBringsAWarning) {
    OpenWith(0, 30, 300);
    // Changes the level behind the open window, which still offers the step from level 0. The last
    // level is one below the maximum, as levels count from 0.
    CarsManager::SetCarLevel(Car(0), UpgradeManager::GetCarMaxLevel() - 1);
    auto isWarned = [] { return FindObject("Warning")->Get<CanvasGroup>()->alpha() > 0; };
    EXPECT_FALSE(isWarned());
    Tap("UpgradeButton");
    Pass(0.5f);
    EXPECT_TRUE(isWarned());
    Picture("upgrade-warning");
    EXPECT_EQ(Gold(), 300);
    EXPECT_TRUE(Until([&] { return !isWarned(); }));
}

TEST_F(UpgradeWindowTest, WhileGoldIsShortOneUpgradeWaitsAndIsPaidOnce) {
    OpenWith(0, 30, 100);
    Tap("UpgradeButton");
    ASSERT_TRUE(UntilThere("LackPopup"));
    Pass(0.4f);
    Back();
    ASSERT_TRUE(UntilGone("LackPopup"));
    EXPECT_EQ(Level(), 0);
    EXPECT_EQ(Gold(), 100);

    Tap("UpgradeButton");
    // Calls click directly, since the popup keeps ordinary taps from these buttons. Neither a
    // second purchase nor a change of machine may start while the first one waits.
    for (const char* second : {"UpgradeButton", "Bay/Right"}) FindObject(second)->Get<Button>()->click();
    EXPECT_EQ(UpgradeManager::Upgrade(Car(0)).Result(), UpgradeManager::UpgradeStatus::NotEnoughResources);
    Tap("LackPopup/Panel/Button");
    ASSERT_TRUE(UntilGone("LackPopup"));
    Pass(0.5f);
    EXPECT_EQ(Text("HiddenInfo"), "lvl2");
    // The popup brings the missing 150, which with the 100 at hand pays the price of 250 exactly.
    // Of 30 shards 25 remain, so the step was paid once.
    EXPECT_EQ(Gold(), 0);
    EXPECT_EQ(CarsManager::GetCarShards(Car(0)), 25);
    EXPECT_EQ(Player::progress().lastEditedCar, Car(0));
}

TEST_F(UpgradeWindowTest, AnEvolutionShowsItsPartsInOrderBeforeTheWindowChanges) {
    OpenWith(1, 30, 1000);
    Button& buy = *FindObject("UpgradeButton")->Get<Button>();
    Tap("UpgradeButton");
    // Bypasses whatever blocks touches and clicks again during the show. Level 2 instead of 3
    // proves that the second click was dropped.
    buy.click();
    EXPECT_EQ(Level(), 2) << "a second finger buys nothing";
    EXPECT_FALSE(CanTap("BackButton"));

    // Before each part is awaited, the gadget, the unlocked text and the invitation to tap must
    // still be missing. That fixes the order: first star, second star, then the text.
    for (const char* part : {"Evolution/Stars/1/Full", "Evolution/Stars/2/Full", "Evolution/Unlocked"}) {
        EXPECT_FALSE(ShowsGadget("Evolution/Car") || IsThere("Evolution/Unlocked") ||
                     IsThere("TapToContinue"))
            << part;
        ASSERT_TRUE(UntilThere(part));
    }
    EXPECT_FALSE(IsThere("Evolution/Stars/3/Full"));
    ASSERT_TRUE(UntilThere("TapToContinue"));
    EXPECT_TRUE(ShowsGadget("Evolution/Car"));
    // The purchase is done, yet the window keeps the old level behind the show and turns to "lvl3"
    // when it is closed.
    EXPECT_EQ(Text("HiddenInfo"), "lvl2");

    Back();
    EXPECT_EQ(Text("HiddenInfo"), "lvl3");
    EXPECT_FALSE(IsThere("Evolutions/1/Locked"));
    Tap("BackButton");
    ASSERT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
    Pass(0.2f);
    EXPECT_TRUE(ShowsGadget(Tile(0)));
    EXPECT_EQ(Text("Status/Power"), "3");
}

class LaterEvolutionTest : public UpgradeWindowTest,
                           public testing::WithParamInterface<ProgressionHelper::StatType> {};

TEST_P(LaterEvolutionTest, AnnouncesWhatItsTileHasPromised) {
    using enum ProgressionHelper::StatType;
    Start();
    CurrencyManager::SetCurrency(Currency::Gold, 100'000);
    // The unlock level counts from 1 and the given level from 0, and the machine must stand one
    // step before it. An unlock at 5 would need level 3, shown as 4, so that one upgrade leads to
    // 5.
    Give(0, ProgressionHelper::GetUnlockLevelForStat(GetParam()) - 2, 500);
    Tap(Tile(0) + "/UpgradeButton");
    ASSERT_TRUE(UntilIn(k::Scenes::UPGRADE_CAR));
    const std::string tile = GetParam() == Dash       ? "Evolutions/2"
                             : GetParam() == Ultimate ? "Evolutions/3"
                                                      : "Evolutions/4";
    // An ultimate is announced by the name of the weapon that this machine carries, the other two
    // by the name of the stat.
    const std::string name =
        GetParam() == Ultimate
            ? CarHelper::GetWeaponName(Config::Instance()->GetCarSettings(Car(0))->ultimate)
            : std::string(EnumName(GetParam()));
    EXPECT_TRUE(IsThere(tile + "/Locked"));
    Tap("UpgradeButton");
    ASSERT_TRUE(UntilThere("TapToContinue"));
    EXPECT_THAT(Text("Evolution/Unlocked/Text"), HasSubstr(name));
    Tap("TapToContinue");
    ASSERT_TRUE(UntilGone("TapToContinue"));
    EXPECT_FALSE(IsThere(tile + "/Locked"));
    EXPECT_EQ(Text(tile + "/Name"), name);
}

// Names each case after its stat, so that a failure shows Dash, Ultimate or Stomp instead of an
// index.
INSTANTIATE_TEST_SUITE_P(Unlocks, LaterEvolutionTest,
                         testing::Values(ProgressionHelper::StatType::Dash,
                                         ProgressionHelper::StatType::Ultimate,
                                         ProgressionHelper::StatType::Stomp),
                         [](const auto& info) { return std::string(EnumName(info.param)); });

TEST_F(UpgradeWindowTest, ALastEvolutionThatUnlocksNothingAnnouncesNothing) {
    // Level 23 is shown as 24, so the step bought is 25, the last one. The row given here makes it
    // an evolution by its tier, though it unlocks nothing.
    OpenWith(23, 300, 16000, R"({ "machinesProgression": { "25": { "tier": 6 } } })");
    Tap("UpgradeButton");
    ASSERT_TRUE(UntilThere("TapToContinue"));
    EXPECT_FALSE(IsThere("Evolution/Unlocked"));
    Tap("TapToContinue");
    Pass(0.5f);
    EXPECT_EQ(Steps(), "");
    EXPECT_TRUE(IsThere("TopLevel"));
    EXPECT_FALSE(IsThere("Bay/Parts"));
}

TEST_F(UpgradeWindowTest, TheArrowsGoRoundTheOwnedMachinesAndTheGarageFollows) {
    OpenWith(0, 0, 0);
    CarsManager::SetCarLevel(Car(2), 20);
    // An id that no machine has. The arrows must pass over it, or Left from the first machine
    // would stop there instead of at Car(2).
    Player::progress().playerUnlockedCars.push_back("Nobody:2");
    Tap("Bay/Left");
    EXPECT_EQ(Player::progress().lastEditedCar, Car(2));
    // Level 20 is shown as 21, so the steps begin with 22 and end with 25. Going right from here
    // wraps round to the first machine.
    EXPECT_EQ(Steps(), "22 23 24 25 ");
    Tap("Bay/Right");
    EXPECT_THAT(Steps(), testing::StartsWith("2 3* 4 5* 6 7* 8 "));
    Tap("Bay/Right");
    Back();
    ASSERT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
    Pass(0.1f);
    EXPECT_EQ(Find<CarScroll>()->GetSelectedCarId(), Car(1));
}
