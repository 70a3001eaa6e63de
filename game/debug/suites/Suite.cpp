/*
 * Decides whether the running version suits a case, and owns the list of known suites.
 */
#include "game/debug/suites/Suite.h"

std::string SupportedVersion::BeforeTest(const Case&) const {
    if (ApplicationSettings::version == m_version) return "";
    return Format("Test not support in version {0}", EnumName(ApplicationSettings::version));
}

// Created on the first call, so static suites of any file can register, whichever is constructed
// first.
std::vector<const Suite*>& Suite::All() {
    static std::vector<const Suite*> all;
    return all;
}
