#include "tools/makecontent/Balance.h"

#include "tools/makecontent/Files.h"
#include "tools/makecontent/Json.h"
#include "tools/makecontent/Output.h"
#include "tools/makecontent/Store.h"

namespace fs = std::filesystem;

void MakeBalance(const fs::path& content, const Store& store, Output& output) {
    const std::vector<fs::path> sections = FilesBelow(content / "balance");
    if (sections.empty()) return;
    Json all = Json::object();
    for (const fs::path& section : sections) {
        Json rows = ReadJson(section);
        if (section.stem() == "_envelope") {
            all.update(rows);
        } else {
            all[section.stem()] = std::move(rows);
        }
    }
    const std::string text = all.dump();
    output.Put("texts/Configs/GameConfig.json",
               store.Take("balance\n" + text, [&](const fs::path& file) { WriteFile(file, text); }));
}
