#pragma once

#include <filesystem>
#include <vector>

class Output;
class Store;

/// Makes effects from recipes and music from notes, measures them all and lists them.
void MakeSounds(const std::vector<std::filesystem::path>& sources, const Store& store, Output& output);
