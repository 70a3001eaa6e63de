#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "game/arena/ArenaBackgrounds.h"
#include "game/configuration/document/ConfigData.h"

class Car;
class CarBodies;
class CustomArena;
class CustomArenaVariants;
class VornConfigServerDataLoader;
namespace Server {
struct OnConfig;
}

/// The balance data of the whole game: `Config::Settings()->gravity`,
/// `Config::Instance()->GetWeaponConfig(id)`. It loads itself; until `loaded`, and without a component, there
/// are no rows. Rows stay valid to the end of the run, also when a newer document has taken their place.
class Config : public Component {
public:
    using ConfigData = ConfigLoader::ConfigData;
    template <class R>
    using Rows = std::vector<R>;

    bool loaded = false;

    static Config* Instance() { return _instance; }
    static const ConfigData* Data();

    // Sections of which one row counts
    static const ConfigLoader::Settings* Settings();
    static const ConfigLoader::Coppa* coppa();
    static const ConfigLoader::AI* AI();
    static const ConfigLoader::SpecialMovements* specialMovements();
    static const ConfigLoader::VIP* VIPSettings();
    static const ConfigLoader::Ads* AdSettings();

    // Sections whose rows all count
    static const Rows<ConfigLoader::MachinePresets>& MachinePresets();
    static const Rows<ConfigLoader::MachinesProgression>& MachineProgression();
    static const Rows<ConfigLoader::MachinesReputationProgression>& MachineReputationProgression();
    static const Rows<ConfigLoader::PlayerProgression>& PlayerProgression();
    static const Rows<ConfigLoader::PlayerProgression>& PlayerProgress() { return PlayerProgression(); }
    static const Rows<ConfigLoader::Weapons>& Weapons();
    static const Rows<ConfigLoader::Arenas>& Arenas();
    static const Rows<ConfigLoader::ArenaBackgrounds>& ArenaBackgrounds();
    static const Rows<ConfigLoader::Rewards>& RawRewards();
    static const Rows<ConfigLoader::Shards>& RawShards();
    static const Rows<ConfigLoader::Gacha>& RawGacha();
    static const Rows<ConfigLoader::StorePurchases>& storePurchases();
    static const Rows<ConfigLoader::StoreItems>& storeItems();
    static const Rows<ConfigLoader::StoreTabs>& storeTabs();
    static const Rows<ConfigLoader::Offers>& rawOffers();
    static const Rows<ConfigLoader::CompetitiveLeagues>& competitiveLeagues();
    static const Rows<ConfigLoader::CompetitiveRooms>& competitiveRooms();
    static const Rows<ConfigLoader::AnalyticsEvents>& AnalyticsEvents();
    /// The first row at most.
    static std::span<const ConfigLoader::CurrencyConversion> currencyConversions();

    // One row, or none. Ids are compared exactly.
    const ConfigLoader::MachinePresets* GetCarSettings(std::string_view name) const;
    /// The id may end in ":" and a level.
    const ConfigLoader::MachinePresets* GetPresetSettings(std::string_view id) const;
    const ConfigLoader::Weapons* GetWeaponConfig(std::string_view name) const;
    const ConfigLoader::CompetitiveRooms* GetCompetitiveRoomByIndex(int index) const;
    const ConfigLoader::VIP* GetVipSettings() const { return VIPSettings(); }
    /// The rank of so much reputation.
    const ConfigLoader::MachinesReputationProgression* GetCarReputationProgressData(int points) const;
    static bool IsLastCampaign(int campaignId) { return campaignId == 0; }

    // Templates that rows name. None, with an error line, for what doesn't exist.
    Car* GetCarTemplate(std::string_view presetId) const;
    CustomArena* GetArenaById(std::string_view arenaId) const;
    const ::ArenaBackgrounds::BackgroundSettings* GetArenaBackgroundById(std::string_view id) const;
    /// White for a background that doesn't exist and for a text that is no colour.
    Color GetBackgroundColor(std::string_view id) const;

    // Loading. The document arrives some frames later.
    void ReadConfig();
    /// None for an empty text and for one without settings. Failures are logged or passed on.
    std::shared_ptr<const ConfigData> ReadConfig(std::string_view json, bool suppressExceptions) const;
    bool UpdateConfig(std::shared_ptr<const ConfigData> document);
    bool UpdateConfig(std::string_view json);
    void UpdateConfig();
    void OnConfig(const Server::OnConfig& record);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static inline Ref<Config> _instance;
    std::shared_ptr<const ConfigData> m_configData;
    Ref<VornConfigServerDataLoader> m_dataLoader;
    Ref<CarBodies> carBodies;
    Ref<CustomArenaVariants> arenaVariants;
    Ref<::ArenaBackgrounds> arenaBackgrounds;
};
