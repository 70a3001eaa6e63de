#include <gmock/gmock.h>

#include "engine/base/Log.h"

/// Tests that expect an error line catch it with HeardLog; any other fails the test that runs.
int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    Log::Listener listener([](const Log::Line& line) {
        if (line.level == Log::Level::Error) ADD_FAILURE() << "nobody expected the error line: " << line.text;
        return false;
    });
    return RUN_ALL_TESTS();
}
