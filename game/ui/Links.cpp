#include "game/ui/Links.h"

#include "engine/base/Log.h"
#include "engine/device/Browser.h"
#include "engine/device/DeviceFacts.h"
#include "engine/outside/PageView.h"

namespace {

/// "host/path"
std::string HostAndPath(const std::string& address) {
    // Without a scheme the whole text is used, so "host/terms?a=b" still gives "host/terms".
    size_t scheme = address.find("://");
    std::string rest = scheme == std::string::npos ? address : address.substr(scheme + 3);
    return rest.substr(0, rest.find_first_of("?#"));
}

bool MayOpen(const std::string& address) {
    if (address.starts_with("http://") || address.starts_with("https://")) return true;
    Log::In("UI").Warning("\"{0}\" is no web address and stays closed", address);
    return false;
}

}  // namespace

void Links::OpenInGame(const std::string& address) {
    if (MayOpen(address)) PageView::Own().Open(address);
}

void Links::OpenInBrowser(const std::string& address) {
    if (HostOf(address).ends_with(".example"))
        OpenInGame(address);
    else if (MayOpen(address))
        Browser::Open(address);
}

void Links::OpenStorePage() {
    std::string address = "market://details?id=" + DeviceFacts::Own().applicationId;
    if (DeviceFacts::Own().platform == "Android")
        Browser::Open(address);
    else
        PageView::Own().Open(address);
}

std::string Links::HostOf(const std::string& address) {
    std::string rest = HostAndPath(address);
    // A port is cut off too: "host:8080/terms" gives "host".
    return rest.substr(0, rest.find_first_of(":/"));
}

std::string Links::PathOf(const std::string& address) {
    std::string rest = HostAndPath(address);
    size_t slash = rest.find('/');
    return slash == std::string::npos ? "" : rest.substr(slash + 1);
}
