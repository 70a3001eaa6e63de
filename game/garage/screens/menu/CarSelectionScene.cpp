#include "game/garage/screens/menu/CarSelectionScene.h"

#include "engine/objects/Known.h"
#include "game/arena/modes/CompetitiveLeaguesGameMode.h"
#include "game/configuration/Config.h"
#include "game/core/AndroidPerformanceTunerManager.h"
#include "game/core/audio/AudioController.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/player/Player.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<CarSelectionScene> known("CarSelectionScene");

namespace {

void Annotate(context where) {
    if (auto* tuner = AndroidPerformanceTunerManager::Instance())
        tuner->AddAnnotation(k::Scenes::MAIN_SCENE, false, where);
}

}  // namespace

void CarSelectionScene::OnFirstRun() {
    Annotate(context::MainMenu);
    Player::progress().lastPlayedGameMode = GameMode::CompetitiveLeague;
    if (auto* manager = GameModeManager::Instance()) manager->GameMode(GameMode::CompetitiveLeague);
    AudioController::Stop(AudioSources::GameScene);
    AudioController::Play(AudioIds::MainMusic, AudioSources::MainMenu, -1, -1,
                          AudioController::PlayType::LOOP);
    _carScroll->Init({});
}

void CarSelectionScene::OnPlayPressed() {
    // A machine that the player doesn't own can be looked at; the fight is for the one chosen before.
    const std::string& carId = _carScroll->GetSelectedCarId();
    if (Player::progress().PlayerHasUnlockedCar(carId)) {
        Player::progress().campaignSelectedCar = carId;
        Player::Save();
    }
    if (Config::Settings()->hideRooms)
        InstantPlay();
    else
        ScenesManager::OpenCompetitiveLeagues();
}

void CarSelectionScene::OnSettingsPressed() {
    PopupsManager::Show(*m_settingsPopup).Forget();
}

void CarSelectionScene::InstantPlay() {
    if (m_tutorialScreen->active()) return;
    Annotate(context::Tutorial);
    Player::progress().selectedRoomId = CompetitiveLeaguesGameMode::ChooseAvailableRoom();
    Player::Save();
    m_tutorialScreen->active(true);
}

void CarSelectionScene::OpenGame() {
    ScenesManager::OpenGame();
}
