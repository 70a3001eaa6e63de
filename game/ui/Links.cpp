#include "game/ui/Links.h"

#include "engine/device/Browser.h"
#include "engine/outside/PageView.h"

namespace {

/// "host/path"
std::string HostAndPath(const std::string& address) {
    size_t scheme = address.find("://");
    std::string rest = scheme == std::string::npos ? address : address.substr(scheme + 3);
    return rest.substr(0, rest.find_first_of("?#"));
}

}  // namespace

void Links::OpenInGame(const std::string& address) {
    PageView::Own().Open(address);
}

void Links::OpenInBrowser(const std::string& address) {
    if (HostOf(address).ends_with(".example"))
        OpenInGame(address);
    else
        Browser::Open(address);
}

std::string Links::HostOf(const std::string& address) {
    std::string rest = HostAndPath(address);
    return rest.substr(0, rest.find_first_of(":/"));
}

std::string Links::PathOf(const std::string& address) {
    std::string rest = HostAndPath(address);
    size_t slash = rest.find('/');
    return slash == std::string::npos ? "" : rest.substr(slash + 1);
}
