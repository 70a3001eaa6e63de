#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/terms/Currency.h"
#include "game/terms/GameMode.h"
#include "game/terms/TutorialStage.h"

/// The leagues' own notes of what the player was shown last.
struct CompetitiveLeagueProgress {
    std::string lastShownLeagueId;
    int lastShownPlayerPosition = 0;
    // The end of a league whose reward the player has not got yet
    std::string endedLeagueId;  // "" for none
    // What the back end had said of it: the score, and the end in seconds on its clock
    int endNotedScore = 0;
    double endNotedTime = 0;
    int endedPlayerPosition = 0;
    int endedPlayerScore = -1;  // from the first claim on
    bool isEndClaimed = false;  // the back end has begun the next league

    static void Describe(auto& progress) {
        progress("lastShownLeagueId", &CompetitiveLeagueProgress::lastShownLeagueId);
        progress("lastShownPlayerPosition", &CompetitiveLeagueProgress::lastShownPlayerPosition);
        progress("endedLeagueId", &CompetitiveLeagueProgress::endedLeagueId);
        progress("endNotedScore", &CompetitiveLeagueProgress::endNotedScore);
        progress("endNotedTime", &CompetitiveLeagueProgress::endNotedTime);
        progress("endedPlayerPosition", &CompetitiveLeagueProgress::endedPlayerPosition);
        progress("endedPlayerScore", &CompetitiveLeagueProgress::endedPlayerScore);
        progress("isEndClaimed", &CompetitiveLeagueProgress::isEndClaimed);
    }
};

/// What is saved of the player's way through the game: machines, wallet, selections, campaign, leagues, keys.
struct PlayerProgress {
    /// The experience that the player has seen, which waits for the level-up screen.
    struct LevelData {
        int m_lastShownExperience = 0;
        bool m_oldExperienceMigrated = false;

        static void Describe(auto& level) {
            level("m_lastShownExperience", &LevelData::m_lastShownExperience);
            level("m_oldExperienceMigrated", &LevelData::m_oldExperienceMigrated);
        }
    };
    struct StoredGacha {
        std::string gachaId;
        std::string reason;

        static void Describe(auto& gacha) {
            gacha("gachaId", &StoredGacha::gachaId);
            gacha("reason", &StoredGacha::reason);
        }
    };

    std::vector<std::string> playerUnlockedCars;     // owned machines
    std::vector<std::string> playerNewUnlockedCars;  // owned too, but not yet shown to the player
    std::map<TutorialStage, int> tutorialStages;     // 1 for completed ones
    std::map<Currency, int> currencies;              // the wallet, which only `CurrencyManager` writes
    int maxReachedXp = 0;                            // highest experience that the player was ever shown
    int botSelected = 0;
    int rateMeStatus = 0;  // 1 once the player was asked
    int feedbackStatus = 0;
    LevelData level;
    GameMode lastPlayedGameMode = GameMode::Campaign;
    std::vector<std::string> leagueSelectedCars;
    int leagueWinstreak = 0;
    bool hasLeagueUnlocked = false;
    bool hasSeenLeagueUnlock = false;
    bool hasPlayedLeagues = false;
    std::string trophyRoadSelectedCar;  // its record gets the trophies
    std::string lastFoughtTrophyRoadEnemyId;
    std::string campaignSelectedCar;  // the machine that the player fights with
    int currentCampaignId = 0;
    int lastSeenCampaignId = 0;
    int currentCampaignSafePoint = 0;
    int repairsUsed = 0;
    int backupsUsed = 0;
    float campaignStoredUltimate = 0;  // carried over to the next campaign fight
    std::string lastUsedCampaignCar;   // whose ultimate that is
    bool hasSeenProgressNotification = false;
    bool hasSeenCampaignNotification = false;
    int topCampaignResult = 0;
    int m_maxTrophiesReached = 0;
    int m_maxTrophiesShown = 0;
    CompetitiveLeagueProgress competitiveLeagueProgress;
    std::string lastEditedCar;  // seen last in the upgrade window
    int selectedRoomId = 0;     // zero-based
    int competitiveLeagueWinstreak = 0;
    std::string lastFoughtRoomEnemyId;
    int64_t regularKeysTimestamp = 0;  // server time in milliseconds at which the slots began to refill
    int regularKeysSlots = 0;
    std::vector<std::string> gachaRewardsToOpen;        // how older versions kept the next one
    std::vector<StoredGacha> gachaStoredRewardsToOpen;  // boxes that are paid for and wait to be opened
    bool migrated17 = false;                            // experience was reset once for all
    std::string lastPlayedVersion;
    int m_fightsWonSinceLastCollect = 0;  // since the prize machine was opened last
    bool m_isNotFirstSession = false;
    std::vector<std::string> grantedTransactionIds;  // purchases whose goods are in this save

    /// Brings the record in line with the balance data. True when something changed that is worth saving.
    bool Validate();
    /// Lowers owned machines that stand above the last level.
    bool ValidateTopLevel();
    /// At the first start of a newer version.
    bool ValidateAppVersion();
    /// Older versions kept the experience in the wallet: the owned machines share it by their levels.
    void MigrateReputation();

    bool PlayerHasUnlockedCar(std::string_view carId) const;
    /// In the garage's order; "" when the player owns all machines.
    std::string GetFirstLockedCar() const;
    std::string GetFirstUnlockedCar() const;
    const std::vector<std::string>& GetCurrentUnlockedCars() const { return playerUnlockedCars; }
    static int maxLeagueSelectedCars() { return 3; }
    /// "" outside the list.
    std::string GetLeagueSelectedCar(int index) const;
    /// Gives the player a machine, or raises the level of an owned one to at least this.
    void UnlockCar(std::string_view carId, int level, std::string_view reason);
    /// False for a machine that is owned already or doesn't exist.
    bool PlayerUnlockCar(std::string_view carId, std::string_view reason);
    /// Unlocks what reached player levels and collected shards have earned.
    void UnlockNewCars();
    /// The machines that the player has not been shown yet, in the order in which they came.
    std::vector<std::string> PopNewUnlockedCars();
    bool hasCarsToUnlock() const;

    int getTutorialState(TutorialStage stage) const;
    void setTutorialState(TutorialStage stage, int state);

    int maxTrophiesReached() const { return m_maxTrophiesReached; }
    int maxTrophiesShown() const { return m_maxTrophiesShown; }
    void UpdateMaxLeagueTrophies();
    void UpdateMaxShownLeagueTrophies(int value);

    static void Describe(auto& progress) {
        progress("playerUnlockedCars", &PlayerProgress::playerUnlockedCars);
        progress("playerNewUnlockedCars", &PlayerProgress::playerNewUnlockedCars);
        progress("tutorialStages", &PlayerProgress::tutorialStages);
        progress("currencies", &PlayerProgress::currencies);
        progress("maxReachedXp", &PlayerProgress::maxReachedXp);
        progress("botSelected", &PlayerProgress::botSelected);
        progress("rateMeStatus", &PlayerProgress::rateMeStatus);
        progress("feedbackStatus", &PlayerProgress::feedbackStatus);
        progress("level", &PlayerProgress::level);
        progress("lastPlayedGameMode", &PlayerProgress::lastPlayedGameMode);
        progress("leagueSelectedCars", &PlayerProgress::leagueSelectedCars);
        progress("leagueWinstreak", &PlayerProgress::leagueWinstreak);
        progress("hasLeagueUnlocked", &PlayerProgress::hasLeagueUnlocked);
        progress("hasSeenLeagueUnlock", &PlayerProgress::hasSeenLeagueUnlock);
        progress("hasPlayedLeagues", &PlayerProgress::hasPlayedLeagues);
        progress("trophyRoadSelectedCar", &PlayerProgress::trophyRoadSelectedCar);
        progress("lastFoughtTrophyRoadEnemyId", &PlayerProgress::lastFoughtTrophyRoadEnemyId);
        progress("campaignSelectedCar", &PlayerProgress::campaignSelectedCar);
        progress("currentCampaignId", &PlayerProgress::currentCampaignId);
        progress("lastSeenCampaignId", &PlayerProgress::lastSeenCampaignId);
        progress("currentCampaignSafePoint", &PlayerProgress::currentCampaignSafePoint);
        progress("repairsUsed", &PlayerProgress::repairsUsed);
        progress("backupsUsed", &PlayerProgress::backupsUsed);
        progress("campaignStoredUltimate", &PlayerProgress::campaignStoredUltimate);
        progress("lastUsedCampaignCar", &PlayerProgress::lastUsedCampaignCar);
        progress("hasSeenProgressNotification", &PlayerProgress::hasSeenProgressNotification);
        progress("hasSeenCampaignNotification", &PlayerProgress::hasSeenCampaignNotification);
        progress("topCampaignResult", &PlayerProgress::topCampaignResult);
        progress("m_maxTrophiesReached", &PlayerProgress::m_maxTrophiesReached);
        progress("m_maxTrophiesShown", &PlayerProgress::m_maxTrophiesShown);
        progress("competitiveLeagueProgress", &PlayerProgress::competitiveLeagueProgress);
        progress("lastEditedCar", &PlayerProgress::lastEditedCar);
        progress("selectedRoomId", &PlayerProgress::selectedRoomId);
        progress("competitiveLeagueWinstreak", &PlayerProgress::competitiveLeagueWinstreak);
        progress("lastFoughtRoomEnemyId", &PlayerProgress::lastFoughtRoomEnemyId);
        progress("regularKeysTimestamp", &PlayerProgress::regularKeysTimestamp);
        progress("regularKeysSlots", &PlayerProgress::regularKeysSlots);
        progress("gachaRewardsToOpen", &PlayerProgress::gachaRewardsToOpen);
        progress("gachaStoredRewardsToOpen", &PlayerProgress::gachaStoredRewardsToOpen);
        progress("migrated17", &PlayerProgress::migrated17);
        progress("lastPlayedVersion", &PlayerProgress::lastPlayedVersion);
        progress("m_fightsWonSinceLastCollect", &PlayerProgress::m_fightsWonSinceLastCollect);
        progress("m_isNotFirstSession", &PlayerProgress::m_isNotFirstSession);
        progress("grantedTransactionIds", &PlayerProgress::grantedTransactionIds);
    }
};
