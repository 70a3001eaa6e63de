/*
 * Picks a variant by weighted chance from a list that the game brings along, and stores the pick
 * in PreferenceStore. Later calls return the stored name without reading the list, so a device
 * keeps its variant even if the weights change.
 */
#include "game/configuration/loading/OfflineVariantSelector.h"

#include "engine/files/PreferenceStore.h"
#include "engine/objects/ValueType.h"
#include "game/configuration/GameConfigDebug.h"
#include "game/core/RandomUtilities.h"
#include "game/core/tracking/RecordText.h"

namespace VModules::GameConfiguration::ConfigLoader {

static const std::string selectedKey = "VModules.GameConfiguration.ConfigData_Variant";

std::string OfflineVariantSelector::Select() const {
    if (PreferenceStore::Has(selectedKey)) return PreferenceStore::GetText(selectedKey);
    const std::vector<BaseVariant> variants = LoadVariants();
    float sum = 0;
    for (const BaseVariant& one : variants) sum += one.weight;
    // Each weight is a stretch of the line from 0 to the sum. With weights 1 and 3, a draw of 2.5
    // leaves 1.5 after the first and -1.5 after the second, which is taken. A weight of 0 never
    // turns the rest negative, so that variant isn't drawn.
    float left = RandomUtilities::RandomRange(0.0f, sum);
    for (const BaseVariant& one : variants) {
        left -= one.weight;
        if (left >= 0) continue;
        PreferenceStore::SetText(selectedKey, one.variant);
        PreferenceStore::Flush();
        return one.variant;
    }
    return "";
}

std::vector<std::string> OfflineVariantSelector::GetAllVariants() const {
    std::vector<std::string> names;
    for (const BaseVariant& one : LoadVariants()) names.push_back(one.variant);
    return names;
}

std::string OfflineVariantSelector::GetAllVariantsInString() const {
    std::string all;
    for (const std::string& name : GetAllVariants()) all += "|" + name;
    // Drops the leading bar; on an empty text this does nothing.
    return all.erase(0, 1);
}

std::vector<BaseVariant> OfflineVariantSelector::LoadVariants() const {
    auto text = GeneratedFileSettings::Read(m_listName);
    if (!text) return {};
    BaseVariantData list;
    if (RecordText::Read(&list, TypeOf<BaseVariantData>(), *text)) return list.Variants;
    GameConfigDebug::LogError(m_listName + " is no list of variants");
    return {};
}

}  // namespace VModules::GameConfiguration::ConfigLoader
