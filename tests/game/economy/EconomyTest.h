#pragma once

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "game/economy/rewards/RewardOpening.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/player/Player.h"
#include "standins/ads/TestAds.h"
#include "tests/game/ScreenTest.h"

/// For tests of what the player wins: videos end at once, and the save can be watched frame by frame.
class EconomyTest : public ScreenTest {
protected:
    EconomyTest() { TestAds::switches = {.endsAtOnce = true}; }
    ~EconomyTest() override { TestAds::switches = {}; }

    static int Held(Currency currency) { return CurrencyManager::GetCurrency(currency); }
    static void Hold(Currency currency, int amount) {
        CurrencyManager::ChangeCurrencyValue(currency, amount - Held(currency), "test");
    }
    /// So that the next run does not open with it.
    static void HaveSeenTheNoAdsOffer() {
        Player::ads().noAdsShowTimestamp = Clock::UtcMilliseconds() / 1000 + 1;
        Player::Save();
    }
    /// Taps through an opening until this is there, or with no name until it has closed.
    static bool HurryTo(std::string_view name = {}) {
        auto isThere = [=] { return name.empty() ? !RewardOpening::isRunning() : IsThere(name); };
        Pass(0.25f);  // what was there before has left
        while (Until([&] { return isThere() || CanTap("SkipButton"); }) && !isThere()) {
            Back();
            Pass(0.05f);
        }
        return isThere();
    }

    /// From now on keeps the files whenever a frame has left another save.
    void KeepEverySave() { Watch().Forget(); }
    /// Starts the game from each of them, as if it had been killed there.
    void AfterEachKill(const std::function<void()>& check) {
        m_isWatching = false;
        Frame::RunDriven(2);
        EXPECT_GT(m_kept.size(), 1u);
        for (const Files& files : m_kept) {
            RestartFrom(files);
            check();
        }
    }

private:
    Task<> Watch() {
        for (Json last; m_isWatching; co_await NextFrame())
            if (Json now = Saved(); now != std::exchange(last, now)) m_kept.push_back(KeptFiles());
    }

    bool m_isWatching = true;
    std::vector<Files> m_kept;
};
