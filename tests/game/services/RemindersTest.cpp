/*
 * Leaves the game by pausing or quitting and reads back the notification file to see which
 * reminders were planned and for when. The fixture sets local time an hour ahead and the league
 * warning to 5400 s, so the expected times can be written out. The last test starts the game from
 * a reminder and looks for it in the game's own event and in the product analytics.
 */
#include <nlohmann/json.hpp>

#include "engine/files/DataFolder.h"
#include "game/configuration/Config.h"
#include "game/economy/boxes/GachaBox.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/network/ServerEvents.h"
#include "game/player/Player.h"
#include "tests/game/services/ServicesTest.h"

using testing::ElementsAre;
using testing::StartsWith;

class RemindersTest : public ServicesTest {
protected:
    void SetUp() override {
        LocalTime::offset(3600);
        Start({.rows =
                   R"({ "settings": { "settings": { "leagueFinishWarning": { "secondsValue": 5400 } } } })"});
    }
    static void JoinLeague(uint64_t hoursLeft) {
        Server::OnMyLeaderboardPosition position;
        position.timeUntilEnd = hoursLeft * 3'600'000;
        position.position = 1;
        position.leagueId = "bronze_1";
        EventManager::Raise(position);
    }
    /// To the minute.
    static std::vector<std::string> Planned() {
        // A missing file counts as an empty list. substr(5, 11) cuts off the year and the seconds,
        // so 09:10:30 reads 09:10; an entry without a deliveryTime would throw there.
        std::vector<std::string> lines;
        for (auto& one : Json::parse(DataFolder::Read(LocalNotifications::file).value_or("[]")))
            lines.push_back(Format("{0}, {1}, {2}: {3}", one.value("data", ""), one.value("group", ""),
                                   one.value("deliveryTime", "").substr(5, 11), one.value("title", "")));
        return lines;
    }
};

TEST_F(RemindersTest, LeavingPlansFourAndComingBackClearsThem) {
    Player::passport().name = "Bolt";
    auto box = GachaManager::GetGachaBox("free_box");
    box->RestartTimer();
    // Leaves 630 s on the timer, so the reminder falls 10.5 minutes after 09:00. The league ends
    // five hours on, at 14:00, and its warning comes 90 minutes earlier, at 12:30.
    box->AddSkippedTime(static_cast<float>(box->timeToOpenInSeconds()) - 630);
    JoinLeague(5);
    Application::paused();
    EXPECT_THAT(
        Planned(),
        ElementsAre("Improve your best, default_channel, 01-06 09:00: Bolt, your machine is getting dusty",
                    "Free box, box_channel, 01-05 09:10: Something's rattling in the garage",
                    "League finishing, leagues_channel, 01-05 12:30: 1 h left in your league",
                    "League finished, leagues_channel, 01-05 14:00: The league is over"));
    Application::resumed();
    EXPECT_THAT(Planned(), ElementsAre());
}

TEST_F(RemindersTest, NothingIsPlannedThatIsPastOrHasNobodyToCall) {
    // The box is ready already, and a warning 90 minutes before an end one hour away lies in the
    // past. The test sets no name, so the reminder that addresses the player by name is left out
    // too.
    GachaManager::GetGachaBox("free_box")->AddSkippedTime(1e6f);
    JoinLeague(1);
    Application::quitting();
    EXPECT_THAT(Planned(), ElementsAre(StartsWith("League finished")));
}

TEST_F(RemindersTest, AStartFromAReminderIsTold) {
    Settle();
    // Set before Restart so that the new start sees it; back() below picks that start, as the
    // journal began with an earlier one.
    LocalNotifications::switches = {.areEnabled = true, .openedWith = "Free box"};
    HeardEvents events;
    Restart();
    EXPECT_EQ(events.Named("LAUNCH_SESSION_STARTED").at(0)["push"], Value("Free box"));
    auto started = EventsAt("product analytics", "LAUNCH_SESSION_STARTED").back();
    EXPECT_EQ(started.properties["push"], Value("Free box"));
    EXPECT_EQ(started.userProperties["push_enabled"], Value(true));
}
