/*
 * Holds the balance document as typed lists of rows, generated from one list of sections. Each
 * entry of CONFIG_SECTIONS becomes a vector, two getters and a line in Describe, and the source
 * file expands the same list for lookups by name. Parse fills a document by way of Describe and
 * stores it as the shared instance of AConfigData. After that, callers use the typed getters, or
 * ask the base class by text, which comes back here through HasSection and Row. A new section
 * needs an entry in the list and a row class with an id in one of the included headers.
 */
#pragma once

#include "game/configuration/document/AConfigData.h"
#include "game/configuration/document/EconomySections.h"
#include "game/configuration/document/GameplaySections.h"
#include "game/configuration/document/LeagueSections.h"
#include "game/configuration/document/ProgressionSections.h"
#include "game/configuration/document/ServiceSections.h"
#include "game/configuration/document/Settings.h"
#include "game/configuration/document/StoreSections.h"

/// The sections of the balance document: class of their rows, name in the document.
#define CONFIG_SECTIONS(SECTION)                                                \
    SECTION(AnalyticsEvents, analyticsEvents)                                   \
    SECTION(Coppa, coppa)                                                       \
    SECTION(Settings, settings)                                                 \
    SECTION(Ads, ads)                                                           \
    SECTION(ServerPopups, serverPopups)                                         \
    SECTION(VIP, vIP)                                                           \
    SECTION(AI, aI)                                                             \
    SECTION(Arenas, arenas)                                                     \
    SECTION(ArenaBackgrounds, arenaBackgrounds)                                 \
    SECTION(CompetitiveLeagues, competitiveLeagues)                             \
    SECTION(CompetitiveLeaguesBots, competitiveLeaguesBots)                     \
    SECTION(CompetitiveLeaguesCommonSettings, competitiveLeaguesCommonSettings) \
    SECTION(CompetitiveRooms, competitiveRooms)                                 \
    SECTION(PlayerProgression, playerProgression)                               \
    SECTION(SpecialMovements, specialMovements)                                 \
    SECTION(Weapons, weapons)                                                   \
    SECTION(MachinesProgression, machinesProgression)                           \
    SECTION(MachinesReputationProgression, machinesReputationProgression)       \
    SECTION(Shards, shards)                                                     \
    SECTION(Gacha, gacha)                                                       \
    SECTION(Rewards, rewards)                                                   \
    SECTION(Offers, offers)                                                     \
    SECTION(StorePurchases, storePurchases)                                     \
    SECTION(StoreItems, storeItems)                                             \
    SECTION(StoreTabs, storeTabs)                                               \
    SECTION(CurrencyConversion, currencyConversion)                             \
    SECTION(MachinePresets, machinePresets)                                     \
    SECTION(Version, version)

namespace VModules::GameConfiguration::ConfigLoader {

/// The balance document. Each section has its rows (`settings`), a getter for the first one, or none
/// (`Settings()`), and a finder by id, which gives the last of equal ones, or none (`GetSettings(id)`).
class ConfigData : public AConfigData {
public:
    /// Unknown keys are ignored, absent ones leave what a new document holds. Throws for anything else that
    /// is wrong.
    static std::shared_ptr<const ConfigData> Parse(std::string_view text);

// For the entry Settings this makes the vector settings, the getter Settings() and the finder
// GetSettings(id). The row type is written as ConfigLoader::Class because the getter bears the
// same name and would hide the class in here. Both getters return pointers into the vector, so a
// row lives only as long as its document. A caller that keeps one must also hold the shared_ptr
// from Parse, since the next Parse replaces the shared instance.
#define SECTION(Class, name)                                                               \
    std::vector<ConfigLoader::Class> name;                                                 \
    const ConfigLoader::Class* Class() const { return name.empty() ? nullptr : &name[0]; } \
    const ConfigLoader::Class* Get##Class(std::string_view id) const { return Last(name, id); }
    CONFIG_SECTIONS(SECTION)
#undef SECTION

    static void Describe(auto& document) {
        document("variant", &AConfigData::variant);
// The member's name is also its key in the JSON, which is why VIP and AI have vIP and aI. Renaming
// a member in the list changes the key that is read.
#define SECTION(Class, name) document(#name, &ConfigData::name);
        CONFIG_SECTIONS(SECTION)
#undef SECTION
    }

protected:
    bool HasSection(std::string_view section) const override;
    // Throws std::out_of_range instead of returning null; InternalTryGetValue turns that into an
    // error line and false.
    const ABaseConfigClass& Row(std::string_view section, std::string_view id) const override;

private:
    template <class R>
    static const R* Last(const std::vector<R>& rows, std::string_view id) {
        // Searching from the back makes the last of equal ids win: for the ids a, b, a, a search
        // for a gives index 2. The test comes before the decrement because i is unsigned, so three
        // rows are visited as 2, 1, 0 and an empty list isn't entered.
        for (size_t i = rows.size(); i-- > 0;)
            if (rows[i].id == id) return &rows[i];
        return nullptr;
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader

/// `ConfigLoader::Weapons` is a row, `Config::Weapons()` are all of them.
namespace ConfigLoader = VModules::GameConfiguration::ConfigLoader;
