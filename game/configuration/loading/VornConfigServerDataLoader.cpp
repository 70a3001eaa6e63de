/*
 * Gets the document through a chain of sources: the configuration service, the copy kept in
 * PreferenceStore, and the file that comes with the game. A login first yields a client id and the
 * current data version; if that version equals the kept one, the kept text is used without a
 * download. Every text goes through JsonDataParser, whichever source it came from. The kept text
 * and its version form a pair, and the choice between cache and download depends on both being
 * written and deleted together.
 */
#include "game/configuration/loading/VornConfigServerDataLoader.h"

#include "engine/base/Format.h"
#include "engine/files/PreferenceStore.h"
#include "game/configuration/GameConfigDebug.h"
#include "game/configuration/loading/JsonDataParser.h"
#include "game/configuration/loading/VornConfigServerLoginController.h"
#include "game/configuration/loading/WebRequestRunner.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<VornConfigServerDataLoader> known("VornConfigServerDataLoader");

namespace {

const std::string CACHED_DATA_VERSION_KEY = "VORN_CACHED_DATA_VERSION";
const std::string CACHED_GAME_CONFIG_KEY = "VORN_CACHED_GAME_CONFIG ";  // ends with a blank

/// The start of the game waits for the document no longer than so many seconds.
constexpr double downloadLimit = 15;

void OnLoginError(int code, const std::string& message) {
    GameConfigDebug::LogError(Format("Login Error: {0} :: {1}", code, message));
}

void OnGameConfigError(int code, const std::string& description) {
    GameConfigDebug::LogError(
        Format("Couldn't load game config from server: erroCorde = {0} :: {1}", code, description));
}

}  // namespace

Task<ADataLoader::Document> VornConfigServerDataLoader::LoadAsync() {
    Document document = co_await LoginToVornServer();
    // Null stands for "try the next source". The event fires only when the bundled file has failed
    // too, and the caller still gets null.
    if (!document) document = TryLoadCachedConfig();
    if (!document) OnConfigDataLoadError();
    co_return document;
}

// From the service

Task<ADataLoader::Document> VornConfigServerDataLoader::LoginToVornServer() {
    if (m_configServerSettings->url().empty()) co_return nullptr;
    // Starts as a finished task with no document, so that a failed login, which never calls
    // onLogin, still leaves something to await.
    auto loading = Task<Document>::Done(nullptr);
    // The callback can't await, so it only starts the load and stores the task. Capturing by
    // reference works because Initialize is awaited here, while the captured locals are alive.
    auto onLogin = [&](auto& clientId, auto& dataVersion) {
        loading = LoadConfigData(clientId, dataVersion);
    };
    VornConfigServerLoginController login;
    co_await login.Initialize(m_configServerSettings, onLogin, OnLoginError);
    co_return co_await loading;
}

// The strings are taken by value, so the coroutine owns them across its suspensions and doesn't
// depend on the login's fields.
Task<ADataLoader::Document> VornConfigServerDataLoader::LoadConfigData(std::string clientId,
                                                                       std::string dataVersion) {
    if (dataVersion == PreferenceStore::GetText(CACHED_DATA_VERSION_KEY)) {
        if (!PreferenceStore::Has(CACHED_GAME_CONFIG_KEY)) co_return TryLoadDefaultConfig();
        // A kept text that can't be used has just been deleted by LoadKeptData, and control goes
        // on to a fresh download.
        if (Document kept = LoadKeptData()) co_return kept;
    }
    co_return co_await LoadConfigFromServer(clientId, dataVersion);
}

Task<ADataLoader::Document> VornConfigServerDataLoader::LoadConfigFromServer(std::string clientId,
                                                                             std::string dataVersion) {
    GameConfigDebug::Log("DownloadConfig");
    HttpsRequest request = HttpsRequest::Get(m_configServerSettings->UrlOfConfig(dataVersion) +
                                             "&coordinate.clientId=" + Https::Encode(clientId));
    request.totalLimit = downloadLimit;
    HttpsReply reply = co_await WebRequestRunner::StartWebRequest(request);
    if (reply.isRight()) co_return OnGameConfig(reply.body, dataVersion);
    OnGameConfigError(reply.status, WebRequestRunner::FaultOf(reply) + " :: url: " + request.address);
    co_return nullptr;
}

ADataLoader::Document VornConfigServerDataLoader::OnGameConfig(const std::string& text,
                                                               const std::string& dataVersion) {
    // Parsed before anything is stored, so a bad answer can't replace a good kept copy.
    Document document = JsonDataParser(m_tracker).ParseAndReport(text);
    if (!document) return nullptr;
    // Stored together with its version: LoadConfigData takes an equal version as proof that this
    // text is current.
    PreferenceStore::SetText(CACHED_GAME_CONFIG_KEY, text);
    PreferenceStore::SetText(CACHED_DATA_VERSION_KEY, dataVersion);
    PreferenceStore::Flush();
    GameConfigDebug::Log("Returning Vonr server config");
    return document;
}

// From the device

ADataLoader::Document VornConfigServerDataLoader::TryLoadCachedConfig() {
    Document kept = LoadKeptData();
    return kept ? kept : TryLoadDefaultConfig();
}

ADataLoader::Document VornConfigServerDataLoader::LoadKeptData() {
    if (!PreferenceStore::Has(CACHED_GAME_CONFIG_KEY)) return nullptr;
    GameConfigDebug::Log("Returning Cached config");
    Document document =
        JsonDataParser(m_tracker).ParseAndReport(PreferenceStore::GetText(CACHED_GAME_CONFIG_KEY));
    // Forgetting the version as well makes the next login download again instead of matching a
    // copy that is of no use.
    if (!document) ClearConfigCache();
    return document;
}

ADataLoader::Document VornConfigServerDataLoader::TryLoadDefaultConfig() {
    auto text = GeneratedFileSettings::Read(m_fileSettings->m_configName);
    if (!text) return nullptr;
    GameConfigDebug::Log("Returning Default config");
    return JsonDataParser(m_tracker).ParseAndReport(*text);
}

// Both keys must go. If the version stayed behind alone, an equal version from the service would
// lead LoadConfigData to the bundled file instead of a download.
void VornConfigServerDataLoader::ClearConfigCache() {
    PreferenceStore::Delete(CACHED_GAME_CONFIG_KEY);
    PreferenceStore::Delete(CACHED_DATA_VERSION_KEY);
    PreferenceStore::Flush();
}

void VornConfigServerDataLoader::ClearUserCache() {
    VornConfigServerLoginController::ClearUserCache();
}

bool VornConfigServerDataLoader::IsValid(std::vector<std::string>& errors) const {
    const size_t before = errors.size();
    std::vector<std::string> details;
    // The null test comes first, so an unset reference is reported as invalid rather than
    // followed.
    if (!m_configServerSettings || !m_configServerSettings->IsValid(details))
        errors.emplace_back("Invalid Config Server Settings");
    if (!m_fileSettings || !m_fileSettings->IsValid(details)) errors.emplace_back("Invalid File settings");
    return errors.size() == before;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
