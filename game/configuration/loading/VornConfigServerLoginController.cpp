/*
 * Logs in to the configuration service in two steps: get a client id, from the device or else from
 * the service, then ask for the current data version. Only when both succeed is onLogin called
 * with them. A failure of either goes through Accept, which calls the error callback once, and the
 * login ends there.
 */
#include "game/configuration/loading/VornConfigServerLoginController.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/files/PreferenceStore.h"
#include "game/configuration/GameConfigDebug.h"
#include "game/configuration/loading/WebRequestRunner.h"

namespace VModules::GameConfiguration::ConfigLoader {

namespace {

const std::string CACHED_CLIENT_ID_KEY = "VORN_CACHED_CLIENT_ID";

/// "" for an answer that is no short line, such as the page of a hotel's network.
std::string ClientIdIn(std::string answer) {
    constexpr size_t longest = 128;
    // Cuts line ends off the tail: "abc\r\n" becomes "abc". For a text of nothing but line ends
    // the search gives npos, which plus 1 is 0, so all of it is erased.
    answer.erase(answer.find_last_not_of("\r\n") + 1);
    // Letters are compared as unsigned, since bytes above 127 could otherwise be negative and pass
    // for control characters.
    bool isLine = std::ranges::none_of(answer, [](unsigned char letter) { return letter < ' '; });
    return isLine && answer.size() <= longest ? answer : "";
}

}  // namespace

Task<> VornConfigServerLoginController::Initialize(Ref<VornConfigServerSettings> settings, Login onLogin,
                                                   LoginError onLoginError) {
    m_settings = settings;
    // Must be set before the first request, because Accept calls it on failure.
    OnLoginError = std::move(onLoginError);
    if (!co_await GetClientId()) co_return;
    if (co_await DownloadConfigVersion()) onLogin(clientId, dataVersion);
}

// The next login asks for a new id; the kept document is not touched.
void VornConfigServerLoginController::ClearUserCache() {
    PreferenceStore::Delete(CACHED_CLIENT_ID_KEY);
}

Task<bool> VornConfigServerLoginController::GetClientId() {
    // The stored id passes the same test as a fresh one, so an unusable one is asked for anew.
    clientId = ClientIdIn(PreferenceStore::GetText(CACHED_CLIENT_ID_KEY));
    if (clientId.empty()) {
        GameConfigDebug::Log("CreateClientId");
        HttpsReply reply = co_await Ask(HttpsRequest::Form(m_settings->url() + "/clientId",
                                                           {{"appId", m_settings->selectedServerAppId}}));
        clientId = ClientIdIn(reply.body);
        if (!Accept(reply, clientId, "client id")) co_return false;
        // Stored only once accepted, so a failed request leaves no id behind.
        PreferenceStore::SetText(CACHED_CLIENT_ID_KEY, clientId);
    }
    GameConfigDebug::Log("Client id: " + clientId);
    co_return true;
}

Task<bool> VornConfigServerLoginController::DownloadConfigVersion() {
    GameConfigDebug::Log("DownloadConfigVersion");
    HttpsReply reply = co_await Ask(HttpsRequest::Get(m_settings->UrlOfConfig("0.0.0")));
    // Taken as it came, without trimming; the loader compares this text with the version it kept.
    dataVersion = reply.body;
    co_return Accept(reply, dataVersion, "data version");
}

Task<HttpsReply> VornConfigServerLoginController::Ask(HttpsRequest request) {
    request.totalLimit = m_settings->requestTimeout;
    return WebRequestRunner::StartWebRequest(std::move(request));
}

// A successful reply with an empty answer fails as well. That is how a page of several lines,
// which ClientIdIn turned into "", is reported as no client id.
bool VornConfigServerLoginController::Accept(const HttpsReply& reply, const std::string& answer,
                                             std::string_view wanted) const {
    if (reply.isRight() && !answer.empty()) return true;
    OnLoginError(reply.status,
                 reply.isRight() ? Format("the answer is no {0}", wanted) : WebRequestRunner::FaultOf(reply));
    return false;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
