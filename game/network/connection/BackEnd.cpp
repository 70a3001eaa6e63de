/*
 * Holds whether the run is online and which back end at home it may use. Reach starts that back
 * end where the environment has no host and writes its address into balancerInfo; the closing
 * frame work keeps driven frames in step with the network.
 */
#include "game/network/connection/BackEnd.h"

#include "engine/base/Log.h"
#include "engine/network/Https.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"
#include "game/configuration/ApplicationSettings.h"
#include "game/network/connection/ServerAccessor.h"

namespace {

bool isWanted = false;
std::shared_ptr<HomeBackEnd> atHome;

bool HasHost() {
    return !Balancer::GetBalancerInfo(ApplicationSettings::server).host.empty();
}

void EndFrame() {
    if (!isWanted) return;
    if (atHome) atHome->EndFrame();
    if (!Clock::isDriven()) return;
    if (BackEnd::home() && !Https::AwaitLocal(BackEnd::patience))
        Log::In("network").Error("the local back end's web service doesn't answer: the frame goes on");
    if (ServerAccessor::Instance()) ServerAccessor::Instance()->AwaitWire();
}

const FrameWork wire(Stage::Closing, EndFrame, 100);

}  // namespace

void BackEnd::GoOnline(std::shared_ptr<HomeBackEnd> home) {
    isWanted = true;
    atHome = std::move(home);
}

void BackEnd::GoOffline() {
    isWanted = false;
    atHome = nullptr;
    // Reach may have written the home address here, so the environment's own entry is restored.
    ApplicationSettings::balancerInfo = Balancer::GetBalancerInfo(ApplicationSettings::server);
}

bool BackEnd::isOnline() {
    return isWanted;
}

std::shared_ptr<HomeBackEnd> BackEnd::home() {
    return HasHost() ? nullptr : atHome;
}

Task<bool> BackEnd::Reach() {
    if (!isWanted || !home()) co_return isWanted;
    Task<ServerInfo> start = home()->Start();
    ServerInfo started = co_await start;
    // The run may have gone offline or changed to an environment with a host during the wait; the
    // address is then dropped.
    if (!home()) co_return isWanted;
    // An assignment: a back end that can't run takes the whole run offline.
    if (started.host.empty()) co_return isWanted = false;
    // The short name stays, since it picks the save file.
    ApplicationSettings::balancerInfo.host = started.host;
    ApplicationSettings::balancerInfo.port = started.port;
    co_return true;
}
