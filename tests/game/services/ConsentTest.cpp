/*
 * Checks what the player is asked about age, terms, personalised ads and advertising id, and that
 * an answer holds. Most tests tap through the popups and then look at the saved player, the events
 * and the last value the ads service was given. Refusals are followed through restarts in which
 * one of the saved files is gone. The tests on the advertising id and the tracking question put
 * switches or a provider of their own in place of the device.
 */
#include <filesystem>

#include "engine/files/DataFolder.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/player/Player.h"
#include "game/services/consent/IDFA.h"
#include "game/services/consent/UserConsentModule.h"
#include "game/ui/Links.h"
#include "tests/HeardLog.h"
#include "tests/game/services/ServicesTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using namespace VModules::UserConsent;

class ConsentTest : public ServicesTest {
protected:
    /// The back key asks whether to leave, on top; the player stays.
    static void ExpectBackToAskForLeaving() {
        Pass(0.4f);
        Back();
        Tap("TextPopup/Panel/Double/Right");
        EXPECT_TRUE(UntilGone("TextPopup"));
    }
    // A failed ASSERT_TRUE leaves only this helper, not the test that called it, which goes on
    // with its next step.
    static void ExpectPage(const char* button, const std::string& words) {
        Tap(button);
        ASSERT_TRUE(UntilThere("PagePopup"));
        EXPECT_THAT(Text("PagePopup/Panel/Window"), HasSubstr(words));
        Pass(0.4f);
        Back();
        EXPECT_TRUE(UntilGone("PagePopup"));
    }
    static bool MayConfirm() { return FindObject("OkButton")->Get<Button>()->interactable(); }
    // The latest value is the one that counts, and it is the text "true" or "false", where "true"
    // is a refusal. At least one call must have been made, since back() needs an entry.
    Value DoNotSell() const { return journal.Of("ads", "SetMetadata").back().arguments["value"]; }
};

TEST_F(ConsentTest, WithBothRowsOnANewPlayerAnswersFourQuestionsOnce) {
    HeardEvents events;
    Start(
        {.rows =
             R"({ "coppa": { "coppa": { "needToShowCoppa": true } }, "ads": { "ads": { "showConsent": true } } })",
         .asksQuestions = true});
    ASSERT_TRUE(UntilThere("AgeWheel"));
    ExpectBackToAskForLeaving();
    // The wheel begins without an answer, so the age can't be confirmed before it is moved.
    EXPECT_FALSE(MayConfirm());
    Drag("AgeWheel", {0, 135});
    Tap("OkButton");

    ASSERT_TRUE(UntilThere("LegalTermsPopup"));
    ExpectBackToAskForLeaving();
    ExpectPage("TermsButton", "no money is taken");
    ExpectPage("PrivacyButton", DataFolder::path());
    Tap("AcceptButton");

    ASSERT_TRUE(UntilThere("PersonalizedAdsPopup"));
    ExpectBackToAskForLeaving();
    Tap("DenyButton");
    Tap("InputField");
    Type("Bolt");
    Tap("LoginButton");
    ASSERT_TRUE(UntilIn("MainScene"));

    // The order is part of the check: age, terms, ads, name, each told once.
    EXPECT_THAT(events.Texts("POPUP_POPUP_PRESSED"),
                ElementsAre("type=coppa_age coppa_age=13-15", "type=tos",
                            "type=idfa_permission idfa_permission=False", "type=name"));
    // Refusing personalised ads doesn't remove the advertising id from the passport; only the
    // consent stays false.
    EXPECT_EQ(Player::passport().idfa, LocalAdvertisingId::id());
    EXPECT_FALSE(Player::ads().consentGiven);
    // With everything answered, the restart has to get to the main scene without a tap.
    Restart();
    EXPECT_TRUE(UntilIn("MainScene"));
}

TEST_F(ConsentTest, TheWheelMovesALineANotchAndSnaps) {
    Start();
    Open("ServicesTryout");
    Tap("TryAge");
    Pass(0.5f);
    // Taken before the wheel turns: it is both where the pointer scrolls and where a line must
    // come to rest.
    Vector2 middle = Reach::For("AgeWheel").place;
    // A positive count scrolls by a negative amount, which takes the wheel forward; the pause lets
    // it come to rest.
    auto turn = [&](float notches) {
        Pointers::Wheel(middle, {0, -notches});
        Pass(0.4f);
    };
    turn(1);
    EXPECT_TRUE(MayConfirm());
    // One notch back is the beginning again, where there is no answer to confirm.
    turn(-1);
    EXPECT_FALSE(MayConfirm());
    turn(9);
    // After nine notches forward, the drag goes the other way and ends at no particular line, so
    // the wheel has to snap by itself.
    Drag("AgeWheel", {0, -80});
    Pass(0.6f);
    Object& line = *FindObject("Tyre/View/Lines")->children()[3];
    EXPECT_NEAR(Reach::For(line).place.y, middle.y, 1);
    Tap("OkButton");
    EXPECT_TRUE(Until([] { return Text("Told") == "16-17"; }));
}

TEST_F(ConsentTest, DecliningInTheSettingsCountsAtOnceAndAfterAKill) {
    Start();
    Settle();
    EXPECT_EQ(DoNotSell(), Value("false"));
    Tap("ButtonSettings");
    ExpectPage("Links/Terms", "no money is taken");
    Tap("Ads/Answer");
    Pass(0.4f);
    Back();
    Pass(0.4f);
    // The back key has neither closed the settings nor answered the question, as DenyButton can
    // still be tapped below.
    EXPECT_TRUE(IsThere("SettingsPopup"));
    Tap("DenyButton");
    // No frame is run in between: the refusal must reach the ads service within the tap.
    EXPECT_EQ(DoNotSell(), Value("true"));
    EXPECT_EQ(EventsAt("product analytics", "POPUP_SCREEN_CLICKED").at(0).properties["button"],
              Value("deny"));

    const Files declined = KeptFiles();
    // No file is called "nothing", and remove accepts that, so the first round loses none. The
    // others show that the refusal outlives the loss of either file.
    for (const char* lost : {"nothing", "preferences.json", "progress.dat"}) {
        SCOPED_TRACE(lost);
        RestartFrom(declined);
        // A second copy is taken to remove the file from, so that the declined state stays whole
        // for the next round.
        const Files rest = KeptFiles();
        std::filesystem::remove(rest.folder + "/" + lost);
        RestartFrom(rest);
        Settle();
        Tap("ButtonSettings");
        Pass(0.2f);
        EXPECT_EQ(DoNotSell(), Value("true"));
        EXPECT_EQ(Text("Ads/Answer"), "Not personalised");
    }
}

TEST_F(ConsentTest, TermsThatAreAcceptedAnewDontTurnARefusalIntoConsent) {
    Start({.rows = R"({ "ads": { "ads": { "showConsent": true } } })", .asksQuestions = true});
    Tap("AcceptButton");
    Tap("DenyButton");
    Tap("InputField");
    Type("Bolt");
    Tap("LoginButton");
    ASSERT_TRUE(UntilIn("MainScene"));
    const Files kept = KeptFiles();
    // Without the preferences the terms are asked again, but not the question about ads, so the
    // refusal must come from the files that are left.
    std::filesystem::remove(kept.folder + "/preferences.json");
    RestartFrom(kept);
    Tap("AcceptButton");
    ASSERT_TRUE(UntilIn("MainScene"));
    // The second restart shows that accepting the terms hasn't saved a consent over the refusal.
    Restart();
    ASSERT_TRUE(UntilIn("MainScene"));
    EXPECT_EQ(DoNotSell(), Value("true"));
}

TEST_F(ConsentTest, APageWithoutATextShowsItsAddress) {
    Start();
    // One address has a parent step in its path and one has no path at all; these too must show
    // the address instead of failing.
    for (std::string address : {"https://a.example/news", "https://a.example/../en", "https://a.example"}) {
        Links::OpenInBrowser(address);
        EXPECT_THAT(Text("PagePopup/Panel/Window"), HasSubstr(address));
        Tap("PagePopup/Panel/Close");
        EXPECT_TRUE(UntilGone("PagePopup"));
    }
}

TEST_F(ConsentTest, AnAdvertisingIdThatCannotBeHadIsInvalidAndAskedForAgain) {
    HeardLog log;
    // Set before the start, so that no id is remembered by the time the cases begin.
    LocalAdvertisingId::switches.cannotAnswer = true;
    Start();
    // The order matters. A failure isn't remembered, so the fourth case still gets the id; with
    // tracking off, the second case is invalid, but the fifth returns the id the fourth obtained.
    const std::pair<LocalAdvertisingId::Switches, std::string> cases[] = {
        {{.cannotAnswer = true}, AAdvertisingIdentifier::INVALID},
        {{.isTrackingOff = true}, AAdvertisingIdentifier::INVALID},
        {{.error = "no service"}, AAdvertisingIdentifier::INVALID},
        {{}, LocalAdvertisingId::id()},
        {{.isTrackingOff = true}, LocalAdvertisingId::id()},  // it is remembered
    };
    for (auto& [switches, id] : cases) {
        LocalAdvertisingId::switches = switches;
        auto asked = UserConsentModule::advertisingIdentifier.GetAsync();
        ASSERT_TRUE(Until([&] { return asked.isDone(); }));
        EXPECT_EQ(asked.Result(), id);
    }
    // Only the error is logged; no answer and tracking turned off pass silently.
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("no service")));
}

TEST(IdfaTest, ThePlayerIsAskedFromVersion14Point5On) {
    // Keeps the callback instead of calling it, so the test can see the task wait and decide when
    // the player answers.
    struct Phone : IosDevice::DefaultProvider {
        std::string systemVersion() const override { return version; }
        void RequestTrackingAuthorization(std::function<void()> given) override { reply = given; }
        std::string version;
        std::function<void()> reply;
    };
    // 14.4.2 and 14.5 lie on either side of the limit, so the minor version has to count as well
    // as the major one.
    for (auto [version, isAsked] :
         {std::pair{"13.7", false}, {"14.4.2", false}, {"14.5", true}, {"15.0", true}}) {
        auto phone = std::make_shared<Phone>();
        phone->version = version;
        // The provider is shared by the whole program, so the former one is put back at the end of
        // each round.
        auto before = std::exchange(IosDevice::provider, phone);
        IDFA identifier;
        Task<> answered = identifier.RequestTrackingAuthorizationAsync();
        // Below the limit the task is done at once and the phone is never asked; from it on, the
        // task waits for the reply.
        EXPECT_EQ(answered.isDone(), !isAsked) << version;
        EXPECT_EQ(phone->reply != nullptr, isAsked) << version;
        if (phone->reply) phone->reply();
        EXPECT_TRUE(answered.isDone()) << version;
        IosDevice::provider = before;
    }
}
