/*
 * Holds the rows for what surrounds the fights: ads and gifts, the age question, limits on
 * analytics events, popups and the document's version. Most of it is plain data that Describe
 * offers to a visitor by document name, the base's fields first. Version also has an order of its
 * own, so that two documents can be compared. In a row that nobody has filled the switches are off
 * and the numbers are 0.
 */
#pragma once

#include <string>
#include <vector>

#include "game/configuration/document/ABaseConfigClass.h"
#include "game/configuration/document/Duration.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// Ads, the prize machine and the daily gift.
struct Ads : ConfigRow<Ads> {
    bool showConsent = false;
    bool showResultButtons = false;
    float keysAdMultiplier = 0;
    bool freeBoxCanSkip = false;
    // Has no initialiser here, so its starting value is whatever Duration's own constructor gives;
    // the same goes for the other Duration fields.
    Duration freeBoxSkipDuration;
    bool freeBoxOpenForAd = false;
    bool tryCarButton = false;
    bool interstitialsEnabled = false;
    int interstitialsMinFights = 0;
    // With a minimum of 3 and a maximum of 6 the count can be 3, 4 or 5. The maximum has to be
    // above the minimum, or the range is empty.
    int interstitialsMaxFights = 0;  // not included
    bool prizeMachineOn = false;
    int prizeMachineFightsToWin = 0;
    std::string topPrize;  // rewards
    // Each entry is a reward text of its own, while topPrize is a single text, so the top prize is
    // not drawn from a list.
    std::vector<std::string> prizePoolMidTier;
    std::vector<std::string> prizePool;
    float topPrizeChance = 0;
    float midTierChance = 0;
    bool flipAllCards = false;
    int dailyGiftFightCount = 0;
    std::vector<std::string> dailyGiftRewardList;
    Duration dailyGiftDelay;
    Duration noAdsForcedDelay;
    std::string noAdsStoreId;

    // The visitor is a template parameter, so it must accept a member pointer of each type used
    // here: flags, numbers, texts, lists of texts and Duration. A field of a new type compiles
    // only once the visitors can take it.
    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("showConsent", &Ads::showConsent);
        row("showResultButtons", &Ads::showResultButtons);
        row("keysAdMultiplier", &Ads::keysAdMultiplier);
        row("freeBoxCanSkip", &Ads::freeBoxCanSkip);
        row("freeBoxSkipDuration", &Ads::freeBoxSkipDuration);
        row("freeBoxOpenForAd", &Ads::freeBoxOpenForAd);
        row("tryCarButton", &Ads::tryCarButton);
        row("interstitialsEnabled", &Ads::interstitialsEnabled);
        row("interstitialsMinFights", &Ads::interstitialsMinFights);
        row("interstitialsMaxFights", &Ads::interstitialsMaxFights);
        row("prizeMachineOn", &Ads::prizeMachineOn);
        row("prizeMachineFightsToWin", &Ads::prizeMachineFightsToWin);
        row("topPrize", &Ads::topPrize);
        row("prizePoolMidTier", &Ads::prizePoolMidTier);
        row("prizePool", &Ads::prizePool);
        row("topPrizeChance", &Ads::topPrizeChance);
        row("midTierChance", &Ads::midTierChance);
        row("flipAllCards", &Ads::flipAllCards);
        row("dailyGiftFightCount", &Ads::dailyGiftFightCount);
        row("dailyGiftRewardList", &Ads::dailyGiftRewardList);
        row("dailyGiftDelay", &Ads::dailyGiftDelay);
        row("noAdsForcedDelay", &Ads::noAdsForcedDelay);
        row("noAdsStoreId", &Ads::noAdsStoreId);
    }
};

/// The question for the age. Both lists belong together.
struct Coppa : ConfigRow<Coppa> {
    bool needToShowCoppa = false;
    std::vector<std::string> ageGroups;
    // Matched to ageGroups by position. With groups "0-12" and "13+" the flags are true and false;
    // adding, removing or moving a group means doing the same here, or a group gets its
    // neighbour's flag.
    std::vector<bool> isChildrenGroup;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("needToShowCoppa", &Coppa::needToShowCoppa);
        row("ageGroups", &Coppa::ageGroups);
        row("isChildrenGroup", &Coppa::isChildrenGroup);
    }
};

/// Where an event may be sent; one without a row may be sent everywhere.
struct AnalyticsEvents : ConfigRow<AnalyticsEvents> {
    std::string eventId;
    // One text rather than a list, so it has to be split at the commas; a blank after a comma
    // would become part of the next country code.
    std::string countryList;  // "DE,FR", without blanks

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("eventId", &AnalyticsEvents::eventId);
        row("countryList", &AnalyticsEvents::countryList);
    }
};

/// A message with two buttons.
struct ServerPopups : ConfigRow<ServerPopups> {
    // The popup's own name, a field apart from the row id that the base describes.
    std::string popupId;
    std::string title;
    std::string description;
    std::string leftButtonText;
    // Each button pairs a text with an action, and both are plain strings, so a misspelt action is
    // not noticed when this code is compiled.
    std::string leftButtonAction;
    std::string rightButtonText;
    std::string rightButtonAction;
    bool closeButton = false;

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("popupId", &ServerPopups::popupId);
        row("title", &ServerPopups::title);
        row("description", &ServerPopups::description);
        row("leftButtonText", &ServerPopups::leftButtonText);
        row("leftButtonAction", &ServerPopups::leftButtonAction);
        row("rightButtonText", &ServerPopups::rightButtonText);
        row("rightButtonAction", &ServerPopups::rightButtonAction);
        row("closeButton", &ServerPopups::closeButton);
    }
};

/// The document's version.
struct Version : ConfigRow<Version> {
    std::string version;  // "VersionA" to "VersionD"
    // Neither this nor the version text takes part in the order, so two documents that differ only
    // here count as equal.
    int subVersion = 0;
    // Declared before major, although major weighs more in the comparison. The parts are numbers,
    // so 1.10.0 comes after 1.4.2, which a comparison of texts would turn round.
    int minor = 0;
    int major = 0;
    int patch = 0;

    /// By major, minor and patch. None comes first.
    static bool IsLess(const Version* a, const Version* b);
    // Swaps the arguments so that the rule lives in IsLess alone. A version is therefore greater
    // than none, and for two equal versions both methods return false.
    static bool IsGreater(const Version* a, const Version* b) { return IsLess(b, a); }

    static void Describe(auto& row) {
        ABaseConfigClass::Describe(row);
        row("version", &Version::version);
        row("subVersion", &Version::subVersion);
        row("minor", &Version::minor);
        row("major", &Version::major);
        row("patch", &Version::patch);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
