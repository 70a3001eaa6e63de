#include "game/configuration/loading/VornConfigServerDataLoader.h"

#include "engine/base/Format.h"
#include "engine/device/DeviceFacts.h"
#include "engine/files/PreferenceStore.h"
#include "game/configuration/GameConfigDebug.h"
#include "game/configuration/loading/PlayableDocument.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<VornConfigServerDataLoader> known("VornConfigServerDataLoader");

namespace {

const std::string CACHED_CLIENT_ID_KEY = "VORN_CACHED_CLIENT_ID";
const std::string CACHED_DATA_VERSION_KEY = "VORN_CACHED_DATA_VERSION";
const std::string CACHED_GAME_CONFIG_KEY = "VORN_CACHED_GAME_CONFIG ";  // ends with a blank

/// The start of the game waits for the document no longer than so many seconds.
constexpr double downloadLimit = 15;

/// "" for an answer that is no short line, such as the page of a hotel's network.
std::string ClientIdIn(std::string answer) {
    constexpr size_t longest = 128;
    answer.erase(answer.find_last_not_of("\r\n") + 1);
    bool isLine = std::ranges::none_of(answer, [](unsigned char letter) { return letter < ' '; });
    return isLine && answer.size() <= longest ? answer : "";
}

Task<HttpsReply> Send(HttpsRequest request) {
    GameConfigDebug::Log("SendRequest :: url: " + request.address);
    return Https::Send(std::move(request));
}

std::string FaultOf(const HttpsReply& reply) {
    return (reply.isNetworkError() ? "NetworkError: " : "HttpError: ") + reply.error;
}

void ReportLogin(const HttpsReply& reply) {
    GameConfigDebug::LogError(Format("Login Error: {0} :: {1}", reply.status, FaultOf(reply)));
}

}  // namespace

Task<VornConfigServerDataLoader::Document> VornConfigServerDataLoader::LoadAsync() {
    Document document = co_await LoadFromService();
    if (!document) document = LoadCachedData();
    if (!document) OnConfigDataLoadError();
    co_return document;
}

Task<VornConfigServerDataLoader::Document> VornConfigServerDataLoader::LoadFromService() {
    const std::string url = GetServerUrl(m_configServerSettings->selectedServerType);
    if (url.empty()) co_return nullptr;

    const std::string clientId = co_await GetClientId(url);
    if (clientId.empty()) co_return nullptr;
    const std::string dataVersion = co_await GetDataVersion(url);
    if (dataVersion.empty()) co_return nullptr;

    if (dataVersion == PreferenceStore::GetText(CACHED_DATA_VERSION_KEY)) {
        if (!PreferenceStore::Has(CACHED_GAME_CONFIG_KEY)) co_return LoadDefaultData();
        Document kept = LoadKeptData();
        if (kept) co_return kept;
    }

    GameConfigDebug::Log("DownloadConfig");
    HttpsRequest request =
        HttpsRequest::Get(url + UrlOfConfig(dataVersion) + "&coordinate.clientId=" + Https::Encode(clientId));
    request.totalLimit = downloadLimit;
    HttpsReply reply = co_await Send(request);
    if (!reply.isRight()) {
        GameConfigDebug::LogError(
            Format("Couldn't load game config from server: erroCorde = {0} :: {1} :: url: {2}", reply.status,
                   FaultOf(reply), request.address));
        co_return nullptr;
    }
    Document document = Parse(reply.body);
    if (!document) co_return nullptr;
    PreferenceStore::SetText(CACHED_GAME_CONFIG_KEY, reply.body);
    PreferenceStore::SetText(CACHED_DATA_VERSION_KEY, dataVersion);
    PreferenceStore::Flush();
    GameConfigDebug::Log("Returning Vonr server config");
    co_return document;
}

Task<std::string> VornConfigServerDataLoader::GetClientId(std::string url) {
    std::string clientId = ClientIdIn(PreferenceStore::GetText(CACHED_CLIENT_ID_KEY));
    if (clientId.empty()) {
        GameConfigDebug::Log("CreateClientId");
        HttpsRequest request =
            HttpsRequest::Form(url + "/clientId", {{"appId", m_configServerSettings->selectedServerAppId}});
        request.totalLimit = m_configServerSettings->requestTimeout;
        HttpsReply reply = co_await Send(request);
        if (!reply.isRight()) {
            ReportLogin(reply);
            co_return "";
        }
        clientId = ClientIdIn(reply.body);
        if (clientId.empty()) {
            GameConfigDebug::LogError(Format("Login Error: {0} :: the answer is no client id", reply.status));
            co_return "";
        }
        PreferenceStore::SetText(CACHED_CLIENT_ID_KEY, clientId);
    }
    GameConfigDebug::Log("Client id: " + clientId);
    co_return clientId;
}

Task<std::string> VornConfigServerDataLoader::GetDataVersion(std::string url) {
    GameConfigDebug::Log("DownloadConfigVersion");
    HttpsRequest request = HttpsRequest::Get(url + UrlOfConfig("0.0.0"));
    request.totalLimit = m_configServerSettings->requestTimeout;
    HttpsReply reply = co_await Send(request);
    if (reply.isRight()) co_return reply.body;
    ReportLogin(reply);
    co_return "";
}

VornConfigServerDataLoader::Document VornConfigServerDataLoader::LoadCachedData() {
    Document kept = LoadKeptData();
    return kept ? kept : LoadDefaultData();
}

VornConfigServerDataLoader::Document VornConfigServerDataLoader::LoadKeptData() {
    if (!PreferenceStore::Has(CACHED_GAME_CONFIG_KEY)) return nullptr;
    GameConfigDebug::Log("Returning Cached config");
    Document document = Parse(PreferenceStore::GetText(CACHED_GAME_CONFIG_KEY));
    if (!document) ClearConfigCache();
    return document;
}

VornConfigServerDataLoader::Document VornConfigServerDataLoader::LoadDefaultData() {
    const std::string path = m_fileSettings->pathOfConfig();
    Ref<TextAsset> text = Load<TextAsset>(path);
    if (!text) {
        GameConfigDebug::LogError("Couldn't find '" + path + "' file on a Resource folder");
        return nullptr;
    }
    GameConfigDebug::Log("Returning Default config");
    Document document = Parse(text->text);
    Content::LetGo(text);
    return document;
}

void VornConfigServerDataLoader::ClearConfigCache() {
    PreferenceStore::Delete(CACHED_GAME_CONFIG_KEY);
    PreferenceStore::Delete(CACHED_DATA_VERSION_KEY);
    PreferenceStore::Flush();
}

void VornConfigServerDataLoader::ClearUserCache() {
    PreferenceStore::Delete(CACHED_CLIENT_ID_KEY);
}

std::string VornConfigServerDataLoader::GetServerUrl(VornConfigServerSettings::EServerType type) const {
    const std::string& address = type == VornConfigServerSettings::EServerType::PRODUCTION
                                     ? m_configServerSettings->productionAddress
                                     : m_configServerSettings->demonstrationAddress;
    return address.empty() ? "" : address + "/configuration-feeder";
}

bool VornConfigServerDataLoader::IsValid(std::vector<std::string>& errors) const {
    const size_t before = errors.size();
    std::vector<std::string> details;
    if (!m_configServerSettings || !m_configServerSettings->IsValid(details))
        errors.emplace_back("Invalid Config Server Settings");
    if (!m_fileSettings || !m_fileSettings->IsValid(details)) errors.emplace_back("Invalid File settings");
    return errors.size() == before;
}

std::string VornConfigServerDataLoader::UrlOfConfig(const std::string& dataVersion) const {
    return "/config?coordinate.appId=" + Https::Encode(m_configServerSettings->selectedServerAppId) +
           "&protocolVersion=2.0&coordinate.appVersion=" + Https::Encode(DeviceFacts::Own().version) +
           "&coordinate.dataVersion=" + Https::Encode(dataVersion);
}

VornConfigServerDataLoader::Document VornConfigServerDataLoader::Parse(const std::string& text) {
    try {
        Document document = ConfigData::Parse(text);
        // An error page may be a document as well, but an empty one.
        if (!document->Settings()) throw ContentError("the document has no settings");
        std::string lack = PlayableDocument::isDemanded ? PlayableDocument::Lack(*document) : "";
        if (!lack.empty()) throw ContentError("nobody could fight with this document: it lacks " + lack);
        m_tracker->SetCurrentConfig(document->variant);
        return document;
    } catch (const std::exception& problem) {
        GameConfigDebug::LogException(problem);
        return nullptr;
    }
}

}  // namespace VModules::GameConfiguration::ConfigLoader
