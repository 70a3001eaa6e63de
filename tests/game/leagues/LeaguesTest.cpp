/*
 * Steps shared by the tests of rooms, series and leagues. StartWith brings up the game with known
 * prices and a connected player, EnterRoom leads from the menu into a fight, and PlaySeries
 * decides it by way of Decide. TakePlace works on the back end instead and then lets the game ask
 * for its place.
 */
#include "tests/game/leagues/LeaguesTest.h"

#include <nlohmann/json.hpp>

#include "engine/device/Screen.h"
#include "game/leagues/screens/rooms/CompetitiveRoomPlate.h"
#include "game/network/requests/ClientMessages.h"
#include "game/store/vip/SubscriptionsController.h"

void LeaguesTest::StartWith(std::string_view rows) {
    Json all = Json::parse(R"({
        "settings": { "settings": { "hideRooms": false, "initialGold": 500 } },
        "ads": { "ads": { "interstitialsEnabled": false, "keysAdMultiplier": 1 } },
        "vIP": { "vip": { "competitiveRoomsDiscount": 0.5, "bonusReputation": 0.5 } },
        "rewards": {
            "room_1_fee": { "goldMin": 5 }, "room_1_win": { "goldMin": 100 },
            "room_2_fee": { "goldMin": 7 }, "room_2_win": { "goldMin": 200 }
        },
        "competitiveLeaguesBots": { "silver_2": { "scoreBase": 4000 } } })");
    // A merge patch replaces single values and keeps their neighbours, but swaps arrays whole and
    // removes keys set to null.
    all.merge_patch(Json::parse(rows));
    Start({.rows = all.dump(), .isOnline = true});
    // The tag in the name shows up labels that do not escape it.
    Player::passport().name = "<b>Bolt";
    ClientMessages::SetName(Player::passport().name);
    Frame::RunDriven(4);
}

int LeaguesTest::SavedGold() {
    return Saved()["progress"]["currencies"]["Gold"];
}

void LeaguesTest::SetReputation(int points) {
    // Adds the difference, so the total comes out at points whatever it was before.
    CurrencyManager::AddXP(points - CarsManager::GetTotalCarReputation());
    PlayerLevels::experience(points);
}

void LeaguesTest::BecomeVip() {
    SubscriptionsController::AddTime(Subscription::VipStatus, 3600);
}

void LeaguesTest::OpenRooms() {
    Tap("PlayButton");
    ASSERT_TRUE(UntilIn("CompetitiveLeagues"));
    Pass(0.8f);
    int place = 0;
    for (auto* plate : FindAll<CompetitiveRoomPlate>()) plate->object().name(std::to_string(++place));
}

void LeaguesTest::EnterRoom() {
    Tap("PlayButton");
    ASSERT_TRUE(UntilIn("CompetitiveLeagues"));
    Pass(0.5f);
    Tap("FightButton");
    ASSERT_TRUE(UntilIn("GameScene"));
}

void LeaguesTest::Decide(bool isWon) {
    // The instance is checked first, as arena() dereferences it. A plate still shown belongs to
    // the round before, so the next fight has to wait for it to go.
    ASSERT_TRUE(Until(
        [] { return ArenaController::instance() && arena().IsFightStarted() && !arena().IsResultShown(); }));
    // Car 1 is the player's and car 2 the opponent's.
    arena().GetOwnCar(isWon ? 2 : 1)->SetCurrentHealth(0);
    ASSERT_TRUE(UntilThere("PowerResultScreen/Round"));
}

void LeaguesTest::PlaySeries(bool isWon) {
    Decide(isWon);
    Decide(isWon);
    ASSERT_TRUE(UntilThere(isWon ? "Victory/NextButton" : "Defeat/NextButton"));
}

void LeaguesTest::OpenBoxes() {
    ASSERT_TRUE(Until([] { return Scenes::Find("RewardOpening"); }));
    // The limit of 200 touches, about a minute, keeps a stuck opening from hanging the test.
    for (int touch = 0; touch < 200 && Scenes::Find("RewardOpening"); ++touch) {
        Back();
        Pass(0.3f);
    }
    ASSERT_FALSE(Scenes::Find("RewardOpening"));
}

void LeaguesTest::TakePlace(const std::string& leagueId, int place, double secondsLeft) {
    backEnd().SetLeague(leagueId, 0, secondsLeft);
    Leagues::UpdateLeaderboard();
    Frame::RunDriven(3);
    // One point more than the row now at this place pushes that row down: for place 4 it beats
    // index 3. The table is therefore fetched with the player at 0 points first.
    int points = Leagues::leaguePlaces().at(static_cast<size_t>(place - 1)).scores + 1;
    backEnd().SetLeague(leagueId, static_cast<uint32_t>(points), secondsLeft);
    Leagues::Instance()->RequestLeagueAndPlace();
    Frame::RunDriven(3);
    ASSERT_EQ(Leagues::playerPosition(), place - 1);
}

void LeaguesTest::Look(const std::string& name) {
    if (!std::getenv("PICTURES")) return;
    Picture(name);
    UsePhone();
    Frame::RunDriven(2);
    Picture(name + "-phone");
    UseTablet();
    Frame::RunDriven(2);
    Picture(name + "-tablet");
    // Back to the usual size, so that the steps after the pictures meet the same layout as without
    // them.
    Screen::size({1280, 720});
    Screen::safeArea({});
    Frame::RunDriven(2);
}
