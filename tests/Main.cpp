#include <gmock/gmock.h>

#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/LongLines.h"
#include "engine/files/DataFolder.h"

/// Tests that expect an error line catch it with HeardLog; any other fails the test that runs. What tests
/// save is gone afterwards.
int main(int argc, char** argv) {
    setenv("LANGUAGE", "en", 1);  // tests read English, whatever the machine speaks
    unsetenv("XDG_DATA_HOME");    // and their home is where every home is
    testing::InitGoogleMock(&argc, argv);
    std::signal(SIGPIPE, SIG_IGN);  // as the application does
    Log::Listener listener([](const Log::Line& line) {
        if (line.level == Log::Level::Error) ADD_FAILURE() << "nobody expected the error line: " << line.text;
        return LongLines::areWritten();
    });
    std::string folder = testing::TempDir() + GAME_NAME "-tests-" + std::to_string(getpid());
    std::filesystem::remove_all(folder);  // a process that was killed may have had the same number
    std::filesystem::create_directories(folder + "/data");
    DataFolder::path(folder + "/data");
    int result = RUN_ALL_TESTS();
    std::filesystem::remove_all(folder);
    return result;
}
