/*
 * Chains three steps into one load: OfflineVariantSelector picks a variant, GeneratedFileSettings
 * reads its file, and JsonDataParser makes the document. A failed step ends the load with null.
 */
#include "game/configuration/loading/OfflineConfigDataLoader.h"

#include "engine/base/Blank.h"
#include "engine/base/Format.h"
#include "game/configuration/GameConfigDebug.h"
#include "game/configuration/loading/JsonDataParser.h"
#include "game/configuration/loading/OfflineVariantSelector.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const KnownAsset<OfflineConfigDataLoader> known("OfflineConfigDataLoader");

ADataLoader::Document OfflineConfigDataLoader::Load() {
    const std::string variant = OfflineVariantSelector(*fileSettings).Select();
    // Select gives "" when nothing can be drawn, for example when the list of variants is missing.
    if (IsBlank(variant)) {
        GameConfigDebug::LogError("Bad variant selection. Variant is null or empty :: variant = " + variant);
        return nullptr;
    }
    // With the default settings, variant "b" is read from "GameConfig_b".
    auto text =
        GeneratedFileSettings::Read(fileSettings->GetNameForVariant(variant), ". Variant = " + variant);
    // Read has already logged the missing file.
    if (!text) return nullptr;
    GameConfigDebug::Log(Format("Loading Variant: {0},force? ({1})", variant, false));
    return JsonDataParser(m_tracker).ParseAndReport(*text);
}

bool OfflineConfigDataLoader::IsValid(std::vector<std::string>& errors) const {
    // The single faults stay in this local list; the caller gets one summary line.
    std::vector<std::string> details;
    if (fileSettings && fileSettings->IsValid(details)) return true;
    errors.emplace_back("Invalid File settings");
    return false;
}

}  // namespace VModules::GameConfiguration::ConfigLoader
