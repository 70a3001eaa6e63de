/*
 * Reads texts out of the game's resource folder and checks the names that the settings make up for
 * such files.
 */
#include "game/configuration/loading/GeneratedFileSettings.h"

#include "engine/base/Blank.h"
#include "game/configuration/GameConfigDebug.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<GeneratedFileSettings> known("GeneratedFileSettings");

std::optional<std::string> GeneratedFileSettings::Read(const std::string& name, const std::string& remark) {
    // The name "GameConfig" becomes "Configs/GameConfig".
    const std::string path = std::string(RESOURCE_SUB_FOLDER) + "/" + name;
    Ref<TextAsset> file = Load<TextAsset>(path);
    if (!file) {
        GameConfigDebug::LogError("Couldn't find '" + path + "' file on a Resource folder" + remark);
        return std::nullopt;
    }
    // The text is moved out before the asset is let go, so the result no longer depends on the
    // asset.
    std::string text = std::move(file->text);
    Content::LetGo(file);
    return text;
}

bool GeneratedFileSettings::IsValid(std::vector<std::string>& errors) const {
    // The list may already hold errors from elsewhere, so success means that it didn't grow, not
    // that it is empty.
    const size_t before = errors.size();
    if (IsBlank(m_masterClassName)) errors.emplace_back("Master Class Name cannot be empty");
    if (m_masterClassName.find(' ') != std::string::npos)
        errors.emplace_back("Master Class Name cannot contain spaces");
    if (m_outputFolder.empty()) errors.emplace_back("Please set Output folder");
    if (IsBlank(m_configName)) errors.emplace_back("Config Name cannot be empty");
    if (IsBlank(m_nameSeparator)) errors.emplace_back("Name separator cannot be empty");
    if (IsBlank(m_variantName)) errors.emplace_back("Variant Name cannot be empty");
    // Two empty names are equal as well, but the checks above have reported both, so no third line
    // is added.
    if (!IsBlank(m_configName) && m_variantName == m_configName)
        errors.emplace_back("Variant Name cannot be the same as Config Name");
    return errors.size() == before;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
