/*
 * Brings the game up in two routines. LoadRoutine begins on creation, creates the config, waits
 * until it has loaded and then creates the services in a fixed order. FinishRoutine begins at the
 * first run, waits for loadRoutineDone, sets the volumes and destroys this component. They share
 * m_starting, which names the step under way for the error message, and the flag by which one
 * waits for the other. The static m_isGameStarted follows the life of a separate object, so it
 * stays valid when this component has gone.
 */
#include "game/start/ApplicationLoad.h"

#include "engine/audio/AudioMixer.h"
#include "engine/device/Application.h"
#include "engine/graphics/ScenePictures.h"
#include "engine/objects/Known.h"
#include "game/configuration/Config.h"
#include "game/configuration/GameSettingsManager.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/localization/Localization.h"
#include "game/core/scenes/SceneLoader.h"
#include "game/core/scenes/ScenesConfig.h"
#include "game/economy/boxes/GachaManager.h"
#include "game/economy/parcels/ParcelManager.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/leagues/CompetitiveLeagueController.h"
#include "game/network/ServerEvents.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ServerAuthorization.h"
#include "game/player/Player.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/analytics/GeolocationHelper.h"
#include "game/services/consent/UserConsentModule.h"
#include "game/services/reminders/LocalNotificationsHelper.h"
#include "game/start/Login.h"
#include "game/start/StandIns.h"
#include "game/store/purchases/StoreController.h"
#include "game/store/vip/SubscriptionsController.h"
#include "game/ui/back/BackButtonController.h"
#include "game/ui/modal/ModalManager.h"

static const Known<ApplicationLoad> known("ApplicationLoad");

template <class T>
void ApplicationLoad::Start(const char* name) {
    // Noted before the creation, so that the catch in LoadRoutine can name the service that threw.
    m_starting = name;
    Create<T>(name);
}

class ApplicationLoad::Started : public Component {
public:
    void OnCreate() override {
        // It has to outlast the scene it was created in, since its destruction clears the flag.
        Scenes::MakePersistent(object());
        m_isGameStarted = true;
    }
    void OnDestroy() override { m_isGameStarted = false; }
};

static const Known<ApplicationLoad::Started> knownStarted("GameStarted");

/// Its largest pictures are read while the services start.
static void PrepareMainMenu() {
    // No name means that the main scene follows. If another one is named, its pictures would be
    // read for nothing.
    if (!Login::sceneInstead.empty() && Login::sceneInstead != k::Scenes::MAIN_SCENE) return;
    // Nobody waits for the result, so the start goes on while the pictures are read.
    ScenePictures::Prepare(k::Scenes::MAIN_SCENE, {"interface", "rewards", "garage*"}).Forget();
}

Routine ApplicationLoad::LoadRoutine() {
    try {
        PrepareMainMenu();
        m_starting = "the stand-ins";
        StandIns::Plug();
        Start<ModalManager>("Modal Manager");
        Start<BackButtonController>("Back Button Controller");
        Start<AndroidPerformanceTunerManager>("Android Performance Tuner");
        Start<Config>("Config");
        // The services need the loaded data: the offers raised in StartServices come straight from
        // it. The instance is tested first, as it may be null.
        co_await Until([] { return Config::Instance() && Config::Instance()->loaded; });
        StartServices();
        // In a second start the object of the first may still live. Another one would clear the
        // flag for both when it is destroyed.
        if (!m_isGameStarted) Start<Started>("Game Started");
        // Reached only if no step threw. FinishRoutine goes on from here.
        loadRoutineDone = true;
    } catch (const std::exception& problem) {
        Application::Abort(Format("The game can't start, since {0} failed: {1}", m_starting, problem.what()));
    }
}

void ApplicationLoad::StartServices() {
    // Asked before the player is created, because afterwards every start would look like a later
    // one.
    bool isFirstStart = !Player::Instance();
    Start<Player>("Player");
    RaiseConfigsEvents(isFirstStart);
    if (isFirstStart) UserConsentModule::Initialize();
    Start<ServerAccessor>("Server Accessor");
    Start<ServerAuthorization>("Server Authorization");
    Start<LocalNotificationsHelper>("Local Notifications");
    Start<GameSettingsManager>("Game Settings");
    Start<StoreController>("Store Controller");
    Start<CarsManager>("Cars Manager");
    Start<RewardsManager>("Reward Manager");
    Start<GachaManager>("Gacha Manager");
    Start<CompetitiveLeagueController>("Competitive League Controller");
    // This service is brought up by its own accessor and not by Start, so its name is noted by
    // hand, as for the steps below that create nothing.
    m_starting = "SubscriptionsController";
    SubscriptionsController::Instance();
    Start<ParcelManager>("Parcel Manager");
    Start<GeolocationHelper>("Geolocation Helper");
    m_starting = "analytics";
    AnalyticsController::Instance().Init();
    m_starting = "sound";
    AudioController::SetAudioIdEnum<AudioIds>();
    m_starting = "the language";
    Localization::SetLanguage();
}

void ApplicationLoad::RaiseConfigsEvents(bool isFirstStart) {
    // With their durations in place of their ends, which only holds until the back end has told the real
    // ones.
    if (isFirstStart) {
        std::vector<Server::Offer> offers;
        for (const auto& row : Config::rawOffers()) offers.push_back({row.id, row.duration});
        EventManager::Raise(Server::OnOffers(std::move(offers)));
    }
    // Raised at every start, while the offers above are raised only at the first.
    EventManager::Raise(Server::OnConfig(nullptr));
}

/// In decibels. A switch that is on is written, too: the mixer outlives a profile that was reset.
static float VolumeOf(bool isOn) {
    // 0 dB leaves the sound as it is, and -80 dB is a ten-thousandth of the amplitude.
    return isOn ? 0 : -80;
}

Routine ApplicationLoad::FinishRoutine() {
    // The pointer is used without a test, so LoadRoutine must have created the config by now.
    if (!Config::Instance()->enabled()) Application::Abort("The game can't start, since Config failed.");
    SceneLoader::instance();  // brings in what the catalogue says that the first scene needs
    // The tuner and the player's preferences used below exist only once that routine has created
    // them.
    co_await Until([this] { return loadRoutineDone; });
    AndroidPerformanceTunerManager::Instance()->AddAnnotation(k::Scenes::INITIAL_SCENE, false,
                                                              context::GameInit);
    if (auto mixer = Load<AudioMixer>("AudioMixer")) {
        mixer->SetFloat("MusicVolume", VolumeOf(Player::preferences()._musicIsOn));
        mixer->SetFloat("SoundVolume", VolumeOf(Player::preferences()._soundIsOn));
    }
    // The services have objects of their own and stay.
    Destroy(this);
}
