/*
 * Fills the testers' panel from the live settings and turns its controls into direct calls on the
 * player, the wallet, the configuration and the scenes. Start sets the controls quietly; from then
 * on the handlers react to them, reading indexes back through the same option lists. Changes that
 * the running game can't simply take over, such as another server, a new profile or a new set of
 * cars, end in ReloadGame, after the new state is in place.
 */
#include "game/debug/menu/DebugMenu.h"

#include "engine/base/Guid.h"
#include "engine/base/Utf8.h"
#include "engine/files/PreferenceStore.h"
#include "engine/objects/AllEnumNames.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "game/arena/modes/GameModeManager.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/configuration/Config.h"
#include "game/core/localization/LocalizationManager.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/debug/menu/ElementHider.h"
#include "game/economy/prizes/PrizeDeal.h"
#include "game/economy/rewards/RewardsManager.h"
#include "game/economy/wallet/CurrencyManager.h"
#include "game/garage/cars/CarsManager.h"
#include "game/network/Account.h"
#include "game/network/connection/ServerAccessor.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/store/vip/SubscriptionsController.h"
#include "game/ui/Links.h"
#include "game/ui/popups/PopupsManager.h"
#include "game/ui/screens/ServerMessageManager.h"

static const Known<DebugMenu> known("DebugMenu");
static const Known<FeedbackButtonController> knownButton("FeedbackButtonController");

// Goes with both kinds of ads shown from here, the interstitial and the rewarded one.
static const AdAnalytics debugAd = {"debug", "debug"};

// Turns the index that a dropdown reports into its text. An index outside the list throws, also a
// negative one, which the cast makes huge.
static const std::string& Chosen(const Dropdown& dropdown, int index) {
    return dropdown.options().at(static_cast<size_t>(index));
}

static std::string TimeScaleCaption(float scale) {
    return Format("Timescale: {0:p}", scale);
}

void DebugMenu::Start() {
    // May be null, in which case the label shows 0.0 as the config version.
    const ConfigLoader::Version* version = Config::Data()->Version();
    topRightCornerText->text(
        Format("version: {0}\nbuild: {1}\nenvironment: {2}\nconfig version: {3}.{4}\nprofile name: {5}",
               GAME_VERSION, ApplicationSettings::buildNumber, ApplicationSettings::balancerInfo.shortname,
               version ? version->subVersion : 0, version ? version->patch : 0,
               Label::Escape(Player::passport().name)));
    // The options are the names of the enum's values, which OnChangeEnvironment turns back into a
    // value.
    environmentsDropdown->Fill(AllEnumNames<ServerEnvironment>(), EnumName(ApplicationSettings::server));
    m_languagesDropdown->Fill({"", "de-DE", "en-US", "es-ES", "fr-FR", "it-IT", "pt-BR", "ru-RU"},
                              Player::preferences().debugOverrideForLanguage);
    // Reads the number that OnShowAIRadiusToggle stores, 1 for on.
    displayAIRadius->SetQuietly(PreferenceStore::GetInt("AIRadius") == 1);
    // The prompt takes index 0, so the rewards begin at 1 and OnRewardSelect can ignore 0.
    std::vector<std::string> rewards = {"Select reward"};
    for (const auto& row : Config::RawRewards()) rewards.push_back(row.id);
    rewardsDropdown->Fill(rewards, rewards[0]);
    m_hudTransparencySlider->SetQuietly(ElementHider::GetAlpha());
    m_timeScaleSlider->SetQuietly(Clock::timeScale());
    m_timeScaleTitle->text(TimeScaleCaption(Clock::timeScale()));
    // Setting up the slider's label needs the same text as a change, so the handler is called
    // directly.
    OnRewardSliderChanged();
}

// Switches

void DebugMenu::OnChangeEnvironment(int index) {
    ServerEnvironment environment =
        EnumNamed<ServerEnvironment>(Chosen(*environmentsDropdown, index)).value();
    // Choosing the current server again must not cost a reload.
    if (environment == ApplicationSettings::server) return;
    // Saved while the old server is still set, so that the progress goes to that server's file.
    Player::Save();
    // Nothing may wait or save from here to the loading: it would write this player over the other one's
    // file.
    ApplicationSettings::SetServer(environment);
    // The defaults come before the player, so that the player is loaded against the new server's
    // configuration and not the old one's.
    Config::Instance()->LoadDefaultValues();
    Player::Instance()->Load();
    EventManager::Raise(RestartSession());
    ReloadGame();
}

void DebugMenu::OnChangeLanguage(int index) {
    std::string key = Chosen(*m_languagesDropdown, index);
    if (key == Player::preferences().debugOverrideForLanguage) return;
    // Switched first and remembered afterwards: if the switch throws, the preference keeps the old
    // language.
    LocalizationManager::instance().ChangeLocalization(key);
    Player::preferences().debugOverrideForLanguage = key;
    Player::Save();
}

void DebugMenu::OnShowAIRadiusToggle(bool value) {
    PreferenceStore::SetInt("AIRadius", value);
    PreferenceStore::Flush();
}

void DebugMenu::OnHudTransparencySliderChanged() {
    ElementHider::SetAlpha(m_hudTransparencySlider->value());
}

void DebugMenu::OnTimeScaleSliderChanged() {
    SetTimeScale(m_timeScaleSlider->value());
}

// The one way to change the speed, for the slider and the reset button alike, so that slider,
// clock and caption agree. The slider is set quietly, or it would report the change and lead back
// here.
void DebugMenu::SetTimeScale(float value) {
    m_timeScaleSlider->SetQuietly(value);
    Clock::timeScale(value);
    m_timeScaleTitle->text(TimeScaleCaption(value));
}

// Gifts

void DebugMenu::OnRewardSliderChanged() {
    m_rewardsSliderCount->text(Format("{0}", m_rewardsSlider->value()));
}

/// Each owned machine in turn takes as much as it can.
static void SpreadReputation(int reputation) {
    // Walks over a copy of the list, so the loop doesn't depend on what AddReputation does to the
    // original.
    for (const std::string& car : std::vector(Player::progress().playerUnlockedCars)) {
        if (reputation < 1) return;
        if (CarsManager::IsMaxReputation(car)) continue;
        int before = CarsManager::GetCarReputation(car);
        CarsManager::AddReputation(car, reputation, true);
        // Subtracts what the machine really took. With 100 to give, one that rises from 70 to 90
        // takes 20 and leaves 80 for the next. What is left after the last machine is dropped.
        reputation -= CarsManager::GetCarReputation(car) - before;
    }
}

// Grants the chosen reward as often as the slider says, with its reputation spread over the owned
// machines instead of paid out with the rest.
void DebugMenu::OnRewardSelect(int index) {
    if (index == 0) return;
    std::string id = Chosen(*rewardsDropdown, index);
    // A value of 3 gives three passes, and so does 2.5, as pass 2 is still below it; 0 gives none.
    for (float pass = 0; pass < m_rewardsSlider->value(); ++pass) {
        auto reward = RewardsManager::GetReward(id);
        if (!reward) continue;
        int reputation = reward->GetCurrency(Currency::Xp);
        // Taken out before the reward is applied, or the reputation would be given twice.
        reward->SetCurrency(Currency::Xp, 0);
        RewardsManager::ApplyReward(*reward, "cheat");
        SpreadReputation(reputation);
    }
    // Back to the prompt, so that the same reward can be picked again as a change.
    rewardsDropdown->SetQuietly(0);
    // Asked for once more just to look at its kind, and not applied. Shards or cars make the main
    // menu open anew.
    auto sample = RewardsManager::GetReward(id);
    if (sample && (!sample->shards().empty() || !sample->cars().empty()))
        ScenesManager::OpenMainMenu(nullptr, nullptr, true);
}

void DebugMenu::UnlockCars() {
    // Replaces the list rather than adding to it: a car outside the preset is no longer unlocked.
    Player::progress().playerUnlockedCars = Config::Settings()->presetCarIds;
    Player::Save();
    ReloadGame();
}

void DebugMenu::IncreasePowerRoad() {
    GameModeManager::Instance()->OnCampaignWon();
}

void DebugMenu::OnAddVipStatus() {
    SubscriptionsController::AddTime(Subscription::VipStatus, 5 * 60);
}

void DebugMenu::OnAddKeys() {
    CurrencyManager::TryAddRegularKeys(98, "debug");
}

void DebugMenu::OnAddVictories() {
    // Counted before the event is raised, so that its listeners find the new number.
    ++Player::progress().m_fightsWonSinceLastCollect;
    EventManager::Raise(DebugVictoriesAdded());
    Player::Save();
}

// Things to look at

void DebugMenu::ShowRateMe() {
    // Forget lets the popup run on its own, as nothing here waits for its end.
    PopupsManager::Show(*m_rateMePopup).Forget();
}

void DebugMenu::ShowFeedback() {
    PopupsManager::Show(*m_feedbackPopup).Forget();
}

void FeedbackButtonController::OnButtonPressed() {
    Links::OpenInGame(ApplicationSettings::feedbackUrl);
}

void DebugMenu::ShowServerMessage() {
    // Without a manager among the objects, the button does nothing.
    if (auto* messages = Find<ServerMessageManager>())
        messages->AddPopup("Title", "Description", "Ok", "", "", "", true);
}

// Opens the player's page in the browser, addressed by the current balancer and the account's id
// written as a Guid. Without an id there is no page to open.
void DebugMenu::ShowAdminPanel() {
    auto userId = Account::UserIdBytes();
    if (!userId) return;
    const ServerInfo& balancer = ApplicationSettings::balancerInfo;
    Links::OpenInBrowser(Format("http://{0}/{1}/player/?uuid={2}", balancer.host,
                                Utf8::AsciiLower(balancer.shortname), Guid::FromMixed(*userId).Text()));
}

void DebugMenu::OnLoadInterstitial() {
    AdsManager::LoadInterstital();
}

void DebugMenu::OnShowInterstitial() {
    AdsManager::ShowInterstitial(nullptr, debugAd);
}

void DebugMenu::OnRewardedVideo() {
    AdsManager::ShowRewardedVideo(nullptr, debugAd);
}

void DebugMenu::OnBalanceFights() {
    // Set before the scene opens, so that the fight starts in this mode.
    GameModeManager::Instance()->GameMode(GameMode::BalanceTest);
    ScenesManager::OpenGame();
}

// Beginning anew

void DebugMenu::ResetProfile() {
    Player::ResetProfile();
    ReloadGame();
}

void DebugMenu::ResetTutorial() {
    // Goes through the names of the enum itself, so a newly added stage is reset too and each name
    // is sure to have a value.
    for (const std::string& name : AllEnumNames<TutorialStage>())
        Player::progress().setTutorialState(*EnumNamed<TutorialStage>(name), 0);
}

void DebugMenu::UpdateConfig() {
    ClientMessages::GetConfig();
}

// The shared last step of the handlers that replace the player's state; the scenes start again
// from the initial one.
void DebugMenu::ReloadGame() {
    ScenesManager::ReloadToInit();
}
