#pragma once

#include <filesystem>
#include <vector>

class Output;
class Store;

/// Draws every SVG below art/ of the given folders and packs the pictures on pages, with one index for all.
void MakePictures(const std::vector<std::filesystem::path>& sources, const Store& store, Output& output);
