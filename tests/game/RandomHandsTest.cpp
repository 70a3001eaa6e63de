/*
 * Plays the game with random touches, swipes and back steps while faults, skipped time and
 * restarts come in between. Each round acts once, may cut a fight short, may make trouble, and
 * then checks that no currency is negative and that the main menu has been on top lately. The seed
 * decides the draws of the hands and the game as well as the kind of device.
 */
#include <cstdlib>
#include <map>

#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/Reach.h"
#include "game/arena/ArenaController.h"
#include "game/cars/body/Car.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/player/Player.h"
#include "game/ui/modal/ModalElement.h"
#include "standins/backend/Host.h"
#include "tests/game/ScreenTest.h"

/// Touches whatever it finds while the back end comes and goes and the game is killed. It is run by hand:
///     SEED=3 MINUTES=20 build/check/tests/game-tests --gtest_also_run_disabled_tests
///     --gtest_filter='RandomHands*'
class RandomHandsTest : public ScreenTest {
protected:
    static int Wanted(const char* name, int otherwise) {
        // Text that isn't a number counts as 0.
        const char* given = std::getenv(name);
        return given ? std::atoi(given) : otherwise;
    }
    // Chance(0.15f) is true in about 15 of 100 draws, if the values are spread evenly from 0 to 1.
    bool Chance(float share) { return m_hands.Value() < share; }

    Vector2 Anywhere() {
        return {m_hands.Range(0.0f, Screen::size().x), m_hands.Range(0.0f, Screen::size().y)};
    }
    static std::vector<Reach> Buttons() {
        std::vector<Reach> places;
        for (Button* button : FindAll<Button>())
            if (Reach reach = Reach::For(button->object())) places.push_back(reach);
        return places;
    }
    /// Mostly a button.
    Vector2 Somewhere() {
        std::vector<Reach> buttons = Buttons();
        // The check for an empty list must come first, since there is nothing to pick from. The
        // share of touches that go anywhere also reaches things that aren't buttons.
        if (buttons.empty() || Chance(0.15f)) return Anywhere();
        return buttons[static_cast<size_t>(m_hands.Range(0, static_cast<int>(buttons.size())))].place;
    }

    void Touch(int fingers) {
        std::vector<Vector2> places;
        // All places are chosen before the first Down, as a press may already change which buttons
        // can be reached.
        for (int i = 0; i < fingers; ++i) places.push_back(Somewhere());
        for (int i = 0; i < fingers; ++i) Pointers::Down(i, places[static_cast<size_t>(i)]);
        // With no frame at all, press and lift fall between the same two pictures.
        Frame::RunDriven(m_hands.Range(0, 3));
        for (int i = 0; i < fingers; ++i) Pointers::Up(i, places[static_cast<size_t>(i)]);
    }
    void Swipe() {
        Vector2 from = Anywhere(), to = Anywhere();
        Pointers::Down(0, from);
        for (float share = 0.1f; share <= 1; share += 0.1f) {
            Pointers::Move(0, Lerp(from, to, share));
            Frame::RunDriven();
        }
        // Lifted at the very end of the way, wherever the rounded steps have stopped.
        Pointers::Up(0, to);
    }
    void Act() {
        // One draw decides: 70 in 100 are touches with one finger, 10 with two, 12 swipes and 8
        // steps back.
        float draw = m_hands.Value();
        if (draw < 0.7f)
            Touch(1);
        else if (draw < 0.8f)
            Touch(2);
        else if (draw < 0.92f)
            Swipe();
        else
            Back();
        // After the short wait the next act falls into whatever the last one has started; the
        // longer one gives it time.
        Pass(Chance(0.4f) ? 0.02f : m_hands.Range(0.1f, 1.2f));
    }

    /// Fights are kept short, since the menus are what is tried.
    void Hurry() {
        ArenaController* arena = ArenaController::m_instance;
        // Asked after each act, so a running fight lasts about seven acts on average. Either car
        // may be the one that loses, so that both outcomes are seen.
        if (arena && arena->IsFightStarted() && !arena->IsFightOver() && Chance(0.15f))
            arena->GetOwnCar(Chance(0.7f) ? 2 : 1)->SetCurrentHealth(0);
    }
    void MakeTrouble() {
        // Seven in ten of these draws set isDown to false, which is how the back end comes up
        // again after a failure.
        if (Chance(0.006f)) backEnd().faults({.isDown = Chance(0.3f)});
        if (Chance(0.003f)) backEnd().HangUp();
        if (Chance(0.003f)) Skip(m_hands.Range(600, 60000));
        // The files are kept, so the game has to go on from whatever state it was stopped in.
        if (Chance(0.002f)) RestartFrom(KeptFiles());
    }

    Random m_hands;

private:
    /// What a player's own "no" and a test store that can't restore are logged as.
    Log::Listener m_explained{[](const Log::Line& line) {
        return line.text.starts_with("IAP Purchase Failed Cancelled") ||
               line.text.starts_with("RestorePurchases FAIL");
    }};
};

TEST_F(RandomHandsTest, DISABLED_NothingBreaksAndEveryScreenHasAWayOut) {
    int seed = Wanted("SEED", 1);
    // Another seed than the game's, so that the hands don't draw the same row of numbers as the
    // game.
    m_hands.Seed(static_cast<uint64_t>(seed) + 1000);
    Random::Game().Seed(static_cast<uint64_t>(seed));
    // Seeds 1, 4, 7 play on a phone, 2, 5, 8 on a tablet and 3, 6, 9 on neither. It is chosen
    // before the game starts.
    if (seed % 3 == 1) UsePhone();
    if (seed % 3 == 2) UseTablet();
    Start({.isQuick = false, .isOnline = true});

    std::map<std::string, int> acts;
    double lastSeenMenu = 0;
    while (Clock::realTime() < 60 * Wanted("MINUTES", 20)) {
        const std::string& scene = ScenesManager::activeSceneName();
        // Popups share one entry, so the list at the end shows how much the hands got to see of
        // each scene.
        ++acts[scene.starts_with("Popup") ? "popups" : scene];
        Act();
        Hurry();
        MakeTrouble();
        for (auto [currency, amount] : Player::progress().currencies)
            ASSERT_GE(amount, 0) << EnumName(currency);
        if (ModalElement::IsMainMenuOnTop()) lastSeenMenu = Clock::realTime();
        // 240 seconds without the main menu on top count as being stuck. The count starts at 0, so
        // a run of less than 4 minutes can't fail here.
        if (Clock::realTime() - lastSeenMenu > 240) {
            Picture("stuck-" + std::to_string(seed));
            FAIL() << "no way out of " << ScenesManager::activeSceneName();
        }
    }
    for (auto& [scene, count] : acts) std::printf("%6d acts in %s\n", count, scene.c_str());
}
