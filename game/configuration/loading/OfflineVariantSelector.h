#pragma once

#include <string>
#include <vector>

#include "game/configuration/loading/GeneratedFileSettings.h"

namespace VModules::GameConfiguration::ConfigLoader {

struct BaseVariant {
    std::string variant;
    float weight = 0;  // its chance among the others

    static void Describe(auto& row) {
        row("variant", &BaseVariant::variant);
        row("weight", &BaseVariant::weight);
    }
};

/// The list of the variants of the balance document that the game brings along.
struct BaseVariantData {
    std::vector<BaseVariant> Variants;

    static void Describe(auto& list) { list("Variants", &BaseVariantData::Variants); }
};

/// Draws which of them this device plays, once.
class OfflineVariantSelector {
public:
    explicit OfflineVariantSelector(const GeneratedFileSettings& files) : m_listName(files.m_variantName) {}

    /// "" when none can be drawn.
    std::string Select() const;
    std::vector<std::string> GetAllVariants() const;
    /// "a|b|c"
    std::string GetAllVariantsInString() const;

private:
    std::vector<BaseVariant> LoadVariants() const;

    std::string m_listName;
};

}  // namespace VModules::GameConfiguration::ConfigLoader
