#include "game/configuration/loading/GeneratedFileSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<GeneratedFileSettings> known("GeneratedFileSettings");

bool GeneratedFileSettings::IsValid(std::vector<std::string>& errors) const {
    const size_t before = errors.size();
    if (m_masterClassName.empty()) errors.emplace_back("Master Class Name cannot be empty");
    if (m_masterClassName.find(' ') != std::string::npos)
        errors.emplace_back("Master Class Name cannot contain spaces");
    if (m_outputFolder.empty()) errors.emplace_back("Please set Output folder");
    if (m_configName.empty()) errors.emplace_back("Config Name cannot be empty");
    if (m_nameSeparator.empty()) errors.emplace_back("Name separator cannot be empty");
    if (m_variantName.empty()) errors.emplace_back("Variant Name cannot be empty");
    if (!m_configName.empty() && m_variantName == m_configName)
        errors.emplace_back("Variant Name cannot be the same as Config Name");
    return errors.size() == before;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
