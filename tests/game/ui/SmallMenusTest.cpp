/*
 * Tries the small popups and links around the main menu: messages of the server, failed saving,
 * the request for a rating, and links. Each test brings about the cause, through a pushed
 * response, a blocked path or a saved count, and then taps through what appears. Where a tap leads
 * is read in two places: Browser::last gives the latest address, and Pages lists those noted in
 * the journal.
 */
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/device/Browser.h"
#include "engine/device/DeviceFacts.h"
#include "engine/files/DataFolder.h"
#include "engine/ui/Canvas.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/player/Player.h"
#include "game/player/SaveController.h"
#include "game/ui/modal/ShowServerMessage.h"
#include "game/ui/popups/PopupsManager.h"
#include "game/ui/screens/ServerMessage.h"
#include "standins/Journal.h"
#include "standins/backend/Host.h"
#include "tests/HeardLog.h"
#include "tests/game/ScreenTest.h"

using testing::ElementsAre;

class SmallMenusTest : public ScreenTest {
protected:
    /// The addresses that the page view has shown.
    std::vector<std::string> Pages() const {
        std::vector<std::string> addresses;
        // The address is the first argument of an Open entry, so each such entry needs at least
        // one.
        for (auto& entry : journal.entries)
            if (entry.operation == "Open") addresses.push_back(entry.arguments.begin()->second.Text());
        return addresses;
    }
    static bool UntilAllClosed() {
        return Until([] { return !PopupsManager::hasOpenedPopups(); });
    }

    Journal::Reader journal;
    const std::string storePage = "market://details?id=" + DeviceFacts::Own().applicationId;
};

TEST_F(SmallMenusTest, TheServersMessagesOpenOneAfterTheOtherOverTheMainMenu) {
    Start({.scene = k::Scenes::GAME_SCENE, .isOnline = true});
    // The first message has no text for a left button, so it shows a single one, and being forced
    // it has no cross. The second has both texts and may be closed.
    backEnd().Push(R"({"responses": [
        {"serverPopup": {"title": "TOS_POPUP_TITLE", "rightButtonText": "ACCEPT_BUTTON", "forced": true,
                         "leftButtonAction": "https://left.test", "rightButtonAction": "https://right.test"}},
        {"serverPopup": {"title": "ADS_POPUP_TITLE", "leftButtonText": "DENY_BUTTON", "rightButtonText": "ACCEPT_BUTTON",
                         "leftButtonAction": "internal://update"}}]})");
    Pass(0.2f);
    EventManager::Raise(ShowServerMessage());
    // During a fight the messages are held back; they come once the main menu is open.
    EXPECT_FALSE(UntilThere("TextPopup", 0.5f));

    Open(k::Scenes::MAIN_SCENE);
    ASSERT_TRUE(UntilThere("TextPopup"));
    EXPECT_EQ(Text("TextPopup/Panel/Title"), "Welcome!");
    EXPECT_FALSE(IsThere("TextPopup/Panel/Close"));
    Tap("Single/AcceptButton");
    ASSERT_TRUE(UntilThere("Double/Left"));
    // The single button carries out the right action, not the left one.
    EXPECT_EQ(Browser::last(), "https://right.test");
    EXPECT_TRUE(IsThere("TextPopup/Panel/Close"));
    Tap("Double/Left");
    Pass(1);
    // The internal update action opens the game's own store page. The address of the first message
    // isn't in this list, which is why Browser::last was asked for it.
    EXPECT_THAT(Pages(), ElementsAre(storePage));
}

TEST_F(SmallMenusTest, EachTimeThatSavingFailsThePlayerIsToldOnce) {
    Start();
    HeardLog log;
    const std::string obstacle = SaveController::GetProgressPath() + ".new";
    // The second round shows that a save that succeeds makes the next failure worth telling again.
    for (const char* name : {"First", "Second"}) {
        // A directory in this place makes saving fail until it is removed.
        std::filesystem::create_directory(obstacle);
        Player::passport().name = name;
        Player::Save();
        ASSERT_TRUE(UntilThere("TextPopup")) << name;
        EXPECT_THAT(Text("TextPopup/Panel/Text"), testing::HasSubstr(DataFolder::path()));
        Tap("Single/AcceptButton");
        ASSERT_TRUE(UntilAllClosed());
        Player::Save();
        Open(k::Scenes::MAIN_SCENE);
        // This save failed as well, but the player has already been told.
        EXPECT_FALSE(UntilThere("TextPopup", 10));
        std::filesystem::remove(obstacle);
        // Nobody calls Save after the obstacle has gone, so the game must try again by itself.
        EXPECT_TRUE(Until([&] { return Saved()["passport"]["name"] == name; }));
    }
}

TEST_F(SmallMenusTest, OnlyWebAddressesAreOpened) {
    Start();
    HeardLog log;
    std::string before = Browser::last();
    for (const char* action :
         {"httpx://a", "httpx://a.example", "file:///a", "market://details?id=other", ""})
        ServerMessage::HandleAction(action);
    EXPECT_EQ(Browser::last(), before);
    EXPECT_THAT(Pages(), ElementsAre());
    // Five actions but four lines: one of them is passed over in silence.
    EXPECT_EQ(log.lines.size(), 4u);
}

TEST_F(SmallMenusTest, TheRatingIsAskedForOnceAfterEnoughFights) {
    Start({.rows = R"({ "settings": { "settings": { "rateMeFights": 3 } } })"});
    // With the limit at 3, two fights are too few and the third brings the question. At four it
    // isn't asked again, because it has been asked already.
    for (auto [fights, isAsked] : {std::pair{2, false}, {3, true}, {4, false}}) {
        Player::analytics().competitive_league_fights = fights;
        // Saved before the restart, which would otherwise not know the new count.
        Player::Save(true);
        Restart();
        ASSERT_EQ(UntilThere("RateMePopup", 1), isAsked) << fights;
        if (!isAsked) continue;
        Tap("RateMePopup/Popup/RateMeButton");
        Pass(1);
        Back();
        ASSERT_TRUE(UntilAllClosed());
        // The step back closed only the popup and didn't leave the main menu.
        EXPECT_TRUE(UntilIn(k::Scenes::MAIN_SCENE));
    }
    EXPECT_THAT(Pages(), ElementsAre(storePage));
}

TEST_F(SmallMenusTest, TheCommunityButtonLeadsToItsPage) {
    Start({.isQuick = false});
    Tap("ButtonCommunity");
    Tap("JoinButton");
    EXPECT_THAT(Pages(), ElementsAre(testing::EndsWith("/community")));
}

TEST_F(SmallMenusTest, ATapOpensALinkOnlyOnTheLink) {
    Start();
    Open("Widgets");
    Tap("Widgets/Home");
    EXPECT_EQ(Browser::last(), "https://home.test");
    Label& label = *FindObject("Texts/Link")->Get<Label>();
    // Letter 2 lies outside the link and letter 16 on it. The list is checked before each tap, so
    // the second round proves that the first tap opened nothing.
    for (size_t letter : {2u, 16u}) {
        EXPECT_THAT(Pages(), ElementsAre());
        Vector2 place =
            label.canvas()->ToScreen(label.object().toWorld().Point(label.PlaceOf(letter) + Vector2{2, 6}));
        Pointers::Down(0, place);
        Pointers::Up(0, place);
    }
    EXPECT_THAT(Pages(), ElementsAre("https://a.example/b"));
}
