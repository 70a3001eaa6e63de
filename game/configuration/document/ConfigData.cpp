/*
 * Parses JSON text into a ConfigData and makes it the instance that lookups by name use. The
 * section list is expanded here three times, for the row descriptions, the test for a section and
 * the search for a row, so all three cover the same sections.
 */
#include "game/configuration/document/ConfigData.h"

#include <nlohmann/json.hpp>

namespace VModules::GameConfiguration::ConfigLoader {

// The header only declares this member, so the explicit instantiations below must provide it for
// each row class in the list.
template <class R>
const Description& ConfigRow<R>::description() const {
    return *TypeOf<R>().record();
}
#define SECTION(Class, name) template struct ConfigRow<Class>;
CONFIG_SECTIONS(SECTION)
#undef SECTION

std::shared_ptr<const ConfigData> ConfigData::Parse(std::string_view text) {
    auto document = std::make_shared<ConfigData>();
    Reader reader(Reader::Manner::Lenient, "balance document");
    Json json = ParseJson(text);
    if (json.is_discarded()) reader.Fail("it is no JSON");
    reader.ReadFields(document.get(), *TypeOf<ConfigData>().record(), json);
    // Set only once reading has succeeded. If something above throws, lookups go on using the
    // document parsed before.
    m_instance = document;
    return document;
}

// Sections go by the class of their rows here, not by their JSON key: "Settings" is found,
// "settings" is not.
bool ConfigData::HasSection(std::string_view section) const {
#define SECTION(Class, name) \
    if (section == #Class) return true;
    CONFIG_SECTIONS(SECTION)
#undef SECTION
    return false;
}

const ABaseConfigClass& ConfigData::Row(std::string_view section, std::string_view id) const {
    // Stays null for an unknown section as well as for a missing id, and both end in the exception
    // below.
    const ABaseConfigClass* row = nullptr;
#define SECTION(Class, name) \
    if (section == #Class) row = Get##Class(id);
    CONFIG_SECTIONS(SECTION)
#undef SECTION
    if (!row) throw std::out_of_range(std::string(section) + " has no row \"" + std::string(id) + "\"");
    return *row;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
