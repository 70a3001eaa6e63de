/*
 * Opens the reward gallery before each test and drives its tiles, shard bars, box, timer and key
 * line. A test puts amounts into a visual, with or without changing what the player holds, lets
 * frames run with Pass or Until, and then reads the texts and children that are left. Whether a
 * reward is applied before or after it is shown changes where a bar starts, so the order of
 * ApplyReward and UpdateRewards matters. The last test listens for an event instead of reading the
 * screen.
 */
#include <gmock/gmock.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "game/configuration/Config.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/rewards/DebugReward.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/screens/boxes/GachaMenuVisual.h"
#include "game/economy/screens/boxes/GachaTimerSkipAnimation.h"
#include "game/economy/screens/tiles/PowerLeagueRewardWrapper.h"
#include "game/economy/screens/tiles/RewardIcon.h"
#include "game/economy/screens/tiles/RewardVisual.h"
#include "game/economy/screens/tiles/RewardsContainer.h"
#include "game/economy/screens/tiles/RewardsVisualStorage.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "tests/game/ScreenTest.h"

using enum Currency;
using Rewards::Reward;
using testing::ElementsAre;

class TilesTest : public ScreenTest {
protected:
    TilesTest() {
        // The key line test rests on the cap of 5 and the 3600 seconds. The reward "machine" is
        // the one that the first test asks for by its id.
        Start(
            {.rows =
                 R"({ "settings": { "settings": { "regularKeysCap": 5, "regularKeysRegenerationRate": 3600 } },
                            "rewards": { "machine": { "cars": ["Tank_II:3"] } } })"});
        Open("RewardGallery");
    }
    // Both lookups are dereferenced at once, so the name has to belong to an object of the open
    // screen that carries a T.
    template <class T>
    static T& The(std::string_view name) {
        return *FindObject(name)->Get<T>();
    }
};

TEST_F(TilesTest, EveryKindOfRewardHasATileAndAnIcon) {
    Rewards::DebugReward all;
    // Xp stands here twice, as a gain and as a negative amount with its flag set, so that both
    // forms go through SplitAndSort.
    all.currencies = {{Gold, 480},          {Gems, 25},           {Xp, 32},       {Trophies, 18},
                      {GachaRegularKey, 5}, {GachaSpecialKey, 1}, {Xp, -12, true}};
    // Takes its ids from the presets, so a machine added there is covered without a change here.
    for (const auto& row : Config::MachinePresets()) all.shards.push_back({row.id, 4});
    all.gachas = {
        {"regular_box", 2}, {"special_box", 1}, {"golden_box", 1}, {"free_box", 1}, {"league_box_small", 1}};
    all.cars = {"Tank_II:12", "Damage_V"};
    auto storage = Load<RewardsVisualStorage>("RewardsVisualStorage");
    for (const Reward& part : Reward::FromDebugReward(all).SplitAndSort()) {
        RewardVisual* tile = storage->Create(part, *FindObject("Tiles"));
        // The next line uses the tile, so a kind of reward without one has to end the test here.
        ASSERT_TRUE(tile);
        tile->InitReceivingAnim(false);
    }
    for (const char* id : {"prize_gold", "prize_gems", "prize_rare_shards", "prize_box", "machine"}) {
        auto& icon =
            *Copy(*Content::FindTemplate("economy/reward-icon"), FindObject("Icons")).Get<RewardIcon>();
        icon.SetReward(id, {0.5f, 0.5f});
        // Exactly one child: none would mean that the reward has no drawing, and two that
        // something was left over beside it.
        EXPECT_EQ(icon.object().children().size(), 1u) << id;
    }
    Reward mixed = Reward::Merge(
        {Reward::FromCurrenciesWithCap({{GachaRegularKey, 3}}), *RewardsManager::GetReward("prize_box"),
         *RewardsManager::GetReward("prize_gold"), *RewardsManager::GetReward("machine")});
    The<RewardsContainer>("Row").UpdateRewards(mixed, RewardsContainer::Applied::No, true);
    The<GachaMenuVisual>("Gallery/Body/Box").InitFake(GachaManager::GetGachaBox("regular_box"), 12);
    Pass(3);
    // The keys went into the merge first, yet their tile has to be the last one in the row.
    EXPECT_EQ(FindObject("Row")->children().back(),
              &The<RewardsContainer>("Row").GetCachedReward(GachaRegularKey)->object());
    Picture("tiles");
}

TEST_F(TilesTest, AShardBarCountsItsRewardOnce) {
    Reward shards = Reward::FromCurrencies({});
    shards.AddParts({"Scout_IV", 2});
    const std::string after = Format("2/{0}", UpgradeManager::GetShardsForUpgrade(1));
    for (auto applied : {RewardsContainer::Applied::No, RewardsContainer::Applied::Yes}) {
        // In the first round nothing is held and the bar runs from 0 to 2. In the second the 2
        // shards are already held when the tile is set, so it has to start at 2 - 2 = 0 and not
        // end at 4.
        if (applied == RewardsContainer::Applied::Yes) RewardsManager::ApplyReward(shards, "test");
        The<RewardsContainer>("Row").UpdateRewards(shards, applied);
        // Read before a frame has run, as this is the value that the count starts from.
        EXPECT_THAT(Text("Counter"), testing::StartsWith("0/"));
        Pass(2);
        EXPECT_EQ(Text("Counter"), after);
    }
}

TEST_F(TilesTest, AFullShardBarShowsNothingButItsWord) {
    Reward shards = Reward::FromCurrencies({});
    // Exactly the price of the upgrade, so the bar is filled from zero by this reward alone.
    shards.AddParts({"Scout_IV", UpgradeManager::GetShardsForUpgrade(1)});
    for (const char* when : {"it fills on the tile", "it was full before"}) {
        SCOPED_TRACE(when);
        The<RewardsContainer>("Row").UpdateRewards(shards, RewardsContainer::Applied::No);
        Pass(2);
        EXPECT_EQ(Text("Bar/Frame/Word"), "Upgrade");
        EXPECT_FALSE(IsThere("Bar/Frame/Counter"));
        EXPECT_FALSE(IsThere("Bar/Frame/Room/Fill"));
        // Makes the bar full before the second round. After that round it changes nothing that is
        // still checked.
        RewardsManager::ApplyReward(shards, "test");
    }
}

TEST_F(TilesTest, WonKeysFlyIntoTheBoxOneByOne) {
    auto& box = The<GachaMenuVisual>("Gallery/Body/Box");
    box.InitFake(GachaManager::GetGachaBox("regular_box"), 8);
    CurrencyManager::TryAddRegularKeys(11, "test", true);
    box.ShowUpgrade(2);
    Pass(0.1f);
    Picture("key-flies");
    // Comes 0.1 seconds after the first call, while its keys are still on their way. The amounts
    // have to add up: 8 + 2 + 1 = 11.
    box.ShowUpgrade(1);
    std::vector<std::string> seen;
    // Notes a text only when it differs from the last one, so a number that is skipped or shown
    // again later would change the list.
    for (int frame = 0; frame < 150; ++frame, Frame::RunDriven())
        if (seen.empty() || seen.back() != Text("Count/Value")) seen.push_back(Text("Count/Value"));
    EXPECT_THAT(seen, ElementsAre("8", "9", "10", "11"));
    EXPECT_EQ(Text("Face/Badge"), "1");
    CurrencyManager::TryAddRegularKeys(9, "test", true);
    // No frame runs between the new keys and this check, so the badge has to change with the
    // wallet at once.
    EXPECT_EQ(Text("Face/Badge"), "2") << "it follows the wallet again";
}

TEST_F(TilesTest, ASkippedTimerCountsDownInSteps) {
    auto& timer = The<GachaTimerSkipAnimation>("Body/Timer");
    timer.PlayAnimation(3600, 2700);
    std::set<std::string> seen;
    // The comma notes the text at every look before it asks whether the clip is over, so the final
    // text is in the set too.
    EXPECT_TRUE(Until([&] { return seen.insert(Text("Body/Timer")), !timer.IsPlaying(); }));
    // The way from 3600 to 2700 is 900 seconds long but may show only seven different texts. The
    // last one holds 45, as 2700 seconds are 45 minutes.
    EXPECT_EQ(seen.size(), 7u);
    EXPECT_THAT(Text("Body/Timer"), testing::HasSubstr("45"));
}

TEST_F(TilesTest, TheKeyLineTellsWhenTheNextSlotComes) {
    EXPECT_FALSE(IsThere("Body/Keys/Words/Timer"));
    CurrencyManager::ChangeRegularKeySlots(-5);
    CurrencyManager::ChangeRegularKeySlots(5);
    CurrencyManager::TryAddRegularKeys(3, "test");
    // Three keys take three of the five slots and leave 2. In 2.5 hours, at one hour each, two
    // come back, which gives 4/5 with half an hour to go for the next.
    Skip(2.5 * 3600);
    Pass(1.1f);
    EXPECT_EQ(Text("Body/Keys/Count"), "4/5");
    EXPECT_EQ(Text("Body/Keys/Words/Timer"), "1 more in 30 min");
}

namespace {
// Keeps one entry for each event, so an event raised twice would show as two entries.
struct Arrivals {
    void On(const GameEvents::RewardTransitionEnded& event) {
        trophies.push_back(event.reward.GetCurrency(Trophies));
    }
    std::vector<int> trophies;
};
}  // namespace

TEST_F(TilesTest, AClipTellsOfItsRewardAtItsEnd) {
    Arrivals heard;
    EventManager::AddListener(&heard, &Arrivals::On);
    The<PowerLeagueRewardWrapper>("Arrival").SetReward(Reward::FromCurrencies({{Trophies, 4}}));
    The<ClipPlayer>("Arrival").Play();
    Pass(1);
    // The listener is a local object, so it has to be taken off before the test ends. For the same
    // reason no ASSERT, which would return early, stands between adding and removing it.
    EventManager::RemoveListener(&heard, &Arrivals::On);
    EXPECT_THAT(heard.trophies, ElementsAre(4));
}
