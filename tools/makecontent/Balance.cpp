/*
 * Builds the game's balance text from the JSON files below balance/. Each section is read, its
 * growing lists are written out, and it is joined to one object, whose text goes through the store
 * to the output. Without any section nothing is put out.
 */
#include "tools/makecontent/Balance.h"

#include <cmath>

#include "tools/makecontent/Files.h"
#include "tools/makecontent/Json.h"
#include "tools/makecontent/Output.h"
#include "tools/makecontent/Store.h"

namespace fs = std::filesystem;

namespace {

/// Writes out lists that are given by their first number and how they grow.
void WriteOutGrowth(Json& value) {
    if (value.is_object() && value.contains("growth")) {
        // All three are read before the value turns into an array, which wipes them. First 10,
        // growth 1.5 and count 3 give 10, 15, 22.5, rounded to one decimal.
        const double first = value.at("first");
        const double growth = value.at("growth");
        const int count = value.at("count");
        value = Json::array();
        for (int i = 0; i < count; ++i) value.push_back(std::round(first * std::pow(growth, i) * 10) / 10);
    } else if (value.is_structured()) {
        for (Json& part : value) WriteOutGrowth(part);
    }
}

}  // namespace

void MakeBalance(const fs::path& content, const Store& store, Output& output) {
    const std::vector<fs::path> sections = FilesBelow(content / "balance");
    if (sections.empty()) return;
    Json all = Json::object();
    for (const fs::path& section : sections) {
        Json rows = ReadJson(section);
        WriteOutGrowth(rows);
        if (section.stem() == "_envelope") {
            // Merged into the top level, where an equal key is overwritten.
            all.update(rows);
        } else {
            all[section.stem()] = std::move(rows);
        }
    }
    // The key contains the whole text, so any changed number gives another key.
    const std::string text = all.dump();
    output.Put("texts/Configs/GameConfig.json",
               store.Take("balance\n" + text, [&](const fs::path& file) { WriteFile(file, text); }));
}
