/*
 * Runs the back end as a program: it starts the host on a fixed port, saves the certificate for
 * the game to trust, and waits for SIGINT or SIGTERM. Wrong options end it with 2, a failure with
 * 1.
 */
#include <csignal>
#include <cstdio>
#include <fstream>
#include <nlohmann/json.hpp>
#include <random>

#include "engine/device/Option.h"
#include "standins/backend/Host.h"

namespace {

constexpr int localhostPort = 9000;
const Option data("--data", "DIR", "keeps its database and its certificate there; no game's folder");

nlohmann::ordered_json Content(const std::string& name) {
    const char* given = std::getenv("GAME_CONTENT");
    std::string path = (given ? given : CONTENT_FOLDER) + ("/" + name);
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + " is missing");
    // The last two arguments make errors throw and let the files contain comments.
    return nlohmann::ordered_json::parse(file, nullptr, true, true);
}

void Serve() {
    // Blocked before there are threads, so that only the wait below hears them.
    sigset_t stops;
    sigemptyset(&stops);
    sigaddset(&stops, SIGINT);
    sigaddset(&stops, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &stops, nullptr);
    // A write to a connection that the client has closed then fails with an error and doesn't end
    // the process.
    std::signal(SIGPIPE, SIG_IGN);

    auto rows = LocalBackEnd::Rows::Read(Content("texts/Configs/GameConfig.json"),
                                         Content("settings/Nicknames.json"));
    LocalBackEnd::Host host({data.text(), rows, std::random_device()(), localhostPort});
    std::string certificate = data.text() + "/certificate.pem";
    // Flushed within the condition, so that a failed write shows here. The file is written anew
    // each time because the certificate changes with each start.
    if (!(std::ofstream(certificate) << host.certificate() << std::flush))
        throw std::runtime_error(certificate + " can't be written");
    std::printf("Listening on port %d. Play with: ./play --environment Localhost --trust %s\n", host.port(),
                certificate.c_str());
    // Output to a pipe or a file is buffered and would stay unseen during the wait.
    std::fflush(stdout);
    int heard = 0;
    // Returns on either signal; the host is then destroyed on leaving the function.
    sigwait(&stops, &heard);
}

}  // namespace

int main(int argc, char** argv) {
    std::string problem = Option::Read(std::vector<std::string>(argv + 1, argv + argc));
    if (problem.empty() && !data.isGiven()) problem = "--data is needed";
    if (!problem.empty()) {
        std::fprintf(stderr, "%s\n\nOptions:\n%s", problem.c_str(), Option::List().c_str());
        return 2;
    }
    try {
        Serve();
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The back end can't run: %s\n", failure.what());
        return 1;
    }
}
