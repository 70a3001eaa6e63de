#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>
#include <exception>
#include <filesystem>

#include "tools/makecontent/Output.h"
#include "tools/makecontent/Texts.h"

namespace fs = std::filesystem;

/// Turns the sources in content/ into what the game loads: makecontent SOURCES... RESULT
int main(int count, char** words) {
    if (count < 3) {
        std::fprintf(stderr, "makecontent SOURCES... RESULT\n");
        return 2;
    }
    const fs::path result = words[count - 1];
    try {
        fs::create_directories(result);
        // A second run that starts meanwhile waits here and then finds nothing to do.
        const int lock = open((result.string() + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
        flock(lock, LOCK_EX);

        Output output(result);
        for (int i = 1; i < count - 1; ++i) MakeTexts(words[i], output);
        if (const int copied = output.Finish()) std::printf("content: %d files made\n", copied);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
