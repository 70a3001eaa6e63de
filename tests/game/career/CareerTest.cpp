/*
 * Plays the game for days as a person would, by taps and drags on what the screen shows, and notes
 * when each milestone is reached. Install makes the first start, Return comes back after a break,
 * and Visit spends some minutes on the shop, boxes, prizes, upgrades and series. Nearly every step
 * ends in Settle, which taps windows away and lets a bot fight until the menu is free again.
 * Alongside, a wallet built from currency events is compared with the game's own. The first
 * failure stops the loops, so later steps don't bury its cause.
 */
#include "tests/game/career/CareerTest.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/ui/Button.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/arena/ArenaController.h"
#include "game/bots/BotController.h"
#include "game/cars/body/Car.h"
#include "game/cars/control/PlayerCarController.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/boxes/BoxEvents.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/prizes/PrizeDeal.h"
#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/garage/cars/UpgradeManager.h"
#include "game/garage/screens/menu/CarScroll.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/leagues/screens/rooms/CompetitiveRoomPlate.h"
#include "game/player/Player.h"
#include "game/ui/modal/ModalElement.h"
#include "game/ui/popups/PopupsManager.h"

namespace {

using ControlType = ArenaController::ControlType;

constexpr float glance = 0.4f;   // seconds between two looks at the screen
constexpr double patience = 40;  // seconds on one screen outside a fight
// Seconds that one call of Settle may take in all, fights included.
constexpr double longestSeries = 900;

/// What leads on, the most wanted first. Nothing here costs anything.
constexpr const char* waysOn[] = {
    "CloseAdButton", "Close Area(Clone)", "OkButton",    "CollectButton", "NextButton", "ContinueButton",
    "TapToContinue", "AcceptButton",      "CrossButton", "Close",         "BackButton"};

/// Windows that open by themselves, each with an object that only it shows.
constexpr std::pair<const char*, const char*> windows[] = {
    {"level-up", "ContinueButton"}, {"new machine", "UnlockedText"}, {"league's end", "Elements/Heading"},
    {"gift", "GiftPopup"},          {"rating", "RateMePopup"},       {"message", "TextPopup"},
    {"no-ads", "NoAdsPopup"}};

bool CanUpgrade(const std::string& carId) {
    return UpgradeManager::CanUpgrade(carId) == UpgradeManager::UpgradeStatus::Success;
}

bool IsReady(const char* boxId) {
    Gacha::Box box = GachaManager::GetGachaBox(boxId);
    // A free box is ready when its waiting time is over, any other when at least one is in stock.
    return box->isFree() ? box->timeToOpenInSeconds() <= 0 : box->progress().availableBoxesCount > 0;
}

/// The owned machines, the strongest first.
std::vector<std::string> Favourites() {
    std::vector<std::string> cars = CarsManager::availableCars();
    // The negated level puts the highest first, as -5 sorts before -2. Equal levels go by id,
    // which gives the same order each time.
    std::ranges::sort(cars, {}, [](auto& id) { return std::pair(-CarsManager::GetCarLevel(id), id); });
    return cars;
}

}  // namespace

CareerTest::CareerTest() {
    EventManager::AddListener(this, &CareerTest::OnCurrencyChange);
    EventManager::AddListener(this, &CareerTest::OnBoxOpened);
}

CareerTest::~CareerTest() {
    // The listeners hold this object, so they have to go before it does.
    EventManager::RemoveListener(this, &CareerTest::OnCurrencyChange);
    EventManager::RemoveListener(this, &CareerTest::OnBoxOpened);
}

void CareerTest::Install() {
    // Taken before the start, as day() counts from here.
    m_installed = Clock::UtcMilliseconds();
    Start({.rows = m_rows, .isQuick = false, .asksQuestions = true, .isOnline = true});
    ASSERT_TRUE(UntilThere("AcceptButton"));
    // From this moment the wallet changes only through events, so it has to begin with what a
    // newcomer is given. Whatever was counted during the start is dropped.
    m_wallet = {{Currency::Gold, Config::Settings()->initialGold},
                {Currency::Gems, Config::Settings()->initialGems},
                {Currency::GachaRegularKey, 0},
                {Currency::GachaSpecialKey, 0}};
    Tap("AcceptButton");
    Tap("InputField");
    Type("Bolt");
    Tap("LoginButton");
    Settle();
}

void CareerTest::Return(double secondsAway) {
    Restart(secondsAway);
    ASSERT_TRUE(UntilThere("PlayButton")) << "the game doesn't get to the menu";
    Settle();
}

void CareerTest::Visit(double minutes) {
    // Reckoned before the shopping, so that the shop takes its share of the visit.
    const double end = minutesPlayed() + minutes;
    Shop();
    Tap("ButtonLeaderboard");
    Pass(2);
    Settle();
    while (!HasFailure()) {
        OpenBoxes();
        PickPrizes();
        for (const std::string& carId : Favourites()) Upgrade(carId);
        // Asked after the chores and before a series: what the last series brought is still spent,
        // and a visit may last longer than planned by one series.
        if (minutesPlayed() >= end) break;
        ChooseMachine();
        PlaySeries();
    }
}

void CareerTest::PlaySeries() {
    Tap("PlayButton");
    if (!UntilIn("CompetitiveLeagues")) return Stuck("the way to the rooms");
    Pass(1.5f);
    Object* fight = nullptr;
    for (auto* room : FindAll<CompetitiveRoomPlate>())
        if (room->IsActive() && room->PlayableForGold())
            for (Button* button : room->object().GetAllBelow<Button>())
                if (button->object().name() == "FightButton" && button->isOn()) fight = &button->object();
    if (!fight || !TryTap(*fight) || !UntilIn("GameScene", 15)) return Stuck("the rooms");
    // React fills this in when it sees the result, so the old one has to be gone before Settle
    // runs.
    m_isWon.reset();
    // Picks the fourth series, the twelfth and so on, by the number of series played before.
    m_wantsVideo = m_series.size() % 8 == 3;
    Settle();
    ASSERT_TRUE(m_isWon) << "the series had no result";
    m_series.push_back({day(), *m_isWon});
}

void CareerTest::Settle() {
    const double began = Clock::realTime();
    m_lastHeadway = began;
    std::string scene;
    // The menu has to be free in three looks in a row, because another window may open a moment
    // after the last one closes. A single busy look starts the count again.
    for (int calm = 0; calm < 3 && !HasFailure();) {
        calm = IsMenuFree() ? calm + 1 : 0;
        if (calm == 0) React();
        Pass(glance);
        const double now = Clock::realTime();
        // A new scene counts as headway. Without any for 40 seconds the test gives up, and so it
        // does after 900 seconds in all.
        if (scene != ScenesManager::activeSceneName()) m_lastHeadway = now;
        scene = ScenesManager::activeSceneName();
        if (now - m_lastHeadway > patience || now - began > longestSeries) Stuck(scene);
    }
    NoteProgress();
    CheckWallet();
}

int CareerTest::day() const {
    // Milliseconds of a day; the first 24 hours are day 1, and 25 hours after the installation it
    // is day 2.
    return 1 + static_cast<int>((Clock::UtcMilliseconds() - m_installed) / 86'400'000);
}

// In the menu

void CareerTest::OpenBoxes() {
    for (const char* box : {"regular_box", "special_box"})
        while (IsReady(box) && !HasFailure()) {
            Tap(Format("GachaMenuVisual ({0})", box));
            if (!Until(RewardOpening::isRunning)) return Stuck(box);
            Settle();
        }
}

void CareerTest::PickPrizes() {
    if (!PrizeDeal::isOn() || PrizeDeal::wins() < PrizeDeal::winsNeeded()) return;
    Tap("PrizeMachineButton");
    if (!UntilThere("Hint")) return Stuck("the prize machine");
    Tap("Card2");
    Pass(2);
    Note("prize");
    Settle();
}

/// The free box whenever it is ready, and on the second day the smallest pack of gems.
void CareerTest::Shop() {
    auto buy = [this](const std::string& item) {
        const std::string button = "ContentScroll/" + item + "/Buttons/FreePriceButton";
        Tap("SmallButtonShop");
        if (!UntilIn("Shop")) return Stuck("the way to the shop");
        Pass(1);
        // The shop is wider than the screen, so it is dragged on until the button can be reached,
        // ten times at most.
        for (int i = 0; i < 10 && !CanTap(button); ++i) {
            Drag("Scroll", {-400, 0}, 0.8f);
            Pass(0.5f);
        }
        Tap(button);
    };
    if (IsReady("free_box")) {
        buy("free_box");
        if (!Until(RewardOpening::isRunning)) return Stuck("the free box");
        Settle();
    }
    // On the first day the left side already returns, so the flag stays untouched. The first visit
    // from day 2 on sets it and goes on, and each later one finds it set and leaves.
    if (day() < 2 || std::exchange(m_hasBoughtPack, true)) return;
    const int gems = m_wallet[Currency::Gems];
    buy("gems_1");
    Tap("PurchaseQuestion/Panel/Accept");
    // m_wallet grows by the currency event, so this waits for the gems to be really handed out.
    EXPECT_TRUE(Until([&] { return m_wallet[Currency::Gems] > gems; })) << "the pack doesn't come";
    Note("pack");
    Settle();
}

void CareerTest::Upgrade(const std::string& carId) {
    // One upgrade may leave enough for another, so it goes on until the game says no.
    while (CanUpgrade(carId) && !HasFailure()) {
        const int level = CarsManager::GetCarLevel(carId);
        ScrollTo(carId);
        Tap(carId + "Button/UpgradeButton");
        if (!UntilIn("UpgradeCar")) return Stuck("the way to the upgrade");
        Pass(1);
        // Several buttons may bear this name, so the first one that can be tapped is taken.
        for (Button* button : FindAll<Button>())
            if (button->object().name() == "UpgradeButton" && TryTap(button->object())) break;
        // The level before the tap is the measure: the upgrade counts once the level has risen.
        if (!Until([&] { return CarsManager::GetCarLevel(carId) > level; })) return Stuck("the upgrade");
        ++m_treats;
        Note("upgrade");
        NoteProgress();
        Pass(1);
        Settle();
    }
}

void CareerTest::ScrollTo(const std::string& carId) {
    auto place = [](const std::string& id) {
        CarScroll::Ids cars = CarScroll::ShownCars();
        return std::ranges::find(cars, id) - cars.begin();
    };
    auto selected = [] { return FindAll<CarScroll>().at(0)->GetSelectedCarId(); };
    // A flick may pass more than one machine, so the direction is worked out anew each time. With
    // the wanted one at place 4 and the selected one at 2, the row is dragged to the left.
    for (int flicks = 0; selected() != carId; ++flicks) {
        if (flicks > 30) return Stuck("the row of machines");
        Drag("Machines", {place(carId) > place(selected()) ? -120.0f : 120.0f, 0}, 0.1f);
        // The row has to come to rest before the selection is read again.
        Pass(0.6f);
    }
}

/// One of the three strongest; each defeat brings the next one's turn.
void CareerTest::ChooseMachine() {
    auto defeats = static_cast<size_t>(std::ranges::count(m_series, false, &Series::isWon));
    // After four defeats 4 % 3 is 1, so the second strongest plays.
    ScrollTo(Favourites().at(defeats % 3));
}

// Anywhere

void CareerTest::React() {
    // The windows are noted before anything is tapped, as a tap may close them.
    for (auto [window, sign] : windows)
        if (IsThere(sign)) {
            m_windows.insert(window);
            Note(window);
        }
    Steer();
    if (day() % 2 == 0 && CanTap("GiftPopup/Panel/Close")) WatchVideo("ClaimForVideo");
    // The result is read as soon as its window is there, even while the button can't be tapped
    // yet.
    if (IsThere("Victory/NextButton")) m_isWon = true;
    if (IsThere("Defeat/NextButton")) m_isWon = false;
    // The wish is used up only when a victory can be left, so a series has one video at most and a
    // lost one has none.
    if (CanTap("Victory/NextButton") && std::exchange(m_wantsVideo, false)) WatchVideo("ExtraButton");
    // One tap for each look, since the screen may be another one afterwards. Skipping is tried
    // only when nothing else leads on.
    for (const char* way : waysOn)
        if (TryTap(way)) return;
    TryTap("SkipButton");
}

/// The bot takes over only while the fight runs, so that lessons and results are those of a person.
void CareerTest::Steer() {
    auto* arena = ArenaController::instance();
    // Waits for a running fight, and leaves the car alone while a window with a close area is
    // open.
    if (!arena || !arena->IsFightStarted() || arena->IsFightOver() || IsThere("Close Area(Clone)")) return;
    Car& car = *arena->GetOwnCar(1);
    // For careers that are meant to go badly: the car is dead before the bot would take over.
    if (m_losesEveryFight) return car.SetCurrentHealth(0);
    // Both the player's controller and the automatic drive would interfere with the bot.
    arena->m_playerCarControllers[0]->object().active(false);
    car._autoMove = false;
    arena->SetControlType(1, ControlType::AI);
    FindObject("PlayerBot")->Get<BotController>()->SetupBot(car.level());
    // Keeps Settle waiting for the whole fight, up to 300 seconds.
    if (!Until([=] { return arena->IsFightOver(); }, 300)) Stuck("a fight");
    arena->SetControlType(1, ControlType::Player);
    // The fight may have taken longer than the patience for one screen, so the count starts
    // afresh.
    m_lastHeadway = Clock::realTime();
}

void CareerTest::WatchVideo(std::string_view button) {
    Pass(1);
    // Not every window offers a video, and a missing button is no failure.
    if (!TryTap(button)) return;
    auto belongings = [] { return Json::array({Saved()["progress"]["currencies"], Saved()["cars"]}); };
    const Json before = belongings();
    EXPECT_TRUE(UntilThere("TestAd") && UntilGone("TestAd", 40));
    // The reward is either a box being opened or a change in the saved currencies or machines
    // since the tap.
    EXPECT_TRUE(Until([&] { return RewardOpening::isRunning() || belongings() != before; }))
        << "the video of " << button << " brings nothing";
    Note("video");
}

bool CareerTest::IsMenuFree() {
    // The last condition also catches what the others don't know of, such as something lying over
    // the button.
    return ModalElement::IsMainMenuOnTop() && !RewardOpening::isRunning() &&
           !PopupsManager::hasOpenedPopups() && CanTap("PlayButton");
}

bool CareerTest::TryTap(std::string_view name) {
    // Names aren't unique, so it goes on past those that can't be reached.
    for (Button* button : FindAll<Button>())
        if (button->object().name() == name && TryTap(button->object())) return true;
    return false;
}

bool CareerTest::TryTap(Object& button) {
    Reach reach = Reach::For(button);
    if (!reach) return false;
    Pointers::Down(0, reach.place);
    // Press and release fall into separate frames, so that the game sees both.
    Frame::RunDriven();
    Pointers::Up(0, reach.place);
    Frame::RunDriven();
    return true;
}

void CareerTest::Stuck(const std::string& where) {
    // Only the first trouble is reported; what follows from it would hide it.
    if (HasFailure()) return;
    std::string buttons;
    // Lists what could have been tapped, which often shows the window that was in the way.
    for (Button* button : FindAll<Button>())
        if (Reach::For(button->object())) buttons += "\n  " + button->object().path();
    Picture("stuck");
    ADD_FAILURE() << "stuck in " << where << " on day " << day() << ", see build/pictures/stuck.png"
                  << buttons;
}

// Keeping count

void CareerTest::Note(const std::string& milestone) {
    // Only the first time counts; later calls with the same milestone change nothing.
    m_milestones.try_emplace(milestone, Moment{day(), minutesPlayed()});
}

void CareerTest::NoteProgress() {
    if (HasFailure()) return;
    // Levels are counted from 0 inside the game and from 1 here, so a stored level of 2 notes the
    // gadget.
    const int level = CarsManager::GetCarLevel(Favourites().at(0)) + 1;
    for (auto [part, from] : {std::pair{"gadget", 3}, {"dash", 5}, {"ultimate", 7}, {"stomp", 10}})
        if (level >= from) Note(part);
    if (auto league = CompetitiveLeagueController::currentLeague(); league && league->id() == "silver_1")
        Note("silver league");
}

void CareerTest::CheckWallet() {
    // A difference means that the game changed an amount without an event, or raised one with the
    // wrong amount.
    for (auto [currency, amount] : m_wallet)
        EXPECT_EQ(CurrencyManager::GetCurrency(currency), amount)
            << EnumName(currency) << " on day " << day();
}

void CareerTest::OnCurrencyChange(const CurrencyChangeEvent& change) {
    // Currencies outside the wallet are passed over, or they would start at 0 and fail the
    // comparison.
    if (m_wallet.contains(change.currency)) m_wallet[change.currency] += change.delta;
}

void CareerTest::OnBoxOpened(const GameEvents::GachaOpened&) {
    // Boxes and upgrades share this count.
    ++m_treats;
    Note("box");
}
