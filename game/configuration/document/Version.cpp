/*
 * Orders versions by major, then minor, then patch, with a null below any present one.
 */
#include <tuple>

#include "game/configuration/document/ServiceSections.h"

using VModules::GameConfiguration::ConfigLoader::Version;

bool Version::IsLess(const Version* a, const Version* b) {
    if (!a || !b) return !a && b;
    return std::tie(a->major, a->minor, a->patch) < std::tie(b->major, b->minor, b->patch);
}
