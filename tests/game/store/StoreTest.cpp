/*
 * Prepares a game whose prices and rewards are known and offers the steps that store tests share.
 * StartWith merges a test's changes into the common rows and starts the game; the other steps need
 * it running. They work through taps and passing time as a player would, except PushOffers, which
 * speaks for the back end. An ASSERT in a step ends just that step, and the test goes on after it.
 */
#include "tests/game/store/StoreTest.h"

#include <nlohmann/json.hpp>

#include "engine/files/DataFolder.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/ui/canvases/CanvasManager.h"
#include "game/ui/scrolling/ScrollController.h"
#include "standins/ads/TestAds.h"
#include "standins/backend/Host.h"

namespace {

// Tests calculate with these numbers, so a change here moves their expectations: the timer of
// 1700, for example, is what they read as 28 minutes.
constexpr const char* storeRows = R"({
    "settings": { "settings": { "initialGold": 0, "initialGems": 0, "hideRooms": false } },
    "ads": { "ads": { "freeBoxCanSkip": true, "freeBoxOpenForAd": false, "freeBoxSkipDuration": { "secondsValue": 900 },
                      "noAdsForcedDelay": { "secondsValue": 172800 } } },
    "gacha": { "free_box": { "timer": 1700 } },
    "currencyConversion": { "gems_to_gold": { "conversionRate": 10 } },
    "storeItems": { "gems_1": { "analyticsPrice": 1.1 }, "gems_2": { "analyticsPrice": 5 }, "gems_3": { "analyticsPrice": 9.99 },
                    "gems_4": { "showInStore": false }, "gems_5": { "showInStore": false }, "gems_6": { "showInStore": false } },
    "rewards": { "gems_1": { "gemsMin": 100 }, "gems_2": { "gemsMin": 600 }, "gems_3": { "gemsMin": 1200 },
                 "gold_1": { "goldMin": 1000 }, "price_gold_1": { "gemsMin": 90 }, "price_golden_box": { "gemsMin": 300 } }
})";

}  // namespace

// The switches belong to classes, not to a test, so a setting like endsAtOnce would otherwise last
// into the next one.
StoreTest::~StoreTest() {
    LocalStore::switches = {};
    TestAds::switches = {};
}

void StoreTest::StartWith(const std::string& rows, bool isOnline) {
    Json all = Json::parse(storeRows);
    // Objects are merged key by key: a patch with initialGems 500 leaves initialGold at 0. Arrays
    // are replaced whole, and null removes a key.
    all.merge_patch(Json::parse(rows));
    Start({.rows = all.dump(), .isOnline = isOnline});
    // Until a first start knows where the player came from, it keeps its events from the back end.
    if (isOnline) Pass(1.1f);
}

void StoreTest::OpenShop() {
    Tap("SmallButtonShop");
    ASSERT_TRUE(UntilIn("Shop"));
    Pass(0.4f);
}

void StoreTest::TapPlate(const std::string& item, const std::string& button) {
    Object* plate = FindObject("ContentScroll/" + item);
    ASSERT_TRUE(plate) << item;
    // Scrolls without animation, so the plate can be tapped right away.
    plate->GetAbove<ScrollController>()->ShowElementImmediately(*plate, {0.5f, 0.5f});
    Tap("ContentScroll/" + item + "/" + button);
}

void StoreTest::Accept() {
    Tap("PurchaseQuestion/Panel/Accept");
    ASSERT_TRUE(UntilGone("PurchaseQuestion"));
}

void StoreTest::SeeRewards() {
    // The limit of 100 rounds turns a reward that does not close into a failed check instead of an
    // endless loop.
    for (int i = 0; i < 100 && RewardOpening::isRunning(); ++i) {
        Back();
        Pass(0.3f);
    }
    EXPECT_FALSE(RewardOpening::isRunning());
    Pass(0.3f);
}

void StoreTest::PushOffers(const std::vector<std::pair<std::string, double>>& idsAndSeconds) {
    Json offers = Json::array();
    // The message counts in milliseconds, 7200 seconds becoming 7200000, and the cast keeps the
    // number whole in the text. The back end below takes seconds.
    for (auto& [id, seconds] : idsAndSeconds)
        offers.push_back({{"id", id}, {"expiresIn", static_cast<int64_t>(seconds * 1000)}});
    backEnd().StartOffers(idsAndSeconds);
    // Doubled braces stand for single ones in the text. The server time is read from the game's
    // clock, so both agree on when an offer ends.
    backEnd().Push(Format(R"({{"serverTime": {0}, "responses": [{{"offers": {{"offers": {1} }} }}] }})",
                          Clock::UtcMilliseconds(), offers.dump()));
    Pass(0.5f);
}

std::string StoreTest::PriceOn(const std::string& plate) {
    return Text(plate + "/Buttons/FreePriceButton/FreePrice/PriceShadow/Price");
}

// A parent that is not there gives an empty list, just like one without children.
std::vector<std::string> StoreTest::ChildrenOf(std::string_view name) {
    std::vector<std::string> names;
    if (Object* parent = FindObject(name))
        for (Object* child : parent->children()) names.push_back(child->name());
    return names;
}

int StoreTest::Unconfirmed() {
    // Without a file, or without transactions in it, the count is 0. An entry lacking isConfirmed
    // is not counted, since null does not equal false.
    Json file = Json::parse(DataFolder::Read(LocalStore::fileName).value_or("{}"));
    return static_cast<int>(
        std::ranges::count_if(file["transactions"], [](Json& one) { return one["isConfirmed"] == false; }));
}

int StoreTest::HiddenCanvases() {
    return static_cast<int>(std::ranges::count_if(FindAll<CanvasCameraFinder>(), [](auto* finder) {
        return !finder->template Get<Canvas>()->enabled();
    }));
}
