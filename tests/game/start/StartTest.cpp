/*
 * Drives the game from its initial scene to the main menu and checks what a new player is asked,
 * what a saved one is not, and that the game can reload without ending. AnswerAll plays the
 * player: it steps frames, answers popups and returns their titles, so a test can compare that
 * list and then look at the active scene. The rule for valid names is tried directly on Login.
 */
#include <gmock/gmock.h>

#include "engine/files/DataFolder.h"
#include "engine/files/PreferenceStore.h"
#include "game/configuration/ConfigChanged.h"
#include "game/core/GameComponentsLocator.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/network/ServerEvents.h"
#include "game/player/Player.h"
#include "game/start/ApplicationLoad.h"
#include "game/start/Login.h"
#include "game/ui/popups/PopupsManager.h"
#include "tests/HeardLog.h"
#include "tests/WorldTest.h"
#include "tests/game/QuickBalance.h"

class StartTest : public WorldTest {
protected:
    StartTest() {
        // The save has to go before the components are created, or the player of an earlier run
        // could be loaded.
        DataFolder::Delete("progress.dat");
        GameComponentsLocator::CreateInstance();
    }

    static void Start() {
        GameComponentsLocator::CreateInstance();
        Scenes::Load(k::Scenes::INITIAL_SCENE);
        Frame::RunDriven(2);
    }
    /// Presses the button of whatever popup is open, until the main menu stands.
    std::vector<std::string> AnswerAll(const std::string& name) {
        std::vector<std::string> asked;
        // The bound of 1000 frames keeps a stuck start from hanging the test. Running out of
        // frames returns normally, so compare the active scene afterwards to notice it.
        for (int i = 0; i < 1000 && !Scenes::Find(k::Scenes::MAIN_SCENE); ++i) {
            Frame::RunDriven();
            if (Object* accept = FindObject("LegalTermsPopup/Panel/AcceptButton")) {
                asked.push_back("Welcome!");
                accept->Get<Button>()->click();
                Frame::RunDriven(15);  // it fades away
            }
            auto* popup = Find<BasePopupVisualController>();
            // A popup can still be found while it closes, so one with the title answered last is
            // skipped and not recorded or pressed twice.
            if (!popup || (!asked.empty() && asked.back() == popup->titleText())) continue;
            asked.push_back(popup->titleText());
            if (auto* field = Find<InputField>()) field->text(name);
            Frame::RunDriven(30);
            popup->singleButton()->click();
        }
        Frame::RunDriven(60);
        return asked;
    }

private:
    QuickBalance m_balance;
};

TEST_F(StartTest, ANewPlayerAnswersOnceAndIsInTheMenu) {
    // These keys live in the preferences, apart from progress.dat, so the constructor does not
    // clear them.
    PreferenceStore::Delete("tos_shown");
    PreferenceStore::Delete("TOS_AND_PP_1_ACCEPTED");
    Start();
    EXPECT_THAT(AnswerAll("Bolt"), testing::ElementsAre("Welcome!", "Who drives?"));
    EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::MAIN_SCENE);
    EXPECT_FALSE(Scenes::Find(k::Scenes::INITIAL_SCENE));
    EXPECT_EQ(Player::passport().name, "Bolt");

    Player::ads().noAdsShowTimestamp = 1;  // or its offer would cover the menu
    Player::Save(true);
    Scenes::CloseAll();
    Scenes::active(&Scenes::Make("Test"));
    Start();
    EXPECT_THAT(AnswerAll(""), testing::ElementsAre());
    EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::MAIN_SCENE);
    EXPECT_EQ(Player::passport().name, "Bolt");
}

// Notes the order in which the offers and configuration events arrive. It registers its own
// address, so it must not be copied and has to remove its listeners before it dies.
struct Told {
    std::vector<std::string> records;
    Told() {
        EventManager::AddListener(this, &Told::OnOffers);
        EventManager::AddListener(this, &Told::OnConfig);
        EventManager::AddListener(this, &Told::OnConfigChanged);
    }
    ~Told() {
        EventManager::RemoveListener(this, &Told::OnOffers);
        EventManager::RemoveListener(this, &Told::OnConfig);
        EventManager::RemoveListener(this, &Told::OnConfigChanged);
    }
    void OnOffers(const Server::OnOffers&) { records.push_back("offers"); }
    void OnConfig(const Server::OnConfig&) { records.push_back("config"); }
    void OnConfigChanged(const ConfigChanged&) { records.push_back("changed"); }
};

TEST_F(StartTest, TheGameCanStartAgainWithoutEnding) {
    Start();
    AnswerAll("Bolt");
    // Listens only after the first start, so the records hold just the two reloads: each brings
    // "changed", then "config", and no offers.
    Told told;
    auto* player = Player::Instance();
    size_t persistent = Scenes::persistent().roots().size();
    for (int i = 0; i < 2; ++i) {
        ScenesManager::ReloadToInit();
        Frame::RunDriven(2);
        // The old menu must be gone by now, or AnswerAll would take it for the new one and stop at
        // once.
        EXPECT_FALSE(Scenes::Find(k::Scenes::MAIN_SCENE));
        EXPECT_THAT(AnswerAll(""), testing::ElementsAre());
        EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::MAIN_SCENE);
    }
    EXPECT_EQ(Player::Instance(), player);
    EXPECT_EQ(Scenes::persistent().roots().size(), persistent);
    EXPECT_THAT(told.records, testing::ElementsAre("changed", "config", "changed", "config"));
}

TEST_F(StartTest, NobodyIsKeptOutByAQuestionThatFails) {
    HeardLog log;
    PreferenceStore::SetInt("tos_shown", 1);
    Create<ApplicationLoad>("Start").object().Add<Login>();
    for (int i = 0; i < 100; ++i) Frame::RunDriven();
    EXPECT_EQ(ScenesManager::activeSceneName(), k::Scenes::MAIN_SCENE);
    EXPECT_THAT(log.lines, testing::Each(testing::HasSubstr("a question to a new player failed")));
    // Each also passes on an empty list, so the count is what proves that the failure was logged,
    // and only once.
    EXPECT_EQ(log.lines.size(), 1u);
    EXPECT_TRUE(Login::needToAskName());
}

TEST_F(StartTest, NamesAreMeasuredAsTheBackEndDoes) {
    // The length must be 3 to 12 in UTF-16 units. The three accented letters take six bytes yet
    // count as 3; the turtle counts as 2, so it fails alone and passes with one letter added.
    const std::pair<const char*, bool> cases[] = {
        {"", false},   {"ab", false}, {"abc", true},          {"éèê", true},
        {"🐢", false}, {"🐢a", true}, {"abcdefghijkl", true}, {"abcdefghijklm", false}};
    for (auto& [name, isValid] : cases) EXPECT_EQ(Login::NameIsValid(name), isValid) << name;
}
