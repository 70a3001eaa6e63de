/*
 * Hands the files below content to the output under their relative paths, except .md files and the
 * four source folders.
 */
#include "tools/makecontent/Texts.h"

#include "tools/makecontent/Files.h"
#include "tools/makecontent/Json.h"
#include "tools/makecontent/Output.h"

namespace fs = std::filesystem;

void MakeTexts(const fs::path& content, Output& output) {
    for (const fs::path& file : FilesBelow(content)) {
        const fs::path name = file.lexically_relative(content);
        // "art/ship.svg" gives "art"; a file directly in content gives its own name.
        const std::string room = name.begin()->string();
        const bool isSource = room == "art" || room == "balance" || room == "sounds" || room == "music";
        if (isSource || file.extension() == ".md") continue;
        output.Put(name, file);
        if (file.extension() == ".json" && output.IsNew(name, file)) ReadJson(file);
    }
}
