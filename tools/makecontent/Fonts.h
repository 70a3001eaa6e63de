#pragma once

#include <filesystem>
#include <vector>

class Output;
class Store;

/// Bakes the glyphs of both fonts: Latin, Cyrillic, signs, and whatever else the game's texts hold.
void MakeFonts(const std::vector<std::filesystem::path>& sources, const Store& store, Output& output);
