/*
 * Puts up to four questions to the player, one after another, and then opens the first scene.
 * Begin waits until the game has started and either runs the questions or, when sceneInstead names
 * a scene, skips them. Both ways end by setting m_allInputSet, which OnFrame looks at, so the
 * scene is opened from a frame and never from inside a question. Each question checks for itself
 * whether it is needed and gives true only if it asked, which makes ShowPopups save the player.
 */
#include "game/start/Login.h"

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/files/PreferenceStore.h"
#include "engine/objects/Known.h"
#include "engine/time/Clock.h"
#include "game/configuration/Config.h"
#include "game/core/scenes/ScenesManager.h"
#include "game/network/requests/ClientMessages.h"
#include "game/player/Player.h"
#include "game/services/ads/AdsManager.h"
#include "game/services/analytics/AnalyticsController.h"
#include "game/services/consent/UserConsentModule.h"
#include "game/start/ApplicationLoad.h"
#include "game/ui/popups/PopupsManager.h"

static const Known<Login> known("Login");

std::string Login::sceneInstead;

namespace {

// An entry of more with the key "type" would replace the type given here.
void LogPopup(const char* event, const char* type, const ValueMap& more = {}) {
    ValueMap parameters = {{"type", type}};
    for (auto& [key, value] : more) parameters[key] = value;
    AnalyticsController::LogEvent(AnalyticsFlag::ServerEvent, event, parameters);
}

}  // namespace

// What is still unknown

bool Login::NameIsValid(std::string_view name) {
    // The name field's counter uses the same measure, UTF-16 units, so both agree. A letter
    // outside the basic plane counts as two: two of them make 4 and pass.
    size_t length = Utf8::Utf16Length(name);
    return length >= 3 && length <= 12;
}

bool Login::needToAskName() {
    return !NameIsValid(Player::passport().name);
}

// Without a coppa row in the configuration nobody is asked, and either a range or an age is answer
// enough.
bool Login::needToAskAge() {
    const auto* gate = Config::coppa();
    return gate && gate->needToShowCoppa && Player::passport().ageRange.empty() &&
           Player::passport().age == 0;
}

// Read from the preferences, while the other three look at the player's own data.
bool Login::needToShowTos() {
    return PreferenceStore::GetInt("tos_shown") == 0;
}

bool Login::needToAskAdsConsent() {
    return !Player::ads().consentPopupShown && Config::AdSettings() && Config::AdSettings()->showConsent;
}

// The questions

Routine Login::Begin() {
    co_await Until(ApplicationLoad::isGameStarted);
    // The questions are not awaited here, so the ads are set up without waiting for the answers.
    if (sceneInstead.empty())
        ShowPopups();
    else
        m_allInputSet = true;
    AdsManager::Setup();
}

Routine Login::ShowPopups() {
    co_await EndOfFrame();
    // The try stands inside the loop, so a failing question ends only itself and the next one
    // still comes. The terms must precede the consent to ads: AskTerms may set consentGiven, and
    // AskAdsConsent then overwrites it with the real answer.
    for (auto ask : {&Login::AskAge, &Login::AskTerms, &Login::AskAdsConsent, &Login::AskName}) {
        // Whatever fails is asked again at the next start and keeps nobody from playing.
        try {
            if (!co_await (this->*ask)()) continue;
            // At once, since a player who quits now is not asked this one again.
            Player::Save(true);
            // The next question would blur the leaving one into its background.
            co_await Until([] { return !Find<AUserConsentPopup>(); });
        } catch (const std::exception& problem) {
            Log::Error("a question to a new player failed: {0}", problem.what());
        }
    }
    // From now on OnFrame may go on; it hides the animation again before it opens the scene.
    m_allInputSet = true;
    ShowLoadingAnimation();
}

Task<bool> Login::AskAge() {
    if (!needToAskAge()) co_return false;
    if (!m_agePopup) throw std::logic_error("there is nothing to ask for the age with");
    LogPopup("POPUP_POPUP_SHOWN", "coppa_age");
    auto answer = co_await PopupsManager::Show(*m_agePopup);
    // An answer that was not inited leaves the range empty, so needToAskAge stays true.
    if (answer.inited) Player::passport().ageRange = answer.playerAgeRange;
    LogPopup("POPUP_POPUP_PRESSED", "coppa_age",
             {{"coppa_age", answer.inited ? answer.playerAgeRange : "error"}});
    co_return true;
}

Task<bool> Login::AskTerms() {
    if (!needToShowTos()) co_return false;
    co_await UserConsentModule::legalTerms.ShowPopupAsync();
    // The terms may be asked for anew, and an answer on ads holds.
    if (!Player::ads().consentPopupShown) Player::ads().consentGiven = true;
    Player::Save();  // the system may ask, too
    co_await UserConsentModule::advertisingIdentifier.RequestTrackingAuthorizationAsync();
    // On iOS the identifier can be read only once tracking is allowed, so the request has to come
    // first.
    Player::passport().idfa = co_await UserConsentModule::advertisingIdentifier.GetAsync();
    Log::In("ads").Info("IDFA: {0}", Player::passport().idfa);
    co_return true;
}

Task<bool> Login::AskAdsConsent() {
    if (!needToAskAdsConsent()) co_return false;
    co_await UserConsentModule::personalizedAds.ShowPopupAsync();
    Player::ads().consentGiven = UserConsentModule::personalizedAds.consent();
    // Set after a refusal, too. It also keeps AskTerms from changing consentGiven later.
    Player::ads().consentPopupShown = true;
    co_return true;
}

Task<bool> Login::AskName() {
    if (!needToAskName()) co_return false;
    if (!m_namePopup) throw std::logic_error("there is nothing to ask for the name with");
    LogPopup("POPUP_POPUP_SHOWN", "name");
    std::string name = (co_await PopupsManager::Show(*m_namePopup)).playerName;
    // An invalid name is neither kept nor sent, so needToAskName stays true.
    if (NameIsValid(name)) {
        Player::passport().name = name;
        ClientMessages::SetName(name);
    }
    LogPopup("POPUP_POPUP_PRESSED", "name");
    co_return true;
}

// The way on

void Login::ShowLoadingAnimation() {
    // Gives back a token that is still held, so a second call doesn't lose it.
    HideLoadingAnimation();
    m_loadingToken = LoadingManager::ShowLoading(false);
}

void Login::HideLoadingAnimation() {
    if (m_loadingToken) m_loadingToken->Release();
    m_loadingToken.reset();
}

void Login::OnFrame() {
    if (!m_allInputSet || m_finished) return;
    // Set before opening, so that later frames don't open the scene again.
    m_finished = true;
    HideLoadingAnimation();
    // Copies the reference to the cover instead of capturing this, so the callback doesn't need
    // this component to be alive.
    auto removeCover = [cover = m_cover] { Destroy(cover.get()); };
    if (sceneInstead.empty())
        ScenesManager::OpenMainMenu(removeCover);
    else
        ScenesManager::Open(sceneInstead, removeCover, nullptr, false);
}
