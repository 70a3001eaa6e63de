#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Asset.h"

namespace VModules::GameConfiguration::ConfigLoader {

/// How the files are called that the balance sheets are made into.
class GeneratedFileSettings : public Asset {
public:
    static constexpr const char* RESOURCE_SUB_FOLDER = "Configs";

    std::string m_masterClassName = "ConfigData";
    std::string m_configName = "GameConfig";
    std::string m_nameSeparator = "_";  // between it and the name of a variant
    std::string m_variantName = "VariantConfig";
    std::string m_outputFolder = RESOURCE_SUB_FOLDER;

    std::string GetNameForVariant(const std::string& variant) const {
        return m_configName + m_nameSeparator + variant;
    }
    /// The text of a file that the game brings along. None when it is missing, with an error line that ends
    /// in `remark`.
    static std::optional<std::string> Read(const std::string& name, const std::string& remark = "");

    /// Adds what is wrong to the errors.
    bool IsValid(std::vector<std::string>& errors) const;

    static void Describe(auto& settings) {
        settings("m_masterClassName", &GeneratedFileSettings::m_masterClassName);
        settings("m_configName", &GeneratedFileSettings::m_configName);
        settings("m_nameSeparator", &GeneratedFileSettings::m_nameSeparator);
        settings("m_variantName", &GeneratedFileSettings::m_variantName);
        settings("m_outputFolder", &GeneratedFileSettings::m_outputFolder);
    }
};

}  // namespace VModules::GameConfiguration::ConfigLoader
