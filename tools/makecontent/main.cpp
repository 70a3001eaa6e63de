/*
 * Checks the command line, takes a lock for the result folder, then runs four makers in parallel
 * through ForEach. The makers share one Store and one Output, so both are used from several
 * threads at once. Output.Finish runs only after every maker has succeeded; an exception from any
 * step is printed and gives exit code 1.
 */
#include <fcntl.h>
#include <sys/file.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <functional>

#include "tools/makecontent/Balance.h"
#include "tools/makecontent/Fonts.h"
#include "tools/makecontent/Output.h"
#include "tools/makecontent/Pictures.h"
#include "tools/makecontent/Sounds.h"
#include "tools/makecontent/Store.h"
#include "tools/makecontent/Texts.h"
#include "tools/makecontent/Work.h"

namespace fs = std::filesystem;

namespace {

fs::path StoreFolder() {
    // A variable that is set but empty counts as unset and falls through to the next choice.
    if (const char* caches = std::getenv("XDG_CACHE_HOME"); caches && *caches)
        return fs::path(caches) / "makecontent";
    if (const char* home = std::getenv("HOME"); home && *home) return fs::path(home) / ".cache/makecontent";
    return fs::temp_directory_path() / "makecontent";
}

}  // namespace

/// Turns the sources in content/ into what the game loads: makecontent SOURCES... RESULT
int main(int count, char** words) {
    if (count < 3) {
        std::fprintf(stderr, "makecontent SOURCES... RESULT\n");
        return 2;
    }
    // With count 4, words[1] and words[2] are sources and words[3] is the result.
    const std::vector<fs::path> sources(words + 1, words + count - 1);
    const fs::path result = words[count - 1];
    try {
        fs::create_directories(result);
        // A second run that starts meanwhile waits here and then finds nothing to do.
        const int lock = open((result.string() + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
        // Nothing unlocks this; the lock lasts until the process exits, so it covers Finish and
        // Tidy too.
        flock(lock, LOCK_EX);

        const Store store(StoreFolder());
        Output output(result);
        const std::function<void()> makers[] = {
            [&] { MakeFonts(sources, store, output); },
            [&] { MakePictures(sources, store, output); },
            [&] { MakeSounds(sources, store, output); },
            [&] {
                for (const fs::path& source : sources) {
                    MakeTexts(source, output);
                    MakeBalance(source, store, output);
                }
            },
        };
        // Throws if any maker failed, which skips Finish and Tidy.
        ForEach(std::size(makers), [&](int i) { makers[i](); });

        // Zero means no message and no tidying.
        if (const int copied = output.Finish()) {
            std::printf("content: %d files made\n", copied);
            store.Tidy();
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
