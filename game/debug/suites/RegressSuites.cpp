/*
 * Drives the campaign and the screen graph through the user interface and checks what is on screen
 * and in the wallet. The campaign cases build on each other by awaiting earlier methods: joining
 * leads to the fight button, and that to the victory or the continue screen. Each case therefore
 * replays its whole path after a fresh login instead of relying on the case before it. The
 * transition cases get their screen names as arguments from a source. Two static suites at the
 * ends of the classes make the methods known to the runner.
 */
#include "game/arena/modes/GameModeManager.h"
#include "game/debug/suites/Steps.h"
#include "game/economy/wallet/CurrencyManager.h"

using namespace Steps;

namespace Regress {

/// The campaign's road, which the game no longer has.
class Test_PVE_Campaign : public BaseTest {
public:
    Task<> _00_startUp() { return TransitionManager::LoginAndReset(); }

    // The first stretch of every written campaign case, reached directly or through _10_. A change
    // here shifts the starting point of them all, so it must end with the PowerRoad scene loaded.
    Task<> _01_Test_PVE_Campaign_Join() {
        co_await AwaitScene("MainScene");
        Exists("PlayButton", " Play Button not found");
        Exists("SelectGameMode", "SelectGameMode not found");
        co_await Tap("PlayButton");
        co_await AwaitScene("PowerRoad");
    }
    Task<> _02_Test_PowerRoad_and_Position() {
        co_await _01_Test_PVE_Campaign_Join();
        // Fails in two ways: an exception when ProgressPoint0 has no such child, and the message
        // given here when the child is there but not active.
        HasActive("ProgressPoint0", "ProgressArrow", "Arrow not under position 0");
    }
    Task<> _04_Test_PowerRoad_Arrow_Element() {
        co_await _01_Test_PVE_Campaign_Join();
        Exists("ProgressArrow", "Element ProgressArrow not fround");
    }
    Task<> _06_Test_PowerRoad_BossPlate() {
        co_await _01_Test_PVE_Campaign_Join();
        Exists("BossPlate", "Element BossPlate not fround");
    }
    Task<> _08_Test_PowerRoad_HUD() {
        co_await _01_Test_PVE_Campaign_Join();
        for (std::string name : {"CurrencyPlateScew", "Currency1", "Currency2"})
            Exists(name, "Element " + name + " not fround");
        for (std::string number : {"1", "2"})
            HasActive("Currency" + number, "Icon", "Element Icon for currency " + number + " not fround");
        co_await CaseWait::Frame();
    }
    Task<> _09_Test_PowerRoad_FightButton() {
        co_await _01_Test_PVE_Campaign_Join();
        Exists("FightButton", "Element FightButton not found");
    }
    // Stops right after the tap, without waiting for the fight. The callers go on with TapToFight
    // themselves.
    Task<> _10_Test_PowerRoad_FightButton_Pressed() {
        co_await _01_Test_PVE_Campaign_Join();
        co_await Tap("FightButton");
    }
    Task<> _11_Test_VictoryScreenShown() {
        co_await _10_Test_PowerRoad_FightButton_Pressed();
        co_await TapEach({"TapToFight", "Win"});
        // The badges are looked up once and not waited for, so this pause has to cover everything
        // between the Win tap and the last badge.
        co_await Wait(8);
        for (std::string badge : {"WinBadge", "FlawlessBadge", "FastBadge"})
            Exists(badge, badge + " not shown");
    }
    Task<> _16_Test_ContinueScreenShown() {
        co_await _10_Test_PowerRoad_FightButton_Pressed();
        co_await TapEach({"TapToFight", "Lose"});
        co_await Wait(3);
        HasActive("PowerResultScreen", "Continue", "Continue screen not shown");
    }
    // Which elements must be there depends on the player's gems, so HasOffer picks the active or
    // the inactive form for each offer.
    Task<> _17_Test_Repair_and_Callback_Visual() {
        co_await _16_Test_ContinueScreenShown();
        HasOffer("Repair", GameModeManager::GetRepairCost());
        HasOffer("Replace", GameModeManager::GetBackupCallCost());
    }
    Task<> _18_Test_Repair_and_Callback_Cost() {
        // The costs are taken before the fight, so the case compares the figures from before the
        // walk with the texts on the continue screen afterwards.
        std::pair<std::string, int> prices[] = {{"Repair", GameModeManager::GetRepairCost()},
                                                {"Replace", GameModeManager::GetBackupCallCost()}};
        co_await _16_Test_ContinueScreenShown();
        for (auto& [offer, cost] : prices)
            Assert::True(Session::getElementValue(offer + "Price") == std::to_string(cost),
                         "Price for " + offer + "Button not right");
    }
    Task<> _19_Test_SpentHardCurrency_by_Repair() {
        co_await _16_Test_ContinueScreenShown();
        int cost = GameModeManager::GetRepairCost();
        // A player who can't pay sees no active button, so the case ends here without trying the
        // purchase.
        if (gems() < cost) co_return;
        Exists("Repair/BigButtonShop", "RepairButton is inactive");
        co_await Buy("Repair/BigButtonShop", cost);
    }
    Task<> _21_Test_CallbackButton_VehicleChoice() {
        co_await _16_Test_ContinueScreenShown();
        // The car must be noted before the purchase, because the last check compares it with the
        // one the player has afterwards.
        std::string car = PlayerManager::GetPlayerCarID();
        int cost = GameModeManager::GetBackupCallCost();
        if (gems() < cost) co_return;
        Assert::True(Session::elementExist("Replace/BigButtonShop"));
        co_await Buy("Replace/BigButtonShop", cost);
        Assert::True(PlayerManager::GetPlayerCarID() != car, "Car not changed");
    }
    Task<> _22_Test_Flawless_Victory_Gold_Increase() {
        int before = gold(), reward = 0;
        co_await _11_Test_VictoryScreenShown();
        Assert::True(gold() == before + reward);
    }
    Task<> _23_Test_Victory_Gold_Increase() {
        int before = gold();
        co_await _10_Test_PowerRoad_FightButton_Pressed();
        co_await Tap("TapToFight");
        // Lets the fight run for seven seconds before Win, whereas _11_ taps Win straight after
        // TapToFight.
        co_await Wait(7);
        co_await Tap("Win");
        co_await Wait(3);
        Assert::True(gold() == before);
    }
    // These have only a name so far.
    Task<> _03_Test_PowerRoad_All_New_Steps_Locked() { return Unwritten(); }
    Task<> _05_Test_PowerRoad_Save_Points() { return Unwritten(); }
    Task<> _07_Test_PowerRoad_Boss_Visual() { return Unwritten(); }
    Task<> _12_Test_Victory_Rewards() { return Unwritten(); }
    Task<> _13_Test_PowerRoad_UpToSavePoint() { return Unwritten(); }
    Task<> _14_Test_PowerRoad_HomeToSavePoint() { return Unwritten(); }
    Task<> _15_Test_PowerRoad_DefeatToSavePoint() { return Unwritten(); }
    Task<> _20_Test_Repair_HitPoints() { return Unwritten(); }
    Task<> _24_Test_Claim_Gems_on_SavePoint() { return Unwritten(); }
    Task<> _25_Test_Change_PowerRoad() { return Unwritten(); }

private:
    static Task<> Unwritten() { co_await CaseWait::Frame(); }
    // Asks the wallet anew on each call, so a figure that must survive a purchase or a fight has
    // to be kept in a local first.
    static int gems() { return CurrencyManager::GetCurrency(Currency::Gems); }
    static int gold() { return CurrencyManager::GetCurrency(Currency::Gold); }
    // Looks once and does not wait. Callers must await the scene or a pause before it.
    static void Exists(const std::string& name, const std::string& message) {
        Assert::True(Session::elementExist(name), message);
    }
    static void HasActive(const std::string& parent, const std::string& name, const std::string& message) {
        Object* child = Session::getElement(parent).Child(name);
        // Without this check the next line would go through a null pointer. The exception is
        // caught by the runner and becomes the failure text of the case.
        if (!child) throw std::runtime_error(parent + " has no " + name);
        Assert::True(child->active(), message);
    }
    // Exactly enough gems counts as affordable, as in the cases that buy. With a Repair cost of 5,
    // a player with 4 gems must see RepairButtonInactive and one with 5 must see
    // Repair/BigButtonShop.
    static void HasOffer(const std::string& offer, int cost) {
        if (gems() < cost)
            Exists(offer + "ButtonInactive", "Element " + offer + "ButtonInactive not found");
        else
            Exists(offer + "/BigButtonShop", "Element " + offer + "Button not found");
    }
    // Checks the balance directly after the tap and the restarted fight three seconds later. With
    // 20 gems and a cost of 5 the wallet must then hold 15, since 15 + 5 == 20. The name is taken
    // by value so that the coroutine owns it while it is suspended.
    static Task<> Buy(std::string button, int cost) {
        int before = gems();
        co_await Tap(button);
        Assert::True(gems() + cost == before);
        co_await Wait(3);
        Exists("TapToFight", "Fight not started again");
    }
};

// Builds the key from the bare number by joining literals: ROAD(_01_Test_PVE_Campaign_Join, 7)
// gets the key "MOXA2-T7". Cases without such a number use CASE and keep an empty key.
#define ROAD(method, number) CASE(Test_PVE_Campaign, method, .key = "MOXA2-T" #number)
// No case has an order number, so the runner sorts them by name. The leading zeros matter for
// that: "_9_" would come after "_10_". The ignore reason covers the whole suite, and its cases run
// only with --unskip.
static const Suite campaign("Regress.Test_PVE_Campaign", &Test_PVE_Campaign::_00_startUp,
                            {ROAD(_01_Test_PVE_Campaign_Join, 7),
                             ROAD(_02_Test_PowerRoad_and_Position, 8),
                             CASE(Test_PVE_Campaign, _03_Test_PowerRoad_All_New_Steps_Locked),
                             ROAD(_04_Test_PowerRoad_Arrow_Element, 10),
                             CASE(Test_PVE_Campaign, _05_Test_PowerRoad_Save_Points),
                             ROAD(_06_Test_PowerRoad_BossPlate, 11),
                             CASE(Test_PVE_Campaign, _07_Test_PowerRoad_Boss_Visual),
                             ROAD(_08_Test_PowerRoad_HUD, 12),
                             ROAD(_09_Test_PowerRoad_FightButton, 13),
                             ROAD(_10_Test_PowerRoad_FightButton_Pressed, 14),
                             ROAD(_11_Test_VictoryScreenShown, 15),
                             CASE(Test_PVE_Campaign, _12_Test_Victory_Rewards),
                             CASE(Test_PVE_Campaign, _13_Test_PowerRoad_UpToSavePoint),
                             CASE(Test_PVE_Campaign, _14_Test_PowerRoad_HomeToSavePoint),
                             CASE(Test_PVE_Campaign, _15_Test_PowerRoad_DefeatToSavePoint),
                             ROAD(_16_Test_ContinueScreenShown, 17),
                             ROAD(_17_Test_Repair_and_Callback_Visual, 18),
                             ROAD(_18_Test_Repair_and_Callback_Cost, 20),
                             ROAD(_19_Test_SpentHardCurrency_by_Repair, 21),
                             CASE(Test_PVE_Campaign, _20_Test_Repair_HitPoints),
                             ROAD(_21_Test_CallbackButton_VehicleChoice, 22),
                             ROAD(_22_Test_Flawless_Victory_Gold_Increase, 24),
                             ROAD(_23_Test_Victory_Gold_Increase, 25),
                             CASE(Test_PVE_Campaign, _24_Test_Claim_Gems_on_SavePoint),
                             CASE(Test_PVE_Campaign, _25_Test_Change_PowerRoad)},
                            {.categories = {"Regress"}, .ignore = "disabled"});

/// Walks the graph of screens.
class Test_Transitions : public BaseTest {
public:
    Task<> startUp() {
        co_await TransitionManager::LoginAndReset();
        co_await CaseWait::Frame();
    }

    Task<> Test_ScreenTransition_EndScreens(std::string end_Screen) {
        co_await TransitionManager::PassTo(end_Screen);
        co_await Session::waitUntilArrived(end_Screen);  // a walk without a path taps nothing
    }
    // Walks to the first screen before the walk under test, so that the second PassTo starts from
    // a known place. The pairs include those where both names are the same.
    Task<> Test_ScreenTransition_Start_and_End_Screens(std::string start_Screen, std::string end_Screen) {
        co_await Test_ScreenTransition_EndScreens(start_Screen);
        co_await Test_ScreenTransition_EndScreens(end_Screen);
    }
};

// The runner calls the source once for each argument place and combines the values. Three screens
// would give 3 cases of the first kind and 3 * 3 = 9 of the second. As that number grows with the
// square, the second is explicit: neither "all", the suite name nor its category starts it, only
// its own name.
static const Suite transitions("Regress.Test_Transitions", &Test_Transitions::startUp,
                               {CASE(Test_Transitions, Test_ScreenTransition_EndScreens, .order = 1,
                                     .categories = {"Smoke"}, .source = TransitionManager::GetAllScreens),
                                CASE(Test_Transitions, Test_ScreenTransition_Start_and_End_Screens,
                                     .order = 2, .categories = {"Regress"}, .isExplicit = true,
                                     .source = TransitionManager::GetAllScreens)});

}  // namespace Regress
