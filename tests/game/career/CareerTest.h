#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "game/terms/Currency.h"
#include "tests/game/ScreenTest.h"

struct CurrencyChangeEvent;
namespace GameEvents {
struct GachaOpened;
}

/// A person who plays the shipped game against the local back end and only touches the screen; a bot steers
/// the machine. A screen without a way out fails the test, and so does a wallet that differs from its events.
class CareerTest : public ScreenTest {
protected:
    /// When something happened for the first time.
    struct Moment {
        int day;
        double minutes;  // of play
    };
    struct Series {
        int day;
        bool isWon;
    };

    CareerTest();
    ~CareerTest() override;

    /// From an empty data folder through the questions into the menu.
    void Install();
    /// Starts the game again after a pause, and sees through whatever greets the player.
    void Return(double secondsAway);
    /// Series after series, and between them all that the menu has to give.
    void Visit(double minutes);
    /// In the best room that can be paid, and back to the menu.
    void PlaySeries();
    /// Goes on through every fight, show and window until the menu is left alone.
    void Settle();

    int day() const;
    double minutesPlayed() const { return Clock::realTime() / 60; }

    std::string m_rows = "{}";  // changes to the shipped balance data
    bool m_losesEveryFight = false;
    std::map<std::string, Moment> m_milestones;
    std::vector<Series> m_series;
    int m_treats = 0;                 // boxes opened and levels bought
    std::set<std::string> m_windows;  // that have come by themselves

private:
    // In the menu
    void OpenBoxes();
    void PickPrizes();
    void Shop();
    void Upgrade(const std::string& carId);
    void ScrollTo(const std::string& carId);
    void ChooseMachine();

    // Anywhere
    /// One glance, and at most one tap.
    void React();
    void Steer();
    void WatchVideo(std::string_view button);
    static bool IsMenuFree();
    /// Taps a button of this name if a finger can reach one.
    static bool TryTap(std::string_view name);
    static bool TryTap(Object& button);
    void Stuck(const std::string& where);

    // Keeping count
    void Note(const std::string& milestone);
    void NoteProgress();
    void CheckWallet();
    void OnCurrencyChange(const CurrencyChangeEvent& change);
    void OnBoxOpened(const GameEvents::GachaOpened&);

    std::map<Currency, int> m_wallet;  // by the events
    int64_t m_installed = 0;
    std::optional<bool> m_isWon;  // of the series under way
    double m_lastHeadway = 0;     // when a screen came or a fight ended
    bool m_wantsVideo = false;
    bool m_hasBoughtPack = false;
};
