/*
 * Times how an atlas index is read from a string in memory, which is written beforehand and so not
 * timed. The factor 1000 turns seconds into milliseconds.
 */
#include "benchmarks/Budget.h"
#include "engine/graphics/AtlasFormat.h"

namespace {

double ReadingMilliseconds() {
    Atlas atlas{.pages = {{"fight-0.pixels", "fight", 2048, 2048}}};
    for (int i = 0; i < 1000; ++i)
        atlas.sprites.push_back({.name = "world/machines/part-" + std::to_string(i)});
    const std::string index = WriteAtlas(atlas);
    return 1000 * Seconds([&] { ReadAtlas(index); });
}

const Budget reading("reading the index of 1000 pictures", Budget::AtMost, 5, "ms", ReadingMilliseconds);

}  // namespace
