#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/time/Routine.h"
#include "game/configuration/ArenaBackgrounds.h"
#include "game/configuration/document/ConfigData.h"

class Car;
class CarBodies;
class CustomArena;
class CustomArenaVariants;
namespace Server {
struct OnConfig;
}
namespace VModules::GameConfiguration::ConfigLoader {
class VornConfigServerDataLoader;
}

/// The balance data of the whole game: `Config::Settings()->gravity`,
/// `Config::Instance()->GetWeaponConfig(id)`. It loads itself; until it is `loaded`, and without a component,
/// there are no rows. Rows stay valid to the end of the run, also after a newer document has come.
class Config : public Component {
public:
    using ConfigData = ConfigLoader::ConfigData;
    using Document = std::shared_ptr<const ConfigData>;
    template <class R>
    using Rows = std::vector<R>;

    bool loaded = false;

    static Config* Instance() { return _instance; }
    static const ConfigData* Data() { return _instance ? _instance->m_configData.get() : nullptr; }

    // Sections of which one row counts, or none
    static const ConfigLoader::Settings* Settings() { return First(&ConfigData::settings); }
    static const ConfigLoader::Coppa* coppa() { return First(&ConfigData::coppa); }
    static const ConfigLoader::AI* AI() { return First(&ConfigData::aI); }
    static const ConfigLoader::SpecialMovements* specialMovements() {
        return First(&ConfigData::specialMovements);
    }
    static const ConfigLoader::VIP* VIPSettings() { return First(&ConfigData::vIP); }
    static const ConfigLoader::Ads* AdSettings() { return First(&ConfigData::ads); }

    // Sections whose rows all count
    static const Rows<ConfigLoader::MachinePresets>& MachinePresets() {
        return All(&ConfigData::machinePresets);
    }
    static const Rows<ConfigLoader::MachinesProgression>& MachineProgression() {
        return All(&ConfigData::machinesProgression);
    }
    static const Rows<ConfigLoader::MachinesReputationProgression>& MachineReputationProgression() {
        return All(&ConfigData::machinesReputationProgression);
    }
    static const Rows<ConfigLoader::PlayerProgression>& PlayerProgression() {
        return All(&ConfigData::playerProgression);
    }
    static const Rows<ConfigLoader::PlayerProgression>& PlayerProgress() { return PlayerProgression(); }
    static const Rows<ConfigLoader::Weapons>& Weapons() { return All(&ConfigData::weapons); }
    static const Rows<ConfigLoader::Arenas>& Arenas() { return All(&ConfigData::arenas); }
    static const Rows<ConfigLoader::ArenaBackgrounds>& ArenaBackgrounds() {
        return All(&ConfigData::arenaBackgrounds);
    }
    static const Rows<ConfigLoader::Rewards>& RawRewards() { return All(&ConfigData::rewards); }
    static const Rows<ConfigLoader::Shards>& RawShards() { return All(&ConfigData::shards); }
    static const Rows<ConfigLoader::Gacha>& RawGacha() { return All(&ConfigData::gacha); }
    static const Rows<ConfigLoader::StorePurchases>& storePurchases() {
        return All(&ConfigData::storePurchases);
    }
    static const Rows<ConfigLoader::StoreItems>& storeItems() { return All(&ConfigData::storeItems); }
    static const Rows<ConfigLoader::StoreTabs>& storeTabs() { return All(&ConfigData::storeTabs); }
    static const Rows<ConfigLoader::Offers>& rawOffers() { return All(&ConfigData::offers); }
    static const Rows<ConfigLoader::CompetitiveLeagues>& competitiveLeagues() {
        return All(&ConfigData::competitiveLeagues);
    }
    static const Rows<ConfigLoader::CompetitiveRooms>& competitiveRooms() {
        return All(&ConfigData::competitiveRooms);
    }
    static const Rows<ConfigLoader::AnalyticsEvents>& AnalyticsEvents() {
        return All(&ConfigData::analyticsEvents);
    }
    /// The first row at most.
    static std::span<const ConfigLoader::CurrencyConversion> currencyConversions();

    // One row, or none. Ids are compared exactly.
    const ConfigLoader::MachinePresets* GetCarSettings(std::string_view name) const;
    /// The id may end in ":" and a level.
    const ConfigLoader::MachinePresets* GetPresetSettings(std::string_view id) const;
    const ConfigLoader::Weapons* GetWeaponConfig(std::string_view name) const;
    const ConfigLoader::CompetitiveRooms* GetCompetitiveRoomByIndex(int index) const;
    const ConfigLoader::VIP* GetVipSettings() const { return VIPSettings(); }
    /// The rank of a car with so much reputation.
    const ConfigLoader::MachinesReputationProgression* GetCarReputationProgressData(int points) const;
    static bool IsLastCampaign(int campaignId) { return campaignId == 0; }

    // Templates that rows name. None, with an error line, for what doesn't exist.
    Car* GetCarTemplate(std::string_view presetId) const;
    CustomArena* GetArenaById(std::string_view arenaId) const;
    const ::ArenaBackgrounds::BackgroundSettings* GetArenaBackgroundById(std::string_view id) const;
    /// White for a background that doesn't exist and for a text that is no colour.
    Color GetBackgroundColor(std::string_view id) const;
    /// A text that the game brings along.
    static std::string LoadResourceFile(const std::string& path);

    /// Becomes the one component, loads the templates that rows name and begins to get the document.
    void Init();
    /// Gets the document, which may take some frames.
    void ReadConfig() { LoadRoutine(); }
    /// None for a text without settings. Failures are passed on, or logged and give none as well.
    static Document ReadConfig(std::string_view json, bool suppressExceptions);
    /// Applies a document; false for none.
    bool UpdateConfig(Document document);
    bool UpdateConfig(std::string_view json) { return UpdateConfig(ReadConfig(json, true)); }
    /// Begins to get the document, and so has none to apply yet.
    bool UpdateConfig();
    static ConfigLoader::VornConfigServerDataLoader& Loader();

    /// For developers who went over to another back end: gets the document and the templates anew.
    void LoadDefaultValues();
    // A document that a developer keeps in the data folder. It gives way to a newer one of the game.
    static std::string CachedConfigPath();
    static std::string GetCachedConfig();
    static void CacheConfig(std::string_view json);
    static void ClearCachedConfig();

    /// Everyone works out anew what follows from the document.
    void OnConfig(const Server::OnConfig& record);

    void OnCreate() override { Init(); }
    void OnEnable() override;

private:
    template <class R>
    static const Rows<R>& All(Rows<R> ConfigData::* section) {
        static const Rows<R> none;
        return Data() ? Data()->*section : none;
    }
    template <class R>
    static const R* First(Rows<R> ConfigData::* section) {
        return All(section).empty() ? nullptr : &All(section).front();
    }

    Routine LoadRoutine();
    void LoadNonConfigSettings();
    void Keep(Document document);

    static inline Ref<Config> _instance;
    Document m_configData;
    Ref<ConfigLoader::VornConfigServerDataLoader> m_dataLoader;
    Ref<CarBodies> carBodies;
    Ref<CustomArenaVariants> arenaVariants;
    Ref<::ArenaBackgrounds> arenaBackgrounds;
};
