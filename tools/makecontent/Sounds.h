#pragma once

#include <filesystem>

class Output;
class Store;

/// Makes effects from recipes and music from notes, measures them all and lists them.
void MakeSounds(const std::filesystem::path& content, const Store& store, Output& output);
