#pragma once

#include <filesystem>

class Output;
class Store;

/// Joins the sections below balance/ into the one text that the game reads its rows from.
void MakeBalance(const std::filesystem::path& content, const Store& store, Output& output);
